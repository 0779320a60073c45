import { deepFreeze } from "../table";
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
} = deepFreeze({ regions: REGIONS, landmasses: LANDMASSES });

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
    const scaled = points.map(([x, y]) => [x * (WIDTH / 1000), y * (HEIGHT / 750)] as const);
    const ring = smoothRing(smoothRing(scaled));
    const xs = Float64Array.from(ring, ([x]) => x);
    const ys = Float64Array.from(ring, ([, y]) => y);
    const bounds = {
      minX: least(xs),
      maxX: -least(xs.map((x) => -x)),
      minY: least(ys),
      maxY: -least(ys.map((y) => -y)),
    };
    return { xs, ys, len: ring.length, ...bounds, region };
  },
);

/** Cuts every corner: each point becomes two, a little towards its neighbours. */
function smoothRing(ring: readonly (readonly [number, number])[]): (readonly [number, number])[] {
  if (ring.length < 3) return [...ring];
  const towards = (a: readonly [number, number], b: readonly [number, number]) =>
    [(1 - SMOOTHING) * a[0] + SMOOTHING * b[0], (1 - SMOOTHING) * a[1] + SMOOTHING * b[1]] as const;
  return ring.flatMap((point, index) => [
    towards(point, ring[(index + ring.length - 1) % ring.length]),
    towards(point, ring[(index + 1) % ring.length]),
  ]);
}

function least(values: Float64Array): number {
  return values.reduce((a, b) => Math.min(a, b), Number.POSITIVE_INFINITY);
}

export const COAST_SEGMENTS: readonly CoastSegment[] = COASTLINE_RINGS.flatMap(({ xs, ys, len, region }) =>
  Array.from({ length: len }, (_, index) => {
    const next = (index + 1) % len;
    return { ax: xs[index], ay: ys[index], bx: xs[next], by: ys[next], region };
  }),
);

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

for (const { ax, ay, bx, by, region } of COAST_SEGMENTS) {
  const dx = wrapDelta(bx, ax, WIDTH);
  const dy = wrapDelta(by, ay, HEIGHT);
  const segment: BucketedSegment = { ax, ay, bx, by, region, dx, dy, lenSq: dx * dx + dy * dy };
  const firstColumn = bucketColumn(Math.min(ax, bx));
  const lastColumn = bucketColumn(Math.max(ax, bx));
  const lastRow = bucketRow(Math.max(ay, by));
  for (let row = bucketRow(Math.min(ay, by)); row <= lastRow; row++) {
    for (let column = firstColumn; column <= lastColumn; column++) {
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
  const along = (gx * segment.dx + gy * segment.dy) / segment.lenSq;
  const t = along < 0 ? 0 : along > 1 ? 1 : along;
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

interface BandEdge {
  ring: CoastlineRing;
  xi: number;
  yi: number;
  xj: number;
  yj: number;
}

/** The ring edges that a horizontal line can meet, band by band, so that few are tested. */
const bands: BandEdge[][] = Array.from({ length: HEIGHT / FINE_CELL }, () => []);

for (const ring of COASTLINE_RINGS) {
  for (let i = 0, j = ring.len - 1; i < ring.len; j = i++) {
    const edge = { ring, xi: ring.xs[i], yi: ring.ys[i], xj: ring.xs[j], yj: ring.ys[j] };
    const first = Math.max(0, Math.floor(Math.min(edge.yi, edge.yj) / FINE_CELL));
    const last = Math.min(bands.length - 1, Math.floor(Math.max(edge.yi, edge.yj) / FINE_CELL));
    for (let band = first; band <= last; band++) bands[band].push(edge);
  }
}

/** Whether a wrapped point lies inside an odd number of rings: a ring inside a ring is a lake. */
export function isInsideLand(x: number, y: number): boolean {
  let inside = false;
  const edges = bands[Math.min(bands.length - 1, Math.floor(y / FINE_CELL))];
  for (let index = 0; index < edges.length; index++) {
    const { ring, xi, yi, xj, yj } = edges[index];
    if (x < ring.minX || x > ring.maxX) continue;
    if (yi > y !== yj > y && x < ((xj - xi) * (y - yi)) / (yj - yi) + xi) inside = !inside;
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
