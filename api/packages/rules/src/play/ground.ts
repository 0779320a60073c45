/*
 * Moves goods between a player's pack and the ground, and hands out the first pouch. Goods on the
 * ground have two forms, a basic resource under its name or an item under its id, and a few small
 * functions turn one into the other and find the name to show. Dropping ends in one shared helper
 * that reports the new bag and what was laid; picking up goes the other way and may take only a
 * part. Nothing is placed in the world here: the caller must store the changes and lay down or
 * reduce the pile.
 */
import { itemDefinition } from "@brindova/content/items/catalog";
import type { ItemId } from "@brindova/content/items/ids";
import { LEGACY_RESOURCE_ITEM_IDS, LEGACY_RESOURCE_NAMES } from "@brindova/content/items/resources";
import {
  EQUIPMENT_SLOTS,
  type Inventory,
  type LegacyResource,
  type SlotRef,
} from "@brindova/content/items/types";
import { ok, refuse } from "@brindova/content/result";
import { addItemIgnoringWeight, addItemWithinCarryCapacity } from "../inventory/add";
import { dropBagItem } from "../inventory/bag";
import { legacyResourceCounts, setLegacyResourceCounts } from "../inventory/counts";
import { normalizeBag } from "../inventory/normalize";
import { bagCarryWeight } from "../inventory/weight";
import {
  atLeastOne,
  carryCapacityOf,
  type Done,
  gridFull,
  nameOf,
  type Outcome,
  type Player,
  packLoad,
  say,
  UNAVAILABLE,
} from "./player";

/** What lies on the ground: one of the three basic resources by its name, or any other item. */
export type GroundGoods =
  { kind: "resource"; resource: LegacyResource; qty: number } | { kind: "item"; itemId: ItemId; qty: number };

export interface Dropped {
  laid: GroundGoods;
}

/** From a slot, or by the name of what is dropped. */
export interface DropRequest {
  from?: SlotRef;
  itemKind?: "resource" | "item";
  resource?: string;
  itemId?: string;
  qty?: number;
}

const POUCH = "DRIFTWOOD_POUCH";
export const POUCH_GIVES = "Castaway Canvas Pouch (+6 inventory slots, +12 carry capacity)";
/**
 * Also the ceiling of the progress, so it never reads above 2.
 */
const POUCH_AT = 2;

/**
 * A slot wins over any name in the request. Otherwise a basic resource is taken by its count, and
 * an item through the first slot that holds it.
 */
export function dropItem(player: Player, request: DropRequest): Outcome<Dropped> {
  const { from, itemKind, resource, itemId } = request;
  const qty = atLeastOne(request.qty);
  if (from) return dropFromSlot(player, from, qty);
  // A resource name that is not one of the basic ones falls through to the next line and is
  // refused there, as its kind is not "item".
  if (itemKind === "resource" && isLegacyResource(resource)) return dropResource(player, resource, qty);
  if (itemKind !== "item" || !itemId) return UNAVAILABLE;
  const ref = slotHolding(player.bag, itemId);
  // This local hides the function of the same name for the rest of the body.
  const dropped = ref ? dropFromSlot(player, ref, qty) : UNAVAILABLE;
  if (!dropped.ok) return dropped;
  // The later spread replaces the message from dropFromSlot, so a drop by item id names the item
  // without a count.
  return ok({
    ...dropped,
    ...say(`Dropped ${nameOf(itemId)} on the ground · ${packAfter(player, dropped)}.`, 3000),
  });
}

function dropFromSlot(player: Player, from: SlotRef, qty: number): Outcome<Dropped> {
  const taken = dropBagItem(player.bag, from, qty);
  if (!taken.ok) return UNAVAILABLE;
  // Uses the item and amount that really left the slot, not the amount asked for.
  return dropped(player, taken.inventory, goodsOf(taken.itemId, taken.qty));
}

function dropResource(player: Player, resource: LegacyResource, wanted: number): Outcome<Dropped> {
  const counts = legacyResourceCounts(player.bag);
  // Capped at what is held: asking for 5 with 3 in the bag drops 3, and with none it is refused.
  const qty = Math.min(counts[resource], wanted);
  if (qty <= 0) return UNAVAILABLE;
  // The other counts are passed along unchanged, as the setter gets the whole set.
  const bag = setLegacyResourceCounts(player.bag, { ...counts, [resource]: counts[resource] - qty });
  return dropped(player, bag, { kind: "resource", resource, qty });
}

function dropped(player: Player, bag: Inventory, laid: GroundGoods): Outcome<Dropped> {
  // The outcome is built before its text, because the pack load in the message must be read from
  // the bag after the drop.
  const outcome: Done & Dropped = { changes: { bag }, laid, sound: "item-drop" };
  const what = `${laid.qty} ${groundName(laid)}`;
  return ok({ ...outcome, ...say(`Dropped ${what} on the ground · ${packAfter(player, outcome)}.`, 3000) });
}

function packAfter(player: Player, { changes }: Done): string {
  return `Pack ${packLoad(player, changes?.bag)}`;
}

export interface PickedUp {
  /** How many were taken; the rest stays where it lies. */
  taken: number;
}

export function pickUp(player: Player, goods: GroundGoods): Outcome<PickedUp> {
  const itemId = groundItemId(goods);
  const capacity = carryCapacityOf(player);
  const used = bagCarryWeight(player.bag);
  const name = groundName(goods);
  // May take only a part. Of 10 on the ground with room for 4, taken is 4 and the caller must
  // leave 6 lying.
  const packed = addItemWithinCarryCapacity(player.bag, itemId, goods.qty, capacity);
  if (packed.added === 0) {
    // Weight is blamed only when the pack is at capacity and the item weighs something; an item
    // missing from the catalog counts as weighing 1. For a weightless item the message is about
    // the slots instead.
    const isHeavy = used >= capacity && (itemDefinition(itemId)?.weight ?? 1) > 0;
    const text = isHeavy
      ? `Pack full (${used}/${capacity}). Drop something first to pick up ${name}.`
      : gridFull(player.bag);
    return refuse(text, 3500);
  }
  const load = `${bagCarryWeight(packed.inventory)}/${capacity}`;
  return ok({
    taken: packed.added,
    changes: { bag: packed.inventory },
    sound: "item-pickup",
    ...say(`Picked up ${packed.added} ${name} · Pack ${load}.`, 3200),
  });
}

/** How near somebody is to their first pack: two recovered resources are enough. */
export function starterPouchProgress(bag: Inventory, gatherCount: number): number {
  // Wood and stone in the bag count together with gathers made. One wood and no gathers gives 1;
  // one wood and three gathers would be 4 and is cut to 2. Fiber in the bag adds nothing.
  const { Vurozore, Shorestone } = legacyResourceCounts(bag);
  return Math.min(POUCH_AT, Vurozore + Shorestone + gatherCount);
}

export const POUCH_READY = {
  sound: "item-pickup",
  ...say(
    "Supplies recovered. Collect your Castaway Canvas Pouch (+6 slots, +12 carry) whenever you wish.",
    7000,
  ),
} satisfies Done;

/** Worn at once when nothing else is, else packed, else laid at the player's feet. */
export function collectStarterPouch({ bag }: Player): Done & { laid?: GroundGoods } {
  // Shared by the three endings below. With no changes passed, the bag stays as it was.
  const done = (text: string, changes?: Done["changes"]): Done => ({
    changes,
    sound: "item-pickup",
    ...say(text, 6000),
  });
  const inventory = normalizeBag(bag);
  // An empty pack slot is filled directly, so the pouch takes up no room in the bag.
  if (!inventory.equipment.pack) {
    inventory.equipment.pack = { itemId: POUCH, qty: 1 };
    return done(`Collected & equipped ${POUCH_GIVES}!`, { bag: inventory });
  }
  // Weight is left aside, so a player who already carries a full load can still receive the pouch.
  const packed = addItemIgnoringWeight(bag, POUCH, 1);
  if (packed.added === 1) return done(`Collected ${POUCH_GIVES} into your Pack!`, { bag: packed.inventory });
  const laid: GroundGoods = { kind: "item", itemId: POUCH, qty: 1 };
  // The bag is not touched in this case. The pouch exists only in laid, so it is lost unless the
  // caller puts it on the ground.
  return { ...done("Pack full — Castaway Canvas Pouch dropped at your feet!"), laid };
}

/** By their item, the three basic resources lie on the ground under their own names. */
export function goodsOf(itemId: ItemId, qty: number): GroundGoods {
  // The lookup gives undefined for anything but a basic resource, and the widened type makes that
  // case visible.
  const resource = (LEGACY_RESOURCE_NAMES as Readonly<Record<string, LegacyResource | undefined>>)[itemId];
  return resource ? { kind: "resource", resource, qty } : { kind: "item", itemId, qty };
}

/**
 * The way back from goodsOf, needed because the pack stores basic resources as items too.
 */
export function groundItemId(goods: GroundGoods): ItemId {
  return goods.kind === "item" ? goods.itemId : LEGACY_RESOURCE_ITEM_IDS[goods.resource];
}

export function groundName(goods: GroundGoods): string {
  return goods.kind === "resource"
    ? resourceName(goods.resource)
    : (itemDefinition(goods.itemId)?.name ?? "item");
}

/** What players call a resource. */
export function resourceName(resource: string): string {
  if (resource === "Vurozore") return "Wood";
  if (resource === "Shorestone") return "Stone";
  // Only three names are tested, so every other string gets the last one.
  return resource === "CoastalFiber" ? "Coastal Fiber" : "Vudadorov";
}

function isLegacyResource(resource: string | undefined): resource is LegacyResource {
  // Looks among the resource names, not the item ids they belong to. A missing name is not in the
  // list and gives false.
  return Object.values(LEGACY_RESOURCE_NAMES).includes(resource as LegacyResource);
}

function slotHolding({ slots, equipment }: Inventory, itemId: string): SlotRef | undefined {
  // The bag is searched before the equipment, so a spare goes before the one being worn.
  const index = slots.findIndex((stack) => stack?.itemId === itemId);
  if (index >= 0) return { area: "bag", index };
  const slot = EQUIPMENT_SLOTS.find((place) => equipment[place]?.itemId === itemId);
  // With no slot found this is undefined, which the caller turns into a refusal.
  return slot && { area: "equip", slot };
}
