/*
 * Turns commands about a player's own goods into calls of the rules for bag, scrolls, storage,
 * trade and ground. Most handlers are one step: the rule gets the goods and answers with an
 * outcome, and `settle` applies it or throws a refusal. Dropping and picking up also change what
 * lies in the world, and do so only after `settle` has succeeded, so that goods are neither
 * doubled nor lost by a refusal.
 */
import { planeDistance } from "@brindova/rules/game/tiles";
import {
  consumeItem,
  equipItem,
  moveItem,
  selectHotbar,
  sortItems,
  splitStack,
} from "@brindova/rules/play/bag";
import { dropItem, pickUp } from "@brindova/rules/play/ground";
import { buyFromTrader, sellToTrader } from "@brindova/rules/play/market";
import { learnScroll, scribeScroll } from "@brindova/rules/play/scrolls";
import {
  depositStored,
  moveStored,
  sleepInBed,
  sortStored,
  splitStored,
  transferStored,
} from "@brindova/rules/play/storage";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../players";
import type { World } from "../World";
import { type Handlers, type Reply, settle } from "./handler";

/**
 * In the units of world positions; an item at exactly 160 can still be taken.
 */
const PICKUP_REACH = 160;

/** Everything that concerns only what a player has. */
export const GOODS: Handlers = {
  INVENTORY_MOVE: (world, player, { from, to }) =>
    settle(world, player, moveItem(world.goodsOf(player), from, to)),
  INVENTORY_SPLIT: (world, player, { from, to, qty }) =>
    settle(world, player, splitStack(world.goodsOf(player), from, to, qty)),
  INVENTORY_EQUIP: (world, player, { ref }) => settle(world, player, equipItem(world.goodsOf(player), ref)),
  INVENTORY_SORT: (world, player) => settle(world, player, sortItems(world.goodsOf(player))),
  INVENTORY_SELECT_HOTBAR: (world, player, { index }) =>
    settle(world, player, selectHotbar(world.goodsOf(player), index)),
  INVENTORY_USE: (world, player, { ref }) =>
    settle(world, player, consumeItem(world.goodsOf(player), ref, Date.now())),
  SCROLL_LEARN: (world, player, { slot }) =>
    settle(world, player, learnScroll(world.goodsOf(player), slot, Date.now())),
  SCROLL_SCRIBE: (world, player, { scroll_id }) =>
    settle(world, player, scribeScroll(world.goodsOf(player), scroll_id)),

  STORAGE_TRANSFER: (world, player, { from, to }) =>
    settle(world, player, moveStored(world.goodsOf(player), from, to)),
  STORAGE_QUICK_TRANSFER: (world, player, { from, qty }) =>
    settle(world, player, transferStored(world.goodsOf(player), from, qty)),
  STORAGE_SPLIT: (world, player, { index }) =>
    settle(world, player, splitStored(world.goodsOf(player), index)),
  STORAGE_SORT: (world, player) => settle(world, player, sortStored(world.goodsOf(player))),
  STORAGE_DEPOSIT_MATERIALS: (world, player, { mode }) =>
    settle(world, player, depositStored(world.goodsOf(player), mode)),
  CABIN_SLEEP: (world, player) => settle(world, player, sleepInBed(world.goodsOf(player), Date.now())),

  // The store is looked for in the whole world, so it need not be the player's own.
  MARKET_SELL_NPC: (world, player, { from, qty }) =>
    settle(world, player, sellToTrader(world.goodsOf(player), world.hasBuilt("MARKET_STORE"), from, qty)),
  MARKET_BUY_NPC: (world, player, { item_id, qty, destination = "bag" }) => {
    const hasStore = world.hasBuilt("MARKET_STORE");
    return settle(world, player, buyFromTrader(world.goodsOf(player), hasStore, item_id, qty, destination));
  },

  DROP_ITEM: (world, player, { from, kind, resource, item_id, qty }) => {
    // Goods on the ground are kept with world positions, so they can't be dropped while the player
    // is on a surface of its own.
    if (player.record.surface) throw new Refusal("INVALID_STATE", "Step outside to drop things.");
    const request = { from, itemKind: kind, resource, itemId: item_id, qty };
    const dropped = dropItem(world.goodsOf(player), request);
    // Throws when the rule gives no outcome or only a message, so nothing is laid down that the
    // player still has.
    const reply = settle(world, player, dropped);
    const { x, y } = player.record.position;
    // Laid 24 to the side of the player: from x 100 it lands at x 124, with the same y.
    if (dropped) world.layOnGround(dropped.laid, { x: x + 24, y });
    return reply;
  },
  PICKUP_ITEM: (world, player, { ground_id }) => takeFromGround(world, player, ground_id),
};

export function takeFromGround(world: World, player: LivePlayer, id: string): Reply {
  const { groundItems } = world.record;
  const item = groundItems.find((candidate) => candidate.id === id);
  // An item that somebody else took first and one too far away get the same answer.
  if (!item || planeDistance(item, player.record.position) > PICKUP_REACH) {
    throw new Refusal("OUT_OF_REACH", "That is no longer within reach.");
  }
  // `taken` is split off because it concerns the pile, while the rest is the outcome for the
  // player.
  const { taken, ...outcome } = pickUp(world.goodsOf(player), item);
  const reply = settle(world, player, outcome);
  // A pile may be taken in part: of 10 with 4 taken, 6 stay on the ground. The item is changed in
  // place, since it is the record's own object.
  if (taken >= item.qty) world.record.groundItems = groundItems.filter((other) => other !== item);
  else item.qty -= taken;
  // An item may lack one of the two names. The undefined values beneath let both be read, and
  // those the item has replace them.
  const { itemId, resource } = { itemId: undefined, resource: undefined, ...item };
  return { ...reply, data: { picked_up: { item_id: itemId, resource, qty: taken } } };
}
