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
  /** No way leads from here to the start. */
  isShut?: boolean;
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

/** How close to somewhere things are used. */
const RINGS_IN_REACH = [6, 12, 18, 24, 36, 48, 64, 80, 96, 112, 128];
/** A gap between rocks reaches no further than this. */
const GAP = 64;
/** Nor does what players fence in. */
const PEN = 320;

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
  const ground = groundFor(isWalkable, step);
  const first = ground.cellOf(start);
  const leadsAway = (point: Readonly<Point>, far: number) =>
    isOutside(ground, point, (cell) => cell === first || (cell.isFree && planeDistance(cell, goal) > far));
  // What can be used from outside its pen is.
  const isOpen: WalkableTest = (x, y) => isWalkable(x, y) && leadsAway({ x, y }, reach > 0 ? PEN : GAP);
  // An alley straight ahead can be too narrow for the cells.
  const isStraight = isWalkable(goal.x, goal.y) && isSegmentWalkable(goal, start, isWalkable);
  const rings = reach > 0 ? RINGS_IN_REACH : undefined;
  const end = isStraight
    ? { x: goal.x, y: goal.y }
    : nearestFreePoint(start, goal, isOpen, Math.max(maxSnap, reach), rings);
  if (!end) return undefined;
  const distance = planeDistance(start, end);
  if (distance <= ARRIVED) return { path: [] };
  const isShort = distance <= SHORT_WALK && isSegmentWalkable(start, end, isWalkable);
  if (isShort || isClearWay(start, end, isWalkable)) return { path: [end] };
  if (!leadsAway(end, PEN)) return undefined;

  const { last, isThere } = search(ground, start, end, maxNodes);
  if (!isThere && planeDistance(last, goal) > reach) return undefined;
  const points = pointsTo(last, start, isWalkable);
  if (isThere) points.push(end);
  return { path: straighten(start, points, isWalkable) };
}

/**
 * Whether one gets from a point to a cell that is known to be outside. A gap or a pen that is shut is soon looked through; a
 * search from the start would first look at all the land around it.
 */
function isOutside(ground: Ground, point: Readonly<Point>, isKnown: (cell: Cell) => boolean): boolean {
  const open = ground.cellsBeside(point).filter(({ isShut }) => !isShut);
  const seen = new Set(open);
  for (let cell = open.pop(); cell; cell = open.pop()) {
    if (isKnown(cell)) return true;
    if (!cell.isFree) continue;
    for (const [dx, dy] of NEIGHBOURS.slice(0, 4)) {
      const next = ground.cellAt(cell.gx + dx, cell.gy + dy);
      if (seen.has(next)) continue;
      seen.add(next);
      open.push(next);
    }
  }
  for (const cell of seen) cell.isShut = true;
  return false;
}

/** Of a long walk, and how far beside the straight line it may end. */
const STAGE = 640;
const STAGE_SNAP = 160;
/** Some places lie days away: to look for the way there would halt the game. */
const FARTHEST_WALK = 40 * STAGE;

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

/** The land in cells, for one plan. */
interface Ground {
  cellAt(gx: number, gy: number): Cell;
  cellOf(point: Readonly<Point>): Cell;
  /** Whether one gets straight from there to a point beside it. */
  isBeside(cell: Cell, point: Readonly<Point>): boolean;
  cellsBeside(point: Readonly<Point>): Cell[];
}

function groundFor(isWalkable: WalkableTest, step: number): Ground {
  const cells = new Map<string, Cell>();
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
  const cellOf = ({ x, y }: Readonly<Point>) => cellAt(Math.round(x / step), Math.round(y / step));
  const isBeside = (cell: Cell, point: Readonly<Point>) =>
    cell === cellOf(point) ||
    (planeDistance(cell, point) <= 1.25 * step && isSegmentWalkable(cell, point, isWalkable));
  const cellsBeside = (point: Readonly<Point>) => {
    const { gx, gy } = cellOf(point);
    const around = [[0, 0], ...NEIGHBOURS].map(([dx, dy]) => cellAt(gx + dx, gy + dy));
    return around.filter((cell) => isBeside(cell, point));
  };
  return { cellAt, cellOf, isBeside, cellsBeside };
}

/** Answers with the cell from which one gets straight to the goal, or else with the nearest to it that one gets to. */
function search(
  { cellAt, cellOf, isBeside }: Ground,
  start: Readonly<Point>,
  goal: Point,
  maxNodes: number,
): { last: Cell; isThere: boolean } {
  const closed = new Set<Cell>();
  const open: OpenEntry[] = [];
  const first = cellOf(start);
  first.cost = 0;
  let nearest = first;
  open.push({ cell: first, estimate: planeDistance(start, goal) });
  while (open.length > 0 && closed.size < maxNodes) {
    const cell = takeNearest(open);
    if (closed.has(cell)) continue;
    closed.add(cell);
    if (isBeside(cell, goal)) return { last: cell, isThere: true };
    if (planeDistance(cell, goal) < planeDistance(nearest, goal)) nearest = cell;
    for (const [dx, dy] of NEIGHBOURS) {
      const { gx, gy } = cell;
      const next = cellAt(gx + dx, gy + dy);
      if (!next.isFree || closed.has(next)) continue;
      const isDiagonal = dx !== 0 && dy !== 0;
      // Nobody squeezes between two corners.
      if (isDiagonal && !(cellAt(gx + dx, gy).isFree && cellAt(gx, gy + dy).isFree)) continue;
      const cost = cell.cost + planeDistance(cell, next) + next.tight;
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
