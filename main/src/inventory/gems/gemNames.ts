/*
 * Puts together the display name of a gem setting from its base item, finish and cut.
 */
import { GEM_CUTS, GEM_FINISHES, type GemCutId, type GemFinishId } from "@brindova/content/gem-settings";
import type { I18nContext } from "../../i18n";
import { nameOfItem } from "../../i18n/item-names";
import { told } from "../../i18n/told";

/** "Brass Spyglass · Ruby (Step Bezel)" */
export function gemSettingName(
  { t, locale }: Pick<I18nContext, "t" | "locale">,
  { baseItemId, finish, cut }: { baseItemId: string; finish: GemFinishId; cut: GemCutId },
): string {
  // The gem follows from the finish; a finish without a gemId reads as Sea-Glass, under a text key
  // of its own.
  const { gemId } = GEM_FINISHES[finish];
  const gem = gemId ? nameOfItem(t, gemId) : t("gems.seaGlass", {}, "Sea-Glass");
  return `${nameOfItem(t, baseItemId)} · ${gem} (${told(locale, GEM_CUTS[cut].label)})`;
}
