import { MAZE_CELL_SIZE, MAZE_TILE } from "@brindova/content/tunnel-maze/cells";
import { MOVER_RADIUS, type Point } from "@brindova/content/world-geography/units";
import { isFinitePoint, moveDistance, slideStep } from "../game/tiles";

/** Walking on the cells of a labyrinth, in its own world units: cell (0, 0) starts at the origin. */

export interface MazeGrid {
  width: number;
  height: number;
  /** A `MAZE_TILE` a cell, row after row. */
  cells: ArrayLike<number>;
}

/** What the run has opened so far. */
export interface MazeTraversalState {
  openedSeam?: boolean;
  openedSluices?: readonly string[] | ReadonlySet<string>;
  vaultUnlocked?: boolean;
}

/** North, east, south, west: every search goes round in this order. */
export const FOUR_NEIGHBOURS: readonly (readonly [dx: number, dy: number])[] = Object.freeze([
  [0, -1],
  [1, 0],
  [0, 1],
  [-1, 0],
]);

const SPEED = 96;
const TOP_SPEED = 160;
const HAIR = 0.00000001;
const SEARCH_LIMIT = 120;

export function toMazeCell(value: number): number {
  return Math.floor(value / MAZE_CELL_SIZE);
}

export function mazeCellCentre(gx: number, gy: number): Point {
  return { x: gx * MAZE_CELL_SIZE + MAZE_CELL_SIZE / 2, y: gy * MAZE_CELL_SIZE + MAZE_CELL_SIZE / 2 };
}

/** Sluices and the vault's door stop nobody; a return seam does until it is opened. */
export function isMazeCellPassable(
  { width, height, cells }: MazeGrid,
  gx: number,
  gy: number,
  state?: MazeTraversalState,
): boolean {
  if (gx < 0 || gy < 0 || gx >= width || gy >= height) return false;
  const tile = cells[gy * width + gx];
  if (tile === MAZE_TILE.RETURN_SEAM) return state?.openedSeam === true;
  return tile !== MAZE_TILE.SOLID_WALL;
}

export function isMazeCircleClear(
  maze: MazeGrid,
  point: Readonly<Point>,
  state?: MazeTraversalState,
  radius = MOVER_RADIUS,
): boolean {
  if (!isFinitePoint(point)) return false;
  const { x, y } = point;
  for (let gy = toMazeCell(y - radius); gy <= toMazeCell(y + radius); gy++) {
    for (let gx = toMazeCell(x - radius); gx <= toMazeCell(x + radius); gx++) {
      if (isMazeCellPassable(maze, gx, gy, state)) continue;
      const dx = x - Math.min((gx + 1) * MAZE_CELL_SIZE, Math.max(gx * MAZE_CELL_SIZE, x));
      const dy = y - Math.min((gy + 1) * MAZE_CELL_SIZE, Math.max(gy * MAZE_CELL_SIZE, y));
      if (dx * dx + dy * dy < radius * radius - HAIR) return false;
    }
  }
  return true;
}

/** Slides along rock. Whoever is stuck in it stays. */
export function stepMazeMovement(
  maze: MazeGrid,
  from: Readonly<Point>,
  direction: Readonly<Point>,
  ms: number,
  speed = SPEED,
  state?: MazeTraversalState,
  radius = MOVER_RADIUS,
): Point {
  const distance = moveDistance(from, direction, ms, speed, TOP_SPEED);
  const isClear = (point: Readonly<Point>) => isMazeCircleClear(maze, point, state, radius);
  if (distance === undefined || !isClear(from)) return { x: from.x, y: from.y };
  return slideStep(from, direction, distance, isClear);
}

/** Where to walk to next on the way to a point; nothing when no way was found within the limit. */
export function mazeNextStep(
  maze: MazeGrid,
  from: Readonly<Point>,
  to: Readonly<Point>,
  state?: MazeTraversalState,
  limit = SEARCH_LIMIT,
): Point | undefined {
  const cellOf = ({ x, y }: Readonly<Point>) => toMazeCell(y) * maze.width + toMazeCell(x);
  const [start, goal] = [cellOf(from), cellOf(to)];
  if (start === goal) return { x: to.x, y: to.y };
  if (!isMazeCellPassable(maze, toMazeCell(to.x), toMazeCell(to.y), state)) return undefined;
  const parents = new Map<number, number>([[start, start]]);
  const queue = [start];
  for (let next = 0; next < queue.length && queue.length < limit && queue[next] !== goal; next++) {
    const [gx, gy] = [queue[next] % maze.width, Math.floor(queue[next] / maze.width)];
    for (const [dx, dy] of FOUR_NEIGHBOURS) {
      const cell = (gy + dy) * maze.width + gx + dx;
      if (parents.has(cell) || !isMazeCellPassable(maze, gx + dx, gy + dy, state)) continue;
      parents.set(cell, queue[next]);
      queue.push(cell);
    }
  }
  if (!parents.has(goal)) return undefined;
  let step = goal;
  while (parents.get(step) !== start) step = parents.get(step) as number;
  return mazeCellCentre(step % maze.width, Math.floor(step / maze.width));
}
