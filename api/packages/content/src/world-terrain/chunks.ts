import { TERRAIN_VERSION, WORLD_DIMENSIONS, wrapModulo } from "../world-geography/units";

/** World units along one side of a terrain chunk: the grid in which landforms and terrain edits are indexed. */
export const TERRAIN_CHUNK_SIZE = 4096;
export const TERRAIN_CHUNK_COLUMNS = Math.ceil(WORLD_DIMENSIONS.width / TERRAIN_CHUNK_SIZE);
export const TERRAIN_CHUNK_ROWS = Math.ceil(WORLD_DIMENSIONS.height / TERRAIN_CHUNK_SIZE);

/** A box in world units. Its edges may lie outside the world, where it reaches across the seam. */
export interface WorldBox {
  minX: number;
  maxX: number;
  minY: number;
  maxY: number;
}

export function terrainChunkOf(x: number, y: number): { cx: number; cy: number } {
  return {
    cx: wrapModulo(Math.floor(x / TERRAIN_CHUNK_SIZE), TERRAIN_CHUNK_COLUMNS),
    cy: wrapModulo(Math.floor(y / TERRAIN_CHUNK_SIZE), TERRAIN_CHUNK_ROWS),
  };
}

export function terrainChunkKey(cx: number, cy: number, version: number = TERRAIN_VERSION): string {
  return `v${version}:${wrapModulo(cx, TERRAIN_CHUNK_COLUMNS)}:${wrapModulo(cy, TERRAIN_CHUNK_ROWS)}`;
}

/** Calls `visit` with the key of every chunk that the box touches, row by row. */
export function forEachChunkKey(box: WorldBox, visit: (key: string) => void): void {
  const lastColumn = Math.floor(box.maxX / TERRAIN_CHUNK_SIZE);
  const lastRow = Math.floor(box.maxY / TERRAIN_CHUNK_SIZE);
  for (let cy = Math.floor(box.minY / TERRAIN_CHUNK_SIZE); cy <= lastRow; cy++) {
    for (let cx = Math.floor(box.minX / TERRAIN_CHUNK_SIZE); cx <= lastColumn; cx++) {
      visit(terrainChunkKey(cx, cy));
    }
  }
}
