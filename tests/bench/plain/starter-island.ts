/*
 * Shapes the starter island at one point by passing through its features in a fixed order and
 * changing a running height, with water, lava, sand, rock and marsh beside it. Later features
 * blend over what earlier ones left, and trails and clearings come last, so the order is part of
 * the result. The biome is chosen at the end from the finished values. Points at sea or outside
 * the island's bounds give undefined.
 */
import { angleOf, cos, power, sin } from "@brindova/content/steady-math";
import { LEGACY_TO_WORLD_SCALE } from "@brindova/content/world-geography/units";
import type { BiomeId } from "@brindova/content/world-terrain/biomes";
import { smoothstep01 } from "@brindova/content/world-terrain/height-profile";
import type { StarterIslandSample } from "@brindova/content/world-terrain/starter-island";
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
} from "@brindova/content/world-terrain/starter-island-features";

type XY = readonly number[];
/**
 * Rises from 0 at a to 1 at b, so 1 - range(a, b, v) is a fade that is full up to a and gone from
 * b on.
 */
const range = (a: number, b: number, v: number) => smoothstep01((v - a) / (b - a));

function segmentDistance(px: number, py: number, [ax, ay]: XY, [bx, by]: XY): number {
  const dx = bx - ax;
  const dy = by - ay;
  const lengthSq = dx * dx + dy * dy;
  const gx = px - ax;
  const gy = py - ay;
  // Ends this close count as one point, which also avoids dividing by a length of zero.
  if (lengthSq <= 1) return Math.sqrt(gx * gx + gy * gy);
  const t = Math.min(1, Math.max(0, (gx * dx + gy * dy) / lengthSq));
  const awayX = gx - t * dx;
  const awayY = gy - t * dy;
  return Math.sqrt(awayX * awayX + awayY * awayY);
}

/**
 * slice(1) shifts the list by one, so points[index] is the point before the current one. A line
 * needs at least two points; with fewer the distance is Infinity.
 */
const lineDistance = (px: number, py: number, points: readonly XY[]) =>
  Math.min(...points.slice(1).map((point, index) => segmentDistance(px, py, points[index], point)));

/**
 * Mixes three broad waves that follow the legacy coordinates with two fine ones that follow world
 * coordinates. The inner weights add up to 1, and so do 0.35, 0.4 and 0.25, so the result stays
 * between 0 and 1.
 */
function noise(lx: number, ly: number, x: number, y: number): number {
  const { abs } = Math;
  const a = 1 - abs(sin(lx * 1.8e-6 + ly * 1.3e-6 + 0.6) * cos(ly * 1.9e-6 - lx * 1.1e-6 - 0.3));
  const b = 1 - abs(sin(lx * 5.4e-6 - ly * 4.7e-6 + 1.8) * cos(ly * 5.1e-6 + lx * 3.9e-6 + 0.9));
  const c = 1 - abs(sin(lx * 1.7e-5 + ly * 1.4e-5 - 2.2) * cos(ly * 1.6e-5 - lx * 1.2e-5 + 1.1));
  const m = 0.5 + 0.5 * sin(x * 9.5e-4 + y * 7.2e-4 + 0.4) * cos(y * 1.05e-3 - x * 8.3e-4 + 1.2);
  const f = 1 - abs(sin(x * 3.1e-3 - y * 2.6e-3 + 1.7) * cos(y * 3.4e-3 + x * 2.3e-3 - 0.6));
  return Math.min(1, Math.max(0, (a * 0.5 + b * b * 0.32 + c * c * 0.18) * 0.35 + m * 0.4 + f * f * 0.25));
}

/** Every feature is asked at every point, one after another. */
export function plainStarterIsland(x: number, y: number, d: number): StarterIslandSample | undefined {
  // Features are placed in legacy units, but clearings and the coast distance d use world units.
  const lx = x / LEGACY_TO_WORLD_SCALE;
  const ly = y / LEGACY_TO_WORLD_SCALE;
  const bounds = STARTER_ISLAND_BOUNDS;
  if (d <= 0 || lx < bounds.minX || lx > bounds.maxX || ly < bounds.minY || ly > bounds.maxY)
    return undefined;
  const from = (centre: { x: number; y: number }) =>
    Math.sqrt((lx - centre.x) * (lx - centre.x) + (ly - centre.y) * (ly - centre.y));

  let clearing = 0;
  for (const { x: cx, y: cy, radius } of STARTER_CLEARINGS) {
    const distance = Math.sqrt((x - cx) * (x - cx) + (y - cy) * (y - cy));
    // With a radius of 100 a clearing is full up to 45, half at 72.5 and gone at 100. Where
    // clearings overlap, the stronger counts.
    if (distance < radius) clearing = Math.max(clearing, 1 - range(0.45 * radius, radius, distance));
  }
  const n = noise(lx, ly, x, y);
  // Holds the ground, ridges and volcano down at the waterline and lets them reach full height 320
  // inland.
  const cf = range(0, 320, d);
  // Well inland, noise of 0.5 gives 2.2 + 5.5 + 7.25, or 14.95 metres.
  let h = 2.2 + (5.5 + 14.5 * n) * cf;
  let sand = d < 120 ? 1 - range(20, 120, d) : 0;
  let rock = 0;
  let lava = 0;
  let water = 0;
  let marsh = 0;
  let inWaterfall = false;
  let onVolcano = false;

  for (const { from: a, to: b, heightM, width } of STARTER_RIDGES) {
    const distance = segmentDistance(lx, ly, a, b);
    if (distance >= 1.4 * width) continue;
    const t = 1 - range(0, 1.35 * width, distance);
    // The highest ridge wins; overlapping ridges do not add up.
    h = Math.max(h, 4 + heightM * power(t, 1.35) * (0.72 + 0.42 * n) * cf);
    if (t > 0.35) rock = Math.max(rock, 0.85 * t);
  }

  const volcano = STARTER_VOLCANO;
  const toVolcano = from(volcano);
  if (toVolcano < 1.25 * volcano.baseRadius) {
    const s = 1 - range(0, volcano.baseRadius, toVolcano);
    const angle = angleOf(ly - volcano.y, lx - volcano.x);
    // The sine runs through nine waves around the cone, cutting gullies that scale its height
    // between 0.76 and 1. The noise shifts them so they do not run straight.
    let cone = volcano.peakHeightM * power(s, 1.15) * (0.88 + 0.12 * sin(9 * angle + 4 * n));
    // The crater is cut from the cone before it is compared with the ground, up to 52 metres deep
    // in the middle.
    if (toVolcano < volcano.craterRadius) cone -= 52 * (1 - range(0, volcano.craterRadius, toVolcano));
    if (toVolcano < volcano.lavaRadius) {
      lava = 0.55 + 0.45 * (1 - range(0.55 * volcano.lavaRadius, volcano.lavaRadius, toVolcano));
    }
    h = Math.max(h, cone * cf);
    onVolcano = s > 0.25;
    if (onVolcano) rock = Math.max(rock, s);
  }

  const lake = STARTER_LAKE.radius;
  const toLake = from(STARTER_LAKE);
  if (toLake < 1.55 * lake) {
    // The fade ends at 1.5 radii, inside the 1.55 tested above, so the shore has no step where the
    // lake stops counting.
    const k = 1 - range(0.85 * lake, 1.5 * lake, toLake);
    h = h * (1 - k) + STARTER_LAKE.surfaceM * k;
    if (toLake < 1.05 * lake) water = Math.max(water, 1 - range(0.72 * lake, 1.05 * lake, toLake));
  }
  const lagoon = STARTER_LAGOON.radius;
  const toLagoon = from(STARTER_LAGOON);
  if (toLagoon < 1.5 * lagoon) {
    const k = 1 - range(0.8 * lagoon, 1.45 * lagoon, toLagoon);
    // Blends towards a fixed 1.4 metres: a height of 9.4 at half strength becomes 4.7 + 0.7, or
    // 5.4.
    h = h * (1 - k) + 1.4 * k;
    sand = Math.max(sand, 0.85 * k);
    if (toLagoon < lagoon) water = Math.max(water, 1 - range(0.68 * lagoon, lagoon, toLagoon));
  }

  const toLakeRiver = lineDistance(lx, ly, STARTER_LAKE_RIVER);
  // Rivers scale the height found so far, so their valleys also cut through ridges. This one
  // leaves 58% in its middle, the falls river 45%.
  if (toLakeRiver < 520_000) h *= 1 - 0.42 * (1 - range(90_000, 520_000, toLakeRiver));
  if (toLakeRiver < 135_000) water = Math.max(water, 1 - range(55_000, 135_000, toLakeRiver));
  const toFallsRiver = lineDistance(lx, ly, STARTER_FALLS_RIVER);
  if (toFallsRiver < 620_000) h *= 1 - 0.55 * (1 - range(100_000, 620_000, toFallsRiver));
  if (toFallsRiver < 155_000) water = Math.max(water, 1 - range(65_000, 155_000, toFallsRiver));

  const falls = STARTER_FALLS;
  const toPool = from({ x: falls.poolX, y: falls.poolY });
  if (toPool < 1.2 * falls.poolRadius) {
    water = Math.max(water, 1 - range(0.65 * falls.poolRadius, 1.2 * falls.poolRadius, toPool));
    if (toPool < 0.72 * falls.poolRadius) inWaterfall = true;
  }
  if (from({ x: falls.lipX, y: falls.lipY }) < 190_000) {
    inWaterfall = true;
    water = Math.max(water, 0.78);
  }

  const toMarsh = from(STARTER_MARSH);
  if (toMarsh < STARTER_MARSH.radius) {
    const k = 1 - range(STARTER_MARSH.fullRadius, STARTER_MARSH.radius, toMarsh);
    marsh = 0.82 * k;
    h = h * (1 - 0.65 * k) + 2.2 * (0.65 * k);
  }

  const toLoop = lineDistance(lx, ly, STARTER_ROUTE_LOOP);
  const trail = Math.min(toLoop, lineDistance(lx, ly, STARTER_ROUTE_SPUR));
  const inRoute = trail < 105_000 && water < 0.52 && lava < 0.42 && clearing < 0.5;
  if (trail < 260_000) {
    const k = 0.45 * (1 - range(90_000, 260_000, trail));
    // Trails only bring high ground down, by 45% of the way to 46 at most: 100 becomes 75.7.
    if (h > 46) h = h * (1 - k) + 46 * k;
    // 0.36 lies under the 0.52 that makes a RIVER_WATER biome, so the loop can cross the lake
    // river.
    if (toLoop < 120_000 && toLakeRiver < 160_000) water = Math.min(water, 0.36);
  }

  // Comes after all other features, so the middle of a clearing is level at 2.4 metres, without
  // water, lava or rock.
  if (clearing > 0) {
    h = h * (1 - clearing) + 2.4 * clearing;
    water *= 1 - clearing;
    lava *= 1 - clearing;
    rock *= 1 - clearing;
  }

  // The first match wins: lava and water come before height, and height before the rules that
  // divide the island by legacy coordinates.
  const biome = (): BiomeId => {
    const forest = (isForest: boolean) => (isForest ? "DENSE_FOREST" : "COASTAL_MEADOW");
    if (lava >= 0.48) return "LAVA_FISSURE";
    if (water >= 0.52) return "RIVER_WATER";
    if (d < 42 || (sand > 0.62 && h < 8)) return "SAND_BEACH";
    if (onVolcano && h > 62) return h > 118 ? "VOLCANIC_PEAK" : "BASALT_PLAIN";
    if (h > 108) return "MOUNTAIN_PEAK";
    if (h > 64) return "MOUNTAIN_SLOPE";
    if (marsh >= 0.46 && h < 12) return "REED_MARSH";
    if (lx < 12_800_000 && ly > 35_000_000 && h < 32) return forest(n > 0.72 && !inRoute);
    if (lx < 10_600_000 && ly <= 35_000_000 && h > 26) return "WIND_CLIFFS";
    if (ly > 35_400_000 && lx >= 12_800_000 && lx <= 19_200_000 && h > 22) return "PINE_HIGHLAND";
    if (lx > 19_500_000 && ly > 32_800_000 && h > 28) return "ROCKY_FOOTHILLS";
    if (lx > 20_500_000 && ly <= 32_800_000 && h < 24) return forest(n > 0.68 && !inRoute && clearing < 0.2);
    if (ly < 32_000_000 && lx >= 11_000_000 && lx <= 19_500_000) return forest(!(n < 0.34 || inRoute));
    if (h > 36) return "PINE_HIGHLAND";
    return forest(n > 0.56 && !inRoute);
  };
  // Elevation squeezes metres into 0.08 to 0.98: a height of 34 gives 0.14 + 0.168, and from 170
  // up it stays at 0.98.
  return {
    heightM: h,
    elevation: Math.min(0.98, Math.max(0.08, 0.14 + (0.84 * h) / 170)),
    riverFactor: water,
    lavaFactor: lava,
    snowFactor: h > 112 && !onVolcano ? range(112, 138, h) : 0,
    marshFactor: marsh,
    sandFactor: sand,
    rockFactor: rock,
    inRoute,
    inWaterfall,
    biomeOverride: biome(),
  };
}
