import { rasterizeTerrainTile } from "./terrainTile";

/** The land from as near as one walks on it: a pixel for each unit, without trees and rocks. */

export const LAND_TILE_SIZE = 256;
/** So many are worth keeping for whoever shows the land tile by tile. */
export const LAND_TILE_LIMIT = 72;

/** Nothing where there is only open sea. */
export function renderLandTile(worldX: number, worldY: number): HTMLCanvasElement | null {
  const canvas = document.createElement("canvas");
  canvas.width = LAND_TILE_SIZE;
  canvas.height = LAND_TILE_SIZE;
  const pen = canvas.getContext("2d");
  if (pen && rasterizeTerrainTile(pen, worldX, worldY, LAND_TILE_SIZE, 1, {})) return canvas;
  canvas.width = 0;
  canvas.height = 0;
  return null;
}
