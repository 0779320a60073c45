import { deepFreeze, table } from "../table";
import { LEGACY_REGION_ANCHORS, type Point, shiftByRegionAnchor, TILE_SIZE } from "../world-geography/units";

/** In cells along each side. */
export const HOME_ISLAND_TILES = 10;
export const HOME_ISLAND_SIZE = HOME_ISLAND_TILES * TILE_SIZE;
/** From one home slot to the next: an island and a gap of one tile. */
export const HOME_SLOT_PITCH = HOME_ISLAND_SIZE + TILE_SIZE;
export const HOUSE_LAYOUT_LIMIT = 64;
export const HOUSE_DECORATION_LIMIT_MAX = 128;

/** What stands on every home island from the start, in cells. */
export const HOME_PLOT_FIXTURES = deepFreeze([
  { id: "CABIN", x: 1, y: 1, width: 3, height: 3 },
  { id: "HEART", x: 6, y: 1, width: 2, height: 2 },
] as const);

export const HOME_SERVICE_CELLS: readonly Readonly<Point>[] = deepFreeze([
  { x: 2, y: 4 },
  { x: 6, y: 3 },
]);

/** Where the cross of paths meets the shore. */
export const HOME_GATE_CELLS: readonly Readonly<Point>[] = deepFreeze([
  { x: 4, y: 0 },
  { x: 5, y: 0 },
  { x: 4, y: 9 },
  { x: 5, y: 9 },
  { x: 0, y: 4 },
  { x: 0, y: 5 },
  { x: 9, y: 4 },
  { x: 9, y: 5 },
]);

/** Cells without decorations: the cross of paths, the fixtures and the service cells. */
export const HOME_RESERVED_CELLS: readonly Readonly<Point>[] = deepFreeze(
  Array.from({ length: HOME_ISLAND_TILES ** 2 }, (_, index) => ({
    x: index % HOME_ISLAND_TILES,
    y: Math.floor(index / HOME_ISLAND_TILES),
  })).filter(isReserved),
);

function isReserved({ x, y }: Point): boolean {
  const onPath = x === 4 || x === 5 || y === 4 || y === 5;
  const underFixture = HOME_PLOT_FIXTURES.some(
    (fixture) =>
      x >= fixture.x && x < fixture.x + fixture.width && y >= fixture.y && y < fixture.y + fixture.height,
  );
  return onPath || underFixture || HOME_SERVICE_CELLS.some((cell) => cell.x === x && cell.y === y);
}

const heart = <Family extends "Grove" | "Gale" | "Glow">(family: Family) =>
  ({
    version: 1,
    family,
    branch: "base",
    channels: 1,
    infrastructureUnits: 3,
    x: 6,
    y: 1,
    rotation: 0,
    cost: { Vurozore: 0, Vudadorov: 0 },
  }) as const;

/** The three starter hearts; one stands on the fixture of every home. */
export const HEART_FITTINGS = table({
  GROVE_HEART: heart("Grove"),
  GALE_HEART: heart("Gale"),
  GLOW_HEART: heart("Glow"),
});

/** Public posts at the start. Whatever is placed keeps away from them. */
export const PUBLIC_MAIL_POSTS = deepFreeze(
  [
    { id: "driftline-craft-post", name: "Driftline Craft Quarter", x: 24_075_520, y: 31_098_080 },
    { id: "driftline-meadow-post", name: "Driftline Meadow", x: 24_075_760, y: 31_097_816 },
    { id: "driftline-shore-post", name: "Driftline Shore", x: 24_075_840, y: 31_097_552 },
  ].map((post) => shiftByRegionAnchor(post, LEGACY_REGION_ANCHORS.driftline)),
);

export interface DecorationUsage {
  used: number;
  limit: number;
}

export function decorationLimitError(usage: DecorationUsage | null | undefined): string | undefined {
  if (!usage || usage.used < usage.limit) return undefined;
  return `Whole-House decoration limit reached (${usage.limit}).`;
}

export function houseLayoutLimitError(count: number): string | undefined {
  return count >= HOUSE_LAYOUT_LIMIT ? `House layout limit reached (${HOUSE_LAYOUT_LIMIT}).` : undefined;
}

/** From the centre of a 3 × 3 building to its door, by the way it faces. */
const DOOR_OFFSETS: Readonly<Record<number, Readonly<Point>>> = {
  0: { x: 0, y: 56 },
  90: { x: -56, y: 0 },
  180: { x: 0, y: -56 },
  270: { x: 56, y: 0 },
};

/** The door of a 3 × 3 building, in world units. */
export function homeDoorPoint({ x, y, rotation }: Point & { rotation: number }): Point {
  const offset = DOOR_OFFSETS[rotation];
  return { x: TILE_SIZE * x + 48 + offset.x, y: TILE_SIZE * y + 48 + offset.y };
}
