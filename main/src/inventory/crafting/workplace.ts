import { type AdjustedInput, expertiseAdjustedInputs } from "@brindova/content/crafting/practice";
import {
  type RecipeLike,
  recipeLevelRequirements,
  stationStatusText,
} from "@brindova/content/crafting-access";
import { RANGED_GEAR_IDS } from "@brindova/content/items/ids";
import { CRAFT_RECIPES, craftBatchLimit, recipesForMachine } from "@brindova/content/recipes/lookup";
import type { Recipe } from "@brindova/content/recipes/types";
import type { ScrollKnowledge } from "@brindova/content/scrolls/knowledge";
import type { Stewardship } from "@brindova/content/stewardship";
import { notOwn } from "@brindova/rules/play/trade/maker";
import type { Goods } from "../goods";
import { filledSlots } from "../slots/refs";
import { expertiseAt, type Practised } from "./expertise";

/** What a player has at hand to make things of. */
export interface Stock extends Pick<Goods, "bag" | "houseStorage" | "hasBuiltHouse"> {
  /** By item: how many came from other players. */
  boundCounts?: Stewardship["boundCounts"];
}

export type Needed = Pick<AdjustedInput, "itemId" | "needed">;

/** Where a player stands to make things, and with what. */
export interface Workplace extends Stock, Pick<Goods, "onlineMode">, Practised {
  activeMachine?: string | null;
  characterLevel: number;
  knowledge: ScrollKnowledge;
}

/** Only worn things don't count. */
export function ownedCount({ bag, houseStorage, hasBuiltHouse }: Stock, itemId: string): number {
  const stored = hasBuiltHouse && houseStorage ? filledSlots("storage", houseStorage.slots) : [];
  return [...filledSlots("bag", bag.slots), ...stored]
    .filter(({ stack }) => stack.itemId === itemId)
    .reduce((sum, { stack }) => sum + stack.qty, 0);
}

/** Why nothing can be made of it for others: what one has bought is for one's own use. */
export function boughtAmong(stock: Stock, inputs: readonly Needed[]): string | undefined {
  const bought = inputs.filter(({ itemId, needed }) => {
    const owned = ownedCount(stock, itemId);
    return owned >= needed && owned - (stock.boundCounts?.[itemId] ?? 0) < needed;
  });
  return bought.length > 0 ? notOwn(new Set(bought.map(({ itemId }) => itemId))).error : undefined;
}

export function stationRecipes({ activeMachine, onlineMode }: Workplace): readonly Recipe[] {
  const recipes = activeMachine ? recipesForMachine(activeMachine) : CRAFT_RECIPES;
  const ranged: readonly string[] = RANGED_GEAR_IDS;
  return onlineMode ? recipes : recipes.filter(({ outputItemId }) => !ranged.includes(outputItemId));
}

/** Why the player can't make it here. A workshop on the offline coast has every machine. */
export function blockerOf(place: Workplace, recipe: RecipeLike): string | undefined {
  const { activeMachine, onlineMode, characterLevel, knowledge } = place;
  const station = onlineMode ? activeMachine : (activeMachine ?? recipe.requiredMachine);
  return stationStatusText(recipe, characterLevel, knowledge, station);
}

export function isCraftable(place: Workplace, recipe: Recipe): boolean {
  const hasInputs = recipe.inputs.every(({ itemId, qty }) => ownedCount(place, itemId) >= qty);
  return !blockerOf(place, recipe) && hasInputs;
}

export function hasEnough(stock: Stock, inputs: readonly Needed[]): boolean {
  return inputs.every(({ itemId, needed }) => ownedCount(stock, itemId) >= needed);
}

/** What a batch takes of somebody with the player's practice. */
export function neededInputs(place: Practised, { id, inputs }: Recipe, batch: number): AdjustedInput[] {
  return expertiseAdjustedInputs(inputs, batch, expertiseAt(place, id));
}

/** 0 when there is not even enough for one. */
export function largestBatch(place: Workplace, recipe: Recipe): number {
  let batch = craftBatchLimit(recipe);
  while (batch > 0 && !hasEnough(place, neededInputs(place, recipe, batch))) batch--;
  return batch;
}

/** From this level on it can be made. */
export function operatorLevelOf(recipe: RecipeLike): number {
  return recipeLevelRequirements(recipe).operatorLevel ?? recipe.minLevel;
}
