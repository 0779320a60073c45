/*
 * Gathers the trading commands, a search route, the market stores as things to use, and the two
 * views `game` and `you` into one subject. Dealings with the trader are worked out right here,
 * while those between players are handed to the neighbouring modules. Offers and orders lie in the
 * world record; gem settings, crafts and claims lie with each player. `newWorld` and `newPlayer`
 * give both their empty lists, and `forget` later goes through both when an account ends.
 */
import { buyFromTrader, sellToTrader } from "@brindova/rules/play/market";
import { shownClaims } from "@brindova/rules/play/trade/claims";
import type { ConfiguredCraft } from "@brindova/rules/play/trade/maker";
import { sellWornCraft } from "@brindova/rules/play/trade/pieces";
import { makerOf } from "../../world/makers";
import { settle, spend } from "../../world/settle";
import { stationAt } from "../../world/stations";
import type { Subject } from "../../world/subject";
import { target } from "../../world/targets";
import { entitlementsOf } from "./appearances";
import { collect } from "./claims";
import { buy, list, withdraw } from "./listings";
import { listingsFor, ordersFor, searchMarket } from "./offered";
import { PIECE_COMMANDS } from "./pieces";
import { requireStore, storesOf } from "./stores";
import { cancel, fulfil, post } from "./workOrders";

/** Buying and selling, with the exchange and between players, and the single pieces that are worth it. */
export const TRADE: Subject = {
  newWorld: () => ({ listings: [], workOrders: [] }),
  newPlayer: () => ({ gemSettings: [], configuredCrafts: [], pendingClaims: [] }),
  commands: {
    ...PIECE_COMMANDS,
    MARKET_SELL_NPC: (world, player, { from, qty }) => {
      const tier = requireStore(world, player);
      const maker = makerOf(world, player);
      // The place sold from is passed twice, once for the sale and once for `sellWornCraft`, so
      // that a configured craft sold out of the hand leaves the player's crafts in the same
      // outcome.
      return spend(world, player, sellWornCraft(maker, from, sellToTrader(maker, true, from, qty, tier)));
    },
    MARKET_BUY_NPC: (world, player, { item_id, qty, destination = "bag" }) => {
      // Buying needs a store in reach, but its tier plays no part, as it does in selling.
      requireStore(world, player);
      return settle(world, player, buyFromTrader(world.goodsOf(player), true, item_id, qty, destination));
    },
    MARKET_LIST: list,
    MARKET_CANCEL: withdraw,
    MARKET_BUY_LISTING: buy,
    WORK_ORDER_POST: post,
    WORK_ORDER_CANCEL: cancel,
    WORK_ORDER_FULFILL: fulfil,
    PENDING_CLAIM_COLLECT: collect,
  },
  routes: {
    "POST /v1/market/search": searchMarket,
  },
  around: ({ structures }) =>
    storesOf(structures).map(({ id, x, y }) => target(`market-store:${id}`, "Coastal Market", { x, y })),
  use: {
    "market-store": (world, player, id) => {
      stationAt(world, player, id, ["MARKET_STORE"]);
      return { data: { open_panel: "market", structure_id: id } };
    },
  },
  game: (world, player) => ({
    marketListings: listingsFor(world, player),
    workOrders: ordersFor(world, player),
  }),
  you: (world, player) => {
    const { gemSettings, configuredCrafts, pendingClaims } = player.record;
    return {
      gemSettings: [...gemSettings],
      configuredCrafts: [...configuredCrafts],
      pendingClaims: shownClaims(pendingClaims),
      creatorEntitlements: entitlementsOf(world, player),
    };
  },
  forget: ({ record }, accountId) => {
    record.listings = record.listings.filter(({ sellerId }) => sellerId !== accountId);
    record.workOrders = record.workOrders.filter(({ buyerId }) => buyerId !== accountId);
    for (const holder of Object.values(record.players)) {
      // A sold craft lies with its buyer, so the crafts of all players are gone through, not just
      // the maker's own.
      holder.configuredCrafts = holder.configuredCrafts.map((craft) =>
        craft.preparingMakerId === accountId ? withoutMaker(craft) : craft,
      );
    }
  },
};

/** What was sold stays with its buyer, and no longer says by whom it was made. */
function withoutMaker({ preparingMakerName, ...craft }: ConfiguredCraft): ConfiguredCraft {
  // The name was split off above, so its key is absent altogether, while the id stays as an
  // explicit null.
  return { ...craft, preparingMakerId: null };
}
