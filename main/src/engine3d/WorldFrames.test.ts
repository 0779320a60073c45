/*
 * Checks how scene states become frames, with the test itself playing the renderer: nothing is
 * drawn, and acknowledgements are written into the bridge by hand. Each test builds its own bridge
 * and WorldFrames, and most go through `open` first, since outdoors no frame comes until ground is
 * taken. After that, a frame's content depends on what changed and on which revisions the bridge
 * says were seen, so the order of calls within a test matters. A few tests ask `structuresInSight`
 * directly, which needs neither ground nor bridge.
 */
import { DRIFTLINE_COVE } from "@brindova/content/open-land";
import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { encodeCellMask } from "@brindova/content/tunnel-maze/codec";
import { expect, test } from "vitest";
import { FollowCamera } from "./followCamera";
import type { SceneFrame } from "./frameTypes";
import { createGodotBridge } from "./mailbox";
import { OutdoorWindow } from "./OutdoorWindow";
import type { MazeRenderRecord, StructureRenderRecord, WorldRenderState } from "./renderState";
import { structuresInSight } from "./sceneFrame/FrameLists";
import { OutdoorTerrainClient } from "./terrainClient";
import { WorldFrames } from "./WorldFrames";

const { x, y } = DRIFTLINE_COVE;
const PLAIN = { facing: "south", moving: false, interacting: false } as const;
/**
 * `isSelf` is what makes this the followed actor outdoors; no `selfId` is set in the states below.
 */
const me = { id: "me", isSelf: true, x, y, ...PLAIN };
/**
 * The state that `next` starts from. Camera, player, bench and node share one point, so distance
 * hides none of them unless a test moves something.
 */
const outdoors: WorldRenderState = {
  cameraWX: x,
  cameraWY: y,
  zoom: 1,
  inCabin: false,
  actors: [me],
  nodes: [],
  structures: [],
  loot: [],
};
const VIEW = { clientWidth: 1280, clientHeight: 720 };
const bench: StructureRenderRecord = {
  id: "bench",
  templateId: "BENCH",
  x,
  y,
  rotation: 0,
  complete: true,
  stage: 3,
};
const node = { id: "node", x, y, resource: "Vurozore", variant: 0 };

/**
 * The client's factory throws, so ground has to come about without a worker; one call of `next` is
 * enough to have it offered.
 */
function setUp() {
  const bridge = createGodotBridge();
  const client = new OutdoorTerrainClient(() => {
    throw new Error("no workers here");
  });
  const frames = new WorldFrames(
    bridge,
    new FollowCamera(),
    { perspective: "third-person" },
    new OutdoorWindow(client),
  );
  const next = (changes: Partial<WorldRenderState> = {}) =>
    frames.next({ ...outdoors, ...changes }, 0.02, VIEW);
  // Plays the renderer saying that it holds the offered ground. It needs an earlier `next`, for
  // without an offer there is no id to read.
  const take = () => {
    bridge.terrainReady = bridge.terrainOffer!.id;
  };
  /** Brings the first ground on the screen and acknowledges all. */
  const open = () => {
    // Yields no frame, but leaves the offer that `take` answers.
    next();
    take();
    const first = next()!;
    // Only now, because adopting the ground in the call before raised `terrainSeq`; copied any
    // earlier, the number would be out of date and all later frames would be held back.
    bridge.terrainApplied = bridge.terrainSeq;
    bridge.structuresAck = first.structuresRevision!;
    bridge.eyeGeometryAck = first.eyeGeometryRevision;
    return first;
  };
  return { bridge, frames, next, take, open };
}

/**
 * Names the lists that a frame carries. An empty list counts as told, since it tells the renderer
 * to clear; one that is undefined or null does not.
 */
const told = (frame: SceneFrame | undefined) =>
  ["nodes", "structures", "loot", "critters", "features", "maze"].filter(
    (list) => frame && list in frame && frame[list as "nodes"],
  );

test("outdoors no frame goes out before there is ground, then one, then none until it is shown", () => {
  const { bridge, frames, next, take } = setUp();
  expect([next(), next()]).toEqual([undefined, undefined]);
  expect(frames.shownState).toBeNull();
  take();
  expect(next()).toMatchObject({ originSeq: 1, followActor: "me" });
  // The ground went out with the frame before and is not yet applied, so `next` returns at its
  // first check, having already reset `shownState`.
  expect(next()).toBeUndefined();
  expect(frames.shownState).toBeNull();
  bridge.terrainApplied = bridge.terrainSeq;
  expect(next()).toMatchObject({ originSeq: 1 });
  expect(frames.shownState).not.toBeNull();
});

test("a list is told when it changes, and all of them until the renderer has seen them", () => {
  const { bridge, next, open } = setUp();
  expect(told(open())).toEqual(["nodes", "structures", "loot", "critters", "features"]);
  expect(told(next())).toEqual([]);
  const changed = next({ structures: [bench] })!;
  expect(changed.structuresRevision).toBe(2);
  expect(changed.structures![0]).toMatchObject({ id: "bench", tier: 1 });
  // The bench also changes what can be aimed at, so the geometry revision rises past its
  // acknowledgement and the unchanged nodes, loot and features are sent along.
  expect(told(changed)).toEqual(["nodes", "structures", "loot", "features"]);
  bridge.eyeGeometryAck = changed.eyeGeometryRevision;
  // Geometry is now acknowledged, but `structuresAck` still holds the earlier revision, so the
  // buildings alone are repeated.
  expect(told(next({ structures: [bench] }))).toEqual(["structures"]);
  bridge.structuresAck = 2;
  expect(told(next({ structures: [bench] }))).toEqual([]);
});

test("what the renderer drew counts until the scene is another, also while new things come near", () => {
  const { frames, next, open } = setUp();
  const { sceneSeq, originSeq, eyeGeometryRevision } = open();
  expect(next({ structures: [bench] })!.eyeGeometryRevision).toBeGreaterThan(eyeGeometryRevision);
  expect(frames.isInScene({ sceneSeq, originSeq })).toBe(true);
  // The scene key turns from world to interior, which raises `sceneSeq`; the bench before it
  // touched neither number.
  next({ inCabin: true });
  expect(frames.isInScene({ sceneSeq, originSeq })).toBe(false);
});

test("a record that a scene changes in place is noticed", () => {
  const { next, open } = setUp();
  open();
  const plot = { ...bench, cropStage: "sprout" };
  next({ structures: [plot] });
  const before = next({ structures: [plot] })!.structuresRevision!;
  // The same object goes in again, so comparing references would miss this; the record's content
  // has to be compared.
  plot.cropStage = "ripe";
  expect(next({ structures: [plot] })!.structuresRevision).toBe(before + 1);
});

test("houses need no ground; going in empties the scenery, and coming out brings it back", () => {
  const { next, open } = setUp();
  open();
  const inside = next({
    inCabin: true,
    cameraWX: 128,
    cameraWY: 96,
    actors: [{ ...me, x: 128, y: 96, inCabin: true }],
  })!;
  expect(inside).toMatchObject({
    inCabin: true,
    features: [],
    followActor: "",
    camX: 0,
    camZ: 0,
    eyeGeometryRevision: 0,
  });
  expect(inside.actors[0]).toMatchObject({ x: 0, y: 0.05, z: 0, pose: "idle" });
  // The emptying was told once; indoors the geometry revision is 0, so nothing counts as unseen
  // and nothing is repeated.
  expect(next({ inCabin: true })).not.toHaveProperty("features");
  expect(next()!.features!.length).toBeGreaterThan(0);
});

test("of too many trees those that are near are drawn, in their order", () => {
  const { next, open } = setUp();
  open();
  const nodes = Array.from({ length: 70 }, (_, index) => ({
    ...node,
    id: `${index}`,
    x: node.x + 16 * index,
  }));
  // The camera stands at 1120 units from the first tree. Trees 6 to 69 are 1024 down to 16 units
  // away, and 0 to 5 are farther, so the last 64 remain.
  const shown = next({ nodes, cameraWX: node.x + 16 * 70 })!.nodes!;
  expect(shown.map(({ id }) => id)).toEqual(nodes.slice(-64).map(({ id }) => id));
});

test("the mouth of a sea-cave is among the buildings as far as it is seen", () => {
  const cave = SEA_CAVE_ENTRANCES[0];
  const idsFrom = (away: number) =>
    structuresInSight({ ...outdoors, cameraWX: cave.x - away, cameraWY: cave.y }).map(({ id }) => id);
  // The limit is inclusive: 2600 units is still in sight, 2601 is not.
  expect(idsFrom(2600)).toContain(`sea-cave:${cave.id}`);
  expect(idsFrom(2601)).not.toContain(`sea-cave:${cave.id}`);
});

test("of too many buildings the nearest are drawn, in their order, and the caves beside them", () => {
  const { x, y } = SEA_CAVE_ENTRANCES[0];
  const fence = (_: unknown, index: number) => ({ ...bench, id: `${index}`, x: x - 40 * index, y });
  const structures = Array.from({ length: 200 }, fence);
  // The camera is at fence 199, 7960 units from the cave, so all 88 places go to fences 112 to
  // 199.
  const ids = structuresInSight({ ...outdoors, structures, cameraWX: x - 199 * 40, cameraWY: y });
  expect(ids.map(({ id }) => id)).toEqual(structures.slice(-88).map(({ id }) => id));
  const beside = structuresInSight({ ...outdoors, structures, cameraWX: x, cameraWY: y });
  const caves = beside.filter(({ templateId }) => templateId === "SEA_CAVE");
  expect(caves.length).toBeGreaterThan(0);
  // Caves count towards the 88 and come last: with one cave in sight, 87 fences would be left.
  expect(beside.slice(0, -caves.length)).toEqual(structures.slice(0, 88 - caves.length));
});

test("a node of a source that nobody knows is left out", () => {
  const { next, open } = setUp();
  open();
  const frame = next({ nodes: [{ ...node, sourceId: "from-tomorrow" }, node] })!;
  expect(frame.nodes).toMatchObject([{ id: "node", sourceName: expect.any(String), harvestable: true }]);
});

const maze: MazeRenderRecord = {
  runId: "run",
  entranceId: "cove-north-ridge",
  fogRev: 1,
  width: 3,
  height: 3,
  x: 48,
  y: 48,
  cellMask: encodeCellMask({ cells: [0, 0, 0, 0, 1, 7, 0, 0, 0] }, [0, 1, 1, 1, 3, 2, 1, 1, 1]),
  seals: [],
  vault: { gx: 0, gy: 0, unlocked: false, claimed: false },
  sluicesOpened: [],
  unopened: [],
  seamOpened: false,
  chalkMarks: [],
  entranceCell: { gx: 1, gy: 1 },
  critters: [],
};

test("a labyrinth is told until it is acknowledged, and again to somebody who comes back", () => {
  const { bridge, next } = setUp();
  // No `open` is needed, since a labyrinth does not wait for ground.
  const frame = next({ tunnelMaze: maze })!;
  expect(frame).toMatchObject({ inMaze: true, nodes: [], structures: [], camX: 0, camZ: 0 });
  expect(frame.maze).toMatchObject({ signature: "run:1::0:0::0:0", cells: [0, 2, 2, 2, 1, 8, 2, 3, 3] });
  bridge.mazeLayoutAck = frame.maze!.signature;
  expect(told(next({ tunnelMaze: maze }))).not.toContain("maze");
  // Passing through a door clears the acknowledgement, so the same signature is told anew.
  next({ inCabin: true });
  expect(told(next({ tunnelMaze: maze }))).toContain("maze");
});

test("a cache and a sluice that nobody can open any more stand open", () => {
  const cellMask = encodeCellMask({ cells: [6, 5, 5, 0, 0, 0, 0, 0, 0] }, [3, 3, 3, 1, 1, 1, 1, 1, 1]);
  const { maze: layout } = setUp().next({
    tunnelMaze: { ...maze, cellMask, unopened: [{ id: "maze-decoy", x: 48, y: 16 }] },
  })!;
  // Index 1 is missing because the decoy at 48, 16 lies on it and can still be opened.
  expect(layout?.opened).toEqual([0, 2]);
});

test("another place of the same kind is another scene, for which no old ground is offered", () => {
  const { bridge, next, take, open } = setUp();
  const { sceneSeq } = open();
  next({ cameraWX: x + 3000 });
  expect(bridge.terrainOffer).not.toBeNull();
  // The camera is back over the ground already taken, so a frame comes at once, while the offer
  // made for the old scene is withdrawn.
  expect(next({ sceneContext: "2" })!.sceneSeq).toBe(sceneSeq + 1);
  expect(bridge.terrainOffer).toBeNull();
  next({ cameraWX: x + 3000, sceneContext: "2" });
  take();
  // 2 and not 3: the withdrawn offer was never adopted and used up no number.
  expect(next({ cameraWX: x + 3000, sceneContext: "2" })!.originSeq).toBe(2);
});

test("an edit of the ground in sight holds frames back until the new ground is there", () => {
  const { frames, next, open } = setUp();
  open();
  // The first edit lies 9000 units off, outside the window, and holds nothing back.
  frames.takeTerrainEdit({ bbox: { minX: x + 9000, maxX: x + 9100, minY: y, maxY: y + 10 } });
  expect(next()).toBeDefined();
  frames.takeTerrainEdit({ bbox: { minX: x, maxX: x + 10, minY: y, maxY: y + 10 } });
  expect(next()).toBeUndefined();
});

test("portals are told while they are open, targets without one stand on their ground", () => {
  const { next, open } = setUp();
  open();
  const portal = (expiresAt: number) => ({ expiresAt, angle: 1 });
  const worldTargets = [
    { id: "open", x, y, label: "Home", portal: portal(11) },
    { id: "closed", x, y, portal: portal(10) },
    { id: "mount-starter", x: x + 160, y, label: "Mount" },
  ];
  // At time 10 the portal that expires at 10 is already closed, and the one that expires at 11 is
  // open. The closed one does not turn into an ordinary target either.
  const frame = next({ worldTargets, portalNow: 10, portalRipple: { id: "open", progress: 0.5 } })!;
  expect(frame.homePortals).toMatchObject([
    { id: "open", labelVisible: true, focused: false, crossing: 0.5 },
  ]);
  expect(frame.worldTargets).toMatchObject([{ id: "mount-starter", label: "Mount", y: expect.any(Number) }]);
  // Passes when `npcs` is absent and also when it is present but undefined.
  expect(frame).not.toHaveProperty("npcs", expect.anything());
});
