import type { RegionId } from "@brindova/content/world-geography/regions";

/** A stroke of land in atlas units: a thick line from (x1, y1) to (x2, y2) with this radius. */
export type Stroke = readonly [x1: number, y1: number, x2: number, y2: number, radius: number];

export interface LandmassPlan {
  region: RegionId;
  name: string;
  strokes: readonly Stroke[];
  /** How many points its coast gets. */
  points: number;
}

/** The world's land, painted with a few strokes each. The first two keep their places: others are numbered after them. */
// biome-ignore format: a landmass a line
export const LANDMASS_PLANS: readonly LandmassPlan[] = [
  { region: "dark-basalt",    name: "Basalt",         points: 645, strokes: [[645,105,800,105,24],[780,120,820,200,36],[820,200,880,245,28],[740,215,745,250,22],[745,215,820,200,24]] },
  { region: "coastal-meadow", name: "Meadow",         points: 536, strokes: [[130,472,130,560,22],[94,562,130,562,26],[130,560,240,575,34],[200,445,245,560,40],[245,470,320,475,34],[205,438,300,470,28],[290,475,300,525,26],[315,466,350,468,13]] },
  { region: "reed-marsh",     name: "Marsh",          points: 520, strokes: [[80,215,90,280,24],[80,280,150,355,26],[85,215,150,225,20],[150,225,212,222,22],[140,300,250,338,26],[120,390,99,428,10],[130,360,118,392,14]] },
  { region: "wind-cliffs",    name: "Cliffs",         points: 560, strokes: [[262,97,300,78,19],[300,75,400,90,22],[400,95,500,118,24],[370,120,410,170,26],[368,165,368,200,16]] },
  { region: "luminous-reef",  name: "Reef",           points: 470, strokes: [[748,364,828,376,17],[828,376,850,440,26],[775,440,790,466,22],[800,450,885,450,24],[812,455,824,482,20]] },
  { region: "pale-shoals",    name: "Shoals",         points: 430, strokes: [[432,540,506,530,18],[415,557,470,600,16],[470,600,470,642,20],[500,545,560,590,26],[540,590,560,612,22]] },
  { region: "dark-basalt",    name: "Blackrock",      points: 34,  strokes: [[630,220,633,219,7]] },
  { region: "coastal-meadow", name: "Greenhead",      points: 38,  strokes: [[312,552,317,550,8]] },
  { region: "reed-marsh",     name: "Willow",         points: 34,  strokes: [[295,294,299,292,7]] },
  { region: "wind-cliffs",    name: "Southwind",      points: 34,  strokes: [[393,236,397,234,7]] },
  { region: "wind-cliffs",    name: "Spindrift",      points: 34,  strokes: [[291,189,295,188,7]] },
  { region: "luminous-reef",  name: "Outer Reef",     points: 34,  strokes: [[852,546,855,544,7]] },
  { region: "luminous-reef",  name: "Lagoon",         points: 34,  strokes: [[846,509,849,508,7]] },
  { region: "luminous-reef",  name: "Starlight",      points: 40,  strokes: [[934,560,939,564,9]] },
  { region: "pale-shoals",    name: "Eastern Shoal",  points: 40,  strokes: [[604,552,614,538,8]] },
  { region: "pale-shoals",    name: "Shellbank",      points: 34,  strokes: [[555,661,558,660,7]] },
  { region: "pale-shoals",    name: "Glasswash",      points: 40,  strokes: [[432,514,437,520,9]] },
];

/** How deep in a stroke a point lies, in atlas units: the radius on its line, 0 at its edge, negative outside. */
export function strokeDepth(x: number, y: number, [x1, y1, x2, y2, radius]: Stroke): number {
  const dx = x2 - x1;
  const dy = y2 - y1;
  const along = ((x - x1) * dx + (y - y1) * dy) / (dx * dx + dy * dy || 1);
  const t = Math.min(1, Math.max(0, along));
  return radius - Math.hypot(x - x1 - t * dx, y - y1 - t * dy);
}

/** The strength of a landmass at a point: land where it is above 0. Its coast wavers, small islands less. */
export function landStrength(plan: LandmassPlan, x: number, y: number): number {
  let strongest = Number.NEGATIVE_INFINITY;
  for (const stroke of plan.strokes) {
    const depth = strokeDepth(x, y, stroke);
    if (depth < -12) {
      if (depth > strongest) strongest = depth;
      continue;
    }
    const strength = depth + Math.min(9, 0.35 * stroke[4]) * coastNoise(x, y);
    if (strength > strongest) strongest = strength;
  }
  return strongest;
}

/** Smooth noise from -1 to 1 with bays of some 40 atlas units and smaller ones in them. */
export function coastNoise(x: number, y: number): number {
  return (
    0.56 * gradientNoise(x / 37, y / 37, 11) +
    0.3 * gradientNoise(x / 17, y / 17, 12) +
    0.2 * gradientNoise(x / 7.3, y / 7.3, 13)
  );
}

/** Gradient noise, about -1 to 1, the same on every run. */
export function gradientNoise(x: number, y: number, seed: number): number {
  const x0 = Math.floor(x);
  const y0 = Math.floor(y);
  const fx = x - x0;
  const fy = y - y0;
  const corner = (dx: number, dy: number) => {
    const angle = (latticeHash(x0 + dx, y0 + dy, seed) / 2 ** 32) * Math.PI * 2;
    return Math.cos(angle) * (fx - dx) + Math.sin(angle) * (fy - dy);
  };
  const ease = (t: number) => t * t * t * (t * (t * 6 - 15) + 10);
  const top = corner(0, 0) + ease(fx) * (corner(1, 0) - corner(0, 0));
  const bottom = corner(0, 1) + ease(fx) * (corner(1, 1) - corner(0, 1));
  return (top + ease(fy) * (bottom - top)) * 1.7;
}

function latticeHash(x: number, y: number, seed: number): number {
  let hash = Math.imul(x, 0x27d4eb2d) ^ Math.imul(y, 0x165667b1) ^ Math.imul(seed, 0x9e3779b1);
  hash = Math.imul(hash ^ (hash >>> 15), 0x85ebca6b);
  hash = Math.imul(hash ^ (hash >>> 13), 0xc2b2ae35);
  return (hash ^ (hash >>> 16)) >>> 0;
}
