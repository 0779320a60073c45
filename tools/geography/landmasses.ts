import type { RegionId } from "@brindova/content/world-geography/regions";
import { gradientNoise } from "./noise";

/** A stroke of land in atlas units: a thick line from (x1, y1) to (x2, y2) with this radius. */
export type Stroke = readonly [x1: number, y1: number, x2: number, y2: number, radius: number];

export interface LandmassPlan {
  region: RegionId;
  strokes: readonly Stroke[];
  /** Strokes of water: bays, sounds and lagoons. */
  water?: readonly Stroke[];
  /** How many points its coast gets. */
  points: number;
}

// biome-ignore format: a landmass a paragraph
const NAMED_LAND: readonly LandmassPlan[] = [
  { region: "dark-basalt", points: 645,
    strokes: [[640,104,700,102,20],[700,102,800,104,24],[790,112,822,178,34],[828,190,882,248,26],[736,226,748,252,22],[748,222,812,204,22],[882,248,906,262,12],[836,108,872,96,12]],
    water: [[712,150,770,160,13],[852,150,900,170,10],[786,262,800,240,9],[664,130,690,122,7]] },
  { region: "coastal-meadow", points: 536,
    strokes: [[124,470,122,560,20],[108,561,122,560,12],[122,560,176,580,24],[176,580,250,578,26],[200,432,290,446,23],[290,446,330,462,16],[140,455,200,436,20],[250,566,296,534,14],[296,534,318,506,13],[315,466,350,468,13],[318,508,346,472,9],[160,470,300,500,32],[160,540,270,540,26],[240,590,242,606,10]],
    water: [[84,518,104,514,10],[86,525,86,595,12],[373,466,373,478,11],[198,622,210,594,7],[350,508,364,500,8],[160,406,172,424,8],[270,408,267,421,4.5],[276,590,300,566,9],[132,606,150,590,7]] },
  { region: "reed-marsh", points: 560,
    strokes: [[84,212,90,280,22],[80,280,150,355,26],[85,215,150,225,19],[150,225,214,222,20],[140,300,256,338,25],[122,390,100,428,10],[132,360,118,392,14],[214,222,236,206,10],[256,338,276,330,12]],
    water: [[150,262,190,254,10],[58,330,84,340,7],[196,368,206,342,6],[108,246,122,262,5]] },
  { region: "wind-cliffs", points: 580,
    strokes: [[250,96,300,78,17],[300,75,400,90,22],[400,95,512,118,22],[370,120,410,170,26],[366,165,368,202,14],[512,118,536,132,10],[330,70,338,52,10],[276,76,288,72,12]],
    water: [[330,118,348,100,8],[440,140,452,118,8],[470,80,478,98,6],[392,206,398,180,5],[286,110,296,96,4]] },
  { region: "luminous-reef", points: 520,
    strokes: [[736,362,828,376,16],[828,376,852,440,23],[773,440,790,466,20],[796,450,886,450,22],[812,455,824,484,18],[886,450,904,432,9]],
    water: [[800,412,816,420,9],[846,474,862,462,6]] },
  { region: "pale-shoals", points: 520,
    strokes: [[438,542,506,530,17],[414,557,470,600,15],[470,600,470,644,17],[500,545,560,590,24],[540,590,560,614,20],[560,590,590,606,9],[506,528,526,514,9]],
    water: [[494,586,508,606,7],[446,556,470,566,5]] },
  { region: "dark-basalt",     points: 40, strokes: [[629,221,634,218,8]] },
  { region: "coastal-meadow",     points: 44, strokes: [[312,553,318,549,8]] },
  { region: "reed-marsh",        points: 40, strokes: [[294,295,300,291,8]] },
  { region: "wind-cliffs",     points: 40, strokes: [[391,237,398,231,10]] },
  { region: "wind-cliffs",     points: 40, strokes: [[290,190,296,187,8]] },
  { region: "luminous-reef",    points: 40, strokes: [[851,547,856,542,8]] },
  { region: "luminous-reef",        points: 40, strokes: [[845,510,850,507,8]] },
  { region: "luminous-reef",     points: 48, strokes: [[933,559,941,565,10]] },
  { region: "pale-shoals", points: 48, strokes: [[603,554,615,537,9]] },
  { region: "pale-shoals",     points: 40, strokes: [[554,662,559,658,8]] },
  { region: "pale-shoals",     points: 44, strokes: [[430,514,438,521,9]] },
  { region: "coastal-meadow",  points: 64, strokes: [[62,563,72,561,10]] },
];

/** Islets off the coasts, in chains that lead on from the capes: a middle and a radius, or a whole stroke. */
// biome-ignore format: a chain a line
const ISLETS: Record<RegionId, readonly (readonly [x: number, y: number, radius: number] | Stroke)[]> = {
  "coastal-meadow": [
    [332,536,3.4], [340,562,3.6], [330,576,2.8], [318,588,2.4],
    [238,396,3.6], [256,390,2.8],
    [186,627,3.4], [202,638,2.6],
  ],
  "reed-marsh": [
    [206,254,226,258,3], [240,252,2.8], [196,278,3.2], [216,276,2.4],
    [284,306,3.2], [308,280,3], [314,298,2.6],
    [46,302,3.6], [40,318,2.8],
  ],
  "wind-cliffs": [
    [554,140,4.2], [567,150,3.2], [576,142,2.4],
    [410,222,3.4], [420,212,2.6], [376,222,2.6],
    [358,50,3.2], [371,45,2.5],
    [312,172,3.2], [306,206,2.8],
  ],
  "dark-basalt": [
    [898,100,5], [911,108,4], [922,118,3.2], [930,130,2.5],
    [920,280,5], [932,292,4], [941,305,3.2],
    [648,236,3.2], [662,226,2.6], [616,204,2.8],
    [716,190,3.6], [728,200,2.8],
  ],
  "luminous-reef": [
    [866,526,3.8], [876,556,3.6], [893,567,4.4], [910,576,3.4], [918,546,3],
    [896,398,5], [908,410,4.2], [918,424,3.4], [924,438,2.6],
    [748,404,4], [738,416,3.2], [752,424,2.8],
    [712,380,3.4], [702,392,2.6],
  ],
  "pale-shoals": [
    [588,626,600,632,2.8], [610,640,618,650,2.6],
    [636,562,646,548,3.6], [652,534,656,526,2.8],
    [396,580,392,592,2.8], [490,662,500,674,3.2], [518,680,530,684,2.6],
  ],
};

/**
 * The world's land, painted with a few strokes each. The first two keep their places: others are numbered after them.
 */
export const LANDMASS_PLANS: readonly LandmassPlan[] = [
  ...NAMED_LAND,
  ...Object.entries(ISLETS).flatMap(([region, islets]) =>
    islets.map((islet) => ({
      region: region as RegionId,
      strokes: [islet.length === 3 ? ([islet[0], islet[1], islet[0], islet[1], islet[2]] as const) : islet],
      points: 16,
    })),
  ),
];

/** How deep in a stroke a point lies, in atlas units: the radius on its line, 0 at its edge, negative outside. */
export function strokeDepth(x: number, y: number, [x1, y1, x2, y2, radius]: Stroke): number {
  const dx = x2 - x1;
  const dy = y2 - y1;
  const along = ((x - x1) * dx + (y - y1) * dy) / (dx * dx + dy * dy || 1);
  const t = Math.min(1, Math.max(0, along));
  return radius - Math.hypot(x - x1 - t * dx, y - y1 - t * dy);
}

/** How far two strokes flow into each other where they meet. */
const BLEND = 4;
/** Farther from all strokes than this there is nothing but sea. */
const REACH = 26;

const FRAMES = LANDMASS_PLANS.map(({ strokes }) => ({
  left: Math.min(...strokes.map(([x1, , x2, , radius]) => Math.min(x1, x2) - radius)) - REACH,
  right: Math.max(...strokes.map(([x1, , x2, , radius]) => Math.max(x1, x2) + radius)) + REACH,
  top: Math.min(...strokes.map(([, y1, , y2, radius]) => Math.min(y1, y2) - radius)) - REACH,
  bottom: Math.max(...strokes.map(([, y1, , y2, radius]) => Math.max(y1, y2) + radius)) + REACH,
}));

/** The strength of every landmass at a point: land where it is above 0. */
export function landStrengths(x: number, y: number): number[] {
  const isNear = FRAMES.map(
    (frame) => x > frame.left && x < frame.right && y > frame.top && y < frame.bottom,
  );
  if (!isNear.includes(true)) return isNear.map(() => -REACH);
  const noise = coastNoise(x, y);
  const wx = x + 8 * gradientNoise(x / 52, y / 52, 21) + 3 * gradientNoise(x / 19, y / 19, 22);
  const wy = y + 8 * gradientNoise(x / 52, y / 52, 23) + 3 * gradientNoise(x / 19, y / 19, 24);
  return LANDMASS_PLANS.map(({ strokes, water = [] }, index) => {
    if (!isNear[index]) return -REACH;
    const land = blended(strokes, wx, wy, noise);
    return Math.min(land, -blended(water, wx, wy, -0.6 * noise));
  });
}

function blended(strokes: readonly Stroke[], x: number, y: number, noise: number): number {
  let deepest = Number.NEGATIVE_INFINITY;
  let sum = 0;
  for (const stroke of strokes) {
    const strength = strokeDepth(x, y, stroke) + Math.min(20, 0.85 * stroke[4]) * noise;
    if (strength > deepest) {
      sum = sum * Math.exp((deepest - strength) / BLEND) + 1;
      deepest = strength;
    } else sum += Math.exp((strength - deepest) / BLEND);
  }
  return strokes.length === 0 ? deepest : deepest + BLEND * Math.log(sum);
}

/** From -1 to 1: headlands and bays some 40 atlas units apart, with smaller and smaller ones in them. */
function coastNoise(x: number, y: number): number {
  return (
    0.46 * gradientNoise(x / 33, y / 33, 11) +
    0.4 * gradientNoise(x / 15, y / 15, 12) +
    0.2 * gradientNoise(x / 7, y / 7, 13) +
    0.08 * gradientNoise(x / 3.3, y / 3.3, 14)
  );
}
