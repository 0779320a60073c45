import { awaitedBay, type Bay, nextControls } from "@brindova/content/expeditions/hall-guide";
import {
  OBSERVATORY_BAY_CELLS,
  OBSERVATORY_ROOM,
  observatoryFixture,
  starsShown,
} from "@brindova/content/expeditions/observatory";
import { nextOnSite } from "@brindova/content/expeditions/site-guide";
import { MAZE_CELL_SIZE } from "@brindova/content/tunnel-maze/cells";
import { cellCenter } from "@brindova/content/world-geography/tiles";
import type { Point } from "@brindova/content/world-geography/units";
import type { Encounter } from "@brindova/protocol/encounter";
import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import { planeDistance } from "@brindova/rules/game/tiles";
import { holdControlStatus } from "../../engine3d/observatory/status";

/** Where a player on an expedition goes on. The tip names it, and the use key works at it. */
export interface HallStep {
  /** The place of a bay. Nothing means the dome, or a place under the open sky. */
  bay?: number;
  target?: GameTarget;
}

/** Nothing for whoever is elsewhere, or has done everything. `now` is the server's time. */
export function nextInHall(
  { encounter, targets, you }: Pick<GameState, "encounter" | "targets" | "you">,
  own: Readonly<Point>,
  now: number,
): HallStep | undefined {
  if (!encounter || encounter.closed) return undefined;
  const { kind = "OBSERVATORY" } = encounter;
  if (kind !== "OBSERVATORY") {
    const next = nextOnSite(kind, { seed: encounter.seed, targets });
    const target = nearestOf(targets, own, ({ id }) => next.includes(id));
    return target && { target };
  }
  if (!isInHall(own)) return undefined;
  const { bayDependencies, sequences } = observatoryFixture(encounter.seed, encounter.band);
  const withStatus = <Lever extends Encounter["finale"]>(lever: Lever) => ({
    ...lever,
    status: holdControlStatus(lever, now),
  });
  const bays = encounter.bays.map((bay, index) => ({
    ...withStatus(bay),
    dependencies: bayDependencies[index] ?? [],
    sequence: starsShown(bay, sequences[index]),
  }));
  const next = nextControls({ ...encounter, bays, finale: withStatus(encounter.finale), targets });
  const bay = bayOf(bays, you.id, own);
  const isNext = ({ id }: GameTarget) =>
    id !== "observatory-door" && next.includes(id) && bayIndexOf(id) === bay;
  return { bay, target: nearestOf(targets, own, isNext) };
}

function nearestOf(
  targets: readonly GameTarget[],
  own: Readonly<Point>,
  isMeant: (target: GameTarget) => boolean,
): GameTarget | undefined {
  const [nearest] = targets
    .filter(isMeant)
    .sort((one, other) => planeDistance(one, own) - planeDistance(other, own));
  return nearest;
}

const BAY_CONTROL = /^(?:clue|switch|lever|ratchet|bypass|release|coupling|socket)-(\d)/;

export function bayIndexOf(targetId: string): number | undefined {
  const digit = BAY_CONTROL.exec(targetId)?.[1];
  return digit === undefined ? undefined : Number(digit);
}

function isInHall({ x, y }: Readonly<Point>): boolean {
  const { x: west, y: north, height } = OBSERVATORY_ROOM;
  return x >= west * MAZE_CELL_SIZE && y <= (north + height) * MAZE_CELL_SIZE;
}

/** The one whose coupling the player carries, else the nearest where something can be done. Then the dome is left. */
function bayOf(bays: readonly Bay[], playerId: string, own: Readonly<Point>): number | undefined {
  const carried = bays.findIndex(({ carrier }) => carrier === playerId);
  if (carried >= 0) return carried;
  const away = (index: number) => planeDistance(cellCenter(OBSERVATORY_BAY_CELLS[index]), own);
  const waits = (index: number) => Number(bays[index].ordered && awaitedBay(bays[index], bays) !== undefined);
  const [nearest] = [...bays.keys()]
    .filter((index) => !bays[index].fitted)
    .sort((one, other) => waits(one) - waits(other) || away(one) - away(other));
  return nearest;
}
