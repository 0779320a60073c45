import {
  COAST_BUCKET_COLUMNS,
  type CoastSegment,
  isInsideLand,
  nearbyCoastSegments,
  segmentDistanceSq,
} from "./coastlines";
import { LANDMASSES, type Landmass } from "./data/landmasses";
import { REGION_ORDER, REGIONS, type Region, type RegionId } from "./regions";
import { coastUndulation, MOST_UNDULATION } from "./undulation";
import { LEGACY_TO_WORLD_SCALE, WORLD_DIMENSIONS, wrapWorldPoint } from "./units";

export { coastUndulation, continentalSwell } from "./undulation";

/** The authored map: regions, and the coasts as rings in atlas units. */
export const WORLD_GEOGRAPHY: {
  readonly regions: readonly Region[];
  readonly landmasses: readonly Landmass[];
} = Object.freeze({ regions: REGIONS, landmasses: LANDMASSES });

/** The distance given where no coast is near, in world units. */
export const NO_COAST_DISTANCE = 131_072 * LEGACY_TO_WORLD_SCALE;

/*
 * Nearly all samples ask about the same few places again and again. Each bucket is therefore divided into 32 × 32 fine
 * cells. A cell keeps only the segments that can be nearest to any of its points, in their order, and whether all of
 * it is land or sea. Every answer is the same to the last bit as without cells.
 */
const FINE_PER_BUCKET = 32;
const FINE_CELL = WORLD_DIMENSIONS.width / COAST_BUCKET_COLUMNS / FINE_PER_BUCKET;
const FINE_COLUMNS = COAST_BUCKET_COLUMNS * FINE_PER_BUCKET;
const HALF_DIAGONAL = FINE_CELL * Math.SQRT1_2;
const MOST_CELLS = 65_536;

interface CoastCell {
  segments: readonly CoastSegment[];
  /** Whether the whole cell is land or sea; nothing where the coast runs through. */
  land: boolean | null;
  /** Sea, and so far out that no undulation brings a coast near. */
  openSea: boolean;
}

const cells = new Map<number, CoastCell>();

function cellAt(x: number, y: number): CoastCell {
  const column = Math.floor(x / FINE_CELL);
  const row = Math.floor(y / FINE_CELL);
  const key = row * FINE_COLUMNS + column;
  const known = cells.get(key);
  if (known) return known;
  const cell = makeCell((column + 0.5) * FINE_CELL, (row + 0.5) * FINE_CELL);
  if (cells.size >= MOST_CELLS) cells.clear();
  cells.set(key, cell);
  return cell;
}

function makeCell(centreX: number, centreY: number): CoastCell {
  const near = nearbyCoastSegments(centreX, centreY);
  const distances = near.map((segment) => Math.sqrt(segmentDistanceSq(centreX, centreY, segment)));
  const nearest = distances.reduce((a, b) => Math.min(a, b), Number.POSITIVE_INFINITY);
  const reach = nearest + 2 * (HALF_DIAGONAL + 1);
  const land = nearest > HALF_DIAGONAL + 1 ? isInsideLand(centreX, centreY) : null;
  return {
    segments: near.filter((_, index) => distances[index] <= reach),
    land,
    openSea: land === false && nearest > HALF_DIAGONAL + MOST_UNDULATION,
  };
}

/** The distance to the nearest authored coast, without its undulation: infinite far out at sea. Takes wrapped points. */
export function nearestCoastDistance(x: number, y: number): number {
  const { segments } = cellAt(x, y);
  let best = Number.POSITIVE_INFINITY;
  for (let index = 0; index < segments.length; index++) {
    const distanceSq = segmentDistanceSq(x, y, segments[index]);
    if (distanceSq < best) best = distanceSq;
  }
  return Math.sqrt(best);
}

/** How far the coast is, in world units: positive on land, negative at sea. */
export function signedCoastDistance(x: number, y: number): number {
  const point = wrapWorldPoint(x, y);
  const nearest = nearestCoastDistance(point.x, point.y);
  const distance = nearest === Number.POSITIVE_INFINITY ? NO_COAST_DISTANCE : nearest;
  const inside = cellAt(point.x, point.y).land ?? isInsideLand(point.x, point.y);
  return (inside ? distance : -distance) + coastUndulation(point.x, point.y);
}

/** Whether a wrapped point lies out at sea, in less time than its distance takes. Near a coast it may say no. */
export function isOpenSea(x: number, y: number): boolean {
  return cellAt(x, y).openSea;
}

/** The region of the nearest coast, also out at sea. */
export function regionAt(x: number, y: number): RegionId {
  const point = wrapWorldPoint(x, y);
  const { segments } = cellAt(point.x, point.y);
  let best = Number.POSITIVE_INFINITY;
  let region: RegionId = REGION_ORDER[0];
  for (let index = 0; index < segments.length; index++) {
    const distanceSq = segmentDistanceSq(point.x, point.y, segments[index]);
    if (distanceSq < best) {
      best = distanceSq;
      region = segments[index].region;
    }
  }
  return region;
}
