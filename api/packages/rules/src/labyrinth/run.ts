import type { SeaCaveEntrance } from "@brindova/content/sea-caves/entrances";
import { MAZE_FOG } from "@brindova/content/tunnel-maze/cells";
import { encodeCellMask } from "@brindova/content/tunnel-maze/codec";
import {
  MAZE_CHALK_LIMIT,
  MAZE_SEALS,
  type MazeSealId,
  TUNNEL_CRITTER_ECOLOGY,
} from "@brindova/content/tunnel-maze/tables";
import type { Point } from "@brindova/content/world-geography/units";
import {
  activeCritters,
  type CreatureView,
  type Critter,
  createMazeCritter,
  creatureView,
  startCritterFlee,
  swatCandidates,
  tickMazeCritter,
} from "../creatures/critters";
import { recentStrikes, resolveSwat, type Strike, type SwatResult } from "../creatures/swat";
import { planeDistance } from "../game/tiles";
import type { MazeLayout } from "./generate";
import { type MazeTraversalState, mazeCellCentre, stepMazeMovement, toMazeCell } from "./grid";
import { type MazeCell, mazeLineOfSight, revealMazeFog } from "./sight";

/**
 * One player's run through a labyrinth, from the stairs to the strongbox and back. The record changes in place, tick by
 * tick. Times are milliseconds since the epoch, positions units of the labyrinth.
 */
export interface MazeRun {
  runId: string;
  playerId: string;
  entrance: SeaCaveEntrance;
  layout: MazeLayout;
  /** A `MAZE_FOG` level a cell. */
  fogMask: Uint8Array;
  /** Rises whenever `cellMask` changes. */
  fogRev: number;
  cellMask: string;
  player: Point;
  pulledSeals: Set<MazeSealId>;
  sluicesOpened: Set<string>;
  decoyOpened: boolean;
  seamOpened: boolean;
  vaultUnlocked: boolean;
  strongboxClaimed: boolean;
  /** The second wave is awake. */
  escapeTriggered: boolean;
  chalkMarks: ChalkMark[];
  critters: Critter[];
  distractCooldownUntil: number;
  distractedUntil: number;
  swatCooldownUntil: number;
  invulnUntil: number;
  strikes: Strike[];
  /** What the labyrinth itself said last. */
  notice?: string;
}

export interface ChalkMark extends MazeCell {
  symbol: string;
  ownerId: string;
}

/** What the player knows of the run. */
export interface MazeRunView extends Point {
  runId: string;
  entranceId: string;
  entranceName: string;
  tier: MazeLayout["tier"];
  width: number;
  height: number;
  entranceCell: MazeCell;
  seals: (MazeCell & { sealId: MazeSealId; pulled: boolean })[];
  /** At (0, 0) until it was seen. */
  vault: MazeCell & { unlocked: boolean; claimed: boolean };
  sluicesOpened: string[];
  seamOpened: boolean;
  escapeTriggered: boolean;
  fogRev: number;
  cellMask: string;
  chalkMarks: ChalkMark[];
  critters: CreatureView[];
  distractCooldownUntil: number;
  swatCooldownUntil: number;
  invulnUntil: number;
  partyCount: number;
  strikes?: Strike[];
  notice?: string;
}

/** What using the labyrinth did, for whoever plays the sounds and keeps the bag. */
export type MazeUse =
  "seal" | "unlocked_vault" | "barred_vault" | "strongbox" | "exit" | "sluice" | "decoy" | "seam";

/** In world units, from the player to the middle of a cell. */
const USE_REACH = 72;
const BAIT_REACH = 192;
const BAIT_COOLDOWN_MS = 12_000;
const DISTRACTED_MS = 5000;
const BAIT_FLIGHT_MS = 4500;
const SAFE_AT_START_MS = 1500;
const SAFE_AFTER_BITE_MS = 650;
const LONGEST_TICK_MS = 100;

export function createMazeRun(
  runId: string,
  playerId: string,
  entrance: SeaCaveEntrance,
  layout: MazeLayout,
  now: number,
): MazeRun {
  const { cells, spawn } = layout;
  const run: MazeRun = {
    ...{ runId, playerId, entrance, layout },
    ...{ fogMask: new Uint8Array(cells.length), fogRev: 1, cellMask: "" },
    player: mazeCellCentre(spawn.gx, spawn.gy),
    ...{ pulledSeals: new Set(), sluicesOpened: new Set(), chalkMarks: [], strikes: [] },
    ...{ decoyOpened: false, seamOpened: false, vaultUnlocked: false },
    ...{ strongboxClaimed: false, escapeTriggered: false },
    critters: layout.critters.map(createMazeCritter),
    ...{ distractCooldownUntil: 0, distractedUntil: 0, swatCooldownUntil: 0 },
    invulnUntil: now + SAFE_AT_START_MS,
  };
  for (const { gx, gy } of [spawn, layout.entrance]) revealMazeFog(layout, gx, gy, run.fogMask);
  run.cellMask = encodeCellMask(layout, run.fogMask);
  return run;
}

export function mazeGateState({ vaultUnlocked, seamOpened, sluicesOpened }: MazeRun): MazeTraversalState {
  return { vaultUnlocked, openedSeam: seamOpened, openedSluices: sluicesOpened };
}

/** Walks, and charts what comes into sight. Answers whether the player moved. */
export function stepMazeRun(run: MazeRun, direction: Readonly<Point>, ms: number, speed: number): boolean {
  const { layout, player } = run;
  run.player = stepMazeMovement(layout, player, direction, ms, speed, mazeGateState(run));
  lookAround(run);
  return planeDistance(player, run.player) > 0.01;
}

/** Lets the creatures live for a moment. */
export function tickMazeRunCritters(
  run: MazeRun,
  ms: number,
  now: number,
  onBite: (damage: number, name: string) => void,
  onWindup: () => void,
): void {
  const dtMs = Math.min(LONGEST_TICK_MS, Math.max(0, ms));
  if (!(dtMs > 0)) return;
  const { distractedUntil, invulnUntil, playerId } = run;
  const target = { id: playerId, ...run.player, distractedUntil, invulnUntil };
  const state = mazeGateState(run);
  for (const critter of awakeCritters(run)) {
    const tick = tickMazeCritter(run.layout, state, critter, [target], now, dtMs);
    if (!tick) continue;
    if ("windup" in tick) {
      onWindup();
      continue;
    }
    // One bite at a time, however many have come.
    target.invulnUntil = now + SAFE_AFTER_BITE_MS;
    run.invulnUntil = target.invulnUntil;
    const { damage, name } = TUNNEL_CRITTER_ECOLOGY[critter.species];
    onBite(damage, name);
  }
}

export function mazeRunView(run: MazeRun, now: number): MazeRunView {
  const { runId, entrance, layout, player, vaultUnlocked, strongboxClaimed, pulledSeals } = run;
  const { width, height } = layout;
  const isKnown = ({ gx, gy }: MazeCell) => run.fogMask[gy * width + gx] !== MAZE_FOG.UNEXPLORED;
  const seals = layout.seals.map((seal) => ({ ...seal, pulled: pulledSeals.has(seal.sealId) }));
  const { gx, gy } = vaultUnlocked || isKnown(layout.vault) ? layout.vault : { gx: 0, gy: 0 };
  const critters = swatCandidates(run.critters, run.escapeTriggered, player, layout, mazeGateState(run));
  const strikes = recentStrikes(run.strikes, now);
  return {
    ...{ runId, entranceId: entrance.id, entranceName: entrance.name, tier: entrance.tier, width, height },
    ...{ x: Math.round(player.x), y: Math.round(player.y) },
    entranceCell: { ...layout.entrance },
    seals: seals.filter((seal) => seal.pulled || isKnown(seal)),
    vault: { gx, gy, unlocked: vaultUnlocked, claimed: strongboxClaimed },
    sluicesOpened: [...run.sluicesOpened],
    ...{ seamOpened: run.seamOpened, escapeTriggered: run.escapeTriggered },
    ...{ fogRev: run.fogRev, cellMask: run.cellMask },
    chalkMarks: run.chalkMarks.slice(-MAZE_CHALK_LIMIT),
    critters: critters.map(creatureView),
    distractCooldownUntil: run.distractCooldownUntil,
    swatCooldownUntil: run.swatCooldownUntil,
    invulnUntil: run.invulnUntil,
    partyCount: 1,
    ...(strikes.length > 0 && { strikes }),
    ...(run.notice && { notice: run.notice }),
  };
}

/** Uses the first thing within reach, and says what that did. Leaving and what a coffer holds are the caller's affair. */
export function interactInMaze(run: MazeRun): MazeUse | undefined {
  const { layout, player, pulledSeals, sluicesOpened } = run;
  const isNear = ({ gx, gy }: MazeCell) => planeDistance(player, mazeCellCentre(gx, gy)) <= USE_REACH;

  const seal = layout.seals.find((candidate) => !pulledSeals.has(candidate.sealId) && isNear(candidate));
  if (seal) {
    pulledSeals.add(seal.sealId);
    run.vaultUnlocked = pulledSeals.size >= layout.seals.length;
    const { label } = MAZE_SEALS[seal.sealId];
    run.notice = run.vaultUnlocked
      ? `${label} released (3/3) — Deep Vault unbarred!`
      : `${label} released (${pulledSeals.size}/3).`;
    return run.vaultUnlocked ? "unlocked_vault" : "seal";
  }
  const atVault = !run.strongboxClaimed && isNear(layout.vault);
  if (atVault && run.vaultUnlocked) {
    run.strongboxClaimed = true;
    run.escapeTriggered = true;
    run.notice = "Stolen Strongbox claimed! Escape back to the Sea-Cave Exit Stairs!";
    return "strongbox";
  }
  // Rock does not count for the reach: a barred vault behind the stairs must not keep anybody in.
  if (isNear(layout.entrance)) return "exit";
  if (atVault) {
    run.notice = `Deep Vault barred — pull all 3 Seal Valves (${pulledSeals.size}/3).`;
    return "barred_vault";
  }
  const sluice = layout.sluices.find((candidate) => !sluicesOpened.has(candidate.id) && isNear(candidate));
  if (sluice) {
    sluicesOpened.add(sluice.id);
    run.notice = "Turned tidal sluice wheel — shortcut open!";
    return "sluice";
  }
  if (!run.decoyOpened && isNear(layout.decoy)) {
    run.decoyOpened = true;
    run.notice = "Decoy wreckage coffer! Found 1 Seasalt Ration — watch for scurrying critters!";
    return "decoy";
  }
  if (run.seamOpened || !isNear(layout.returnSeam)) return undefined;
  run.seamOpened = true;
  run.notice = "Chipped open the Cracked Limestone Seam!";
  lookAround(run);
  return "seam";
}

/** Marks the player's cell. A new mark takes the place of the one that is there, or else of the oldest. */
export function chalkMazeCell(run: MazeRun, symbol: string): void {
  const cell = playerCell(run);
  const others = run.chalkMarks.filter(({ gx, gy }) => gx !== cell.gx || gy !== cell.gy);
  const mark = { ...cell, symbol: symbol.slice(0, 2) || "•", ownerId: run.playerId };
  run.chalkMarks = [...others, mark].slice(-MAZE_CHALK_LIMIT);
}

/** Throws crumbs: who sees the player runs, and the others look for the crumbs. Nothing while there are none left. */
export function distractMazeCritters(run: MazeRun, now: number): boolean {
  if (run.distractCooldownUntil > now) return false;
  run.distractCooldownUntil = now + BAIT_COOLDOWN_MS;
  run.distractedUntil = now + DISTRACTED_MS;
  const { player, layout } = run;
  const scared = awakeCritters(run).filter(
    (critter) =>
      planeDistance(player, critter) <= BAIT_REACH &&
      mazeLineOfSight(layout, player, critter, mazeGateState(run)),
  );
  for (const critter of scared) startCritterFlee(critter, player, now + BAIT_FLIGHT_MS);
  run.notice =
    scared.length > 0
      ? `Spiced crumbs scattered ${scared.length} critter(s)!`
      : "Tossed crumb bait into the dark.";
  return true;
}

/** A landed swat is kept among the strikes under the id. */
export function swatInMaze(
  run: MazeRun,
  critterId: string,
  strikeId: string,
  now: number,
  mainhandItemId?: string | null,
): SwatResult {
  const { layout, player, swatCooldownUntil, playerId } = run;
  const canSee = (from: Readonly<Point>, critter: Critter) =>
    mazeLineOfSight(layout, from, critter, mazeGateState(run));
  const awake = awakeCritters(run);
  const swat = resolveSwat(awake, player, critterId, canSee, now, swatCooldownUntil, mainhandItemId);
  if (!swat.ok) return swat;
  run.swatCooldownUntil = swat.cooldownUntil;
  const strike = { id: strikeId, actorId: playerId, at: now, ...swat.impact };
  run.strikes = recentStrikes([...run.strikes, strike], now);
  return swat;
}

function awakeCritters({ critters, escapeTriggered }: MazeRun): Critter[] {
  return activeCritters(critters, escapeTriggered);
}

function playerCell({ player, layout }: MazeRun): MazeCell {
  const clamped = (value: number, size: number) => Math.min(size - 1, Math.max(0, toMazeCell(value)));
  return { gx: clamped(player.x, layout.width), gy: clamped(player.y, layout.height) };
}

function lookAround(run: MazeRun): void {
  const { layout, fogMask } = run;
  const { gx, gy } = playerCell(run);
  if (!revealMazeFog(layout, gx, gy, fogMask, undefined, mazeGateState(run)).changed) return;
  run.fogRev++;
  run.cellMask = encodeCellMask(layout, fogMask);
}
