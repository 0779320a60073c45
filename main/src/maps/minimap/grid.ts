import { WORLD_DIMENSIONS, wrapDelta } from "@brindova/content/world-geography/units";

/**
 * The pixels of the mini-map lie on a grid over the whole world, so that a picture of the ground can be kept and moved
 * while the player walks. Columns wrap around the world, rows do not.
 */

/** The side of the map, in its own pixels. */
export const MINIMAP_SIZE = 96;
/** World units across the map. */
export const MINIMAP_RANGE = 7600;
/** The picture is that much larger on every side; its centres are that far apart. */
export const MINIMAP_MARGIN = 4;
export const MINIMAP_IMAGE_SIZE = MINIMAP_SIZE + 2 * MINIMAP_MARGIN;
export const MINIMAP_UNITS_PER_ROW = MINIMAP_RANGE / MINIMAP_SIZE;
/** A whole number of margins, so that the pictures meet where the world does. */
export const MINIMAP_WORLD_COLUMNS =
  Math.round(WORLD_DIMENSIONS.width / MINIMAP_UNITS_PER_ROW / MINIMAP_MARGIN) * MINIMAP_MARGIN;
export const MINIMAP_UNITS_PER_COLUMN = WORLD_DIMENSIONS.width / MINIMAP_WORLD_COLUMNS;

/** A column and a row of the grid. */
export interface GridPoint {
  x: number;
  y: number;
}

/** The middle of the picture that shows the surroundings of a place. */
export function minimapTileCentre(worldX: number, worldY: number): GridPoint {
  const snap = (value: number) => Math.round(value / MINIMAP_MARGIN) * MINIMAP_MARGIN + 0;
  const column = snap(worldX / MINIMAP_UNITS_PER_COLUMN) % MINIMAP_WORLD_COLUMNS;
  return {
    x: column < 0 ? column + MINIMAP_WORLD_COLUMNS : column + 0,
    y: snap(worldY / MINIMAP_UNITS_PER_ROW),
  };
}

/** Where on the map the picture's upper left pixel goes while the player stands in the middle. */
export function minimapImageOffset(centre: GridPoint, playerX: number, playerY: number): GridPoint {
  const column = wrapDelta(centre.x, playerX / MINIMAP_UNITS_PER_COLUMN, MINIMAP_WORLD_COLUMNS);
  return {
    x: Math.round(column) - MINIMAP_MARGIN,
    y: Math.round(centre.y - playerY / MINIMAP_UNITS_PER_ROW) - MINIMAP_MARGIN,
  };
}

export function minimapCentreDistance(a: GridPoint, b: GridPoint): number {
  return Math.max(Math.abs(wrapDelta(a.x, b.x, MINIMAP_WORLD_COLUMNS)), Math.abs(a.y - b.y));
}

export function sameMinimapCentre(a: GridPoint | null | undefined, b: GridPoint | null | undefined): boolean {
  return Boolean(a && b && a.x === b.x && a.y === b.y);
}
