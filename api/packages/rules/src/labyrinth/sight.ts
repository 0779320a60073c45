/*
 * Works out which cells can be seen from a cell and keeps the result as one fog level a cell.
 * revealMazeFog goes through the cells within a radius, asks hasMazeLineOfSight about each and
 * raises levels in the caller's array. Cells outside the grid count as solid wall. A return seam
 * blocks the view until the traversal state says that it is open, so without a state it counts as
 * closed.
 */
import { MAZE_FOG, MAZE_TILE } from "@brindova/content/tunnel-maze/cells";
import type { Point } from "@brindova/content/world-geography/units";
import { type MazeGrid, type MazeTraversalState, toMazeCell } from "./grid";

/** What can be seen in a labyrinth, and what a player has seen of it. */

export const MAZE_SIGHT_RADIUS = 3;

export interface MazeCell {
  gx: number;
  gy: number;
}

/** Walls at either end of the line do not count; between two that meet at a corner nobody looks through. */
export function hasMazeLineOfSight(
  maze: MazeGrid,
  x0: number,
  y0: number,
  x1: number,
  y1: number,
  state?: MazeTraversalState,
): boolean {
  const [dx, dy] = [Math.abs(x1 - x0), Math.abs(y1 - y0)];
  const [stepX, stepY] = [x0 < x1 ? 1 : -1, y0 < y1 ? 1 : -1];
  let error = dx - dy;
  let [x, y] = [x0, y0];
  while (x !== x1 || y !== y1) {
    // The first cell is skipped here, and the loop ends before the last one is tested. That is how
    // a wall can itself be seen.
    if ((x !== x0 || y !== y0) && blocksSight(maze, x, y, state)) return false;
    const doubled = 2 * error;
    const [goesX, goesY] = [doubled > -dy, doubled < dx];
    // From (1, 1) to (2, 2) the view is cut only if (2, 1) and (1, 2) are both rock; one open
    // corner is enough.
    if (goesX && goesY && isRock(maze, x + stepX, y) && isRock(maze, x, y + stepY)) return false;
    if (goesX) {
      error -= dy;
      x += stepX;
    }
    if (goesY) {
      error += dx;
      y += stepY;
    }
  }
  return true;
}

export function mazeLineOfSight(
  maze: MazeGrid,
  from: Readonly<Point>,
  to: Readonly<Point>,
  state?: MazeTraversalState,
): boolean {
  const [x0, y0, x1, y1] = [from.x, from.y, to.x, to.y].map(toMazeCell);
  return hasMazeLineOfSight(maze, x0, y0, x1, y1, state);
}

/** Raises the fog levels, in place, of all cells in sight from a cell. */
export function revealMazeFog(
  maze: MazeGrid,
  gx: number,
  gy: number,
  fog: Uint8Array,
  radius = MAZE_SIGHT_RADIUS,
  state?: MazeTraversalState,
): { visibleCells: MazeCell[]; changed: boolean } {
  const visibleCells: MazeCell[] = [];
  let changed = false;
  for (let y = Math.max(0, gy - radius); y <= Math.min(maze.height - 1, gy + radius); y++) {
    for (let x = Math.max(0, gx - radius); x <= Math.min(maze.width - 1, gx + radius); x++) {
      // The extra 0.35 rounds the circle out: for a radius of 3 the limit is 11.2225, so the
      // offset (3, 1) with 10 is in and (3, 2) with 13 is out.
      if ((x - gx) ** 2 + (y - gy) ** 2 > (radius + 0.35) ** 2) continue;
      if (!hasMazeLineOfSight(maze, gx, gy, x, y, state)) continue;
      visibleCells.push({ gx: x, gy: y });
      const cell = y * maze.width + x;
      const isHere = x === gx && y === gy;
      const seen = isHere ? MAZE_FOG.VISITED : MAZE_FOG.SEEN_FLOOR;
      const level = blocksSight(maze, x, y, state) ? MAZE_FOG.SEEN_WALL : seen;
      // Levels only rise. When none does, `changed` stays false, and lookAround need not encode
      // the mask again.
      if (level <= fog[cell]) continue;
      fog[cell] = level;
      changed = true;
    }
  }
  return { visibleCells, changed };
}

function tileAt({ width, height, cells }: MazeGrid, gx: number, gy: number): number {
  const isInside = gx >= 0 && gy >= 0 && gx < width && gy < height;
  return isInside ? cells[gy * width + gx] : MAZE_TILE.SOLID_WALL;
}

function isRock(maze: MazeGrid, gx: number, gy: number): boolean {
  return tileAt(maze, gx, gy) === MAZE_TILE.SOLID_WALL;
}

function blocksSight(maze: MazeGrid, gx: number, gy: number, state?: MazeTraversalState): boolean {
  const tile = tileAt(maze, gx, gy);
  return tile === MAZE_TILE.SOLID_WALL || (tile === MAZE_TILE.RETURN_SEAM && !state?.openedSeam);
}
