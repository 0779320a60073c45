import { type Point, TILE_SIZE, WORLD_TILE_COLUMNS, WORLD_TILE_ROWS, wrapWorldPoint } from "./units";

/** One tile of the world. Columns and rows count from 1; the tile at the world's origin is "1-1". */
export interface TileRef {
  id: string;
  column: number;
  row: number;
}

const TILE_ID = /^([1-9]\d*)-([1-9]\d*)$/;

export function formatTileId(column: number, row: number): string {
  if (!isTileNumber(column) || !isTileNumber(row)) {
    throw new RangeError("Tile columns and rows are positive integers.");
  }
  return `${column}-${row}`;
}

/** Reads a tile id without asking whether the world is that large. */
export function parseTileId(text: string): TileRef | undefined {
  const match = TILE_ID.exec(text);
  if (!match) return undefined;
  const column = Number(match[1]);
  const row = Number(match[2]);
  if (!isTileNumber(column) || !isTileNumber(row)) return undefined;
  return { id: formatTileId(column, row), column, row };
}

export function parseWorldTileId(text: string): TileRef | undefined {
  const tile = parseTileId(text);
  return tile && tile.column <= WORLD_TILE_COLUMNS && tile.row <= WORLD_TILE_ROWS ? tile : undefined;
}

export function tileAtPoint(x: number, y: number): TileRef {
  const point = wrapWorldPoint(x, y);
  const column = Math.floor(point.x / TILE_SIZE) + 1;
  const row = Math.floor(point.y / TILE_SIZE) + 1;
  return { id: formatTileId(column, row), column, row };
}

export function tileRefCenter(
  { column, row }: Pick<TileRef, "column" | "row">,
  origin: Point = { x: 0, y: 0 },
): Point {
  return { x: origin.x + (column - 0.5) * TILE_SIZE, y: origin.y + (row - 0.5) * TILE_SIZE };
}

/** The centre of a cell, which counts from 0. */
export function cellCenter({ x, y }: Point): Point {
  return { x: TILE_SIZE * x + TILE_SIZE / 2, y: TILE_SIZE * y + TILE_SIZE / 2 };
}

/** The cell in which a point lies. */
export function cellAt({ x, y }: Point): Point {
  return { x: Math.floor(x / TILE_SIZE), y: Math.floor(y / TILE_SIZE) };
}

function isTileNumber(value: number): boolean {
  return Number.isSafeInteger(value) && value >= 1;
}
