/*
 * Builds bags, cabinets and slot refs for tests from short tables, and turns slot lists back into
 * short text for comparison.
 */
import type { ItemId } from "@brindova/content/items/ids";
import type { EquipmentSlot, HouseCabinet, Inventory, Slot, SlotRef } from "@brindova/content/items/types";
import { createCabinet } from "./cabinet";
import { createEmptyBag } from "./normalize";

/**
 * Slot index to item and quantity.
 */
type Stacks = Record<number, readonly [ItemId, number]>;

/** For tests: a bag with these stacks in these slots. */
export function bagOf(stacks: Stacks, worn: Partial<Record<EquipmentSlot, ItemId>> = {}): Inventory {
  const bag = createEmptyBag();
  bag.slots = placed(bag.slots, stacks);
  for (const [place, itemId] of Object.entries(worn)) {
    // Worn items have a quantity of 1.
    bag.equipment[place as EquipmentSlot] = { itemId, qty: 1 };
  }
  return bag;
}

export function cabinetOf(stacks: Stacks, size?: number): HouseCabinet {
  return { slots: placed(createCabinet(size).slots, stacks) };
}

/**
 * Maps over the slots that exist, so a stack listed at an index beyond them is dropped without an
 * error.
 */
function placed(slots: readonly Slot[], stacks: Stacks): Slot[] {
  return slots.map((slot, index) =>
    stacks[index] ? { itemId: stacks[index][0], qty: stacks[index][1] } : slot,
  );
}

/** Every slot from one to another holds the same. */
export function filled(from: number, to: number, itemId: ItemId, qty = 1): Stacks {
  // Both ends are included: 0 to 41 makes 42 stacks.
  return Object.fromEntries(Array.from({ length: to - from + 1 }, (_, k) => [from + k, [itemId, qty]]));
}

/** The stacks of a slot list, by their index. */
export function held(slots: readonly Slot[]): Record<number, string> {
  // Empty slots are left out, so an expected value names only filled ones, such as `{ 0: "100
  // VUROZORE" }`.
  return Object.fromEntries(
    slots.flatMap((stack, index) => (stack ? [[index, `${stack.qty} ${stack.itemId}`]] : [])),
  );
}

export const inBag = (index: number): SlotRef => ({ area: "bag", index });
export const worn = (slot: EquipmentSlot): SlotRef => ({ area: "equip", slot });
export const stored = (index: number): SlotRef => ({ area: "storage", index });
