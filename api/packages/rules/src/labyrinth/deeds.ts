import {
  MAZE_CHALK_LIMIT,
  MAZE_SEALS,
  type MazeSealId,
  STRONGBOX_CLAIMED,
} from "@brindova/content/tunnel-maze/tables";
import type { Point } from "@brindova/content/world-geography/units";
import { type Critter, startCritterFlee } from "../creatures/critters";
import { recentStrikes, resolveSwat, type SwatResult } from "../creatures/swat";
import { planeDistance } from "../game/tiles";
import { mazeCellCentre } from "./grid";
import {
  awakeCritters,
  lookAround,
  type MazeMember,
  type MazeRun,
  mazeCellOf,
  mazeGateState,
  tellMazeMember,
} from "./run";
import { type MazeCell, mazeLineOfSight } from "./sight";
import { MAZE_TARGETS } from "./targets";

/** What one can do in a labyrinth, besides walking. */

/** What using the labyrinth did, for whoever plays the sounds and keeps the bag. */
export type MazeUse =
  "seal" | "unlocked_vault" | "barred_vault" | "strongbox" | "exit" | "sluice" | "decoy" | "seam";

/** In world units, from the player to the middle of a cell that they see. */
const USE_REACH = 72;
const BAIT_REACH = 192;
const BAIT_COOLDOWN_MS = 12_000;
const DISTRACTED_MS = 5000;
const BAIT_FLIGHT_MS = 4500;

/**
 * Uses the thing that is named, or else the first one within reach, and says what that did. Leaving and what a coffer holds
 * are the caller's affair.
 */
export function interactInMaze(member: MazeMember, targetId?: string): MazeUse | undefined {
  const { run, position } = member;
  const { layout, pulledSeals, sluicesOpened } = run;
  const isMeant = (id: string, { gx, gy }: MazeCell) => {
    const place = mazeCellCentre(gx, gy);
    const isNear = (targetId ?? id) === id && planeDistance(position, place) <= USE_REACH;
    return isNear && mazeLineOfSight(layout, position, place, mazeGateState(run));
  };

  const seal = layout.seals.find(
    (candidate) =>
      !pulledSeals.has(candidate.sealId) && isMeant(MAZE_TARGETS.seal(candidate.sealId), candidate),
  );
  if (seal) return releaseSeal(run, seal.sealId);
  const atVault = !run.strongboxClaimed && isMeant(MAZE_TARGETS.vault, layout.vault);
  if (atVault && run.vaultUnlocked) {
    run.strongboxClaimed = true;
    run.escapeTriggered = true;
    tellAllInMaze(run, STRONGBOX_CLAIMED);
    return "strongbox";
  }
  // A barred vault beside the stairs must not keep anybody in.
  if (isMeant(MAZE_TARGETS.exit, layout.entrance)) return "exit";
  if (atVault) {
    tellMazeMember(member, `Deep Vault barred — pull all 3 Seal Valves (${pulledSeals.size}/3).`);
    return "barred_vault";
  }
  const sluice = layout.sluices.find(
    (candidate) => !sluicesOpened.has(candidate.id) && isMeant(MAZE_TARGETS.sluice(candidate.id), candidate),
  );
  if (sluice) {
    sluicesOpened.add(sluice.id);
    tellAllInMaze(run, "Turned tidal sluice wheel — shortcut open!");
    return "sluice";
  }
  if (!run.decoyOpened && isMeant(MAZE_TARGETS.decoy, layout.decoy)) {
    run.decoyOpened = true;
    drawWallsAnew(run);
    tellMazeMember(member, "Decoy wreckage coffer! Found 1 Seasalt Ration — watch for scurrying critters!");
    return "decoy";
  }
  if (run.seamOpened || !isMeant(MAZE_TARGETS.seam, layout.returnSeam)) return undefined;
  run.seamOpened = true;
  tellAllInMaze(run, "Chipped open the Cracked Limestone Seam!");
  for (const other of run.members.values()) lookAround(other);
  return "seam";
}

function releaseSeal(run: MazeRun, id: MazeSealId): MazeUse {
  const { pulledSeals, layout } = run;
  const { label } = MAZE_SEALS[id];
  pulledSeals.add(id);
  if (pulledSeals.size < layout.seals.length) {
    tellAllInMaze(run, `${label} released (${pulledSeals.size}/3).`);
    return "seal";
  }
  run.vaultUnlocked = true;
  tellAllInMaze(run, `${label} released (3/3) — Deep Vault unbarred!`);
  return "unlocked_vault";
}

export function tellAllInMaze({ members }: MazeRun, text: string): void {
  for (const member of members.values()) tellMazeMember(member, text);
}

/** The coffer's lid and the marks are drawn with the walls. */
function drawWallsAnew({ members }: MazeRun): void {
  for (const member of members.values()) member.fogRev++;
}

/** Marks the member's cell. A new mark replaces the one in that cell, and the oldest where there are too many. */
export function chalkMazeCell(member: MazeMember, symbol: string): void {
  const { run, id } = member;
  const cell = mazeCellOf(member);
  const others = run.chalkMarks.filter(({ gx, gy }) => gx !== cell.gx || gy !== cell.gy);
  const mark = { ...cell, symbol: symbol.slice(0, 2) || "•", ownerId: id };
  const marks = [...others, mark].slice(-MAZE_CHALK_LIMIT);
  // More marks are noticed by themselves. One in place of another is not.
  if (marks.length === run.chalkMarks.length) drawWallsAnew(run);
  run.chalkMarks = marks;
}

/** Throws crumbs: creatures that see the member flee, the others go for the crumbs. False while the bait recharges. */
export function distractMazeCritters(member: MazeMember, now: number): boolean {
  if (member.distractCooldownUntil > now) return false;
  member.distractCooldownUntil = now + BAIT_COOLDOWN_MS;
  member.distractedUntil = now + DISTRACTED_MS;
  const { run, position } = member;
  const scared = awakeCritters(run).filter(
    (critter) =>
      planeDistance(position, critter) <= BAIT_REACH &&
      mazeLineOfSight(run.layout, position, critter, mazeGateState(run)),
  );
  for (const critter of scared) startCritterFlee(critter, position, now + BAIT_FLIGHT_MS);
  tellMazeMember(
    member,
    scared.length > 0
      ? `Spiced crumbs scattered ${scared.length} critter(s)!`
      : "Tossed crumb bait into the dark.",
  );
  return true;
}

/** A landed swat is kept among the strikes under the id. */
export function swatInMaze(
  member: MazeMember,
  critterId: string,
  strikeId: string,
  now: number,
  mainhandItemId?: string | null,
): SwatResult {
  const { run, position, swatCooldownUntil, id } = member;
  const canSee = (from: Readonly<Point>, critter: Critter) =>
    mazeLineOfSight(run.layout, from, critter, mazeGateState(run));
  const awake = awakeCritters(run);
  const swat = resolveSwat(awake, position, critterId, canSee, now, swatCooldownUntil, mainhandItemId);
  if (!swat.ok) return swat;
  member.swatCooldownUntil = swat.cooldownUntil;
  const strike = { id: strikeId, actorId: id, at: now, ...swat.impact };
  run.strikes = recentStrikes([...run.strikes, strike], now);
  return swat;
}
