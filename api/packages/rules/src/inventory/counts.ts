/*
 * Counts what a player holds and works out changes to the three older resources, which lie in the
 * bag as ordinary stacks. LEGACY_RESOURCE_ITEM_IDS links each resource name to its item id. The
 * reading functions go through countBagItem, while setting and granting walk RESOURCES in its
 * fixed order and use the add functions.
 */
import { CARRIED_ITEM_IDS, type ItemId } from "@brindova/content/items/ids";
import { LEGACY_RESOURCE_ITEM_IDS } from "@brindova/content/items/resources";
import {
  EQUIPMENT_SLOTS,
  type Inventory,
  type ItemStack,
  type LegacyResource,
  type LegacyResourceCounts,
  type ResourceName,
  type Slot,
} from "@brindova/content/items/types";
import { addItemIgnoringWeight, addItemWithinCarryCapacity, wholeCount } from "./add";
import { without } from "./moves";
import { normalizeBag } from "./normalize";
import { usableBagSlots } from "./slots";

/**
 * The order has an effect: when room or capacity is short, earlier resources get it first.
 */
const RESOURCES: readonly LegacyResource[] = ["Vurozore", "Shorestone", "Vudadorov"];

const CARRIED: ReadonlySet<string> = new Set(CARRIED_ITEM_IDS);

/** How many of each item a player carries, in the order in which they are met. */
export function carriedItemSummary({ slots, equipment }: Inventory): ItemStack[] {
  const totals = new Map<ItemId, number>();
  // Slots come before equipment, and a Map keeps the order of first insertion, so the summary
  // lists bag items first.
  for (const stack of [...slots, ...EQUIPMENT_SLOTS.map((place) => equipment[place])]) {
    if (!stack || stack.qty <= 0 || !CARRIED.has(stack.itemId)) continue;
    totals.set(stack.itemId, (totals.get(stack.itemId) ?? 0) + stack.qty);
  }
  return [...totals].map(([itemId, qty]) => ({ itemId, qty }));
}

/** Of whatever has slots: the cabinet of a house too. */
export function countBagItem(
  bag: { readonly slots: readonly Slot[] } | null | undefined,
  itemId: string,
): number {
  // Counts every slot, including those beyond the worn pack's size; equipment is left out.
  return (bag?.slots ?? []).reduce((total, stack) => total + (stack?.itemId === itemId ? stack.qty : 0), 0);
}

/** In hand or in the bag. */
export function carriesItem(
  bag: Pick<Inventory, "slots" | "equipment"> | null | undefined,
  itemId: string,
): boolean {
  // Of the equipment, only the main hand is looked at.
  return bag?.equipment.mainhand?.itemId === itemId || countBagItem(bag, itemId) > 0;
}

export function countLegacyResource(bag: Inventory, resource: ResourceName): number {
  return countBagItem(bag, LEGACY_RESOURCE_ITEM_IDS[resource]);
}

export function legacyResourceCounts(bag: Inventory): LegacyResourceCounts {
  return {
    Vurozore: countLegacyResource(bag, "Vurozore"),
    Shorestone: countLegacyResource(bag, "Shorestone"),
    Vudadorov: countLegacyResource(bag, "Vudadorov"),
  };
}

/** Makes the bag hold these amounts. A resource that is not named goes down to 0. */
export function setLegacyResourceCounts(bag: Inventory, counts: Partial<LegacyResourceCounts>): Inventory {
  let inventory = normalizeBag(bag);
  const size = usableBagSlots(inventory);
  // Looks only at usable slots, and reads `inventory` anew at each call, so it follows the
  // reassignment in the second loop.
  const held = (itemId: ItemId) => countBagItem({ slots: inventory.slots.slice(0, size) }, itemId);
  // All surpluses go before anything is added, so slots emptied by one resource can serve another.
  // A negative surplus removes nothing.
  for (const resource of RESOURCES) {
    const itemId = LEGACY_RESOURCE_ITEM_IDS[resource];
    const surplus = held(itemId) - wholeCount(counts[resource]);
    removeFromTheEnd(inventory.slots, size, itemId, surplus);
  }
  for (const resource of RESOURCES) {
    const itemId = LEGACY_RESOURCE_ITEM_IDS[resource];
    const missing = wholeCount(counts[resource]) - held(itemId);
    if (missing > 0) inventory = addItemIgnoringWeight(inventory, itemId, missing).inventory;
  }
  return inventory;
}

/**
 * Takes from the highest slot down. To remove 10 from a last stack of 20, it leaves 10 there, and
 * `left` falls to -10, which ends the loop.
 */
function removeFromTheEnd(slots: Slot[], size: number, itemId: ItemId, qty: number): void {
  let left = qty;
  for (let index = size - 1; index >= 0 && left > 0; index--) {
    const stack = slots[index];
    if (stack?.itemId !== itemId) continue;
    slots[index] = without(stack, left);
    left -= stack.qty;
  }
}

/** Tells what of a find goes into the bag and what stays on the ground; the caller moves it. */
export function grantGatheredMaterials(
  bag: Inventory,
  amounts: Partial<LegacyResourceCounts>,
  capacity: number,
): { toPack: LegacyResourceCounts; toGround: LegacyResourceCounts } {
  const toPack = { Vurozore: 0, Shorestone: 0, Vudadorov: 0 };
  const toGround = { Vurozore: 0, Shorestone: 0, Vudadorov: 0 };
  let inventory = bag;
  for (const resource of RESOURCES) {
    const itemId = LEGACY_RESOURCE_ITEM_IDS[resource];
    const found = addItemWithinCarryCapacity(inventory, itemId, wholeCount(amounts[resource]), capacity);
    toPack[resource] = found.added;
    toGround[resource] = found.remainder;
    // Each resource is tried against the bag with the earlier ones already in it, so they share
    // one capacity. This trial bag is not returned.
    inventory = found.inventory;
  }
  return { toPack, toGround };
}
