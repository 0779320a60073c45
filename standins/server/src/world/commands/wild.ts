/*
 * Lets a player greet dragons and pick small things growing in the open. Both greeting commands
 * end in greet, which measures reach against the place dragonPlace works out for that very moment.
 * Foraging makes all its checks before it changes the pack, and hands the new bag to world.apply.
 * A check that fails throws a Refusal, which leaves the command at once.
 */
import { dragonRoamPosition, dragonTerritoryAnchor } from "@brindova/content/dragon-roaming";
import { dragonById, STARTER_ISLAND_DRAGONS } from "@brindova/content/dragons/roster";
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { ItemId } from "@brindova/content/items/ids";
import type { Point } from "@brindova/content/world-geography/units";
import { addItemWithinCarryCapacity } from "@brindova/rules/inventory/index";
import { carryCapacityOf, withXp } from "@brindova/rules/play/player";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../players";
import type { World } from "../World";
import type { Handlers, Reply } from "./handler";
import { requireReach } from "./reach";

const FORAGE_AGAIN_MS = 5 * 60_000;
const GREET_XP = 8;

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

/** Dragons to greet and small things to pick. */
export const WILD: Handlers = {
  NPC_INTERACT: (world, player, { npc_id }) => greet(world, player, npc_id),
  DRAGON_INTERACT: (world, player) => greet(world, player, STARTER_ISLAND_DRAGONS[0].id),
  FORAGE_WORLD_PROP: (world, player, { prop_id, prop_kind, prop_name }) => {
    const itemId = FORAGED.get(prop_kind);
    // Props are an outdoor matter, so standing on any surface is refused in the same words as an
    // unlisted kind.
    if (!itemId || player.record.surface) throw new Refusal("NOT_FOUND", "There is nothing to forage here.");
    const now = Date.now();
    // The comparison is strict: a pick 299,999 ms ago still refuses, one exactly 300,000 ms ago no
    // longer does.
    if ((player.foraged.get(prop_id) ?? 0) > now - FORAGE_AGAIN_MS) {
      throw new Refusal("INVALID_STATE", "You have been here. Give it a while to grow back.");
    }
    const goods = world.goodsOf(player);
    const { inventory: bag, added } = addItemWithinCarryCapacity(
      goods.bag,
      itemId,
      1,
      carryCapacityOf(goods),
    );
    if (added === 0) throw new Refusal("INVALID_STATE", "Your pack is full.");
    // Noted only once the item has found room, so a full pack does not cost the player the five
    // minutes.
    player.foraged.set(prop_id, now);
    const { name } = ITEM_CATALOG[itemId];
    const notice = { text: `${prop_name ?? "Foraged"}: +1 ${name}.`, forMs: 0 };
    world.apply(player, { changes: { bag }, notice });
    return { message: notice.text, data: { picked_up: { item_id: itemId, qty: 1 } } };
  },
};

/** Where a dragon is just now. The first one roams; the others rest where they live. */
export function dragonPlace(id: string): Point | undefined {
  const dragon = dragonById(id);
  if (!dragon) return undefined;
  // Compared by identity, so the roaming case depends on dragonById handing out the roster's own
  // object and not a copy.
  return dragon === STARTER_ISLAND_DRAGONS[0]
    ? dragonRoamPosition(Date.now())
    : dragonTerritoryAnchor(dragon);
}

function greet(world: World, player: LivePlayer, id: string): Reply {
  const dragon = dragonById(id);
  // A quarter more than the dragon's own radius: 100 becomes 125. An unknown id gives a reach of 0
  // and no place.
  const reach = (dragon?.behavior.reachRadiusWu ?? 0) * 1.25;
  requireReach(player, dragonPlace(id), reach, "It is too far away to notice you.");
  const isFirst = !player.record.metDragons.includes(id);
  // Experience comes with the first meeting only; the id then stays in metDragons. The record is
  // written directly here, so the version and world.changed() are seen to by hand.
  if (isFirst) {
    player.record.metDragons = [...player.record.metDragons, id];
    const goods = world.goodsOf(player);
    player.record.charStats = withXp(goods, goods.bag, GREET_XP).stats;
    player.record.stateVersion++;
    world.changed();
  }
  const name = dragon?.name ?? "It";
  return { message: isFirst ? `${name} bows its head. You have met.` : `${name} remembers you.` };
}
