/*
 * Moves goods between a player's bag and the slots of a House cabinet, and also splits, sorts and
 * drops stacks there. The functions that change slots first pass their input through
 * normalizeCabinet, and through normalizeBag where a bag is involved, then write into that working
 * state and return it. A refusal carries only a message and no House, so a rule may be checked
 * after slots have been written. Taking a worn pack away shrinks the bag, so those paths move the
 * goods into the slots that remain before they succeed.
 */
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { ItemId } from "@brindova/content/items/ids";
import {
  BASE_BAG_SLOTS,
  CABINET_MAX_SLOTS,
  CABINET_MIN_SLOTS,
  type HouseCabinet,
  type Inventory,
  type ItemStack,
  type Slot,
  type SlotRef,
} from "@brindova/content/items/types";
import { forDevelopers, ok, type Result, refuse } from "@brindova/content/result";
import { type Added, addItemWithinCarryCapacity, addToSlotArray, countUpTo } from "./add";
import type { Dropped } from "./bag";
import { equipmentRefusal, mergeOrSwap, without } from "./moves";
import { normalizeBag, normalizeStack } from "./normalize";
import {
  compactBagForSize,
  firstEmptySlot,
  getBagSlot,
  isIndexBelow,
  isPackSlot,
  isValidBagSlotRef,
  sameBagSlot,
  setBagSlot,
  usableBagSlots,
} from "./slots";
import { sortedStacks } from "./sort";
import { bagCarryWeight, packCarryBonus } from "./weight";

/** What a player reaches in the House: a rule changes both or neither. */
export interface House {
  bag: Inventory;
  storage: HouseCabinet;
}

/**
 * The size is rounded down and held between the two limits. NaN becomes 0 through `|| 0` and so
 * ends at the minimum. The fill matters: map skips the holes of an unfilled array, and
 * normalizeCabinet maps over these slots.
 */
export function createCabinet(size = CABINET_MIN_SLOTS): HouseCabinet {
  const slotCount = Math.min(CABINET_MAX_SLOTS, Math.max(CABINET_MIN_SLOTS, Math.floor(size) || 0));
  return { slots: Array<Slot>(slotCount).fill(null) };
}

/**
 * The length of the given list decides the size, within the limits of createCabinet. Entries
 * beyond the maximum are lost, a short list is filled up to the minimum, and input without a slot
 * array gives a cabinet of minimum size.
 */
export function normalizeCabinet(raw: unknown): HouseCabinet {
  const { slots } = (raw ?? {}) as { slots?: unknown };
  const given: unknown[] = Array.isArray(slots) ? slots : [];
  const cabinet = createCabinet(given.length);
  cabinet.slots = cabinet.slots.map((_, index) => normalizeStack(given[index]));
  return cabinet;
}

/**
 * Counts the cabinet as given, without normalizing it, so a missing cabinet or slot list gives 0
 * and a stack with a quantity of 0 is not counted.
 */
export function cabinetUsedSlots(cabinet: Partial<HouseCabinet> | null | undefined): number {
  return (cabinet?.slots ?? []).filter((stack) => stack && stack.qty > 0).length;
}

/** A bag slot beyond the worn pack counts as valid here. */
export function isValidStorageSlotRef(ref: SlotRef, size = CABINET_MAX_SLOTS): boolean {
  return ref.area === "storage" ? isIndexBelow(ref.index, size) : isValidBagSlotRef(ref);
}

/**
 * A storage index past the end reads as an empty slot. transferStack relies on this, because it
 * checks the index only against the largest possible cabinet.
 */
function getSlot({ bag, storage }: House, ref: SlotRef): Slot {
  return ref.area === "storage" ? (storage.slots[ref.index] ?? null) : getBagSlot(bag, ref);
}

/**
 * A storage write outside the cabinet is ignored, so the slot array cannot grow past its size.
 */
function setSlot({ bag, storage }: House, ref: SlotRef, stack: Slot): void {
  if (ref.area !== "storage") setBagSlot(bag, ref, stack);
  else if (isIndexBelow(ref.index, storage.slots.length)) storage.slots[ref.index] = stack;
}

function isSameSlot(a: SlotRef, b: SlotRef): boolean {
  if (a.area === "storage" && b.area === "storage") return a.index === b.index;
  return sameBagSlot(a, b);
}

/**
 * addToSlotArray fills the very array that `storage` holds, so the returned cabinet already
 * contains what was added.
 */
export function addToCabinet(
  cabinet: HouseCabinet,
  itemId: string,
  qty: number,
): { storage: HouseCabinet } & Added {
  const storage = normalizeCabinet(cabinet);
  return { storage, ...addToSlotArray(storage.slots, storage.slots.length, itemId, qty) };
}

/** Moves, merges or swaps between any two slots. Without a capacity, weight is no matter. */
export function moveBetweenBagAndCabinet(
  bag: Inventory,
  cabinet: HouseCabinet,
  from: SlotRef,
  to: SlotRef,
  capacity?: number,
): Result<House> {
  const house: House = { storage: normalizeCabinet(cabinet), bag: normalizeBag(bag) };
  // Storage refs are checked against this cabinet's own size, not the largest one allowed.
  const size = house.storage.slots.length;
  if (!isValidStorageSlotRef(from, size) || !isValidStorageSlotRef(to, size)) {
    return refuse(forDevelopers("Invalid slot reference."));
  }
  // This must come before the reads and writes below: a stack merged with itself would be written
  // twice to one slot.
  if (isSameSlot(from, to)) return ok(house);
  const source = getSlot(house, from);
  if (!source) return refuse("Source slot is empty.");
  const target = getSlot(house, to);
  const refusal = equipmentRefusal(from, to, source, target, "in");
  if (refusal) return refuse(refusal);
  // Weight and pack bonus are taken before the slots change; afterwards the old values could no
  // longer be worked out.
  const before = { weight: bagCarryWeight(house.bag), packBonus: packCarryBonus(house.bag) };
  const moved = mergeOrSwap(source, target);
  setSlot(house, from, moved.source);
  setSlot(house, to, moved.target);
  const packMoved = isPackSlot(from) || isPackSlot(to);
  // This runs after both writes because usableBagSlots has to see the pack that is worn now, which
  // after a swap may be another pack and not none.
  if (packMoved && !compactBagForSize(house.bag.slots, usableBagSlots(house.bag))) {
    return refuse("Move or drop items from your extra bag slots before removing or downsizing this bag.");
  }
  const weightMatters = from.area === "storage" || to.area === "storage" || isPackSlot(from);
  if (capacity === undefined || !weightMatters) return ok(house);
  // The given capacity already includes the bonus of the pack worn before. With a capacity of 76
  // and a bonus of 40, putting the pack into the cabinet leaves 76 - 40 = 36. A better pack makes
  // the loss negative and so raises the limit.
  const lostBonus = before.packBonus - packCarryBonus(house.bag);
  const newCapacity = Math.max(0, capacity - lostBonus);
  const newWeight = bagCarryWeight(house.bag);
  // A bag that is already too heavy may still take part in a move that adds no weight and loses no
  // bonus, so an overloaded player can still unload.
  if (newWeight > newCapacity && (newWeight > before.weight || lostBonus > 0)) {
    return refuse(`Pack cannot carry that weight (${newWeight}/${newCapacity}). Deposit items first.`);
  }
  return ok(house);
}

export interface Transferred extends House {
  /** Fewer than asked for when the other side has no more room. */
  moved: number;
  itemName: string;
}

/** Moves a stack, or `count` of it, to the other side of the House. */
export function transferStack(
  bag: Inventory,
  cabinet: HouseCabinet,
  from: SlotRef,
  count?: number,
  capacity?: number,
): Result<Transferred> {
  // The cabinet is not normalized yet, so the default maximum size applies. An index that is valid
  // only in a larger cabinet is refused below as an empty slot.
  if (!isValidStorageSlotRef(from)) return refuse(forDevelopers("Invalid slot reference."));
  const house: House = { bag: normalizeBag(bag), storage: normalizeCabinet(cabinet) };
  const stack = getSlot(house, from);
  if (!stack) return refuse("That slot is empty.");
  // Without a count the whole stack goes.
  const qty = count === undefined ? stack.qty : countUpTo(stack.qty, count);
  return from.area === "storage"
    ? takeFromCabinet(house, from, stack, qty, capacity)
    : storeInCabinet(house, from, stack, qty, capacity);
}

function takeFromCabinet(
  { bag, storage }: House,
  from: SlotRef,
  stack: ItemStack,
  qty: number,
  capacity?: number,
): Result<Transferred> {
  const { name, weight } = ITEM_CATALOG[stack.itemId];
  // The bag to return is `inventory` from this call; the `bag` passed in does not show the added
  // goods. Without a capacity, only the room in the slots limits the amount.
  const { inventory, added } = addItemWithinCarryCapacity(bag, stack.itemId, qty, capacity);
  if (added === 0) {
    const carried = bagCarryWeight(bag);
    // Weight is blamed only if a capacity is set, the item weighs something and the bag has
    // reached its limit. A bag just under the limit gets the general message.
    return refuse(
      capacity !== undefined && weight > 0 && carried >= capacity
        ? `Pack is full (${carried}/${capacity}).`
        : "Your Backpack and Hotbar have no open slot or carry room.",
    );
  }
  const house = { bag: inventory, storage };
  // Only what the bag took leaves the cabinet, so a partial transfer neither loses nor doubles
  // goods.
  setSlot(house, from, without(stack, added));
  return ok({ ...house, moved: added, itemName: name });
}

function storeInCabinet(
  house: House,
  from: SlotRef,
  stack: ItemStack,
  qty: number,
  capacity?: number,
): Result<Transferred> {
  const { bag, storage } = house;
  // Read before the stack is taken out, because a worn pack no longer counts once its slot is
  // empty.
  const packBonus = packCarryBonus(bag);
  const size = storage.slots.length;
  const { added } = addToSlotArray(storage.slots, size, stack.itemId, qty);
  if (added === 0) return refuse(`Your House Cabinet is full (${size}/${size} slots).`);
  setSlot(house, from, without(stack, added));
  // Only a worn pack needs these checks: storing other goods makes the bag no heavier and costs it
  // no slots. Nothing replaces the pack here, so the goods must fit the base size.
  if (isPackSlot(from)) {
    if (!compactBagForSize(bag.slots, BASE_BAG_SLOTS)) {
      return refuse("Move or drop items from your extra bag slots before storing this bag.");
    }
    const carried = bagCarryWeight(bag);
    // With a capacity of 76 and a pack bonus of 40, at most 36 may be carried without the pack.
    // When no capacity is given, the limit equals the load and the check below passes.
    const withoutPack = capacity === undefined ? carried : Math.max(0, capacity - packBonus);
    if (carried > withoutPack) {
      return refuse(
        `Pack cannot carry that weight without this bag (${carried}/${withoutPack}). Deposit items first.`,
      );
    }
  }
  return ok({ bag, storage, moved: added, itemName: ITEM_CATALOG[stack.itemId].name });
}

export interface Deposited extends House {
  /**
   * Counts units over all stacks, not stacks: 20 and 5 stored give 25.
   */
  moved: number;
}

/** Stores every material, the hotbar's too. What does not fit stays. */
export function depositAllMaterials(bag: Inventory, cabinet: HouseCabinet): Deposited {
  return depositWhere(bag, cabinet, (itemId) => ITEM_CATALOG[itemId].category === "material");
}

/** Stores what the cabinet already holds some of. */
export function depositMatchingItems(bag: Inventory, cabinet: HouseCabinet): Deposited {
  // The set is built before anything is stored. Empty slots put undefined into it, which matches
  // no item id.
  const held = new Set(normalizeCabinet(cabinet).slots.map((stack) => stack?.itemId));
  return depositWhere(bag, cabinet, (itemId) => held.has(itemId));
}

/**
 * Walks the whole slot list of the bag, also past the worn pack's size, and leaves equipment
 * alone. Each stack is offered to the same cabinet array, so later stacks find the room that
 * earlier ones left.
 */
function depositWhere(
  bag: Inventory,
  cabinet: HouseCabinet,
  isWanted: (itemId: ItemId) => boolean,
): Deposited {
  const house: House = { bag: normalizeBag(bag), storage: normalizeCabinet(cabinet) };
  const { slots } = house.bag;
  let moved = 0;
  slots.forEach((stack, index) => {
    if (!stack || !isWanted(stack.itemId)) return;
    const { added } = addToSlotArray(
      house.storage.slots,
      house.storage.slots.length,
      stack.itemId,
      stack.qty,
    );
    slots[index] = without(stack, added);
    moved += added;
  });
  return { ...house, moved };
}

/** Puts half of a stack into the first free slot. */
export function splitCabinetStack(cabinet: HouseCabinet, index: number): Result<{ storage: HouseCabinet }> {
  const storage = normalizeCabinet(cabinet);
  const { slots } = storage;
  if (!isIndexBelow(index, slots.length)) return refuse(forDevelopers("Invalid cabinet slot."));
  const source = slots[index];
  if (!source || source.qty < 2) return refuse("Need at least 2 items to split.");
  const free = firstEmptySlot(slots, slots.length);
  if (free < 0) return refuse("No empty cabinet slot available.");
  // The rounded-down half moves and the rest stays, so 7 become 3 in the new slot and 4 in the old
  // one. The minimum of 2 keeps both parts above 0.
  const parted = Math.floor(source.qty / 2);
  slots[free] = { itemId: source.itemId, qty: parted };
  source.qty -= parted;
  return ok({ storage });
}

export function sortCabinet(cabinet: HouseCabinet): HouseCabinet {
  const { slots } = normalizeCabinet(cabinet);
  const sorted = sortedStacks(slots);
  // Mapping over the old slots keeps the cabinet's size; positions past the last sorted stack
  // become null.
  return { slots: slots.map((_, index) => sorted[index] ?? null) };
}

export function dropFromBagOrCabinet(
  bag: Inventory,
  cabinet: HouseCabinet,
  ref: SlotRef,
  count: number,
): Result<House & Dropped> {
  const house: House = { storage: normalizeCabinet(cabinet), bag: normalizeBag(bag) };
  if (!isValidStorageSlotRef(ref, house.storage.slots.length))
    return refuse(forDevelopers("Invalid slot reference."));
  const stack = getSlot(house, ref);
  if (!stack) return refuse("Nothing in that slot.");
  const qty = countUpTo(stack.qty, count);
  setSlot(house, ref, without(stack, qty));
  // A dropped pack leaves the base size, so goods in higher slots must fit below it or the drop is
  // refused.
  if (isPackSlot(ref) && !compactBagForSize(house.bag.slots, BASE_BAG_SLOTS)) {
    return refuse("Move or drop items from your extra bag slots before removing this bag.");
  }
  return ok({ ...house, itemId: stack.itemId, qty });
}
