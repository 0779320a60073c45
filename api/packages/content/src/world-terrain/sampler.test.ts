/*
 * Tests the whole terrain sample against its shortcuts and its special cases. A shared list of
 * points feeds the comparisons and the search for deep sea, while `edit` puts live edits into the
 * patch store that the sampler reads. That store outlives a single test, so it is emptied after
 * each one.
 */
import { afterEach, expect, test } from "vitest";
import { SHORE_ENTRY_POINTS } from "../shore-entries";
import { hashCell } from "../world-geography/hash";
import { DRIFTLINE_ANCHOR, WORLD_DIMENSIONS } from "../world-geography/units";
import { setTerrainPatchBatches } from "./patch-store";
import { isBuildableAt, isWalkableAt, sampleMacro, sampleTerrain } from "./sampler";

const { width, height } = WORLD_DIMENSIONS;

/** Points all over the world, and as many around the start. */
const points = Array.from({ length: 3000 }, (_, i) => {
  const [u, v] = [hashCell(i, 1) / 2 ** 32, hashCell(i, 2) / 2 ** 32];
  if (i % 2 === 0) return { x: u * width, y: v * height };
  // This half lies within 10,000 units east or west of the anchor, and from 6,000 north to 14,000
  // south of it.
  return { x: DRIFTLINE_ANCHOR.x + (u - 0.5) * 20_000, y: DRIFTLINE_ANCHOR.y + (v - 0.3) * 20_000 };
});
/**
 * The anchor is spread first, so an op lies there unless it brings its own `x` or `y`.
 */
const edit = (...ops: object[]) =>
  setTerrainPatchBatches([
    { batchId: "b", revision: 1, status: "active", ops: ops.map((op) => ({ ...DRIFTLINE_ANCHOR, ...op })) },
  ]);

afterEach(() => setTerrainPatchBatches([]));

test("a point is the same from every side of the world, and with its coast distance at hand", () => {
  for (const { x, y } of points.slice(0, 200)) {
    const sample = sampleTerrain(x, y);
    const around = sampleTerrain(x + width, y - height);
    expect(around.biome).toBe(sample.biome);
    expect(around.heightM).toBeCloseTo(sample.heightM, 6);
    // Passing the known coast distance must change nothing, so this comparison is exact.
    expect(sampleTerrain(x, y, sampleTerrain(x, y).coastDist)).toEqual(sample);
  }
});

test.each([
  ["as it is", () => undefined],
  [
    "with live edits",
    () =>
      edit(
        { kind: "brush", brush: "carve_sea", radiusM: 200 },
        { kind: "brush", brush: "raise", radiusM: 300, inaccessible: true, x: DRIFTLINE_ANCHOR.x + 6000 },
        { kind: "basin", radiusM: 80, bankBlendM: 30, y: DRIFTLINE_ANCHOR.y + 6000 },
      ),
  ],
])("the quick answers agree with the whole sample of a world %s", (_, prepare) => {
  prepare();
  const found = new Set<string>();
  for (const { x, y } of points) {
    const { walkable, buildable } = sampleTerrain(x, y);
    expect([isWalkableAt(x, y), isBuildableAt(x, y)]).toEqual([walkable, buildable]);
    found.add(`${walkable} ${buildable}`);
  }
  // Buildable ground must be walkable, which leaves three pairs. Finding them all proves that the
  // points reach each case and that the comparison above is not empty.
  expect(found.size).toBe(3);
});

test("the deep sea is flat, dark and closed", () => {
  // The same limits send an unedited point down the sampler's deep-sea shortcut. If no point met
  // them, the destructuring would throw and fail the test.
  const { x, y } = points.find((point) => {
    const { coastDist, reefFactor } = sampleTerrain(point.x, point.y);
    return coastDist < -320 && reefFactor < 0.25;
  })!;
  expect(sampleTerrain(x, y)).toMatchObject({
    biome: "DEEP_OCEAN",
    heightM: -6.32,
    slope: 0,
    normal: { x: 0, y: 1, z: 0 },
    hillshade: 1,
    forest: sampleMacro(x, y).macroForest,
    walkable: false,
    buildable: false,
  });
});

test("arrival points have no rivers, no lava and no mountains", () => {
  for (const { x, y } of SHORE_ENTRY_POINTS) {
    const { region, riverFactor, lavaFactor, elevation } = sampleTerrain(x, y);
    // On the starter island, rivers, lava and elevation come from its own sample, which skips the
    // clearing around arrival points.
    if (region === "coastal-meadow") continue;
    expect([riverFactor, lavaFactor]).toEqual([0, 0]);
    expect(elevation).toBeLessThanOrEqual(0.46);
  }
});

test("a live edit changes the ground, and closes it only where it says so", () => {
  const { x, y } = DRIFTLINE_ANCHOR;
  const before = sampleTerrain(x, y);
  // The key must be absent, not false: the sampler adds it only to closed points.
  expect(before).not.toHaveProperty("inaccessible");
  edit({ kind: "terrace", flatRadiusM: 20, targetHeightM: 40, inaccessible: true });
  // The baseline is taken before edits, so it stays as it was while the height becomes the
  // terrace's 40 m.
  expect(sampleTerrain(x, y)).toMatchObject({
    heightM: 40,
    baselineHeightM: before.baselineHeightM,
    inTerrace: true,
    slopeGrade: 0,
    normal: { x: 0, y: 1, z: 0 },
    walkable: false,
    buildable: false,
    inaccessible: true,
  });
});
