/*
 * Swaps items between the bag's slots and its equipment places. toggleEquip normalizes the bag,
 * checks the ref and picks the direction from its area. Both directions then treat the pack
 * specially, because changing it changes how many slots can be used.
 */
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import {
  BASE_BAG_SLOTS,
  type EquipmentSlot,
  type Inventory,
  type SlotRef,
} from "@brindova/content/items/types";
import { forDevelopers, ok, type Result, refuse } from "@brindova/content/result";
import { normalizeBag } from "./normalize";
import { compactBagForSize, firstEmptySlot, isValidBagSlotRef, usableBagSlots } from "./slots";

export interface Equipped {
  inventory: Inventory;
  action: "equipped" | "unequipped";
  itemName: string;
}

/** Wears what lies in the bag, or takes off what is worn. */
export function toggleEquip(bag: Inventory, ref: SlotRef): Result<Equipped> {
  const inventory = normalizeBag(bag);
  // Passing the bag makes the check respect the worn pack, so a slot beyond its size is refused
  // here.
  if (ref.area === "storage" || !isValidBagSlotRef(ref, inventory))
    return refuse(forDevelopers("Invalid slot."));
  return ref.area === "equip" ? takeOff(inventory, ref.slot) : putOn(inventory, ref.index);
}

function takeOff(inventory: Inventory, place: EquipmentSlot): Result<Equipped> {
  const stack = inventory.equipment[place];
  if (!stack) return refuse("That slot is empty.");
  const size = place === "pack" ? BASE_BAG_SLOTS : usableBagSlots(inventory);
  // Goods move down before a free slot is sought, because the pack itself needs a place within the
  // base size. Brick from slot 29 goes to slot 0, then the pack takes slot 1.
  if (place === "pack" && !compactBagForSize(inventory.slots, size)) {
    return refuse("Move or drop items from your extra bag slots before unequipping this bag.");
  }
  const free = firstEmptySlot(inventory.slots, size);
  if (free < 0) return refuse("Free up a backpack or hotbar slot before unequipping.");
  inventory.slots[free] = stack;
  inventory.equipment[place] = null;
  return ok({ inventory, action: "unequipped", itemName: ITEM_CATALOG[stack.itemId].name });
}

function putOn(inventory: Inventory, index: number): Result<Equipped> {
  const stack = inventory.slots[index];
  if (!stack) return refuse("That slot is empty.");
  const { name, equipSlot } = ITEM_CATALOG[stack.itemId];
  if (!equipSlot) return refuse(`${name} cannot be equipped.`);
  // The item worn before, or null, takes the slot of the new one, so equipping needs no free slot.
  inventory.slots[index] = inventory.equipment[equipSlot];
  inventory.equipment[equipSlot] = stack;
  // Runs after the swap, since the usable size must come from the new pack.
  if (equipSlot === "pack" && !compactBagForSize(inventory.slots, usableBagSlots(inventory))) {
    return refuse("Move or drop items from your extra bag slots before swapping to a smaller bag.");
  }
  return ok({ inventory, action: "equipped", itemName: name });
}
