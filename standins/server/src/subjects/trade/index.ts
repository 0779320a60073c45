import { planeDistance } from "@brindova/rules/game/tiles";
import { buyFromTrader, sellToTrader } from "@brindova/rules/play/market";
import { siteCenter } from "@brindova/rules/play/sites";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import { settle } from "../../world/settle";
import { stationAt } from "../../world/stations";
import { target } from "../../world/targets";
import type { World } from "../../world/World";
import type { Subject } from "../subject";

const REACH = 200;

/** Buying from the exchange, and selling to it. */
export const TRADE: Subject = {
  commands: {
    MARKET_SELL_NPC: (world, player, { from, qty }) => {
      requireStore(world, player);
      return settle(world, player, sellToTrader(world.goodsOf(player), true, from, qty));
    },
    MARKET_BUY_NPC: (world, player, { item_id, qty, destination = "bag" }) => {
      requireStore(world, player);
      return settle(world, player, buyFromTrader(world.goodsOf(player), true, item_id, qty, destination));
    },
  },
  around: (world) =>
    storesOf(world).map((store) =>
      target(`market-store:${store.id}`, "Coastal Market", siteCenter(store), "MARKET"),
    ),
  use: {
    "market-store": (world, player, id) => {
      stationAt(world, player, id, ["MARKET_STORE"]);
      return { data: { open_panel: "market" } };
    },
  },
};

function storesOf({ structures }: World) {
  return structures.filter(({ templateId, complete }) => templateId === "MARKET_STORE" && complete);
}

function requireStore(world: World, { record }: LivePlayer): void {
  const isNear = storesOf(world).some((store) => planeDistance(siteCenter(store), record.position) <= REACH);
  if (!isNear || record.surface) throw new Refusal("OUT_OF_REACH", "Walk up to a Market Store.");
}
