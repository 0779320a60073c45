import { MAZE_CELL_SIZE, MAZE_TILE } from "@brindova/content/tunnel-maze/cells";
import { MAZE_SEALS } from "@brindova/content/tunnel-maze/tables";
import { isUsable, type UsableKind } from "@brindova/content/usables";
import { nearestTo, type Point } from "@brindova/content/world-geography/units";
import type { TunnelMazeView } from "@brindova/protocol/encounter";
import { SWAT_REACH } from "@brindova/rules/creatures/swat";
import { planeDistance } from "@brindova/rules/game/tiles";
import { mazeCellCentre, toMazeCell } from "@brindova/rules/labyrinth/grid";
import { isDeadEnd, type MazeChart, planMazeRoute, wayToUncharted } from "@brindova/rules/labyrinth/route";
import { mazeLineOfSight } from "@brindova/rules/labyrinth/sight";
import { MAZE_TARGETS } from "@brindova/rules/labyrinth/targets";
import { DEFAULT_TARGET_REACH } from "./reach";
import type { GuideReport } from "./sceneModel";
import { chartOf } from "./tunnels";

const MAZE_LEAD = "maze-lead";
const ATTACKING = ["alert", "windup", "lunge"];

interface Goal {
  /** "maze-lead", or a friend's. */
  id: string;
  label: string;
}

interface Place {
  id?: string;
  label: string;
  gx: number;
  gy: number;
}

/** Where somebody in a labyrinth goes on, by what they have seen of it. */
export interface MazeLead extends Goal {
  /** From the player, in world units: to the next corner, or to the thing itself where it can be used. */
  way: Point;
  /** In cells. */
  steps: number;
  isInReach: boolean;
  /** All of the way that is known. */
  route: readonly Point[];
  /** What is used there, by its id. */
  thing?: string;
}

/**
 * Out with the strongbox, or to the open vault, or to a seal or closed coffer to which a way is known, and else to where
 * something new is seen, on the side of what hums or shines through the rock. Where nothing is left, a cracked seam bars the
 * way on.
 */
export function mazeLead(
  maze: TunnelMazeView,
  own: Readonly<Point>,
  things: readonly (Point & { id: string; label: string })[] = [],
): MazeLead | undefined {
  const chart = chartOf(maze);
  const opened = { openedSeam: maze.seamOpened };
  const goal = (label: string) => ({ id: MAZE_LEAD, label });
  const leadTo = ({ id: thing, label, gx, gy }: Place, state = opened): MazeLead[] => {
    const place = mazeCellCentre(gx, gy);
    const away = { x: place.x - own.x, y: place.y - own.y };
    const isNear = Math.hypot(away.x, away.y) <= DEFAULT_TARGET_REACH;
    if (isNear && mazeLineOfSight({ ...chart, cells: chart.tiles }, own, place, opened)) {
      return [{ ...goal(label), way: away, steps: 0, isInReach: true, route: [], thing }];
    }
    return leadAlong(goal(label), own, planMazeRoute(chart, own, place, state));
  };
  const named = (kind: UsableKind) =>
    things
      .filter(({ id }) => isUsable(id, kind))
      .map(({ id, label, x, y }) => ({ id, label, gx: toMazeCell(x), gy: toMazeCell(y) }));
  const goals = goalsOf(maze);
  const coffers = maze.vault.unlocked ? [] : named("maze-decoy");
  const leads = [...goals, ...coffers].flatMap((place) => leadTo(place));
  const [nearest] = leads.sort((one, other) => one.steps - other.steps);
  if (nearest) return nearest;
  const lights = [...goals, ...named("maze-seal")].map(({ label, gx, gy }) => ({
    label,
    ...mazeCellCentre(gx, gy),
  }));
  // Always the same of them, however one walks: from the seal that was released last, or from the entrance.
  const [start = maze.entranceCell] = maze.seals.filter(({ pulled }) => pulled);
  const light = nearestTo(mazeCellCentre(start.gx, start.gy), lights, planeDistance);
  const route = wayToUncharted(chart, own, opened, light ? [light] : []);
  const [on] = leadAlong(goal(light ? `Towards the ${light.label}` : "Unexplored way"), own, route);
  return on ?? closedSeam(chart).flatMap((seam) => leadTo(seam, { openedSeam: true }))[0];
}

/** Whether a walk ends where a way may go on, as far as one has seen. */
export function mayLeadOn(chart: MazeChart, route: readonly Point[]): boolean {
  const end = route.at(-1);
  return end !== undefined && !isDeadEnd(chart, end);
}

function closedSeam({ tiles, width }: MazeChart): Place[] {
  const cell = tiles.indexOf(MAZE_TILE.RETURN_SEAM);
  return cell < 0
    ? []
    : [{ id: MAZE_TARGETS.seam, label: "Cracked Seam", gx: cell % width, gy: Math.floor(cell / width) }];
}

/** Not to a friend. */
export const isToThing = ({ id }: MazeLead): boolean => id === MAZE_LEAD;

/** What is about to bite: it is driven off before one goes on. */
export function attackerOf({ critters }: TunnelMazeView, own: Readonly<Point>) {
  return critters.find(
    ({ hp, state, x, y }) =>
      hp > 0 && ATTACKING.includes(state) && Math.hypot(x - own.x, y - own.y) <= SWAT_REACH,
  );
}

/** What lies behind the rock is no direction to walk in: it points to the next corner. `yaw` is the camera's. */
export function mazeGuide({ id, label, way, steps, isInReach }: MazeLead, yaw: number): GuideReport {
  return {
    id,
    label,
    angle: Math.atan2(way.y, way.x) + yaw,
    tiles: steps,
    travel: "Walk",
    near: isInReach,
    isByKey: isInReach && id === MAZE_LEAD,
    way,
  };
}

/** To somebody in the same labyrinth, or into the dark towards them where no way is known yet. */
export function leadToSomebody(
  maze: TunnelMazeView,
  own: Readonly<Point>,
  { id, label, x, y }: Readonly<Goal & Point>,
): MazeLead {
  const chart = chartOf(maze);
  const opened = { openedSeam: maze.seamOpened };
  const away = { x: x - own.x, y: y - own.y };
  const beside = { id, label, way: away, steps: 0, isInReach: true, route: [] };
  if (Math.hypot(away.x, away.y) <= MAZE_CELL_SIZE) return beside;
  const known = planMazeRoute(chart, own, { x, y }, opened);
  const route = known.length > 0 ? known : wayToUncharted(chart, own, opened, [{ x, y }]);
  return leadAlong({ id, label }, own, route)[0] ?? beside;
}

function goalsOf({ entranceCell, seals, vault }: TunnelMazeView): Place[] {
  if (vault.claimed) return [{ id: MAZE_TARGETS.exit, label: "Exit Stairs", ...entranceCell }];
  if (vault.unlocked) return [{ id: MAZE_TARGETS.vault, label: "Deep Vault", gx: vault.gx, gy: vault.gy }];
  return seals
    .filter(({ pulled }) => !pulled)
    .map(({ sealId, gx, gy }) => ({
      id: MAZE_TARGETS.seal(sealId),
      label: MAZE_SEALS[sealId].label,
      gx,
      gy,
    }));
}

function leadAlong(goal: Goal, own: Readonly<Point>, route: readonly Point[]): MazeLead[] {
  if (route.length === 0) return [];
  const corner = nextCorner(own, route);
  const way = { x: corner.x - own.x, y: corner.y - own.y };
  return [{ ...goal, way, steps: route.length, isInReach: false, route }];
}

/** One walks straight on until there. */
function nextCorner(own: Readonly<Point>, [first, ...others]: readonly Point[]): Point {
  const isBeside = (one: number, other: number) => Math.abs(one - other) < MAZE_CELL_SIZE / 2;
  const bend = others.findIndex(({ x, y }) => !isBeside(x, own.x) && !isBeside(y, own.y));
  const straight = bend < 0 ? others : others.slice(0, bend);
  return straight.at(-1) ?? first;
}
