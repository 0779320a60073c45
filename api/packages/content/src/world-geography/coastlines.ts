import { LANDMASSES, type Landmass } from "./data/landmasses";
import type { RegionId } from "./regions";
import { WORLD_DIMENSIONS, wrapDelta, wrapModulo } from "./units";

/** The coasts as they are drawn: rings of segments. `coast.ts` says how far they are from somewhere. */

const { width: WIDTH, height: HEIGHT } = WORLD_DIMENSIONS;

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
  dx: number;
  dy: number;
  lenSq: number;
}

const SMOOTHING = 0.22;

export const COASTLINE_RINGS: readonly CoastlineRing[] = LANDMASSES.map(({ region, points }) => {
  const xs = smoothRing(smoothRing(drawnRing(points, 0, WIDTH / 1000)));
  const ys = smoothRing(smoothRing(drawnRing(points, 1, HEIGHT / 750)));
  return { xs, ys, len: xs.length, ...rangeOf(xs, "minX", "maxX"), ...rangeOf(ys, "minY", "maxY"), region };
});

// Every page and worker works the coasts out when it starts, before any of this has been made fast: hence plain loops.

function drawnRing(points: Landmass["points"], axis: 0 | 1, scale: number): Float64Array {
  const ring = new Float64Array(points.length);
  for (let index = 0; index < ring.length; index++) ring[index] = points[index][axis] * scale;
  return ring;
}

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
  for (let index = 0; index < values.length; index++) {
    const value = values[index];
    if (value < min) min = value;
    if (value > max) max = value;
  }
  return { [least]: min, [most]: max } as Record<Least | Most, number>;
}

/*
 * Every edge of every ring, in their order, by numbers: it begins at the point that has its number. A page and each of its
 * workers sees few of them, so a segment is made when somebody comes near it.
 */
const EDGES = COASTLINE_RINGS.reduce((sum, { len }) => sum + len, 0);
const pointX = new Float64Array(EDGES);
const pointY = new Float64Array(EDGES);
/** The point at which an edge ends. */
const endOf = new Uint32Array(EDGES);
const ringOf = new Uint16Array(EDGES);

let first = 0;
COASTLINE_RINGS.forEach(({ xs, ys, len }, ring) => {
  pointX.set(xs, first);
  pointY.set(ys, first);
  ringOf.fill(ring, first, first + len);
  for (let index = 0; index < len; index++) endOf[first + index] = first + ((index + 1) % len);
  first += len;
});

const segments = new Array<CoastSegment | undefined>(EDGES).fill(undefined);

function segmentAt(edge: number): CoastSegment {
  const known = segments[edge];
  if (known) return known;
  const [ax, ay, bx, by] = [pointX[edge], pointY[edge], pointX[endOf[edge]], pointY[endOf[edge]]];
  const dx = wrapDelta(bx, ax, WIDTH);
  const dy = wrapDelta(by, ay, HEIGHT);
  const { region } = COASTLINE_RINGS[ringOf[edge]];
  const segment = { ax, ay, bx, by, region, dx, dy, lenSq: dx * dx + dy * dy };
  segments[edge] = segment;
  return segment;
}

let all: readonly CoastSegment[] | undefined;

/** All coasts. Whoever asks about a place has `nearbyCoastSegments`. */
export function coastSegments(): readonly CoastSegment[] {
  all ??= Array.from(segments, (_, edge) => segmentAt(edge));
  return all;
}

export const COAST_BUCKET_COLUMNS = 64;
const COAST_BUCKET_ROWS = 48;

function coastBucketKey(column: number, row: number): number {
  const wrappedRow = wrapModulo(row, COAST_BUCKET_ROWS);
  const wrappedColumn = wrapModulo(column, COAST_BUCKET_COLUMNS);
  return wrappedRow * COAST_BUCKET_COLUMNS + wrappedColumn;
}

/** Every edge, in each bucket that it touches. */
const buckets: number[][] = Array.from({ length: COAST_BUCKET_COLUMNS * COAST_BUCKET_ROWS }, () => []);

for (let edge = 0; edge < EDGES; edge++) {
  const end = endOf[edge];
  const column = bucketColumn(pointX[edge]);
  const row = bucketRow(pointY[edge]);
  const endColumn = bucketColumn(pointX[end]);
  const endRow = bucketRow(pointY[end]);
  const lastColumn = Math.max(column, endColumn);
  const lastRow = Math.max(row, endRow);
  for (let r = Math.min(row, endRow); r <= lastRow; r++) {
    for (let c = Math.min(column, endColumn); c <= lastColumn; c++) buckets[coastBucketKey(c, r)].push(edge);
  }
}

function bucketColumn(x: number): number {
  return Math.floor((x / WIDTH) * COAST_BUCKET_COLUMNS);
}

function bucketRow(y: number): number {
  return Math.floor((y / HEIGHT) * COAST_BUCKET_ROWS);
}

const nearbyCache = new Map<number, readonly CoastSegment[]>();

/** The segments that come within three buckets of a wrapped point's own, each once. */
export function nearbyCoastSegments(x: number, y: number): readonly CoastSegment[] {
  const column = bucketColumn(x);
  const row = bucketRow(y);
  const key = coastBucketKey(column, row);
  const known = nearbyCache.get(key);
  if (known) return known;
  const found = new Set<number>();
  for (let dr = -3; dr <= 3; dr++) {
    for (let dc = -3; dc <= 3; dc++) {
      for (const edge of buckets[coastBucketKey(column + dc, row + dr)]) found.add(edge);
    }
  }
  const nearby = Array.from(found, segmentAt);
  nearbyCache.set(key, nearby);
  return nearby;
}

export function segmentDistanceSq(x: number, y: number, segment: CoastSegment): number {
  const gx = wrapDelta(x, segment.ax, WIDTH);
  const gy = wrapDelta(y, segment.ay, HEIGHT);
  if (segment.lenSq <= 0.000001) return gx * gx + gy * gy;
  const t = Math.min(1, Math.max(0, (gx * segment.dx + gy * segment.dy) / segment.lenSq));
  const ex = gx - t * segment.dx;
  const ey = gy - t * segment.dy;
  return ex * ex + ey * ey;
}

const BAND = HEIGHT / 1536;
/** The edges that a horizontal line can meet, band by band, so that few are tested. */
const bands: number[][] = Array.from({ length: HEIGHT / BAND }, () => []);

for (let edge = 0; edge < EDGES; edge++) {
  const ay = pointY[edge];
  const by = pointY[endOf[edge]];
  const last = Math.floor(Math.max(ay, by) / BAND);
  for (let band = Math.floor(Math.min(ay, by) / BAND); band <= last; band++) bands[band].push(edge);
}

/** Whether a wrapped point lies inside an odd number of rings: a ring inside a ring is a lake. */
export function isInsideLand(x: number, y: number): boolean {
  let inside = false;
  const edges = bands[Math.floor(y / BAND)];
  for (let index = 0; index < edges.length; index++) {
    const edge = edges[index];
    const end = endOf[edge];
    const ay = pointY[edge];
    const by = pointY[end];
    if (by > y === ay > y) continue;
    const ax = pointX[edge];
    const bx = pointX[end];
    if (x < ((ax - bx) * (y - by)) / (ay - by) + bx) inside = !inside;
  }
  return inside;
}
