/*
 * Checks the boxes that eyeVolumes cuts around meshes: what id and kind a look meets, and between
 * which heights. All tests but the one of the sail go through volumesOf, which sets a single
 * building into an otherwise empty world and returns its boxes. Bounds are read by index as west,
 * bottom, north, east, top and south. The building's middle, x 10 and z 20, has to be taken off to
 * get places in its own plan.
 */
import { Box3, Ray, Vector3 } from "three";
import { expect, test } from "vitest";
import { buildingShape } from "./buildings/templates";
import { eyeVolumes } from "./eyeGeometry";
import type { FramePavilion, FrameStructure } from "./records";
import { Sculpture } from "./shapes/Sculpture";

const spot = { x: 0, y: 0 };
/**
 * Bell 1 and the board share one spot. The first used part that holds a point gets it, and bells
 * come before the board, so the board keeps only the rim between 0.5 and 0.6 m from its middle.
 */
const round = {
  layout: { board: spot, bells: [spot, { x: 16, y: 0 }], mirrors: [spot], lens: spot, lamps: [] },
  round: "r1",
  control: "b",
  cues: [],
  aims: [],
} as unknown as FramePavilion;

const NOTHING = {
  nodes: [],
  loot: [],
  structures: [],
  lifted: new Set<string>(),
  // An endless height means that upTo cuts nothing off, so only a lifted roof can shorten a
  // building here.
  topOf: () => Number.POSITIVE_INFINITY,
  blockers: [],
  greatTrees: [],
  cutter: null,
  sought: null,
};

const volumesOf = (
  changes: Partial<FrameStructure>,
  lifted = new Set<string>(),
  heightAt = (_x: number, _z: number) => 0,
) => {
  // It has to be complete: an unfinished building gets no used parts, so machines, boards and
  // bells would all count as its walls.
  const plain = { id: "h", x: 10, y: 0, z: 20, rotation: 0, complete: true, tier: 1 };
  const structure = { ...plain, ...changes } as FrameStructure;
  const mesh = buildingShape(structure)!.geometry();
  // Degrees become radians of the opposite sign, as in usedParts. With another sign the mesh and
  // its used parts would turn away from each other.
  const turn = (-structure.rotation * Math.PI) / 180;
  const structures = [{ structure, mesh, x: 10, y: 0, z: 20, turn }];
  // From here the building is 22.4 m away, within the 35 m where the finer cells of 0.18 m are
  // used.
  return eyeVolumes({ ...NOTHING, structures, lifted }, heightAt, { x: 0, z: 0 });
};

test("nobody looks through a sail that hangs aslant", () => {
  const sail = [new Vector3(0, 6, 0), new Vector3(0.4, 1, 0), new Vector3(0, 1, -4)] as const;
  const mesh = new Sculpture()
    .sheet(
      sail.map(({ x, y, z }) => [x, y, z] as const),
      0xffffff,
    )
    .geometry();
  const eye = new Vector3(20, 8, 15);
  const open = [0.2, 0.5, 0.8].flatMap((turn) => {
    const cutter = { mesh, x: 0, y: 0, z: 0, turn };
    const boxes = eyeVolumes({ ...NOTHING, cutter }, () => 0, { x: 0, z: 0 }).map(
      ({ bounds: [minX, minY, minZ, maxX, maxY, maxZ] }) =>
        new Box3(new Vector3(minX, minY, minZ), new Vector3(maxX, maxY, maxZ)),
    );
    // A grid of 30 by 30 points on the sail. `down` runs from 1/60 to 59/60, because at 0 the
    // whole row would fall on the top corner.
    return Array.from({ length: 900 }, (_, index) => {
      const [down, along] = [((index % 30) + 0.5) / 30, Math.floor(index / 30) / 30];
      const foot = sail[1].clone().lerp(sail[2], along);
      const at = sail[0]
        .clone()
        .lerp(foot, down)
        .applyAxisAngle(new Vector3(0, 1, 0), turn);
      const look = new Ray(eye, at.sub(eye).normalize());
      return boxes.some((box) => look.intersectsBox(box));
    }).filter((isMet) => !isMet);
  });
  // Of 2,700 looks fewer than 10 may slip through, which needs the 0.05 m that are added to each
  // side of a sail's boxes.
  expect(open.length).toBeLessThan(10);
});

const saw = { templateId: "SAWMILL", machines: ["MACHINE_SAW"] };

test.each<[string, Partial<FrameStructure>, string[]]>([
  [
    "both machines and the notices of a workplace",
    saw,
    ["building-upgrade:h", "machine-site:h:MACHINE_LATHE", "machine:h:MACHINE_SAW"],
  ],
  [
    "the bells of a round",
    { templateId: "PAVILION", pavilion: round },
    ["pav:h:board", "pav:h:r1:b1", "pav:h:r1:b2"],
  ],
  ["the board of a Community Hall", { templateId: "COMMUNITY_HALL" }, ["community-hall-board:h"]],
  ["no bells before a round", { templateId: "PAVILION", pavilion: { ...round, round: "" } }, ["pav:h:board"]],
])("one can look at %s", (_, structure, wanted) => {
  const ids = new Set(volumesOf(structure).map(({ id }) => id));
  // Walls, floor and scenery carry the building's own id, so only the parts used by themselves are
  // compared.
  ids.delete("h");
  expect([...ids].sort()).toEqual(wanted);
});

/** How far the boxes of something reach to the west, the north, the east and the south of a building's middle. */
function reachOf(structure: Partial<FrameStructure>, wanted: string) {
  const boxes = volumesOf(structure)
    .filter(({ id }) => id === wanted)
    .map(({ bounds }) => bounds);
  // Without a box the ends are infinite, and the differences taken from them fail the comparisons
  // instead of passing unnoticed.
  const end = (side: number, most: typeof Math.max) => most(...boxes.map((bounds) => bounds[side]!));
  return [end(0, Math.min) - 10, end(2, Math.min) - 20, end(3, Math.max) - 10, end(5, Math.max) - 20];
}

test("what stands to the west of a building stands to its north after a quarter turn", () => {
  const machine = "machine:h:MACHINE_SAW";
  const [west, , east] = reachOf(saw, machine);
  // A rotation of 90 takes a point at (-2, 0) to (0, -2): the west end becomes the north end, and
  // the east end the south end.
  const [, north, , south] = reachOf({ ...saw, rotation: 90 }, machine);
  expect(east).toBeLessThan(0);
  expect(Math.abs(north! - west!)).toBeLessThan(0.4);
  expect(Math.abs(south! - east!)).toBeLessThan(0.4);
});

test("one walks in over the floor of a workshop, and sees its board and the places of its machines", () => {
  const volumes = volumesOf({ templateId: "WORKSHOP", machines: ["MACHINE_LOOM"] });
  const lowest = (start: string) =>
    Math.min(
      ...volumes
        .filter(({ id, kind }) => kind !== "floor" && id.startsWith(start))
        .map(({ bounds }) => bounds[1]),
    );
  expect(volumes.some(({ kind }) => kind === "floor")).toBe(true);
  // Whatever reaches lower is cut at 0.5 m and its lower piece becomes floor. Places of missing
  // machines are left uncut, so they start near the ground.
  expect(["h", "building-upgrade:", "machine:"].map(lowest)).toEqual([0.5, 0.5, 0.5]);
  expect(lowest("machine-site:")).toBeLessThan(0.3);
});

test("the crystal on the roof of a house is no part of its walls, however high it stands", () => {
  const lowest = (changes: Partial<FrameStructure>) =>
    Math.min(
      ...volumesOf({ templateId: "CABIN", ...changes })
        .filter(({ kind }) => kind === "heart")
        .map(({ bounds }) => bounds[1]),
    );
  const [low, high] = [lowest({ contribution: "Grove" }), lowest({ contribution: "Grove", upperStoreys: 1 })];
  expect(low).toBeGreaterThan(5);
  // With a precision of 0 the difference may be off by less than 0.5, so a storey has to lift the
  // crystal by 2 to 3 m.
  expect(high - low).toBeCloseTo(2.5, 0);
  expect(lowest({})).toBe(Number.POSITIVE_INFINITY);
});

test("nothing is left over a person's head of a building whose roof is lifted", () => {
  const tops = volumesOf({ templateId: "WORKSHOP" }, new Set(["h"])).map(({ bounds }) => bounds[4]);
  expect(Math.max(...tops)).toBeLessThanOrEqual(2.2);
});

test("the benches and the fire of a Community Hall are scenery, and its posts and roof the hall", () => {
  // Only boxes whose north-west corner lies within 2 m of the middle count. A lower limit of 0.49
  // leaves out the floor and keeps what was cut off above it at 0.5.
  const kindsAt = (low: number, high: number) =>
    new Set(
      volumesOf({ templateId: "COMMUNITY_HALL" })
        .filter(
          ({ id, bounds: [x, y, z] }) => id === "h" && Math.hypot(x - 10, z - 20) < 2 && y > low && y < high,
        )
        .map(({ kind }) => kind),
    );
  expect([kindsAt(0.49, 1.4), kindsAt(2.9, 9)]).toEqual([new Set(["blocker"]), new Set(["structure"])]);
});

test("whoever stands in a Community Hall uses it only by its board", () => {
  // Under a lifted roof the hall's own boxes turn from structure to blocker, so just the board is
  // left.
  const used = volumesOf({ templateId: "COMMUNITY_HALL" }, new Set(["h"])).filter(
    ({ kind }) => kind !== "floor" && kind !== "blocker",
  );
  expect(new Set(used.map(({ id }) => id))).toEqual(new Set(["community-hall-board:h"]));
});

test("the barrel beside the door of a House is scenery, and all else of it the House", () => {
  const volumes = volumesOf({ templateId: "CABIN" });
  const barrel = volumes.filter(({ kind }) => kind === "blocker");
  expect(barrel.length).toBeGreaterThan(0);
  for (const { bounds } of barrel) {
    const [west, , north, east, top, south] = bounds;
    expect([west > 11.8, north > 22.2, east < 12.8, top < 1.1, south < 23.2]).toEqual(Array(5).fill(true));
  }
  expect(new Set(volumes.map(({ kind }) => kind))).toEqual(new Set(["structure", "blocker"]));
});

test("on a slope the boxes of a House follow the ground, and nobody clicks its buried foundation", () => {
  // The ground falls by 0.3 m per metre eastwards: it lies at 0.9 where x is 7, and at -0.9 where
  // x is 13.
  const heightAt = (x: number) => (10 - x) * 0.3;
  const depths = volumesOf({ templateId: "CABIN" }, new Set(), heightAt)
    .filter(({ bounds: [minX, , , maxX] }) => maxX - minX > 0.5)
    .map(({ bounds: [minX, minY] }) => heightAt(minX) - minY);
  // Boxes are halved until they are shorter than 2.4 m or the ground under them is even enough.
  // Over 2.4 m the ground falls by 0.72 m, and with the 0.05 m left buried that makes 0.77 at
  // most.
  expect(Math.max(...depths)).toBeLessThan(0.8);
});
