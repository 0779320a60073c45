/*
 * Connects the bag rules to the world. Each command hands the player's goods to a rule and passes
 * the result on to settle or spend, so nothing here changes a record by itself. On arrival
 * takeIntoPack clears the slots beyond the pack, and `you` builds the part of the snapshot that
 * shows what is carried.
 */
import type { Player } from "@brindova/protocol/gameState";
import { carriedItemSummary, legacyResourceCounts } from "@brindova/rules/inventory/counts";
import { normalizeBag } from "@brindova/rules/inventory/normalize";
import { bagCarryWeight } from "@brindova/rules/inventory/weight";
import {
  consumeItem,
  equipItem,
  moveItem,
  selectHotbar,
  sortItems,
  splitStack,
} from "@brindova/rules/play/bag";
import { carryCapacityOf } from "@brindova/rules/play/player";
import { learnScroll } from "@brindova/rules/play/scrolls";
import { settle, spend } from "../../world/settle";
import type { Subject } from "../../world/subject";
import { takeIntoPack } from "./beyondPack";

/** What a player carries. */
export const BAG: Subject = {
  // `you` reads both fields, and spreading a missing journal would throw, so a new record needs
  // them from the start.
  newPlayer: () => ({ materialJournal: [], stamps: 0 }),
  commands: {
    INVENTORY_MOVE: (world, player, { from, to }) =>
      settle(world, player, moveItem(world.goodsOf(player), from, to)),
    INVENTORY_SPLIT: (world, player, { from, to, qty }) =>
      settle(world, player, splitStack(world.goodsOf(player), from, to, qty)),
    INVENTORY_EQUIP: (world, player, { ref }) => settle(world, player, equipItem(world.goodsOf(player), ref)),
    INVENTORY_SORT: (world, player) => settle(world, player, sortItems(world.goodsOf(player))),
    INVENTORY_SELECT_HOTBAR: (world, player, { index }) =>
      settle(world, player, selectHotbar(world.goodsOf(player), index)),
    // This and SCROLL_LEARN depend on the present time and go through spend; the other commands go
    // through settle.
    INVENTORY_USE: (world, player, { ref }) =>
      spend(world, player, consumeItem(world.goodsOf(player), ref, Date.now())),
    SCROLL_LEARN: (world, player, { slot }) =>
      spend(world, player, learnScroll(world.goodsOf(player), slot, Date.now())),
  },
  arrived: takeIntoPack,
  you: (world, player) => {
    // `vigorSpeed` is taken off so that it isn't sent with the bag. Counts, summary and used
    // weight come from this same normalized bag and so agree with each other.
    const { vigorSpeed, ...bag } = normalizeBag(player.record.bag);
    const { Vurozore, Shorestone, Vudadorov } = legacyResourceCounts(bag);
    // The used weight is rounded up, so 12.1 shows as 13 and a load never looks lighter than it
    // is, while the capacity goes to the nearest whole number. The summary stops at 64 entries,
    // though `bag` still holds everything.
    return {
      inventory: { Vurozore, Vudadorov, Stamp: player.record.stamps },
      stone: Shorestone,
      bag,
      items: carriedItemSummary(bag).slice(0, 64) as Player["items"],
      carryCapacity: Math.round(carryCapacityOf(world.goodsOf(player))),
      carryUsed: Math.ceil(bagCarryWeight(bag)),
      materialJournal: [...player.record.materialJournal],
    };
  },
};
