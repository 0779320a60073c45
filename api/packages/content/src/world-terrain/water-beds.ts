import { smoothstep01 } from "./height-profile";
import type { Channel, Landform } from "./landform-kinds";
import type { ShapedGround } from "./landforms";
import { along, between, metresToPoint, metresToSegment } from "./measures";
import { RIVER_BEDS } from "./river-beds";

/** How water shapes the ground that it lies in. */

/** Channels first, then basins, then waterfalls: each cuts into what the ones before it left. */
export function cutWaterBeds(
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
    if (distanceM <= radiusM) dig(ground, id, bowlBedM(distanceM, radiusM, surfaceM, maxDepthM), waterWeight);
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
      dig(ground, id, bowlBedM(poolM, poolRadiusM, poolSurfaceM, poolDepthM), waterWeight);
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
  dig(ground, id, bedM + (surfaceM + 0.35 - bedM) * (out * out), weight);
}

/** How high the bed of round water lies, so far from its middle. */
function bowlBedM(distanceM: number, radiusM: number, surfaceM: number, depthM: number): number {
  const out = distanceM / Math.max(1, radiusM);
  return surfaceM - depthM * (1 - out * out);
}

function dig(ground: ShapedGround, id: string, bedM: number, weight: number): void {
  ground.heightM += (bedM - ground.heightM) * weight;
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

/** Metres that a river's bank rises with each metre from the water, at most. */
const STEEPEST_BANK = 1.1;

/** A terrace or trail beside a river keeps its level, but the water keeps its bed. Out at sea only the deeper bed shows. */
export function cutRiverBeds(
  ground: ShapedGround,
  x: number,
  y: number,
  coastDist: number,
  bankWeight: number,
): void {
  for (let i = 0; i < RIVER_BEDS.length; i++) {
    const { channel, hasValley, flowsOn, bounds } = RIVER_BEDS[i];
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
