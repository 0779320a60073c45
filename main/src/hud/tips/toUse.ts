import type { Translate } from "../../i18n";

/** How one uses a thing that has a name where it stands. */
export function toUse(t: Translate, label: string): string {
  // Phones have no such key.
  return matchMedia("(hover: none)").matches
    ? t("tips.apparatusByTouch", { label }, "{{label}} · tap the apparatus")
    : t("tips.apparatus", { label }, "{{label}} · tap the apparatus or press E");
}
