/*
 * Finds the fresh water at a point of the world and works out its depth and current from the
 * feature tables. freshWaterAt compares the point with boxes built once while the module loads,
 * then hands it to the measurement for a waterfall, lake or river, where null lets the search go
 * on. Distances become metres, and in lips, pools, lakes and rivers a share from 0 in the middle
 * to 1 at the edge, which shapes the depth. Only rivers feel the tide. In velocities x points
 * east, y up and z south.
 */
import {
  LAKES,
  type LakeDefinition,
  RIVER_REACHES,
  type RiverReach,
  type TideState,
  WATER_SAMPLE_VERSION,
  WATERFALLS,
  type WaterfallDefinition,
} from "./water-features";
import type { WaterSample, WaterZone } from "./water-sample";
import { UNITS_PER_METRE, WORLD_DIMENSIONS, wrapDelta } from "./world-geography/units";
import { smoothstep01 } from "./world-terrain/height-profile";
import { clamp01 } from "./world-terrain/noise";

export interface Bounds {
  minX: number;
  maxX: number;
  minY: number;
  maxY: number;
}

/**
 * Edges count as inside. The comparison does not wrap around the world, so point and box must use
 * the same range of coordinates.
 */
export function pointInBounds(x: number, y: number, box: Bounds): boolean {
  return x >= box.minX && x <= box.maxX && y >= box.minY && y <= box.maxY;
}

/** Boxes that turn most points away before any distance is measured. */
const WATERFALL_BOUNDS = WATERFALLS.map(({ lipX, lipY, poolX, poolY, lipRadiusM, poolRadiusM }) => {
  // The larger radius serves both ends, so the box also covers the falling sheet between them.
  // Boxes are looked up by table index and must keep the order of the table.
  const reach = Math.max(lipRadiusM, poolRadiusM) * UNITS_PER_METRE + 64;
  return boundsAround([
    { x: lipX, y: lipY, reach },
    { x: poolX, y: poolY, reach },
  ]);
});
const LAKE_BOUNDS = LAKES.map(({ x, y, radiusM }) =>
  boundsAround([{ x, y, reach: radiusM * UNITS_PER_METRE + 32 }]),
);
const RIVER_BOUNDS = RIVER_REACHES.map(({ points }) =>
  boundsAround(points.map(({ x, y, halfWidthM }) => ({ x, y, reach: halfWidthM * UNITS_PER_METRE + 32 }))),
);

/**
 * This has to stay a function declaration: the constants above call it while the module loads. An
 * empty list gives a box from Infinity to -Infinity, which holds no point.
 */
function boundsAround(points: readonly { x: number; y: number; reach: number }[]): Bounds {
  return {
    minX: Math.min(...points.map(({ x, reach }) => x - reach)),
    maxX: Math.max(...points.map(({ x, reach }) => x + reach)),
    minY: Math.min(...points.map(({ y, reach }) => y - reach)),
    maxY: Math.max(...points.map(({ y, reach }) => y + reach)),
  };
}

/** The waterfall, lake or river at a wrapped point: the first in that order, and then in table order. */
export function freshWaterAt(x: number, y: number, tide: TideState): WaterSample | null {
  // Features overlap, so the order matters: highwind-pass-lake reaches 46 m west of its middle,
  // over the lip of its falls 45 m away, and the lip must win there.
  for (let i = 0; i < WATERFALLS.length; i++) {
    const water = pointInBounds(x, y, WATERFALL_BOUNDS[i]) ? waterfallAt(x, y, WATERFALLS[i]) : null;
    if (water) return water;
  }
  for (let i = 0; i < LAKES.length; i++) {
    const water = pointInBounds(x, y, LAKE_BOUNDS[i]) ? lakeAt(x, y, LAKES[i]) : null;
    if (water) return water;
  }
  for (let i = 0; i < RIVER_REACHES.length; i++) {
    const water = pointInBounds(x, y, RIVER_BOUNDS[i]) ? riverAt(x, y, RIVER_REACHES[i], tide) : null;
    if (water) return water;
  }
  return null;
}

/** Still water: whoever knows of a current adds it. */
function waterOf(reachId: string, zone: WaterZone, surfaceHeightM: number, depthM: number): WaterSample {
  // The bed follows from the depth, so a caller that raises a shallow depth to its minimum lowers
  // the bed with it.
  return {
    version: WATER_SAMPLE_VERSION,
    reachId,
    zone,
    isWet: true,
    bedHeightM: surfaceHeightM - depthM,
    surfaceHeightM,
    depthM,
    velocityMps: { x: 0, y: 0, z: 0 },
    meanSpeedMps: 0,
    speedMps: 0,
    inEddy: false,
    tidalReversed: false,
    intertidal: false,
  };
}

const eastM = (x: number, fromX: number) => wrapDelta(x, fromX, WORLD_DIMENSIONS.width) / UNITS_PER_METRE;
const southM = (y: number, fromY: number) => wrapDelta(y, fromY, WORLD_DIMENSIONS.height) / UNITS_PER_METRE;
const lengthOf = (x: number, y: number) => Math.sqrt(x * x + y * y);

function waterfallAt(x: number, y: number, falls: WaterfallDefinition): WaterSample | null {
  const { id, lipSurfaceM, lipRadiusM, poolSurfaceM, poolRadiusM, poolDepthM } = falls;
  const lipX = eastM(x, falls.lipX);
  const lipZ = southM(y, falls.lipY);
  const poolX = eastM(x, falls.poolX);
  const poolZ = southM(y, falls.poolY);
  const runX = eastM(falls.poolX, falls.lipX);
  const runZ = southM(falls.poolY, falls.lipY);
  // The minimum keeps the divisions finite if lip and pool share one place. The down vector is
  // then zero.
  const run = Math.max(0.001, lengthOf(runX, runZ));
  const downX = runX / run;
  const downZ = runZ / run;

  const fromLip = lengthOf(lipX, lipZ);
  if (fromLip <= lipRadiusM) {
    const out = fromLip / lipRadiusM;
    const depthM = Math.max(0.25, (lipSurfaceM - falls.lipBedM) * (1 - 0.5 * (out * out)));
    // Discharge divided by a cross-section: in the middle of driftline-bluff-falls 18 / (12 * 2 *
    // 0.9 * 0.7) = 1.19 m/s. The minimum of 2 square metres limits the speed over a thin lip.
    const meanSpeedMps = falls.dischargeM3s / Math.max(2, lipRadiusM * 2 * depthM * 0.7);
    const speed = 1.45 * meanSpeedMps;
    return {
      ...waterOf(id, "waterfall_lip", lipSurfaceM, depthM),
      velocityMps: { x: downX * speed, y: -0.6, z: downZ * speed },
      meanSpeedMps,
      speedMps: lengthOf(speed, 0.6),
    };
  }

  const fromPool = lengthOf(poolX, poolZ);
  if (fromPool <= poolRadiusM) {
    const out = fromPool / poolRadiusM;
    const inEddy = out >= 0.55;
    // A turning rate: multiplied by the distance below, it gives a steady 0.95 or 0.45 m/s around
    // the pool, except within half a metre of the middle, where it fades to nothing.
    const swirl = (inEddy ? 0.95 : 0.45) / Math.max(0.5, fromPool);
    const push = (1 - out) * 1.4;
    const vx = downX * push - poolZ * swirl;
    const vz = downZ * push + poolX * swirl;
    const speedMps = lengthOf(vx, vz);
    return {
      ...waterOf(id, "waterfall_pool", poolSurfaceM, Math.max(0.4, poolDepthM * (1 - 0.85 * (out * out)))),
      velocityMps: { x: vx, y: 0, z: vz },
      meanSpeedMps: speedMps,
      speedMps,
      inEddy,
    };
  }

  // The share of the way from lip to pool. Both discs have been ruled out by now, so this only
  // decides the gap between them.
  const along = (lipX * downX + lipZ * downZ) / run;
  const across = Math.abs(lipZ * downX - lipX * downZ);
  if (along <= 0 || along >= 1 || across > 0.85 * lipRadiusM) return null;
  const fallenM = (lipSurfaceM - poolSurfaceM) * along;
  const surfaceM = lipSurfaceM - fallenM;
  const bedHeightM = poolSurfaceM - poolDepthM;
  const fallSpeed = Math.sqrt(2 * 9.81 * Math.max(0.5, fallenM));
  // The bed is the pool's floor, set again after the spread because the minimum depth could have
  // moved it.
  return {
    ...waterOf(id, "waterfall_descent", surfaceM, Math.max(0.5, surfaceM - bedHeightM)),
    bedHeightM,
    velocityMps: { x: 2.4 * downX, y: -fallSpeed, z: 2.4 * downZ },
    meanSpeedMps: fallSpeed,
    speedMps: lengthOf(2.4, fallSpeed),
  };
}

function lakeAt(x: number, y: number, lake: LakeDefinition): WaterSample | null {
  const fromMiddle = lengthOf(eastM(x, lake.x), southM(y, lake.y));
  if (fromMiddle > lake.radiusM) return null;
  const out = fromMiddle / lake.radiusM;
  return waterOf(lake.id, "calm_lake", lake.surfaceM, Math.max(0.15, lake.maxDepthM * (1 - out * out)));
}

const RIVER_ZONES: Readonly<Record<RiverReach["kind"], WaterZone>> = {
  ford: "shallow_ford",
  rapids: "rapids",
  tidal_channel: "tidal_channel",
  river: "river_channel",
};

function riverAt(x: number, y: number, reach: RiverReach, tide: TideState): WaterSample | null {
  const { tidalInfluence } = reach;
  const place = placeInRiver(x, y, reach);
  if (!place || place.out > 1) return null;
  const { out, side, tangentX, tangentZ, halfWidthM, bank } = place;

  // At high tide a reach with an influence of 0.92 rises by 0.85 * 0.92 = 0.78 m. The bed stays,
  // so the channel also deepens.
  const surfaceM = place.surfaceM + (tidalInfluence > 0 ? tide.tideLevelM * tidalInfluence : 0);
  const middleDepthM = Math.max(0.25, surfaceM - place.bedM);
  const depthM = Math.max(0.08, middleDepthM * (1 - 0.82 * (out * out)));
  // Two thirds of width times middle depth is the area under a parabola. Halfway down the first
  // stretch of driftline-upper-rapids: 18 / (2 * 7.25 * 1.35 * 2 / 3) = 1.38 m/s.
  const meanSpeedMps = reach.dischargeM3s / Math.max(1.5, (2 * halfWidthM * middleDepthM * 2) / 3);
  // With an influence of 0.92 the full flood gives 1 - 1.61 = -0.61 times the mean, which is
  // upstream, and the full ebb 2.61 times.
  const flow =
    tidalInfluence > 0 ? meanSpeedMps * (1 - 1.75 * tidalInfluence * tide.floodFactor) : meanSpeedMps;
  const inEddy = out >= 0.8 && (bank === "both" || (bank === "right" ? side >= 0 : side < 0));
  // An eddy runs against the flow of the moment, so during a reversing flood it heads for the sea.
  // tidalReversed looks at the flow alone and ignores eddies.
  const speed = flow * (inEddy ? -0.22 : speedProfile(out));
  return {
    ...waterOf(reach.id, RIVER_ZONES[reach.kind], surfaceM, depthM),
    velocityMps: { x: tangentX * speed, y: 0, z: tangentZ * speed },
    meanSpeedMps,
    speedMps: Math.abs(speed),
    inEddy,
    tidalReversed: flow < 0,
    intertidal: tidalInfluence > 0 && out >= 0.72,
  };
}

/** Fastest in the middle, slow along the banks. */
function speedProfile(out: number): number {
  // Both pieces give 1 at 0.55, so the speed has no jump there. It falls from 1.25 in the middle
  // to 0.32 at the bank.
  if (out < 0.55) return 1.25 - 0.25 * (out / 0.55) ** 2;
  return 1 - 0.68 * smoothstep01((out - 0.55) / 0.45);
}

interface RiverPlace {
  /** The distance from the middle line as a share of the half width. */
  out: number;
  /** Metres to the right of the flow, negative to its left. */
  side: number;
  tangentX: number;
  tangentZ: number;
  surfaceM: number;
  bedM: number;
  halfWidthM: number;
  bank: "left" | "right" | "both";
}

function placeInRiver(x: number, y: number, { points }: RiverReach): RiverPlace | null {
  let nearest: RiverPlace | null = null;
  for (let i = 1; i < points.length; i++) {
    const from = points[i - 1];
    const to = points[i];
    const segmentX = wrapDelta(to.x, from.x, WORLD_DIMENSIONS.width);
    const segmentY = wrapDelta(to.y, from.y, WORLD_DIMENSIONS.height);
    const lengthSq = segmentX * segmentX + segmentY * segmentY;
    // Two points in one place have no direction and would divide by zero below.
    if (lengthSq <= 0.000001) continue;
    const pointX = wrapDelta(x, from.x, WORLD_DIMENSIONS.width);
    const pointY = wrapDelta(y, from.y, WORLD_DIMENSIONS.height);
    // Clamping holds the nearest place on the stretch, which gives each stretch rounded ends and
    // closes the outside of bends.
    const t = clamp01((pointX * segmentX + pointY * segmentY) / lengthSq);
    const awayX = pointX - t * segmentX;
    const awayY = pointY - t * segmentY;
    const halfWidthM = from.halfWidthM + (to.halfWidthM - from.halfWidthM) * t;
    const out = lengthOf(awayX, awayY) / UNITS_PER_METRE / Math.max(0.5, halfWidthM);
    // Nearness is judged in half widths, not metres, so a wide stretch can beat a narrow one that
    // is closer. On a tie the earlier stretch stays.
    if (nearest && out >= nearest.out) continue;
    const length = Math.sqrt(lengthSq);
    const tangentX = segmentX / length;
    const tangentZ = segmentY / length;
    // The south axis points down the map, so this cross product is positive on the right: for a
    // flow to the east, a point to the south. The bank comes from the upper point and holds for
    // the whole stretch.
    nearest = {
      out,
      side: (tangentX * awayY - tangentZ * awayX) / UNITS_PER_METRE,
      tangentX,
      tangentZ,
      surfaceM: from.surfaceM + (to.surfaceM - from.surfaceM) * t,
      bedM: from.bedM + (to.bedM - from.bedM) * t,
      halfWidthM,
      bank: from.shelteredBank,
    };
  }
  return nearest;
}
