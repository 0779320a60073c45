import { buyFromTrader, sellToTrader } from "@brindova/rules/play/market";
import { siteCenter } from "@brindova/rules/play/sites";
import { settle } from "../../world/settle";
import { stationAt } from "../../world/stations";
import { target } from "../../world/targets";
import type { Subject } from "../subject";

/** Buying from the exchange, and selling to it. */
export const TRADE: Subject = {
  commands: {
    MARKET_SELL_NPC: (world, player, { from, qty }) =>
      settle(world, player, sellToTrader(world.goodsOf(player), world.hasBuilt("MARKET_STORE"), from, qty)),
    MARKET_BUY_NPC: (world, player, { item_id, qty, destination = "bag" }) => {
      const hasStore = world.hasBuilt("MARKET_STORE");
      return settle(world, player, buyFromTrader(world.goodsOf(player), hasStore, item_id, qty, destination));
    },
  },
  around: ({ structures }) =>
    structures
      .filter(({ templateId, complete }) => templateId === "MARKET_STORE" && complete)
      .map((store) => target(`market-store:${store.id}`, "Coastal Market", siteCenter(store), "MARKET")),
  use: {
    "market-store": (world, player, id) => {
      stationAt(world, player, id, ["MARKET_STORE"]);
      return { data: { open_panel: "market" } };
    },
  },
};
