/*
 * Holds the name that usedAt gives for a pick against what resolveWorldTap does with the same
 * pick, so that the mouse never promises something else than the click delivers. Each row of
 * THINGS pairs a pick with one of the small worlds built above it, and states the expected effect
 * and name. clickOn plays the row and boils the effect down to a single value. The last test looks
 * at names alone: those of things are translated, those of players are not.
 */
import { STARTER_DRAGON } from "@brindova/content/dragons/starter-dragon";
import { cellCenter } from "@brindova/content/world-geography/tiles";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { expect, test, vi } from "vitest";
import type { PickResult } from "../../../engine3d/picking/context";
import { registerDictionary } from "../../../i18n/store";
import { knowThings } from "../../../i18n/told";
import { SHORE, shoreSnapshot } from "../../../scene/testing/shore";
import { goalOf, playAlone, targetAt } from "../testing/world";
import { resolveWorldTap } from ".";
import { usedAt } from "./usedAt";

type World = NonNullable<Parameters<typeof shoreSnapshot>[0]>;

/** What a click there does, be it after a way, and what the mouse says before. */
function clickOn(pick: Partial<PickResult>, changes: World = {}) {
  // A world is set up anew for each call, because a tap leaves walks, goals and selections behind
  // in the state.
  const { state, snapshot, sent, model } = playAlone(shoreSnapshot(changes));
  // The pick comes last, so a row may move the tap: onFloor replaces wx alone and keeps SHORE.y,
  // while the rows inside the house set both.
  const met = { wx: SHORE.x + 10, wy: SHORE.y, ...pick };
  // Asked before the tap, as the mouse would be: afterwards the state would already hold the walk
  // or the selection that the click caused.
  const name = usedAt(state, snapshot, met);
  resolveWorldTap(state, { screen: { x: 640, y: 360 }, pick: met, snapshot, isDouble: false });
  // The strongest effect wins: a message sent, else the goal of a walk, else the selected target.
  // A tap that only gives a hint, such as one on the stump, therefore counts as undefined. The
  // last fallback turns a null selection into undefined too, since toEqual tells the two apart.
  return [sent[0] ?? goalOf(state) ?? model.selectedTarget ?? undefined, name];
}

const start = (id: string) => ["INTERACT_START", { target_id: id }];
/**
 * Counts in tiles of 32 world units from the one that holds SHORE. A building 30 tiles east has
 * its corner at least 928 units from SHORE, beyond the 800 from which isFarOff holds; one tile
 * east is at hand.
 */
const tile = (east: number) => ({ x: Math.floor(SHORE.x / 32) + east, y: Math.floor(SHORE.y / 32) });
/**
 * The id is "2" unless a row overrides it, and the rows rely on that: their picks name structure
 * "2", and the gateway's goal becomes "waygate:2". No ownerId is given, so a house here is not the
 * player's own.
 */
const building = (templateId: string, east: number, more: object = {}) =>
  ({ id: "2", templateId, ...tile(east), rotation: 0, ownerName: "Mira", ...more }) as WorldStructure;

/**
 * It stands among the nodes but not among the targets, so a click can't use it at once and walks
 * there instead. The oak is the reverse: a target without a node, which is used directly.
 */
const tree = { id: "tree", ...SHORE, resource: "Vurozore", itemId: "VUROZORE", amount: 3 };
/**
 * The ids carry the links between a pick and its target: structure "1" belongs to "world-cabin:1",
 * and cave "a" to "tunnel-entrance:a". With isBeside the house is passed by, but the oak is still
 * used.
 */
const outdoors: World = {
  game: {
    targets: [
      targetAt(20, { id: "world-cabin:1", action: "ENTER", label: "Your House" }),
      targetAt(20, { id: "oak", action: "SALVAGE", label: "Oak" }),
      targetAt(150, { id: "tunnel-entrance:a", action: "ENTER_MAZE", label: "Cave" }),
    ],
    salvageNodes: [tree, { ...tree, id: "stump", harvestable: false }] as never,
    npcs: [{ id: "npc", name: "Gale", x: SHORE.x + 50, y: SHORE.y }] as never,
    farmCritters: [{ id: "critter:1", name: "Drift-Hare", x: SHORE.x + 50, y: SHORE.y }] as never,
    coastalEncounter: { visitId: "v", creature: { id: "n", species: "TUNNEL_NIBBLER" } } as never,
  },
};
const bench = targetAt(264, { id: "machine:2:MACHINE_WORKBENCH", action: "CRAFT", label: "Workbench" });
/**
 * Clicking this floor from outside means the bench. The row that moves the player to 230 units
 * east puts them in the workshop, where the same click is only a walk and has no name.
 */
const workshop: World = { game: { worldStructures: [building("WORKSHOP", 6)], targets: [bench] } };
/**
 * The workshop's corner lies at most 192 units east of SHORE, so 210 is past its near edge.
 */
const onFloor = { isFloor: true, wx: SHORE.x + 210 } as const;
const dragonAtHand: World = {
  game: { npcs: [{ id: STARTER_DRAGON.id, x: SHORE.x + 50, y: SHORE.y }] as never },
};

/**
 * Positions are in the room's own units, not relative to SHORE. The rows name no target, so the
 * nearest one has to be found: the relay is taken as 9 higher, at y 123, and a tap at y 145 is 22
 * below that, within the least reach of 44.
 */
const relay = { id: "tutorial-relay", label: "Relay", action: "RELAY", x: 184, y: 132 };
const exit = { id: "cabin-exit", label: "Step outside", action: "EXIT", x: 128, y: 176 };
/**
 * The player stands about 38 units from the relay and 34 from the exit, near enough for a click to
 * start either without a walk.
 */
const house: World = {
  at: { x: 150, y: 150 },
  game: { targets: [relay, exit] },
  you: { surface: { kind: "cabin", homeId: "home", floor: 0, x: 150, y: 150 } as never },
};
/**
 * The player is four rows below the door, so a tap at y 900, far above it, means the door. The
 * star "switch-0-1" leads to "clue-0" by its bay number; a lever has no such detour and yields
 * nothing.
 */
const hall: World = {
  at: cellCenter({ x: 8, y: 50 }),
  game: {
    encounter: { kind: "OBSERVATORY", seed: 0, band: "solo", bays: [{}], effect: {} } as never,
    targets: [
      { id: "observatory-door", label: "Door", action: "DOOR", ...cellCenter({ x: 8, y: 46 }) },
      { id: "clue-0", label: "Diagram", action: "OBSERVE", ...cellCenter({ x: 22, y: 24 }) },
    ],
  },
};

/**
 * The skiff makes the difference: a click on open water sets the autopilot to the very point
 * tapped, though the mouse names nothing there.
 */
const atSea: World = {
  game: {
    targets: [targetAt(20, { id: "isle", action: "ROUTE", destination: "OBSERVATORY", label: "Isle" })],
  },
  you: { skiff: { ...SHORE } as never },
};

// biome-ignore format: a thing a line
const THINGS: readonly [what: string, pick: Partial<PickResult>, world: World, does: unknown, name: string | undefined][] = [
  ["a tree that gives wood",          { nodeId: "tree" },                       outdoors, "tree",                                        "Wood"],
  ["the ground beside a tree",        { nodeId: "oak", isBeside: true },        outdoors, start("oak"),                                  "Oak"],
  ["one that has been felled",        { nodeId: "stump" },                      outdoors, undefined,                                     undefined],
  ["one that only stands there",      { isScenery: true },                      outdoors, undefined,                                     undefined],
  ["the bare ground",                 {},                                       outdoors, undefined,                                     undefined],
  ["the walls of a house",            { structureId: "1" },                     outdoors, start("world-cabin:1"),                        "Your House"],
  ["the ground beside them",          { structureId: "1", isBeside: true },     outdoors, undefined,                                     undefined],
  ["a cave at hand",                  { seaCaveId: "a" },                       outdoors, ["MAZE_ENTER", { entrance_id: "a" }],          "Cave"],
  ["somebody at hand",                { npcId: "npc" },                         outdoors, ["NPC_INTERACT", { npc_id: "npc" }],           "Gale"],
  ["the first dragon",                { dragonId: STARTER_DRAGON.id },          dragonAtHand, ["DRAGON_INTERACT", {}],                 STARTER_DRAGON.name],
  ["a hare in the crops",             { critterId: "critter:1" },               outdoors, ["FARM_SHOO_CRITTER", { critter_id: "critter:1" }], "Drift-Hare"],
  ["a nibbler",                       { hostileId: "n" },                       outdoors, ["COASTAL_SWAT", { critter_id: "n", visit_id: "v" }], "Tunnel Nibbler"],
  ["a predator",                      { wildlifeId: "pred:1", wildlifeKind: "predator", wildlifeName: "Lynx" }, {}, ["PREDATOR_REPEL", { predator_id: "pred:1" }], "Lynx"],
  ["a shell at hand",                 { wildlifeId: "s", wildlifeKind: "shore_shell", wildlifeName: "Cockle" }, {}, ["FORAGE_WORLD_PROP", { prop_id: "s", prop_kind: "shore_shell", prop_name: "Cockle" }], "Cockle"],
  ["the floor of a workshop outside", onFloor,                                  workshop, bench.id,                                      "Workbench"],
  ["the floor under one's feet",      onFloor, { ...workshop, at: { x: SHORE.x + 230, y: SHORE.y } }, undefined,                         undefined],
  ["a house far off",                 { structureId: "2" }, { game: { worldStructures: [building("CABIN", 30)] } }, "2",                 "House"],
  ["a fence at hand, of no use",      { structureId: "2" }, { game: { worldStructures: [building("FENCE_WOOD", 1)] } }, undefined,       undefined],
  ["a gateway far off",               { structureId: "2" }, { game: { worldStructures: [building("WAYGATE_PORTAL", 30, { waygateName: "Shore Gate" })] } }, "waygate:2", "Shore Gate"],
  ["the floor before a relay",        { wx: 184, wy: 145 },                     house,    start(relay.id),                               "Relay"],
  ["the floor before the way out",    { wx: 128, wy: 188 },                     house,    start(exit.id),                                "Step outside"],
  ["the middle of a room",            { wx: 60, wy: 100 },                      house,    undefined,                                     undefined],
  ["a star that waits for its diagram", { observatoryPart: "switch-0-1" },      hall,     "clue-0",                                      "Diagram"],
  ["a lever that waits for it",       { observatoryPart: "release-0" },         hall,     undefined,                                     undefined],
  ["the sea beside an isle",          {},                                       atSea,    ["AUTOPILOT_SET", { target_x: SHORE.x + 10, target_y: SHORE.y }], undefined],
  ["that isle",                       { observatoryTarget: "isle" },            atSea,    "isle",                                        "Isle"],
  ["the dome behind its door",        { wx: 272, wy: 900 },                     hall,     "observatory-door",                            "Door"],
];

test.each(THINGS)("the mouse names what a click uses: %s", (_, pick, world, does, name) => {
  // Both are compared together, so a row also fails if the mouse names something where the click
  // does nothing.
  expect(clickOn(pick, world)).toEqual([does, name]);
});

test("a thing is named in the player's language, and no player who is called like one", () => {
  registerDictionary("de", { "item.RUBY": "Rubin" });
  knowThings({ Ruby: "item.RUBY" });
  // The language is taken from the page, so it has to be stubbed before any name is asked for.
  vi.stubGlobal("document", { documentElement: { lang: "de" } });
  const ruby = targetAt(20, { id: "world-cabin:1", action: "ENTER", label: "Ruby" });
  const { state, snapshot } = playAlone(shoreSnapshot({ game: { targets: [ruby] } }));
  // A copy of the first entity with its own id, called exactly like the thing, so that a lookup by
  // word alone would translate the player too.
  snapshot.entities.push({ ...snapshot.entities[0], id: "friend", character_name: "Ruby" });
  const nameOf = (pick: Partial<PickResult>) =>
    usedAt(state, snapshot, { wx: SHORE.x, wy: SHORE.y, ...pick });
  // Names are collected while the page is still German, and the stub is removed before the
  // assertion, so that a failure can't leave it in place.
  const names = [nameOf({ structureId: "1" }), nameOf({ actorId: "friend" })];
  vi.unstubAllGlobals();
  expect(names).toEqual(["Rubin", "Ruby"]);
});
