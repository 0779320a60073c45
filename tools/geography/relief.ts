import { regionAt, signedCoastDistance } from "@brindova/content/world-geography/coast";
import { COASTLINE_RINGS } from "@brindova/content/world-geography/coastlines";
import { REGION_ORDER, type RegionId } from "@brindova/content/world-geography/regions";
import { DRIFTLINE_ANCHOR, WORLD_DIMENSIONS, wrapDelta } from "@brindova/content/world-geography/units";
import { strokeDepth } from "./landmasses";
import { gradientNoise } from "./noise";
import { ATLAS_UNIT } from "./start";

export const RASTER_WIDTH = 768;
export const RASTER_HEIGHT = 576;

const SURFACE = { none: 0, sand: 1, marsh: 2, river: 3, rock: 4, lava: 5, reef: 6, snow: 7 } as const;

/** How high a region rises inland, how rough it is and how much forest it bears: all from 0 to 15. */
// biome-ignore format: a region a line
const CHARACTER: Readonly<Record<RegionId, { rise: number; rough: number; forest: number }>> = {
  "coastal-meadow": { rise: 2.6, rough: 1.4, forest: 8 },
  "reed-marsh":     { rise: 2.2, rough: 1.4, forest: 5 },
  "wind-cliffs":    { rise: 4.8, rough: 3.0, forest: 8 },
  "dark-basalt":    { rise: 4.6, rough: 3.0, forest: 3 },
  "luminous-reef":  { rise: 4.2, rough: 2.4, forest: 10 },
  "pale-shoals":    { rise: 2.8, rough: 1.8, forest: 4 },
};

/** Mountain ranges in atlas units, as strokes with the height of their crest: travellers must find a way around. */
// biome-ignore format: a range a line
const RANGES: readonly (readonly [x1: number, y1: number, x2: number, y2: number, radius: number, crest: number])[] = [
  [312, 84, 346, 88, 11, 13.5], [346, 88, 384, 104, 12, 14], [384, 104, 392, 142, 12, 13.5], [410, 104, 452, 112, 10, 12.5], [478, 112, 498, 118, 8, 12],
  [680, 108, 740, 106, 10, 12.5], [752, 112, 784, 124, 11, 13], [806, 134, 828, 178, 15, 14.5], [836, 206, 862, 226, 10, 13],
  [836, 396, 846, 428, 9, 13], [800, 446, 822, 452, 8, 11.5],
  [242, 474, 242, 475, 18, 14], [186, 522, 213, 511, 9, 12], [262, 510, 288, 497, 9, 11.5], [298, 506, 318, 538, 7, 10.5],
  [130, 300, 176, 318, 9, 9.4], [536, 566, 552, 580, 8, 9.6],
];

export interface Texel {
  terrain: number;
  surface: number;
}

interface Place {
  /** In atlas units. */
  x: number;
  y: number;
  /** Atlas units to the coast: positive on land. */
  coast: number;
  region: RegionId;
  /** How far up a mountain range, from 0 to 1. */
  range: number;
  elevation: number;
}

/** The coarse look of the world at the centre of a texel. */
export function texelAt(column: number, row: number): Texel {
  const worldX = ((column + 0.5) / RASTER_WIDTH) * WORLD_DIMENSIONS.width;
  const worldY = ((row + 0.5) / RASTER_HEIGHT) * WORLD_DIMENSIONS.height;
  const place = placeAt(worldX, worldY);
  const isStart = Math.hypot(worldX - DRIFTLINE_ANCHOR.x, worldY - DRIFTLINE_ANCHOR.y) < 72_000;
  return {
    terrain: (nibble(place.elevation) << 4) | Math.round(forestAt(place)),
    surface: ((isStart ? SURFACE.none : surfaceAt(place)) << 5) | (REGION_ORDER.indexOf(place.region) << 2),
  };
}

/** A plateau of 6 would lie at 0.4, where the terrain changes its formula: the ground would tremble there. */
function nibble(elevation: number): number {
  const whole = Math.round(elevation);
  if (whole !== 6) return whole;
  return elevation < 6 ? 5 : 7;
}

function placeAt(worldX: number, worldY: number): Place {
  const x = worldX / ATLAS_UNIT;
  const y = worldY / ATLAS_UNIT;
  const signed = signedCoastDistance(worldX, worldY) / ATLAS_UNIT;
  // The world model looks only so far for a coast; the colour of the sea reaches farther.
  const nearest =
    signed > -1 ? { distance: -signed, region: regionAt(worldX, worldY) } : nearestShore(worldX, worldY);
  const place = { x, y, coast: -nearest.distance, region: nearest.region, range: 0, elevation: 0 };
  place.range = rangeAt(place);
  place.elevation = elevationAt(place);
  return place;
}

const SHORE = COASTLINE_RINGS.flatMap(({ xs, ys, region }) =>
  Array.from(xs, (x, index) => ({ x, y: ys[index], region })).filter((_, index) => index % 3 === 0),
);

function nearestShore(x: number, y: number): { distance: number; region: RegionId } {
  let best = Number.POSITIVE_INFINITY;
  let region: RegionId = REGION_ORDER[0];
  for (const point of SHORE) {
    const dx = wrapDelta(point.x, x, WORLD_DIMENSIONS.width);
    const dy = wrapDelta(point.y, y, WORLD_DIMENSIONS.height);
    const distance = dx * dx + dy * dy;
    if (distance >= best) continue;
    best = distance;
    region = point.region;
  }
  return { distance: Math.sqrt(best) / ATLAS_UNIT, region };
}

/** 0 at sea, 2 at the shore, rising inland; only mountain ranges rise above 9. */
function elevationAt({ x, y, coast, region, range }: Place): number {
  if (coast < -0.6) return 0;
  const { rise, rough } = CHARACTER[region];
  const inland = 1 - Math.exp(-Math.max(0, coast) / 9);
  const hills = 0.8 * gradientNoise(x / 14, y / 14, 31) + 0.5 * gradientNoise(x / 5.5, y / 5.5, 32);
  const land = Math.min(9, Math.max(1.6, 2 + rise * inland + hills * rough * inland));
  return land + range * Math.max(0, crestAt(x, y) - land);
}

function crestAt(x: number, y: number): number {
  const nearest = RANGES.reduce((a, b) => (depthIn(b, x, y) > depthIn(a, x, y) ? b : a));
  return nearest[5] - 3.4 * Math.abs(gradientNoise(x / 6.5, y / 6.5, 34));
}

/** Ranges have spurs and valleys, and end before the sea. */
function rangeAt({ x, y, coast }: Place): number {
  if (coast < 3) return 0;
  const wx = x + 3.2 * gradientNoise(x / 11, y / 11, 35);
  const wy = y + 3.2 * gradientNoise(x / 11, y / 11, 36);
  const depth = Math.max(...RANGES.map((range) => depthIn(range, wx, wy) / range[4]));
  const spurs = 0.45 * gradientNoise(x / 4.6, y / 4.6, 33);
  const share = Math.min(1, Math.max(0, (depth + spurs) * 1.5)) * Math.min(1, (coast - 3) / 4);
  return share * share * (3 - 2 * share);
}

function depthIn([x1, y1, x2, y2, radius]: (typeof RANGES)[number], x: number, y: number): number {
  return strokeDepth(x, y, [x1, y1, x2, y2, radius]);
}

function forestAt({ x, y, coast, elevation, region }: Place): number {
  if (coast < 0.4) return 0;
  const groves = 0.5 + 0.95 * gradientNoise(x / 11, y / 11, 41) + 0.4 * gradientNoise(x / 3.6, y / 3.6, 42);
  const thinAir = elevation > 9 ? 0.35 : 1;
  // The meadow of the starting island goes on where the island's own rules end.
  const open = region === "coastal-meadow" && x < 92 ? 0.2 : 1;
  const forest = CHARACTER[region].forest * 1.5 * groves * thinAir * open * Math.min(1, coast / 2.5);
  return Math.min(15, Math.max(0, forest));
}

function surfaceAt(place: Place): number {
  const { x, y, coast, elevation, region, range } = place;
  const patches = gradientNoise(x / 8, y / 8, 51) + 0.5 * gradientNoise(x / 3, y / 3, 52);
  if (coast < 0) {
    return region === "luminous-reef" && coast > -9 + 4 * patches && patches > -0.3
      ? SURFACE.reef
      : SURFACE.none;
  }
  switch (region) {
    case "reed-marsh":
      return elevation < 5.4 && patches > -0.3 ? SURFACE.marsh : SURFACE.none;
    case "dark-basalt":
      if (coast > 6 && isFissure(x, y) && (range > 0.15 || patches > 0.3)) return SURFACE.lava;
      return range > 0.3 || patches < -0.45 ? SURFACE.rock : SURFACE.none;
    case "wind-cliffs":
      if (elevation > 10.4) return SURFACE.snow;
      return range > 0.25 || patches > 0.6 ? SURFACE.rock : SURFACE.none;
    case "pale-shoals":
      return patches > -0.25 || coast < 1.5 ? SURFACE.sand : SURFACE.none;
    default:
      if (range > 0.4) return SURFACE.rock;
      return coast < 1.4 && patches > -0.2 ? SURFACE.sand : SURFACE.none;
  }
}

/** Cracks run where the noise changes its sign. */
function isFissure(x: number, y: number): boolean {
  return Math.abs(gradientNoise(x / 9, y / 9, 55) + 0.4 * gradientNoise(x / 4, y / 4, 54)) < 0.07;
}

/** Packs a raster into runs and literals, as the world model unpacks it. */
export function packRaster(raster: Uint8Array): string {
  const packed: number[] = [];
  let literal: number[] = [];
  const flush = () => {
    if (literal.length > 0) packed.push(literal.length - 1, ...literal);
    literal = [];
  };
  for (let at = 0; at < raster.length; ) {
    let run = 1;
    while (run < 128 && at + run < raster.length && raster[at + run] === raster[at]) run++;
    if (run >= 3) {
      flush();
      packed.push(127 + run, raster[at]);
    } else {
      for (let index = 0; index < run; index++) {
        literal.push(raster[at]);
        if (literal.length === 128) flush();
      }
    }
    at += run;
  }
  flush();
  return Buffer.from(packed).toString("base64");
}
