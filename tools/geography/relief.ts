import { regionAt, signedCoastDistance } from "@brindova/content/world-geography/coast";
import { REGION_ORDER } from "@brindova/content/world-geography/regions";
import { DRIFTLINE_ANCHOR, WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import { gradientNoise, LANDMASS_PLANS, landStrength } from "./landmasses";
import { ATLAS_UNIT } from "./start";

export const RASTER_WIDTH = 768;
export const RASTER_HEIGHT = 576;

const SURFACE = { none: 0, sand: 1, marsh: 2, river: 3, rock: 4, lava: 5, reef: 6, snow: 7 } as const;

/** How high a region rises inland, where its spine runs, and how much forest it bears: all from 0 to 15. */
// biome-ignore format: a region a line
const CHARACTER: Record<string, { rise: number; rough: number; forest: number }> = {
  "coastal-meadow": { rise: 5.2, rough: 2.4, forest: 7 },
  "reed-marsh":     { rise: 2.6, rough: 1.4, forest: 5 },
  "wind-cliffs":    { rise: 7.6, rough: 3.2, forest: 6 },
  "dark-basalt":    { rise: 7.2, rough: 3.4, forest: 2.4 },
  "luminous-reef":  { rise: 4.4, rough: 2.2, forest: 8 },
  "pale-shoals":    { rise: 3.2, rough: 1.8, forest: 3.4 },
};

/** Mountain spines in atlas units: where travellers must find a way around. */
// biome-ignore format: a spine a line
const SPINES: readonly (readonly [x1: number, y1: number, x2: number, y2: number, width: number, height: number])[] = [
  [318, 84, 366, 92, 7, 14],
  [408, 108, 452, 112, 7, 13],
  [380, 136, 396, 160, 6, 13],
  [700, 104, 748, 108, 7, 13],
  [806, 134, 826, 176, 10, 14],
  [838, 212, 862, 230, 7, 12],
  [212, 548, 236, 552, 7, 12],
  [246, 496, 268, 500, 6, 12],
  [836, 404, 844, 424, 6, 12],
];

interface Texel {
  terrain: number;
  surface: number;
}

/** The coarse look of the world at the centre of a texel. */
export function texelAt(column: number, row: number): Texel {
  const worldX = ((column + 0.5) / RASTER_WIDTH) * WORLD_DIMENSIONS.width;
  const worldY = ((row + 0.5) / RASTER_HEIGHT) * WORLD_DIMENSIONS.height;
  const x = worldX / ATLAS_UNIT;
  const y = worldY / ATLAS_UNIT;
  const coast = signedCoastDistance(worldX, worldY) / ATLAS_UNIT;
  const region = coast > -1.5 ? regionAt(worldX, worldY) : nearestRegion(x, y);
  const elevation = elevationAt(x, y, coast, region);
  const forest = forestAt(x, y, coast, elevation, region);
  const isStart = Math.hypot(worldX - DRIFTLINE_ANCHOR.x, worldY - DRIFTLINE_ANCHOR.y) < 72_000;
  const surface = isStart ? SURFACE.none : surfaceAt(x, y, coast, elevation, region);
  return {
    terrain: (Math.round(elevation) << 4) | Math.round(forest),
    surface: (surface << 5) | (REGION_ORDER.indexOf(region) << 2),
  };
}

/** 0 at sea, 2 at the shore, rising inland; never a plateau, and only spines above 9. */
function elevationAt(x: number, y: number, coast: number, region: string): number {
  if (coast < -0.6) return 0;
  const { rise, rough } = CHARACTER[region];
  const inland = 1 - Math.exp(-Math.max(0, coast) / 9);
  const hills =
    (0.7 * gradientNoise(x / 13, y / 13, 31) + 0.4 * gradientNoise(x / 5, y / 5, 32)) * rough * inland;
  const land = Math.min(9, Math.max(1.6, 2 + rise * inland + hills));
  return Math.max(land, spineAt(x, y, coast));
}

function spineAt(x: number, y: number, coast: number): number {
  if (coast < 5) return 0;
  let highest = 0;
  for (const [x1, y1, x2, y2, width, height] of SPINES) {
    const t = Math.min(
      1,
      Math.max(0, ((x - x1) * (x2 - x1) + (y - y1) * (y2 - y1)) / ((x2 - x1) ** 2 + (y2 - y1) ** 2)),
    );
    const away =
      Math.hypot(x - x1 - t * (x2 - x1), y - y1 - t * (y2 - y1)) + 1.6 * gradientNoise(x / 4, y / 4, 33);
    const share = 1 - away / width;
    if (share > 0) highest = Math.max(highest, height * Math.min(1, share * 1.7));
  }
  return highest;
}

function forestAt(x: number, y: number, coast: number, elevation: number, region: string): number {
  if (coast < 0.4) return 0;
  const groves = 0.5 + 0.75 * gradientNoise(x / 10, y / 10, 41) + 0.35 * gradientNoise(x / 3.6, y / 3.6, 42);
  const thinAir = elevation > 9 ? 0.35 : 1;
  return Math.min(
    15,
    Math.max(0, CHARACTER[region].forest * 1.5 * groves * thinAir * Math.min(1, coast / 2.5)),
  );
}

function surfaceAt(x: number, y: number, coast: number, elevation: number, region: string): number {
  const patches = gradientNoise(x / 8, y / 8, 51) + 0.5 * gradientNoise(x / 3, y / 3, 52);
  if (coast < 0)
    return region === "luminous-reef" && coast > -7 && patches > -0.25 ? SURFACE.reef : SURFACE.none;
  switch (region) {
    case "reed-marsh":
      return elevation < 5.5 && patches > -0.35 ? SURFACE.marsh : SURFACE.none;
    case "dark-basalt":
      if (coast > 6 && patches > 0.62) return SURFACE.lava;
      return patches < -0.4 ? SURFACE.rock : SURFACE.none;
    case "wind-cliffs":
      if (elevation > 8.6) return SURFACE.snow;
      return patches > 0.5 ? SURFACE.rock : SURFACE.none;
    case "pale-shoals":
      return patches > -0.2 ? SURFACE.sand : SURFACE.none;
    case "coastal-meadow":
      return coast < 1.2 && patches > 0.1 ? SURFACE.sand : SURFACE.none;
    default:
      return coast < 2 && patches > -0.1 ? SURFACE.sand : SURFACE.none;
  }
}

/** Far out at sea the nearest land still names the waters. */
function nearestRegion(x: number, y: number): (typeof REGION_ORDER)[number] {
  const strengths = LANDMASS_PLANS.map((plan) => landStrength(plan, x, y));
  return LANDMASS_PLANS[strengths.indexOf(Math.max(...strengths))].region;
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
