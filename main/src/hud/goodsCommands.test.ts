/*
 * Runs wishes from the market and craft groups against a recording send. Each row names the
 * command it expects and calls one handler. The test then checks that exactly one command came
 * out, that it is of that kind, and that its payload passes the protocol's own check.
 */
import { CREATOR_BLUEPRINTS } from "@brindova/content/crafting/blueprints";
import { isPayloadOf } from "@brindova/protocol/commandCheck";
import type { CommandKind } from "@brindova/protocol/commands";
import { plainSnapshot, uuid } from "@brindova/protocol/testing/snapshots";
import { expect, test } from "vitest";
import type { GatedSend } from "../harbour/shell/commands";
import { goodsCommands } from "./goodsCommands";
import type { Station } from "./panel";
import { NO_STATION } from "./useHudPanels";

type Wishes = ReturnType<typeof goodsCommands>;

/**
 * Both ids are needed: without them onCreatorCraft returns without sending, and
 * onCompleteChartRoute is undefined.
 */
const station: Station = { ...NO_STATION, structureId: uuid(2), machineId: "MACHINE_DRAFTING" };
const [hatchet] = CREATOR_BLUEPRINTS;
/**
 * With a blueprintId, onPostWorkOrder takes its second path and adds name and finish. The row for
 * "craft-frame" covers the path without.
 */
const piece = { blueprintId: "custom-hatchet", customName: "Old Tom", finishId: "natural" };

// biome-ignore format: a wish a line
test.each<[CommandKind, (wishes: Wishes) => void]>([
  ["MARKET_LIST", ({ market }) => market.onMarketList?.({ area: "storage", index: 3 }, 2, 14)],
  ["MARKET_CANCEL", ({ market }) => market.onMarketCancel?.(uuid(1))],
  ["MARKET_BUY_LISTING", ({ market }) => market.onMarketBuyListing?.(uuid(1), "storage")],
  ["WORK_ORDER_POST", ({ market }) => market.onPostWorkOrder?.("craft-frame", 3, 90, { sourceMode: "buyer_supplied" })],
  ["WORK_ORDER_POST", ({ market }) => market.onPostWorkOrder?.("custom-hatchet", 1, 90, { sourceMode: "maker_supplied", ...piece })],
  ["MARKET_LIST", ({ market }) => market.onListGemSetting?.(uuid(1), 90)],
  ["MARKET_LIST", ({ market }) => market.onConfiguredCraftOp?.({ kind: "list", craftId: uuid(1), unitPrice: 90 })],
  ["CONFIGURED_CRAFT_EQUIP", ({ craft }) => craft.onConfiguredCraftOp?.({ kind: "equip", craftId: uuid(1), equipped: true })],
  ["CONFIGURED_CRAFT_APPEARANCE", ({ craft }) => craft.onConfiguredCraftOp?.({ kind: "appearance", craftId: uuid(1), productId: null })],
  ["CREATOR_CRAFT", ({ craft }) => craft.onCreatorCraft(hatchet, "Old Tom", "natural", false, 38)],
  ["CREATOR_CRAFT", ({ craft }) => craft.onCreatorCraft(hatchet, "Old Tom", "natural", false, 38, uuid(3))],
  ["SCROLL_SCRIBE", ({ craft }) => craft.onScribeScroll?.("SCROLL_SKILL_CLEAN_FELLING")],
  ["CHART_DEMONSTRATION_COMPLETE", ({ craft }) => craft.onCompleteChartRoute?.("wakeglass_navigation", "unbaffled-glare")],
  ["WORK_ORDER_CANCEL", ({ market }) => market.onCancelWorkOrder?.(uuid(1))],
])("trade between players asks for %s as the server takes it", (kind, wish) => {
  const sent: [string, unknown][] = [];
  const send: GatedSend = (sentKind, payload) => sent.push([sentKind, payload]);
  wish(goodsCommands(send, plainSnapshot().game, station));
  // The rows call most handlers with "?.", which passes over an undefined one in silence. The
  // count is what makes such a row fail.
  expect(sent).toHaveLength(1);
  expect(sent[0][0]).toBe(kind);
  // goodsCommands casts many ids to narrower types, which checks nothing at run time. This looks
  // at the payload itself.
  expect(isPayloadOf(kind, sent[0][1])).toBe(true);
});
