import { BASALT_RECIPES, MARSH_RECIPES, REEF_RECIPES } from "./regional";
import { STARTER_RECIPES } from "./starter";
import type { Recipe } from "./types";

/** Everything that is made at machines. The order counts: what makes a thing is its first recipe here. */
export const CRAFT_RECIPES: readonly Recipe[] = Object.freeze([
  ...STARTER_RECIPES,
  ...MARSH_RECIPES,
  ...BASALT_RECIPES,
  ...REEF_RECIPES,
]);

/** The most crafts of one command. */
export const MAX_CRAFT_BATCH = 20;

const RECIPES_BY_ID: ReadonlyMap<string, Recipe> = new Map(
  CRAFT_RECIPES.map((recipe) => [recipe.id, recipe]),
);

export function craftRecipe(id: string): Recipe | undefined {
  return RECIPES_BY_ID.get(id);
}

export function recipeForOutput(itemId: string): Recipe | undefined {
  return CRAFT_RECIPES.find(({ outputItemId }) => outputItemId === itemId);
}

export function recipesForMachine(machineId: string): Recipe[] {
  return CRAFT_RECIPES.filter(({ requiredMachine }) => requiredMachine === machineId);
}

/** Gear that is made in numbers all the same: the fitted components of buildings. */
const BATCHED_GEAR: ReadonlySet<string> = new Set(["craft-frame", "craft-footing", "craft-lens-assembly"]);

export function craftBatchLimit({ id, category }: Pick<Recipe, "id" | "category">): number {
  const isBatched = category === "materials" || category === "provisions" || BATCHED_GEAR.has(id);
  return isBatched ? MAX_CRAFT_BATCH : 1;
}

/** The recipe that turns raw materials into one of an item. */
export function refineRecipeFor(itemId: string): Recipe | undefined {
  return CRAFT_RECIPES.find(
    ({ outputItemId, category, outputQty }) =>
      outputItemId === itemId && category === "materials" && outputQty === 1,
  );
}

export function materialKind(itemId: string): "raw" | "refined" {
  return refineRecipeFor(itemId) ? "refined" : "raw";
}
