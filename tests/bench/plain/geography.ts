/*
 * Measures the signed distance to the coast directly from coastline segments and rings. Loading
 * the module sorts the segments into a wrapping grid of buckets; a distance query then looks only
 * at the buckets around its point, while a ring test tells land from water. coastDistance joins
 * both, positive on land and negative at sea, and adds the undulation.
 */
import { coastUndulation, NO_COAST_DISTANCE } from "@brindova/content/world-geography/coast";
import { COASTLINE_RINGS, coastSegments } from "@brindova/content/world-geography/coastlines";
import type { RegionId } from "@brindova/content/world-geography/regions";
import { WORLD_DIMENSIONS, wrapDelta, wrapWorldPoint } from "@brindova/content/world-geography/units";

const { width: W, height: H } = WORLD_DIMENSIONS;
const COLUMNS = 64;
const ROWS = 48;

interface BucketSegment {
  ax: number;
  ay: number;
  dx: number;
  dy: number;
  lengthSq: number;
  region: RegionId;
}

const buckets = new Map<number, BucketSegment[]>();
const nearby = new Map<number, BucketSegment[]>();
/**
 * The remainder of a negative number is negative in JavaScript, so it is taken twice: column -1
 * becomes 63.
 */
const keyOf = (column: number, row: number) =>
  (((row % ROWS) + ROWS) % ROWS) * COLUMNS + (((column % COLUMNS) + COLUMNS) % COLUMNS);

for (const { ax, ay, bx, by, region } of coastSegments()) {
  const dx = wrapDelta(bx, ax, W);
  const dy = wrapDelta(by, ay, H);
  const segment = { ax, ay, dx, dy, lengthSq: dx * dx + dy * dy, region };
  const lastRow = Math.floor((Math.max(ay, by) / H) * ROWS) + 1;
  const lastColumn = Math.floor((Math.max(ax, bx) / W) * COLUMNS) + 1;
  // One spare cell on each side, with the two cells searched around a point, finds every segment
  // less than three cells away.
  for (let row = Math.floor((Math.min(ay, by) / H) * ROWS) - 1; row <= lastRow; row++) {
    for (let column = Math.floor((Math.min(ax, bx) / W) * COLUMNS) - 1; column <= lastColumn; column++) {
      const key = keyOf(column, row);
      const bucket = buckets.get(key);
      if (bucket) bucket.push(segment);
      else buckets.set(key, [segment]);
    }
  }
}

function segmentsNear(x: number, y: number): BucketSegment[] {
  const column = Math.floor((x / W) * COLUMNS);
  const row = Math.floor((y / H) * ROWS);
  const known = nearby.get(keyOf(column, row));
  if (known) return known;
  // A long segment lies in many buckets, and the set keeps it from being measured twice.
  const found = new Set<BucketSegment>();
  for (let dr = -2; dr <= 2; dr++) {
    for (let dc = -2; dc <= 2; dc++) {
      for (const segment of buckets.get(keyOf(column + dc, row + dr)) ?? []) found.add(segment);
    }
  }
  const list = [...found];
  nearby.set(keyOf(column, row), list);
  return list;
}

function distanceSq(x: number, y: number, segment: BucketSegment): number {
  const gx = wrapDelta(x, segment.ax, W);
  const gy = wrapDelta(y, segment.ay, H);
  if (segment.lengthSq <= 0.000001) return gx * gx + gy * gy;
  // The nearest spot is held between the segment's ends. With a step of (10, 0) and a point at (4,
  // 3) from the start, t is 0.4 and the squared distance 9.
  const t = Math.min(1, Math.max(0, (gx * segment.dx + gy * segment.dy) / segment.lengthSq));
  const awayX = gx - t * segment.dx;
  const awayY = gy - t * segment.dy;
  return awayX * awayX + awayY * awayY;
}

export function unsignedCoastDistance(x: number, y: number): number {
  // Stays Infinity when no segment is near, which callers must handle.
  let nearest = Infinity;
  for (const segment of segmentsNear(x, y)) nearest = Math.min(nearest, distanceSq(x, y, segment));
  return Math.sqrt(nearest);
}

export function isLand(x: number, y: number): boolean {
  let inside = false;
  for (const { xs, ys, len, minX, maxX, minY, maxY } of COASTLINE_RINGS) {
    if (x < minX || x > maxX || y < minY || y > maxY) continue;
    for (let i = 0, j = len - 1; i < len; j = i++) {
      // The first test passes only if the ends lie on different sides of y, so the division is
      // never by zero. Each crossing flips the answer, which makes a ring inside another ring
      // water again.
      if (ys[i] > y !== ys[j] > y && x < ((xs[j] - xs[i]) * (y - ys[i])) / (ys[j] - ys[i]) + xs[i]) {
        inside = !inside;
      }
    }
  }
  return inside;
}

export function coastDistance(worldX: number, worldY: number): number {
  const { x, y } = wrapWorldPoint(worldX, worldY);
  const nearest = unsignedCoastDistance(x, y);
  const distance = nearest === Infinity ? NO_COAST_DISTANCE : nearest;
  return (isLand(x, y) ? distance : -distance) + coastUndulation(x, y);
}
