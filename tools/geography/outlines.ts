import { LANDMASS_PLANS, landStrengths } from "./landmasses";

/** A point of a coast in atlas units. A locked one stays when the coast is thinned. */
export interface CoastPoint {
  x: number;
  y: number;
  locked?: boolean;
}

const COLUMNS = 1448;
const ROWS = 1086;
const CELL_X = 1000 / COLUMNS;
const CELL_Y = 750 / ROWS;
/** The strongest landmass wins a cell only with this lead, which keeps straits open. */
const LEAD = 3;
const LONGEST_STEP = 10.3;

/** Which landmass owns each cell; -1 for the sea. */
function paintCells(): Int16Array {
  const owners = new Int16Array(COLUMNS * ROWS).fill(-1);
  for (let row = 0; row < ROWS; row++) {
    for (let column = 0; column < COLUMNS; column++) {
      const x = (column + 0.5) * CELL_X;
      const y = (row + 0.5) * CELL_Y;
      let owner = -1;
      let best = Number.NEGATIVE_INFINITY;
      let second = Number.NEGATIVE_INFINITY;
      landStrengths(x, y).forEach((strength, index) => {
        if (strength > best) {
          second = best;
          best = strength;
          owner = index;
        } else if (strength > second) second = strength;
      });
      if (best > 0 && best - second > LEAD) owners[row * COLUMNS + column] = owner;
    }
  }
  return owners;
}

export interface TracedLand {
  coast: CoastPoint[];
  /** Water that the land encloses. */
  lagoons: CoastPoint[][];
}

/** Steps around the smallest lagoon that is worth a ring of its own. */
const SMALLEST_LAGOON = 26;

/** Every landmass's longest outline, clockwise along the corners of its cells, and its lagoons. */
export function traceOutlines(): TracedLand[] {
  const owners = paintCells();
  return LANDMASS_PLANS.map((_, owner) => {
    const outlines = outlinesOf(owners, owner).sort((a, b) => b.length - a.length);
    const lagoons = outlines.filter((outline) => outline.length >= SMALLEST_LAGOON && !isClockwise(outline));
    return { coast: withoutSteps(outlines[0]), lagoons: lagoons.map(withoutSteps) };
  });
}

/** Cells have corners, coasts have none: every point moves into the middle of its neighbours. */
function withoutSteps(outline: readonly CoastPoint[]): CoastPoint[] {
  const at = (index: number) => outline[(index + outline.length) % outline.length];
  return outline.map((_, index) => {
    const near = [-2, -1, 0, 1, 2].map((offset) => at(index + offset));
    return {
      x: near.reduce((sum, { x }) => sum + x, 0) / near.length,
      y: near.reduce((sum, { y }) => sum + y, 0) / near.length,
    };
  });
}

/** Thins an outline to exactly so many points that lie on the corners of the cells, no two on the same. */
export function thinOnGrid(outline: readonly CoastPoint[], count: number): CoastPoint[] {
  for (let more = count; ; more++) {
    const taken = new Set<string>();
    const points = thin(outline, more)
      .map(onGrid)
      .filter(({ x, y }) => !taken.has(`${x} ${y}`) && taken.add(`${x} ${y}`));
    if (points.length >= count) return thin(points, count);
  }
}

function onGrid(point: CoastPoint): CoastPoint {
  if (point.locked) return point;
  return { x: Math.round(point.x / CELL_X) * CELL_X, y: Math.round(point.y / CELL_Y) * CELL_Y };
}

function isClockwise(outline: readonly CoastPoint[]): boolean {
  const area = outline.reduce((sum, { x, y }, index) => {
    const next = outline[(index + 1) % outline.length];
    return sum + x * next.y - next.x * y;
  }, 0);
  return area > 0;
}

function outlinesOf(owners: Int16Array, owner: number): CoastPoint[][] {
  const isLand = (column: number, row: number) =>
    column >= 0 && row >= 0 && column < COLUMNS && row < ROWS && owners[row * COLUMNS + column] === owner;
  // Every border edge runs with the land on its right hand: east above it, south beside it, west below, north.
  const edges = new Map<number, number[]>();
  const corner = (column: number, row: number) => row * (COLUMNS + 1) + column;
  const add = (from: number, to: number) => edges.set(from, [...(edges.get(from) ?? []), to]);
  for (let row = 0; row < ROWS; row++) {
    for (let column = 0; column < COLUMNS; column++) {
      if (!isLand(column, row)) continue;
      if (!isLand(column, row - 1)) add(corner(column, row), corner(column + 1, row));
      if (!isLand(column + 1, row)) add(corner(column + 1, row), corner(column + 1, row + 1));
      if (!isLand(column, row + 1)) add(corner(column + 1, row + 1), corner(column, row + 1));
      if (!isLand(column - 1, row)) add(corner(column, row + 1), corner(column, row));
    }
  }
  const outlines: CoastPoint[][] = [];
  for (const start of edges.keys()) {
    const outline: CoastPoint[] = [];
    let at = start;
    for (let next = edges.get(at)?.pop(); next !== undefined; next = edges.get(at)?.pop()) {
      outline.push({ x: (at % (COLUMNS + 1)) * CELL_X, y: Math.floor(at / (COLUMNS + 1)) * CELL_Y });
      at = next;
    }
    if (outline.length > 0) outlines.push(outline);
  }
  return outlines;
}

/** Leaves out the points that matter least until only so many are left; locked points stay. */
export function thin(outline: readonly CoastPoint[], count: number): CoastPoint[] {
  const points = outline.map((point) => ({ ...point, left: 0, right: 0, gone: false }));
  points.forEach((point, index) => {
    point.left = (index + points.length - 1) % points.length;
    point.right = (index + 1) % points.length;
  });
  const weight = (index: number) => {
    const { x, y, left, right, locked, gone } = points[index];
    if (locked || gone) return Number.POSITIVE_INFINITY;
    const [a, b] = [points[left], points[right]];
    if (Math.hypot(a.x - b.x, a.y - b.y) > LONGEST_STEP) return Number.POSITIVE_INFINITY;
    return Math.abs((a.x - x) * (b.y - y) - (b.x - x) * (a.y - y));
  };
  const weights = points.map((_, index) => weight(index));
  for (let left = points.length; left > count; left--) {
    let least = 0;
    for (let index = 1; index < weights.length; index++) if (weights[index] < weights[least]) least = index;
    if (weights[least] === Number.POSITIVE_INFINITY) break;
    const { left: before, right: after } = points[least];
    points[least].gone = true;
    points[before].right = after;
    points[after].left = before;
    weights[least] = Number.POSITIVE_INFINITY;
    weights[before] = weight(before);
    weights[after] = weight(after);
  }
  return points.filter((point) => !point.gone).map(({ x, y, locked }) => ({ x, y, locked }));
}

/**
 * Puts a drawn piece of coast in the place of all that lies near it. The piece runs clockwise like the outline; its
 * points are locked.
 */
export function redraw(
  outline: readonly CoastPoint[],
  isReplaced: (point: CoastPoint) => boolean,
  piece: readonly CoastPoint[],
): CoastPoint[] {
  const kept = outline.findIndex((point) => !isReplaced(point));
  const turned = [...outline.slice(kept), ...outline.slice(0, kept)];
  const first = turned.findIndex(isReplaced);
  if (first < 0) throw new Error("A piece of coast lies nowhere near its landmass.");
  const last = turned.findLastIndex(isReplaced);
  const locked = piece.map((point) => ({ ...point, locked: true }));
  return [...turned.slice(0, first), ...locked, ...turned.slice(last + 1)];
}
