import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import {
  BASE_BACKPACK_SIZE,
  BASE_BAG_SLOTS,
  EQUIPMENT_SLOTS,
  HOTBAR_SIZE,
  type Inventory,
  MAX_BAG_SLOTS,
  type Slot,
  type SlotRef,
} from "@brindova/content/items/types";

export function getBagSlot(bag: Inventory, ref: SlotRef): Slot {
  if (ref.area === "equip") return bag.equipment[ref.slot] ?? null;
  return ref.area === "bag" ? (bag.slots[ref.index] ?? null) : null;
}

/** Changes the bag that it is given; a place outside it is left alone. */
export function setBagSlot(bag: Inventory, ref: SlotRef, stack: Slot): void {
  if (ref.area === "equip") bag.equipment[ref.slot] = stack;
  else if (ref.area === "bag" && isIndexBelow(ref.index, MAX_BAG_SLOTS)) bag.slots[ref.index] = stack;
}

export function sameBagSlot(a: SlotRef, b: SlotRef): boolean {
  if (a.area === "equip") return b.area === "equip" && a.slot === b.slot;
  return a.area === "bag" && b.area === "bag" && a.index === b.index;
}

/** Without a bag, every index that a bag can have is valid, whatever pack is worn. */
export function isValidBagSlotRef(ref: SlotRef, bag?: Inventory): boolean {
  if (ref.area === "equip") return EQUIPMENT_SLOTS.includes(ref.slot);
  return ref.area === "bag" && isIndexBelow(ref.index, bag ? usableBagSlots(bag) : MAX_BAG_SLOTS);
}

export function isIndexBelow(index: number, size: number): boolean {
  return Number.isInteger(index) && index >= 0 && index < size;
}

export function isPackSlot(ref: SlotRef): boolean {
  return ref.area === "equip" && ref.slot === "pack";
}

export function packExtraSlots({ equipment: { pack } }: Inventory): number {
  return pack && pack.qty > 0 ? (ITEM_CATALOG[pack.itemId]?.extraSlots ?? 0) : 0;
}

export function usableBagSlots(bag: Inventory): number {
  return Math.min(MAX_BAG_SLOTS, BASE_BAG_SLOTS + packExtraSlots(bag));
}

/** What the bag shows below the hotbar. */
export function backpackSlotCount(bag: Inventory): number {
  return Math.max(BASE_BACKPACK_SIZE, usableBagSlots(bag) - HOTBAR_SIZE);
}

/** The lowest empty slot below a size, or -1. */
export function firstEmptySlot(slots: readonly Slot[], size: number): number {
  const index = slots.findIndex((stack) => !stack);
  return index < size ? index : -1;
}

/** Moves what lies beyond a new size into free slots below it. Changes nothing when they are too few. */
export function compactBagForSize(slots: Slot[], newSize: number): boolean {
  const size = Math.min(MAX_BAG_SLOTS, Math.max(BASE_BAG_SLOTS, newSize));
  const outside = slots.flatMap((stack, index) => (stack && index >= size ? [index] : []));
  const free = slots.flatMap((stack, index) => (!stack && index < size ? [index] : []));
  if (free.length < outside.length) return false;
  outside.forEach((from, k) => {
    slots[free[k]] = slots[from];
    slots[from] = null;
  });
  return true;
}
