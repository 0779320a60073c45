/*
 * Trades goods for Crowns between a player and the Harbor Exchange, in both directions. A trade
 * answers with the changed bag or cabinet and the new charStats in one set of changes, so goods
 * and coins move together; a refusal brings neither. A sale reckons its coins from what really
 * left the slot, while a purchase checks the coins before it looks for room.
 */
import { itemDefinition } from "@brindova/content/items/catalog";
import type { SlotRef } from "@brindova/content/items/types";
import { ok, refuse } from "@brindova/content/result";
import { NPC_MARKET_ITEM_IDS, npcBuyPrice, npcSellPrice } from "@brindova/content/stats/trader";
import { addItemWithinCarryCapacity } from "../inventory/add";
import { addToCabinet, dropFromBagOrCabinet } from "../inventory/cabinet";
import { usableBagSlots } from "../inventory/slots";
import { bagCarryWeight } from "../inventory/weight";
import {
  atLeastOne,
  carryCapacityOf,
  nameOf,
  type Outcome,
  type Player,
  say,
  statsOf,
  UNAVAILABLE,
} from "./player";

/** Trade with the Harbor Exchange, which needs a finished market store. */

const NO_STORE = refuse("Build a Market Store first to access the Coastal Market.", 2800);

export function sellToTrader(
  player: Player,
  hasMarketStore: boolean,
  from: SlotRef,
  qty: number,
  storeTier?: number,
): Outcome {
  if (!hasMarketStore) return NO_STORE;
  if (from.area === "storage" && !player.hasHome) return UNAVAILABLE;
  // May take another amount than was asked for, so the price and the notice below go by taken.qty
  // and not by qty.
  const taken = dropFromBagOrCabinet(player.bag, player.houseStorage, from, qty);
  if (!taken.ok) return refuse(taken.error, 2600);
  const { attributes } = statsOf(player);
  const price = npcSellPrice(taken.itemId, attributes.per, player.knowledge, storeTier) * taken.qty;
  return ok({
    changes: {
      bag: taken.bag,
      houseStorage: taken.storage,
      charStats: { ...player.charStats, coins: player.charStats.coins + price },
    },
    sound: "coin-trade",
    ...say(`Sold ${taken.qty}× ${nameOf(taken.itemId)} for ${price} Crowns.`, 3000),
  });
}

export function buyFromTrader(
  player: Player,
  hasMarketStore: boolean,
  itemId: string,
  wanted: number,
  destination: "bag" | "storage",
): Outcome {
  if (!hasMarketStore) return NO_STORE;
  const toBag = destination === "bag";
  if (!toBag && !player.hasHome) return UNAVAILABLE;
  const item = itemDefinition(itemId);
  // An unknown id has no definition and one outside the trader's list gets the price 0, so both
  // end in the same refusal.
  const price = item && NPC_MARKET_ITEM_IDS.includes(item.id) ? npcBuyPrice(item.id) : 0;
  if (!item || price <= 0) return refuse("That item is not sold at the Harbor Exchange.", 2800);
  // Has to come before the total: 0.5 counts as 1 here, or else half a price would be asked.
  const qty = atLeastOne(wanted);
  const total = price * qty;
  const { coins } = player.charStats;
  if (coins < total) return refuse(`Need ${total} Crowns (you have ${coins}).`, 2800);

  // Either helper answers with just the store that it changed, and its refusal is passed on before
  // any coins are taken off.
  const put = toBag ? putIntoBag(player, item.id, qty) : putIntoCabinet(player, item.id, qty);
  if (!put.ok) return put;
  return ok({
    changes: { ...put.changes, charStats: { ...player.charStats, coins: coins - total } },
    sound: "coin-trade",
    ...say(`Bought ${qty}× ${item.name} for ${total} Crowns.`, 3000),
  });
}

/** All of them, or none. */
function putIntoBag(player: Player, itemId: string, qty: number): Outcome {
  const { bag } = player;
  const capacity = carryCapacityOf(player);
  // A part may fit. Unless that is the full qty, the packed bag is thrown away and the purchase
  // refused.
  const packed = addItemWithinCarryCapacity(bag, itemId, qty, capacity);
  if (packed.added === qty) return ok({ changes: { bag: packed.inventory } });
  const used = bagCarryWeight(bag);
  // Weight alone is blamed when the pack is at its limit and the item weighs something. At 48 of
  // 50 a piece of weight 3 gets the other text, which names both causes.
  if (used >= capacity && (itemDefinition(itemId)?.weight ?? 0) > 0) {
    return refuse(`Pack too full (${used}/${capacity}). Drop/store items first.`, 2800);
  }
  const slots = usableBagSlots(bag);
  return refuse(`Inventory grid is full (${slots}/${slots} slots) or not enough Pack headroom.`, 2800);
}

function putIntoCabinet({ houseStorage }: Player, itemId: string, qty: number): Outcome {
  const shelved = addToCabinet(houseStorage, itemId, qty);
  const size = houseStorage.slots.length;
  return shelved.added === qty
    ? ok({ changes: { houseStorage: shelved.storage } })
    : refuse(`House Cabinet is full (${size}/${size} slots).`, 2800);
}
