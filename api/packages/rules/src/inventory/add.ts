import { itemDefinition } from "@brindova/content/items/catalog";
import type { Inventory, ItemDefinition, Slot } from "@brindova/content/items/types";
import { normalizeBag } from "./normalize";
import { usableBagSlots } from "./slots";
import { bagCarryWeight, itemStackCarryWeight, STACK_WEIGHT_DIVISOR } from "./weight";

export interface Added {
  added: number;
  /** What did not fit. */
  remainder: number;
}

export interface AddedToBag extends Added {
  inventory: Inventory;
}

/** Puts as many into the bag as its slots and the carry capacity allow. Without a capacity, weight is no matter. */
export function addItemWithinCarryCapacity(
  bag: Inventory,
  itemId: string,
  qty: number,
  capacity = Number.POSITIVE_INFINITY,
): AddedToBag {
  const inventory = normalizeBag(bag);
  const room = Number.isFinite(capacity)
    ? Math.max(0, capacity - bagCarryWeight(inventory))
    : Number.POSITIVE_INFINITY;
  return { inventory, ...fill(inventory.slots, usableBagSlots(inventory), itemId, qty, room) };
}

export function addItemIgnoringWeight(bag: Inventory, itemId: string, qty: number): AddedToBag {
  return addItemWithinCarryCapacity(bag, itemId, qty);
}

/** Fills the first slots of a list, which it changes. */
export function addToSlotArray(slots: Slot[], size: number, itemId: string, qty: number): Added {
  return fill(slots, size, itemId, qty, Number.POSITIVE_INFINITY);
}

/** Tops up stacks of the item first, then starts new ones. `weightRoom` is what the bag can still carry. */
function fill(slots: Slot[], size: number, itemId: string, qty: number, weightRoom: number): Added {
  const wanted = wholeCount(qty);
  const item = itemDefinition(itemId);
  if (!item) return { added: 0, remainder: wanted };
  let left = wanted;
  let room = item.weight > 0 ? weightRoom : Number.POSITIVE_INFINITY;
  for (let index = 0; index < size && left > 0 && item.maxStack > 1; index++) {
    const stack = slots[index];
    if (stack?.itemId !== item.id || stack.qty >= item.maxStack) continue;
    const weight = itemStackCarryWeight(itemId, stack.qty);
    const allowed = Math.min(item.maxStack, unitsWithin(item, weight + room)) - stack.qty;
    const taken = Math.max(0, Math.min(left, allowed));
    if (taken === 0) continue;
    stack.qty += taken;
    left -= taken;
    room = Math.max(0, room - (itemStackCarryWeight(itemId, stack.qty) - weight));
  }
  for (let index = 0; index < size && left > 0; index++) {
    if (slots[index]) continue;
    const put = Math.min(left, item.maxStack, unitsWithin(item, room));
    if (put <= 0) break;
    slots[index] = { itemId: item.id, qty: put };
    left -= put;
    room = Math.max(0, room - itemStackCarryWeight(itemId, put));
  }
  return { added: wanted - left, remainder: left };
}

/** The largest stack of an item that weighs no more than this. */
function unitsWithin({ weight, maxStack }: ItemDefinition, limit: number): number {
  if (limit === Number.POSITIVE_INFINITY) return limit;
  return Math.floor(maxStack > 1 ? (limit * STACK_WEIGHT_DIVISOR) / weight : limit / weight);
}

/** A count from outside: whole, and never below 0. */
export function wholeCount(count: number | undefined): number {
  return Math.max(0, Math.floor(count ?? 0) || 0);
}

/** How many of a stack a player asked for: at least one, at most what there is. */
export function countUpTo(most: number, asked: number): number {
  return Math.min(most, Math.max(1, Math.floor(asked) || 1));
}
