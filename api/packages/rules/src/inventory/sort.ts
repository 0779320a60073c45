/*
 * Turns a bag's slots into a new list of stacks and leaves the given slots as they were.
 * Quantities are first summed per item, each sum is then cut into stacks, and one comparison
 * orders them by the rank tables, the name and the quantity.
 */
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { ItemId } from "@brindova/content/items/ids";
import type { ItemCategory, ItemStack, Rarity, Slot } from "@brindova/content/items/types";

export const CATEGORY_SORT_ORDER: Readonly<Record<ItemCategory, number>> = Object.freeze({
  tool: 0,
  gear: 1,
  consumable: 2,
  material: 3,
  scroll: 4,
});

export const RARITY_SORT_ORDER: Readonly<Record<Rarity, number>> = Object.freeze({
  rare: 0,
  uncommon: 1,
  common: 2,
});

/** The names are English, so players of every language get the same order. */
const byName = new Intl.Collator("en");

/** The same goods in as few stacks as they fit, in order. */
export function sortedStacks(slots: readonly Slot[]): ItemStack[] {
  const totals = new Map<ItemId, number>();
  for (const stack of slots) {
    if (stack) totals.set(stack.itemId, (totals.get(stack.itemId) ?? 0) + stack.qty);
  }
  return [...totals].flatMap(([itemId, total]) => fullStacks(itemId, total)).sort(inOrder);
}

function fullStacks(itemId: ItemId, total: number): ItemStack[] {
  const { maxStack } = ITEM_CATALOG[itemId];
  const stacks: ItemStack[] = [];
  // With a maxStack of 20, a total of 45 gives 20, 20 and 5.
  for (let left = total; left > 0; left -= maxStack) stacks.push({ itemId, qty: Math.min(maxStack, left) });
  return stacks;
}

function inOrder(a: ItemStack, b: ItemStack): number {
  const [first, second] = [ITEM_CATALOG[a.itemId], ITEM_CATALOG[b.itemId]];
  // A difference of 0 falls through to the next key, so quantity, larger first, decides only when
  // category, rarity and name are equal.
  return (
    CATEGORY_SORT_ORDER[first.category] - CATEGORY_SORT_ORDER[second.category] ||
    RARITY_SORT_ORDER[first.rarity] - RARITY_SORT_ORDER[second.rarity] ||
    byName.compare(first.name, second.name) ||
    b.qty - a.qty
  );
}
