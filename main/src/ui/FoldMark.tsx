import { useI18n } from "../i18n";

/** After the name of what unfolds: it points away from the name, then down to what is open. */
export function FoldMark({ open }: { open: boolean }) {
  const { rtl } = useI18n();
  return open ? "▾" : rtl ? "◂" : "▸";
}
