import { planeDistance } from "@brindova/rules/game/tiles";
import { buyFromTrader, sellToTrader } from "@brindova/rules/play/market";
import { siteCenter } from "@brindova/rules/play/sites";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import { settle } from "../../world/settle";
import { stationAt } from "../../world/stations";
import { target } from "../../world/targets";
import { unsaved } from "../../world/unsaved";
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
  around: ({ structures }) =>
    storesOf(structures).map(({ id, x, y }) =>
      target(`market-store:${id}`, "Coastal Market", { x, y }, "MARKET"),
    ),
  use: {
    "market-store": (world, player, id) => {
      stationAt(world, player, id, ["MARKET_STORE"]);
      return { data: { open_panel: "market" } };
    },
  },
};

/** Where they stand. */
const storesOf = unsaved((structures: readonly PlacedStructure[]) =>
  structures
    .filter(({ templateId, complete }) => templateId === "MARKET_STORE" && complete)
    .map((store) => ({ id: store.id, ...siteCenter(store) })),
);

function requireStore({ structures }: World, { record }: LivePlayer): void {
  const isNear = storesOf(structures).some((store) => planeDistance(store, record.position) <= REACH);
  if (!isNear || record.surface) throw new Refusal("OUT_OF_REACH", "Walk up to a Market Store.");
}
