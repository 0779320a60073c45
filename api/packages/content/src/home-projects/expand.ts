import { refineRecipeFor } from "../recipes/lookup";
import type { Ingredient } from "../recipes/types";

/** The longest chain of items, each made from the next. */
export const PROJECT_MATERIAL_DEPTH = 4;

/**
 * The raw materials still to gather for what is needed. Everything needed takes its stock first; only then is the
 * rest refined, from what stock is left. Throws on a chain that is too deep or comes back to itself.
 */
export function expandProjectMaterials(
  needed: readonly Ingredient[],
  available: (itemId: string) => number,
): Ingredient[] {
  const taken = new Map<string, number>();
  const short = new Map<string, number>();

  const takeFromStock = (itemId: string, qty: number): number => {
    const before = taken.get(itemId) ?? 0;
    const use = Math.min(qty, Math.max(0, available(itemId) - before));
    taken.set(itemId, before + use);
    return qty - use;
  };
  const refine = (itemId: string, qty: number, chain: readonly string[]): void => {
    if (qty <= 0) return;
    const recipe = refineRecipeFor(itemId);
    if (!recipe) {
      short.set(itemId, (short.get(itemId) ?? 0) + qty);
      return;
    }
    if (chain.length >= PROJECT_MATERIAL_DEPTH - 1 || chain.includes(itemId)) {
      throw new Error(`Project materials exceed the authored depth at ${itemId}.`);
    }
    for (const input of recipe.inputs) {
      refine(input.itemId, takeFromStock(input.itemId, qty * input.qty), [...chain, itemId]);
    }
  };

  const merged = new Map<string, number>();
  for (const { itemId, qty } of needed) merged.set(itemId, (merged.get(itemId) ?? 0) + qty);
  const rest = [...merged].map(([itemId, qty]) => [itemId, takeFromStock(itemId, qty)] as const);
  for (const [itemId, qty] of rest) refine(itemId, qty, []);
  return [...short].map(([itemId, qty]) => ({ itemId, qty }));
}
