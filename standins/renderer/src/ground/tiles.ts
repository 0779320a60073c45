import type { BufferGeometry } from "three";
import { partOf } from "../shapes/Expanse";
import { GRID } from "./GroundWindow";

const TILES = 4;
const CELLS_PER_TILE = (GRID - 1) / TILES;

/**
 * Parts a window's triangles into squares that share their points, so that only the squares in sight are drawn.
 * Triangles of points beyond the grid come last, in a piece of their own.
 */
export function tiled(whole: BufferGeometry, triangles: ArrayLike<number>): BufferGeometry[] {
  const pieces = Array.from({ length: TILES * TILES + 1 }, (): number[] => []);
  for (let at = 0; at < triangles.length; at += 3) {
    const corner = Math.min(triangles[at]!, triangles[at + 1]!, triangles[at + 2]!);
    const column = Math.min(TILES - 1, Math.floor((corner % GRID) / CELLS_PER_TILE));
    const row = Math.floor(corner / GRID / CELLS_PER_TILE);
    const piece = row < TILES ? row * TILES + column : TILES * TILES;
    pieces[piece]!.push(triangles[at]!, triangles[at + 1]!, triangles[at + 2]!);
  }
  return pieces.filter((piece) => piece.length > 0).map((piece) => partOf(whole, piece));
}
