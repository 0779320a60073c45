/*
 * Checks which shelves a machine opens and what exactly is sent for each wish made there. Every
 * case builds its actions through craftingStationActions with a recording or answering send, so no
 * server is involved. The wishes are compared as whole payloads and also put to the protocol's own
 * check, and the last case covers how long a quoted price stands.
 */
import { isPayloadOf } from "@brindova/protocol/commandCheck";
import type { CommandKind } from "@brindova/protocol/commands";
import { plainSnapshot, uuid } from "@brindova/protocol/testing/snapshots";
import { expect, test, vi } from "vitest";
import { CRAFT_FRAME_RECIPE } from "../inventory/crafting/joinery/plans";
import { isStanding } from "../inventory/crafting/QuotedWork";
import { followServer } from "../page/serverClock";
import { type CraftingStationActions, craftingStationActions } from "./craftingStationActions";

const STATION = uuid(7);
const progress = { accomplishments: [], rank: 0 } as const;

/**
 * Without a machine the structure is null as well, as the `&&` below passes the null on. The
 * recorded send never reports success, so nothing that waits for an answer runs here.
 */
function actionsAt(machineId: string | null) {
  const sent: [CommandKind, object][] = [];
  const { game } = plainSnapshot();
  // Joinery and both workshops are filled in for every machine, so a shelf that is missing from
  // the result is missing because of the machine and not because the player has not practised.
  const practised = {
    joinery: { ...progress, accomplishments: [] },
    technicalWorkshops: {
      masonry: { ...progress, accomplishments: [] },
      lightcraft: { ...progress, accomplishments: [] },
    },
  };
  const state = { ...game, you: { ...game.you, ...practised } };
  const actions = craftingStationActions(state, false, machineId, machineId && STATION, (kind, payload) => {
    sent.push([kind, payload]);
  });
  return { actions, sent };
}

test("each machine has its own shelves, and nobody crafts without one", () => {
  const shelvesAt = (machineId: string | null) => Object.keys(actionsAt(machineId).actions).sort();
  expect(shelvesAt("MACHINE_WORKBENCH")).toEqual(["joinery", "onCraft", "onCraftQuote", "technical"]);
  expect(shelvesAt("MACHINE_OPTICS")).toEqual(["lapidary", "onCraft", "onCraftQuote", "technical"]);
  expect(shelvesAt("MACHINE_LOOM")).toEqual(["onCraft", "onCraftQuote"]);
  const { actions, sent } = actionsAt(null);
  // Even without a machine onCraft exists and can be called, but it must send nothing. The quote
  // is then absent altogether, so callers have to ask for it with `?.`.
  actions.onCraft(CRAFT_FRAME_RECIPE, 1, uuid(1));
  expect([Object.keys(actions), sent]).toEqual([["onCraft"], []]);
});

/**
 * Wishes that concern a machine carry both fields. Lessons, designs and unsetting a gem carry the
 * structure alone, and equipping a gem carries neither.
 */
const BENCH = { structure_id: STATION, machine_id: "MACHINE_WORKBENCH" };
const OPTICS = { structure_id: STATION, machine_id: "MACHINE_OPTICS" };

// biome-ignore format: a wish a line
test.each<[CommandKind, object, (actions: CraftingStationActions) => void, machineId?: string]>([
  ["CRAFT_ITEM", { ...BENCH, recipe_id: "craft-frame", quote_id: uuid(1) }, ({ onCraft }) => onCraft(CRAFT_FRAME_RECIPE, 1, uuid(1))],
  ["CRAFT_QUOTE", { ...BENCH, recipe_id: "craft-frame", batch_qty: 1 }, ({ onCraftQuote }) => onCraftQuote?.(CRAFT_FRAME_RECIPE, 1, () => {})],
  ["CRAFT_QUOTE", { ...BENCH, recipe_id: "make-joinery-kit" }, ({ joinery }) => joinery?.send("CRAFT_QUOTE", { recipe_id: "make-joinery-kit" })],
  ["JOINERY_LEARN", { structure_id: STATION, lesson: "painted" }, ({ joinery }) => joinery?.send("JOINERY_LEARN", { lesson: "painted" })],
  ["CRAFT_DESIGN", { structure_id: STATION, practice: "lightcraft", part: "FRAME" }, ({ technical }) => technical?.send("CRAFT_DESIGN", { practice: "lightcraft", part: "FRAME" }), "MACHINE_OPTICS"],
  ["CRAFT_ITEM", { ...OPTICS, recipe_id: "make-lightcraft-kit" }, ({ technical }) => technical?.send("CRAFT_ITEM", { recipe_id: "make-lightcraft-kit" }), "MACHINE_OPTICS"],
  ["GEM_EQUIP", { setting_id: uuid(2), equipped: true }, ({ lapidary }) => lapidary?.send("GEM_EQUIP", { setting_id: uuid(2), equipped: true }), "MACHINE_OPTICS"],
  ["GEM_UNSET", { structure_id: STATION, setting_id: uuid(2) }, ({ lapidary }) => lapidary?.send("GEM_UNSET", { setting_id: uuid(2) }), "MACHINE_OPTICS"],
])("%s goes out with %j", (kind, payload, wish, machineId = "MACHINE_WORKBENCH") => {
  const { actions, sent } = actionsAt(machineId);
  wish(actions);
  // The whole list is compared, so a second command or a surplus field fails. A batch of 1
  // therefore shows that CRAFT_ITEM leaves batch_qty out, while CRAFT_QUOTE sends it.
  expect(sent).toEqual([[kind, payload]]);
  // Tests the expected payload of the row against the protocol, so a row cannot agree with the
  // code on a shape that the protocol refuses.
  expect(isPayloadOf(kind, payload)).toBe(true);
});

test("a price stands as long on a page whose clock is wrong", () => {
  const { game } = plainSnapshot();
  // The server is put one hour behind the page. The quote ends 60 seconds after the server's now,
  // which by the page's own clock was 59 minutes ago, so it stands only if the server's time is
  // used.
  const now = Date.now() - 3_600_000;
  followServer(now);
  const quote = { id: uuid(1), expiresAt: now + 60_000 };
  // Answers at once, so the quote has reached the receiver by the time it is looked at.
  const actions = craftingStationActions(game, false, "MACHINE_LOOM", STATION, (_, __, done) =>
    done?.({ quote }),
  );
  const receive = vi.fn();
  actions.onCraftQuote?.(CRAFT_FRAME_RECIPE, 1, receive);
  expect(isStanding(receive.mock.calls[0][0])).toBe(true);
});
