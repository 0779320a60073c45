/*
 * Checks the chart's arithmetic without rendering anything: when the map shows, how answers merge,
 * where homes and people lie, what a press or tap means, and which decks and pictures are drawn.
 * Small builders supply just the fields each case needs, and casts cover the rest. Many cases put
 * the room's origin 10 units before the world's edge, or an island across it, so that a forgotten
 * wrap gives a wrong number.
 */
import { DRIFTLINE_ANCHOR, WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import type { Home } from "@brindova/protocol/gameState";
import { plainGame } from "@brindova/protocol/testing/snapshots";
import { expect, test } from "vitest";
import {
  atlasHomes,
  atlasPlayers,
  chartExtras,
  isCrowded,
  islandPartUnder,
  mergeAnswers,
  proposeVoyage,
  withoutRoomHomes,
} from "./atlasView";
import { isAtlasActive } from "./isAtlasActive";
import type { AtlasViewport } from "./records";
import { chartThings } from "./things";

const size = { width: 1000, height: 800 };
/**
 * The view's x and y are its middle. With a size 1000 pixels wide, a span of 1000 makes one unit
 * one pixel.
 */
const from = (span: number, at = { x: 0, y: 0 }) => ({ view: { ...at, span }, size, interior: false });
const answer = (change: Partial<AtlasViewport>): AtlasViewport => {
  return { level: 9, complete: true, cells: [], islands: [], players: [], ...change };
};
const island = (id: string, revision = 1) => ({ id, revision, name: id, x: 40, y: 50 });
/**
 * Holds only an id and a corner; code that reads structures or an owner needs a fuller home.
 */
const home = (id: string, x = 0) => ({ id, x, y: 0 }) as Home;

test("the open world becomes a map only from very high; the home islands are always one", () => {
  // The limit itself still counts as the scene; the map starts just above it.
  expect([1_593_750, 1_593_751].map((span) => isAtlasActive(from(span), true))).toEqual([false, true]);
  expect(isAtlasActive(from(1000), false)).toBe(true);
  expect(isAtlasActive({ ...from(9e9), interior: true }, true)).toBe(false);
});

test("answers from both sides of the seam are one map", () => {
  // 300 cells exceed the 256 allowed, though there are no islands at all.
  const cells = Array.from({ length: 300 }, (_, index) => ({ id: `${index}`, x: 0, y: 0, count: 1 }));
  expect(isCrowded([answer({ cells })])).toBe(true);
  const merged = mergeAnswers([
    answer({ islands: [island("a"), island("b")] }),
    answer({ level: 8, complete: false, islands: [island("a", 2)] }),
  ]);
  // The lowest level wins, and one incomplete answer makes the whole incomplete. The later "a"
  // replaces the earlier one but keeps its place, since a Map retains the order of first
  // insertion.
  expect(merged).toMatchObject({ level: 8, complete: false, islands: [island("a", 2), island("b")] });
});

test("an island that has changed shows no old home", () => {
  const details = new Map([["a", { id: "a", revision: 1, home: home("a") }]]);
  // The home's own corner is 0, 0; the island's 40, 50 overrides it. At revision 2 the stored
  // detail no longer matches, and the island yields no home.
  expect(atlasHomes([island("a", 1)], [], details)).toMatchObject([{ id: "a", x: 40, y: 50 }]);
  expect(atlasHomes([island("a", 2)], [], details)).toEqual([]);
});

test("a home counts as one of the room only where the room has it", () => {
  const origin = { x: WORLD_DIMENSIONS.width - 10, y: 0 };
  const homes = [home("a", 20), home("b", 40), home("c", 60)];
  // Room x 30 lies 20 past the edge and wraps to 20. That is where the chart has "a", which is
  // dropped; "b" is charted at 40 and stays, as does "c", which the room lacks.
  const ids = withoutRoomHomes(homes, [home("a", 30), home("b", 30)], origin).map(({ id }) => id);
  expect(ids).toEqual(["b", "c"]);
  // Without an origin the very same array comes back, hence toBe.
  expect(withoutRoomHomes(homes, homes, null)).toBe(homes);
});

test("people of the room are shown where they are now, over the edge of the world too", () => {
  const known = [
    { id: "a", x: 5, y: 5 },
    { id: "b", x: 7, y: 7 },
  ] as never;
  const origin = { roomId: "r", x: WORLD_DIMENSIONS.width - 10, y: 0 };
  // The entity at room x 30 lands on 20 and replaces the known "a" at 5; "b" is not in the room
  // and keeps its last known place.
  const players = atlasPlayers(known, [{ id: "a", x: 30, y: 40 } as never], origin);
  const step = { point: { x: 31, y: 40 }, facing: "west", frame: 2 } as const;
  // The scene's step takes precedence over the entity: 31 wraps to 21.
  const [walker] = atlasPlayers([], [{ id: "a", x: 30, y: 40 } as never], origin, () => step);
  expect(walker).toMatchObject({ x: 21, y: 40, facing: "west", frame: 2 });
  expect(players.map(({ id, x, y }) => [id, x, y])).toEqual([
    ["a", 20, 40],
    ["b", 7, 7],
  ]);
});

test("a voyage is offered on the water only", () => {
  // The press is at the middle of the 1000 by 800 screen. With no origin, the world point tested
  // for water is therefore the view's own middle.
  const press = { screen: { x: 500, y: 400 }, roomPoint: { x: 160, y: 160 } };
  const game = plainGame();
  expect(proposeVoyage(press, game, null, from(1000, DRIFTLINE_ANCHOR))).toBeNull();
  const atSea = from(1000, { x: DRIFTLINE_ANCHOR.x, y: DRIFTLINE_ANCHOR.y - 40_000 });
  // The target is the formation's corner: half its size is taken from the pressed 160, 160, which
  // leaves 0, 0.
  expect(proposeVoyage(press, game, null, atSea)).toMatchObject({
    targetX: 0,
    targetY: 0,
    outOfBounds: false,
  });
  // This home covers 0 to 320 both ways, so the same press now falls on it.
  const atHome = { ...game, homes: [home("a")] };
  expect(proposeVoyage(press, atHome, null, atSea), "holding on an island is walking there").toBeNull();
});

test.each([
  ["the house", { x: 80, y: 100 }, "house"],
  ["the boat", { x: 200, y: 420 }, "skiff"],
  ["the crossing of the paths", { x: 160, y: 176 }, undefined],
])("a tap on %s of an island means it", (_, tapped, part) => {
  const place = from(1000, { x: 10, y: 0 });
  const corner = home("a", WORLD_DIMENSIONS.width - 100);
  // The island's corner lies 110 units left of the view's middle once unwrapped, so it shows at
  // 500 - 110 = 390 across and 400 down.
  const tap = { x: 390 + tapped.x, y: 400 + tapped.y };
  expect(islandPartUnder(tap, [corner], place)).toBe(part);
});

test("what joins the islands lies where they lie, and the plan of a building on one's own", () => {
  const origin = { roomId: "r", x: 1000, y: 2000 };
  const game = {
    ...plainGame(),
    homes: [0, 1].map((slot) => ({ id: `h${slot}`, ownerId: `p${slot}`, slot, x: 50 + slot * 352, y: 60 })),
    flotillas: [
      {
        id: "crew",
        x: 50,
        y: 60,
        members: [{ accountId: "p0" }, { accountId: "p1" }],
        shoreDock: {
          landingId: "shore-meadow-cove",
          bridge: { x: 672, y: 128, width: 160, height: 64 },
          clearing: { x: 832, y: 0, width: 512, height: 384 },
        },
      },
    ],
  } as unknown as ReturnType<typeof plainGame>;
  game.you = {
    ...game.you,
    openWorld: false,
    homeId: "h1",
    flotillaId: "crew",
    structures: [],
  };
  const extras = chartExtras(game, origin, { templateId: "LANTERN", x: 2, y: 7, rotation: 0 });
  // Room offsets add up from the origin and the crew's corner: the dock's clearing is at 1000 + 50
  // + 832 = 1882, its gangplank at 1722. The bridge starts where the first island ends, at 1050 +
  // 320 = 1370. The order counts: other coves, own dock, then bridges.
  expect(extras.decks.map(({ kind, x, y }) => [kind, x, y])).toEqual([
    // The three other coves. Two lie beyond the edge of the world.
    ["clearing", 6_684_200, 1968],
    ["clearing", 2152, 624],
    ["clearing", 6_683_752, 2928],
    ["clearing", 1882, 2060],
    ["gangplank", 1722, 2188],
    ["bridge", 1370, 2188],
  ]);
  // The plan belongs to the player's own home "h1", at room x 402, and not to the crew's first
  // island.
  expect(extras.plan).toMatchObject({ island: { x: 1402, y: 2060 }, structure: { templateId: "LANTERN" } });
  expect(chartExtras(game, null, null)).toEqual({ decks: [], things: [] });
});

test("everything that can be used has its picture, and a surveyed cairn still stands there", () => {
  const origin = { roomId: "r", x: 1000, y: 2000 };
  const use = (id: string, label = "") => ({ id, label, x: 10, y: 20, action: "" });
  const game = {
    ...plainGame(),
    targets: [
      use("shore:shore-node-meadow-driftwood"),
      use("shore:shore-node-meadow-seaglass"),
      use("shore:shore-reed-bank"),
      use("pickup:1", "Stone × 2"),
      use("coastal-salvage:1", "Washed timber"),
      use("island-structure:1"),
    ],
  };
  // Six targets give five pictures: the island structure adds none.
  expect(chartThings(game, origin).map(({ picture }) => picture)).toEqual([
    "mechanism-shore-node-meadow-driftwood",
    "loot-resource-Vudadorov",
    "mechanism-shore-reed-bank",
    "loot-resource-Shorestone",
    expect.stringMatching(/^resource-Vurozore-[012]$/),
  ]);
  const clearing = { x: 480, y: -32, width: 512, height: 384 };
  const [crew] = game.flotillas;
  const shoreDock = { landingId: "shore-meadow-cove", socket: "east" as const, bridge: clearing, clearing };
  // Targets are emptied, so the cairn's picture has to come from the crew's dock. Its x is 1000 +
  // 480, plus 384 into the clearing.
  const moored = { ...game, targets: [], flotillas: [{ ...crew, x: 0, y: 0, shoreDock }] };
  moored.you = { ...game.you, flotillaId: crew.id };
  expect(chartThings(moored, origin)).toMatchObject([
    { picture: "mechanism-shore-node-meadow-cairn", x: 1864 },
  ]);
});
