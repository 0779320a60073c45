/*
 * Shapes the ground of one island by formula: height, water, lava, marsh, sand, rock and biome at
 * a point, worked out afresh on each call. World coordinates are divided into legacy units, the
 * grid cell under the point yields the nearby features, and a mutable IslandPoint passes through a
 * fixed series of steps that each adjust it. The full sample and the height-only probe share that
 * path, so they agree. The lists of features per cell are kept in a module-wide cache that fills
 * as cells are first visited.
 */
import { angleOf, cos, power, sin } from "../steady-math";
import { LEGACY_TO_WORLD_SCALE } from "../world-geography/units";
import type { BiomeId } from "./biomes";
import { smoothstep01 } from "./height-profile";
import {
  STARTER_CLEARINGS,
  STARTER_FALLS,
  STARTER_FALLS_RIVER,
  STARTER_ISLAND_BOUNDS,
  STARTER_LAGOON,
  STARTER_LAKE,
  STARTER_LAKE_RIVER,
  STARTER_MARSH,
  STARTER_RIDGES,
  STARTER_ROUTE_LOOP,
  STARTER_ROUTE_SPUR,
  STARTER_VOLCANO,
} from "./starter-island-features";

/**
 * What a point on the island hands to its caller. The factors are strengths from 0 to 1, and
 * biomeOverride is set in each sample, since the biome rules end in a catch-all.
 */
export interface StarterIslandSample {
  heightM: number;
  elevation: number;
  riverFactor: number;
  lavaFactor: number;
  snowFactor: number;
  marshFactor: number;
  sandFactor: number;
  rockFactor: number;
  inRoute: boolean;
  inWaterfall: boolean;
  biomeOverride: BiomeId;
}

/** The hand-shaped ground of the starter island, or nothing at sea and outside it. Takes wrapped points. */
export function sampleStarterIsland(
  x: number,
  y: number,
  coastDist: number,
): StarterIslandSample | undefined {
  // Sea level and bounds are checked inside shapeIsland, so undefined here means that the point is
  // not island ground.
  const shape = shapeIsland(x, y, coastDist);
  if (!shape) return undefined;
  const { heightM, onVolcano } = shape;
  return {
    heightM,
    elevation: Math.min(0.98, Math.max(0.08, 0.14 + (0.84 * heightM) / 170)),
    riverFactor: shape.water,
    lavaFactor: shape.lava,
    snowFactor: heightM > 112 && !onVolcano ? smoothstepRange(112, 138, heightM) : 0,
    marshFactor: shape.marsh,
    sandFactor: shape.sand,
    rockFactor: shape.rock,
    inRoute: shape.inRoute,
    inWaterfall: shape.inWaterfall,
    biomeOverride: islandBiome(shape, coastDist),
  };
}

/** The height alone, for probes around a point. */
export function starterIslandHeight(x: number, y: number, coastDist: number): number | undefined {
  const lx = x / LEGACY_TO_WORLD_SCALE;
  const ly = y / LEGACY_TO_WORLD_SCALE;
  // This must come before surroundingsOf, whose cell index is only meaningful for points within
  // the bounds.
  if (!isOnIsland(lx, ly, coastDist)) return undefined;
  // Most players walk on village ground, where nothing else counts.
  if (clearingWeight(x, y, surroundingsOf(lx, ly).clearings) === 1) return CLEARING_HEIGHT_M;
  // At a clearing weight of 1, levelClearing would also end at exactly CLEARING_HEIGHT_M, so the
  // shortcut above gives the same height as this full shaping.
  return shapeIsland(x, y, coastDist)?.heightM;
}

/**
 * Takes legacy units for the position but world units for coastDist. Both edges of the bounds
 * count as island, which is why the cell grid needs its extra column and row.
 */
function isOnIsland(lx: number, ly: number, coastDist: number): boolean {
  const { minX, maxX, minY, maxY } = STARTER_ISLAND_BOUNDS;
  return coastDist > 0 && lx >= minX && lx <= maxX && ly >= minY && ly <= maxY;
}

/** The height in metres to which village clearings level the ground. */
const CLEARING_HEIGHT_M = 2.4;

/** One point of the island while it is being shaped. */
interface IslandPoint {
  /** Legacy units. */
  lx: number;
  ly: number;
  detail: number;
  /** 0 at the water's edge, 1 from 320 world units inland. */
  coastFade: number;
  /**
   * Strength of the village levelling, from 0 at a clearing's rim to 1 in its inner part. It is
   * known before shaping starts, but applied last.
   */
  clearing: number;
  heightM: number;
  /**
   * Wetness from 0 to 1. Sources combine by maximum; only fords and clearings lower it again.
   */
  water: number;
  lava: number;
  marsh: number;
  sand: number;
  rock: number;
  inRoute: boolean;
  inWaterfall: boolean;
  /**
   * Set where the cone's weight exceeds 0.25. It keeps snow away and selects the volcanic biomes.
   */
  onVolcano: boolean;
}

/** The order counts: trails are judged before the clearings flatten everything. */
function shapeIsland(x: number, y: number, coastDist: number): IslandPoint | undefined {
  const lx = x / LEGACY_TO_WORLD_SCALE;
  const ly = y / LEGACY_TO_WORLD_SCALE;
  if (!isOnIsland(lx, ly, coastDist)) return undefined;

  // Lists from the cell may be empty; nearestSq then gives Infinity and the steps for that feature
  // do nothing.
  const near = surroundingsOf(lx, ly);
  const detail = starterIslandNoise(lx, ly, x, y);
  const coastFade = smoothstepRange(0, 320, coastDist);
  // The base ground is 2.2 m at the shore and, once coastFade reaches 1, between 7.7 m (detail 0)
  // and 22.2 m (detail 1).
  const point: IslandPoint = {
    lx,
    ly,
    detail,
    coastFade,
    clearing: clearingWeight(x, y, near.clearings),
    heightM: 2.2 + (5.5 + 14.5 * detail) * coastFade,
    water: 0,
    lava: 0,
    marsh: 0,
    sand: coastDist < 120 ? 1 - smoothstepRange(20, 120, coastDist) : 0,
    rock: 0,
    inRoute: false,
    inWaterfall: false,
    onVolcano: false,
  };
  // Ridges and volcano only raise the ground, so they precede the water steps; run later, they
  // could lift a lake or river bed back up.
  raiseRidges(point, near.ridges);
  raiseVolcano(point);
  fillLakeAndLagoon(point);
  const lakeRiverSq = nearestSq(lx, ly, near.lakeRiver);
  carveRivers(point, lakeRiverSq, nearestSq(lx, ly, near.fallsRiver));
  pourFalls(point);
  soakMarsh(point);
  // Needs the finished water and lava, because both decide whether a point counts as trail. The
  // lake river's distance is passed again to find fords.
  layTrails(point, nearestSq(lx, ly, near.loop), nearestSq(lx, ly, near.spur), lakeRiverSq);
  levelClearing(point);
  return point;
}

/**
 * Works in world units, unlike the other feature tests. The weight is 1 up to 0.45 of the radius
 * and falls to 0 at the rim: for radius 100, full to 45 and gone at 100. Overlapping clearings
 * take the strongest weight, not the sum.
 */
function clearingWeight(x: number, y: number, clearings: Surroundings["clearings"]): number {
  let weight = 0;
  for (const { x: cx, y: cy, radius } of clearings) {
    const dx = x - cx;
    const dy = y - cy;
    const distanceSq = dx * dx + dy * dy;
    if (distanceSq >= radius * radius) continue;
    weight = Math.max(weight, 1 - smoothstepRange(0.45 * radius, radius, Math.sqrt(distanceSq)));
  }
  return weight;
}

/**
 * Each ridge is a line whose lift fades to nothing at 1.35 widths. Taking the maximum keeps
 * crossing ridges from stacking. On the crest, a 100 m ridge lifts by 72 to 114 m depending on
 * detail, before the coast fade.
 */
function raiseRidges(point: IslandPoint, ridges: readonly IslandRidge[]): void {
  for (const { segment, heightM, width } of ridges) {
    const distanceSq = distanceSqTo(segment, point.lx, point.ly);
    // surveyCell filters ridges with this same 1.4 factor; widening it here alone would lose
    // ridges at cell borders.
    const reach = 1.4 * width;
    if (distanceSq >= reach * reach) continue;
    const near = 1 - smoothstepRange(0, 1.35 * width, Math.sqrt(distanceSq));
    const lift = heightM * power(near, 1.35) * (0.72 + 0.42 * point.detail) * point.coastFade;
    point.heightM = Math.max(point.heightM, 4 + lift);
    if (near > 0.35) point.rock = Math.max(point.rock, 0.85 * near);
  }
}

/**
 * Builds a cone, sinks a crater into it and lights the lava, then merges the result with the
 * ground by maximum.
 */
function raiseVolcano(point: IslandPoint): void {
  const { baseRadius, craterRadius, lavaRadius, peakHeightM } = STARTER_VOLCANO;
  const distance = distanceWithin(1.25 * baseRadius, point, STARTER_VOLCANO);
  if (distance === undefined) return;
  const near = 1 - smoothstepRange(0, baseRadius, distance);
  const angle = angleOf(point.ly - STARTER_VOLCANO.y, point.lx - STARTER_VOLCANO.x);
  // The ninefold angle runs nine ribs around the cone, scaling its height between 0.76 and 1;
  // detail bends them.
  let coneM = peakHeightM * power(near, 1.15) * (0.88 + 0.12 * sin(9 * angle + 4 * point.detail));
  // The crater is up to 52 m deep at its middle. It is cut from the cone before the maximum below,
  // so it never digs under the ground already there.
  if (distance < craterRadius) coneM -= 52 * (1 - smoothstepRange(0, craterRadius, distance));
  if (distance < lavaRadius) {
    // Glow is 1 near the middle and still 0.55 at the lava's edge, above the 0.48 that islandBiome
    // asks for LAVA_FISSURE.
    const glow = 0.55 + 0.45 * (1 - smoothstepRange(0.55 * lavaRadius, lavaRadius, distance));
    point.lava = Math.max(point.lava, glow);
  }
  point.heightM = Math.max(point.heightM, coneM * point.coastFade);
  point.onVolcano = near > 0.25;
  if (point.onVolcano) point.rock = Math.max(point.rock, near);
}

/**
 * The ground is levelled over a wider ring than is wetted, which leaves a shore. For a lake of
 * radius 100, levelling is full to 85 and ends at 150, while water is full to 72 and ends at 105.
 */
function fillLakeAndLagoon(point: IslandPoint): void {
  const lake = STARTER_LAKE.radius;
  const toLake = distanceWithin(1.55 * lake, point, STARTER_LAKE);
  if (toLake !== undefined) {
    pullHeight(point, STARTER_LAKE.surfaceM, 1 - smoothstepRange(0.85 * lake, 1.5 * lake, toLake));
    if (toLake < 1.05 * lake) wet(point, 1 - smoothstepRange(0.72 * lake, 1.05 * lake, toLake));
  }
  const lagoon = STARTER_LAGOON.radius;
  const toLagoon = distanceWithin(1.5 * lagoon, point, STARTER_LAGOON);
  if (toLagoon !== undefined) {
    const near = 1 - smoothstepRange(0.8 * lagoon, 1.45 * lagoon, toLagoon);
    pullHeight(point, 1.4, near);
    point.sand = Math.max(point.sand, 0.85 * near);
    if (toLagoon < lagoon) wet(point, 1 - smoothstepRange(0.68 * lagoon, lagoon, toLagoon));
  }
}

/**
 * Valleys scale the height instead of subtracting from it, so it cannot turn negative. In
 * mid-stream the lake river leaves 58% (50 m becomes 29 m) and the falls river 45%; where both
 * reach a point the factors multiply. The outer distances must not exceed those in surveyCell.
 */
function carveRivers(point: IslandPoint, lakeRiverSq: number, fallsRiverSq: number): void {
  if (lakeRiverSq < 520_000 ** 2) {
    const distance = Math.sqrt(lakeRiverSq);
    point.heightM *= 1 - 0.42 * (1 - smoothstepRange(90_000, 520_000, distance));
    if (distance < 135_000) wet(point, 1 - smoothstepRange(55_000, 135_000, distance));
  }
  if (fallsRiverSq < 620_000 ** 2) {
    const distance = Math.sqrt(fallsRiverSq);
    point.heightM *= 1 - 0.55 * (1 - smoothstepRange(100_000, 620_000, distance));
    if (distance < 155_000) wet(point, 1 - smoothstepRange(65_000, 155_000, distance));
  }
}

function pourFalls(point: IslandPoint): void {
  const { lipX, lipY, poolX, poolY, poolRadius } = STARTER_FALLS;
  const toPool = distanceWithin(1.2 * poolRadius, point, { x: poolX, y: poolY });
  if (toPool !== undefined) {
    wet(point, 1 - smoothstepRange(0.65 * poolRadius, 1.2 * poolRadius, toPool));
    // This assigns either true or false, so it has to run before the lip, which only ever sets
    // true.
    point.inWaterfall = toPool < 0.72 * poolRadius;
  }
  if (distanceWithin(190_000, point, { x: lipX, y: lipY }) === undefined) return;
  point.inWaterfall = true;
  // Enough to pass the 0.52 at which the biome becomes RIVER_WATER.
  wet(point, 0.78);
}

function soakMarsh(point: IslandPoint): void {
  const { radius, fullRadius } = STARTER_MARSH;
  const distance = distanceWithin(radius, point, STARTER_MARSH);
  if (distance === undefined) return;
  const near = 1 - smoothstepRange(fullRadius, radius, distance);
  point.marsh = Math.max(point.marsh, 0.82 * near);
  // At most 65% of the way to 2.2 m: ground at 12 m sinks to 5.63 m in the marsh's core.
  pullHeight(point, 2.2, 0.65 * near);
}

/**
 * Judges inRoute on the water as the rivers left it, then softens high ground and opens fords.
 * With no trail in the cell the distance is Infinity and inRoute is false.
 */
function layTrails(point: IslandPoint, loopSq: number, spurSq: number, lakeRiverSq: number): void {
  const trail = Math.sqrt(Math.min(loopSq, spurSq));
  point.inRoute = trail < 105_000 && point.water < 0.52 && point.lava < 0.42 && point.clearing < 0.5;
  if (trail >= 260_000) return;
  // Only ground above 46 m is lowered, by at most 45% of the excess: 100 m becomes 75.7 m on the
  // trail.
  if (point.heightM > 46) pullHeight(point, 46, 0.45 * (1 - smoothstepRange(90_000, 260_000, trail)));
  // Only the loop crossing the lake river makes a ford. The cap of 0.36 keeps the crossing below
  // the 0.52 of RIVER_WATER.
  const fords = loopSq < 120_000 ** 2 && lakeRiverSq < 160_000 ** 2;
  if (fords) point.water = Math.min(point.water, 0.36);
}

/**
 * Fades water, lava and rock by the same weight that flattens the height; marsh and sand stay as
 * they are.
 */
function levelClearing(point: IslandPoint): void {
  if (point.clearing <= 0) return;
  pullHeight(point, CLEARING_HEIGHT_M, point.clearing);
  const left = 1 - point.clearing;
  point.water *= left;
  point.lava *= left;
  point.rock *= left;
}

/**
 * A weight of 0 leaves the height alone and 1 lands exactly on the target.
 */
function pullHeight(point: IslandPoint, towardM: number, weight: number): void {
  point.heightM = point.heightM * (1 - weight) + towardM * weight;
}

function wet(point: IslandPoint, water: number): void {
  point.water = Math.max(point.water, water);
}

/**
 * Legacy units. Callers must test for undefined, not falsiness, since 0 is a valid distance at the
 * centre. The root is taken only for points in reach.
 */
function distanceWithin(
  reach: number,
  point: IslandPoint,
  centre: { x: number; y: number },
): number | undefined {
  const dx = point.lx - centre.x;
  const dy = point.ly - centre.y;
  const distanceSq = dx * dx + dy * dy;
  return distanceSq < reach * reach ? Math.sqrt(distanceSq) : undefined;
}

/** The first rule that holds names the biome. */
function islandBiome(point: IslandPoint, coastDist: number): BiomeId {
  const { lx, ly, heightM, detail, inRoute } = point;
  // Lava and water come before height and place, so neither is hidden under a beach, peak or wood.
  if (point.lava >= 0.48) return "LAVA_FISSURE";
  if (point.water >= 0.52) return "RIVER_WATER";
  if (coastDist < 42 || (point.sand > 0.62 && heightM < 8)) return "SAND_BEACH";
  // Volcano ground at 62 m or lower falls through to the ordinary rules.
  if (point.onVolcano && heightM > 62) return heightM > 118 ? "VOLCANIC_PEAK" : "BASALT_PLAIN";
  if (heightM > 108) return "MOUNTAIN_PEAK";
  if (heightM > 64) return "MOUNTAIN_SLOPE";
  if (point.marsh >= 0.46 && heightM < 12) return "REED_MARSH";
  // From here the position in legacy units decides too. A point whose height does not suit its
  // part falls on: at lx 12,000,000, ly 36,000,000 and 40 m it reaches the last line and becomes
  // PINE_HIGHLAND.
  if (lx < 12_800_000 && ly > 35_000_000 && heightM < 32) return woods(detail > 0.72 && !inRoute);
  if (lx < 10_600_000 && ly <= 35_000_000 && heightM > 26) return "WIND_CLIFFS";
  if (ly > 35_400_000 && lx >= 12_800_000 && lx <= 19_200_000 && heightM > 22) return "PINE_HIGHLAND";
  if (lx > 19_500_000 && ly > 32_800_000 && heightM > 28) return "ROCKY_FOOTHILLS";
  if (lx > 20_500_000 && ly <= 32_800_000 && heightM < 24)
    return woods(detail > 0.68 && !inRoute && point.clearing < 0.2);
  if (ly < 32_000_000 && lx >= 11_000_000 && lx <= 19_500_000) {
    return woods(detail >= 0.34 && !inRoute);
  }
  return heightM > 36 ? "PINE_HIGHLAND" : woods(detail > 0.56 && !inRoute);
}

/**
 * Callers pass false on trails, so a trail through dense forest shows as meadow.
 */
function woods(dense: boolean): BiomeId {
  return dense ? "DENSE_FOREST" : "COASTAL_MEADOW";
}

/**
 * The two ends must differ, or this divides by zero. They may lie anywhere around the value;
 * smoothstep01 gets the raw ratio.
 */
function smoothstepRange(from: number, to: number, value: number): number {
  return smoothstep01((value - from) / (to - from));
}

/** Fine detail between 0 and 1, from broad folds in legacy units down to bumps in world units. */
function starterIslandNoise(lx: number, ly: number, x: number, y: number): number {
  // One minus an absolute value makes sharp creases where the wave crosses zero, unlike the smooth
  // bumps of m.
  const a = 1 - Math.abs(sin(lx * 1.8e-6 + ly * 1.3e-6 + 0.6) * cos(ly * 1.9e-6 - lx * 1.1e-6 - 0.3));
  const b = 1 - Math.abs(sin(lx * 5.4e-6 - ly * 4.7e-6 + 1.8) * cos(ly * 5.1e-6 + lx * 3.9e-6 + 0.9));
  const c = 1 - Math.abs(sin(lx * 1.7e-5 + ly * 1.4e-5 - 2.2) * cos(ly * 1.6e-5 - lx * 1.2e-5 + 1.1));
  const m = 0.5 + 0.5 * sin(x * 9.5e-4 + y * 7.2e-4 + 0.4) * cos(y * 1.05e-3 - x * 8.3e-4 + 1.2);
  const f = 1 - Math.abs(sin(x * 3.1e-3 - y * 2.6e-3 + 1.7) * cos(y * 3.4e-3 + x * 2.3e-3 - 0.6));
  // The weights sum to 1 (0.35 + 0.4 + 0.25, and 0.5 + 0.32 + 0.18 inside), so detail keeps the 0
  // to 1 range of its parts.
  const detail = (a * 0.5 + b * b * 0.32 + c * c * 0.18) * 0.35 + m * 0.4 + f * f * 0.25;
  return Math.min(1, Math.max(0, detail));
}

/**
 * A start point with the offset to its end; the squared length is kept so that distance tests need
 * not recompute it.
 */
interface Segment {
  x: number;
  y: number;
  dx: number;
  dy: number;
  lengthSq: number;
}

function segmentBetween([x, y]: readonly number[], [toX, toY]: readonly number[]): Segment {
  const dx = toX - x;
  const dy = toY - y;
  return { x, y, dx, dy, lengthSq: dx * dx + dy * dy };
}

function distanceSqTo(segment: Segment, lx: number, ly: number): number {
  const px = lx - segment.x;
  const py = ly - segment.y;
  // A segment this short is treated as a point, which also avoids dividing by zero.
  if (segment.lengthSq <= 1) return px * px + py * py;
  // Projects onto the line and clamps to its ends. From (0,0) to (10,0), the point (13,4) gives
  // 1.3, clamped to 1, and a squared distance of 9 + 16 = 25.
  const t = Math.min(1, Math.max(0, (px * segment.dx + py * segment.dy) / segment.lengthSq));
  const awayX = px - t * segment.dx;
  const awayY = py - t * segment.dy;
  return awayX * awayX + awayY * awayY;
}

function nearestSq(lx: number, ly: number, line: readonly Segment[]): number {
  let nearest = Infinity;
  for (const segment of line) nearest = Math.min(nearest, distanceSqTo(segment, lx, ly));
  return nearest;
}

/**
 * Joins neighbouring points, so n points give n - 1 segments; no closing segment is added. Being a
 * const, it must stand above the lines built from it.
 */
const lineOf = (points: readonly (readonly number[])[]) =>
  points.slice(1).map((point, index) => segmentBetween(points[index], point));

const RIDGES = STARTER_RIDGES.map(({ from, to, heightM, width }) => ({
  segment: segmentBetween(from, to),
  heightM,
  width,
}));
type IslandRidge = (typeof RIDGES)[number];

const LOOP = lineOf(STARTER_ROUTE_LOOP);
const SPUR = lineOf(STARTER_ROUTE_SPUR);
const LAKE_RIVER = lineOf(STARTER_LAKE_RIVER);
const FALLS_RIVER = lineOf(STARTER_FALLS_RIVER);

/** The features that can matter anywhere in one cell of the island. */
interface Surroundings {
  /**
   * Still in world units, while the segments are in legacy units.
   */
  clearings: readonly { x: number; y: number; radius: number }[];
  ridges: readonly IslandRidge[];
  loop: readonly Segment[];
  spur: readonly Segment[];
  lakeRiver: readonly Segment[];
  fallsRiver: readonly Segment[];
}

/** Legacy units along one side of a cell, and from its middle to a corner (rounded up). */
const CELL_SIZE = 131_072;
const HALF_DIAGONAL = 92_683;
const CELL_COLUMNS = Math.floor((STARTER_ISLAND_BOUNDS.maxX - STARTER_ISLAND_BOUNDS.minX) / CELL_SIZE) + 1;
const CELL_ROWS = Math.floor((STARTER_ISLAND_BOUNDS.maxY - STARTER_ISLAND_BOUNDS.minY) / CELL_SIZE) + 1;
/**
 * Shared by all calls and filled on demand, row by row. An entry is never dropped, and it stays
 * valid because the features are constants.
 */
const cells = new Array<Surroundings | undefined>(CELL_COLUMNS * CELL_ROWS).fill(undefined);

/** Most points lie near few features, and asking each one is what made the island slow. */
function surroundingsOf(lx: number, ly: number): Surroundings {
  // Callers must have checked the bounds: a column outside the grid would land in another row's
  // cell.
  const column = Math.floor((lx - STARTER_ISLAND_BOUNDS.minX) / CELL_SIZE);
  const row = Math.floor((ly - STARTER_ISLAND_BOUNDS.minY) / CELL_SIZE);
  const index = row * CELL_COLUMNS + column;
  cells[index] ??= surveyCell(column, row);
  return cells[index];
}

/**
 * Measures from the cell's middle and adds the half diagonal to each reach, so a feature that
 * touches any point of the cell is kept. Some extras get in, and the shaping steps reject them by
 * exact distance. A reach of 260,000 keeps segments up to 352,683 away.
 */
function surveyCell(column: number, row: number): Surroundings {
  const x = STARTER_ISLAND_BOUNDS.minX + (column + 0.5) * CELL_SIZE;
  const y = STARTER_ISLAND_BOUNDS.minY + (row + 0.5) * CELL_SIZE;
  const within = (segment: Segment, reach: number) =>
    distanceSqTo(segment, x, y) <= (reach + HALF_DIAGONAL) ** 2;
  return {
    clearings: STARTER_CLEARINGS.filter((clearing) => {
      const dx = x - clearing.x / LEGACY_TO_WORLD_SCALE;
      const dy = y - clearing.y / LEGACY_TO_WORLD_SCALE;
      return dx * dx + dy * dy <= (clearing.radius / LEGACY_TO_WORLD_SCALE + HALF_DIAGONAL) ** 2;
    }),
    ridges: RIDGES.filter((ridge) => within(ridge.segment, 1.4 * ridge.width)),
    loop: LOOP.filter((segment) => within(segment, 260_000)),
    spur: SPUR.filter((segment) => within(segment, 260_000)),
    lakeRiver: LAKE_RIVER.filter((segment) => within(segment, 520_000)),
    fallsRiver: FALLS_RIVER.filter((segment) => within(segment, 620_000)),
  };
}
