/*
 * Makes a practice's toolkit, or refits it to a higher cap. The kit is written into the practice
 * record and not into the bag, so a success has two results to keep: the changed stores and the
 * new practices. The checks run from the kit owned through rank and level to the materials, and
 * the first that fails gives the answer.
 */
import {
  FINE_JOINERY_KIT_RECIPE_ID,
  JOINERY_KIT_RECIPE_ID,
  joineryKitRecipe,
} from "@brindova/content/crafting/joinery";
import { toolkitRecipe } from "@brindova/content/crafting/practice";
import type { Recipe } from "@brindova/content/recipes/types";
import { ok, refuse } from "@brindova/content/result";
import { placesToLook, takeMaterials } from "../materials";
import { nameOf, type Outcome, type Player, say } from "../player";
import { earn, type PracticeId, type Practices, rankOf } from "./practices";

/**
 * One step of a practice's kit: cap 2 is the first make, cap 3 the refit.
 */
export interface Toolkit {
  practice: PracticeId;
  cap: 2 | 3;
  recipe: Recipe;
}

const TOOLKITS: readonly Toolkit[] = [
  { practice: "joinery", cap: 2, recipe: joineryKitRecipe(JOINERY_KIT_RECIPE_ID) as Recipe },
  { practice: "joinery", cap: 3, recipe: joineryKitRecipe(FINE_JOINERY_KIT_RECIPE_ID) as Recipe },
  { practice: "masonry", cap: 2, recipe: toolkitRecipe("masonry", false) },
  { practice: "masonry", cap: 3, recipe: toolkitRecipe("masonry", true) },
  { practice: "lightcraft", cap: 2, recipe: toolkitRecipe("lightcraft", false) },
  { practice: "lightcraft", cap: 3, recipe: toolkitRecipe("lightcraft", true) },
];

/** The toolkit that a recipe makes; nothing for an ordinary recipe. */
export function toolkitOf(recipeId: string): Toolkit | undefined {
  return TOOLKITS.find(({ recipe }) => recipe.id === recipeId);
}

/** A toolkit is no item: it stays with who made it. */
export function makeToolkit(
  player: Player,
  practices: Practices,
  { practice, cap, recipe }: Toolkit,
  newId: string,
): Outcome<{ practices: Practices }> {
  const record = practices[practice];
  const { name, minLevel, inputs } = recipe;
  // The first kit needs an empty place, the refit a kit of cap 2. Whoever holds cap 3 can do
  // neither, and the refit can't be made without the first.
  const isNext = cap === 2 ? !record.toolkit : record.toolkit?.cap === 2;
  if (!isNext)
    return refuse(cap === 2 ? "You have that toolkit already." : "There is no toolkit to refit.", 2800);
  // Cap 2 asks for rank 1 and cap 3 for rank 2, one rank below the savings that the kit allows.
  if (rankOf(record) < cap - 1) return refuse(`Practise more before you make a ${name}.`, 3000);
  if (player.charStats.level < minLevel) return refuse(`Requires Lv ${minLevel} to craft ${name}.`, 3000);
  const taken = takeMaterials(player, inputs);
  if (!taken.ok) {
    const { itemId, qty } = taken.missing;
    return refuse(`Need ${qty}× ${nameOf(itemId)} in your ${placesToLook(player)} to craft ${name}.`, 3000);
  }
  const { bag, houseStorage } = taken;
  // A refit keeps the id of the first kit, so newId is used only when there was none.
  const toolkit = { id: record.toolkit?.id ?? newId, cap };
  // The toolkit is put into the record before earn runs, because earn builds on the record it is
  // given. A refit finds matching-toolkit already there and adds only the higher cap.
  return ok({
    changes: { bag, houseStorage },
    practices: earn({ ...practices, [practice]: { ...record, toolkit } }, practice, "matching-toolkit"),
    sound: "coin-trade",
    ...say(`Made a ${name}. It stays with you.`, 3600),
  });
}
