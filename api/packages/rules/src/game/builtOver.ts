import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import { footprintCells, type WorldStructure } from "./structures";
import { tileKey } from "./tiles";

const tilesOf = new WeakMap<readonly WorldStructure[], ReadonlySet<string>>();

/** Whether a building covers the point. What grew there gives way to it. For lists that never change once they are there. */
export function isBuiltOver(structures: readonly WorldStructure[], { x, y }: Readonly<Point>): boolean {
  const tiles =
    tilesOf.get(structures) ??
    new Set(structures.flatMap((one) => footprintCells(one).map((cell) => tileKey(cell.x, cell.y))));
  tilesOf.set(structures, tiles);
  return tiles.has(tileKey(Math.floor(x / TILE_SIZE), Math.floor(y / TILE_SIZE)));
}
