import type { FarmItemId } from "@brindova/content/farming/silo";
import type { HouseCabinet, Inventory, Slot } from "@brindova/content/items/types";
import { type Refusal, refuse } from "@brindova/content/result";
import { addItemWithinCarryCapacity } from "../inventory/add";
import { addToCabinet, normalizeCabinet } from "../inventory/cabinet";
import { without } from "../inventory/moves";
import { normalizeBag } from "../inventory/normalize";
import { carryCapacityOf, nameOf, type Player } from "./player";

export interface Material {
  itemId: string;
  qty: number;
}

/** Bag, cabinet and silo after materials were taken out of them. */
export interface Stores {
  bag: Inventory;
  houseStorage: HouseCabinet;
  farmSilo: Player["farmSilo"];
}

export type Taken = ({ ok: true } & Stores) | { ok: false; missing: Material };

/**
 * Takes materials out of the bag, then the silo where it counts, then the cabinet of a finished house. Either all of them
 * are there or none is taken.
 */
export function takeMaterials(
  player: Player,
  materials: readonly Material[],
  { withSilo = false }: { withSilo?: boolean } = {},
): Taken {
  const stores: Stores = {
    bag: normalizeBag(player.bag),
    houseStorage: normalizeCabinet(player.houseStorage),
    farmSilo: { counts: { ...player.farmSilo.counts } },
  };
  for (const material of totals(materials)) {
    const { itemId } = material;
    let left = takeFromSlots(stores.bag.slots, itemId, material.qty);
    if (withSilo) left = takeFromSilo(stores.farmSilo, itemId, left);
    if (player.hasHome) left = takeFromSlots(stores.houseStorage.slots, itemId, left);
    if (left > 0) return { ok: false, missing: material };
  }
  return { ok: true, ...stores };
}

/** Puts goods into the pack, and what it does not hold into the cabinet of a finished house: all of them or none. */
export function putAway(
  player: Player,
  goods: readonly Material[],
): Pick<Stores, "bag" | "houseStorage"> | undefined {
  let { bag, houseStorage } = player;
  for (const { itemId, qty } of goods) {
    const packed = addItemWithinCarryCapacity(bag, itemId, qty, carryCapacityOf(player, bag));
    bag = packed.inventory;
    if (packed.remainder === 0) continue;
    if (!player.hasHome) return undefined;
    const shelved = addToCabinet(houseStorage, itemId, packed.remainder);
    if (shelved.remainder > 0) return undefined;
    houseStorage = shelved.storage;
  }
  return { bag, houseStorage };
}

/** Puts goods where their owner asked for them: all of them or none. */
export function putInto(
  player: Player,
  place: "bag" | "storage",
  goods: readonly Material[],
): Pick<Stores, "bag" | "houseStorage"> | undefined {
  if (place === "bag") return putAway({ ...player, hasHome: false }, goods);
  let { houseStorage } = player;
  for (const { itemId, qty } of goods) {
    const shelved = addToCabinet(houseStorage, itemId, qty);
    if (!player.hasHome || shelved.remainder > 0) return undefined;
    houseStorage = shelved.storage;
  }
  return { bag: player.bag, houseStorage };
}

export const noRoomIn = (place: "bag" | "storage") =>
  `Make room in your ${place === "bag" ? "Backpack" : "House Cabinet"} first.`;

/** "Need 2× Brick in your Backpack or House Cabinet." */
export function lacking(player: Player, { itemId, qty }: Material): Refusal {
  return refuse(`Need ${qty}× ${nameOf(itemId)} in your ${placesToLook(player)}.`, 2800);
}

/** Where somebody has to look for what is missing. */
export function placesToLook({ hasHome }: Player): string {
  return hasHome ? "Backpack or House Cabinet" : "Backpack";
}

export function takeFromSilo({ counts }: Player["farmSilo"], itemId: string, wanted: number): number {
  const id = itemId as FarmItemId;
  const held = Object.hasOwn(counts, id) ? (counts[id] ?? 0) : 0;
  const taken = Math.min(held, wanted);
  if (taken === 0) return wanted;
  if (held > taken) counts[id] = held - taken;
  else delete counts[id];
  return wanted - taken;
}

/** Changes the slots and answers how many are still wanted. */
export function takeFromSlots(slots: Slot[], itemId: string, wanted: number): number {
  let left = wanted;
  for (let index = 0; index < slots.length && left > 0; index++) {
    const stack = slots[index];
    if (stack?.itemId !== itemId) continue;
    slots[index] = without(stack, left);
    left -= Math.min(left, stack.qty);
  }
  return left;
}

/** A material that stands in a list twice is needed twice. */
function totals(materials: readonly Material[]): Material[] {
  const sums = new Map<string, number>();
  for (const { itemId, qty } of materials) sums.set(itemId, (sums.get(itemId) ?? 0) + qty);
  return [...sums].map(([itemId, qty]) => ({ itemId, qty }));
}
