import { MAZE_CELL_SIZE } from "@brindova/content/tunnel-maze/cells";
import { MAZE_SEALS } from "@brindova/content/tunnel-maze/tables";
import type { Point } from "@brindova/content/world-geography/units";
import type { TunnelMazeView } from "@brindova/protocol/encounter";
import { mazeCellCentre } from "@brindova/rules/labyrinth/grid";
import { type MazeChart, planMazeRoute, wayToUncharted } from "@brindova/rules/labyrinth/route";
import { mazeOf } from "@brindova/rules/locomotion/context-step";

/** Where somebody in a labyrinth goes on, by what they have seen of it. */
export interface MazeLead {
  label: string;
  /** The centres of the cells on the way. */
  route: Point[];
}

export function chartOf(maze: TunnelMazeView): MazeChart {
  const { width, height, cells: tiles, fog } = mazeOf(maze);
  return { width, height, tiles, fog };
}

/** Out with the strongbox, or to the open vault, or to a seal in sight, and else to where nobody has looked yet. */
export function mazeLead(maze: TunnelMazeView, own: Readonly<Point>): MazeLead | undefined {
  const { entranceCell, seals, vault, seamOpened: openedSeam } = maze;
  const chart = chartOf(maze);
  const to = (label: string, { gx, gy }: { gx: number; gy: number }): MazeLead => ({
    label,
    route: planMazeRoute(chart, own, mazeCellCentre(gx, gy), { openedSeam }),
  });
  const isOnTheWay = ({ route }: MazeLead) => route.length > 0;
  if (vault.claimed) return [to("Exit Stairs", entranceCell)].find(isOnTheWay);
  const known = vault.unlocked
    ? [to("Deep Vault", vault)]
    : seals.filter(({ pulled }) => !pulled).map((seal) => to(MAZE_SEALS[seal.sealId].label, seal));
  const [nearest] = known.filter(isOnTheWay).sort((one, other) => one.route.length - other.route.length);
  return (
    nearest ??
    [{ label: "Unexplored way", route: wayToUncharted(chart, own, { openedSeam }) }].find(isOnTheWay)
  );
}

/** The next corner of a way: one walks straight on until there. */
export function nextCorner(own: Readonly<Point>, route: readonly Point[]): Point {
  const [first, ...others] = route;
  const isStraight = ({ x, y }: Point) =>
    Math.abs(x - own.x) < MAZE_CELL_SIZE / 2 || Math.abs(y - own.y) < MAZE_CELL_SIZE / 2;
  let corner = first;
  for (const place of others) {
    if (!isStraight(place)) break;
    corner = place;
  }
  return corner;
}
