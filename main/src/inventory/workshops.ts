/*
 * Groups wanted items by the place that makes them. The place comes from an item's own text or
 * else from its recipe's machine, and its translated name is also the key for grouping.
 */
import { ITEM_TEXTS } from "@brindova/content/items/texts";
import { getMachine } from "@brindova/content/machines";
import { recipeForOutput } from "@brindova/content/recipes/lookup";
import { toldHere } from "../i18n/told";
import { operatorLevelOf } from "./crafting/workplace";

/** Where the parts of buildings come from. */

export interface Workshop {
  /** With the level that the work asks for. */
  name: string;
  /** Ids of items. */
  makes: readonly string[];
}

export function workshopsFor(itemIds: readonly string[]): Workshop[] {
  // The set keeps the order of first appearance; an item without a maker becomes an empty list,
  // which flatMap drops.
  const names = new Set(itemIds.flatMap((itemId) => makerOf(itemId) ?? []));
  return [...names].map((name) => ({ name, makes: itemIds.filter((itemId) => makerOf(itemId) === name) }));
}

function makerOf(itemId: string): string | undefined {
  const texts: Readonly<Record<string, { madeAt?: string } | undefined>> = ITEM_TEXTS;
  const place = texts[itemId]?.madeAt;
  if (place) return toldHere(place);
  const recipe = recipeForOutput(itemId);
  const machine = recipe && getMachine(recipe.requiredMachine);
  return machine && toldHere(`${machine.name} · Lv ${operatorLevelOf(recipe)}`);
}
