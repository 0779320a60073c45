/*
 * Turns a touch on a control into the command for the server, and sums up an encounter for crews
 * that arrive or leave. A target id leads to its bay through leverOf, and the bay's state and
 * revision then decide what the command says. The arrival state is worked out afresh from the
 * encounter and a position; nothing is kept between calls. The label for a home's works is
 * separate from both.
 */
import { STONE_APRON, STONE_ENTRY, TIDE_TERRACE } from "@brindova/content/expeditions/observatory-controls";
import { MAZE_CELL_SIZE } from "@brindova/content/tunnel-maze/cells";
import type { Point } from "@brindova/content/world-geography/units";
import { DEFAULT_I18N_CONTEXT } from "../../i18n";
import { branchName, heartName } from "../../i18n/content-names";
import type { BayState, LeverState, ObservatoryEncounter } from "../renderState";
import { leverOf } from "./poses";

/** What the player sends when they work at a mechanism of the observatory. */

export interface ControlTarget {
  id: string;
  action?: string;
}

export type ControlOperation = "PRESS" | "START" | "STOP";

export interface ObservatoryControlCommand {
  target_id: string;
  operation: ControlOperation;
  /** Of the bay, as the player saw it. */
  revision: number;
}

export interface ControlState {
  you: { id: string };
  encounter?: Pick<ObservatoryEncounter, "bays" | "finale"> | null;
}

/**
 * Undefined without an encounter, and also for an id whose number names no bay, so callers must
 * check before they read a revision.
 */
export function findBayForTarget(
  { encounter }: ControlState,
  targetId: string,
): BayState | LeverState | undefined {
  return encounter ? leverOf(encounter, targetId) : undefined;
}

/** Whether the player holds the lever, and it is not latched. */
export function isHeldBy({ operator, holdAt, latchUntil }: LeverState, playerId: string): boolean {
  return operator === playerId && holdAt > 0 && !latchUntil;
}

/**
 * A "HOLD" target toggles: START while the player does not hold it, STOP while they do. Whatever
 * other action it has becomes PRESS, and an operation passed in overrides both.
 */
export function buildControlCommand(
  state: ControlState,
  target: ControlTarget,
  operation?: ControlOperation,
): ObservatoryControlCommand | undefined {
  const bay = findBayForTarget(state, target.id);
  if (!bay) return undefined;
  const turned = isHeldBy(bay, state.you.id) ? "STOP" : "START";
  const usual = target.action === "HOLD" ? turned : "PRESS";
  return { target_id: target.id, operation: operation ?? usual, revision: bay.revision };
}

export interface ArrivalState {
  /** Where crews arrive from the further works. */
  atArrivalTerrace: boolean;
  /** Somebody has begun: leaving now gives that up. */
  hasObservatoryProgress: boolean;
}

export function observatoryArrivalState(
  encounter: ObservatoryEncounter,
  position?: Readonly<Point> | null,
): ArrivalState {
  return {
    atArrivalTerrace: position ? isOnArrivalTerrace(encounter, position) : false,
    hasObservatoryProgress: !encounter.closed && hasProgress(encounter),
  };
}

function isOnArrivalTerrace(
  { tideFlow, stoneSupport }: ObservatoryEncounter,
  { x, y }: Readonly<Point>,
): boolean {
  // The strip begins one row of cells above the terrace, and there is no limit on the far side.
  const isOnTerrace = y >= (TIDE_TERRACE.y - 1) * MAZE_CELL_SIZE;
  const isOnApron = x >= STONE_ENTRY.x * MAZE_CELL_SIZE && y >= STONE_APRON.y * MAZE_CELL_SIZE;
  return Boolean((tideFlow && isOnTerrace) || (stoneSupport && isOnApron));
}

/**
 * Zeros, false and empty lists count as nothing begun. The stone states are strings, which would
 * be truthy even at rest, so they are compared with "unbraced" instead.
 */
function hasProgress(encounter: ObservatoryEncounter): boolean {
  const { tideFlow: tide, stoneSupport: stone, bays, spottedSockets, crossings, revealedBeds } = encounter;
  const isWaterMoved =
    tide && (tide.irrigation || tide.lift || tide.regulator || tide.irrigationBrace || tide.liftBrace);
  const isStoneMoved =
    stone && (stone.depth || stone.wind.state !== "unbraced" || stone.root.state !== "unbraced");
  return Boolean(
    isWaterMoved ||
      isStoneMoved ||
      bays.some(({ ordered, operated, fitted }) => ordered || operated || fitted) ||
      spottedSockets?.length ||
      crossings?.some(({ grown }) => grown) ||
      revealedBeds?.length,
  );
}

interface HomeWorkOwner {
  homeWorks?: readonly { family: string; branch?: string }[];
  assembly?: { family: string } | null;
}

/** What the player's home can lend. */
export function homeWorksLabel({ homeWorks, assembly }: HomeWorkOwner, t = DEFAULT_I18N_CONTEXT.t): string {
  // The assembly counts just when there is no list of works at all; an empty list gives "Home
  // saved" even beside an assembly.
  if (!homeWorks && assembly)
    return t("refit.oneHeart", { family: heartName(t, assembly.family) }, "{{family}} heart");
  if (!homeWorks?.length) return t("tips.homeSaved", {}, "Home saved");
  const names = homeWorks.map(({ family, branch }) => branchName(t, family, branch));
  return t("tips.heartsFitted", { hearts: names.join(" + ") }, "{{hearts}} fitted");
}
