import {
  awaitedBay,
  type Bay,
  type HallWorks,
  isMachine,
  nextControls,
} from "@brindova/content/expeditions/hall-guide";
import {
  OBSERVATORY_BAY_CELLS,
  OBSERVATORY_LEVER_TIMING,
  OBSERVATORY_ROOM,
  observatoryFixture,
} from "@brindova/content/expeditions/observatory";
import { MAZE_CELL_SIZE } from "@brindova/content/tunnel-maze/cells";
import { cellCenter } from "@brindova/content/world-geography/tiles";
import { nearestTo, type Point } from "@brindova/content/world-geography/units";
import type { Encounter } from "@brindova/protocol/encounter";
import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import type { Snapshot } from "@brindova/protocol/messages";
import { planeDistance } from "@brindova/rules/game/tiles";
import { isHeldBy } from "../../engine3d/observatory/controls";
import { leverOf } from "../../engine3d/observatory/poses";
import { holdControlStatus } from "../../engine3d/observatory/status";
import { interactionRange } from "../../scene/reach";
import { targetOf } from "./place";

/** Where a player on an expedition goes on, as the tip names it. */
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
  if ((encounter.kind ?? "OBSERVATORY") !== "OBSERVATORY") {
    // Outdoors players find their way by themselves.
    const target = mechanismsNear({ targets }, own).find((one) => !isWayOut(one));
    return target && { target };
  }
  if (!isInHall(own)) return undefined;
  const { bayDependencies } = observatoryFixture(encounter.seed, encounter.band);
  const withStatus = <Lever extends Encounter["finale"]>(lever: Lever) => ({
    ...lever,
    status: holdControlStatus(lever, now),
  });
  const bays = encounter.bays.map((bay, index) => ({
    ...withStatus(bay),
    dependencies: bayDependencies[index] ?? [],
  }));
  const finale = withStatus(encounter.finale);
  const next = nextControls({ ...encounter, bays, finale, targets });
  const bay = bayOf(bays, you.id, own);
  const lever = bay === undefined ? finale : bays[bay];
  if (isHeldBy(lever, you.id)) return { bay, target: nextForHolder(lever, targets, bay) };
  const here = targets.filter(
    ({ id }) => id !== "observatory-door" && next.includes(id) && bayIndexOf(id) === bay,
  );
  const isForTwo = ({ id }: GameTarget) => id.startsWith("lever-");
  // From elsewhere the tip leads to the stars that are still to be found.
  const stars =
    bay !== undefined && !bays[bay].ordered && !isAtBay(bay, own)
      ? targets.find(({ id }) => id === `clue-${bay}`)
      : undefined;
  return {
    bay,
    target:
      nearestTo(own, here.filter(isForTwo), planeDistance) ?? nearestTo(own, here, planeDistance) ?? stars,
  };
}

/** Whoever holds a lever stays there: a friend does the rest. Once it is charged, the ratchet can take it out of their hand. */
function nextForHolder(
  { bypassAt, status }: Bay | HallWorks["finale"],
  targets: readonly GameTarget[],
  bay: number | undefined,
): GameTarget | undefined {
  if (bypassAt || status.progress < 1) return undefined;
  return targets.find(({ id }) => id === `ratchet-${bay ?? "final"}`);
}

/** In units, from the middle of a bay: all its machines stand closer. */
const AT_BAY = 160;

const isAtBay = (bay: number, own: Readonly<Point>): boolean =>
  planeDistance(cellCenter(OBSERVATORY_BAY_CELLS[bay]), own) <= AT_BAY;

/** What the use key works at: what the tip names, if it is in reach. */
export function workAtHand(
  snapshot: Pick<Snapshot, "game" | "entities">,
  own: Readonly<Point>,
  now: number,
): GameTarget | undefined {
  const meant = workMeant(snapshot, own, now);
  return meant && isInReach(meant, own) ? meant : undefined;
}

/** What the tip names, also from further off. */
export function workMeant(
  { game, entities }: Pick<Snapshot, "game" | "entities">,
  own: Readonly<Point>,
  now: number,
): GameTarget | undefined {
  const target = nextInHall(game, own, now)?.target;
  // Alone, nobody else works the bypass while one holds the lever.
  const isForTwo = entities.length === 1 && target?.id.startsWith("lever-");
  return isForTwo ? targetOf(game, target?.id.replace("lever-", "ratchet-")) : target;
}

export const isInReach = (target: GameTarget, own: Readonly<Point>): boolean =>
  planeDistance(target, own) <= interactionRange(target);

/** What can be used from here, the nearest first. */
export function mechanismsNear({ targets }: Pick<GameState, "targets">, own: Readonly<Point>): GameTarget[] {
  const byDistance = (a: GameTarget, b: GameTarget) =>
    planeDistance(a, own) - planeDistance(b, own) || (a.id < b.id ? -1 : 1);
  return targets.filter((target) => isInReach(target, own)).sort(byDistance);
}

/**
 * What a machine says while it only needs time, or while another one comes next. Until the bypass is open, whoever holds the
 * lever may let go, and the ratchet may take it out of any hand.
 */
export function whyWait({ id }: GameTarget, { encounter, you }: GameState, now: number): string | undefined {
  const lever = encounter && isMachine(id) ? leverOf(encounter, id) : undefined;
  if (!lever?.holdAt) return undefined;
  const { bypassAt, latchUntil } = lever;
  const { text, progress } = holdControlStatus(lever, now);
  const isReady: Readonly<Record<string, boolean>> = {
    lever: !bypassAt && isHeldBy(lever, you.id),
    ratchet: !bypassAt && !latchUntil,
    bypass: !bypassAt && progress >= 1,
    // When it is too late there is no point in waiting either: the server says so.
    release: bypassAt > 0 && now >= bypassAt + OBSERVATORY_LEVER_TIMING.overlapMs,
  };
  return isReady[id.split("-")[0]] ? undefined : text;
}

/** The door before which a crew comes ashore leads in. */
export const isWayOut = ({ action }: GameTarget): boolean => action === "EXIT";

export const takesPower = ({ power, powers }: GameTarget): boolean => Boolean(power || powers?.length);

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
