/*
 * Keeps painted terrain tiles in memory and decides which to paint now, which later and which not
 * at all. A frame begins with beginFrame, which empties the queue and sets a budget; resolve then
 * answers each tile from memory, by painting it, or by queueing it and lending part of a coarser
 * tile. A timer works off the queue in small portions and asks for a redraw, in which the new
 * tiles are found. Tiles without land are remembered by key alone. Keys contain the texture stamp,
 * so a newly arrived texture makes the older entries unreachable until they are pushed out.
 */
import { WORLD_GEOGRAPHY } from "@brindova/content/world-geography/coast";
import { type Point, WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import { pointInPolygon } from "../../scene/sceneInput";
import type { Pen } from "../cartography/shapes";
import { ensureGroundTextures, groundTextureStamp } from "./groundTextures";
import { rasterizeTerrainTile } from "./terrainTile";

export const PYRAMID_TILE_PX = 512;
export const PYRAMID_TILE_BYTES = PYRAMID_TILE_PX ** 2 * 4;
export const PYRAMID_MAX_TILES = 48;
/**
 * A tile takes 512 * 512 * 4 = 1,048,576 bytes, so 48 tiles come to 48 MiB.
 */
export const PYRAMID_MAX_BYTES = PYRAMID_MAX_TILES * PYRAMID_TILE_BYTES;
export const PYRAMID_MAX_PENDING = 24;
export const PYRAMID_MAX_EMPTY_KEYS = 512;
const PYRAMID_COAST_MARGIN_PX = 64;
const LOWEST_LEVEL = 2;
const HIGHEST_LEVEL = 18;
const TILES_PER_DRAIN = 4;
/** A slow machine paints fewer tiles at a time, so that the page goes on answering. */
const PAINTING_MS = 60;

interface Polygon {
  points: readonly Point[];
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** The coasts as they were drawn, in world units. */
export const LANDMASS_POLYGONS: readonly Polygon[] = WORLD_GEOGRAPHY.landmasses.map(({ points: drawn }) => {
  const points = drawn.map(([x, y]) => ({
    x: (x / 1000) * WORLD_DIMENSIONS.width,
    y: (y / 750) * WORLD_DIMENSIONS.height,
  }));
  const [xs, ys] = [points.map(({ x }) => x), points.map(({ y }) => y)];
  // The bounding box lets most coasts be ruled out before their single edges are tested.
  const [left, right] = [Math.min(...xs), Math.max(...xs)];
  return { points, left, right, top: Math.min(...ys), bottom: Math.max(...ys) };
});

/**
 * The finest level, from the wanted one on, of which a whole view can be kept: on a wide screen tiles would push each other
 * out, and be painted again without end.
 */
export function levelToKeep(level: number, span: number, cssWidth: number, cssHeight: number): number {
  const side = WORLD_DIMENSIONS.width / 2 ** level;
  // The two extra tiles allow for a view that starts and ends within a tile. A view 7.5 tiles wide
  // and 4.2 high at level 5 counts 9 * 6 = 54, too many; at level 4 it counts 5 * 4 = 20 and is
  // kept.
  const columns = Math.min(2 ** level, Math.floor(span / side) + 2);
  const rows = Math.min(0.75 * 2 ** level, Math.floor((span * cssHeight) / cssWidth / side) + 2);
  const isKept = level <= LOWEST_LEVEL || columns * rows <= PYRAMID_MAX_TILES;
  return isKept ? level : levelToKeep(level - 1, span, cssWidth, cssHeight);
}

export type TileSurface = HTMLCanvasElement | OffscreenCanvas;

export interface TileCrop {
  source: TileSurface;
  sx: number;
  sy: number;
  sw: number;
  sh: number;
}

interface Job {
  key: string;
  level: number;
  tx: number;
  ty: number;
  invalidate(): void;
}

/**
 * False means that the tile holds nothing worth keeping: its surface is released and its key
 * remembered as empty.
 */
export type PaintTile = (pen: Pen, level: number, tx: number, ty: number) => boolean;

/**
 * The painted ground in tiles of 512 pixels, at any zoom. A few are painted at once, the others soon after; a coarser
 * one stands in meanwhile.
 */
export class TilePyramidCache {
  readonly #paint: PaintTile;
  /** The one that was used last at the end. */
  readonly #tiles = new Map<string, TileSurface>();
  readonly #empty = new Set<string>();
  #bytes = 0;
  #budget = 3;
  #paintsUntil = Number.POSITIVE_INFINITY;
  #pending: Job[] = [];
  #timer: ReturnType<typeof setTimeout> | undefined;
  /**
   * The level and span of the last real choice; -1 stands for none yet.
   */
  #chosen = { level: -1, span: 0 };
  #invalidate = () => {};

  constructor(paint: PaintTile = paintTerrain) {
    this.#paint = paint;
  }

  /** The finer level is kept while the view widens a little, so that no whole level is painted anew. */
  selectLevel(span: number, cssWidth: number, pixelRatio = 1): number {
    // The level at which one tile pixel covers about one CSS pixel. An eighth of the world on 1024
    // pixels gives log2(8 * 1024 / 512) = 4; a dense screen adds a half, which is rounded up to 5.
    const fit = Math.log2(((WORLD_DIMENSIONS.width / span) * cssWidth) / PYRAMID_TILE_PX);
    const wanted = Math.ceil(fit + (pixelRatio > 1.25 ? 0.5 : 0));
    const level = Math.min(HIGHEST_LEVEL, Math.max(LOWEST_LEVEL, wanted));
    const { level: before, span: since } = this.#chosen;
    const change = span / since;
    // The span is compared with that of the last choice, which is not updated here, so many small
    // steps still add up to a change. Chosen at a span of 100, a level is kept up to 113 and
    // chosen anew at 114. A finer level is taken at once.
    if (before >= LOWEST_LEVEL && change > 0.88 && change < 1.14 && before >= level) return before;
    this.#chosen = { level, span };
    return level;
  }

  stats() {
    return {
      residentTiles: this.#tiles.size,
      residentBytes: this.#bytes,
      maxResidentBytes: PYRAMID_MAX_BYTES,
      pendingJobs: this.#pending.length,
      maxPendingJobs: PYRAMID_MAX_PENDING,
      emptyKeys: this.#empty.size,
      offscreenSupported: typeof OffscreenCanvas !== "undefined",
    };
  }

  /** What is not asked for again is no longer wanted. */
  beginFrame(budget = 3): void {
    this.#budget = budget;
    this.#paintsUntil = performance.now() + PAINTING_MS;
    this.#pending = [];
  }

  scheduleDrain(): void {
    // One timer at most is waiting, however many tiles are queued in a frame.
    if (this.#timer === undefined && this.#pending.length > 0) {
      this.#timer = setTimeout(() => this.#drain(), 0);
    }
  }

  /** The tile, painted now if need be; nothing for the open sea. */
  get(level: number, tx: number, ty: number): TileSurface | null {
    const key = keyOf(level, tx, ty);
    if (this.#empty.has(key)) return null;
    const known = this.#use(key);
    if (known) return known;
    // This test comes before a surface is made, so that open sea costs neither memory nor
    // painting.
    if (!mayHoldLand(level, tx, ty)) {
      this.rememberEmpty(key);
      return null;
    }
    ensureGroundTextures(this.#invalidate);
    const surface = createSurface();
    const pen = surface.getContext("2d") as Pen | null;
    if (pen && this.#paint(pen, level, tx, ty)) {
      this.rememberTile(key, surface);
      return surface;
    }
    release(surface);
    this.rememberEmpty(key);
    return null;
  }

  /** The tile, or until it is painted its part of a coarser one. */
  resolve(level: number, tx: number, ty: number, invalidate: () => void): TileCrop | null {
    this.#invalidate = invalidate;
    const key = keyOf(level, tx, ty);
    if (this.#empty.has(key)) return null;
    const known = this.#use(key);
    if (known) return whole(known);
    // Both limits must hold: tiles left in the budget and time left in the frame. A tile found to
    // be empty uses up budget too.
    if (this.#budget > 0 && performance.now() < this.#paintsUntil) {
      this.#budget--;
      const painted = this.get(level, tx, ty);
      return painted && whole(painted);
    }
    if (!this.#pending.some((job) => job.key === key)) {
      // A full queue gives up its oldest job; the tile is queued again if a later frame still asks
      // for it.
      if (this.#pending.length >= PYRAMID_MAX_PENDING) this.#pending.shift();
      this.#pending.push({ key, level, tx, ty, invalidate });
    }
    this.scheduleDrain();
    return this.#ancestorOf(level, tx, ty);
  }

  classifyTileCoverage(
    points: readonly Point[],
    x: number,
    y: number,
    size: number,
    margin: number,
  ): "coast" | "interior" | "outside" {
    return coverageOf(points, x, y, size, margin);
  }

  rememberEmpty(key: string): void {
    this.#empty.add(key);
    // A set keeps the order of insertion, so its first value is the key that was remembered
    // longest ago.
    if (this.#empty.size > PYRAMID_MAX_EMPTY_KEYS) this.#empty.delete(this.#empty.values().next().value!);
  }

  /**
   * Takes over the surface and may release others. A key that is replaced leaves the byte count as
   * it was, and is taken out first so that it goes to the end.
   */
  rememberTile(key: string, surface: TileSurface): void {
    const before = this.#tiles.get(key);
    if (before) this.#tiles.delete(key);
    else this.#bytes += PYRAMID_TILE_BYTES;
    if (before && before !== surface) release(before);
    this.#tiles.set(key, surface);
    // The map runs from the least recently used tile to the newest, so the loop removes from the
    // front until both limits hold.
    for (const [oldest, tile] of this.#tiles) {
      if (this.#tiles.size <= PYRAMID_MAX_TILES && this.#bytes <= PYRAMID_MAX_BYTES) return;
      this.#tiles.delete(oldest);
      this.#bytes -= PYRAMID_TILE_BYTES;
      release(tile);
    }
  }

  clear(): void {
    clearTimeout(this.#timer);
    this.#timer = undefined;
    this.#pending = [];
    for (const tile of this.#tiles.values()) release(tile);
    this.#tiles.clear();
    this.#bytes = 0;
    this.#empty.clear();
  }

  #use(key: string): TileSurface | undefined {
    const tile = this.#tiles.get(key);
    if (!tile) return undefined;
    // Taking the tile out and putting it back moves it to the end, which keeps it from being
    // pushed out next.
    this.#tiles.delete(key);
    this.#tiles.set(key, tile);
    return tile;
  }

  /**
   * Looks up to three levels higher, the nearest first. For tx 13 two levels up, the tile is 13 >>
   * 2 = 3 and the part is 128 pixels wide, starting at (13 % 4) * 128 = 128.
   */
  #ancestorOf(level: number, tx: number, ty: number): TileCrop | null {
    for (let up = 1; up <= 3 && level - up >= LOWEST_LEVEL; up++) {
      const source = this.#tiles.get(keyOf(level - up, tx >> up, ty >> up));
      if (!source) continue;
      const size = PYRAMID_TILE_PX >> up;
      const within = (at: number) => (at % 2 ** up) * size;
      return { source, sx: within(tx), sy: within(ty), sw: size, sh: size };
    }
    return null;
  }

  /**
   * Paints up to four queued tiles, or fewer when the time runs out, and sets the next timer if
   * jobs remain. One redraw is asked for per portion, and none if every tile turned out empty.
   */
  #drain(): void {
    this.#timer = undefined;
    const until = performance.now() + PAINTING_MS;
    let painted: Job | undefined;
    for (let count = 0; count < TILES_PER_DRAIN && performance.now() < until; count++) {
      const job = this.#pending.shift();
      if (!job) break;
      if (this.#tiles.has(job.key) || this.#empty.has(job.key)) continue;
      if (this.get(job.level, job.tx, job.ty)) painted = job;
    }
    painted?.invalidate();
    this.scheduleDrain();
  }
}

/** A tile that was painted before a texture arrived has another key than afterwards. */
function keyOf(level: number, tx: number, ty: number): string {
  return `${level}/${tx}/${ty}/${groundTextureStamp()}`;
}

function whole(source: TileSurface): TileCrop {
  return { source, sx: 0, sy: 0, sw: PYRAMID_TILE_PX, sh: PYRAMID_TILE_PX };
}

function createSurface(): TileSurface {
  if (typeof OffscreenCanvas !== "undefined") return new OffscreenCanvas(PYRAMID_TILE_PX, PYRAMID_TILE_PX);
  const canvas = document.createElement("canvas");
  canvas.width = PYRAMID_TILE_PX;
  canvas.height = PYRAMID_TILE_PX;
  return canvas;
}

/**
 * A size of zero gives up the pixel memory at once instead of waiting for the garbage collector.
 * The surface can no longer be drawn from afterwards.
 */
function release(surface: TileSurface): void {
  surface.width = 0;
  surface.height = 0;
}

function paintTerrain(pen: Pen, level: number, tx: number, ty: number): boolean {
  const side = WORLD_DIMENSIONS.width / 2 ** level;
  const unitsPerPx = side / PYRAMID_TILE_PX;
  // The tiers are chosen by how many world units a pixel covers. Their ranges overlap, so that
  // details of two sizes are there together while zooming: at 10 units per pixel both S and M are
  // included, at 100 both M and L.
  return rasterizeTerrainTile(pen, tx * side, ty * side, PYRAMID_TILE_PX, unitsPerPx, {
    includeTierS: unitsPerPx <= 16,
    includeTierM: unitsPerPx >= 3.5 && unitsPerPx <= 160,
    includeTierL: unitsPerPx >= 56 && unitsPerPx <= 3600,
    includeTierXL: unitsPerPx >= 750,
  });
}

/** Close to the ground most tiles are open sea: that is known without painting them. */
function mayHoldLand(level: number, tx: number, ty: number): boolean {
  const size = WORLD_DIMENSIONS.width / 2 ** level;
  const unitsPerPx = size / PYRAMID_TILE_PX;
  const [x, y] = [tx * size, ty * size];
  // The tile is widened on all sides, so that a coast just outside it still counts as land. The
  // margin grows with the units per pixel and is at least 12,288 units plus 64 pixels' worth.
  const margin = PYRAMID_COAST_MARGIN_PX * unitsPerPx + Math.max(12_288, 72 * unitsPerPx);
  const near = LANDMASS_POLYGONS.filter(
    ({ left, right, top, bottom }) =>
      left <= x + size + margin && right >= x - margin && top <= y + size + margin && bottom >= y - margin,
  );
  // Up to level 6 the bounding boxes decide alone; the smaller tiles beyond that are worth the
  // walk along each coast.
  return level <= 6
    ? near.length > 0
    : near.some(({ points }) => coverageOf(points, x, y, size, margin) !== "outside");
}

/**
 * Compares each edge's bounding box with the widened tile. A slanting edge that merely passes a
 * corner may count as coast too, which errs towards painting.
 */
function coverageOf(points: readonly Point[], x: number, y: number, size: number, margin: number) {
  const [left, right, top, bottom] = [x - margin, x + size + margin, y - margin, y + size + margin];
  // Starting from the last point includes the edge that closes the outline.
  let before = points[points.length - 1];
  for (const point of points) {
    const isBeside = Math.max(before.x, point.x) < left || Math.min(before.x, point.x) > right;
    const isAbove = Math.max(before.y, point.y) < top || Math.min(before.y, point.y) > bottom;
    if (!isBeside && !isAbove) return "coast";
    before = point;
  }
  // No edge comes near, so the whole tile lies on one side of the coast and its middle can speak
  // for it.
  return pointInPolygon(x + size / 2, y + size / 2, points) ? "interior" : "outside";
}
