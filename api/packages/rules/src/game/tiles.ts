import { MOVER_RADIUS, type Point, TILE_SIZE } from "@brindova/content/world-geography/units";

/** Sets of tiles in a local grid, by their keys, and the circle of somebody who walks on them. */
export type TileSet = ReadonlySet<string>;

/** In world units. */
export interface Rect {
  x: number;
  y: number;
  width: number;
  height: number;
}

const HAIR = 0.00000001;

export function tileKey(x: number, y: number): string {
  return `${x},${y}`;
}

export function isFinitePoint({ x, y }: Readonly<Point>): boolean {
  return Number.isFinite(x) && Number.isFinite(y);
}

/** In a plane that does not wrap. */
export function planeDistance(a: Readonly<Point>, b: Readonly<Point>): number {
  return Math.hypot(b.x - a.x, b.y - a.y);
}

/** The keys of all tiles of a rectangle that is given in tiles. */
export function rectTiles({ x, y, width, height }: Readonly<Rect>): string[] {
  return Array.from({ length: width * height }, (_, index) =>
    tileKey(x + (index % width), y + Math.floor(index / width)),
  );
}

/** The same for a rectangle in world units that lies on the grid. */
export function rectTilesWu(rect: Readonly<Rect>): string[] {
  return rectTiles({
    x: rect.x / TILE_SIZE,
    y: rect.y / TILE_SIZE,
    width: rect.width / TILE_SIZE,
    height: rect.height / TILE_SIZE,
  });
}

/** Whether the circle of a walker touches only tiles of the set. */
export function circleWithinTiles(point: Readonly<Point>, tiles: TileSet): boolean {
  if (!isFinitePoint(point)) return false;
  const { x, y } = point;
  for (let row = tileOf(y - MOVER_RADIUS); row <= tileOf(y + MOVER_RADIUS); row++) {
    for (let column = tileOf(x - MOVER_RADIUS); column <= tileOf(x + MOVER_RADIUS); column++) {
      if (tiles.has(tileKey(column, row))) continue;
      const dx = x - clamp(x, column * TILE_SIZE, (column + 1) * TILE_SIZE);
      const dy = y - clamp(y, row * TILE_SIZE, (row + 1) * TILE_SIZE);
      if (dx * dx + dy * dy < MOVER_RADIUS * MOVER_RADIUS - HAIR) return false;
    }
  }
  return true;
}

export { circleWithinTiles as circleClearOfTiles };

/** Keeps at most `limit` entries: the oldest one goes first, and being used does not make one younger. */
export function cachePut<Key, Value>(cache: Map<Key, Value>, key: Key, value: Value, limit: number): Value {
  if (cache.size >= limit) cache.delete(cache.keys().next().value as Key);
  cache.set(key, value);
  return value;
}

/**
 * Moves along x and then along y, each only where the new point is free: who is pressed against something slides along
 * it.
 */
export function slideStep(
  position: Readonly<Point>,
  direction: Readonly<Point>,
  distance: number,
  isFree: (point: Point) => boolean,
): Point {
  // Whoever stands still has no direction.
  const length = Math.hypot(direction.x, direction.y) || 1;
  const point = { x: position.x, y: position.y };
  const alongX = { x: point.x + (direction.x / length) * distance, y: point.y };
  if (isFree(alongX)) point.x = alongX.x;
  const alongY = { x: point.x, y: point.y + (direction.y / length) * distance };
  if (isFree(alongY)) point.y = alongY.y;
  return point;
}

/** How far a mover gets; nothing when it does not move at all. Long steps count as 100 ms. */
export function moveDistance(
  position: Readonly<Point>,
  direction: Readonly<Point>,
  ms: number,
  speed: number,
  cap = Number.POSITIVE_INFINITY,
): number | undefined {
  const moves =
    isFinitePoint(position) &&
    isFinitePoint(direction) &&
    (direction.x !== 0 || direction.y !== 0) &&
    Number.isFinite(ms) &&
    Number.isFinite(speed) &&
    ms > 0 &&
    speed > 0;
  return moves ? (Math.min(ms, 100) / 1000) * Math.min(speed, cap) : undefined;
}

function tileOf(value: number): number {
  return Math.floor(value / TILE_SIZE);
}

export function clamp(value: number, low: number, high: number): number {
  return Math.min(high, Math.max(low, value));
}
