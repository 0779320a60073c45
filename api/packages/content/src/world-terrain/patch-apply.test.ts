/*
 * Runs terrain edits on one point of level ground and compares the state they leave. The helpers
 * normalise plain fields into an edit and apply it to a fresh copy of the shared ground, so the
 * tests don't affect one another. Most edits are tested at their centre, where the weight is 1 and
 * the results follow directly from the defaults. The last two tests look at the outline of brushes
 * and at the water that edits leave behind.
 */
import { expect, test } from "vitest";
import { applyTerrainPatchOps, type TerrainPatchState } from "./patch-apply";
import { normalizeTerrainPatchOp } from "./patch-ops";
import { patchWaterAt } from "./patch-water";

const X = 50_000;
const ground: TerrainPatchState = {
  heightM: 10,
  coastDist: 500,
  riverFactor: 0,
  snowFactor: 0,
  lavaFactor: 0,
  marshFactor: 0,
  sandFactor: 0,
  rockFactor: 0,
  forest: 0.5,
  inRoute: false,
  inTerrace: false,
  clearFoliage: false,
  inaccessible: false,
  biomeOverride: null,
};
const op = (fields: object) => normalizeTerrainPatchOp({ x: X, y: X, ...fields });

/**
 * `eastM` moves the sampled point and not the edit, at 16 units to the metre.
 */
function edited(fields: object, eastM = 0, start: Partial<TerrainPatchState> = {}) {
  const state = { ...ground, ...start };
  const changed = applyTerrainPatchOps(X + eastM * 16, X, state, [op(fields)]);
  return { ...state, changed };
}

/**
 * Runs 50 m to either side of the point and has no heights, so the bed is cut relative to the
 * ground.
 */
const river = {
  kind: "spline",
  spline: "river",
  halfWidthM: 5,
  blendM: 5,
  points: [
    { x: X - 800, y: X },
    { x: X + 800, y: X },
  ],
};

// Some expected values come from defaults: raising adds 6 m, and the river cuts 2.4 m at its
// middle, 10 - 2.4 = 7.6. The carved sea lies at -72 units because 10 * 16 * 0.45 = 72. The brush
// named "?" moves no ground, but its flag still takes effect.
test.each([
  ["raise without a strength", { kind: "brush", brush: "raise", radiusM: 10 }, { heightM: 16 }],
  ["lower", { kind: "brush", brush: "lower", radiusM: 10, strengthM: 4 }, { heightM: 6 }],
  [
    "flatten",
    { kind: "brush", brush: "flatten", radiusM: 10, targetHeightM: 3 },
    { heightM: 3, inTerrace: true },
  ],
  ["carve the sea", { kind: "brush", brush: "carve_sea", radiusM: 10 }, { heightM: -4.5, coastDist: -72 }],
  [
    "close the ground",
    { kind: "brush", brush: "?", radiusM: 10, inaccessible: true },
    { heightM: 10, inaccessible: true },
  ],
  [
    "paint snow",
    { kind: "brush", brush: "biome_paint", radiusM: 10, biome: "SNOW_PEAK" },
    { biomeOverride: "MOUNTAIN_PEAK", snowFactor: 0.95 },
  ],
  [
    "dig a lake",
    { kind: "basin", radiusM: 10, bankBlendM: 5, surfaceM: 8, maxDepthM: 3 },
    { heightM: 5, biomeOverride: "RIVER_WATER" },
  ],
  ["lay a river", river, { heightM: 7.6, riverFactor: 0.85, biomeOverride: "RIVER_WATER" }],
  [
    "lay a road without heights",
    { ...river, spline: "road" },
    { heightM: 10, inRoute: true, clearFoliage: true },
  ],
])("edits %s", (_, fields, expected) => {
  expect(edited(fields)).toMatchObject({ ...expected, changed: true });
});

test("edits that place or clear scenery leave the ground alone", () => {
  // Compares the whole state, so a change to any field would fail.
  expect(edited({ kind: "feature_place" })).toEqual({ ...ground, changed: false });
  expect(edited({ kind: "feature_clear", radiusM: 9 })).toEqual({ ...ground, changed: false });
});

test("a raised shore becomes land, and a carved sea never rises", () => {
  // The start is clamped from -900 to -420 and full weight then reaches the inland distance, 10 *
  // 16 * 0.55 = 88. The height of 4 m is the default strength.
  const raised = edited({ kind: "brush", brush: "raise_land", radiusM: 10 }, 0, {
    heightM: -6,
    coastDist: -900,
  });
  expect(raised).toMatchObject({ heightM: 4, coastDist: 88 });
  expect(edited({ kind: "brush", brush: "carve_sea", radiusM: 10 }, 0, { heightM: -9 }).heightM).toBe(-9);
});

test("from 24 m on a brush has an irregular edge, within 1.42 radii", () => {
  // Walks outwards in steps of 0.25 m along 200 directions, which make nearly a full turn as 200 /
  // 31.8 is about 6.29, and collects the farthest distance reached in each.
  const reaches = (radiusM: number, brush: string) => {
    const found = new Set<number>();
    for (let turn = 0; turn < 200; turn++) {
      let reachM = 0;
      for (let outM = 0; outM < 40; outM += 0.25) {
        const x = X + Math.cos(turn / 31.8) * outM * 16;
        const y = X + Math.sin(turn / 31.8) * outM * 16;
        if (applyTerrainPatchOps(x, y, { ...ground }, [op({ kind: "brush", brush, radiusM })])) reachM = outM;
      }
      found.add(reachM);
    }
    return [...found].sort((a, b) => a - b);
  };
  // A round brush may still differ by one step between directions, through rounding.
  expect(reaches(23.9, "raise").at(-1)! - reaches(23.9, "raise")[0]).toBeLessThanOrEqual(0.25);
  const large = reaches(24, "raise");
  expect(large.at(-1)! - large[0]).toBeGreaterThan(5);
  // 24 * 1.42 = 34.08.
  expect(large.at(-1)).toBeLessThan(34.08);
  // Flattening keeps a round edge at any size.
  expect(reaches(24, "flatten").at(-1)).toBeLessThan(24);
});

test("the last edit with water at a point wins, and raised land keeps it out", () => {
  const lake = op({ id: "lake", kind: "basin", radiusM: 10, surfaceM: 8, maxDepthM: 3 });
  const pond = op({ id: "pond", kind: "basin", radiusM: 10, surfaceM: 9, maxDepthM: 1 });
  const land = op({ kind: "brush", brush: "raise_land", radiusM: 10 });
  // The pond comes later in the list, so its depth of 1 m counts and not the lake's 3 m.
  expect(patchWaterAt(X, X, 0, [lake, pond])).toMatchObject({ kind: "calm_lake", id: "pond", depthM: 1 });
  expect(patchWaterAt(X, X, 0, [lake, land])).toEqual({ kind: "force_dry", bedHeightM: 3.5 });
  // The river runs due east, so its speed along the other axis is 0.
  expect(patchWaterAt(X, X, 0, [op(river)])).toMatchObject({
    kind: "river_channel",
    surfaceHeightM: 0.4,
    vzMps: 0,
  });
  // 200 units are 12.5 m, beyond the lake's radius of 10 m.
  expect(patchWaterAt(X + 200, X, 0, [lake])).toBeNull();
});
