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

type Kept = Pick<Stores, "bag" | "houseStorage">;

/** The cabinet only takes what belongs to a finished house. */
type Place = "bag" | "storage" | "bag, then storage";

/** Puts away as much as finds room there, and tells what does not. */
export function putWhatFits<Goods extends Material>(
  player: Player,
  place: Place,
  goods: readonly Goods[],
): Kept & { left: Goods[] } {
  let { bag, houseStorage } = player;
  const left: Goods[] = [];
  for (const stack of goods) {
    const { itemId } = stack;
    let { qty } = stack;
    if (place !== "storage") {
      const packed = addItemWithinCarryCapacity(bag, itemId, qty, carryCapacityOf(player, bag));
      bag = packed.inventory;
      qty = packed.remainder;
    }
    if (place !== "bag" && player.hasHome && qty > 0) {
      const shelved = addToCabinet(houseStorage, itemId, qty);
      houseStorage = shelved.storage;
      qty = shelved.remainder;
    }
    if (qty > 0) left.push({ ...stack, qty });
  }
  return { bag, houseStorage, left };
}

/** Puts goods where their owner asked for them: all of them or none. */
export function putInto(player: Player, place: Place, goods: readonly Material[]): Kept | undefined {
  const { left, ...stored } = putWhatFits(player, place, goods);
  return left.length > 0 ? undefined : stored;
}

/** The same with the pack, and the cabinet for what that does not hold. */
export function putAway(player: Player, goods: readonly Material[]): Kept | undefined {
  return putInto(player, "bag, then storage", goods);
}

export const noRoomIn = (place: "bag" | "storage") =>
  `Make room in your ${place === "bag" ? "Backpack" : "House Cabinet"} first.`;

/** "Need 2× Brick in your Backpack or House Cabinet." */
export function lacking(player: Pick<Player, "hasHome">, { itemId, qty }: Material): Refusal {
  return refuse(`Need ${qty}× ${nameOf(itemId)} in your ${placesToLook(player)}.`, 2800);
}

/** Where somebody has to look for what is missing. */
export function placesToLook({ hasHome }: Pick<Player, "hasHome">): string {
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

/** One line for each kind: a material that stands in a list twice is needed twice. */
export function totals<Id extends string>(
  materials: readonly { itemId: Id; qty: number }[],
): { itemId: Id; qty: number }[] {
  const sums = new Map<Id, number>();
  for (const { itemId, qty } of materials) sums.set(itemId, (sums.get(itemId) ?? 0) + qty);
  return [...sums].map(([itemId, qty]) => ({ itemId, qty }));
}
