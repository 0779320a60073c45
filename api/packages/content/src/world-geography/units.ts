/** The frame of the world: its size, its units, how it wraps, and the older coordinates that much is written in. */

export interface Point {
  x: number;
  y: number;
}

export interface WorldRecord {
  width: number;
  height: number;
  /** The side of a legacy room, in legacy units. */
  roomSize: number;
  /** The deepest level of the atlas. */
  maxLevel: number;
  version: number;
}

/** In world units: 417,792 m by 313,344 m. Both axes wrap; x grows to the east, y to the south. */
export const WORLD_DIMENSIONS: Readonly<WorldRecord> = Object.freeze({
  width: 6_684_672,
  height: 5_013_504,
  roomSize: 16_384,
  maxLevel: 12,
  version: 3,
});

export const LEGACY_WORLD_DIMENSIONS: Readonly<WorldRecord> = Object.freeze({
  width: 67_108_864,
  height: 50_331_648,
  roomSize: 16_384,
  maxLevel: 12,
  version: 2,
});

/** World units along the side of a tile, which is 2 m. */
export const TILE_SIZE = 32;
export const BUILD_TILE_SIZE = TILE_SIZE;
export const UNITS_PER_METRE = 16;
export const LEGACY_TO_WORLD_SCALE = WORLD_DIMENSIONS.width / LEGACY_WORLD_DIMENSIONS.width;
export const WORLD_TILE_COLUMNS = WORLD_DIMENSIONS.width / TILE_SIZE;
export const WORLD_TILE_ROWS = WORLD_DIMENSIONS.height / TILE_SIZE;
/** Of the rules that make the terrain; stamped on samples, grids and chunk keys. */
export const TERRAIN_VERSION = 1;
/** The collision circle of somebody who walks, in world units. */
export const MOVER_RADIUS = 8;

/** Named places around which content is laid out, in legacy units. */
export const LEGACY_REGION_ANCHORS = Object.freeze({
  driftline: { x: 24_075_838, y: 31_097_507 },
  sedge: { x: 4_472_305, y: 13_394_504 },
  highwind: { x: 16_525_409, y: 6_329_791 },
  cinder: { x: 41_897_474, y: 6_605_830 },
  starlight: { x: 62_838_677, y: 37_752_058 },
  glasswash: { x: 28_548_908, y: 34_482_101 },
  seaclay: { x: 6_611_653, y: 28_785_715 },
});

/** What is left of a value by a period: never below 0, also for negative values. */
export function wrapModulo(value: number, period: number): number {
  return ((value % period) + period) % period;
}

export function wrapWorldPoint(x: number, y: number): Point {
  return { x: wrapModulo(x, WORLD_DIMENSIONS.width), y: wrapModulo(y, WORLD_DIMENSIONS.height) };
}

/** How far a lies from b on an axis of this size, the shorter way round. */
export function wrapDelta(a: number, b: number, size: number): number {
  const difference = a - b;
  if (difference > size * 0.5) return difference - size;
  if (difference < -size * 0.5) return difference + size;
  return difference;
}

/** The shorter way from one point of the world to another. */
export function worldOffset(from: Readonly<Point>, to: Readonly<Point>): Point {
  return {
    x: wrapDelta(to.x, from.x, WORLD_DIMENSIONS.width),
    y: wrapDelta(to.y, from.y, WORLD_DIMENSIONS.height),
  };
}

export function pointDistance(a: Readonly<Point>, b: Readonly<Point>): number {
  const { x, y } = worldOffset(a, b);
  return Math.hypot(x, y);
}

/** The first of several that are equally near. */
export function nearestTo<Thing extends Readonly<Point>>(
  place: Readonly<Point>,
  things: readonly Thing[],
  distance: (a: Readonly<Point>, b: Readonly<Point>) => number = pointDistance,
): Thing | undefined {
  let nearest: Thing | undefined;
  let least = Number.POSITIVE_INFINITY;
  for (const thing of things) {
    const away = distance(thing, place);
    if (away >= least) continue;
    nearest = thing;
    least = away;
  }
  return nearest;
}

/** Scales authored content into the world: distances shrink with it. */
export function fromLegacyCoords<T extends Point>(point: T): T {
  return { ...point, x: point.x * LEGACY_TO_WORLD_SCALE, y: point.y * LEGACY_TO_WORLD_SCALE };
}

export function toLegacyCoords<T extends Point>(point: T): T {
  return { ...point, x: point.x / LEGACY_TO_WORLD_SCALE, y: point.y / LEGACY_TO_WORLD_SCALE };
}

/** The whole-tile way that brings an anchor next to its scaled position. */
export function regionAnchorOffset(anchor: Point): Point {
  const offset = (value: number) => Math.round((value * (LEGACY_TO_WORLD_SCALE - 1)) / TILE_SIZE) * TILE_SIZE;
  return { x: offset(anchor.x), y: offset(anchor.y) };
}

/** Moves content around a legacy anchor into the world as one block: distances keep their size. */
export function shiftByRegionAnchor<T extends Point>(point: T, anchor: Point): T {
  const offset = regionAnchorOffset(anchor);
  return { ...point, x: point.x + offset.x, y: point.y + offset.y };
}

const anchored = (name: keyof typeof LEGACY_REGION_ANCHORS): Readonly<Point> =>
  Object.freeze(shiftByRegionAnchor(LEGACY_REGION_ANCHORS[name], LEGACY_REGION_ANCHORS[name]));

export const DRIFTLINE_ANCHOR = anchored("driftline");
export const SEDGE_ANCHOR = anchored("sedge");
export const HIGHWIND_ANCHOR = anchored("highwind");
export const CINDER_ANCHOR = anchored("cinder");
export const STARLIGHT_ANCHOR = anchored("starlight");
export const GLASSWASH_ANCHOR = anchored("glasswash");

export function offsetMetres(point: Point, dxM: number, dyM: number): Point {
  return {
    x: point.x + Math.round(dxM * UNITS_PER_METRE),
    y: point.y + Math.round(dyM * UNITS_PER_METRE),
  };
}

/**
 * The nearest accepted spot around a start, on square rings, or nothing. On a ring the lowest offset comes first, and
 * for one offset north, south, west, east.
 */
export function searchSquareRings(
  start: Point,
  step: number,
  maxRadius: number,
  accept: (point: Point) => boolean,
): Point | undefined {
  if (accept(start)) return start;
  for (let ring = step; ring <= maxRadius; ring += step) {
    for (let offset = -ring; offset <= ring; offset += step) {
      const candidates = [
        { x: start.x + offset, y: start.y - ring },
        { x: start.x + offset, y: start.y + ring },
        { x: start.x - ring, y: start.y + offset },
        { x: start.x + ring, y: start.y + offset },
      ];
      const found = candidates.find(accept);
      if (found) return found;
    }
  }
  return undefined;
}
