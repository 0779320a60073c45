/*
 * Builds small worlds by hand and checks which thing a given pixel of the page means. A camera
 * pose and a partial world state are merged by `context` and go through `pickAt`, while some house
 * and maze cases hand a finished ray straight to their picker and so leave the projection out.
 * Most pixels are worked out from one rule: with a 90-degree lens on a 200-pixel square, something
 * d metres ahead is drawn at 100/d pixels a metre, with the horizon at pixel 100. Outdoor
 * positions are metres from the cove, turned into world units by `at`, so that the camera's point
 * is the local zero.
 */
import { observatoryFixture } from "@brindova/content/expeditions/observatory";
import { FIRST_APPARATUS } from "@brindova/content/interiors";
import type { Cover } from "@brindova/content/name-size";
import { DRIFTLINE_COVE } from "@brindova/content/open-land";
import { MAZE_FOG, MAZE_TILE } from "@brindova/content/tunnel-maze/cells";
import { encodeCellMask } from "@brindova/content/tunnel-maze/codec";
import { NIBBLER_HOLLOW, NIBBLER_STAKES } from "@brindova/content/tunnel-maze/nibbler-hollow";
import { cellCenter } from "@brindova/content/world-geography/tiles";
import { describe, expect, test, vi } from "vitest";
import { toObservatoryLocal } from "../observatory/space";
import type { MazeRenderRecord, WorldRenderState } from "../renderState";
import { HOUSE_FLOOR_M, MAZE_FLOOR_M, toHouseMetres } from "../sceneFrame/spaces";
import { actorAnchors, worldPointsOnScreen } from "./anchors";
import type { PickContext } from "./context";
import { pickInHouse } from "./house";
import { pickInMaze } from "./maze";
import { isAimed, pickAt } from "./pick";
import { type CameraPose, projectPoint } from "./projection";
import type { EyeVolume } from "./records";

/** A flat world at height 0, seen in a square of 200 pixels; the camera's point is the window's origin. */
const { x, y } = DRIFTLINE_COVE;
// The pictures here are so low that names would fill them.
vi.mock("@brindova/content/name-size", async (load) => ({ ...(await load()), nameLinePerM: () => 0.026 }));

/**
 * Square like the poses' viewport and starting at zero, so page coordinates and window coordinates
 * agree. Tests that bring a larger rectangle get a finer scale: on 1000 pixels, a metre at 5 m is
 * 100 pixels wide instead of 20.
 */
const RECTANGLE = { left: 0, top: 0, width: 200, height: 200 };
/**
 * Spread into both the poses and the geometry records, so that the two carry equal sequence
 * numbers. Wildlife, plants and hostiles repeat the same origin number 1 by hand.
 */
const STAMPS = { sceneSeq: 1, originSeq: 1 };

/** Looks straight down from a height, north up. */
const above = (px: number, py: number, pz: number): CameraPose => ({
  px,
  py,
  pz,
  fx: 0,
  fy: -1,
  fz: 0,
  rx: 1,
  ry: 0,
  rz: 0,
  ux: 0,
  uy: 0,
  uz: -1,
  fov: 90,
  aspect: 1,
  ...STAMPS,
  firstPerson: false,
  viewportWidth: 200,
  viewportHeight: 200,
});

/** Looks north from eye level. */
const ahead = (firstPerson: boolean, pz = 0): CameraPose => ({
  ...above(0, 1.6, pz),
  fy: 0,
  fz: -1,
  uy: 1,
  uz: 0,
  firstPerson,
});

/**
 * The camera's point is the cove itself, which `context` also uses as the origin, so it lies at
 * local (0, 0). `portalNow` is 1, and a portal in a test has to expire later than that to be open.
 */
const outdoors: WorldRenderState = {
  cameraWX: x,
  cameraWY: y,
  zoom: 1,
  inCabin: false,
  portalNow: 1,
  actors: [],
  nodes: [],
  structures: [],
  loot: [],
};

/**
 * Fills in whatever a test leaves out. The state is merged one level deep, so a list given by a
 * test replaces the empty one, and `more` comes last and can replace the rectangle, the origin or
 * the ground height.
 */
function context(
  pose: CameraPose,
  state: Partial<WorldRenderState> = {},
  more: Partial<PickContext> = {},
): PickContext {
  // Geometry, hostiles and wildlife start as null: without volumes from a test, things can be
  // found by their position alone, which is what the plain overhead taps rely on.
  return {
    state: { ...outdoors, ...state },
    pose,
    rectangle: RECTANGLE,
    origin: { wx: x, wy: y },
    halfSize: 220,
    groundY: 0,
    // Level ground at 0 keeps the sums short: from an eye at 1.6 m, a pixel 16 below the horizon
    // meets the ground at 1.6 / 0.16 = 10 m.
    heightAt: () => 0,
    geometry: null,
    hostiles: null,
    wildlife: null,
    ...more,
  };
}

/**
 * Sixteen world units make a metre, and south is positive, so `at(0, -6)` is 6 m ahead of a camera
 * that looks north. Several tests further down declare their own `at` for a projected pixel, which
 * hides this one there.
 */
const at = (eastM: number, southM: number) => ({ x: x + eastM * 16, y: y + southM * 16 });
/** From 10 m up a pixel is 10 cm. */
const overhead = above(0, 10, 0);
/**
 * Taps the ground at a place given in metres. The overhead eye is 10 m up, so 3 m east is pixel
 * 100 + 3 * 10 = 130. This holds for points at ground level; the top of something tall is drawn
 * further out.
 */
const tap = (state: Partial<WorldRenderState>, eastM: number, southM: number, managing = false) =>
  pickAt(context(overhead, state), 100 + eastM * 10, 100 + southM * 10, managing);

// The tap at (3, 0) is a metre from both a bench and a person. The table of taps below finds a
// tree at that same offset, so here it is the preview that keeps both from being picked.
test("a plan goes to the ground under the pointer, whatever stands around", () => {
  // The plan itself lies at (0, 0), away from the finger, so the expected place can come from the
  // pointer and not from the plan.
  const preview = { templateId: "LANTERN", ...at(0, 0), rotation: 0, valid: true } as const;
  const bench = { id: "bench", action: "USE", label: "Bench", ...at(3, 1) };
  const around = { preview, worldTargets: [bench], actors: [{ ...person, ...at(3, 1) }] };
  const { x: wx, y: wy } = at(3, 0);
  // `toEqual` passes over undefined fields but would fail on an id of some thing, so this also
  // proves that nothing was picked. The precision of 0 allows the place to be off by less than
  // half a world unit.
  expect(tap(around, 3, 0)).toEqual({ wx: expect.closeTo(wx, 0), wy: expect.closeTo(wy, 0) });
  // Pixel 10 is far above the horizon at 100, so the ray never comes down to the ground. The
  // answer is then a pick marked as outside, not undefined.
  expect(pickAt(context(ahead(false), { preview }), 100, 10)).toMatchObject({ isOutside: true });
});

/**
 * Shared blanks without a position: a test spreads them and adds `at(...)`. Their ids are what the
 * expectations name, so a test with two things of a kind overrides the id of one.
 */
const node = { id: "tree", resource: "Vurozore", variant: 0 };
const bench = { id: "bench", templateId: "BENCH", rotation: 0, complete: true, stage: 3 };
const person = { id: "friend", facing: "south", moving: false, interacting: false } as const;

// The finger is at (3, 0) in each row, and the states differ. For two things, the one 0.5 m away
// beats the one 1 m away. In the workshop the machine wins from 1 m away, although the building's
// upgrade target lies exactly under the finger.
test.each([
  ["bare ground", {}, {}],
  ["a tree beside the finger", { nodes: [{ ...node, ...at(3, 1) }] }, { nodeId: "tree" }],
  [
    "the nearer of two things",
    { nodes: [{ ...node, ...at(4, 0) }], structures: [{ ...bench, ...at(3.5, 0) }] },
    { structureId: "bench" },
  ],
  [
    "the machine of a workshop",
    {
      structures: [{ ...bench, ...at(3, 0) }],
      pavilionTargets: [
        { id: "building-upgrade:bench", ...at(3, 0) },
        { id: "machine:bench:SAW", ...at(4, 0) },
      ],
    },
    { worldTarget: "machine:bench:SAW" },
  ],
  ["another player", { actors: [{ ...person, ...at(3, 0) }] }, { actorId: "friend" }],
  [
    "a player before what they stand on",
    { actors: [{ ...person, ...at(3, 0) }], nodes: [{ ...node, ...at(3, 0) }] },
    { actorId: "friend" },
  ],
  [
    "the hare that eats in a bed",
    { critters: [{ id: "hare", kind: "SHORE_HARE", ...at(3, 0) }], structures: [{ ...bench, ...at(3, 0) }] },
    { critterId: "hare" },
  ],
  ["a marked place", { worldTargets: [{ id: "post", ...at(3, 0) }] }, { worldTarget: "post" }],
])("a tap finds %s", (_, state, expected) => {
  // The place is taken out first, so that `toEqual` compares just what was found. For bare ground
  // this leaves an object that has to be empty.
  const { wx, wy, ...found } = tap(state, 3, 0)!;
  expect(found).toEqual(expected);
  // 48 units are the 3 m to the finger, and 16 are one metre of leeway, since a pick may report
  // the thing's own place. The saw at 4 m east would be exactly 16 away and fail, so that row has
  // to answer with a nearer point.
  expect(Math.hypot(wx - x - 48, wy - y)).toBeLessThan(16);
});

// The tap stays at (3, 0) while one's own character moves. From 2 m south the loom is meant, and
// from 9 m the workbench, although the loom still lies right under the finger.
test("a workshop means the machine at which one stands, and from afar its Workbench", () => {
  // The loom comes first, at 3 m east, and the workbench second, at 4 m. The expectation compares
  // against this order: near, then afar.
  const pavilionTargets = ["LOOM", "WORKBENCH"].map((machine, index) => ({
    id: `machine:bench:MACHINE_${machine}`,
    ...at(3 + index, 0),
  }));
  const workshop = { structures: [{ ...bench, ...at(3, 0) }], pavilionTargets };
  // `isSelf` marks the character whose distance decides. Without it this would be another player
  // standing about, who could be picked themselves.
  const meantFrom = (southM: number) =>
    tap({ ...workshop, actors: [{ ...person, isSelf: true, ...at(3, southM) }] }, 3, 0)?.worldTarget;
  expect([meantFrom(2), meantFrom(9)]).toEqual(pavilionTargets.map(({ id }) => id));
});

/**
 * The portal expires at 2 while the shared state has the clock at 1, so it is still open. With an
 * expiry of 1 or less the test would no longer be about an open arch.
 */
const arch = (facing: number) => ({
  worldTargets: [{ id: "home", ...at(0, 0), portal: { expiresAt: 2, angle: facing } }],
});
/**
 * Takes a point in the plane of the arch, which is 10 m from the eye, where a pixel is 10 cm. A
 * point 1.3 m aside and 1.9 m high becomes pixel (113, 97): 13 to the right, and 3 above the
 * horizon because the eye is at 1.6 m.
 */
const throughArch = (asideM: number, heightM: number) => {
  const pose = ahead(false, 10);
  const found = pickAt(context(pose, arch(0)), 100 + (asideM / 10) * 100, 100 - ((heightM - 1.6) / 10) * 100);
  return found?.worldTarget;
};

test("a dragon is touched on its back and at its name, not only at its feet", () => {
  // The slanted axis below drops 5 m over 10 m and so runs through the dragon's feet at pixel
  // (100, 100). They are about 11.2 m away, which makes a pixel about 11 cm there.
  const dragon = { id: "tideglow", ...at(0, 0) } as WorldRenderState["dragon"];
  // From 10 m south and 5 m up, looking north and down by 27 degrees.
  const slant = { ...above(0, 5, 10), fy: -0.447, fz: -0.894, uy: 0.894, uz: -0.447 };
  const touched = (eastPx: number, upPx: number) =>
    pickAt(context(slant, { dragon }), 100 + eastPx, 100 - upPx)?.dragonId;
  // Feet, back and name: 15 pixels are about 1.7 m, and 30 are about 3.4 m up the picture. The
  // misses use 60 pixels, about 6.7 m, well clear of both the body and the name.
  expect([touched(0, 0), touched(15, 15), touched(0, 30)]).toEqual(["tideglow", "tideglow", "tideglow"]);
  expect([touched(60, 0), touched(0, 60)]).toEqual([undefined, undefined]);
});

describe("a crystal that stands beside a dragon", () => {
  // The cast lets this short record stand in for a full one. The heading given here is replaced in
  // `met`, which is how one dragon can be seen from the front, the side and behind.
  const npcs = [
    { id: "tideglow-driftline", ...at(0, 0), yawRad: 0, altitudeM: 0, state: "interact_engaged" },
  ] as unknown as WorldRenderState["npcs"];
  /** From 10 m south at eye level, 10 cm a pixel where the dragon stands. It looks here, or to the east. */
  const met = (
    eastM: number,
    upM: number,
    crystal: [eastM: number, southM: number],
    more = {},
    yawRad = 0,
  ) => {
    // The crystal has two records that must agree: a volume 80 cm wide and 1.2 m high that the ray
    // can strike, and a node at the same spot with the same id. The volume alone gives no position
    // in world units, the node no shape.
    const [east, south] = crystal;
    const volume: EyeVolume = {
      kind: "node",
      id: "glass",
      bounds: [east - 0.4, 0, south - 0.4, east + 0.4, 1.2, south + 0.4],
    };
    const nodes = [{ ...node, id: "glass", ...at(east, south) }];
    // The heading is set on a copy for each call, so no case turns the dragon for the next one.
    const state = { nodes, npcs: npcs?.map((npc) => ({ ...npc, yawRad })) };
    const geometry = { revision: 1, ...STAMPS, volumes: [volume] };
    // The aim is a point in the plane through the dragon, 10 m off. What stands nearer or further
    // is crossed at another height: an aim at 0.6 m passes a crystal's front 6.6 m away at about
    // 0.94 m, still under its top at 1.2 m.
    const found = pickAt(
      context(ahead(false, 10), state, { geometry, ...more }),
      100 + eastM * 10,
      100 - (upM - 1.6) * 10,
    );
    // One string for both kinds of answer. It is undefined when neither is met, which the case of
    // bare ground relies on.
    return found?.nodeId ?? found?.npcId;
  };
  const DRAGON = "tideglow-driftline";

  test.each([
    ["a mouse", {}],
    ["a finger", { byFinger: true }],
  ])("is met with %s, and the dragon where it is drawn", (_, more) => {
    // Beside it, before its feet, and behind its tail when it looks aside.
    expect(met(1.5, 0.6, [1.5, 0], more)).toBe("glass");
    // The crystal stands 3 m nearer to the eye, in line with the dragon, so here the front one has
    // to win.
    expect(met(0, 0.6, [0, 3], more)).toBe("glass");
    // The crystal is 3 m west and a metre further off than the dragon, which now looks aside. The
    // ray reaches its front 10.6 m away at about 2.86 m west and 0.86 m up, inside the volume, so
    // the dragon's reach must not extend that far behind its body.
    expect(met(-2.7, 0.9, [-3, -1], more, Math.PI / 2)).toBe("glass");
    // The crystal is still 1.5 m beside the dragon, but the aim is the dragon's middle, so the
    // neighbour must not pull the pick over.
    expect(met(0, 1.3, [1.5, 0], more)).toBe(DRAGON);
    // From the side, its chest and its head.
    expect([met(0.5, 1.1, [-3, -1], more, Math.PI / 2), met(2.2, 1.9, [-3, -1], more, Math.PI / 2)]).toEqual([
      DRAGON,
      DRAGON,
    ]);
    // From behind, over its hips.
    expect(met(0, 1.2, [2, 0], more, Math.PI)).toBe(DRAGON);
  });

  // The ray passes about a metre west, and the nearest side of the crystal is at 1.7 m. It strikes
  // neither squarely, and the dragon, nearer to the finger and to the eye, takes the near miss.
  test("is not meant by a finger that just misses the dragon before it", () => {
    expect(met(-0.95, 1.3, [-2.1, -1], { byFinger: true })).toBe(DRAGON);
  });

  test("is not meant either where the dragon has only just gone", () => {
    // Puts the dragon 5 m west in a second list. It goes into the context beside the state, whose
    // own list still has the dragon at (0, 0), so both places are known at once.
    const lateNpcs = npcs?.map((npc) => ({ ...npc, ...at(-5, 0) }));
    const behindIt: [number, number] = [-6, -2];
    // The ray really does strike the crystal: at its front, 11.6 m away, it is 5.8 m west and
    // about 1 m up. Without the late list the crystal is the right answer; with it the dragon
    // stands in front again, and the same pixel means the dragon.
    expect(met(-5, 1.1, behindIt)).toBe("glass");
    expect(met(-5, 1.1, behindIt, { lateNpcs })).toBe(DRAGON);
  });

  // The aim is 2.5 m west of the dragon and 4.5 m from the crystal. Walking there has to stay
  // possible, so the generous reach of both must end before that.
  test("leaves bare ground beside both to whoever walks there", () => {
    expect(met(-2.5, 0.2, [2, 0])).toBeUndefined();
  });
});

test("a portal is touched inside its arch, or near its middle", () => {
  // Far to the side or above only the arch counts.
  expect([throughArch(0, 1.7), throughArch(1.3, 1.9), throughArch(0, 3.4)]).toEqual(["home", "home", "home"]);
  // Both points are above eye height, so their rays never meet the ground and no nearness on the
  // ground can help. 2.6 m aside and 4.3 m up lie outside the arch; 1.3 m and 3.4 m, just tested,
  // lie inside.
  expect([throughArch(2.6, 1.9), throughArch(0, 4.3)]).toEqual([undefined, undefined]);
});

/**
 * A block 2 m wide, 3 m high and 1 m deep, straight ahead. Bounds list the three lowest values and
 * then the three highest, and north is negative, so the face towards the eye, at `-near`, comes
 * last.
 */
const box = (kind: string, id: string, near: number, fadeNearEye?: number): EyeVolume => ({
  kind,
  id,
  bounds: [-1, 0, -near - 1, 1, 3, -near],
  fadeNearEye,
});

// The ray reaches the ground 10 m ahead, a metre before the reeds, and passes the tree and the
// house at 2 m. Without volumes the reeds are found from the ground point; as soon as a volume
// stands in the way, that one decides.
test("a tap means what stands in front, and not what grows on the ground behind it", () => {
  const reeds = { ...node, id: "reeds", ...at(0, -11) };
  const nodes = [{ ...node, ...at(0, -2) }, reeds];
  const structures = [{ ...bench, id: "house", ...at(0, -2) }];
  // The volumes vary while the nodes and the house stay in the state throughout. So a changed
  // answer comes from what stands in the ray, and not from what exists.
  const tapAt = (clientX: number, ...volumes: EyeVolume[]) => {
    const geometry = { revision: 1, ...STAMPS, volumes };
    // Down to the ground 10 m ahead.
    return pickAt(context(ahead(false), { nodes, structures }, { geometry }), clientX, 116);
  };
  const tree = box("node", "tree", 1.5);
  expect(tapAt(100)).toMatchObject({ nodeId: "reeds" });
  // The pick reports the tree's own place, 2 m north or 32 units, and not the ground 10 m off that
  // the ray would have reached. Whoever walks to the pick therefore goes to the tree.
  expect(tapAt(100, tree)).toEqual({ wx: x, wy: y - 32, nodeId: "tree" });
  expect(tapAt(100, box("blocker", "oak", 1))).toMatchObject({ isScenery: true });
  // The house front is at 1 m and the tree's at 1.5 m, so the nearer face wins, although the tree
  // is first in the list.
  expect(tapAt(100, tree, box("structure", "house", 1))).toMatchObject({ structureId: "house" });
  // At pixel 190 the ray is already 1.35 m to the side when it comes level with the tree's front,
  // and the block ends at 1 m.
  expect(tapAt(190, tree)).not.toHaveProperty("nodeId");
});

// The oak blocks the way in all four rows, so a plain ray gives scenery. At pixel 75 it passes the
// tree's face 0.25 m beside its edge, and at 20 it is 3 m away. Only the first row has all that is
// needed to look past the oak: a finger, a near tree, and one that can be harvested.
test.each([
  ["a finger on the oak beside the tree", true, 75, true, { nodeId: "tree" }],
  ["a finger on the oak far from the tree", true, 20, true, { isScenery: true }],
  ["a finger beside a felled tree", true, 75, false, { isScenery: true }],
  ["a mouse on the oak", false, 75, true, { isScenery: true }],
])("%s", (_, byFinger, clientX, harvestable, found) => {
  const nodes = [{ ...node, harvestable, ...at(0, -6) }];
  // The oak reaches from 5 m to 1 m west, and its face at 4 m is before the tree's at 5 m. Pixel
  // 75 just touches its eastern edge at 1 m, which is why a small shift of either number changes
  // what this tests.
  const oak = { ...box("blocker", "oak", 4), bounds: [-5, 0, -5, -1, 3, -4] as const };
  const geometry = { revision: 1, ...STAMPS, volumes: [oak, box("node", "tree", 5)] };
  expect(pickAt(context(ahead(false), { nodes }, { geometry, byFinger }), clientX, 100)).toMatchObject(found);
});

// At pixel 112 the ray comes down on the bed's top, 1 m high, about 5 m away, and would be half a
// metre up at the hare, 9 m off. So the bed's box is struck first in both taps. At 120 the ray
// passes 1.8 m beside the hare, and the bed keeps the tap.
test("the hare behind a bed is met over it, and the bed beside the hare", () => {
  const bed = { ...bench, id: "bed", templateId: "FARM_PLOT", ...at(0, -6) };
  const critters = [{ id: "hare", kind: "SHORE_HARE", ...at(0, -9) }];
  const volume: EyeVolume = { kind: "structure", id: "bed", bounds: [-2, 0, -8, 2, 1, -4] };
  const geometry = { revision: 1, ...STAMPS, volumes: [volume] };
  const tapAt = (clientX: number) =>
    pickAt(context(ahead(false), { critters, structures: [bed] }, { geometry }), clientX, 112);
  expect(tapAt(100)).toMatchObject({ critterId: "hare" });
  expect(tapAt(120)).toMatchObject({ structureId: "bed" });
});

// The taps are level, at 1.6 m. At 103 the ray is about 0.3 m aside at the light and inside it, so
// the light wins although the wall is nearer. At 114 it misses the light by a metre and the friend
// by about 0.8 m, which leaves the house. At 125 it passes 0.1 m from the friend.
test("a light means what it stands over, also before a house and beside a friend, and somebody right there themselves", () => {
  const actors = [{ ...person, ...at(1.6, -6) }];
  // `isLight` is what lets this volume be met through the wall at 8 m. It is listed after the
  // wall, and its front is at 11.4 m, so neither order nor distance would favour it.
  const light: EyeVolume = {
    kind: "node",
    id: "tree",
    bounds: [-0.6, 0, -12.6, 0.6, 5.5, -11.4],
    isLight: true,
  };
  const house = { ...bench, id: "house", templateId: "CABIN", ...at(0, -9) };
  const wall: EyeVolume = { kind: "structure", id: "house", bounds: [-3, 0, -10, 3, 4, -8] };
  const geometry = { revision: 1, ...STAMPS, volumes: [wall, light] };
  const state = { actors, nodes: [{ ...node, ...at(0, -12) }], structures: [house] };
  const tapAt = (clientX: number) => pickAt(context(ahead(false), state, { geometry }), clientX, 100);
  expect(tapAt(103)).toMatchObject({ nodeId: "tree" });
  expect(tapAt(114)).toMatchObject({ structureId: "house" });
  expect(tapAt(125)).toMatchObject({ actorId: "friend" });
});

// A finger has leeway, but not over something it strikes itself. At (118, 122) it lands on the bed
// more than a metre beside the hare. At (146, 100) it strikes the trunk, with the crystal over a
// metre further to the side. The first tap shows that the hare is still met when the finger is
// really on it.
test("a finger on a ripe bed or on a trunk means no animal and no find that is only near", () => {
  const bed = { ...bench, id: "bed", templateId: "FARM_PLOT", ...at(0, -6) };
  const critters = [{ id: "hare", kind: "SHORE_HARE", ...at(0, -7) }];
  const agent = {
    id: "spire",
    kind: "crystal_spire",
    name: "Song Crystal",
    bonded: false,
    x: 4,
    y: 0,
    z: -6,
  };
  const volumes: EyeVolume[] = [
    { kind: "structure", id: "bed", bounds: [-2, 0, -8, 2, 0.4, -4] },
    { kind: "blocker", id: "oak", bounds: [2.2, 0, -6.5, 3.2, 4, -5.5] },
  ];
  // The crystal belongs to the wildlife list, whose positions are local metres, unlike the hare's,
  // which are world units.
  const wildlife = { originSeq: 1, agents: [agent] };
  const more = { geometry: { revision: 1, ...STAMPS, volumes }, wildlife, byFinger: true };
  const tapAt = (clientX: number, clientY: number) =>
    pickAt(context(ahead(false), { critters, structures: [bed] }, more), clientX, clientY);
  expect(tapAt(100, 118)).toMatchObject({ critterId: "hare" });
  expect(tapAt(118, 122)).toMatchObject({ structureId: "bed" });
  expect(tapAt(146, 100)).toMatchObject({ isScenery: true });
});

// Four pixels under the horizon the ground is 1.6 / 0.04 = 40 m away, twice as far as the find. At
// 20 m the ray is 2.4 m aside and 0.8 m up, so distance on the ground would miss it. On the
// picture it is close enough for a finger, though not for a mouse.
test("a finger above the foot of a find far off means it, although the ground there lies far behind", () => {
  const nodes = [{ ...node, ...at(0, -20) }];
  const tapAt = (byFinger: boolean) => {
    const geometry = { revision: 1, ...STAMPS, volumes: [] };
    return pickAt(context(ahead(false), { nodes }, { geometry, byFinger }), 112, 104)?.nodeId;
  };
  expect([tapAt(true), tapAt(false)]).toEqual(["tree", undefined]);
});

// Pixel 97 is above the horizon, so no ground point takes part. With the post at 5 m its sign is
// before the tree's face at 6 m, and wins near its middle; at 120 the ray is a metre aside and the
// tree is met. At 9 m the sign is behind the tree.
test("the sign over a place means that place also before a tree, and none behind it", () => {
  const volumes = [{ ...box("node", "tree", 5), bounds: [-3, 0, -7, 3, 4, -6] as const }];
  const signAt = (southM: number, clientX: number) => {
    const state = { nodes: [{ ...node, ...at(0, -6.5) }], worldTargets: [{ id: "post", ...at(0, southM) }] };
    return pickAt(
      context(ahead(false), state, { geometry: { revision: 1, ...STAMPS, volumes } }),
      clientX,
      97,
    );
  };
  expect(signAt(-5, 102)).toMatchObject({ worldTarget: "post" });
  expect(signAt(-5, 120)).toMatchObject({ nodeId: "tree" });
  expect(signAt(-9, 102)).toMatchObject({ nodeId: "tree" });
});

// Both rays go through the reeds' block. At 112 the ground lies about 13 m off, beyond the stone
// at 11 m, so the stone is meant. At 140 the ground is at 4 m, right where the reeds stand. The
// resource name is what sets these reeds apart from a tree, which would stop the ray.
test("a tap goes through reeds to the stone that one sees behind them", () => {
  const reeds = { ...node, id: "reeds", resource: "CoastalFiber", ...at(0, -4) };
  const nodes = [reeds, { ...node, id: "stone", ...at(0, -11) }];
  const geometry = { revision: 1, ...STAMPS, volumes: [box("node", "reeds", 3.5)] };
  const tapAt = (clientY: number) =>
    pickAt(context(ahead(false), { nodes }, { geometry }), 100, clientY)?.nodeId;
  expect([tapAt(112), tapAt(140)]).toEqual(["stone", "reeds"]);
});

/**
 * In first person the middle of the window stands for the gaze, which is level here at 1.6 m. A
 * volume must be higher than that and lie across the middle to be seen.
 */
const look = (volumes: EyeVolume[], state: Partial<WorldRenderState> = {}) =>
  pickAt(context(ahead(true), state, { geometry: { revision: 1, ...STAMPS, volumes } }), 100, 100);

test("one sees what stands in front, and nothing through a rock", () => {
  const state = { nodes: [{ ...node, ...at(0, -6) }], structures: [{ ...bench, ...at(0, -9) }] };
  const tree = box("node", "tree", 5);
  const hut = box("structure", "bench", 8);
  // The hut is listed first but is 3 m further off, so the answer has to follow the distance and
  // not the order of the list.
  expect(look([hut, tree], state)).toMatchObject({ nodeId: "tree", eyeLevel: true });
  expect(look([tree, box("blocker", "rock", 3)], state)).toBeUndefined();
  // A rock whose face is exactly as far away as the tree's, 5 m, still hides it. A tie goes to the
  // blocker, although it is listed last.
  expect(look([tree, box("blocker", "rock", 5)], state)).toBeUndefined();
  // The leaves are 0.3 m away and fade within 0.6 m of the eye, so one looks through them. Without
  // that number they would hide the tree like the rock.
  expect(look([tree, box("blocker", "leaves", 0.3, 0.6)], state)).toMatchObject({ nodeId: "tree" });
  // The volume is struck, but its id matches nothing in this state, so there is nothing to report.
  // With no volumes at all the bench and the tree are not seen either: at eye level a position
  // alone is not enough.
  expect(look([{ ...hut, id: "sea-cave:den" }], state)).toBeUndefined();
  expect(look([], state)).toBeUndefined();
});

// The hare's middle is at pixel 100, under the card in both cases, and the tap at 118 is beside
// the card. A card that ends at 116 covers the hare up to the finger; one that ends at 104 leaves
// part of its reach open, and there it is met.
test("an animal that a card hides is not met beside the card", () => {
  const agent = { id: "hare", kind: "hare", name: "Hare", bonded: false, x: 0, y: 0.75, z: -5 };
  const tapBeside = (right: number) => {
    const covers = [{ left: 40, right, top: 40, bottom: 160 }];
    const more = { wildlife: { originSeq: 1, agents: [agent] }, covers };
    return pickAt(context(ahead(false), {}, more), 118, 100)?.wildlifeId;
  };
  expect([tapBeside(116), tapBeside(104)]).toEqual([undefined, "hare"]);
});

// The ray passes the flower's middle about 0.25 m aside at pixel 105, inside its 0.3 m, and about
// 0.65 m aside at 113. The tap is a finger's, so this also shows that plants get no leeway:
// otherwise the grass around a flower could not be walked on.
test("a flower before bare ground is scenery, but not the grass beside it, and hides no find behind it", () => {
  const plants = { originSeq: 1, bounds: [[-0.3, 0, -5.3, 0.3, 1, -4.7]] as const };
  const noThings = { plants, geometry: { revision: 1, ...STAMPS, volumes: [] } };
  const besideIt = (px: number) =>
    pickAt(context(ahead(false), {}, { ...noThings, byFinger: true }), px, 120);
  expect([besideIt(105)?.isScenery, besideIt(113)?.isScenery]).toEqual([true, undefined]);
  // The flower is struck first in both cases. Calling it with a volume also puts the node into the
  // state, and then the tree behind, from 5.5 m, is the answer instead of the scenery.
  const tapWith = (...volumes: EyeVolume[]) => {
    const state = { nodes: [{ ...node, ...at(0, -6) }] };
    const more = { plants, geometry: { revision: 1, ...STAMPS, volumes } };
    return pickAt(context(ahead(false), volumes.length ? state : {}, more), 100, 120);
  };
  expect(tapWith()).toMatchObject({ isScenery: true });
  expect(tapWith(box("node", "tree", 5.5))).toMatchObject({ nodeId: "tree" });
});

// The page takes the ground to be at 2 m, and the shell lies between 1.3 and 1.6 m. From 4 m up
// the ray meets the ground of the page at 8 m and the shell only at 9.8 m, 1.55 m high. A search
// that stopped at the page's ground would miss it.
test("a shell on a beach that is drawn lower than the page knows it is scenery", () => {
  const plants = { originSeq: 1, bounds: [[-0.2, 1.3, -10.2, 0.2, 1.6, -9.8]] as const };
  const more = { plants, geometry: { revision: 1, ...STAMPS, volumes: [] }, heightAt: () => 2 };
  const pose = { ...ahead(false), py: 4 };
  const tapAt = (px: number) => pickAt(context(pose, {}, more), px, 125)?.isScenery;
  expect([tapAt(100), tapAt(130)]).toEqual([true, undefined]);
});

// An animal can be named when looked at, but its id is not among those that `isAimed` accepts. The
// last two lines differ in `eyeLevel` alone: the same tree counts in first person and not in a
// pick from outside.
test("looking at the ground or at an animal is not aiming at something", () => {
  const agent = { id: "hare", kind: "hare", name: "Hare", bonded: false, x: 0, y: 0.75, z: -5 };
  const seen = pickAt(context(ahead(true), {}, { wildlife: { originSeq: 1, agents: [agent] } }), 100, 100)!;
  expect(seen).toMatchObject({ wildlifeId: "hare", wildlifeName: "Hare", eyeLevel: true });
  expect(isAimed(seen)).toBe(false);
  expect(isAimed({ wx: 0, wy: 0, nodeId: "tree", eyeLevel: true })).toBe(true);
  expect(isAimed({ wx: 0, wy: 0, nodeId: "tree" })).toBe(false);
});

// Pixel 87 is above the horizon, so the ray never reaches the water. The boat's berth is 8 m
// further off than the place where one boards, and it comes through the context and not through
// the state. Pixel 170 keeps the height and is far to the side of the name.
test("the name over the skiff's mast is tapped too, also against the sky", () => {
  const worldTargets = [{ id: "coastal-skiff", label: "Coastal skiff", ...at(0, -12) }];
  const skiffBerth = { ...at(0, -20), waterline: 0, yaw: 0 };
  const tapName = (px: number) =>
    pickAt(context(ahead(false), { worldTargets }, { skiffBerth }), px, 87)?.worldTarget;
  expect([tapName(100), tapName(170)]).toEqual(["coastal-skiff", undefined]);
});

// At the bush, 4.7 m away, the ray is about 1.1 m up and the bush 2 m high. Without it the same
// pixel reaches the boat.
test("a bush before the boat is no way aboard", () => {
  const worldTargets = [{ id: "coastal-skiff", label: "Coastal skiff", ...at(0, -12) }];
  const skiffBerth = { ...at(0, -12), waterline: -0.5, yaw: 0 };
  const bush = { originSeq: 1, bounds: [[-0.3, 0, -5.3, 0.3, 2, -4.7]] as const };
  const tapWith = (plants?: typeof bush) =>
    pickAt(context(ahead(false), { worldTargets }, { skiffBerth, plants }), 100, 110);
  expect(tapWith()).toMatchObject({ worldTarget: "coastal-skiff" });
  expect(tapWith(bush)).toMatchObject({ isScenery: true });
  // `toMatchObject` overlooks extra fields, so a pick that was scenery and a way aboard at once
  // would pass the line before. This one rules that out.
  expect(tapWith(bush)?.worldTarget).toBeUndefined();
});

// The isle's point is 1800 units or 112.5 m north. Pixel 98 looks slightly upward, so no water is
// met and the isle must be found without a place on the level. At pixel 30 the ray climbs over it,
// and at (10, 120) it comes down on open water.
test("from the boat an isle is met anywhere, also against the sky, and the way home by its words", () => {
  const isle = { id: "isle", x: 0, y: -1800 };
  const home = { id: "skiff-home", label: "Return to the home shore", x: 0, y: 0 };
  const passage = { targets: [isle, home], seatIds: [] };
  // With no water and no target, `pickInPassage` answers undefined, which the optional access
  // turns into the same undefined as water without a target.
  const tapFrom = (pose: CameraPose, px: number, py: number) =>
    pickAt(context(pose, { passage }), px, py)?.observatoryTarget;
  const low = { ...ahead(false), py: 8, pz: 60 };
  expect([tapFrom(low, 100, 98), tapFrom(low, 100, 30), tapFrom(low, 10, 120)]).toEqual([
    "isle",
    undefined,
    undefined,
  ]);
  // The dome, 18 m high, from the anchorage. Beside it is the sky.
  const moored = { ...ahead(false), py: 8, pz: -100 };
  expect([tapFrom(moored, 100, 76), tapFrom(moored, 125, 76)]).toEqual(["isle", undefined]);
  // The isle lies beside the eye: ahead is nothing but water.
  const aside = { ...ahead(false), py: 8, px: 23, pz: -145 };
  // Straight ahead the ray keeps 23 m east of the isle's middle, 3 m outside its radius of 20 m.
  // The other one leads still further east, and `meetsPart` refuses a circle whose middle is
  // behind the eye. The buoy is behind it too, so no sign is left to be tapped.
  expect([100, 170].map((px) => tapFrom(aside, px, 130))).toEqual([undefined, undefined]);
  // The words hang 0.6 m over the wake, which is 24 pixels here.
  const near = { ...ahead(false), py: 0.01, pz: 11.7 };
  // The scale gives the distance: 0.6 m on 24 pixels is 2.5 m. Pixel 73 is just above the foot of
  // the words and pixel 50 is 1.25 m up, over their top. The words are tried before the isle, so
  // they win where both lie on one pixel.
  expect([tapFrom(near, 100, 73), tapFrom(near, 100, 50)]).toEqual(["skiff-home", undefined]);
  // They go round with the stern.
  const westward = { ...near, bow: Math.PI / 2 };
  // The boat is turned a quarter, which carries the words to the right edge of the picture. The
  // pixel where they were before now means the isle in the distance, so the words must not leave
  // their old place behind.
  expect([tapFrom(westward, 179, 91), tapFrom(westward, 100, 73)]).toEqual(["skiff-home", "isle"]);
});

/**
 * A part that nobody has touched yet. Tests spread it and set just the fields that their case
 * needs.
 */
const lever = {
  operated: false,
  revision: 0,
  operator: null,
  leaseUntil: 0,
  holdAt: 0,
  latchUntil: 0,
  bypassAt: 0,
};
/**
 * The finale counts as operated here, so a test about an unfinished one puts the plain lever back.
 * There are no bays unless a test brings them.
 */
const encounter = {
  id: "e",
  contentVersion: 4,
  fixtureDigest: "",
  seed: 0,
  band: "solo",
  stage: 2,
  closed: false,
  bays: [],
  finale: { ...lever, operated: true },
  effect: { kind: "none", serial: 0, at: 0 },
};

// Both bays are unrevealed, so their machines show no name, and a name that is not drawn must not
// catch the tap on the diagram behind it.
test("from across the hall a star diagram is met, and no machine before it whose name is not shown", () => {
  const waiting = { ...lever, revealed: false, order: 0, ordered: false, fitted: false, carrier: null };
  const bay = { ...waiting, braces: [false, false] };
  const board = { id: "clue-0", label: "Water intake star diagram", action: "OBSERVE", x: 720, y: 784 };
  const observatory = {
    encounter: { ...encounter, bays: [bay, bay], finale: lever },
    targets: [board],
    activities: [],
    now: 0,
    reducedMotion: false,
  };
  const actors = [{ ...person, isSelf: true as const, x: 1024, y: 1136 }];
  // The camera looks down by 0.62 radians, about 36 degrees. The up vector is turned with the
  // view, since the two must stay at right angles for the pixel to fall where it is meant.
  const down = 0.62;
  const [sin, cos] = [Math.sin(down), Math.cos(down)];
  const afar = { ...above(0, 162.5, 24), fy: -sin, fz: -cos, uy: cos, uz: -sin, fov: 50, aspect: 16 / 9 };
  // The rectangle has to match the 16:9 aspect of the pose. The tapped pixel was taken for this
  // size and lens and means another place with any other.
  const screen = { left: 0, top: 0, width: 1280, height: 720 };
  const hall = context(afar, { observatory, actors }, { rectangle: screen });
  expect(pickAt(hall, 261, 103)).toMatchObject({ observatoryTarget: "clue-0" });
});

test("the words over a valve mean the valve, up to their last letter", () => {
  const valve = {
    id: "tide-lift:valve",
    label: "Lift valve of the terrace",
    action: "ROUTE",
    x: 1024,
    y: 1136,
  };
  const observatory = { encounter, targets: [valve], activities: [], now: 0, reducedMotion: false };
  const actors = [{ ...person, isSelf: true as const, x: 1030, y: 1136 }];
  const { x: px, z } = toObservatoryLocal(valve.x, valve.y);
  const before = { ...ahead(false), px, py: 153, pz: z + 5 };
  const rectangle = { left: 0, top: 0, width: 1000, height: 1000 };
  // Goes down a column from pixel 505 to 821 in steps of 4 and asks whether the valve is met
  // anywhere in it. So the test fixes how wide the words are and leaves open how high they hang.
  // At 5 m a pixel is a centimetre: 45 is within the words, 80 beyond them.
  const isMetBeside = (px: number) =>
    Array.from({ length: 80 }, (_, row) => 505 + 4 * row).some((clientY) => {
      const view = context(before, { observatory, actors }, { rectangle });
      return pickAt(view, 500 + px, clientY)?.observatoryTarget === valve.id;
    });
  expect([isMetBeside(0), isMetBeside(45), isMetBeside(80)]).toEqual([true, true, false]);
});

// The apparatus is met at 142 and its name at 124, which `isName` tells apart. Without a target
// the name still leads to the same id, then as a part and not as something to do. Fifteen or
// twenty pixels aside, neither counts.
test("the name over a part of the Observatory counts as that part", () => {
  const gale = { id: "relay-Gale", label: "Attune Gale apparatus", action: "RELAY", x: 1040, y: 1296 };
  const observatory = { encounter, activities: [], now: 0, reducedMotion: false };
  const before = { ...ahead(false), px: 1, py: 154, pz: 23 };
  const tapAt = (py: number, targets = [gale], px = 100) =>
    pickAt(context(before, { observatory: { ...observatory, targets } }), px, py);
  expect([tapAt(142), tapAt(124)].map((pick) => pick?.observatoryTarget)).toEqual([
    "relay-Gale",
    "relay-Gale",
  ]);
  expect(tapAt(124, [])).toMatchObject({ observatoryPart: "relay-Gale" });
  expect([tapAt(142), tapAt(124)].map((pick) => pick?.isName)).toEqual([undefined, true]);
  const beside = [tapAt(124, [], 115), tapAt(155, [], 115), tapAt(155, [gale], 120)];
  expect(beside.map((pick) => pick?.observatoryPart ?? pick?.observatoryTarget)).toEqual([
    undefined,
    undefined,
    undefined,
  ]);
  // The star instrument is large, and stands behind it.
  const instrument = {
    id: "instrument",
    label: "Central star instrument",
    action: "OPERATE",
    x: 1040,
    y: 1232,
  };
  // The instrument is 64 units further north and listed first. At each of the three heights the
  // apparatus before it has to win, so neither the size of the thing behind nor the order may
  // decide.
  const seen = [142, 155, 124].map((py) => tapAt(py, [instrument, gale])?.observatoryTarget);
  expect(seen, "the apparatus, its foot and its name").toEqual(["relay-Gale", "relay-Gale", "relay-Gale"]);
});

// The star is 2 m over the floor and seen from 4 m up, 6 m away. The ray through it drops 2 m in 6
// and so reaches the floor after 12 m, 6 m behind the switch. Going by the floor point alone would
// miss the switch.
test("the star over a switch counts as the switch, and the floor behind it is not meant", () => {
  const target = { id: "switch-0-2", label: "Star", action: "PRESS", x: 1040, y: 1296 };
  const observatory = { encounter, targets: [target], activities: [], now: 0, reducedMotion: false };
  const { x, z } = toObservatoryLocal(target.x, target.y);
  const before = { ...ahead(false), px: x, py: 154, pz: z + 6 };
  // Asks the projection for the pixel, so the test need not know it. The width and height given
  // here must be those of the rectangle below, otherwise the tap lands elsewhere.
  const at = projectPoint({ x, y: 152, z }, before, 1000, 1000)!;
  const rectangle = { left: 0, top: 0, width: 1000, height: 1000 };
  expect(pickAt(context(before, { observatory }, { rectangle }), at.x, at.y)?.observatoryTarget).toBe(
    target.id,
  );
});

// The tap is on the floor, 0.7 m east and 0.3 m south of a foot, about 0.76 m from its middle. The
// two places are 8 m apart, so neither can answer for the other, and the difference comes from
// which of them is next.
test("the golden ring around what is next counts as that, and the floor around the others does not", () => {
  const [next, other] = ["ratchet-0", "brace-0-0"].map((id, place) => {
    return { id, label: id, action: "RATCHET", x: 1040 + 128 * place, y: 1296 };
  });
  const bay = { ...lever, revealed: true, order: 3, ordered: true, fitted: false, carrier: null };
  const observatory = {
    encounter: { ...encounter, bays: [bay] },
    targets: [next, other],
    activities: [],
    now: 0,
    reducedMotion: false,
  } as never;
  const rectangle = { left: 0, top: 0, width: 1000, height: 1000 };
  // Puts the camera before the given target in the same way for both, so both are tapped at the
  // same pixel and just the target differs.
  const tapBefore = (target: typeof next) => {
    const { x, z } = toObservatoryLocal(target.x, target.y);
    const before = { ...ahead(false), px: x, py: 156, pz: z + 6 };
    const at = projectPoint({ x: x + 0.7, y: 150, z: z + 0.3 }, before, 1000, 1000)!;
    return pickAt(context(before, { observatory }, { rectangle }), at.x, at.y)?.observatoryTarget;
  };
  expect([next, other].map(tapBefore)).toEqual([next.id, undefined]);
});

// The bay is the same in all three cases except for who carries its coupling. The floor around the
// cradle counts while another player has it, and not while one's own player has it or nobody does.
// There are no targets, so the answer is a part.
test("the floor around a cradle means it also when a friend has just taken its coupling", () => {
  const running = { ...lever, operated: true, revealed: true, order: 3, ordered: true, fitted: false };
  const tapBeside = (carrier: string | null) => {
    const observatory = {
      encounter: { ...encounter, bays: [{ ...running, carrier }] },
      targets: [],
      activities: [],
      now: 0,
      reducedMotion: false,
    } as never;
    // The place is looked up from the fixture with the same seed and band that the encounter
    // carries. Written as plain numbers it would go wrong as soon as the layout changed.
    const { x, y } = cellCenter(
      observatoryFixture(encounter.seed, encounter.band).stations.find(({ id }) => id === "coupling-0")!.cell,
    );
    const foot = toObservatoryLocal(x, y);
    const before = { ...ahead(false), px: foot.x, py: 156, pz: foot.z + 6 };
    const at = projectPoint({ x: foot.x + 0.7, y: 150, z: foot.z + 0.3 }, before, 1000, 1000)!;
    const rectangle = { left: 0, top: 0, width: 1000, height: 1000 };
    return pickAt(context(before, { observatory, selfId: "ida" }, { rectangle }), at.x, at.y)
      ?.observatoryPart;
  };
  expect(["ben", "ida", null].map(tapBeside)).toEqual(["coupling-0", undefined, undefined]);
});

// The camera is straight above the creature, so the middle pixel means what is below it. A
// creature that is spotted answers with the guide target, which lies elsewhere; a rescued one has
// no target and answers with its mooring. Both ids contain the creature's index, 1.
test("whoever taps a lantern creature goes to where it is led on, and hears of one that is safe", () => {
  const guide = { id: "guide-1-0", label: "Tide Lantern current 1", action: "GUST_GUIDE", x: 976, y: 720 };
  const tapCreature = (state: string, [px, pz]: [number, number]) => {
    const creatures = [{ index: 1, socketId: "socket-2", state, checkpoint: 0 }];
    const reef = { ...encounter, kind: "LANTERN_SHOAL", creatures };
    const targets = state === "spotted" ? [guide] : [];
    const observatory = { encounter: reef, targets, activities: [], now: 0, reducedMotion: false };
    return pickAt(context(above(px, 170, pz), { observatory }), 100, 100);
  };
  expect(tapCreature("spotted", [-7, -27])).toMatchObject({ observatoryTarget: "guide-1-0" });
  expect(tapCreature("rescued", [5, -3])).toMatchObject({ observatoryPart: "mooring-1" });
});

// The middle of the picture is the flower's foot, 16 m below and 16 m ahead. A point 2.2 m aside
// counts at 3.5 m up, where the petals are, and not at 0.5 m, so the flower's reach widens with
// height. Unanchored, the same petal point gives nothing, although the crossings are grown in both
// cases.
test("the open Skyflower is met on its wide petals, and the lawn under them is lawn", () => {
  const tapBeside = (asideM: number, upM: number, bloomAnchored: boolean) => {
    const garden = { ...encounter, kind: "HANGING_GARDEN", closed: bloomAnchored, bloomAnchored };
    const crossings = [0, 1, 2].map((index) => ({ id: `crossing-${index}`, grown: true }));
    const observatory = {
      encounter: { ...garden, crossings },
      targets: [],
      activities: [],
      now: 0,
      reducedMotion: false,
    };
    const flower = { x: 29, z: -11 };
    const before = { ...above(flower.x, 166, flower.z + 16), fy: -Math.SQRT1_2, fz: -Math.SQRT1_2 };
    const pose = { ...before, uy: Math.SQRT1_2, uz: -Math.SQRT1_2 };
    const rectangle = { left: 0, top: 0, width: 1000, height: 1000 };
    const at = projectPoint({ x: flower.x + asideM, y: 150 + upM, z: flower.z }, pose, 1000, 1000)!;
    return pickAt(context(pose, { observatory }, { rectangle }), at.x, at.y)?.observatoryPart;
  };
  expect([tapBeside(0, 4, true), tapBeside(2.2, 3.5, true)]).toEqual(["bloom-anchor", "bloom-anchor"]);
  expect([tapBeside(2.2, 0.5, true), tapBeside(2.2, 3.5, false)]).toEqual([undefined, undefined]);
});

// The view is tilted by 45 degrees from 8 m over the floor. Pixel 500 meets the floor at the
// pool's middle, 540 about 1.2 m nearer to the eye and 800 about 6 m nearer. The near edge still
// means the pool but is marked like a name, which the middle is not.
test("a hiding place on the reef is met anywhere in its shallow pool, and the sand before it is sand", () => {
  const id = "socket-3";
  const target = { id, label: "", action: "FARBEAM_SOCKET", x: 1024, y: 1024 };
  const reef = { ...encounter, kind: "LANTERN_SHOAL", creatures: [] };
  const observatory = { encounter: reef, targets: [target], activities: [], now: 0, reducedMotion: false };
  const half = Math.SQRT1_2;
  const tilted = { ...above(0, 158, 8), fy: -half, fz: -half, uy: half, uz: -half };
  const rectangle = { left: 0, top: 0, width: 1000, height: 1000 };
  const seen = [500, 540, 800].map((py) => {
    const { observatoryTarget, isName } = pickAt(context(tilted, { observatory }, { rectangle }), 500, py)!;
    return [observatoryTarget, isName];
  });
  // A finger that is held on the pool walks.
  expect(seen, "its middle, its near edge, the sand before it").toEqual([
    [id, undefined],
    [id, true],
    [undefined, undefined],
  ]);
});

// The bench and its machine share one spot. Managing gives the building, and a plain tap gives the
// machine. A path has no volume here and is found by its ground alone, half a metre from its
// middle in both directions.
test("while managing buildings one finds the building itself, and paths from above", () => {
  const path = { ...bench, id: "path", templateId: "STONE_PATH", ...at(0, 0) };
  expect(tap({ structures: [path] }, 0.5, 0.5, true)).toMatchObject({ structureId: "path" });
  const volume: EyeVolume = { kind: "structure", id: "bench", bounds: [-1, 0, -1, 1, 1, 1] };
  const geometry = { revision: 1, ...STAMPS, volumes: [volume] };
  const state = {
    structures: [{ ...bench, ...at(0, 0) }],
    pavilionTargets: [{ id: "machine:bench:SAW", ...at(0, 0) }],
  };
  const press = (managing: boolean) => pickAt(context(overhead, state, { geometry }), 100, 100, managing);
  expect([press(true)?.structureId, press(false)?.worldTarget]).toEqual(["bench", "machine:bench:SAW"]);
});

// One building is made of two separate posts with a gap of 2 m. The press between them lands half
// a metre from the building's own point, yet holds nothing: while managing, nearness is not enough
// and a volume has to be struck.
test("a finger that is held on the ground behind a roof, or between posts, holds no building", () => {
  const volumes: EyeVolume[] = [
    { kind: "structure", id: "bench", bounds: [-2, 0, -2, -1, 3, -1] },
    { kind: "structure", id: "bench", bounds: [1, 0, -2, 2, 3, -1] },
  ];
  const state = { structures: [{ ...bench, ...at(0, -1) }] };
  const more = { geometry: { revision: 1, ...STAMPS, volumes } };
  // Pixel 85 is 1.5 m north on the ground. Towards 1.5 m east the ray passes the post's top, 3 m
  // up, at about (1.05, -1.05), just inside it.
  const press = (eastM: number) => pickAt(context(overhead, state, more), 100 + eastM * 10, 85, true);
  expect([press(1.5)?.structureId, press(0)?.structureId]).toEqual(["bench", undefined]);
});

// The wall ends at 3 m, so the taps are 0.6 m and 2 m beside it on the ground. The finger's leeway
// covers the first and not the second, and a mouse has none.
test.each([
  ["a finger just beside it", 3.6, { byFinger: true }, true],
  ["a finger further away", 5, { byFinger: true }, false],
  ["a mouse just beside it", 3.6, {}, false],
])("%s means a house or the ground", (_, eastM, by, isMeant) => {
  const house = { ...bench, id: "house", templateId: "CABIN", ...at(0, 0) };
  const volume: EyeVolume = { kind: "structure", id: "house", bounds: [-3, 0, -3, 3, 1, 3] };
  const geometry = { revision: 1, ...STAMPS, volumes: [volume] };
  const tapAt = (managing: boolean) =>
    pickAt(context(overhead, { structures: [house] }, { geometry, ...by }), 100 + eastM * 10, 100, managing);
  expect(tapAt(false)?.structureId).toBe(isMeant ? "house" : undefined);
  // Managing takes nothing from the leeway, even with a finger: a long press beside a house must
  // not pick it up.
  expect(tapAt(true)).not.toHaveProperty("structureId");
});

// Now a metre is 50 pixels. At 1.2 m the finger is 0.2 m beside the rock and means it. At 2 m it
// is a metre from the rock and 1.4 m from the friend, and their leeways must not meet in between,
// or nobody could walk through.
test("the ground between a rock and a friend is only ground", () => {
  const rock: EyeVolume = { kind: "node", id: "tree", bounds: [-1, 0, -1, 1, 1, 1] };
  const geometry = { revision: 1, ...STAMPS, volumes: [rock] };
  const state = { nodes: [{ ...node, ...at(0, 0) }], actors: [{ ...person, ...at(3.4, 0) }] };
  const rectangle = { left: 0, top: 0, width: 1000, height: 1000 };
  const tapAt = (eastM: number) => {
    const {
      wx: _x,
      wy: _y,
      ...found
    } = pickAt(context(overhead, state, { geometry, rectangle, byFinger: true }), 500 + eastM * 50, 500)!;
    return found;
  };
  expect(tapAt(1.2)).toMatchObject({ nodeId: "tree" });
  expect(tapAt(2)).toEqual({});
  expect(tapAt(3.4)).toEqual({ actorId: "friend" });
});

// The ray is about 1.1 m up where the friend stands, 6 m away. A wall at 8 m is behind them and
// changes nothing; one at 3 m hides them.
test("a friend is met before a wall and not through it, and a find under the finger before a friend beside it", () => {
  const actors = [{ ...person, ...at(0, -6) }];
  const find = { ...node, ...at(0.8, -3) };
  const tapAt = (clientX: number, ...volumes: EyeVolume[]) =>
    pickAt(
      context(ahead(false), { actors, nodes: [find] }, { geometry: { revision: 1, ...STAMPS, volumes } }),
      clientX,
      108,
    );
  expect(tapAt(100)).toMatchObject({ actorId: "friend" });
  expect(tapAt(100, box("structure", "wall", 8))).toMatchObject({ actorId: "friend" });
  expect(tapAt(100, box("structure", "wall", 3))).not.toHaveProperty("actorId");
  // This volume begins at 7 m, behind the friend. At pixel 116 the ray enters it about 1.1 m east,
  // while it passes the friend almost a metre aside. What is struck outranks somebody who is
  // merely near, even when they are closer to the eye.
  const shell: EyeVolume = { kind: "node", id: "tree", bounds: [0.4, 0, -7.5, 1.4, 2, -7] };
  expect(tapAt(116, shell)).toMatchObject({ nodeId: "tree" });
});

// The oak is across both rays at 4 m. One's own character, at 10 m, is drawn at pixel 100, and
// there the oak opens and must let the tap through. At 120 it is still drawn, and still catches.
test("what opens before one's own character catches nothing", () => {
  const actors = [{ ...person, id: "me", isSelf: true as const, ...at(0, -10) }];
  const geometry = { revision: 1, ...STAMPS, volumes: [box("blocker", "oak", 4)] };
  const tapAt = (clientX: number) => pickAt(context(ahead(false), { actors }, { geometry }), clientX, 104);
  expect(tapAt(100)).not.toHaveProperty("isScenery");
  expect(tapAt(120)).toMatchObject({ isScenery: true });
});

test("what opens before a new House catches nothing, and its door is met", () => {
  const geometry = {
    revision: 1,
    ...STAMPS,
    volumes: [box("node", "rock", 4), box("structure", "house", 12)],
  };
  const house = { id: "house", templateId: "CABIN", rotation: 0, complete: true, stage: 3, ...at(0, -12) };
  // The opening belongs to the camera pose, not to the world: the same rock and the same house
  // give nothing without it and the house with it. It is a metre before the house front and wide
  // enough to clear the middle.
  const opening = { x: 0, y: 1, z: -11, halfWidthM: 4 };
  const tap = (pose: CameraPose) =>
    pickAt(context(pose, { structures: [house] }, { geometry }), 100, 104)?.structureId;
  expect([tap(ahead(false)), tap({ ...ahead(false), opening })]).toEqual([undefined, "house"]);
  // This changes the geometry that `tap` reads, so it has to come after the two taps before it. A
  // rock marked whole stays drawn inside the opening and hides the door again.
  geometry.volumes[0].isWhole = true;
  expect(tap({ ...ahead(false), opening }), "a flower stays, and is met").toBeUndefined();
});

// The ray strikes the house in both cases and passes west of the tree. At 5 m a gap of 0.4 m is 8
// pixels and one of 0.1 m is 2, so the leeway of a finger beats a struck house only when the tree
// is almost touched.
test("a finger on a House goes in, also close beside a tree, and gathers where one sees the tree", () => {
  const house = { id: "house", templateId: "CABIN", rotation: 0, complete: true, stage: 3, ...at(0, -8) };
  const shell: EyeVolume = { kind: "structure", id: "house", bounds: [-2.5, 0, -10, 2.5, 3, -5.7] };
  const tapBesideTree = (asideM: number) => {
    const tree: EyeVolume = { kind: "node", id: "tree", bounds: [asideM, 0, -5.5, asideM + 0.6, 2, -5] };
    const geometry = { revision: 1, ...STAMPS, volumes: [shell, tree] };
    const state = { structures: [house], nodes: [{ ...node, ...at(asideM + 0.3, -5.2) }] };
    return pickAt(context(ahead(false), state, { geometry, byFinger: true }), 100, 108);
  };
  expect(tapBesideTree(0.4)).toMatchObject({ structureId: "house" });
  // The house was struck itself, so it must not be reported as something the finger merely came
  // near.
  expect(tapBesideTree(0.4)).not.toHaveProperty("isBeside");
  expect(tapBesideTree(0.1)).toMatchObject({ nodeId: "tree" });
});

// At 10 m a pixel is 10 cm. The first tap is 0.6 m aside and 2.1 m up, on the name. The second is
// a metre higher and the third 1.4 m aside, both off it. The house wall behind must not take the
// first one.
test("a name over a friend is the friend, also before a house", () => {
  const actors = [{ ...person, displayName: "Mirelle Sandhaven", ...at(0, -10) }];
  const geometry = { revision: 1, ...STAMPS, volumes: [box("structure", "house", 12)] };
  const tapAt = (clientX: number, clientY: number) =>
    pickAt(context(ahead(false), { actors }, { geometry }), clientX, clientY)?.actorId;
  expect([tapAt(106, 95), tapAt(106, 85), tapAt(114, 95)]).toEqual(["friend", undefined, undefined]);
});

// The two friends stand 20 cm apart in one line, so their names would cover each other. The nearer
// keeps its place at pixel 95 and the further one is met 3 pixels or about 30 cm above it. Picking
// has to use the same shift as the drawing.
test("a name that has moved up to make room for a nearer one is met where it is drawn", () => {
  const named = (id: string, south: number) => ({ ...person, id, displayName: "Mirelle", ...at(0, south) });
  const actors = [named("near", -10), named("far", -10.2)];
  const tapAt = (clientY: number) => pickAt(context(ahead(false), { actors }), 100, clientY)?.actorId;
  expect([tapAt(95), tapAt(92)]).toEqual(["near", "far"]);
});

test("the name over a dragon or over its tracks means them, as far off as it is shown", () => {
  // From 15 m south and 9 m up.
  const slant = { ...above(0, 9, 15), fy: -0.447, fz: -0.894, uy: 0.894, uz: -0.447 };
  const words = "Wet silt drag-marks and shed river scales, and whatever else lies there to be read";
  const dragon = { npcs: { label: words, altitudeM: 0 } };
  const tracks = { npcSpoor: { label: words } };
  const met = (things: object) => {
    // Each thing is an object with a single key, which is the name of the list in the state. This
    // lets one function test dragons and tracks, which report under different ids.
    const [[list, thing]] = Object.entries(things);
    const state = { [list]: [{ id: "siltcoil-tarn", ...at(0, 0), ...thing }] };
    // The column is 30 pixels aside, which is about 5 m at this distance. No body reaches that
    // far, only the long line of words, and the 60 rows spare the test from knowing its height.
    const column = Array.from({ length: 60 }, (_, row) => pickAt(context(slant, state), 130, 60 + row));
    return column.some((found) => (found?.npcId ?? found?.spoorId) === "siltcoil-tarn");
  };
  expect([met(dragon), met(tracks)]).toEqual([true, true]);
});

test.each([
  ["the post before a den", NIBBLER_HOLLOW.safe],
  ["a flag around it", NIBBLER_STAKES[11]],
])("%s is more than the ground behind it", (_, { x, y }) => {
  // Moves the origin 5 m south of the sign, so that it stands 5 m ahead of the camera. Pixel 115
  // passes it at about 0.85 m and meets the ground only behind it. Pixel 125 is 1.25 m aside, and
  // without an encounter there is no sign at all.
  const origin = { wx: x, wy: y + 5 * 16 };
  const tap = (clientX: number, coastalEncounter: WorldRenderState["coastalEncounter"]) =>
    pickAt(context(ahead(false), { coastalEncounter }, { origin }), clientX, 115)?.isDenSign;
  const den = { creature: null };
  expect([tap(100, den), tap(125, den), tap(100, null)]).toEqual([true, undefined, undefined]);
});

const wide = { ...person, displayName: "Mirelle Sandhaven of the Long Shore" };

// Pixel 112 is 1.2 m aside at the friend's distance, so the words are hit and not the body. A
// house at 5 m hides the friend but not the name, which is why its tap still means them.
test.each([
  ["a house behind them", 12, { kind: "structure", id: "bench" }],
  ["a house that hides them", 5, { kind: "structure", id: "bench" }],
  ["a tree behind them", 12, { kind: "node", id: "tree" }],
])("a friend's name means the friend, also before %s", (_, awayM, thing) => {
  // Only the thing of the row gets a volume, although the state contains both the bench and the
  // tree.
  const volume: EyeVolume = { ...thing, bounds: [-4, 0, -awayM - 4, 4, 4, -awayM] };
  const geometry = { revision: 1, ...STAMPS, volumes: [volume] };
  const state = {
    actors: [{ ...wide, ...at(0, -10) }],
    structures: [{ ...bench, ...at(0, -awayM) }],
    nodes: [{ ...node, ...at(0, -awayM) }],
  };
  const tapAt = (clientY: number) => pickAt(context(ahead(false), state, { geometry }), 112, clientY);
  expect(tapAt(95)).toMatchObject({ actorId: "friend" });
  expect(tapAt(85), "above the letters").not.toHaveProperty("actorId");
});

// The bottom is at -9 m, yet the name is met about 1.4 m above zero. It must follow the swimmer at
// the surface; measured from the bottom it would be far below the picture's middle.
test("the name over a friend who swims in deep water means the friend", () => {
  const actors = [{ ...wide, ...at(0, -10) }];
  const sea = context(ahead(false), { actors }, { heightAt: () => -9 });
  expect(pickAt(sea, 112, 102)).toMatchObject({ actorId: "friend" });
});

// The camera is 10 m over the house floor, so the places are metres at 10 pixels each. The bed's
// spot is tapped again one floor up and must then be plain floor. Pieces without a use still
// answer, as scenery with a name, so that they can be told from bare floor.
test.each([
  ["the door", 0, 4.3, 0, "CABIN", { cabinTarget: "door" }],
  ["nothing in the dark before it", 0, 6, 0, "CABIN", { isOutside: true }],
  ["the bed", -3.6, -3.5, 0, "CABIN", { cabinTarget: "bed" }],
  ["the fireplace, where nothing is to do", 0.3, -4, 0, "CABIN", { isScenery: true, idlePiece: "hearth" }],
  ["the side table, where nobody sits", 0.35, -0.35, 0, "CABIN", { isScenery: true, idlePiece: "sideTable" }],
  ["nothing of a cabin upstairs", -3.6, -3.5, 1, "CABIN", {}],
  ["the loom", 2.5, -1.6, 0, "WORKSHOP", { machineId: "MACHINE_LOOM" }],
])("a house has %s where it stands", (_, eastM, southM, interiorFloor, interiorKind, expected) => {
  const inside = context(above(0, 60, 0), { inCabin: true, interiorFloor, interiorKind });
  const { wx: _x, wy: _y, ...found } = pickAt(inside, 100 + eastM * 10, 100 + southM * 10)!;
  expect(found).toEqual(expected);
});

test("a window of a house is only a window, and the cupboard before the wall is used", () => {
  const eye = { x: 0, y: 60, z: 8 };
  // Aims from a fixed eye at a point in the room, with the house floor at 50. The direction is
  // divided by its length, since distances along a ray come out in metres only for a unit vector.
  const meant = (x: number, heightM: number, z: number) => {
    const [east, down, south] = [x - eye.x, 50 + heightM - eye.y, z - eye.z];
    const length = Math.hypot(east, down, south);
    const ray = { origin: eye, direction: { x: east / length, y: down / length, z: south / length } };
    const inside = context(above(0, 60, 0), { inCabin: true });
    // The pixel is far outside the picture on purpose: nothing that is matched by its projected
    // place can be met, so the ray alone decides.
    const found = pickInHouse(inside, { clientX: -500, clientY: -500, ray, reach: 100 });
    return found?.isOutside ? "nothing" : (found?.idlePiece ?? found?.cabinTarget);
  };
  expect([
    meant(-3.2, 1.8, -4.5),
    meant(3.2, 1.8, -4.5),
    meant(5, 1.8, -1.6),
    meant(-1.6, 2.7, -4.5),
  ]).toEqual(["window", "window", "window", "nothing"]);
  expect([meant(-3.75, 2, 1.9), meant(-3.15, 1.2, -3.7), meant(3, 0.9, -3)]).toEqual([
    "cabinet",
    "bed",
    "table",
  ]);
});

// The rows come in pairs: one spot on the floor means the apparatus while it is next and the
// furniture around it otherwise. The ring counts out to about 0.9 m from the middle, but 0.6 m
// towards the bed the bed itself is struck first.
test.each([
  ["the relay's foot", "relay", 0, 0, "tutorial-relay", "tutorial-relay"],
  ["the ring around it", "relay", 0.2, -0.9, "tutorial-relay", "tutorial-relay"],
  ["the bed beside it", "relay", -0.6, 0, "tutorial-relay", "bed"],
  ["the floor there while the pedestal comes next", "relay", 0, 0, "install-compass", "bed"],
  ["the pedestal's foot", "pedestal", -0.4, 0.2, "install-compass", "install-compass"],
  ["the floor there while the relay comes next", "pedestal", -0.4, 0.2, "tutorial-relay", "cabinet"],
] as const)("%s means what one sees there", (_, place, eastM, southM, id, expected) => {
  const { x, z } = toHouseMetres(FIRST_APPARATUS[place].x, FIRST_APPARATUS[place].y);
  const eye = { x: 0, y: HOUSE_FLOOR_M + 6, z: 10 };
  const [east, south] = [x + eastM - eye.x, z + southM - eye.z];
  const length = Math.hypot(east, 6, south);
  const ray = { origin: eye, direction: { x: east / length, y: -6 / length, z: south / length } };
  // The target stands at the pedestal for the compass and at the relay otherwise, independent of
  // where the row taps. That is how a row can tap one place while the other is next.
  const next = { id, ...FIRST_APPARATUS[id === "install-compass" ? "pedestal" : "relay"] };
  const inside = context(above(0, 60, 0), { inCabin: true, interiorTargets: [next] });
  const found = pickInHouse(inside, { clientX: -500, clientY: -500, ray, reach: 100 });
  expect(found?.interiorTarget ?? found?.cabinTarget).toBe(expected);
});

// The friend's coordinates are the same in all three taps. Sitting, they are met about 2.7 m away
// from them, on the chair where they are drawn. The bed shows that a friend in the middle does not
// take taps across the room.
test("a friend in a house is met before the furniture, standing or on their chair", () => {
  const tapFriend = (eastM: number, southM: number, more: object) => {
    const friend = { ...person, inCabin: true, ...more, x: 128, y: 96 };
    const inside = context(above(0, 60, 0), { inCabin: true, actors: [friend] });
    return pickAt(inside, 100 + eastM * 10, 100 + southM * 10);
  };
  expect(tapFriend(0, 0, {})).toMatchObject({ actorId: "friend" });
  expect(tapFriend(2.6, -0.6, { pose: "sit" })).toMatchObject({ actorId: "friend" });
  expect(tapFriend(-3.6, -3.5, {})).toMatchObject({ cabinTarget: "bed" });
});

// The eye is 5 m away, so a pixel is a centimetre, and pixel 540 is 2.1 m over the floor, at the
// height of the name. The tap 0.6 m aside is still on it, the one 2 m aside is not.
test("in a house a friend's name means the friend up to its last letter, and not the bed behind it", () => {
  const { displayName } = wide;
  const tapName = (clientX: number) => {
    const friend = { ...person, displayName, inCabin: true, ...FIRST_APPARATUS.relay };
    const { x: px, z } = toHouseMetres(friend.x, friend.y);
    const before = { ...ahead(false), px, py: 52.5, pz: z + 5 };
    const rectangle = { left: 0, top: 0, width: 1000, height: 1000 };
    return pickAt(context(before, { inCabin: true, actors: [friend] }, { rectangle }), clientX, 540)?.actorId;
  };
  expect([tapName(500), tapName(560), tapName(700)]).toEqual(["friend", "friend", undefined]);
});

// At 2.3 m the ray has dropped to about 1.1 m and would reach the floor only 5.7 m behind the
// thing. Once the compass is placed it is met on the pedestal as an idle piece, and its first
// place must then be empty.
test("the top of the compass is tapped, and not the furniture behind it", () => {
  const { compass, pedestal, relay } = FIRST_APPARATUS;
  const tapTop = (place: typeof compass, state: Partial<WorldRenderState>) => {
    const { x: px, z } = toHouseMetres(place.x, place.y);
    const before = { ...ahead(false), px, py: 51.6, pz: z + 2.3 };
    return pickAt(context(before, { inCabin: true, ...state }), 100, 120);
  };
  const waiting = { interiorTargets: [{ id: "tutorial-compass", ...compass }] };
  expect(tapTop(compass, waiting)).toMatchObject({ interiorTarget: "tutorial-compass" });
  expect(tapTop(pedestal, { interiorCompass: true })).toMatchObject({ idlePiece: "compass" });
  expect(tapTop(relay, { interiorCompass: true })).toMatchObject({ idlePiece: "relay" });
  expect(tapTop(compass, { interiorCompass: true })).not.toHaveProperty("isScenery");
});

test("the arrow over what comes next in a house and the name before it mean that thing", () => {
  const relay = { id: "tutorial-relay", label: "Coastal relay", ...FIRST_APPARATUS.relay };
  const { x: px, z } = toHouseMetres(relay.x, relay.y);
  // Height and distance are those of the eye. From 2.2 m up and 1 m away the tap is 1.9 m over the
  // floor, on the arrow. From 4 m away, pixel 152 meets the floor almost a metre before the relay,
  // where the name lies.
  const tap = (heightM: number, awayM: number, clientX: number, clientY: number, covers: Cover[] = []) => {
    const before = { ...ahead(false), px, py: 50 + heightM, pz: z + awayM };
    const inside = context(before, { inCabin: true, interiorTargets: [relay] }, { covers });
    return pickAt(inside, clientX, clientY)?.interiorTarget;
  };
  expect(tap(2.2, 1, 100, 130)).toBe("tutorial-relay");
  expect([tap(1.6, 4, 105, 152), tap(1.6, 4, 120, 152)]).toEqual(["tutorial-relay", undefined]);
  // The card covers the left of the name up to pixel 104. The name gives way to the right, so
  // pixel 112 is on it, and picking has to know the covers to follow.
  const card = { left: 0, right: 104, top: 120, bottom: 200 };
  expect(tap(1.6, 4, 112, 152, [card]), "a card has moved the name aside").toBe("tutorial-relay");
});

/**
 * A cell is 32 units or 2 m wide, so the player at (80, 80) stands in the middle of cell (2, 2),
 * which is also the seal's. Other labyrinth tests move the player or empty the lists that would
 * get in their way.
 */
const maze: MazeRenderRecord = {
  runId: "run",
  entranceId: "cove-north-ridge",
  fogRev: 1,
  width: 5,
  height: 5,
  x: 80,
  y: 80,
  cellMask: "",
  seals: [{ sealId: "SUN", gx: 2, gy: 2, pulled: false }],
  vault: { gx: 0, gy: 0, unlocked: false, claimed: false },
  sluicesOpened: [],
  unopened: [],
  seamOpened: false,
  chalkMarks: [],
  entranceCell: { gx: 0, gy: 0 },
  critters: [{ id: "nibbler", x: 80, y: 80 }],
};

// The seal is right under the finger in both rows. A creature half a metre away is preferred to
// it, and one a metre away is not.
test.each([
  [5, { hostileId: "nibbler" }],
  [10, { mazeTarget: "maze-seal:SUN" }],
])("a creature %d pixels from the finger and a seal under it: %j", (pixels, expected) => {
  const body = { id: "nibbler", x: pixels / 10, y: 100, z: 0 };
  // The scope is the id of the run, and the body has the id of the creature in the record, so that
  // the drawn position can be matched to it.
  const hostiles = { scope: "run", originSeq: 1, bodies: [body] };
  expect(pickAt(context(above(0, 110, 0), { tunnelMaze: maze }, { hostiles }), 100, 100)).toMatchObject(
    expected,
  );
});

// The ray drops 2 m in 8, so it is a metre up at the seal and meets the floor 4 m behind it. The
// floor point alone would lead past the lever.
test("a tap on the knob of a seal's lever means the seal, and not the floor far behind it", () => {
  const cave = { ...maze, critters: [] };
  const eye = { x: 0, y: MAZE_FLOOR_M + 3, z: 8 };
  const length = Math.hypot(2, 8);
  const ray = { origin: eye, direction: { x: 0, y: -2 / length, z: -8 / length } };
  const pointer = { clientX: 0, clientY: 0, ray, reach: 100 };
  expect(pickInMaze(context(ahead(false)), cave, pointer)?.mazeTarget).toBe("maze-seal:SUN");
});

const ladder = { entranceCell: { gx: 2, gy: 2 } };
const openVault = { vault: { gx: 2, gy: 2, unlocked: true, claimed: false } };
// The second and third numbers are the height and the depth of the point aimed at. The floor 9 m
// behind or 2 m before the ladder must not lead out. With the player at y 48, one cell north, the
// ladder stands between them and the eye, and a rung that is not drawn must not be met.
test.each([
  ["a ladder's top rung", ladder, 2.2, -0.75, "maze-exit"],
  ["what lies far behind a ladder", ladder, 0, -9, undefined],
  ["the floor beside the light of the way out", ladder, 0, 2, undefined],
  ["a rung that would hide the player, and is not drawn", { ...ladder, y: 48 }, 1.8, -0.75, undefined],
  ["the light over the open vault", openVault, 5, 0, "maze-vault"],
])("a tap in a labyrinth on %s", (_, thing, heightM, z, expected) => {
  const entrance = { ...maze, seals: [], critters: [], ...thing };
  const eye = { x: 0, y: MAZE_FLOOR_M + 8, z: 8 };
  const [down, north] = [heightM - 8, z - 8];
  const length = Math.hypot(down, north);
  const ray = { origin: eye, direction: { x: 0, y: down / length, z: north / length } };
  const pointer = { clientX: 0, clientY: 0, ray, reach: 100 };
  expect(pickInMaze(context(ahead(false)), entrance, pointer)?.mazeTarget).toBe(expected);
});

// In the first row the wheel is struck, and the pick reports the sluice's own place although a
// seal lies in the next cell. In the second the ray misses the wheel and meets the floor about
// 0.86 m behind the middle: 80 - 13.8 gives 66. It still means the sluice, but keeps the tapped
// place.
test.each([
  ["the wheel of a sluice before a seal", 13, { wx: 80, wy: 80, thing: "maze-sluice:0" }],
  ["the floor behind it", 0, { wx: 80, wy: 66, thing: "maze-sluice:0" }],
])("a tap in a labyrinth on %s", (_, east, expected) => {
  const cells: number[] = Array(25).fill(MAZE_TILE.CORRIDOR);
  // Cells run row by row, five to a row, so index 12 is column 2 in row 2. It must be the cell
  // that holds (80, 80), where the unopened sluice is listed. The visited fog makes the whole grid
  // known.
  cells[12] = MAZE_TILE.SLUICE_GATE;
  const cellMask = encodeCellMask({ cells }, new Uint8Array(25).fill(MAZE_FOG.VISITED));
  const seals = east > 0 ? [{ sealId: "SUN", gx: 2, gy: 1, pulled: false }] : [];
  const passage = {
    ...maze,
    y: 144,
    seals,
    critters: [],
    cellMask,
    unopened: [{ id: "maze-sluice:0", x: 80, y: 80 }],
  };
  const eye = { x: east / 16, y: MAZE_FLOOR_M + 8, z: 8 };
  const [down, north] = [1.05 - 8, 0.3 - 8];
  const length = Math.hypot(down, north);
  const ray = { origin: eye, direction: { x: 0, y: down / length, z: north / length } };
  const pick = pickInMaze(context(ahead(false)), passage, { clientX: 0, clientY: 0, ray, reach: 100 });
  const { wx, wy, mazeTarget: thing } = pick!;
  expect({ wx: Math.round(wx), wy: Math.round(wy), thing }).toEqual(expected);
});

// Over the lid the ray would go on to the floor 3 m behind, at the far edge of the rock, and send
// the player there. The coffer's own place is reported instead. The second aim is below the floor:
// the ray meets it 1.35 m before the coffer, 80 + 21.6 or about 102, and that place stays as it
// is.
test.each([
  ["the lid of an open coffer", 0.9, { wx: 80, wy: 80 }],
  ["the floor before it", -1.6, { wx: 80, wy: 102 }],
])("a tap on %s means no tunnel behind the rock", (_, heightM, expected) => {
  const cells: number[] = Array(25).fill(MAZE_TILE.CORRIDOR);
  cells[12] = MAZE_TILE.DECOY_CACHE;
  // Index 7 is the cell just north of the coffer, so there is rock between it and the tunnel that
  // the ray would reach.
  cells[7] = MAZE_TILE.SOLID_WALL;
  const cellMask = encodeCellMask({ cells }, new Uint8Array(25).fill(MAZE_FOG.VISITED));
  const tunnel = { ...maze, seals: [], critters: [], cellMask };
  const eye = { x: 0, y: MAZE_FLOOR_M + 3, z: 5 };
  const [down, north] = [heightM - 3, -0.6 - 5];
  const length = Math.hypot(down, north);
  const ray = { origin: eye, direction: { x: 0, y: down / length, z: north / length } };
  const { wx, wy } = pickInMaze(context(ahead(false)), tunnel, { clientX: 0, clientY: 0, ray, reach: 100 })!;
  expect({ wx: Math.round(wx), wy: Math.round(wy) }).toEqual(expected);
});

// The tap is above the horizon and about 2.3 m up at the post, on its name. The wall is 3 m high
// and the ray passes it at about 2 m, so with the wall there the building is meant and not the
// name behind it.
test("a thing is met by its name, but not through a building, which hides the name", () => {
  const post = { id: "chart-post:craft", label: "Survey", action: "SURVEY", ...at(0, -12) };
  const wall: EyeVolume = { kind: "structure", id: "forge", bounds: [-3, 0, -8, 3, 3, -6] };
  const tap = (volumes: EyeVolume[]) =>
    pickAt(
      context(
        ahead(false),
        {
          worldTargets: [post],
          structures: [{ id: "forge", templateId: "BLACKSMITH", ...at(0, -7) }],
        } as never,
        { geometry: { revision: 1, ...STAMPS, volumes } },
      ),
      100,
      94,
    );
  expect(tap([])).toMatchObject({ worldTarget: post.id });
  expect(tap([wall])).toMatchObject({ structureId: "forge" });
});

test("names hang over heads, and arrows point at those behind", () => {
  const view = context(ahead(false), { actors: [{ ...person, ...at(0, -10) }] });
  // The height given is that of the eye, so the anchor falls exactly on the horizon. An id that no
  // actor has is left out of the result, not returned as hidden.
  const anchor = actorAnchors(view, ["friend", "nobody"], 200, 200, 1.6);
  expect([...anchor]).toEqual([
    ["friend", { x: 100, y: 100, depth: 10, isSelf: false, inWing: false, visible: true }],
  ]);
  // The point is 5 m to the right and 10 m behind. Dividing by the negative depth would put it at
  // 50, on the wrong side; it stays at 150, so an arrow points to the right. The negative depth
  // tells that it is behind.
  const behind = worldPointsOnScreen(view, [{ id: "far", ...at(5, 10) }], 200, 200).get("far");
  expect(behind).toMatchObject({ x: 150, depth: -10, rx: 5, inView: false });
});

test("the name of a workshop means its machine, also where only its wall is in the picture", () => {
  const sawmill = (eastM: number) => ({
    structures: [{ ...bench, name: "Sawmill", ...at(eastM, -10) }],
    pavilionTargets: [{ id: "machine:bench:SAW", ...at(eastM, -10) }],
  });
  // The finger is 9.7 m to the side at the distance of the workshop. A middle at 11 m would be
  // drawn at pixel 210, outside the picture, and is still met by its name. At 12 m it is 23 pixels
  // from the finger, and nothing is meant.
  const named = (eastM: number, x: number) =>
    pickAt(context(ahead(false), sawmill(eastM)), x, 87)?.worldTarget;
  expect([named(0, 100), named(11, 197), named(12, 197)]).toEqual([
    "machine:bench:SAW",
    "machine:bench:SAW",
    undefined,
  ]);
});
