import {
  EQUIPMENT_SLOTS,
  type HouseCabinet,
  type Inventory,
  type Slot,
  type SlotRef,
} from "@brindova/content/items/types";

/** Slots by their addresses, as the screens of goods name them. */

export function slotAt(bag: Inventory, storage: HouseCabinet | undefined, ref: SlotRef): Slot {
  if (ref.area === "storage") return storage?.slots[ref.index] ?? null;
  if (ref.area === "equip") return bag.equipment[ref.slot] ?? null;
  return bag.slots[ref.index] ?? null;
}

export function slotRefKey(ref: SlotRef): string {
  return ref.area === "equip" ? `equip:${ref.slot}` : `${ref.area}:${ref.index}`;
}

export function sameSlotRef(a: SlotRef | null | undefined, b: SlotRef | null | undefined): boolean {
  return Boolean(a && b) && slotRefKey(a as SlotRef) === slotRefKey(b as SlotRef);
}

/** What a drag carries may come from anywhere: only a slot's address is taken. */
export function readDraggedSlot(text: string): SlotRef | null {
  try {
    const { area, index, slot } = JSON.parse(text) as Record<string, unknown>;
    if (area === "equip") {
      const known = EQUIPMENT_SLOTS.find((one) => one === slot);
      return known ? { area, slot: known } : null;
    }
    const isPlace = (area === "bag" || area === "storage") && Number.isInteger(index) && Number(index) >= 0;
    return isPlace ? { area, index: Number(index) } : null;
  } catch {
    return null;
  }
}

/** Every filled slot of a list, with its address. */
export function filledSlots(area: "bag" | "storage", slots: readonly Slot[]) {
  return slots.flatMap((stack, index) => (stack ? [{ ref: { area, index } as SlotRef, stack }] : []));
}
