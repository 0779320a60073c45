/*
 * Turns a click on a piece of scenery into one item in the player's bag. The kind named by the
 * page picks the item, earlier picks by the same account near the same spot refuse a repeat, and
 * the new pick is noted once the item has found room. The picks are held beside the world and not
 * in its record.
 */
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { ItemId } from "@brindova/content/items/ids";
import type { Point } from "@brindova/content/world-geography/units";
import { planeDistance } from "@brindova/rules/game/tiles";
import { addItemWithinCarryCapacity } from "@brindova/rules/inventory/add";
import { carryCapacityOf } from "@brindova/rules/play/player";
import { Refusal } from "../../refusal";
import { isOutside } from "../../world/players";
import type { Command } from "../../world/subject";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";

/**
 * Five minutes, counted per account, kind and place.
 */
const AGAIN_MS = 5 * 60_000;
/** As far as players reach for such things, in world units. */
const SAME_PLACE = 288;

/** What the things between the trees yield. */
const FORAGED: ReadonlyMap<string, ItemId> = new Map<string, ItemId>([
  ["monster_tree", "VUROZORE"],
  ["woodland_tree", "VUROZORE"],
  ["luminous_mushroom", "MOONCAP_MUSHROOM"],
  ["exotic_flower", "COASTAL_FIBER"],
  ["woodland_fern", "COASTAL_FIBER"],
  ["mossy_landmark", "SHORESTONE"],
  ["shore_shell", "VUDADOROV"],
  ["crystal_spire", "VUDADOROV"],
  ["ley_stone", "SHORESTONE"],
  ["spirit_cairn", "SHORESTONE"],
]);

interface Picked extends Point {
  accountId: string;
  kind: string;
  at: number;
}

/** What was picked lately. The ids of these things come from the page, so they prove nothing: the place counts. */
const picks = unsaved((_world: World) => ({ recent: [] as Picked[] }));

export const forage: Command<"FORAGE_WORLD_PROP"> = (world, player, { prop_kind: kind, prop_name }) => {
  const itemId = FORAGED.get(kind);
  if (!itemId || !isOutside(player)) throw new Refusal("NOT_FOUND", "There is nothing to forage here.");
  const now = Date.now();
  const { position } = player.record;
  const { id: accountId } = player.account;
  const picked = picks(world);
  // The sweep covers the picks of all players, so the check below needs no look at the time. A
  // pick made at 12:00:00 still counts at 12:04:59 and is gone at 12:05:00.
  picked.recent = picked.recent.filter(({ at }) => at > now - AGAIN_MS);
  // Measured from where the player stood, so two ferns within 288 units count as one, while a
  // shell beside them can still be picked.
  const isBare = picked.recent.some(
    (pick) =>
      pick.accountId === accountId && pick.kind === kind && planeDistance(pick, position) <= SAME_PLACE,
  );
  if (isBare) {
    throw new Refusal("INVALID_STATE", "You have been here. Give it a while to grow back.");
  }
  const goods = world.goodsOf(player);
  const { inventory: bag, added } = addItemWithinCarryCapacity(goods.bag, itemId, 1, carryCapacityOf(goods));
  if (added === 0) throw new Refusal("INVALID_STATE", "Your pack is full.");
  // Noted only after the check for room, so a full pack does not use up the place.
  picked.recent.push({ accountId, kind, at: now, x: position.x, y: position.y });
  const message = `${prop_name ?? "Foraged"}: +1 ${ITEM_CATALOG[itemId].name}.`;
  world.apply(player, { changes: { bag } });
  return { message, data: { picked_up: { item_id: itemId, qty: 1 } } };
};
