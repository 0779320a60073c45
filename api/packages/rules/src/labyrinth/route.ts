import { MAZE_FOG, MAZE_TILE } from "@brindova/content/tunnel-maze/cells";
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

/** The way through known cells and dark rooms, as the centres to walk to one after the other; empty when there is none. */
export function planMazeRoute(
  chart: MazeChart,
  from: Readonly<Point>,
  to: Readonly<Point>,
  state?: MazeTraversalState,
): Point[] {
  return routeTo(cellAt(chart, to), chart, knownWalks(chart, from, state));
}

/**
 * Dark cells that lead on for certain, the nearest first. Rooms lie on the odd cells, and passages between two of them: what
 * else is dark may be rock.
 */
export function waysIntoDark(chart: MazeChart, from: Readonly<Point>, state?: MazeTraversalState): number[] {
  return [...knownWalks(chart, from, state).keys()].filter((cell) => isDarkRoom(chart, cell));
}

/** In steps: so much further one goes for a way that may lead on than for one that surely ends. */
const DEAD_END_DETOUR = 30;

/**
 * The way to the nearest place from where something new is seen, and one step into the dark where that is no rock. Whoever
 * looks for places that they know, but no way to, goes where the whole way to one of them can be shortest, round the rock that
 * they have seen.
 */
export function wayToUncharted(
  chart: MazeChart,
  from: Readonly<Point>,
  state?: MazeTraversalState,
  towards: readonly Readonly<Point>[] = [],
): Point[] {
  const walks = knownWalks(chart, from, state);
  const back = possibleWalks(chart, towards, state);
  const leftFrom = (cell: number) => back.get(cell)?.steps ?? Number.POSITIVE_INFINITY;
  let best: { cell: number; steps: number } | undefined;
  for (const [cell, { steps }] of walks) {
    const leadsOn = hasDarkPassage(chart, cell, walks);
    if (!leadsOn && !isDarkRoom(chart, cell)) continue;
    const detour = leadsOn ? 0 : DEAD_END_DETOUR;
    const all = steps + (towards.length > 0 ? leftFrom(cell) : detour);
    if (!best || all < best.steps) best = { cell, steps: all };
  }
  return best ? routeTo(best.cell, chart, walks) : [];
}

const isInside = ({ width, height }: MazeChart, gx: number, gy: number) =>
  gx > 0 && gy > 0 && gx < width - 1 && gy < height - 1;

function isDarkRoom(chart: MazeChart, cell: number): boolean {
  const [gx, gy] = [cell % chart.width, Math.floor(cell / chart.width)];
  const isRoom = isInside(chart, gx, gy) && gx % 2 === 1 && gy % 2 === 1;
  return isRoom && chart.fog[cell] === MAZE_FOG.UNEXPLORED;
}

/** Beside the cell. Between two rooms that one can walk to, a passage leads nowhere new. */
function hasDarkPassage(chart: MazeChart, cell: number, walks: Walks): boolean {
  const { width, fog } = chart;
  return FOUR_NEIGHBOURS.some(([dx, dy]) => {
    const [gx, gy] = [(cell % width) + dx, Math.floor(cell / width) + dy];
    const dark = gy * width + gx;
    const isPassage = isInside(chart, gx, gy) && gx % 2 !== gy % 2 && fog[dark] === MAZE_FOG.UNEXPLORED;
    return isPassage && !walks.has(dark + dy * width + dx);
  });
}

/** Whether it is known that no way goes on from there. */
export function isDeadEnd({ width, tiles, fog }: MazeChart, place: Readonly<Point>): boolean {
  const around = FOUR_NEIGHBOURS.map(([dx, dy]) => cellAt({ width }, place) + dy * width + dx);
  const isKnown = around.every((cell) => fog[cell] !== MAZE_FOG.UNEXPLORED);
  return isKnown && around.filter((cell) => tiles[cell] !== MAZE_TILE.SOLID_WALL).length === 1;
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

const cellAt = ({ width }: Pick<MazeChart, "width">, { x, y }: Readonly<Point>) =>
  toMazeCell(y) * width + toMazeCell(x);

/** Every cell that one can walk to, the nearest first, with the cell before it. */
type Walks = ReadonlyMap<number, { before: number; steps: number }>;

/** Through known cells and dark rooms. */
const knownWalks = (chart: MazeChart, from: Readonly<Point>, state?: MazeTraversalState): Walks =>
  walksFrom(
    chart,
    [from],
    (gx, gy) => isCharted(chart, gx, gy, state) || isDarkRoom(chart, gy * chart.width + gx),
  );

/** From any of the places, as if every dark passage were open. */
const possibleWalks = (
  chart: MazeChart,
  places: readonly Readonly<Point>[],
  state?: MazeTraversalState,
): Walks => walksFrom(chart, places, (gx, gy) => isCharted(chart, gx, gy, state) || mayBeOpen(chart, gx, gy));

/** A dark room or passage. Between four rooms stands rock. */
const mayBeOpen = (chart: MazeChart, gx: number, gy: number): boolean =>
  isInside(chart, gx, gy) &&
  (gx % 2 === 1 || gy % 2 === 1) &&
  chart.fog[gy * chart.width + gx] === MAZE_FOG.UNEXPLORED;

function walksFrom(
  chart: MazeChart,
  places: readonly Readonly<Point>[],
  isOpen: (gx: number, gy: number) => boolean,
): Walks {
  const { width } = chart;
  const starts = places.map((place) => cellAt(chart, place));
  const walks = new Map(starts.map((start) => [start, { before: start, steps: 0 }]));
  // A map goes on to what is added meanwhile.
  for (const [cell, { steps }] of walks) {
    const [gx, gy] = [cell % width, Math.floor(cell / width)];
    for (const [dx, dy] of FOUR_NEIGHBOURS) {
      const next = (gy + dy) * width + gx + dx;
      if (walks.has(next) || !isOpen(gx + dx, gy + dy)) continue;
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
