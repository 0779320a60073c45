/*
 * Tests which pin a press on the map gives, and beside it the relations of players, the grouping
 * of caves, the room for region cards and the choice of a chart. The presses share one view in
 * which a pixel is 1000 world units and the player stands at the screen point 500, 350. Each of
 * them builds its markers from a default with all layers on and overrides only what it needs.
 */
import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { tileAtPoint } from "@brindova/content/world-geography/tiles";
import { WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import { expect, test } from "vitest";
import { type ChartHouseView, selectChart } from "./charts";
import { groupCaves } from "./drawWorldMap";
import { type MapMarkers, pinAt, tilePin } from "./pins";
import { findRoom } from "./regionCards";
import { houseRelation, mapRelations, peerMapRole } from "./relations";
import { mapWorldToScreen, normaliseMapView } from "./view";

// Open sea, away from caves and circuits.
const CENTRE = { x: 3_300_000, y: 2_600_000 };
const view = normaliseMapView({
  width: 1000,
  height: 700,
  spanX: 1_000_000,
  centerX: CENTRE.x,
  centerY: CENTRE.y,
});
/**
 * Moves a place to the right by screen pixels: 40 gives a point 40,000 world units away, drawn at
 * x 540.
 */
const beside = (pixels: number) => ({ x: CENTRE.x + pixels * 1000, y: CENTRE.y });
const markers = (changes: Partial<MapMarkers>): MapMarkers => ({
  player: CENTRE,
  relations: mapRelations({}, []),
  layers: { group: true, guild: true, homes: true, waygates: true, others: true },
  structures: [],
  landmarks: [],
  peers: [],
  cities: [],
  hasCircuits: true,
  ...changes,
});

test("a press on a name means what it names, whatever lies under it", () => {
  // The house and the quarter stand at x 500 while the press falls on the explorer at 540, so only
  // the name can lead to them. A quarter has no pin of its own, hence the tile on which it stands.
  const house = { templateId: "CABIN", ownerName: "Paul", ...CENTRE };
  const quarter = { templateId: "CRAFT_QUARTER", ownerName: "Driftline Craft Quarter", ...CENTRE };
  const landmarks = [house, quarter] as unknown as MapMarkers["landmarks"];
  const around = markers({ landmarks, peers: [{ id: "1", ...beside(40) }] });
  const press = (named?: object) => pinAt(view, 540, 350, around, named);
  expect(press(house)).toMatchObject({ title: "Paul's House", wx: CENTRE.x });
  expect(press(quarter)).toEqual(tilePin(tileAtPoint(CENTRE.x, CENTRE.y)));
  expect(press().kind).toBe("peer");
});

test.each<[string, Partial<MapMarkers>]>([
  ["a story", { questGuidance: { label: "Dune Bell", hint: "", mode: "unavailable", goal: beside(80) } }],
  ["the Group", { groupWaypoint: { label: "Dune Bell", ...beside(80) } }],
  ["a companion", { companionMeeting: { name: "Dune Bell", ...beside(80) } }],
])("a press on the mark to which %s leads, or on its name, tells of that place", (_, led) => {
  // The lookup of names compares objects by identity, so this must be the very object that goes
  // into the markers, not a copy.
  const [named] = Object.values(led);
  const around = markers({ ...led, peers: [{ id: "1", ...beside(40) }] });
  // 80 pixels are 80,000 world units, which come to 2500 tiles.
  const pin = { title: "Dune Bell", subtitle: "2500 tiles away" };
  expect(pinAt(view, 580, 350, around)).toMatchObject(pin);
  expect(pinAt(view, 540, 350, around, named as object)).toMatchObject(pin);
});

test("a press on the cave to which a story leads tells of the cave, and not of the quarry beside it", () => {
  const [cave] = SEA_CAVE_ENTRANCES;
  // The story's point has to equal the cave's coordinates exactly, for that is how the goal is
  // known to be a cave.
  const story = { label: cave.name, hint: "", mode: "walk", point: { x: cave.x, y: cave.y } };
  const onCave = normaliseMapView({ ...view, centerX: cave.x, centerY: cave.y });
  for (const named of [undefined, story]) {
    expect(pinAt(onCave, 500, 350, markers({ questGuidance: story }), named)).toMatchObject({
      kind: "cave",
      title: cave.name,
    });
  }
});

// A score is the distance less a bias of 4 for explorers and 2 for houses. In the first row 4 - 4
// = 0 beats 3 - 2 = 1, in the second 6 - 4 = 2 loses to 1. In the third both 30 and 19 are beyond
// the reach of 18 pixels, whatever their bias.
test.each([
  ["as near as the house", 4, 3, "peer"],
  ["farther away", 6, 3, "house"],
  ["out of reach", 30, 19, "tile"],
])("a press beside an explorer %s", (_, explorer, house, kind) => {
  const people = { peers: [{ id: "1", ...beside(explorer) }] };
  const pin = pinAt(
    view,
    500,
    350,
    markers({ ...people, structures: [{ templateId: "CABIN", ...beside(-house) }] }),
  );
  expect(pin.kind).toBe(kind);
});

test("what is not shown cannot be pressed", () => {
  // Without a role the explorer counts as one of the others, so this one layer hides the marker
  // right under the press.
  const layers = { group: true, guild: true, homes: true, waygates: true, others: false };
  expect(pinAt(view, 500, 350, markers({ layers, peers: [{ id: "1", ...CENTRE }] })).kind).toBe("tile");
});

test("the foot of the world has tiles too", () => {
  const low = normaliseMapView({ ...view, centerY: WORLD_DIMENSIONS.height });
  // The foot is looked up on the screen, so the test holds wherever normalising puts the centre.
  // The press 50 pixels below it must still give the last row of tiles.
  const foot = mapWorldToScreen(low, CENTRE.x, WORLD_DIMENSIONS.height);
  expect(pinAt(low, foot.x, foot.y + 50, markers({})).title).toMatch(/^Tile \d+-156672$/);
});

test("whom the player belongs with", () => {
  // Here the player's guild id is known and the peer has only a tag, so the tag is not enough and
  // friendship decides. With the tag alone known, the same peer is of the guild.
  const reeds = mapRelations({ playerId: "me", playerGuildId: "reeds", playerGuildTag: "REED" }, []);
  const byTag = mapRelations({ playerGuildTag: "REED" }, []);
  const peer = { id: "1", x: 0, y: 0, guildTag: "REED", isFriend: true };
  expect(peerMapRole(peer, reeds)).toBe("friend");
  expect(peerMapRole(peer, byTag)).toBe("guild");
  expect(peerMapRole({ ...peer, inWing: true, isGroupLeader: true }, reeds)).toBe("leader");
  expect(houseRelation({ ownerId: "me" }, reeds)).toBe("self");
  expect(houseRelation({ ownerId: "2" }, mapRelations({}, []))).toBe("other");
});

test("caves that would cover each other share a mark", () => {
  // With a reach of 10, the caves at 0 and 8 merge at their middle, 4, while the one at 40 stays
  // alone.
  const caves = [0, 8, 40].map((x) => ({ x, y: 0, name: `at ${x}` }));
  expect(groupCaves(caves, 10)).toMatchObject([
    { x: 4, count: 2 },
    { x: 40, count: 1 },
  ]);
});

test("cards of regions stay on a narrow screen and apart", () => {
  const first = { x: 100, y: 300, width: 150 };
  // The middle of a card 150 wide may go no further right than 390 - 75 - 4 = 311.
  expect(findRoom({ x: 380, y: 300, width: 150 }, [first], { width: 390 })).toEqual({ x: 311, y: 300 });
  // The cards overlap sideways, so their middles need 40 pixels between them: 30 further down is
  // enough, while going up would take 50.
  expect(findRoom({ x: 180, y: 310, width: 150 }, [first], { width: 390 })).toEqual({ x: 180, y: 340 });
});

test("a chart with a stop that nobody knows cannot be chosen", () => {
  const plan = { kind: "trail", revision: 1, author: "Tove", owned: false, available: true } as const;
  const data = {
    known: [{ id: "pier", name: "Old pier", x: 1, y: 2 }],
    plans: [
      { id: "a", ...plan, stops: [{ id: "pier", label: "rest" }] },
      { id: "b", ...plan, stops: [{ id: "gone", label: "rest" }] },
    ],
    active: { id: "a", revision: 1, index: 0 },
  } as ChartHouseView;
  // The stop takes its name from the known place with the same id. Chart b has a stop without such
  // a place, so the whole chart is refused.
  expect(selectChart(data, "")).toMatchObject({ id: "a", stops: [{ name: "Old pier", label: "rest" }] });
  expect(selectChart(data, "b")).toBeNull();
});
