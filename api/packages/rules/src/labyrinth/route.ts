import { MAZE_CELL_SIZE, MAZE_FOG } from "@brindova/content/tunnel-maze/cells";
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
  return routeTo(cellAt(chart, to), chart, walksFrom(chart, from, state));
}

/**
 * The way to the nearest place that nobody has looked into, and its first step into the dark. Whoever looks for a place
 * that they know, but no way to, goes where the whole way can be shortest.
 */
export function wayToUncharted(
  chart: MazeChart,
  from: Readonly<Point>,
  state?: MazeTraversalState,
  towards?: Readonly<Point>,
): Point[] {
  const { width, fog } = chart;
  const placeOf = (cell: number) => mazeCellCentre(cell % width, Math.floor(cell / width));
  const leftFrom = (cell: number) => {
    const { x, y } = placeOf(cell);
    return towards ? (Math.abs(towards.x - x) + Math.abs(towards.y - y)) / MAZE_CELL_SIZE : 0;
  };
  const walks = walksFrom(chart, from, state);
  let best: { cell: number; dark: number; steps: number } | undefined;
  for (const [cell, { steps }] of walks) {
    for (const [dx, dy] of FOUR_NEIGHBOURS) {
      const dark = cell + dy * width + dx;
      if (fog[dark] !== MAZE_FOG.UNEXPLORED) continue;
      const all = steps + leftFrom(dark);
      if (!best || all < best.steps) best = { cell, dark, steps: all };
    }
  }
  return best ? [...routeTo(best.cell, chart, walks), placeOf(best.dark)] : [];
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

/** Every cell that one can walk to through known ones, the nearest first, with the cell before it. */
type Walks = ReadonlyMap<number, { before: number; steps: number }>;

function walksFrom(chart: MazeChart, from: Readonly<Point>, state?: MazeTraversalState): Walks {
  const { width } = chart;
  const start = cellAt(chart, from);
  const walks = new Map([[start, { before: start, steps: 0 }]]);
  // A map goes on to what is added meanwhile.
  for (const [cell, { steps }] of walks) {
    const [gx, gy] = [cell % width, Math.floor(cell / width)];
    for (const [dx, dy] of FOUR_NEIGHBOURS) {
      const next = (gy + dy) * width + gx + dx;
      if (walks.has(next) || !isCharted(chart, gx + dx, gy + dy, state)) continue;
      walks.set(next, { before: cell, steps: steps + 1 });
    }
  }
  return walks;
}

function routeTo(goal: number, { width }: MazeChart, walks: Walks): Point[] {
  const route: Point[] = [];
  for (let cell = goal, walk = walks.get(cell); walk && walk.steps > 0; walk = walks.get(cell)) {
    route.unshift(mazeCellCentre(cell % width, Math.floor(cell / width)));
    cell = walk.before;
  }
  return route;
}
