/*
 * Builds the list of goals shown in a practice's journal, as pairs of id and translated text.
 * Part, variant and combination come from the practice's entry in the content table, and the names
 * made from them are filled into the texts. Two goals are worded separately for masonry; the
 * others share one pattern for both practices.
 */
import {
  SPECIALIST_PRACTICES,
  type SpecialistPractice,
  toolkitRecipe,
} from "@brindova/content/crafting/practice";
import { craftRecipe } from "@brindova/content/recipes/lookup";
import type { I18nContext } from "../../../i18n";
import { nameOfItem } from "../../../i18n/item-names";
import { told } from "../../../i18n/told";
import { recipeName } from "../recipeWords";

/** The goals of a practice in its own words, by their ids and in their order. */
export function practiceGoals(
  i18n: Pick<I18nContext, "t" | "locale">,
  practice: SpecialistPractice,
): [id: string, text: string][] {
  const { t, locale } = i18n;
  const { part: partId, variant, combination } = SPECIALIST_PRACTICES[practice];
  const part = nameOfItem(t, partId);
  // With false this is the first toolkit, the same recipe that the shelf offers before any
  // upgrade.
  const kit = told(locale, toolkitRecipe(practice, false).name);
  const isMasonry = practice === "masonry";
  // An id without a recipe is shown as it is, so the goal keeps its line.
  const nameOf = (recipeId: string) => {
    const recipe = craftRecipe(recipeId);
    return recipe ? recipeName(i18n, recipe) : recipeId;
  };
  // The ids are matched against the player's accomplishments, so changing one here loses its
  // earned mark. The ten entries also agree with the fixed "/10" in the journal's title.
  return [
    [
      "first-preparation",
      isMasonry ? t("toolkit.goal.brick", {}, "Fire Brick") : t("toolkit.goal.lenspane", {}, "Make Lenspane"),
    ],
    ["first-component", t("toolkit.goal.fit", { part }, "Fit a {{part}}")],
    ["first-installed-output", t("toolkit.goal.room", { part }, "Use your {{part}} in a room")],
    ["matching-toolkit", t("toolkit.goal.kit", { kit }, "Make a {{kit}}")],
    ["functional-variant", nameOf(variant)],
    ["two-compatible-techniques", nameOf(combination)],
    [
      "second-purpose",
      isMasonry
        ? t("toolkit.goal.greenhouse", { part }, "Use your {{part}} in a Greenhouse")
        : t("toolkit.goal.chartHouse", { part }, "Use your {{part}} in a Chart House"),
    ],
    ["station-independence", t("toolkit.goal.second", {}, "Refine at a second public station")],
    ["accepted-component-job", t("toolkit.goal.supply", { part }, "Supply a {{part}} for a named project")],
    ["design-demonstration", t("toolkit.goal.match", {}, "Match the part to the socket")],
  ];
}
