import type { Point } from "@brindova/content/world-geography/units";
import { planeDistance } from "@brindova/rules/game/tiles";
import { hasClearance, isSegmentWalkable, nearestFreePoint, type WalkableTest } from "./sceneInput";

export interface TapWalkOptions {
  isWalkable: WalkableTest;
  /** The side of a cell of the search, in the caller's units. */
  step?: number;
  /** How far the goal may move to reach free ground. */
  maxSnap?: number;
  /** From how far the goal still serves, where no way leads closer. */
  reach?: number;
  /** How many cells the search may look at. */
  maxNodes?: number;
}

interface Cell extends Point {
  gx: number;
  gy: number;
  /** Each cell is tested once: a test of the open world looks at much ground. */
  isFree: boolean;
  /** What it costs to brush past something here. */
  tight: number;
  cost: number;
  parent: Cell | null;
}

interface OpenEntry {
  cell: Cell;
  estimate: number;
}

const ARRIVED = 4;
const SHORT_WALK = 48;
/** Of a cell that brushes past something. */
const TIGHT_COST = 8;
// Straight ways first.
// biome-ignore format: one glance
const NEIGHBOURS = [[1, 0], [-1, 0], [0, 1], [0, -1], [1, 1], [1, -1], [-1, 1], [-1, -1]] as const;

/**
 * The way from a point to another in few, long legs, without the start. It is empty for somebody who is there already,
 * and there is none where nobody can walk.
 */
export function planTapWalkPath(
  start: Readonly<Point>,
  goal: Readonly<Point>,
  options: TapWalkOptions,
): { path: Point[] } | undefined {
  const { isWalkable, step = 16, maxSnap = 28, reach = 0, maxNodes = 4000 } = options;
  const isKnown = [start.x, start.y, goal.x, goal.y].every(Number.isFinite);
  if (!isKnown || !isWalkable(start.x, start.y)) return undefined;
  const isOpen: WalkableTest = (x, y) => isWalkable(x, y) && leadsAway({ x, y }, start, isWalkable);
  const end = nearestFreePoint(start, goal, isOpen, Math.max(maxSnap, reach));
  if (!end) return undefined;
  const distance = planeDistance(start, end);
  if (distance <= ARRIVED) return { path: [] };
  const isShort = distance <= SHORT_WALK && isSegmentWalkable(start, end, isWalkable);
  if (isShort || isClearWay(start, end, isWalkable)) return { path: [end] };

  const { last, isThere } = search(start, end, isWalkable, step, maxNodes);
  if (!isThere && planeDistance(last, goal) > reach) return undefined;
  const points = pointsTo(last, start, isWalkable);
  if (isThere) points.push(end);
  return { path: straighten(start, points, isWalkable) };
}

/** A gap between rocks reaches no further than this. */
const GAP = 64;
const GAP_STEP = 8;

/** Whether a free point is no mere gap between things, which nobody gets into but who is there already. */
function leadsAway(point: Readonly<Point>, start: Readonly<Point>, isWalkable: WalkableTest): boolean {
  const seen = new Set(["0,0"]);
  const open: [number, number][] = [[0, 0]];
  for (let at = open.pop(); at; at = open.pop()) {
    const [column, row] = at;
    const here = { x: point.x + column * GAP_STEP, y: point.y + row * GAP_STEP };
    if (planeDistance(here, point) > GAP || planeDistance(here, start) < 1.5 * GAP_STEP) return true;
    for (const [dx, dy] of NEIGHBOURS.slice(0, 4)) {
      const next: [number, number] = [column + dx, row + dy];
      const key = next.join();
      if (seen.has(key)) continue;
      seen.add(key);
      if (isWalkable(here.x + dx * GAP_STEP, here.y + dy * GAP_STEP)) open.push(next);
    }
  }
  return false;
}

/** Of a long walk, and how far beside the straight line it may end. */
const STAGE = 640;
const STAGE_SNAP = 160;
/** Some places lie days away: to look for the way there would halt the game. */
export const FARTHEST_WALK = 40 * STAGE;

/** Where something was built around somebody, they get out of it first, so far at most. */
const CROWDED = 48;

/** The same for goals that are too far for one search: from stage to stage along the straight line. */
export function planFarWalkPath(
  start: Readonly<Point>,
  goal: Readonly<Point>,
  options: TapWalkOptions,
): { path: Point[] } | undefined {
  if (planeDistance(start, goal) > FARTHEST_WALK) return undefined;
  const free = nearestFreePoint(goal, start, options.isWalkable, CROWDED);
  if (!free) return undefined;
  const wayOut = planeDistance(free, start) > 0 ? [free] : [];
  const path = [...wayOut];
  let at = free;
  for (let left = planeDistance(at, goal); left > 1.5 * STAGE; left = planeDistance(at, goal)) {
    const share = STAGE / left;
    const next = { x: at.x + (goal.x - at.x) * share, y: at.y + (goal.y - at.y) * share };
    const stage = planTapWalkPath(at, next, { ...options, maxSnap: STAGE_SNAP, reach: 0 });
    if (!stage || stage.path.length === 0) {
      const direct = planTapWalkPath(free, goal, options);
      return direct && { path: [...wayOut, ...direct.path] };
    }
    path.push(...stage.path);
    at = stage.path[stage.path.length - 1];
  }
  const last = planTapWalkPath(at, goal, options);
  return last && { path: [...path, ...last.path] };
}

/** Answers with the cell from which one gets straight to the goal, or else with the nearest to it that one gets to. */
function search(
  start: Readonly<Point>,
  goal: Point,
  isWalkable: WalkableTest,
  step: number,
  maxNodes: number,
): { last: Cell; isThere: boolean } {
  const cells = new Map<string, Cell>();
  const closed = new Set<Cell>();
  const open: OpenEntry[] = [];
  const cellOf = ({ x, y }: Readonly<Point>) => [Math.round(x / step), Math.round(y / step)] as const;
  const cellAt = (gx: number, gy: number): Cell => {
    const key = `${gx},${gy}`;
    let cell = cells.get(key);
    if (!cell) {
      const [x, y] = [gx * step, gy * step];
      const tight = hasClearance({ x, y }, isWalkable) ? 0 : TIGHT_COST;
      const isFree = tight === 0 || isWalkable(x, y);
      cell = { gx, gy, x, y, isFree, tight, cost: Number.POSITIVE_INFINITY, parent: null };
      cells.set(key, cell);
    }
    return cell;
  };

  const first = cellAt(...cellOf(start));
  const target = cellAt(...cellOf(goal));
  first.cost = 0;
  let nearest = first;
  open.push({ cell: first, estimate: planeDistance(start, goal) });
  while (open.length > 0 && closed.size < maxNodes) {
    const cell = takeNearest(open);
    if (closed.has(cell)) continue;
    closed.add(cell);
    const isClose = planeDistance(cell, goal) <= 1.25 * step && isSegmentWalkable(cell, goal, isWalkable);
    if (cell === target || isClose) return { last: cell, isThere: true };
    if (planeDistance(cell, goal) < planeDistance(nearest, goal)) nearest = cell;
    for (const [dx, dy] of NEIGHBOURS) {
      const { gx, gy } = cell;
      const next = cellAt(gx + dx, gy + dy);
      if (!next.isFree || closed.has(next)) continue;
      const isDiagonal = dx !== 0 && dy !== 0;
      // Nobody squeezes between two corners.
      if (isDiagonal && !(cellAt(gx + dx, gy).isFree && cellAt(gx, gy + dy).isFree)) continue;
      const cost = cell.cost + (isDiagonal ? Math.SQRT2 : 1) * step + next.tight;
      if (cost >= next.cost) continue;
      next.cost = cost;
      next.parent = cell;
      open.push({ cell: next, estimate: cost + planeDistance(goal, next) });
    }
  }
  return { last: nearest, isThere: false };
}

/** Of equals the one that came first. */
function takeNearest(open: OpenEntry[]): Cell {
  let best = 0;
  for (let index = 1; index < open.length; index++) {
    if (open[index].estimate < open[best].estimate) best = index;
  }
  return open.splice(best, 1)[0].cell;
}

/** Back along the parents. The middle of the first cell counts only where the straight way to the second is barred. */
function pointsTo(last: Cell, start: Readonly<Point>, isWalkable: WalkableTest): Point[] {
  const points: Point[] = [];
  let cell = last;
  for (; cell.parent; cell = cell.parent) points.unshift({ x: cell.x, y: cell.y });
  const first = { x: cell.x, y: cell.y };
  const isBarred = points.length > 0 && !isSegmentWalkable(start, points[0], isWalkable);
  const helps = isBarred && isWalkable(first.x, first.y) && isSegmentWalkable(start, first, isWalkable);
  return helps ? [first, ...points] : points;
}

function straighten(start: Readonly<Point>, points: readonly Point[], isWalkable: WalkableTest): Point[] {
  const path: Point[] = [];
  const lastIndex = points.length - 1;
  let from = start;
  for (let index = 0; index <= lastIndex; ) {
    let next = lastIndex;
    while (next > index && !canCutTo(next)) next--;
    path.push(points[next]);
    from = points[next];
    index = next + 1;
  }
  return path;

  function canCutTo(index: number): boolean {
    const isReachable = index === lastIndex ? isSegmentWalkable : isClearWay;
    return isReachable(from, points[index], isWalkable);
  }
}

function isClearWay(from: Readonly<Point>, to: Readonly<Point>, isWalkable: WalkableTest): boolean {
  return isSegmentWalkable(from, to, (x, y) => hasClearance({ x, y }, isWalkable));
}
