/*
 * Checks baked grids against single-point samples, then the coast-distance helpers that the bake
 * builds on. Most cases bake around one anchor and turn a cell's index back into a world position,
 * column from the remainder and row from the quotient, to compare it with `sampleTerrain`. Live
 * edits are shared module state, so they are cleared after each test.
 */
import { afterEach, expect, test } from "vitest";
import { coastUndulation } from "../world-geography/coast";
import { REGION_ORDER } from "../world-geography/regions";
import { DRIFTLINE_ANCHOR, WORLD_DIMENSIONS } from "../world-geography/units";
import { distanceTransform1D, landMaskGrid, signedDistanceField } from "./coast-grid";
import { bakeTerrainGrid } from "./grid-bake";
import { setTerrainPatchBatches } from "./patch-store";
import { sampleTerrain } from "./sampler";

const { x: X, y: Y } = DRIFTLINE_ANCHOR;
afterEach(() => setTerrainPatchBatches([]));

test("a grid comes close to the samples of its points", () => {
  // 41 columns put 40 steps across 12,800 units, hence the 320 between samples below.
  const grid = bakeTerrainGrid(X - 6400, Y - 6400, 12_800, 41, 41);
  for (let index = 0; index < grid.coastDist.length; index++) {
    const sample = sampleTerrain(X - 6400 + (index % 41) * 320, Y - 6400 + Math.floor(index / 41) * 320);
    expect(grid.coastDist[index]).toBeCloseTo(sample.coastDist, 1);
    expect(grid.heightM[index]).toBeCloseTo(sample.heightM, 2);
    if (sample.biome !== "DEEP_OCEAN") expect(grid.forest[index]).toBeCloseTo(sample.forest, 5);
    expect(REGION_ORDER[grid.regionIdx[index]]).toBe(sample.region);
    expect(grid.inRoute[index] === 1).toBe(sample.inRoute);
  }
});

test("far out at sea the distance stops, and a little farther out than a single point's does", () => {
  const [x, y] = [WORLD_DIMENSIONS.width * 0.54, WORLD_DIMENSIONS.height * 0.44];
  const undulation = coastUndulation(x, y);
  // Both limits are shifted by the same undulation; they lie 14,336 − 13,056 = 1,280 units apart.
  expect(bakeTerrainGrid(x, y, 100, 2, 2).coastDist[0]).toBeCloseTo(undulation - 14_336, 2);
  expect(sampleTerrain(x, y).coastDist).toBeCloseTo(undulation - 13_056, 2);
});

test("large blocks see the same land as small ones, more softly", () => {
  const exact = bakeTerrainGrid(X - 32_768, Y - 32_768, 65_536, 33, 33);
  // One unit more in size moves the cells hardly at all, so a different result comes from how the
  // size is handled.
  const soft = bakeTerrainGrid(X - 32_768, Y - 32_768, 65_537, 33, 33);
  let agree = 0;
  exact.coastDist.forEach((distance, index) => {
    // `>` binds tighter than `===`, so this compares two land-or-sea answers.
    if (distance > 0 === soft.coastDist[index] > 0) agree++;
  });
  expect(soft.coastDist).not.toEqual(exact.coastDist);
  expect(agree / exact.coastDist.length).toBeGreaterThan(0.85);
});

test("a block wraps round the world, and one line of cells has a slope along it", () => {
  const { width, height } = WORLD_DIMENSIONS;
  expect(bakeTerrainGrid(X - width, Y + height, 2048, 5, 5)).toEqual(bakeTerrainGrid(X, Y, 2048, 5, 5));
  // A single column has no neighbours east or west: its slope must come from the rows, without a
  // division by zero.
  const line = bakeTerrainGrid(X, Y + 4000, 2048, 1, 9);
  expect(line.slope.some((slope) => slope > 0)).toBe(true);
});

test("live edits reach the grid, its clear mask and its largest coast distance", () => {
  const before = bakeTerrainGrid(X, Y, 3200, 11, 11);
  setTerrainPatchBatches([
    {
      batchId: "b",
      revision: 1,
      status: "active",
      ops: [{ kind: "brush", brush: "raise_land", x: X, y: Y, radiusM: 2000, targetHeightM: 300 }],
    },
  ]);
  const after = bakeTerrainGrid(X, Y, 3200, 11, 11);
  // Cell 0 lies at (X, Y), the centre of the brush.
  expect(after.heightM[0]).toBeGreaterThan(200);
  expect(after.maxCoastDist).toBeGreaterThan(before.maxCoastDist);
});

test("the distance transform finds the nearest cell, and a mask without sea is far from it", () => {
  const far = 1e18;
  const output = new Float32Array(5);
  const values = Float32Array.of(far, far, 0, far, far);
  distanceTransform1D(values, output, new Int32Array(5), new Float32Array(6), 5, 9);
  // The last argument scales squared steps: one cell away is 1 × 9, two cells are 4 × 9 = 36.
  expect([...output]).toEqual([36, 9, 0, 9, 36]);

  const field = new Float32Array(4);
  signedDistanceField(Uint8Array.of(0, 1, 1, 1), 4, 1, 10, 10, field);
  // Cells are 10 wide and the coast runs midway between sea and land, so the first two are 5 from
  // it.
  expect([...field]).toEqual([-5, 5, 15, 25]);
  signedDistanceField(Uint8Array.of(1, 1, 1, 1), 4, 1, 10, 10, field);
  expect(field[0]).toBeGreaterThan(9e8);
});

test("the land mask agrees with the coast", () => {
  const mask = landMaskGrid(X - 8000, Y - 16_000, 500, 500, 33, 33);
  mask.forEach((land, index) => {
    const { coastDist } = sampleTerrain(
      X - 8000 + (index % 33) * 500,
      Y - 16_000 + Math.floor(index / 33) * 500,
    );
    // Nearer the coast than two cells of 500, the two may disagree.
    if (Math.abs(coastDist) > 1000) expect(land === 1).toBe(coastDist > 0);
  });
});
