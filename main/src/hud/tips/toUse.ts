import type { Translate } from "../../i18n";
import { isByTouch } from "../../page/isByTouch";

/** How one uses a thing that has a name where it stands. */
export function toUse(t: Translate, label: string): string {
  return isByTouch()
    ? t("tips.apparatusByTouch", { label }, "{{label}} · tap the apparatus")
    : t("tips.apparatus", { label }, "{{label}} · tap the apparatus or press E");
}
