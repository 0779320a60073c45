import {
  HOME_ISLAND_TILES,
  HOME_PLOT_FIXTURES,
  HOME_RESERVED_CELLS,
} from "@brindova/content/game/home-island";
import { footprintCells, type WorldStructure } from "./structures";
import { cachePut, rectTiles, type TileSet, tileKey } from "./tiles";

/** The cells of a home island that its fixtures and decorations cover or leave free. */

export const PROTECTED_HOME_TILES: TileSet = new Set(HOME_RESERVED_CELLS.map(({ x, y }) => tileKey(x, y)));

export function occupiedHomeTiles(decorations: readonly WorldStructure[]): Set<string> {
  return new Set([
    ...HOME_PLOT_FIXTURES.flatMap(rectTiles),
    ...decorations.flatMap(footprintCells).map(({ x, y }) => tileKey(x, y)),
  ]);
}

/** A text that changes whenever a structure comes, goes, turns or moves. */
export function structureSignature(structures: readonly WorldStructure[]): string {
  return structures
    .map(
      ({ id, templateId, version, x, y, rotation }) =>
        `${id.length}:${id}:${templateId}:${version}:${x}:${y}:${rotation};`,
    )
    .join("");
}

const freeCellCache = new Map<string, TileSet>();

/** The set is shared: nobody changes it. */
export function freeHomeCells(
  structures: readonly WorldStructure[],
  signature = structureSignature(structures),
): TileSet {
  const known = freeCellCache.get(signature);
  if (known) return known;
  const occupied = occupiedHomeTiles(structures);
  const island = rectTiles({ x: 0, y: 0, width: HOME_ISLAND_TILES, height: HOME_ISLAND_TILES });
  return cachePut(freeCellCache, signature, new Set(island.filter((key) => !occupied.has(key))), 256);
}
