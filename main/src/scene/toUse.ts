import type { Translate } from "../i18n";
import { toldHere } from "../i18n/told";
import { isByTouch } from "../page/isByTouch";

/** How one uses what is too far away for a key. */
export function toTap(t: Translate, label: string): string {
  return t("tips.apparatusByTouch", { label: toldHere(label) }, "{{label}} · tap the apparatus");
}

/** How one uses a thing that has a name where it stands. */
export function toUse(t: Translate, label: string): string {
  return isByTouch()
    ? toTap(t, label)
    : t("tips.apparatus", { label: toldHere(label) }, "{{label}} · tap the apparatus or press E");
}
