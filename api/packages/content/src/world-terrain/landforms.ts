import { UNITS_PER_METRE, WORLD_DIMENSIONS, wrapDelta } from "../world-geography/units";
import type { WorldBox } from "./chunks";
import { coastHeightProfile, smoothstep01 } from "./height-profile";
import type { Channel, Landform } from "./landform-kinds";
import { RIVER_BEDS } from "./river-beds";

export interface ShapedGround {
  heightM: number;
  /** The height before any landform. */
  baselineHeightM: number;
  /** The landform that marks the point most, in the order ridge, route, terrace, water. */
  landformId: string | null;
  inTerrace: boolean;
  inRoute: boolean;
}

/** The part of the world that a landform can touch. */
export function landformBounds(landform: Landform): WorldBox {
  switch (landform.kind) {
    case "terrace":
      return boxAround([landform], () => landform.blendRadiusM);
    case "basin":
      return boxAround([landform], () => landform.radiusM + landform.bankBlendM);
    case "waterfall_cliff": {
      const reachM = Math.max(landform.lipRadiusM, landform.poolRadiusM) + landform.bankBlendM;
      const ends = [
        { x: landform.lipX, y: landform.lipY },
        { x: landform.poolX, y: landform.poolY },
      ];
      return boxAround(ends, () => reachM);
    }
    case "channel":
      return boxAround(landform.points, (point) => point.halfWidthM + landform.bankBlendM);
    case "ridge":
      return boxAround(landform.points, (point) => point.halfWidthM);
    case "route":
      return boxAround(landform.waypoints, (point) => point.halfWidthM + landform.blendMarginM);
  }
}

function boxAround<Point extends { x: number; y: number }>(
  points: readonly Point[],
  reachM: (point: Point) => number,
): WorldBox {
  const box = { minX: Infinity, maxX: -Infinity, minY: Infinity, maxY: -Infinity };
  for (const point of points) {
    const reach = reachM(point) * UNITS_PER_METRE;
    box.minX = Math.min(box.minX, point.x - reach);
    box.maxX = Math.max(box.maxX, point.x + reach);
    box.minY = Math.min(box.minY, point.y - reach);
    box.maxY = Math.max(box.maxY, point.y + reach);
  }
  return box;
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
  const baselineHeightM = coastHeightProfile(coastDist, elevation, riverFactor, 1);
  const ground: ShapedGround = {
    heightM: heightOverrideM ?? baselineHeightM,
    baselineHeightM,
    landformId: null,
    inTerrace: false,
    inRoute: false,
  };
  let waterWeight = 1;
  if (coastDist > 0 && landforms.length > 0) {
    const ridgeClaim = liftByRidge(ground, x, y, coastDist, landforms);
    const routeWeight = levelByRoute(ground, x, y, landforms, ridgeClaim);
    const terraceWeight = levelByTerrace(ground, x, y, landforms);
    waterWeight = Math.max(0, 1 - routeWeight) * Math.max(0, 1 - terraceWeight);
    if (waterWeight > 0.001) cutWaterBeds(ground, x, y, landforms, waterWeight);
  }
  cutRiverBeds(ground, x, y, coastDist, waterWeight);
  return ground;
}

const riverBeds = RIVER_BEDS.map((bed) => ({ ...bed, bounds: landformBounds(bed.channel) }));
/** Metres that a river's bank rises with each metre from the water, at most. */
const STEEPEST_BANK = 1.1;

/** A terrace or trail beside a river keeps its level, but the water keeps its bed. Out at sea only the deeper bed shows. */
function cutRiverBeds(
  ground: ShapedGround,
  x: number,
  y: number,
  coastDist: number,
  bankWeight: number,
): void {
  for (let i = 0; i < riverBeds.length; i++) {
    const { channel, hasValley, flowsOn, bounds } = riverBeds[i];
    if (x < bounds.minX || x > bounds.maxX || y < bounds.minY || y > bounds.maxY) continue;
    findStream(x, y, channel);
    if (flowsOn && stream.isPast) continue;
    const beyondM = stream.distanceM - stream.halfWidthM;
    const { heightM } = ground;
    // Out at sea and around a river's first metres its bed only deepens what is there: a bank would dam up other water.
    const isOpen = coastDist <= 0 || hasValley || stream.isBefore;
    if (beyondM <= 0) {
      digStream(ground, channel.id, 1);
      if (isOpen) ground.heightM = Math.min(heightM, ground.heightM);
      // Where two of them meet, the water is the first one's.
      if (hasValley) continue;
      return;
    }
    if (!isOpen) raiseBank(ground, beyondM, channel.bankBlendM, stream.surfaceM + 0.55, bankWeight);
    ground.heightM = Math.min(ground.heightM, stream.surfaceM + 0.35 + beyondM * STEEPEST_BANK);
  }
}

/** Whether a point on land lies on a route, and whether on a terrace, without its height. */
export function landformLevelling(
  x: number,
  y: number,
  landforms: readonly Landform[],
): { inRoute: boolean; inTerrace: boolean } {
  findRoute(x, y, landforms);
  findTerrace(x, y, landforms);
  return { inRoute: best.routeWeight >= 0.85, inTerrace: best.terraceWeight >= 0.999 };
}

/**
 * Where the last point measured against a segment fell on it, from 0 at its first end to 1. It stands outside
 * the result, as `best` does below, because sampling must make no garbage.
 */
let along = 0;

function metresToSegment(
  x: number,
  y: number,
  from: { x: number; y: number },
  to: { x: number; y: number },
): number {
  const segmentX = wrapDelta(to.x, from.x, WORLD_DIMENSIONS.width);
  const segmentY = to.y - from.y;
  const pointX = wrapDelta(x, from.x, WORLD_DIMENSIONS.width);
  const pointY = y - from.y;
  const lengthSq = segmentX * segmentX + segmentY * segmentY;
  along =
    lengthSq > 0.000001 ? Math.min(1, Math.max(0, (pointX * segmentX + pointY * segmentY) / lengthSq)) : 0;
  const awayX = pointX - along * segmentX;
  const awayY = pointY - along * segmentY;
  return Math.sqrt(awayX * awayX + awayY * awayY) / UNITS_PER_METRE;
}

function metresToPoint(x: number, y: number, pointX: number, pointY: number): number {
  const dx = wrapDelta(x, pointX, WORLD_DIMENSIONS.width);
  const dy = y - pointY;
  return Math.sqrt(dx * dx + dy * dy) / UNITS_PER_METRE;
}

function between(from: number, to: number, t: number): number {
  return from + (to - from) * t;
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
    const fade = smoothstep01((coastDist - ridge.minCoastDist) / 240);
    if (fade <= 0) continue;
    let ratio = Infinity;
    let peakM = 0;
    for (let i = 1; i < ridge.points.length; i++) {
      const from = ridge.points[i - 1];
      const to = ridge.points[i];
      const distanceM = metresToSegment(x, y, from, to);
      const segmentRatio = distanceM / Math.max(1, between(from.halfWidthM, to.halfWidthM, along));
      if (segmentRatio >= ratio) continue;
      ratio = segmentRatio;
      peakM = between(from.peakM, to.peakM, along);
    }
    if (ratio >= 1) continue;
    const weight = smoothstep01(1 - ratio) * fade;
    const lift = Math.max(0, peakM - ground.heightM) * weight;
    if (lift <= bestLift) continue;
    bestLift = lift;
    bestWeight = weight;
    bestId = ridge.id;
  }
  ground.heightM += bestLift;
  if (bestWeight < 0.2) return 0;
  ground.landformId = bestId;
  return bestWeight;
}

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
  if (weight >= 0.4) ground.landformId = best.terraceId;
  return weight;
}

/** Channels first, then basins, then waterfalls: each cuts into what the ones before it left. */
function cutWaterBeds(
  ground: ShapedGround,
  x: number,
  y: number,
  landforms: readonly Landform[],
  waterWeight: number,
): void {
  for (const channel of landforms) {
    if (channel.kind !== "channel") continue;
    findStream(x, y, channel);
    const { distanceM, surfaceM, halfWidthM } = stream;
    if (distanceM <= halfWidthM) digStream(ground, channel.id, waterWeight);
    else raiseBank(ground, distanceM - halfWidthM, channel.bankBlendM, surfaceM + 0.55, waterWeight);
  }
  for (const basin of landforms) {
    if (basin.kind !== "basin") continue;
    const { id, radiusM, surfaceM, maxDepthM, bankBlendM } = basin;
    const distanceM = metresToPoint(x, y, basin.x, basin.y);
    if (distanceM <= radiusM)
      digBowl(ground, id, distanceM / Math.max(1, radiusM), surfaceM, maxDepthM, waterWeight);
    else raiseBank(ground, distanceM - radiusM, bankBlendM, surfaceM + 0.55, waterWeight);
  }
  for (const cliff of landforms) {
    if (cliff.kind !== "waterfall_cliff") continue;
    const { id, lipRadiusM, poolRadiusM, poolSurfaceM, poolDepthM, bankBlendM } = cliff;
    const lipM = metresToPoint(x, y, cliff.lipX, cliff.lipY);
    if (lipM < lipRadiusM + bankBlendM) {
      const near = lipM <= lipRadiusM ? 1 : smoothstep01(1 - (lipM - lipRadiusM) / Math.max(1, bankBlendM));
      ground.heightM += (cliff.lipBedM - ground.heightM) * (near * waterWeight);
      if (near * waterWeight > 0.5) ground.landformId = id;
    }
    const poolM = metresToPoint(x, y, cliff.poolX, cliff.poolY);
    if (poolM <= poolRadiusM)
      digBowl(ground, id, poolM / Math.max(1, poolRadiusM), poolSurfaceM, poolDepthM, waterWeight);
    else raiseBank(ground, poolM - poolRadiusM, bankBlendM, poolSurfaceM + 0.65, waterWeight);
  }
}

/** The part of a channel nearest to the point that was last measured against it. */
const stream = { distanceM: 0, bedM: 0, surfaceM: 0, halfWidthM: 0, isBefore: false, isPast: false };

function findStream(x: number, y: number, { points }: Channel): void {
  stream.distanceM = Infinity;
  for (let i = 1; i < points.length; i++) {
    const from = points[i - 1];
    const to = points[i];
    const distanceM = metresToSegment(x, y, from, to);
    if (distanceM >= stream.distanceM) continue;
    stream.distanceM = distanceM;
    stream.bedM = between(from.bedM, to.bedM, along);
    stream.surfaceM = between(from.surfaceM, to.surfaceM, along);
    stream.halfWidthM = between(from.halfWidthM, to.halfWidthM, along);
    stream.isBefore = along === 0 && i === 1;
    stream.isPast = along === 1 && i === points.length - 1;
  }
}

function digStream(ground: ShapedGround, id: string, weight: number): void {
  const { distanceM, bedM, surfaceM, halfWidthM } = stream;
  const out = distanceM / Math.max(1, halfWidthM);
  const profileM = bedM + (surfaceM + 0.35 - bedM) * (out * out);
  ground.heightM += (profileM - ground.heightM) * weight;
  ground.landformId = id;
}

function digBowl(
  ground: ShapedGround,
  id: string,
  out: number,
  surfaceM: number,
  depthM: number,
  waterWeight: number,
): void {
  const bedM = surfaceM - depthM * (1 - out * out);
  ground.heightM += (bedM - ground.heightM) * waterWeight;
  ground.landformId = id;
}

function raiseBank(
  ground: ShapedGround,
  beyondM: number,
  bankBlendM: number,
  bankHeightM: number,
  waterWeight: number,
): void {
  if (beyondM >= bankBlendM) return;
  const weight = smoothstep01(1 - beyondM / Math.max(1, bankBlendM)) * waterWeight;
  ground.heightM += (bankHeightM - ground.heightM) * weight;
}
