/*
 * Follows water from the authored tables through sampleWater to the cue that is shown and the pose
 * of a character. Most expected numbers are worked out from particular table rows, picked by
 * index, so reordering or retuning a table changes them. The factor 16 turns metres into world
 * units. Terrain patches are shared between tests and are emptied after each one.
 */
import { afterEach, expect, test } from "vitest";
import { LAKES, RIVER_REACHES, tideState, WATERFALLS } from "./water-features";
import { sampleWater, waterOnGround, waterPose, waterPresentation } from "./water-immersion";
import { setTerrainPatchBatches } from "./world-terrain/patch-store";
import { sampleTerrain } from "./world-terrain/sampler";

/** A place without authored water, whose coast distance each case names. */
const [X, Y] = [100_000, 100_000];
/**
 * A quarter turn, where the sine is 1. Three of them give low tide.
 */
const HIGH_TIDE = Math.PI / 2;
// Without this the basin that one test puts at X, Y would stay and be found there before the sea.
afterEach(() => setTerrainPatchBatches([]));

// The sine of 0.775 is 0.6997, just short of the 0.7 at which the tide counts as high. The
// undefined phase tries the default.
test.each([
  [undefined, 0, 1, "rising"],
  [HIGH_TIDE, 0.85, 0, "high"],
  [0.775, 0.595, 0.714, "rising"],
  [Math.PI - 0.775, 0.595, -0.714, "falling"],
  [Math.PI, 0, -1, "falling"],
  [3 * HIGH_TIDE, -0.85, 0, "low"],
])("the tide at phase %s", (phase, level, flood, state) => {
  const tide = tideState(phase);
  expect(tide.state).toBe(state);
  expect(tide.tideLevelM).toBeCloseTo(level, 3);
  expect(tide.floodFactor).toBeCloseTo(flood, 3);
});

// At -200 the bed lies 0.12 + (200 / 260)² * 6.2 = 3.79 m down. At 48 it stands at 1.15 m, above
// the high tide of 0.85.
test.each([
  [-200, 0, "open_ocean", 3.79],
  [-100, 0, "marine_shore", 1.04],
  [0, 0, "intertidal", 0.12],
  [10, 0, "dry", 0],
  [10, HIGH_TIDE, "intertidal", 0.72],
  [30, HIGH_TIDE, "marine_shore", 0.06],
  [48, HIGH_TIDE, "dry", 0],
])("the sea %s units from the coast at phase %s is %s", (coastDist, phase, zone, depthM) => {
  const water = sampleWater(X, Y, phase, coastDist);
  expect(water).toMatchObject({ zone, reachId: null, isWet: zone !== "dry" });
  expect(water.depthM).toBeCloseTo(depthM, 2);
});

test("a waterfall runs over its lip, drops and swirls in its pool, before any lake", () => {
  const [falls] = WATERFALLS;
  const lip = sampleWater(falls.lipX, falls.lipY);
  expect(lip).toMatchObject({ zone: "waterfall_lip", reachId: falls.id });
  // 15.12 is the cross-section of the lip: 24 m wide, 0.9 m deep, times 0.7.
  expect([lip.depthM, lip.meanSpeedMps]).toEqual([expect.closeTo(0.9), expect.closeTo(18 / 15.12)]);
  // Halfway down, 7 of the 14 m have been fallen, and the root of 2 * 9.81 * 7 is 11.72. Lip and
  // pool share their x.
  const drop = sampleWater(falls.lipX, (falls.lipY + falls.poolY) / 2);
  expect(drop).toMatchObject({ zone: "waterfall_descent", surfaceHeightM: 17 });
  expect(drop.velocityMps.y).toBeCloseTo(-11.72, 2);
  // 17 of 18 m out is well past 0.55, where the eddy begins, and still 25 m from the lip, outside
  // its disc.
  expect(sampleWater(falls.poolX, falls.poolY + 17 * 16)).toMatchObject({
    zone: "waterfall_pool",
    inEddy: true,
  });
  const [, , pass] = LAKES;
  expect(sampleWater(pass.x, pass.y)).toMatchObject({ zone: "calm_lake", depthM: 6.5 });
  // 45 m west of its middle the lake still reaches, with a radius of 46 m, but the lip has its
  // centre there.
  expect(sampleWater(pass.x - 45 * 16, pass.y).zone).toBe("waterfall_lip");
});

test("a river runs fastest in its middle, and backwards along its sheltered bank", () => {
  const { points, id } = RIVER_REACHES[0];
  const [from, to] = points;
  // Makes the stretch a unit direction. A quarter turn, (-dy, dx), then points right of the flow
  // because y grows southwards; 7.25 m is the half width midway between 7.5 and 7.
  const length = Math.hypot(to.x - from.x, to.y - from.y);
  /** A point beside the middle of the first stretch, in half widths to the right of the flow. */
  const beside = (out: number) =>
    sampleWater(
      (from.x + to.x) / 2 - ((to.y - from.y) / length) * out * 7.25 * 16,
      (from.y + to.y) / 2 + ((to.x - from.x) / length) * out * 7.25 * 16,
    );
  const middle = beside(0);
  expect(middle).toMatchObject({ zone: "rapids", reachId: id, inEddy: false });
  expect(middle.speedMps / middle.meanSpeedMps).toBeCloseTo(1.25);
  expect(Math.sign(middle.velocityMps.z)).toBe(Math.sign(to.y - from.y));
  // Both points lie beyond 0.8, where eddies begin, but this stretch shelters only its right bank.
  const [right, left] = [beside(0.9), beside(-0.9)];
  expect([right.inEddy, left.inEddy]).toEqual([true, false]);
  expect(Math.sign(right.velocityMps.z)).toBe(-Math.sign(middle.velocityMps.z));
});

test("the flood pushes a tidal channel upstream, the ebb pulls it out to sea", () => {
  const { points, tidalInfluence } = RIVER_REACHES[3];
  const { x, y } = points[1];
  // The default phase is the strongest flood: 1 - 1.75 * 0.92 = -0.61, so the flow turns.
  expect(sampleWater(x, y)).toMatchObject({ zone: "tidal_channel", tidalReversed: true });
  const ebb = sampleWater(x, y, Math.PI);
  expect(ebb.tidalReversed).toBe(false);
  expect(ebb.speedMps / ebb.meanSpeedMps).toBeCloseTo(1.25 * (1 + 1.75 * tidalInfluence));
});

test("live edits make water, and authored water comes before them", () => {
  // One basin lies on open ground, the other on an authored lake, which must keep its own id.
  const basin = { kind: "basin", radiusM: 60, bankBlendM: 5, surfaceM: 8, maxDepthM: 3 };
  const [lake] = LAKES;
  setTerrainPatchBatches([
    {
      batchId: "b",
      revision: 1,
      status: "active",
      ops: [
        { ...basin, x: X, y: Y },
        { ...basin, x: lake.x, y: lake.y },
      ],
    },
  ]);
  expect(sampleWater(X, Y)).toMatchObject({ zone: "calm_lake", reachId: "b:0", depthM: 3 });
  expect(sampleWater(lake.x, lake.y).reachId).toBe(lake.id);
});

// Several speeds sit exactly on a threshold, which counts as reached: 1.5 for foam on a river,
// 0.15 for the arrow in a tidal channel. Rapids foam at any speed.
test.each([
  ["calm_lake", 0, "fresh_calm", false, false],
  ["river_channel", 1.5, "fresh_fast", true, true],
  ["rapids", 0.2, "fresh_fast", true, false],
  ["tidal_channel", 0.15, "tidal", false, true],
  ["marine_shore", 0, "marine", true, false],
  ["open_ocean", 0, "marine", false, false],
] as const)("%s at %s m/s is shown as %s", (zone, speedMps, mapKind, showFoam, showCurrentArrow) => {
  // A point 100 units out at sea supplies a wet sample, whose zone and speed are then replaced.
  const water = { ...sampleWater(X, Y, 0, -100), zone, speedMps };
  expect(waterPresentation(water)).toMatchObject({ mapKind, showFoam, showCurrentArrow, submerged: true });
});

test("a character swims, wades, floats, flies or stands", () => {
  const [{ x, y, surfaceM, radiusM }] = LAKES;
  const pose = (fields: object, eastM = 0) =>
    waterPose({ x: x + eastM * 16, y, zM: surfaceM, moving: false, boarded: false, ...fields });
  expect(pose({})).toMatchObject({ pose: "tread", buoyantY: surfaceM - 0.52, waterlineM: surfaceM });
  expect(pose({ moving: true, zM: surfaceM + 0.65 }).pose).toBe("swim");
  expect(pose({ moving: true, zM: surfaceM + 0.66 })).toMatchObject({
    pose: "airborne",
    buoyantY: surfaceM + 0.66,
  });
  // One metre inside the rim the depth is 5.5 * (1 - (41 / 42)²) = 0.26 m: enough to wade from
  // 0.2, too little to swim below 1.15.
  expect(pose({}, radiusM - 1).pose).toBe("wade");
  expect(pose({ boarded: true, impactFlashMs: 9 })).toMatchObject({
    pose: "boarded",
    buoyantY: surfaceM + 0.14,
  });
  // Impact comes before recovery, and recovery before being airborne, even at a height of 99.
  expect(pose({ impactFlashMs: 9, injuryRemainingMs: 9 }).pose).toBe("impact");
  expect(pose({ injuryRemainingMs: 9, zM: 99 }).pose).toBe("recovery");
});

test("nobody swims on a hill above a river", () => {
  const water = sampleWater(LAKES[0].x, LAKES[0].y);
  // At exactly 0.65 m above the surface the very same object comes back; one centimetre more makes
  // it dry.
  expect(waterOnGround(water, 24.65)).toBe(water);
  expect(waterOnGround(water, 24.66)).toMatchObject({
    zone: "dry",
    isWet: false,
    depthM: 0,
    surfaceHeightM: 24,
  });
  for (const { points } of RIVER_REACHES) {
    for (const { x, y, surfaceM } of points) {
      const { heightM } = sampleTerrain(x, y);
      const { pose } = waterPose({ x, y, zM: heightM, moving: true, boarded: false });
      // Points whose ground lies lower are left unchecked, since there a character may well be in
      // the water.
      if (heightM > surfaceM + 0.65) expect(pose).toBe("shore");
    }
  }
});
