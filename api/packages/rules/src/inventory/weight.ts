/*
 * Adds up what a bag weighs and what its pack lets one carry. Slots and worn things go through the
 * same stack formula, told apart by a flag; the capacity is worked out separately and not compared
 * with the weight here.
 */
import { itemDefinition } from "@brindova/content/items/catalog";
import { EQUIPMENT_SLOTS, type Inventory, type Slot } from "@brindova/content/items/types";

/** Stackable goods weigh a tenth a unit, rounded up for each stack. */
export const STACK_WEIGHT_DIVISOR = 10;

export function itemStackCarryWeight(itemId: string, qty: number, equipped = false): number {
  const item = itemDefinition(itemId);
  const count = Math.floor(qty);
  // An unknown item counts 1 a unit, and is not divided below.
  const unit = item ? ((equipped ? item.equippedWeight : undefined) ?? item.weight) : 1;
  // Written as a negation so that a NaN quantity weighs nothing too.
  if (!(count > 0) || unit <= 0) return 0;
  // A stack of 11 at weight 1 gives ceil(11 / 10) = 2.
  return item && item.maxStack > 1 ? Math.ceil((count * unit) / STACK_WEIGHT_DIVISOR) : count * unit;
}

export function bagCarryWeight({ slots, equipment }: Inventory): number {
  let weight = 0;
  for (const stack of slots) weight += slotWeight(stack, false);
  for (const place of EQUIPMENT_SLOTS) weight += slotWeight(equipment[place], true);
  return weight;
}

function slotWeight(stack: Slot, equipped: boolean): number {
  return stack ? itemStackCarryWeight(stack.itemId, stack.qty, equipped) : 0;
}

/** Only a pack adds to the capacity, whatever a thing in another slot promises. */
export function carryCapacityWithPack(baseCapacity: number, bag: Inventory): number {
  return baseCapacity + packCarryBonus(bag);
}

export function packCarryBonus({ equipment: { pack } }: Inventory): number {
  return pack && pack.qty > 0 ? (itemDefinition(pack.itemId)?.carryCapacityBonus ?? 0) : 0;
}
