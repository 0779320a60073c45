/*
 * Lays out up to sixteen home islands on a grid and works out where a crew member can stand and
 * walk on them. Slots give offsets, offsets place each home's free cells and the bridges, and
 * together with extra rectangles these become one set of tile keys. Standing and stepping are both
 * tested against that set, which is cached under a key made from all that shapes it. Slots must be
 * whole numbers from 0 through 15 without repeats, or the calls that build the set throw.
 */
import { HOME_ISLAND_SIZE, HOME_SLOT_PITCH } from "@brindova/content/game/home-island";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import { freeHomeCells, structureSignature } from "./home-tiles";
import type { WorldStructure } from "./structures";
import {
  cachePut,
  circleWithinTiles,
  moveDistance,
  type Rect,
  rectTilesWu,
  slideStep,
  type TileSet,
  tileKey,
} from "./tiles";

/** The home islands of a crew, four to a row and joined by bridges, in the formation's own frame. */

export const HOME_SLOT_COUNT = 16;
const PER_ROW = 4;
/**
 * The open strip between two neighbouring islands, which is also the length of a bridge.
 */
const GAP = HOME_SLOT_PITCH - HOME_ISLAND_SIZE;
const MOST_EXTRA_RECTS = 64;

export interface HomeSurface {
  id: string;
  slot: number;
  /**
   * It enters only the cache key, so a new revision alone leads to a rebuild with the same tiles.
   */
  layoutRevision?: number;
  /**
   * Their x and y are cells of this home's own island, not of the formation.
   */
  structures: readonly WorldStructure[];
}

export interface FormationBridge extends Rect {
  /**
   * The lower of the two slots: bridges are made only eastward and southward, so each pair is
   * joined once.
   */
  fromSlot: number;
  toSlot: number;
  vertical: boolean;
}

export function homeSlotOffset(slot: number): Point {
  if (!Number.isInteger(slot) || slot < 0 || slot >= HOME_SLOT_COUNT) {
    throw new RangeError("Home slot must be 0 through 15.");
  }
  return { x: (slot % PER_ROW) * HOME_SLOT_PITCH, y: Math.floor(slot / PER_ROW) * HOME_SLOT_PITCH };
}

/**
 * Counts homes as if they filled the slots from 0 without holes. The last gap is taken off because
 * nothing follows the last island: two homes give 2 * 352 - 32 = 672 by 320.
 */
export function homeFormationBounds(count: number): Rect {
  if (!Number.isInteger(count) || count < 1 || count > HOME_SLOT_COUNT) {
    throw new RangeError("A formation must contain 1 through 16 homes.");
  }
  const side = (homes: number) => homes * HOME_SLOT_PITCH - GAP;
  return { x: 0, y: 0, width: side(Math.min(count, PER_ROW)), height: side(Math.ceil(count / PER_ROW)) };
}

/** The ground that a crew's islands take. Whoever lives on the open land has none among them. */
export function crewFormationBounds(
  members: readonly { accountId: string }[],
  homes: readonly { ownerId: string }[],
): Rect {
  const owners = new Set(homes.map(({ ownerId }) => ownerId));
  // At least one home is assumed, because a count of 0 would throw. More than 16 members with
  // homes throw as well.
  return homeFormationBounds(Math.max(1, members.filter(({ accountId }) => owners.has(accountId)).length));
}

/** A bridge from every home to its neighbours in the east and in the south. */
export function homeFormationBridges(slots: readonly number[]): FormationBridge[] {
  const occupied = new Set<number>();
  for (const slot of slots) {
    // Called for its range check alone; the offset is not used here.
    homeSlotOffset(slot);
    if (occupied.has(slot)) throw new RangeError("A home slot cannot be occupied twice.");
    occupied.add(slot);
  }
  return [...occupied]
    .sort((a, b) => a - b)
    .flatMap((slot) => {
      const { x, y } = homeSlotOffset(slot);
      const bridges: FormationBridge[] = [];
      // The last column has no neighbour to the east: slot 3 plus 1 is slot 4, which begins the
      // next row.
      if (slot % PER_ROW < PER_ROW - 1 && occupied.has(slot + 1)) {
        const deck = { x: x + HOME_ISLAND_SIZE, y: y + 128, width: GAP, height: 64 };
        bridges.push({ fromSlot: slot, toSlot: slot + 1, ...deck, vertical: false });
      }
      // No row check is needed, since slots past 15 cannot be in the set.
      if (occupied.has(slot + PER_ROW)) {
        const deck = { x: x + 128, y: y + HOME_ISLAND_SIZE, width: 64, height: GAP };
        bridges.push({ fromSlot: slot, toSlot: slot + PER_ROW, ...deck, vertical: true });
      }
      return bridges;
    });
}

const formationCache = new Map<string, TileSet>();

/** Where a crew member may stand: free ground of the homes, their bridges, and the extra rectangles. */
export function homeFormationWalkableTiles(
  surfaces: readonly HomeSurface[],
  extraRects: readonly Rect[] = [],
): TileSet {
  // Sorting a copy lets the same homes in another order find the same cache entry, and leaves the
  // caller's array as it was.
  const homes = [...surfaces].sort((a, b) => a.slot - b.slot);
  // The cut comes before the filter, so rectangles that do not fit still use up the 64 places.
  const extras = extraRects.slice(0, MOST_EXTRA_RECTS).filter(fitsGrid);
  const key = formationKey(homes, extras);
  const known = formationCache.get(key);
  if (known) return known;

  const tiles = new Set<string>();
  const bridges = homeFormationBridges(homes.map(({ slot }) => slot));
  for (const { slot, structures } of homes) {
    const offset = homeSlotOffset(slot);
    for (const cell of freeHomeCells(structures)) {
      const [x, y] = cell.split(",").map(Number);
      // Offsets have to be whole numbers of tiles, or these keys would match no tile.
      tiles.add(tileKey(x + offset.x / TILE_SIZE, y + offset.y / TILE_SIZE));
    }
  }
  for (const rect of [...bridges, ...extras]) for (const tile of rectTilesWu(rect)) tiles.add(tile);
  return cachePut(formationCache, key, tiles, 128);
}

export { homeFormationWalkableTiles as homeFormationBlockedTiles };

export function clearOfHomeFormation(
  point: Readonly<Point>,
  surfaces: readonly HomeSurface[],
  extraRects: readonly Rect[] = [],
): boolean {
  return circleWithinTiles(point, homeFormationWalkableTiles(surfaces, extraRects));
}

export { clearOfHomeFormation as fitsHomeFormation, clearOfHomeFormation as walkableOnHomeFormation };

/**
 * Returns a copy of the position when there is no distance to go or when the start is itself off
 * the tiles. Somebody standing on an extra rectangle that is no longer passed in therefore stays
 * where they are.
 */
export function stepOnHomeFormation(
  position: Readonly<Point>,
  direction: Readonly<Point>,
  ms: number,
  surfaces: readonly HomeSurface[],
  speed = 96,
  extraRects: readonly Rect[] = [],
  cap = 96,
): Point {
  const distance = moveDistance(position, direction, ms, speed, cap);
  if (distance === undefined) return { ...position };
  const tiles = homeFormationWalkableTiles(surfaces, extraRects);
  if (!circleWithinTiles(position, tiles)) return { ...position };
  return slideStep(position, direction, distance, (point) => circleWithinTiles(point, tiles));
}

/** The strip over which the tutorial leads, while its crossing lasts. */
const CROSSING_STRIP: Readonly<Rect> = Object.freeze({ x: 320, y: 128, width: 192, height: 64 });

export function activeCrossingRects(crossing: { expiresAt: number } | null | undefined, now: number): Rect[] {
  // Both times must be finite, so an endless expiry counts as closed.
  const isOpen =
    crossing && Number.isFinite(now) && Number.isFinite(crossing.expiresAt) && crossing.expiresAt > now;
  return isOpen ? [CROSSING_STRIP] : [];
}

export { activeCrossingRects as tutorialCrossingRects };

/**
 * Rectangles that fail are dropped silently. Negative multiples of a tile pass, since -0 equals 0,
 * while NaN and infinite values fail the remainder test. The size limits bound how many tiles one
 * rectangle can add.
 */
function fitsGrid({ x, y, width, height }: Rect): boolean {
  const onGrid = [x, y, width, height].every((value) => value % TILE_SIZE === 0);
  const near = Math.abs(x) <= 65_536 && Math.abs(y) <= 65_536;
  return onGrid && near && width > 0 && height > 0 && width <= 1024 && height <= 1024;
}

function formationKey(homes: readonly HomeSurface[], extras: readonly Rect[]): string {
  const surfaces = homes.map(({ id, slot, layoutRevision = "", structures }) => {
    const signature = structureSignature(structures);
    // The lengths stand before the id and the signature so that separators inside them cannot make
    // two different formations read alike.
    return [id.length, id, slot, layoutRevision, signature.length, signature].join(":");
  });
  const rects = extras.map(({ x, y, width, height }) => `|extra:${x}:${y}:${width}:${height}`);
  return surfaces.join("|") + rects.join("");
}
