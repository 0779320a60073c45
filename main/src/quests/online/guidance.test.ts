/*
 * Checks the way to a step in its different modes, whether a step is told where the player is, and
 * the trail of a chart. The states are small hand-made objects that hold just what a case needs.
 * The clock is fixed, because the dragon roams: its position is computed from the same NOW that
 * the game carries, so distances to it are the same in each run.
 */
import { dragonRoamPosition } from "@brindova/content/dragon-roaming";
import type { QuestGuidance } from "@brindova/content/quests/types";
import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { DRIFTLINE_ANCHOR, pointDistance } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import { expect, test } from "vitest";
import { resolveChartTrailGuidance } from "./chartTrail";
import { resolveQuestStepGuidance } from "./guidance";
import { isStepHere, isWelcomed } from "./stepHere";

/** The server's clock: that of the device may be wrong. */
const NOW = 1_800_000_000_000;
const dragon = dragonRoamPosition(NOW);
const toDragon: QuestGuidance = { mode: "exact", target: "starter_dragon", label: "Tideglow" };
const toCave: QuestGuidance = { mode: "exact", target: "cave_entrance", label: "Sea-cave" };
const voyage: QuestGuidance = { mode: "travel", target: "observatory_route", label: "Observatory" };
const toDecide: QuestGuidance = { mode: "decision", text: "Keep it in the Quest Journal." };
/**
 * What a case passes is spread last and replaces the defaults. The cast hides missing fields from
 * the compiler, so code that reads a further field finds undefined here.
 */
const game = (you: object, rest = {}) =>
  ({
    now: NOW,
    you: { tutorial: {}, ...you },
    targets: [],
    worldStructures: [],
    ...rest,
  }) as unknown as GameState;
/**
 * Anchored 100 units from the dragon, where the player stands in the table below, so the skiff
 * counts as near.
 */
const skiff = { anchorage: { x: dragon.x + 100, y: dragon.y } };

// The expected objects name only the fields that matter to a case; toMatchObject ignores the
// others.
test.each<[string, QuestGuidance, GameState, object]>([
  ["on foot beside it", toDragon, game({}), { mode: "walk", near: true, label: "Tideglow" }],
  ["from indoors", toDragon, game({ surface: {} }), { mode: "unavailable", point: null, label: "Tideglow" }],
  ["aboard the skiff", voyage, game({ skiff }), { mode: "sea", point: skiff.anchorage, near: true }],
  ["from the home islands", voyage, game({ openWorld: false }), { hint: expect.stringContaining("No way") }],
  ["before anything is prepared", voyage, game({}), { mode: "unavailable", point: null }],
])("the way to the next step %s", (_, guidance, state, expected) => {
  expect(resolveQuestStepGuidance(guidance, dragon, state, null)).toMatchObject(expected);
});

test.each(["shoreline_observation", "own_machine"] as const)(
  "from far inland the map still marks %s",
  (target) => {
    const guidance: QuestGuidance = { mode: "exact", target, label: "" };
    // The player is 9000 units from the anchor and the goal has to be within 2000 of it, so it
    // lies at least 7000 from the player: it belongs to the arrival shore and not to the
    // surroundings.
    const inland = { x: DRIFTLINE_ANCHOR.x, y: DRIFTLINE_ANCHOR.y + 9000 };
    const { point, goal } = resolveQuestStepGuidance(guidance, inland, game({}), null);
    expect(point).toBeNull();
    expect(pointDistance(goal!, DRIFTLINE_ANCHOR)).toBeLessThan(2000);
  },
);

// The last column tells whether the step is shown. A closed expedition still hides it 5000 ms
// after its effect began and no longer at 6000 ms, so the limit lies between the two. A labyrinth
// hides the step of the dragon but not the one that leads to a cave.
test.each<[string, QuestGuidance, object, object, boolean]>([
  ["outside", toDragon, {}, {}, true],
  ["at home", toDragon, { surface: {} }, {}, false],
  ["at sea", voyage, { skiff }, {}, false],
  ["on an expedition", voyage, {}, { encounter: {} }, false],
  ["where an expedition is still under way", toDecide, {}, { encounter: { closed: false } }, false],
  ["while the sky opens", toDecide, {}, { encounter: { closed: true, effect: { at: NOW - 5000 } } }, false],
  [
    "where an expedition is done",
    toDecide,
    {},
    { encounter: { closed: true, effect: { at: NOW - 6000 } } },
    true,
  ],
  ["in the labyrinth that it leads to", toCave, {}, { tunnelMaze: {} }, true],
  ["in another story's labyrinth", toDragon, {}, { tunnelMaze: {} }, false],
])("the step of a story %s", (_, step, you, rest, isTold) => {
  expect(isStepHere(step, game(you, rest))).toBe(isTold);
});

test.each([
  ["greets the player", "interact_engaged", 80, true],
  ["greets somebody far off", "interact_engaged", 900, false],
  ["rests beside them", "alert_inspect", 80, false],
])("nothing lies over a dragon that %s: %s at %d", (_, state, away, expected) => {
  // The player is at the origin, so the number is the distance itself. The state and the distance
  // both have to fit: 900 is too far for a greeting, and 80 does not help a dragon that only
  // rests.
  const npcs = [{ x: away, y: 0, state }];
  expect(isWelcomed(game({}, { npcs }), { x: 0, y: 0 })).toBe(expected);
});

test("the boat of a voyage has a place on the map, also where no straight way leads there", () => {
  // At 90,000 units the launch is out of reach for a straight walk, so point is null while place
  // still tells where it is. Without a launch among the targets there is no place either.
  const launch = { id: "coastal-skiff", x: dragon.x + 90_000, y: dragon.y };
  const way = (targets: object[]) =>
    resolveQuestStepGuidance(voyage, dragon, game({ openWorld: true }, { targets }), null);
  expect(way([launch])).toMatchObject({ point: null, place: { x: launch.x, y: launch.y } });
  expect(way([]).place).toBeUndefined();
});

test("the map of the world marks a dragon that is too far away for a straight way", () => {
  const way = resolveQuestStepGuidance(
    toDragon,
    { x: dragon.x + 9000, y: dragon.y },
    game({ openWorld: true }),
    null,
  );
  // A dragon gets a goal, which the map can mark, but no place: unlike a cave or a launch, its
  // distance is not told.
  expect(way).toMatchObject({ point: null, goal: { x: dragon.x, y: dragon.y } });
  expect(way.place).toBeUndefined();
});

test("how far a cave is can be told on land only", () => {
  const [cave] = SEA_CAVE_ENTRANCES;
  const place = (you: object) =>
    resolveQuestStepGuidance(toCave, dragon, game({ openWorld: true, ...you }), cave).place;
  // The four states are, in order, on foot in the open world, aboard the skiff, indoors and on the
  // home islands.
  expect([{}, { skiff }, { surface: {} }, { openWorld: false }].map(place)).toEqual([
    { x: cave.x, y: cave.y },
    undefined,
    undefined,
    undefined,
  ]);
});

test("whoever looks for a dragon on its ground has words, and no point", () => {
  const id = "brinecrest-bluff";
  const search: QuestGuidance = { mode: "territory", npcId: id, areaLabel: "", clueText: "Look.", hints: [] };
  // The player stands exactly where the dragon is, and the dragon is among the npcs. The result
  // must still not give the position away.
  const state = game({ openWorld: true }, { npcs: [{ id, ...dragon, bondStage: 1 }] });
  const way = resolveQuestStepGuidance(search, dragon, state, null);
  expect(way).toEqual({ label: "", hint: "Look.", mode: "clue", point: null, near: false });
});

test("a chart leads to the next stop of its plan, on foot and as long as the plan is the same", () => {
  const stop = { id: "a", name: "Old pier", x: 500, y: 0 };
  const plan = { id: "p", revision: 2, available: true, stops: [{ id: "a" }] };
  // The active entry and the plan agree on id "p" and revision 2, and index 0 picks stop "a",
  // whose name and position come from the known stops.
  const chartHouse = { known: [stop], plans: [plan], active: { id: "p", revision: 2, index: 0 } };
  const way = (you: object, x = 0) =>
    resolveChartTrailGuidance(game({ openWorld: true, ...you }), { x, y: 0 });
  expect(way({ chartHouse })).toMatchObject({ label: "Old pier", point: { x: 500, y: 0 }, near: false });
  // From x = 450 the stop at 500 is 50 units away, which is within the arrival radius; from 0 it
  // is not.
  expect(way({ chartHouse }, 450)).toMatchObject({ near: true, hint: "Check in beside this trail stop." });
  expect(way({ chartHouse, surface: {} })).toBeUndefined();
  // The plan has moved on to revision 3 while the active entry still says 2, so the trail is
  // dropped.
  expect(way({ chartHouse: { ...chartHouse, plans: [{ ...plan, revision: 3 }] } })).toBeUndefined();
});
