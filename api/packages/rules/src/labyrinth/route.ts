import { MAZE_FOG } from "@brindova/content/tunnel-maze/cells";
import type { Point } from "@brindova/content/world-geography/units";
import {
  FOUR_NEIGHBOURS,
  isMazeCellPassable,
  type MazeGrid,
  type MazeTraversalState,
  mazeCellCentre,
  toMazeCell,
} from "./grid";

/** What a player knows of a labyrinth. */
export interface MazeChart extends MazeGrid {
  /** A `MAZE_FOG` level a cell. */
  fog: ArrayLike<number>;
}

/** The way through known cells, as the centres to walk to one after the other; empty when there is none. */
export function planMazeRoute(
  maze: MazeChart,
  from: Readonly<Point>,
  to: Readonly<Point>,
  state?: MazeTraversalState,
): Point[] {
  const { width, fog } = maze;
  const isKnown = (gx: number, gy: number) =>
    isMazeCellPassable(maze, gx, gy, state) && fog[gy * width + gx] !== MAZE_FOG.UNEXPLORED;
  const cellAt = ({ x, y }: Readonly<Point>) => toMazeCell(y) * width + toMazeCell(x);
  const [start, goal] = [cellAt(from), cellAt(to)];
  if (start === goal || !isKnown(toMazeCell(to.x), toMazeCell(to.y))) return [];
  const parents = new Map([[start, start]]);
  const queue = [start];
  for (const cell of queue) {
    if (cell === goal) break;
    const [gx, gy] = [cell % width, Math.floor(cell / width)];
    for (const [dx, dy] of FOUR_NEIGHBOURS) {
      const next = (gy + dy) * width + gx + dx;
      if (parents.has(next) || !isKnown(gx + dx, gy + dy)) continue;
      parents.set(next, cell);
      queue.push(next);
    }
  }
  const route: Point[] = [];
  for (let cell = parents.has(goal) ? goal : start; cell !== start; cell = parents.get(cell) ?? start) {
    route.unshift(mazeCellCentre(cell % width, Math.floor(cell / width)));
  }
  return route;
}
