import { MAZE_CELL_SIZE, MAZE_FOG, MAZE_TILE } from "@brindova/content/tunnel-maze/cells";
import { STRONGBOX_CLAIMED } from "@brindova/content/tunnel-maze/tables";
import { isUsable } from "@brindova/content/usables";
import { MOVER_RADIUS, type Point } from "@brindova/content/world-geography/units";
import {
  isMazeCellPassable,
  isMazeCircleClear,
  type MazeGrid,
  type MazeTraversalState,
  mazeCellCentre,
  toMazeCell,
} from "@brindova/rules/labyrinth/grid";
import { type MazeChart, planMazeRoute } from "@brindova/rules/labyrinth/route";

/** How one gets about in a labyrinth, online and in the sample. */

/** How far aside a direction must point to take the first turn to that side, and to take one where the way ends. */
const ASIDE = { turn: 0.5, evade: 0.15 };
/** How far from the middle of a tunnel the rock begins to touch, in world units. */
const LEEWAY = MAZE_CELL_SIZE / 2 - MOVER_RADIUS;

/**
 * The way through narrow tunnels for somebody who only points roughly where they want to go: along the middle, round the
 * corners and into the opening beside them, as fast as they asked for. In chambers the direction stays as it is.
 */
export function wayThroughTunnels(
  maze: MazeGrid,
  from: Readonly<Point>,
  direction: Readonly<Point>,
  state?: MazeTraversalState,
): Readonly<Point> {
  const pace = Math.hypot(direction.x, direction.y);
  if (!(pace > 0)) return direction;
  const isEastward = Math.abs(direction.x) > Math.abs(direction.y);
  const [main, side] = isEastward ? [direction.x, direction.y] : [direction.y, direction.x];
  const [on, over] = [Math.sign(main), Math.sign(side) || 1];
  const slant = Math.abs(side) / pace;

  const [gx, gy] = [toMazeCell(from.x), toMazeCell(from.y)];
  const middle = mazeCellCentre(gx, gy);
  const [offX, offY] = [from.x - middle.x, from.y - middle.y];
  const [offMain, offSide] = isEastward ? [offX, offY] : [offY, offX];
  /** Cells further on, and cells aside. */
  const isOpen = (ahead: number, aside: number) =>
    isEastward
      ? isMazeCellPassable(maze, gx + ahead, gy + aside, state)
      : isMazeCellPassable(maze, gx + aside, gy + ahead, state);
  const go = (ahead: number, aside: number): Point => {
    const scale = pace / Math.hypot(ahead, aside);
    const [x, y] = isEastward ? [ahead, aside] : [aside, ahead];
    return { x: x * scale, y: y * scale };
  };
  /** Whoever stands too far aside for an opening first steps in front of it. */
  const goOn = () => (Math.abs(offSide) > LEEWAY ? go(0, -offSide) : go(on, -offSide / LEEWAY / 2));
  const turn = (aside: number) =>
    Math.abs(offMain) > LEEWAY ? go(-offMain, 0) : go(-offMain / LEEWAY / 2, aside);

  const isChamber = isOpen(on, 0) && isOpen(0, over) && isOpen(on, over);
  if (isChamber && isClearAhead(maze, from, direction, state)) return direction;
  if (slant >= ASIDE.turn && isOpen(0, over)) return turn(over);
  if (isOpen(on, 0)) return goOn();
  if (slant >= ASIDE.evade) return isOpen(0, over) ? turn(over) : direction;
  const nearer = Math.sign(offSide);
  return nearer !== 0 && isOpen(0, nearer) && isOpen(on, nearer) ? turn(nearer) : direction;
}

/** The longest step, in world units. It is made whole or not at all. */
const LONGEST_STEP = 8;

function isClearAhead(
  maze: MazeGrid,
  { x, y }: Readonly<Point>,
  direction: Readonly<Point>,
  state?: MazeTraversalState,
): boolean {
  const scale = LONGEST_STEP / Math.hypot(direction.x, direction.y);
  return isMazeCircleClear(maze, { x: x + direction.x * scale, y: y + direction.y * scale }, state);
}

/** Rock hides the floor behind it: whoever taps it means a place beside it. In cells, the nearest first. */
const BESIDE = [0, 0.6, -0.6, 1, -1]
  .flatMap((east) => [0, 0.6, -0.6, 1, -1].map((south) => ({ east, south })))
  .filter(({ east, south }) => Math.hypot(east, south) <= 1)
  .sort((one, other) => Math.hypot(one.east, one.south) - Math.hypot(other.east, other.south));

/** The answer to a tap on a place to which no way is known. */
export const NOT_CHARTED = "Explore closer to chart unknown passages first.";

/**
 * The answer to a tap on a coffer or vault that somebody has emptied; nothing where the way ends at neither. `things` are
 * those that can still be used.
 */
export function emptiedAt(
  { width, cells }: MazeGrid,
  way: readonly Point[],
  things: readonly { id: string }[],
): string | undefined {
  const end = way.at(-1);
  const tile = end && cells[toMazeCell(end.y) * width + toMazeCell(end.x)];
  const isLeft = (thing: "maze-decoy" | "maze-vault") => things.some(({ id }) => isUsable(id, thing));
  if (tile === MAZE_TILE.DECOY_CACHE && !isLeft("maze-decoy")) return "This coffer is empty.";
  return tile === MAZE_TILE.VAULT_DOOR && !isLeft("maze-vault") ? STRONGBOX_CLAIMED : undefined;
}

/** The way to where somebody tapped, through what they have seen; nothing where there is none. */
export function planTunnelWalk(
  chart: MazeChart,
  from: Readonly<Point>,
  goal: Readonly<Point>,
  state?: MazeTraversalState,
): Point[] | undefined {
  const cellAt = ({ x, y }: Readonly<Point>) => toMazeCell(y) * chart.width + toMazeCell(x);
  if (chart.fog[cellAt(goal)] === MAZE_FOG.UNEXPLORED) return undefined;
  for (const { east, south } of BESIDE) {
    const place = { x: goal.x + east * MAZE_CELL_SIZE, y: goal.y + south * MAZE_CELL_SIZE };
    if (cellAt(place) === cellAt(from)) return [mazeCellCentre(toMazeCell(from.x), toMazeCell(from.y))];
    const route = planMazeRoute(chart, from, place, state);
    if (route.length > 0) return route;
  }
  return undefined;
}
