import { LANDMASSES, type Landmass } from "./data/landmasses";
import { REGION_ORDER, REGIONS, type Region, type RegionId } from "./regions";
import { coastUndulation } from "./undulation";
import { LEGACY_TO_WORLD_SCALE, WORLD_DIMENSIONS, wrapDelta, wrapWorldPoint } from "./units";

export { coastUndulation, continentalSwell } from "./undulation";

const { width: WIDTH, height: HEIGHT } = WORLD_DIMENSIONS;

/** The authored map: regions, and the coasts as rings in atlas units. */
export const WORLD_GEOGRAPHY: {
  readonly regions: readonly Region[];
  readonly landmasses: readonly Landmass[];
} = Object.freeze({ regions: REGIONS, landmasses: LANDMASSES });

/** The distance given where no coast is near, in world units. */
export const NO_COAST_DISTANCE = 131_072 * LEGACY_TO_WORLD_SCALE;

export interface CoastlineRing {
  xs: Float64Array;
  ys: Float64Array;
  len: number;
  minX: number;
  maxX: number;
  minY: number;
  maxY: number;
  region: RegionId;
}

export interface CoastSegment {
  ax: number;
  ay: number;
  bx: number;
  by: number;
  region: RegionId;
}

export interface BucketedSegment extends CoastSegment {
  dx: number;
  dy: number;
  lenSq: number;
}

const SMOOTHING = 0.22;

export const COASTLINE_RINGS: readonly CoastlineRing[] = WORLD_GEOGRAPHY.landmasses.map(
  ({ region, points }) => {
    const xs = smoothRing(smoothRing(Float64Array.from(points, ([x]) => x * (WIDTH / 1000))));
    const ys = smoothRing(smoothRing(Float64Array.from(points, ([, y]) => y * (HEIGHT / 750))));
    return { xs, ys, len: xs.length, ...rangeOf(xs, "minX", "maxX"), ...rangeOf(ys, "minY", "maxY"), region };
  },
);

/** Cuts every corner: each point becomes two, a little towards its neighbours. One coordinate at a time. */
function smoothRing(ring: Float64Array): Float64Array {
  const { length } = ring;
  if (length < 3) return ring;
  const smooth = new Float64Array(length * 2);
  for (let index = 0; index < length; index++) {
    const kept = (1 - SMOOTHING) * ring[index];
    smooth[index * 2] = kept + SMOOTHING * ring[index === 0 ? length - 1 : index - 1];
    smooth[index * 2 + 1] = kept + SMOOTHING * ring[index === length - 1 ? 0 : index + 1];
  }
  return smooth;
}

function rangeOf<Least extends string, Most extends string>(values: Float64Array, least: Least, most: Most) {
  let min = Number.POSITIVE_INFINITY;
  let max = Number.NEGATIVE_INFINITY;
  for (const value of values) {
    if (value < min) min = value;
    if (value > max) max = value;
  }
  return { [least]: min, [most]: max } as Record<Least | Most, number>;
}

/** Every edge of every ring, in their order. */
export const COAST_SEGMENTS: readonly BucketedSegment[] = COASTLINE_RINGS.flatMap(segmentsOf);

function segmentsOf({ xs, ys, len, region }: CoastlineRing): BucketedSegment[] {
  const segments: BucketedSegment[] = [];
  for (let index = 0; index < len; index++) {
    const next = index === len - 1 ? 0 : index + 1;
    const [ax, ay, bx, by] = [xs[index], ys[index], xs[next], ys[next]];
    const dx = wrapDelta(bx, ax, WIDTH);
    const dy = wrapDelta(by, ay, HEIGHT);
    segments.push({ ax, ay, bx, by, region, dx, dy, lenSq: dx * dx + dy * dy });
  }
  return segments;
}

export const COAST_BUCKET_COLUMNS = 64;
export const COAST_BUCKET_ROWS = 48;

export function coastBucketKey(column: number, row: number): number {
  const wrappedRow = ((row % COAST_BUCKET_ROWS) + COAST_BUCKET_ROWS) % COAST_BUCKET_ROWS;
  const wrappedColumn = ((column % COAST_BUCKET_COLUMNS) + COAST_BUCKET_COLUMNS) % COAST_BUCKET_COLUMNS;
  return wrappedRow * COAST_BUCKET_COLUMNS + wrappedColumn;
}

/** Every segment, in each bucket that it touches. */
const buckets: BucketedSegment[][] = Array.from(
  { length: COAST_BUCKET_COLUMNS * COAST_BUCKET_ROWS },
  () => [],
);

for (const segment of COAST_SEGMENTS) {
  const { ax, ay, bx, by } = segment;
  const lastRow = bucketRow(Math.max(ay, by));
  const lastColumn = bucketColumn(Math.max(ax, bx));
  for (let row = bucketRow(Math.min(ay, by)); row <= lastRow; row++) {
    for (let column = bucketColumn(Math.min(ax, bx)); column <= lastColumn; column++) {
      buckets[coastBucketKey(column, row)].push(segment);
    }
  }
}

function bucketColumn(x: number): number {
  return Math.floor((x / WIDTH) * COAST_BUCKET_COLUMNS);
}

function bucketRow(y: number): number {
  return Math.floor((y / HEIGHT) * COAST_BUCKET_ROWS);
}

const nearbyCache = new Map<number, readonly BucketedSegment[]>();

/** The segments that come within three buckets of a wrapped point's own, each once. */
export function nearbyCoastSegments(x: number, y: number): readonly BucketedSegment[] {
  const column = bucketColumn(x);
  const row = bucketRow(y);
  const key = coastBucketKey(column, row);
  const known = nearbyCache.get(key);
  if (known) return known;
  const found = new Set<BucketedSegment>();
  for (let dr = -3; dr <= 3; dr++) {
    for (let dc = -3; dc <= 3; dc++) {
      for (const segment of buckets[coastBucketKey(column + dc, row + dr)]) found.add(segment);
    }
  }
  const segments = [...found];
  nearbyCache.set(key, segments);
  return segments;
}

export function segmentDistanceSq(x: number, y: number, segment: BucketedSegment): number {
  const gx = wrapDelta(x, segment.ax, WIDTH);
  const gy = wrapDelta(y, segment.ay, HEIGHT);
  if (segment.lenSq <= 0.000001) return gx * gx + gy * gy;
  const t = Math.min(1, Math.max(0, (gx * segment.dx + gy * segment.dy) / segment.lenSq));
  const ex = gx - t * segment.dx;
  const ey = gy - t * segment.dy;
  return ex * ex + ey * ey;
}

/*
 * Nearly all samples ask about the same few places again and again. Each bucket is therefore divided into 32 × 32 fine
 * cells. A cell keeps only the segments that can be nearest to any of its points, in their order, and whether all of
 * it is land or sea. Every answer is the same to the last bit as without cells.
 */
const FINE_PER_BUCKET = 32;
const FINE_CELL = WIDTH / COAST_BUCKET_COLUMNS / FINE_PER_BUCKET;
const FINE_COLUMNS = COAST_BUCKET_COLUMNS * FINE_PER_BUCKET;
const HALF_DIAGONAL = FINE_CELL * Math.SQRT1_2;
const MOST_CELLS = 65_536;

interface CoastCell {
  segments: readonly BucketedSegment[];
  /** Whether the whole cell is land or sea; nothing where the coast runs through. */
  land: boolean | null;
  /** Sea, and so far out that no undulation brings a coast near. */
  openSea: boolean;
}

/** More than the undulation can move the coast by. */
const MOST_UNDULATION = 1000;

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

/** The segments that a horizontal line can meet, band by band, so that few are tested. */
const bands: BucketedSegment[][] = Array.from({ length: HEIGHT / FINE_CELL }, () => []);

for (const segment of COAST_SEGMENTS) {
  const last = Math.floor(Math.max(segment.ay, segment.by) / FINE_CELL);
  for (let band = Math.floor(Math.min(segment.ay, segment.by) / FINE_CELL); band <= last; band++) {
    bands[band].push(segment);
  }
}

/** Whether a wrapped point lies inside an odd number of rings: a ring inside a ring is a lake. */
export function isInsideLand(x: number, y: number): boolean {
  let inside = false;
  const segments = bands[Math.floor(y / FINE_CELL)];
  for (let index = 0; index < segments.length; index++) {
    const { ax, ay, bx, by } = segments[index];
    if (by > y !== ay > y && x < ((ax - bx) * (y - by)) / (ay - by) + bx) inside = !inside;
  }
  return inside;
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
