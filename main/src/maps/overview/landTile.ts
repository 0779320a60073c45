import { groundTextureStamp } from "./groundTextures";
import { rasterizeTerrainTile } from "./terrainTile";

/** The land from as near as one walks on it: a pixel for each unit, without trees and rocks. */

export const LAND_TILE_SIZE = 256;
/** How many are kept, of those that were asked for last. */
export const LAND_TILE_LIMIT = 72;

const kept = new Map<string, HTMLCanvasElement | null>();

/** Nothing where there is only open sea. Nobody draws on a tile again. */
export function renderLandTile(worldX: number, worldY: number): HTMLCanvasElement | null {
  // Textures that have arrived since make it another tile.
  const key = `${worldX}:${worldY}:${groundTextureStamp()}`;
  const tile = kept.get(key) ?? (kept.has(key) ? null : paintTile(worldX, worldY));
  kept.delete(key);
  kept.set(key, tile);
  if (kept.size > LAND_TILE_LIMIT) kept.delete(kept.keys().next().value!);
  return tile;
}

function paintTile(worldX: number, worldY: number): HTMLCanvasElement | null {
  const canvas = document.createElement("canvas");
  canvas.width = LAND_TILE_SIZE;
  canvas.height = LAND_TILE_SIZE;
  const pen = canvas.getContext("2d");
  if (pen && rasterizeTerrainTile(pen, worldX, worldY, LAND_TILE_SIZE, 1, {})) return canvas;
  canvas.width = 0;
  canvas.height = 0;
  return null;
}
