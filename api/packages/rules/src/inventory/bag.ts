/*
 * Moves, splits, sorts and drops stacks in a player's bag. Each operation normalizes the bag
 * first, works on that inventory and hands it back, while the ones that can fail give a refusal
 * with its reason instead. Some checks come after slots have been written, so only the inventory
 * of a successful result counts.
 */
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { ItemId } from "@brindova/content/items/ids";
import { BASE_BAG_SLOTS, HOTBAR_SIZE, type Inventory, type SlotRef } from "@brindova/content/items/types";
import { forDevelopers, ok, type Result, refuse } from "@brindova/content/result";
import { countUpTo } from "./add";
import { equipmentRefusal, mergeOrSwap, without } from "./moves";
import { normalizeBag } from "./normalize";
import {
  compactBagForSize,
  firstEmptySlot,
  getBagSlot,
  isPackSlot,
  isValidBagSlotRef,
  sameBagSlot,
  setBagSlot,
  usableBagSlots,
} from "./slots";
import { sortedStacks } from "./sort";

export function moveBagItem(bag: Inventory, from: SlotRef, to: SlotRef): Result<{ inventory: Inventory }> {
  const inventory = normalizeBag(bag);
  if (!isValidBagSlotRef(from, inventory) || !isValidBagSlotRef(to, inventory)) {
    return refuse(forDevelopers("Invalid inventory slot."));
  }
  // Dropping a stack back on its own slot succeeds without a change, even when the slot is empty.
  if (sameBagSlot(from, to)) return ok({ inventory });
  const source = getBagSlot(inventory, from);
  if (!source) return refuse("Source slot is empty.");
  const target = getBagSlot(inventory, to);
  // Looks at both stacks, as a swap also puts the target into the slot that the source came from.
  const refusal = equipmentRefusal(from, to, source, target, "into");
  if (refusal) return refuse(refusal);
  const moved = mergeOrSwap(source, target);
  setBagSlot(inventory, from, moved.source);
  setBagSlot(inventory, to, moved.target);
  const packMoved = isPackSlot(from) || isPackSlot(to);
  // The size is read after both slots are written, so it is that of the pack now worn. Goods
  // beyond it must find room, or the move is refused.
  if (packMoved && !compactBagForSize(inventory.slots, usableBagSlots(inventory))) {
    return refuse("Move or drop items from your extra bag slots before removing or downsizing this bag.");
  }
  return ok({ inventory });
}

/** Parts a stack: half of it, or `count`, goes to `to` or the first free slot. */
export function splitBagStack(
  bag: Inventory,
  from: SlotRef,
  to?: SlotRef,
  count?: number,
): Result<{ inventory: Inventory }> {
  const inventory = normalizeBag(bag);
  const { slots } = inventory;
  if (from.area !== "bag" || !isValidBagSlotRef(from, inventory)) {
    return refuse(forDevelopers("Only bag stacks can be split."));
  }
  const source = slots[from.index];
  if (!source || source.qty < 2) return refuse("Need at least 2 items in a stack to split.");
  // Without a count, 9 parts into 4 that go and 5 that stay. A count is held between 1 and 8 here,
  // so the source never runs empty.
  const parted = count === undefined ? Math.floor(source.qty / 2) : countUpTo(source.qty - 1, count);
  const free = firstEmptySlot(slots, usableBagSlots(inventory));
  if (!to && free < 0) return refuse("No empty inventory slot available for splitting.");
  const place = to ?? { area: "bag", index: free };
  if (place.area !== "bag" || !isValidBagSlotRef(place, inventory)) {
    return refuse("Choose an empty bag slot for the split stack.");
  }
  if (place.index === from.index) return refuse("Choose a different slot to split into.");
  const target = slots[place.index];
  const total = (target?.qty ?? 0) + parted;
  // A stack of the same item may take the parted goods only if all of them fit: with a limit of
  // 100, 60 and 40 join, while 61 and 40 are refused.
  if (target && (target.itemId !== source.itemId || total > ITEM_CATALOG[source.itemId].maxStack)) {
    return refuse("Target slot is already occupied.");
  }
  // The two slots differ by now, so this write cannot replace the source before it is reduced.
  slots[place.index] = { itemId: source.itemId, qty: total };
  source.qty -= parted;
  return ok({ inventory });
}

/** Joins and orders what lies below the hotbar. */
export function sortBackpack(bag: Inventory): Inventory {
  const inventory = normalizeBag(bag);
  const size = usableBagSlots(inventory);
  const sorted = sortedStacks(inventory.slots.slice(HOTBAR_SIZE, size));
  for (let index = HOTBAR_SIZE; index < size; index++) {
    // Joining can leave fewer stacks than before, so the slots after the last one are emptied.
    inventory.slots[index] = sorted[index - HOTBAR_SIZE] ?? null;
  }
  return inventory;
}

export interface Dropped {
  itemId: ItemId;
  /** How many were taken out. */
  qty: number;
}

export function dropBagItem(
  bag: Inventory,
  ref: SlotRef,
  count: number,
): Result<{ inventory: Inventory } & Dropped> {
  const inventory = normalizeBag(bag);
  if (!isValidBagSlotRef(ref, inventory)) return refuse(forDevelopers("Invalid slot."));
  const stack = getBagSlot(inventory, ref);
  if (!stack) return refuse("Nothing in that slot to drop.");
  const qty = countUpTo(stack.qty, count);
  setBagSlot(inventory, ref, without(stack, qty));
  // Without the pack only the base slots remain, and the goods beyond them must fit there.
  if (isPackSlot(ref) && !compactBagForSize(inventory.slots, BASE_BAG_SLOTS)) {
    return refuse("Move or drop items from your extra bag slots before dropping this bag.");
  }
  return ok({ inventory, itemId: stack.itemId, qty });
}
