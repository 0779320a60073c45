/*
 * Moves goods between players and the ground, together with the count of bound units and the parts
 * that belong to them. dropThing takes the goods from the player and hands them to layOnGround,
 * which adds them to a near pile or starts a new one. takeFromGround goes the other way, for the
 * whole pile or as much as fits. They share the world's groundItems, which letThingsLapse thins
 * out.
 */
import { randomUUID } from "node:crypto";
import { LEGACY_RESOURCE_ITEM_IDS } from "@brindova/content/items/resources";
import type { Point } from "@brindova/content/world-geography/units";
import { planeDistance } from "@brindova/rules/game/tiles";
import { dropBagItem } from "@brindova/rules/inventory/bag";
import { dropItem, type GroundGoods, groundName, pickUp } from "@brindova/rules/play/ground";
import { boundUnits, withBound } from "@brindova/rules/play/trade/maker";
import { Refusal } from "../../refusal";
import { makerOf } from "../../world/makers";
import { isOutside, type LivePlayer } from "../../world/players";
import { granted, settle } from "../../world/settle";
import type { Command, Reply } from "../../world/subject";
import type { World } from "../../world/World";
import { bringSomeParts, partsGone, partsOf, type WithParts } from "../parts/parts";
import { placeBefore } from "./place";

export type GroundItem = GroundGoods &
  Point &
  WithParts & {
    id: string;
    lapsesAt: number;
    /** Only this account sees and takes it. */
    ownerId?: string;
    /** How many of them stay with whoever takes them: they were bought once. */
    bound?: number;
  };

/** As far as the bag's screen lists what lies around. */
const REACH = 192;
const LAPSE_MS = 30 * 60_000;
/** Things of a kind that lie so near to each other make one pile. */
const PILE_RADIUS = 32;
/**
 * Limits merging only: 95 and 5 become one pile, 95 and 6 lie apart. A single load above 100 still
 * lies there as one thing.
 */
const LARGEST_PILE = 100;

/**
 * Without an ownerId the goods are for anybody. The owner has to match for a merge, so goods kept
 * for one player never mix with those for all.
 */
export function layOnGround(
  world: World,
  goods: GroundGoods,
  { x, y }: Point,
  ownerId?: string,
  { bound = 0, parts = [] }: Pick<GroundItem, "bound" | "parts"> = {},
): void {
  const place = { x: Math.round(x), y: Math.round(y) };
  const lapsesAt = Date.now() + LAPSE_MS;
  const pile = world.record.groundItems.find(
    (item) =>
      groundName(item) === groundName(goods) &&
      item.ownerId === ownerId &&
      item.qty + goods.qty <= LARGEST_PILE &&
      planeDistance(item, place) <= PILE_RADIUS,
  );
  if (pile) {
    const [qty, all] = [pile.qty + goods.qty, [...(pile.parts ?? []), ...parts]];
    // The pile keeps its id and place, and its half hour starts again with each addition.
    Object.assign(pile, { qty, bound: (pile.bound ?? 0) + bound, parts: all, lapsesAt });
  } else {
    const item = { id: randomUUID(), ...goods, ...place, lapsesAt, ownerId, bound, parts };
    world.record.groundItems.push(item);
  }
  world.changed();
}

export function isFor({ ownerId }: GroundItem, { account }: LivePlayer): boolean {
  return ownerId === undefined || ownerId === account.id;
}

/** What nobody takes is gone after half an hour. What is for one player waits for them, however long they are away. */
export function letThingsLapse({ record }: World): void {
  const now = Date.now();
  // A thing with an owner outlasts its time as long as the world has a record of that account.
  const lies = ({ lapsesAt, ownerId = "" }: GroundItem) => lapsesAt > now || record.players[ownerId];
  // Checking first spares a new array in every second in which nothing lapses.
  if (!record.groundItems.every(lies)) record.groundItems = record.groundItems.filter(lies);
}

export const dropThing: Command<"DROP_ITEM"> = (world, player, { from, kind, resource, item_id, qty }) => {
  if (!isOutside(player)) throw new Refusal("INVALID_STATE", "Step outside to drop things.");
  const request = { from, itemKind: kind, resource, itemId: item_id, qty };
  const before = makerOf(world, player);
  // The rule for dropping is silent. A player who drops a full pack reads here what to do first.
  if (from) granted(dropBagItem(before.bag, from, qty));
  const dropped = granted(dropItem(before, request));
  const after = { ...before, ...dropped.changes };
  const itemId = itemOf(dropped.laid);
  // The bound units that go are the difference between before and after. With 5 before and 3
  // after, 2 are laid down with the goods and the player's count falls by 2.
  const bound = boundUnits(before, itemId) - boundUnits(after, itemId);
  const stewardship = withBound(before.stewardship, itemId, -bound);
  // Has to be read before settle changes the player, as partsGone needs the earlier state to tell
  // what left.
  const held = partsOf(player);
  const reply = settle(world, player, { ...dropped, changes: { ...dropped.changes, stewardship } });
  const parts = partsGone(player, held);
  layOnGround(world, dropped.laid, placeBefore(world, player, dropped.laid), undefined, { bound, parts });
  return reply;
};

/**
 * A thing that is gone, kept for another or too far away gets the same refusal, so the answer does
 * not tell which it was.
 */
export function takeFromGround(world: World, player: LivePlayer, id: string): Reply {
  const { groundItems } = world.record;
  const item = groundItems.find((candidate) => candidate.id === id);
  if (
    !item ||
    !isFor(item, player) ||
    !isOutside(player) ||
    planeDistance(item, player.record.position) > REACH
  ) {
    throw new Refusal("OUT_OF_REACH", "That is no longer within reach.");
  }
  const pickedUp = granted(pickUp(world.goodsOf(player), item));
  const { taken } = pickedUp;
  // Bound units are taken first. Of 10 with 4 bound, taking 3 leaves 7 with 1 bound, and taking 6
  // leaves 4 with none.
  const bound = Math.min(taken, item.bound ?? 0);
  const stewardship = withBound(player.record.stewardship, itemOf(item), bound);
  const reply = settle(world, player, { ...pickedUp, changes: { ...pickedUp.changes, stewardship } });
  const qty = item.qty - taken;
  // Given what stays behind, this answers with the parts that the rest of the pile keeps.
  const parts = bringSomeParts(player, item.parts, [{ itemId: itemOf(item), qty }]);
  if (qty <= 0) world.record.groundItems = groundItems.filter((other) => other !== item);
  else Object.assign(item, { qty, bound: (item.bound ?? 0) - bound, parts });
  // The two empty fields come first so that either kind of goods can be read the same way; the
  // item's own value then replaces its field.
  const { itemId, resource } = { itemId: undefined, resource: undefined, ...item };
  return { ...reply, data: { picked_up: { item_id: itemId, resource, qty: taken } } };
}

/**
 * Bound units are counted by item id, so a resource is translated to its item first.
 */
function itemOf(goods: GroundGoods): string {
  return goods.kind === "resource" ? LEGACY_RESOURCE_ITEM_IDS[goods.resource] : goods.itemId;
}
