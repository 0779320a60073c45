/*
 * Checks the records that the renderer is given for one frame: buildings, the cutter, people,
 * creatures, scenery, water and lever texts. The state at the top is nearly empty and has its
 * camera and its origin on the same spot, so a thing placed there comes out at x 0 and z 0, and 16
 * world units further make 1 m. Tests spread their own changes over that state or over a small
 * base record and look at the result, without any renderer. Terrain patches go into a store
 * outside the tests, so they are emptied after each one.
 */
import { DRIFTLINE_COVE } from "@brindova/content/open-land";
import { findShoreLanding } from "@brindova/content/shorelines";
import { NIBBLER_HOLLOW } from "@brindova/content/tunnel-maze/nibbler-hollow";
import { signedCoastDistance } from "@brindova/content/world-geography/coast";
import { setTerrainPatchBatches } from "@brindova/content/world-terrain/patch-store";
import { afterEach, expect, test } from "vitest";
import { combatFrame } from "../frameRecords/combat";
import { cutterReturnPoint, findCutterBerth, passageSeatPosition, seatOrder } from "../frameRecords/cutter";
import { pavilionFrame, structureFrame, wayboardFrame } from "../frameRecords/structures";
import { Ground } from "../ground";
import { holdControlStatus } from "../observatory/status";
import type { ActorRenderRecord, PavilionRound, WorldRenderState } from "../renderState";
import { buildNearbyWaterFeatures, selectWorldFeatures } from "../scenery";
import { frameActors } from "./actors";
import { frameCreatures, onGroundOf } from "./creatures";

const { x, y } = DRIFTLINE_COVE;
const origin = { wx: x, wy: y };
const ground = new Ground();
const state: WorldRenderState = {
  cameraWX: x,
  cameraWY: y,
  zoom: 1,
  inCabin: false,
  actors: [],
  nodes: [],
  structures: [],
  loot: [],
};

test("what a building does not have is not told, but what it denies is", () => {
  const gate = {
    id: "gate",
    templateId: "WAYGATE_PORTAL",
    x,
    y,
    rotation: 0,
    complete: true,
    stage: 3,
    waygateDiscovered: false,
    waygateSeed: 0,
    upperStoreys: 0,
    hasUnread: false,
  };
  // The trip through JSON drops keys whose value is undefined, so a missing key means that the
  // record says nothing about it. waygateDiscovered false and waygateSeed 0 must survive, while
  // upperStoreys 0 and hasUnread false must not. The height 1.234 comes out in whole centimetres.
  const told = JSON.parse(JSON.stringify(structureFrame(gate, origin, 1.234, false)));
  expect(told).toMatchObject({
    y: 1.23,
    tier: 1,
    guildPalette: "blue",
    waygateDiscovered: false,
    waygateSeed: 0,
  });
  expect(Object.keys(told)).not.toEqual(expect.arrayContaining(["upperStoreys"]));
  expect(told.hasUnread).toBeUndefined();
});

const bells: PavilionRound = { id: "r", phase: "active", activity: "bells", step: 1, bells: [2] };
const mirrors: PavilionRound = {
  id: "r",
  phase: "active",
  activity: "mirrors",
  step: 1,
  variant: "two-lamps",
  angles: [2, 1, 0],
};

// The bell round is not joined and gets an empty round, the joined mirrors get "r". The expired
// round keeps its control but loses aims, light and lamps. toMatchObject lets further keys pass,
// yet an array has to match in full, so [] here means truly empty.
test.each([
  ["bells that others ring", bells, { round: "", control: "b", cues: [2, 3], rung: [2], light: [] }],
  [
    "mirrors that the player turns",
    { ...mirrors, joined: true },
    { round: "r", control: "m", lamps: [2], cues: [] },
  ],
  [
    "a round that ran out",
    { ...mirrors, phase: "expired" },
    { control: "m", aims: [], light: [], lamps: [] },
  ],
])("a Pavilion shows %s", (_, round, expected) => {
  expect(pavilionFrame({ tier: 2, round }, false)).toMatchObject(expected);
});

test("a Wayboard shows its paints, and a canopy without one", () => {
  // The finish is told as a colour. An empty canopy is still told, because {} differs from having
  // none.
  expect(wayboardFrame({ signFinish: "ochre", canopy: {} })).toEqual({ signColour: "#b98247", canopy: {} });
  expect(wayboardFrame({})).toEqual({});
});

test("the cutter lies in deep water, clear of the shore on both ends", () => {
  const shore = findShore();
  const berth = findCutterBerth(shore.x, shore.y)!;
  // The coast distance is negative out at sea, so the berth must lie at least 56 beyond the
  // shoreline.
  expect(signedCoastDistance(berth.x, berth.y)).toBeLessThanOrEqual(-56);
  // 12 m are 192 units; the one unit more leaves room for rounding.
  expect(Math.hypot(berth.x - shore.x, berth.y - shore.y)).toBeLessThan(193);
  // 3000 units south of the start there is no berth, and the answer is undefined instead of a
  // point on land.
  expect(findCutterBerth(x, y + 3000)).toBeUndefined();
});

test("the cutter lies off the beach below a landing on high ground", () => {
  const landing = findShoreLanding({ x: 2_410_906, y: 3_105_301 });
  const berth = findCutterBerth(landing.x, landing.y)!;
  // Makes sure that the case is what the title says: this landing lies well inland, so the search
  // has to go past the beach to find deep water.
  expect(signedCoastDistance(landing.x, landing.y)).toBeGreaterThan(192);
  expect(signedCoastDistance(berth.x, berth.y)).toBeLessThanOrEqual(-56);
});

/** North of the start, where the land ends. */
function findShore() {
  // y falls towards the north. The walk takes 40 units at a time and stops at the first point more
  // than 20 out at sea, which is water but still close to the shore.
  for (let away = 0; away < 20_000; away += 40) {
    if (signedCoastDistance(x, y - away) < -20) return { x, y: y - away };
  }
  throw new Error("There is no sea in the north.");
}

test("the crew sits in the order of its names, and whoever is too many in the first row", () => {
  expect([...seatOrder(["b", "a"])]).toEqual([
    ["a", 0],
    ["b", 1],
  ]);
  // 160 and 320 units are 10 and 20 m, and the seat adds 0.75 m to x and takes 0.3 m from z. Seat
  // 17 is beyond the last one, so it falls back to the first row.
  expect(passageSeatPosition(160, 320, 17)).toEqual({ x: 10.75, y: 0.98, z: 19.7 });
  expect(cutterReturnPoint([])).toBeNull();
});

const actor: ActorRenderRecord = { id: "me", x, y, facing: "east", moving: false, interacting: false };
/**
 * Frames a single person, the base actor with the given changes on top, and returns that one
 * record. The base actor stands on the origin, so x and z stay 0 unless a change moves it.
 */
const shown = (changes: Partial<ActorRenderRecord>, inState: Partial<WorldRenderState> = {}) =>
  frameActors({ ...state, ...inState, actors: [{ ...actor, ...changes }] }, origin, ground)[0];

test("people stand, jump, swim and sit where they are", () => {
  // No look and no gait are given, so "sailor" and "jog" are what a record falls back to. Facing
  // east is a yaw of 90.
  const standing = shown({ isSelf: true });
  expect(standing).toMatchObject({
    x: 0,
    z: 0,
    yaw: 90,
    pose: "idle",
    characterId: "sailor",
    gait: "jog",
    airM: 0,
  });
  // The jump height is added to the ground height, and both sums are compared loosely because they
  // are decimal fractions.
  expect(shown({ zM: 1 })).toMatchObject({ pose: "airborne", airM: 1, y: expect.closeTo(standing.y + 1) });
  expect(shown({ pose: "sit" }).pose).toBe("sit");
  const sea = findShore();
  // Another 400 units, or 25 m, north of the first sea point, where the water is too deep to stand
  // in.
  expect(shown({ x: sea.x, y: sea.y - 400, moving: true }).pose).toBe("swim");
  // Here inCabin belongs to the actor, while the state still says outdoors. It makes 128 and 96
  // count as room units, and they are the middle of the 256 by 192 room, hence 0 and 0.
  expect(shown({ inCabin: true, resting: true, x: 128, y: 96 })).toMatchObject({
    x: 0,
    z: 0,
    pose: "lie",
    inCabin: true,
  });
});

test("somebody on the move stands as high as somebody who stopped there", () => {
  for (const [east, south] of [
    [33, 610],
    [471, 902],
    [-205, 433],
  ]) {
    const place = { x: x + east, y: y + south };
    // The two heights need not be equal, but a step of 15 cm or more would show as a jump whenever
    // somebody stops.
    expect(Math.abs(shown({ ...place, moving: true }).y - shown(place).y)).toBeLessThan(0.15);
  }
});

test("looks from the network can only be looks that there are", () => {
  const { characterId, appearance } = shown({
    characterId: "../secret",
    appearance: { outfit: "../x", sex: "female" },
  });
  // An unknown id gives way to a default, field by field: the outfit becomes "peasant", while the
  // valid sex beside it is kept.
  expect(characterId).toBe("sailor");
  expect(appearance).toMatchObject({ outfit: "peasant", sex: "female" });
});

test("a den in sight has its sign, and its creature where it stands", () => {
  const creature = { id: "nibbler", x: x + 16, y };
  // The ground is 2 m high everywhere, so the creature's 2.06 means 6 cm above it.
  const extras = combatFrame({ ...state, coastalEncounter: { creature } }, null, true, origin, () => 2);
  expect(extras).toMatchObject({
    combatScope: NIBBLER_HOLLOW.id,
    hostileNpcs: [{ id: "nibbler", x: 1, y: 2.06, z: 0 }],
    coastalEncounterSign: { name: "Nibbler Hollow", x: 33, boundary: { x: 29 } },
  });
  expect(combatFrame(state, null, true, origin, () => 2)).toEqual({});
});

test("a predator keeps away for as long as the server says, whatever the device's clock", () => {
  const wolf = {
    id: "wolf",
    species: "wolf",
    tier: 1,
    name: "Wolf",
    model: "wolf",
    x,
    y,
    scale: 1,
    resolve: 0,
    maxResolve: 3,
    speedMps: 9,
    aggroM: 16,
    retreatedUntilMs: 5000,
  };
  // The time comes in through portalNow, so the result does not hang on when the test runs. At
  // 5000 the predator is already back: the end itself no longer counts as away.
  const isAway = (portalNow: number) =>
    frameCreatures(
      { ...state, worldPredators: [wolf], portalNow },
      origin,
      onGroundOf(origin, () => 0),
    ).worldPredators?.[0].retreated;
  expect([4999, 5000].map(isAway)).toEqual([true, false]);
});

test("scenery is told once each, and flowers only from near", () => {
  // The camera stands 900 units south of the origin, which is 56.25 m, so distances from the
  // camera need that much taken off z.
  const features = selectWorldFeatures(x, y + 900, { origin, originSeq: 1, halfSize: 220 }, () => 1);
  const flowers = features.filter(({ kind }) => kind === "flower");
  expect(new Set(features.map(({ id }) => id)).size).toBe(features.length);
  expect(features.length).toBeLessThanOrEqual(340);
  // Without some flowers the next check would pass on an empty list.
  expect(flowers.length).toBeGreaterThan(5);
  // Small things end at 2640 units, or 165 m; the extra 0.1 covers positions rounded to
  // centimetres.
  expect(flowers.every((flower) => Math.hypot(flower.x, flower.z - 56.25) < 165.1)).toBe(true);
});

afterEach(() => setTerrainPatchBatches([]));

test("waters that were dug just now are among the waters, unless they are only a point", () => {
  const river = (id: string, points: object[]) => ({
    id,
    kind: "spline",
    spline: "river",
    points,
    halfWidthM: 3,
    blendM: 2,
  });
  // "drop" has a single point, so it has no course to flow along and must not become a reach.
  const ops = [
    { id: "pond", kind: "basin", x, y, radiusM: 9, bankBlendM: 2, surfaceM: 3, maxDepthM: 2 },
    river("brook", [
      { x, y },
      { x: x + 160, y, heightM: 2 },
    ]),
    river("drop", [{ x, y }]),
  ];
  setTerrainPatchBatches([{ batchId: "b", revision: 4, status: "active", ops }]);
  const water = buildNearbyWaterFeatures(x, y, { origin, originSeq: 2, halfSize: 220 });
  // The text begins with the origin's number and the patch revision, then lists the ids, lakes
  // before reaches.
  expect(water.sig).toMatch(/^2:p4:.*live:pond.*live:brook/);
  expect(water.lakes.at(-1)).toMatchObject({ id: "live:pond", x: 0, z: 0, radiusM: 9 });
  // The first point has no heightM and gets 0.6, the second keeps its own 2. Two heights also show
  // that the last reach is the brook and not the drop.
  expect(water.reaches.at(-1)!.points.map(({ surfaceM }) => surfaceM)).toEqual([0.6, 2]);
});

/**
 * A lever at rest. Zero in a time field means that nothing has begun, not a moment long ago.
 */
const lever = {
  operated: false,
  revision: 1,
  operator: null,
  leaseUntil: 0,
  holdAt: 0,
  latchUntil: 0,
  bypassAt: 0,
};

// The clock stands at 10,000 ms. Held since 9000, one of three seconds is done, so progress is 1/3
// with 2.0 s left. A latch with 1 ms to go still shows 1s, as it rounds up. Progress may exceed 1:
// with both braces, 5.0 s left give 5/3. An operated lever says so even where the same bypass time
// would otherwise be checked.
test.each([
  [{}, "Charge the lever or use the solo ratchet", 0],
  [{ holdAt: 9000 }, "Charging · 2.0s", 1 / 3],
  [{ holdAt: 7000 }, "Charged · keep holding; open bypass", 1],
  [{ holdAt: 7000, latchUntil: 10_001 }, "Ratchet holding · 1s · open bypass", 1],
  [{ bypassAt: 9000 }, "Synchronising · 1.0s", 0.5],
  [{ bypassAt: 8000, braces: [true, true] }, "STABLE · release now · 5.0s", 5 / 3],
  [{ bypassAt: 5000 }, "Checking release…", 0],
  [{ bypassAt: 5000, operated: true }, "Mechanism locked · completed", 1],
])("a lever with %j says %s", (changes, text, progress) => {
  expect(holdControlStatus({ ...lever, ...changes }, 10_000)).toMatchObject({ text, progress });
});
