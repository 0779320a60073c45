import { MAZE_CELL_SIZE } from "@brindova/content/tunnel-maze/cells";
import { MAZE_SEALS } from "@brindova/content/tunnel-maze/tables";
import type { Point } from "@brindova/content/world-geography/units";
import type { TunnelMazeView } from "@brindova/protocol/encounter";
import { mazeCellCentre } from "@brindova/rules/labyrinth/grid";
import { type MazeChart, planMazeRoute, wayToUncharted } from "@brindova/rules/labyrinth/route";
import { mazeOf } from "@brindova/rules/locomotion/context-step";
import { DEFAULT_TARGET_REACH } from "./reach";
import type { GuideReport } from "./sceneModel";

/** Where somebody in a labyrinth goes on, by what they have seen of it. */
export interface MazeLead {
  label: string;
  /** From the player, in world units: to the next corner, or to the thing itself where it can be used. */
  way: Point;
  /** In cells. */
  steps: number;
  isInReach: boolean;
  /** All of the way that is known. */
  route: readonly Point[];
}

export function chartOf(maze: TunnelMazeView): MazeChart {
  const { width, height, cells: tiles, fog } = mazeOf(maze);
  return { width, height, tiles, fog };
}

/** Out with the strongbox, or to the open vault, or to a seal in sight, and else to where nobody has looked yet. */
export function mazeLead(maze: TunnelMazeView, own: Readonly<Point>): MazeLead | undefined {
  const chart = chartOf(maze);
  const opened = { openedSeam: maze.seamOpened };
  const leads = goalsOf(maze).flatMap(({ label, gx, gy }) => {
    const place = mazeCellCentre(gx, gy);
    const away = { x: place.x - own.x, y: place.y - own.y };
    if (Math.hypot(away.x, away.y) <= DEFAULT_TARGET_REACH) {
      return [{ label, way: away, steps: 0, isInReach: true, route: [] }];
    }
    return leadAlong(label, own, planMazeRoute(chart, own, place, opened));
  });
  const [nearest] = leads.sort((one, other) => one.steps - other.steps);
  if (nearest) return nearest;
  const { unlocked, gx, gy } = maze.vault;
  // Its bars are gone, and it shines through the rock.
  const vault = unlocked ? mazeCellCentre(gx, gy) : undefined;
  const label = vault ? "Way to the Deep Vault" : "Unexplored way";
  return leadAlong(label, own, wayToUncharted(chart, own, opened, vault))[0];
}

export const MAZE_LEAD = "maze-lead";

/** What lies behind the rock is no direction to walk in: it points to the next corner. `yaw` is the camera's. */
export function mazeGuide(maze: TunnelMazeView, own: Readonly<Point>, yaw: number): GuideReport | null {
  const lead = mazeLead(maze, own);
  if (!lead) return null;
  const { label, way, steps, isInReach } = lead;
  return {
    id: MAZE_LEAD,
    label,
    angle: Math.atan2(way.y, way.x) + yaw,
    tiles: steps,
    travel: "Walk",
    near: isInReach,
    isByKey: isInReach,
    way,
  };
}

function goalsOf({
  entranceCell,
  seals,
  vault,
}: TunnelMazeView): { label: string; gx: number; gy: number }[] {
  if (vault.claimed) return [{ label: "Exit Stairs", ...entranceCell }];
  if (vault.unlocked) return [{ label: "Deep Vault", gx: vault.gx, gy: vault.gy }];
  return seals
    .filter(({ pulled }) => !pulled)
    .map(({ sealId, gx, gy }) => ({ label: MAZE_SEALS[sealId].label, gx, gy }));
}

function leadAlong(label: string, own: Readonly<Point>, route: readonly Point[]): MazeLead[] {
  if (route.length === 0) return [];
  const corner = nextCorner(own, route);
  const way = { x: corner.x - own.x, y: corner.y - own.y };
  return [{ label, way, steps: route.length, isInReach: false, route }];
}

/** One walks straight on until there. */
function nextCorner(own: Readonly<Point>, [first, ...others]: readonly Point[]): Point {
  const isBeside = (one: number, other: number) => Math.abs(one - other) < MAZE_CELL_SIZE / 2;
  const bend = others.findIndex(({ x, y }) => !isBeside(x, own.x) && !isBeside(y, own.y));
  const straight = bend < 0 ? others : others.slice(0, bend);
  return straight.at(-1) ?? first;
}
