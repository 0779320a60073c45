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

/** A place that nobody has seen, and known floor beside it. */
export interface WayOn {
  from: number;
  dark: number;
  /** Else it may turn out to be rock. */
  isSure: boolean;
}

/**
 * Where a cell leads on into the dark. Rooms lie on the odd cells, and passages between two of them: what else is dark is
 * rock, or a chamber's middle, to which its rooms lead too.
 */
export function waysOnFrom(
  { width, height, fog }: MazeChart,
  from: number,
  isReached: (cell: number) => boolean,
): WayOn[] {
  return FOUR_NEIGHBOURS.flatMap(([dx, dy]) => {
    const step = dy * width + dx;
    const dark = from + step;
    const [gx, gy] = [dark % width, Math.floor(dark / width)];
    const isInside = gx > 0 && gy > 0 && gx < width - 1 && gy < height - 1;
    if (!isInside || fog[dark] !== MAZE_FOG.UNEXPLORED) return [];
    const isSure = gx % 2 === 1 && gy % 2 === 1;
    const isPassage = gx % 2 !== gy % 2 && !isReached(dark + step);
    return isSure || isPassage ? [{ from, dark, isSure }] : [];
  });
}

/**
 * The way to the nearest place from where something new is seen, and one step into the dark where that is no rock. Whoever
 * looks for a place that they know, but no way to, goes where the whole way can be shortest.
 */
export function wayToUncharted(
  chart: MazeChart,
  from: Readonly<Point>,
  state?: MazeTraversalState,
  towards?: Readonly<Point>,
): Point[] {
  const { width } = chart;
  const placeOf = (cell: number) => mazeCellCentre(cell % width, Math.floor(cell / width));
  const leftFrom = (cell: number) => {
    const { x, y } = placeOf(cell);
    return towards ? (Math.abs(towards.x - x) + Math.abs(towards.y - y)) / MAZE_CELL_SIZE : 0;
  };
  const walks = walksFrom(chart, from, state);
  let best: { way: WayOn; steps: number } | undefined;
  for (const [cell, { steps }] of walks) {
    for (const way of waysOnFrom(chart, cell, (other) => walks.has(other))) {
      const all = steps + leftFrom(way.dark);
      if (!best || all < best.steps) best = { way, steps: all };
    }
  }
  if (!best) return [];
  const { way } = best;
  const known = routeTo(way.from, chart, walks);
  return way.isSure ? [...known, placeOf(way.dark)] : known;
}

/** The way to a place that nobody has seen, where it leads on from known floor. */
export function wayIntoDark(
  chart: MazeChart,
  from: Readonly<Point>,
  dark: Readonly<Point>,
  state?: MazeTraversalState,
): Point[] {
  const [cell, walks] = [cellAt(chart, dark), walksFrom(chart, from, state)];
  const floors = FOUR_NEIGHBOURS.map(([dx, dy]) => cell + dy * chart.width + dx);
  // `walks` has the nearest first.
  const floor = [...walks.keys()].find(
    (one) =>
      floors.includes(one) &&
      waysOnFrom(chart, one, (other) => walks.has(other)).some((way) => way.dark === cell && way.isSure),
  );
  if (floor === undefined) return [];
  return [...routeTo(floor, chart, walks), mazeCellCentre(toMazeCell(dark.x), toMazeCell(dark.y))];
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
