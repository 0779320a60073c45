import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";

/** The tile of a new Chapterhouse: two columns after the player's own, and two rows before it. */
export function siteBeside({ x, y }: Readonly<Point>): Point {
  return { x: Math.floor(x / TILE_SIZE) + 2, y: Math.floor(y / TILE_SIZE) - 2 };
}
