/*
 * Works out the height of a point on land by passing one mutable result through a fixed series of
 * steps: ridge, route, terrace, water beds, river beds. Each step reads the height that the one
 * before it left, so their order is part of the result. The searches for routes and terraces leave
 * their answer in one shared module object, which lets a second entry point ask for the levelling
 * flags without computing a height. Distances to segments also report through a shared variable,
 * `along`, which must be read before the next measurement.
 */
import { coastHeightProfile, smoothstep01 } from "./height-profile";
import type { Landform } from "./landform-kinds";
import { along, between, metresToPoint, metresToSegment } from "./measures";
import { cutRiverBeds, cutWaterBeds } from "./water-beds";

export interface ShapedGround {
  heightM: number;
  /** The height before any landform. */
  baselineHeightM: number;
  /** The landform that marks the point most, in the order ridge, route, terrace, water. */
  landformId: string | null;
  /**
   * True on the flat part; the blended slope around it falls below the 0.999 limit.
   */
  inTerrace: boolean;
  /**
   * Reaches a little way into the blend margin, as a weight of 0.85 is enough.
   */
  inRoute: boolean;
}

/**
 * Shapes the ground of one wrapped point: ridges lift it, routes and terraces level it, water beds cut into
 * what is left, and rivers on their way to the sea into everything. `heightOverrideM` takes the place of the
 * coast's own height.
 */
export function applyLandforms(
  x: number,
  y: number,
  coastDist: number,
  elevation: number,
  riverFactor: number,
  landforms: readonly Landform[],
  heightOverrideM?: number,
): ShapedGround {
  // Computed even when an override is given, because the result reports it separately.
  const baselineHeightM = coastHeightProfile(coastDist, elevation, riverFactor, 1);
  const ground: ShapedGround = {
    heightM: heightOverrideM ?? baselineHeightM,
    baselineHeightM,
    landformId: null,
    inTerrace: false,
    inRoute: false,
  };
  // Stays 1 at sea and where there are no landforms, so nothing holds the river beds back there.
  let waterWeight = 1;
  if (coastDist > 0 && landforms.length > 0) {
    const ridgeClaim = liftByRidge(ground, x, y, coastDist, landforms);
    const routeWeight = levelByRoute(ground, x, y, landforms, ridgeClaim);
    const terraceWeight = levelByTerrace(ground, x, y, landforms);
    // The shares left over are multiplied: a route and a terrace of weight 0.5 each leave water
    // 0.25. Full weight of either one leaves 0.
    waterWeight = Math.max(0, 1 - routeWeight) * Math.max(0, 1 - terraceWeight);
    if (waterWeight > 0.001) cutWaterBeds(ground, x, y, landforms, waterWeight);
  }
  cutRiverBeds(ground, x, y, coastDist, waterWeight);
  return ground;
}

/** Whether a point on land lies on a route, and whether on a terrace, without its height. */
export function landformLevelling(
  x: number,
  y: number,
  landforms: readonly Landform[],
): { inRoute: boolean; inTerrace: boolean } {
  // The limits below must stay equal to those in `levelByRoute` and `levelByTerrace`, or the flags
  // would disagree with the shaped ground. There is no coast distance here, so the caller has to
  // know that the point is on land.
  findRoute(x, y, landforms);
  findTerrace(x, y, landforms);
  return { inRoute: best.routeWeight >= 0.85, inTerrace: best.terraceWeight >= 0.999 };
}

/** Only the ridge with the largest lift acts. Returns how strongly it claims the point, 0 when it does not. */
function liftByRidge(
  ground: ShapedGround,
  x: number,
  y: number,
  coastDist: number,
  landforms: readonly Landform[],
): number {
  let bestLift = 0;
  let bestWeight = 0;
  let bestId = "";
  for (const ridge of landforms) {
    if (ridge.kind !== "ridge") continue;
    // Rises from 0 at the ridge's minimum coast distance to 1 at 240 units beyond it: with a
    // minimum of 300, the ridge is whole from 540 on.
    const fade = smoothstep01((coastDist - ridge.minCoastDist) / 240);
    if (fade <= 0) continue;
    let ratio = Infinity;
    let peakM = 0;
    for (let i = 1; i < ridge.points.length; i++) {
      const from = ridge.points[i - 1];
      const to = ridge.points[i];
      const distanceM = metresToSegment(x, y, from, to);
      // Distance as a share of the half-width at that spot, so a wide segment can beat a nearer
      // narrow one: 30 m of 100 gives 0.3, 10 m of 20 gives 0.5. The lower bound of 1 avoids a
      // division by zero.
      const segmentRatio = distanceM / Math.max(1, between(from.halfWidthM, to.halfWidthM, along));
      if (segmentRatio >= ratio) continue;
      ratio = segmentRatio;
      peakM = between(from.peakM, to.peakM, along);
    }
    if (ratio >= 1) continue;
    const weight = smoothstep01(1 - ratio) * fade;
    // A ridge pulls the ground towards its peak and does not stack on it: from 10 m, a peak of 30
    // m at weight 0.5 lifts by 10 m. Ground above the peak gets no lift. `ground.heightM` stays
    // unchanged during the loop, so the ridges compete on equal terms.
    const lift = Math.max(0, peakM - ground.heightM) * weight;
    if (lift <= bestLift) continue;
    bestLift = lift;
    bestWeight = weight;
    bestId = ridge.id;
  }
  ground.heightM += bestLift;
  // A faint ridge still lifts the ground, but neither names the point nor competes with a route
  // for the name.
  if (bestWeight < 0.2) return 0;
  ground.landformId = bestId;
  return bestWeight;
}

/**
 * Scratch space for the two searches, reused so that sampling allocates nothing. A search resets
 * only its weight, so at weight 0 the height and id are left over from an earlier point and must
 * not be used.
 */
const best = {
  routeWeight: 0,
  routeHeightM: 0,
  routeId: "",
  terraceWeight: 0,
  terraceHeightM: 0,
  terraceId: "",
};

function findRoute(x: number, y: number, landforms: readonly Landform[]): void {
  best.routeWeight = 0;
  let nearestM = Infinity;
  for (const route of landforms) {
    if (route.kind !== "route") continue;
    const { blendMarginM, waypoints } = route;
    for (let i = 1; i < waypoints.length; i++) {
      const from = waypoints[i - 1];
      const to = waypoints[i];
      const distanceM = metresToSegment(x, y, from, to);
      const halfWidthM = between(from.halfWidthM, to.halfWidthM, along);
      if (distanceM >= halfWidthM + blendMarginM) continue;
      const weight =
        distanceM <= halfWidthM ? 1 : smoothstep01(1 - (distanceM - halfWidthM) / Math.max(1, blendMarginM));
      // The greater weight wins. Within the full width several segments can have weight 1, and
      // then the nearer one sets the height; at equal distance the earlier one stays.
      if (weight < best.routeWeight || (weight === best.routeWeight && distanceM >= nearestM)) continue;
      nearestM = distanceM;
      best.routeWeight = weight;
      best.routeHeightM = between(from.targetHeightM, to.targetHeightM, along);
      best.routeId = route.id;
    }
  }
}

function levelByRoute(
  ground: ShapedGround,
  x: number,
  y: number,
  landforms: readonly Landform[],
  ridgeClaim: number,
): number {
  findRoute(x, y, landforms);
  const weight = best.routeWeight;
  ground.inRoute = weight >= 0.85;
  if (weight > 0) ground.heightM += (best.routeHeightM - ground.heightM) * weight;
  // The route must also rival the ridge to take the name: against a claim of 1 it needs a weight
  // of 0.8, against none 0.35. The height is blended either way.
  if (weight >= 0.35 && weight >= 0.8 * ridgeClaim) ground.landformId = best.routeId;
  return weight;
}

function findTerrace(x: number, y: number, landforms: readonly Landform[]): void {
  best.terraceWeight = 0;
  for (const terrace of landforms) {
    if (terrace.kind !== "terrace") continue;
    const { flatRadiusM, blendRadiusM } = terrace;
    const distanceM = metresToPoint(x, y, terrace.x, terrace.y);
    if (distanceM >= blendRadiusM) continue;
    const weight =
      distanceM <= flatRadiusM
        ? 1
        : smoothstep01(1 - (distanceM - flatRadiusM) / Math.max(1, blendRadiusM - flatRadiusM));
    // On a tie the terrace listed first stays.
    if (weight <= best.terraceWeight) continue;
    best.terraceWeight = weight;
    best.terraceHeightM = terrace.targetHeightM;
    best.terraceId = terrace.id;
  }
}

function levelByTerrace(ground: ShapedGround, x: number, y: number, landforms: readonly Landform[]): number {
  findTerrace(x, y, landforms);
  const weight = best.terraceWeight;
  ground.inTerrace = weight >= 0.999;
  if (weight > 0) ground.heightM += (best.terraceHeightM - ground.heightM) * weight;
  // Replaces a ridge's or route's name whatever their weights were.
  if (weight >= 0.4) ground.landformId = best.terraceId;
  return weight;
}
