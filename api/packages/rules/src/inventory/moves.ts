import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { ItemStack, Slot, SlotRef } from "@brindova/content/items/types";

/** Why a stack can't go to a slot, or its counterpart can't come back. `into` words the second case. */
export function equipmentRefusal(
  from: SlotRef,
  to: SlotRef,
  source: ItemStack,
  target: Slot,
  into: "in" | "into",
): string | undefined {
  const moved = ITEM_CATALOG[source.itemId];
  if (to.area === "equip" && moved.equipSlot !== to.slot) {
    return `${moved.name} cannot be equipped in that slot.`;
  }
  const returned = target && ITEM_CATALOG[target.itemId];
  if (from.area === "equip" && returned && returned.equipSlot !== from.slot) {
    return `${returned.name} does not fit ${into} that equipment slot.`;
  }
  return undefined;
}

/** What source and target hold after a move: merged as far as a stack goes, else swapped. */
export function mergeOrSwap(source: ItemStack, target: Slot): { source: Slot; target: Slot } {
  if (target?.itemId !== source.itemId) return { source: target, target: source };
  const moved = Math.min(source.qty, ITEM_CATALOG[source.itemId].maxStack - target.qty);
  if (moved <= 0) return { source: target, target: source };
  return { source: without(source, moved), target: { ...target, qty: target.qty + moved } };
}

/** A stack that has lost some of its units. */
export function without(stack: ItemStack, qty: number): Slot {
  return stack.qty > qty ? { ...stack, qty: stack.qty - qty } : null;
}
