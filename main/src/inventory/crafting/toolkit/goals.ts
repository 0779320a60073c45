import { SPECIALIST_PRACTICES, type SpecialistPractice } from "@brindova/content/crafting/practice";
import { itemDefinition } from "@brindova/content/items/catalog";
import { craftRecipe } from "@brindova/content/recipes/lookup";

/** The goals of a practice in its own words, by their ids and in their order. */
export function practiceGoals(practice: SpecialistPractice): [id: string, text: string][] {
  const { title, part: partId, variant, combination } = SPECIALIST_PRACTICES[practice];
  const part = itemDefinition(partId)?.name ?? partId;
  const isMasonry = practice === "masonry";
  return [
    ["first-preparation", isMasonry ? "Fire Brick" : "Make Lenspane"],
    ["first-component", `Fit a ${part}`],
    ["first-installed-output", `Use your ${part} in a room`],
    ["matching-toolkit", `Make a ${title} Kit`],
    ["functional-variant", craftRecipe(variant)?.name ?? variant],
    ["two-compatible-techniques", craftRecipe(combination)?.name ?? combination],
    ["second-purpose", `Use your ${part} in a ${isMasonry ? "Greenhouse" : "Chart House"}`],
    ["station-independence", "Refine at a second public station"],
    ["accepted-component-job", `Supply a ${part} for a named project`],
    ["design-demonstration", "Match the part to the socket"],
  ];
}
