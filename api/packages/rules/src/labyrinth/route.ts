import { MAZE_FOG } from "@brindova/content/tunnel-maze/cells";
import type { CellMask } from "@brindova/content/tunnel-maze/codec";
import type { Point } from "@brindova/content/world-geography/units";
import {
  FOUR_NEIGHBOURS,
  isMazeCellPassable,
  type MazeTraversalState,
  mazeCellCentre,
  toMazeCell,
} from "./grid";

/** What a player knows of a labyrinth. */
export type MazeChart = { width: number; height: number } & CellMask;

/** The way through known cells, as the centres to walk to one after the other; empty when there is none. */
export function planMazeRoute(
  chart: MazeChart,
  from: Readonly<Point>,
  to: Readonly<Point>,
  state?: MazeTraversalState,
): Point[] {
  const goal = cellAt(chart, to);
  return isCharted(chart, toMazeCell(to.x), toMazeCell(to.y), state)
    ? walkKnown(chart, from, (cell) => cell === goal, state)
    : [];
}

/** The way to the nearest place that nobody has looked into, and its first step into the dark. */
export function wayToUncharted(chart: MazeChart, from: Readonly<Point>, state?: MazeTraversalState): Point[] {
  const { width, fog } = chart;
  const darkBeside = (cell: number) =>
    FOUR_NEIGHBOURS.map(([dx, dy]) => cell + dy * width + dx).find(
      (beside) => fog[beside] === MAZE_FOG.UNEXPLORED,
    );
  const way = walkKnown(chart, from, (cell) => darkBeside(cell) !== undefined, state);
  const dark = darkBeside(cellAt(chart, way.at(-1) ?? from));
  return dark === undefined ? way : [...way, mazeCellCentre(dark % width, Math.floor(dark / width))];
}

function isCharted(
  { width, height, fog, tiles }: MazeChart,
  gx: number,
  gy: number,
  state?: MazeTraversalState,
): boolean {
  const isOpen = isMazeCellPassable({ width, height, cells: tiles }, gx, gy, state);
  return isOpen && fog[gy * width + gx] !== MAZE_FOG.UNEXPLORED;
}

const cellAt = ({ width }: MazeChart, { x, y }: Readonly<Point>) => toMazeCell(y) * width + toMazeCell(x);

function walkKnown(
  chart: MazeChart,
  from: Readonly<Point>,
  isGoal: (cell: number) => boolean,
  state?: MazeTraversalState,
): Point[] {
  const { width } = chart;
  const start = cellAt(chart, from);
  const parents = new Map([[start, start]]);
  const queue = [start];
  let goal = start;
  for (const cell of queue) {
    if (isGoal(cell)) {
      goal = cell;
      break;
    }
    const [gx, gy] = [cell % width, Math.floor(cell / width)];
    for (const [dx, dy] of FOUR_NEIGHBOURS) {
      const next = (gy + dy) * width + gx + dx;
      if (parents.has(next) || !isCharted(chart, gx + dx, gy + dy, state)) continue;
      parents.set(next, cell);
      queue.push(next);
    }
  }
  const route: Point[] = [];
  for (let cell = goal; cell !== start; cell = parents.get(cell) ?? start) {
    route.unshift(mazeCellCentre(cell % width, Math.floor(cell / width)));
  }
  return route;
}
