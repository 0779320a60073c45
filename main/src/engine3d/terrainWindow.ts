import { regionAt } from "@brindova/content/world-geography/coast";
import { CRAFT_QUARTER_BOUNDS } from "@brindova/content/world-geography/craft-quarter";
import {
  TILE_SIZE,
  UNITS_PER_METRE,
  WORLD_DIMENSIONS,
  wrapWorldPoint,
} from "@brindova/content/world-geography/units";
import { bakeTerrainGrid, type TerrainGrid } from "@brindova/content/world-terrain/grid-bake";
import { boxesOverlapWrapped } from "@brindova/content/world-terrain/patch-store";
import type { TerrainUpdate } from "../page/events";
import type { TerrainWindowPacket } from "./mailbox";
import { toLocalMetres, type WindowOrigin, wrapDelta } from "./windowCoords";

/** The square of ground around the camera that the renderer gets, and when it needs another. */

export const TERRAIN_GRID_SIZE = 129;
export const TERRAIN_PACKET_VERSION = 1;
/** In metres. */
export const MIN_TERRAIN_HALF_SIZE = 220;
export const MAX_TERRAIN_HALF_SIZE = 4800;
/** A window serves while the camera stays within this part of it. */
export const REUSE_BAND = 0.6;

const MAX_SIZE_RATIO = 1.38;
const CRAFT_GROUNDS_RADIUS_M = 160;

export interface TerrainWindowGrid {
  /** The middle, snapped to the lattice, in world units. */
  origin: WindowOrigin;
  /** What the window will be numbered once the renderer takes it. */
  originSeq: number;
  /** In metres. */
  halfSize: number;
  cameraWX: number;
  cameraWY: number;
}

/** What a view of this width needs at this zoom, in metres. */
export function terrainHalfSize(cssWidth: number, zoom: number): number {
  const shown = Math.max(360, cssWidth || 1280) / Math.max(0.015, zoom);
  const half = Math.round((shown / UNITS_PER_METRE) * 1.45);
  return Math.max(MIN_TERRAIN_HALF_SIZE, Math.min(MAX_TERRAIN_HALF_SIZE, half));
}

/** How far the camera may go before a new window is begun, in world units. */
export function terrainKeepThreshold(halfSize: number): number {
  return Math.max(480, halfSize * UNITS_PER_METRE * 0.24);
}

/** The threshold is in world units, the sizes are in metres. */
export function needsRecentre(
  cameraWX: number,
  cameraWY: number,
  origin: WindowOrigin,
  threshold: number,
  wantedHalf: number,
  presentHalf: number,
): boolean {
  return (
    Math.abs(wrapDelta(cameraWX, origin.wx, WORLD_DIMENSIONS.width)) >= threshold ||
    Math.abs(wrapDelta(cameraWY, origin.wy, WORLD_DIMENSIONS.height)) >= threshold ||
    Math.max(wantedHalf, presentHalf) / Math.min(wantedHalf, presentHalf) >= MAX_SIZE_RATIO
  );
}

export function makeTerrainGrid(
  cameraWX: number,
  cameraWY: number,
  halfSize: number,
  originSeq: number,
): TerrainWindowGrid {
  const spacing = (halfSize * 2 * UNITS_PER_METRE) / (TERRAIN_GRID_SIZE - 1);
  return { origin: snapOrigin(cameraWX, cameraWY, spacing), originSeq, halfSize, cameraWX, cameraWY };
}

export function snapOrigin(x: number, y: number, step: number): WindowOrigin {
  const size = Math.max(1, step);
  const snapped = wrapWorldPoint(Math.round(x / size) * size, Math.round(y / size) * size);
  return { wx: snapped.x, wy: snapped.y };
}

/** Whether the window lies so near to the public workshops that nothing may grow into them. */
export function nearCraftGrounds(origin: WindowOrigin): boolean {
  const { minX, maxX, minY, maxY } = CRAFT_QUARTER_BOUNDS;
  const columns = maxX - minX + 1;
  const rows = maxY - minY + 1;
  const [x, z] = toLocalMetres((minX + columns / 2) * TILE_SIZE, (minY + rows / 2) * TILE_SIZE, origin);
  const halfTileM = TILE_SIZE / UNITS_PER_METRE / 2;
  const aside = Math.max(0, Math.abs(x) - columns * halfTileM);
  const along = Math.max(0, Math.abs(z) - rows * halfTileM);
  return Math.hypot(aside, along) <= CRAFT_GROUNDS_RADIUS_M;
}

export function terrainUpdateTouchesWindow(
  { bbox, fullSync }: Partial<TerrainUpdate>,
  { wx, wy }: WindowOrigin,
  halfSize: number,
): boolean {
  if (!bbox || fullSync) return true;
  const reach = halfSize * UNITS_PER_METRE;
  return boxesOverlapWrapped(bbox, {
    minX: wx - reach,
    maxX: wx + reach,
    minY: wy - reach,
    maxY: wy + reach,
  });
}

const CELLS = TERRAIN_GRID_SIZE * TERRAIN_GRID_SIZE;
/** Grids hold 32-bit floats, in which the number differs. */
const LEAST_LAVA = Math.fround(0.05);

/** Bakes the window's ground. The worker and the page run the same. */
export function buildTerrainWindowPacket(window: TerrainWindowGrid): TerrainWindowPacket {
  const { origin, halfSize, originSeq, cameraWX, cameraWY } = window;
  const reach = halfSize * UNITS_PER_METRE;
  const corner = wrapWorldPoint(origin.wx - reach, origin.wy - reach);
  const grid = bakeTerrainGrid(corner.x, corner.y, reach * 2, TERRAIN_GRID_SIZE, TERRAIN_GRID_SIZE);
  return {
    buffer: packGrid(grid),
    header: {
      packetVersion: TERRAIN_PACKET_VERSION,
      terrainVersion: grid.terrainVersion,
      gridSize: TERRAIN_GRID_SIZE,
      halfSize,
      region: regionAt(cameraWX, cameraWY),
      originSeq,
      originWX: origin.wx,
      originWY: origin.wy,
      protectCraftGrounds: nearCraftGrounds(origin),
    },
  };
}

/** Two blocks of 32-bit numbers, five of bytes, and one of four bytes a cell, row after row. */
function packGrid(grid: TerrainGrid): ArrayBuffer {
  const buffer = new ArrayBuffer(CELLS * 16);
  const numbers = new DataView(buffer);
  const bytes = new Uint8Array(buffer);
  for (let cell = 0; cell < CELLS; cell++) {
    numbers.setInt32(cell * 4, Math.round(grid.heightM[cell] * 100), true);
    const coastDm = Math.round((grid.coastDist[cell] / UNITS_PER_METRE) * 10);
    numbers.setInt32((CELLS + cell) * 4, coastDm, true);
    bytes[CELLS * 8 + cell] = toByte(grid.forest[cell]);
    bytes[CELLS * 9 + cell] = toByte(grid.river[cell]);
    bytes[CELLS * 10 + cell] = snowLavaByte(grid.snow[cell], grid.lava[cell]);
    bytes[CELLS * 11 + cell] = grid.clearMask[cell] ? 1 : 0;
    const surface = CELLS * 12 + cell * 4;
    bytes[surface] = grid.inRoute[cell] ? 255 : 0;
    bytes[surface + 1] = toByte(grid.rock[cell]);
    bytes[surface + 2] = toByte(grid.sand[cell]);
    bytes[surface + 3] = toByte(grid.marsh[cell]);
  }
  return buffer;
}

/** 128 is neither; lava lies below, snow above. */
export function snowLavaByte(snow: number, lava: number): number {
  return toByte(lava > LEAST_LAVA ? 0.5 - Math.min(0.5, lava * 0.5) : 0.5 + Math.min(0.5, snow * 0.5));
}

function toByte(factor: number): number {
  return Math.max(0, Math.min(255, Math.round(factor * 255)));
}
