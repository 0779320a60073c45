import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { ItemId } from "@brindova/content/items/ids";
import { addItemWithinCarryCapacity } from "@brindova/rules/inventory/index";
import { carryCapacityOf } from "@brindova/rules/play/player";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import { unsaved } from "../../world/unsaved";
import type { Command } from "../subject";

const AGAIN_MS = 5 * 60_000;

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

/** When a player last picked each thing, by its id. */
const pickedBy = unsaved((_player: LivePlayer) => new Map<string, number>());

export const forage: Command<"FORAGE_WORLD_PROP"> = (world, player, { prop_id, prop_kind, prop_name }) => {
  const itemId = FORAGED.get(prop_kind);
  if (!itemId || player.record.surface) throw new Refusal("NOT_FOUND", "There is nothing to forage here.");
  const now = Date.now();
  const picked = pickedBy(player);
  if ((picked.get(prop_id) ?? 0) > now - AGAIN_MS) {
    throw new Refusal("INVALID_STATE", "You have been here. Give it a while to grow back.");
  }
  const goods = world.goodsOf(player);
  const { inventory: bag, added } = addItemWithinCarryCapacity(goods.bag, itemId, 1, carryCapacityOf(goods));
  if (added === 0) throw new Refusal("INVALID_STATE", "Your pack is full.");
  picked.set(prop_id, now);
  const message = `${prop_name ?? "Foraged"}: +1 ${ITEM_CATALOG[itemId].name}.`;
  world.apply(player, { changes: { bag } });
  return { message, data: { picked_up: { item_id: itemId, qty: 1 } } };
};
