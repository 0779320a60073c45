import { isPayloadOf } from "@brindova/protocol/commandCheck";
import type { CommandKind } from "@brindova/protocol/commands";
import { plainSnapshot, uuid } from "@brindova/protocol/testing/snapshots";
import { expect, test } from "vitest";
import type { GatedSend } from "../harbour/shell/commands";
import { goodsCommands } from "./goodsCommands";
import { NO_STATION } from "./useHudPanels";

type Wishes = ReturnType<typeof goodsCommands>;

const piece = { blueprintId: "custom-hatchet", customName: "Old Tom", finishId: "natural" };

// biome-ignore format: a wish a line
test.each<[CommandKind, (wishes: Wishes) => void]>([
  ["MARKET_LIST", ({ market }) => market.onMarketList?.({ area: "storage", index: 3 }, 2, 14)],
  ["MARKET_CANCEL", ({ market }) => market.onMarketCancel?.(uuid(1))],
  ["MARKET_BUY_LISTING", ({ market }) => market.onMarketBuyListing?.(uuid(1), "storage")],
  ["WORK_ORDER_POST", ({ market }) => market.onPostWorkOrder?.("craft-frame", 3, 90, { sourceMode: "buyer_supplied" })],
  ["WORK_ORDER_POST", ({ market }) => market.onPostWorkOrder?.("custom-hatchet", 1, 90, { sourceMode: "maker_supplied", ...piece })],
  ["WORK_ORDER_CANCEL", ({ market }) => market.onCancelWorkOrder?.(uuid(1))],
])("trade between players asks for %s as the server takes it", (kind, wish) => {
  const sent: [string, unknown][] = [];
  const send: GatedSend = (sentKind, payload) => sent.push([sentKind, payload]);
  wish(goodsCommands(send, plainSnapshot().game, NO_STATION));
  expect(sent).toHaveLength(1);
  expect(sent[0][0]).toBe(kind);
  expect(isPayloadOf(kind, sent[0][1])).toBe(true);
});
