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
import { MAZE_TARGETS } from "./targets";

/**
 * A run through a labyrinth, from the stairs to the strongbox and back, by up to 16 players. The records change in place,
 * tick by tick. Times are milliseconds since the epoch, positions units of the labyrinth.
 */
export interface MazeRun {
  runId: string;
  entrance: SeaCaveEntrance;
  layout: MazeLayout;
  /** Who is inside. */
  members: Map<string, MazeMember>;
  /** Everybody who has been inside. */
  visitors: Set<string>;
  /** What they have seen, all together. A `MAZE_FOG` level a cell. */
  fogMask: Uint8Array;
  /** Rises whenever `cellMask` changes, or a mark on the walls. */
  fogRev: number;
  cellMask: string;
  pulledSeals: Set<MazeSealId>;
  sluicesOpened: Set<string>;
  decoyOpened: boolean;
  seamOpened: boolean;
  vaultUnlocked: boolean;
  strongboxClaimed: boolean;
  /** Somebody has climbed out with it. */
  strongboxBroughtOut: boolean;
  /** The second wave is awake. */
  escapeTriggered: boolean;
  chalkMarks: ChalkMark[];
  critters: Critter[];
  strikes: Strike[];
}

/** One player in a run: where they are, and what they must wait for. */
export interface MazeMember {
  id: string;
  run: MazeRun;
  position: Point;
  distractCooldownUntil: number;
  distractedUntil: number;
  swatCooldownUntil: number;
  invulnUntil: number;
  /** Seals that were heard and not seen yet. */
  heard: Set<MazeSealId>;
  /** What the labyrinth said to this player last, and how long it is still to be read. */
  notice?: string;
  noticeMs?: number;
  /** What others did meanwhile, to be read after it. */
  laterNotice?: string;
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

const MOST_MEMBERS = 16;
/** In world units, from the player to the middle of a cell. */
const USE_REACH = 72;
const BAIT_REACH = 192;
const HEARD_WITHIN = 256;
const BAIT_COOLDOWN_MS = 12_000;
const DISTRACTED_MS = 5000;
const BAIT_FLIGHT_MS = 4500;
/** For whoever gets up again. */
const RESTED_MS = 1500;
const SAFE_AT_START_MS = 1500;
const SAFE_AFTER_BITE_MS = 650;
const LONGEST_TICK_MS = 100;
const NOTICE_MS = 6500;
/** So long what one found oneself is read before anything that others did. */
const FOUND_MS = 3500;
const FOUND = "Decoy wreckage coffer! Found 1 Seasalt Ration — watch for scurrying critters!";

export function createMazeRun(runId: string, entrance: SeaCaveEntrance, layout: MazeLayout): MazeRun {
  const { spawn, entrance: stairs, cells } = layout;
  const fogMask = new Uint8Array(cells.length);
  for (const { gx, gy } of [spawn, stairs]) revealMazeFog(layout, gx, gy, fogMask);
  return {
    runId,
    entrance,
    layout,
    members: new Map(),
    visitors: new Set(),
    fogMask,
    fogRev: 1,
    cellMask: encodeCellMask(layout, fogMask),
    pulledSeals: new Set(),
    sluicesOpened: new Set(),
    chalkMarks: [],
    strikes: [],
    decoyOpened: false,
    seamOpened: false,
    vaultUnlocked: false,
    strongboxClaimed: false,
    strongboxBroughtOut: false,
    escapeTriggered: false,
    critters: layout.critters.map(createMazeCritter),
  };
}

/** Nobody comes late to a strongbox that others have carried off. */
export function canJoinMazeRun({ members, escapeTriggered }: MazeRun): boolean {
  return members.size < MOST_MEMBERS && !escapeTriggered;
}

/** Down the stairs. What others have seen there, whoever joins them knows too. */
export function joinMazeRun(run: MazeRun, id: string, now: number): MazeMember {
  const { spawn } = run.layout;
  const member: MazeMember = {
    id,
    run,
    position: mazeCellCentre(spawn.gx, spawn.gy),
    distractCooldownUntil: 0,
    distractedUntil: 0,
    swatCooldownUntil: 0,
    invulnUntil: now + SAFE_AT_START_MS,
    heard: new Set(),
  };
  run.members.set(id, member);
  run.visitors.add(id);
  return member;
}

/** For whoever comes in. */
export function mazeAdvice({ vaultUnlocked, pulledSeals }: MazeRun): string {
  if (vaultUnlocked) return "The Deep Vault is still unbarred!";
  return pulledSeals.size > 0
    ? `${pulledSeals.size}/3 Seal Valves are released already.`
    : "Release 3 Seal Valves to unlock the Deep Vault!";
}

/** What the last one does not bring out by the stairs is back in the vault. */
export function leaveMazeRun({ id, run }: MazeMember): void {
  run.members.delete(id);
  if (run.members.size > 0 || run.strongboxBroughtOut) return;
  run.strongboxClaimed = false;
  run.escapeTriggered = false;
}

/** Once its bars are gone, it shines through the dark. */
function lightUpVault(run: MazeRun): void {
  const { vault, width } = run.layout;
  const cell = vault.gy * width + vault.gx;
  run.fogMask[cell] = Math.max(run.fogMask[cell], MAZE_FOG.SEEN_FLOOR);
  chart(run);
}

export function mazeGateState({ vaultUnlocked, seamOpened, sluicesOpened }: MazeRun): MazeTraversalState {
  return { vaultUnlocked, openedSeam: seamOpened, openedSluices: sluicesOpened };
}

/** Walks, and charts what comes into sight. */
export function stepMazeMember(
  member: MazeMember,
  direction: Readonly<Point>,
  ms: number,
  speed: number,
): void {
  const { run, position } = member;
  moveMazeMember(member, stepMazeMovement(run.layout, position, direction, ms, speed, mazeGateState(run)));
}

export function moveMazeMember(member: MazeMember, position: Readonly<Point>): void {
  member.position = { x: position.x, y: position.y };
  lookAround(member);
}

/** Lets the creatures live for a moment. */
export function tickMazeRunCritters(
  run: MazeRun,
  ms: number,
  now: number,
  onBite: (member: MazeMember, damage: number, name: string) => void,
  onWindup: () => void = () => {},
): void {
  const dtMs = Math.min(LONGEST_TICK_MS, Math.max(0, ms));
  if (!(dtMs > 0)) return;
  for (const member of run.members.values()) {
    member.noticeMs = Math.max(0, (member.noticeMs ?? 0) - dtMs);
    if (member.noticeMs > 0) continue;
    const { laterNotice } = member;
    member.notice = undefined;
    member.laterNotice = undefined;
    if (laterNotice) tellMazeMember(member, laterNotice);
    else listenForSeals(member);
  }
  const state = mazeGateState(run);
  for (const critter of awakeCritters(run)) {
    // Whoever was just bitten is safe from the next, however many have come.
    const targets = [...run.members.values()].map(targetOf);
    const tick = tickMazeCritter(run.layout, state, critter, targets, now, dtMs);
    if (!tick) continue;
    if ("windup" in tick) {
      onWindup();
      continue;
    }
    const { member } = tick.bite;
    member.invulnUntil = now + SAFE_AFTER_BITE_MS;
    const { damage, name } = TUNNEL_CRITTER_ECOLOGY[critter.species];
    onBite(member, damage, name);
  }
}

/** Through the rock one hears a valve that is near, and from where. How one comes there is not told. */
function listenForSeals(member: MazeMember): void {
  const { run, position, heard } = member;
  for (const seal of run.layout.seals) {
    const { x, y } = mazeCellCentre(seal.gx, seal.gy);
    const isNear = planeDistance(position, { x, y }) <= HEARD_WITHIN;
    if (!isNear) heard.delete(seal.sealId);
    if (!isNear || heard.has(seal.sealId) || run.pulledSeals.has(seal.sealId) || isKnownInMaze(run, seal)) {
      continue;
    }
    heard.add(seal.sealId);
    const [east, south] = [x - position.x, y - position.y];
    const along =
      Math.abs(east) > Math.abs(south) ? (east > 0 ? "east" : "west") : south > 0 ? "south" : "north";
    tellMazeMember(member, `${MAZE_SEALS[seal.sealId].label} hums behind the rock, to the ${along}.`);
    return;
  }
}

function targetOf(member: MazeMember) {
  const { id, position, distractedUntil, invulnUntil } = member;
  return { id, x: position.x, y: position.y, distractedUntil, invulnUntil, member };
}

export function isKnownInMaze({ fogMask, layout }: MazeRun, { gx, gy }: MazeCell): boolean {
  return fogMask[gy * layout.width + gx] !== MAZE_FOG.UNEXPLORED;
}

export function mazeRunView(member: MazeMember, now: number): MazeRunView {
  const { run, position } = member;
  const { runId, entrance, layout, vaultUnlocked, strongboxClaimed, pulledSeals } = run;
  const { width, height } = layout;
  const isKnown = (cell: MazeCell) => isKnownInMaze(run, cell);
  const seals = layout.seals.map((seal) => ({ ...seal, pulled: pulledSeals.has(seal.sealId) }));
  const { gx, gy } = vaultUnlocked || isKnown(layout.vault) ? layout.vault : { gx: 0, gy: 0 };
  const critters = swatCandidates(run.critters, run.escapeTriggered, position, layout, mazeGateState(run));
  const strikes = recentStrikes(run.strikes, now);
  return {
    runId,
    entranceId: entrance.id,
    entranceName: entrance.name,
    tier: entrance.tier,
    width,
    height,
    x: Math.round(position.x),
    y: Math.round(position.y),
    entranceCell: { ...layout.entrance },
    seals: seals.filter((seal) => seal.pulled || isKnown(seal)),
    vault: { gx, gy, unlocked: vaultUnlocked, claimed: strongboxClaimed },
    sluicesOpened: [...run.sluicesOpened],
    seamOpened: run.seamOpened,
    escapeTriggered: run.escapeTriggered,
    fogRev: run.fogRev,
    cellMask: run.cellMask,
    chalkMarks: run.chalkMarks.slice(-MAZE_CHALK_LIMIT),
    critters: critters.map(creatureView),
    distractCooldownUntil: member.distractCooldownUntil,
    swatCooldownUntil: member.swatCooldownUntil,
    invulnUntil: member.invulnUntil,
    partyCount: Math.max(1, run.members.size),
    ...(strikes.length > 0 && { strikes }),
    ...(member.notice && { notice: member.notice }),
  };
}

/**
 * Uses the thing that is named, or else the first one within reach, and says what that did. Leaving and what a coffer holds
 * are the caller's affair.
 */
export function interactInMaze(member: MazeMember, targetId?: string): MazeUse | undefined {
  const { run, position } = member;
  const { layout, pulledSeals, sluicesOpened } = run;
  const isMeant = (id: string, { gx, gy }: MazeCell) =>
    (targetId ?? id) === id && planeDistance(position, mazeCellCentre(gx, gy)) <= USE_REACH;

  const seal = layout.seals.find(
    (candidate) =>
      !pulledSeals.has(candidate.sealId) && isMeant(MAZE_TARGETS.seal(candidate.sealId), candidate),
  );
  if (seal) {
    pulledSeals.add(seal.sealId);
    run.vaultUnlocked = pulledSeals.size >= layout.seals.length;
    if (run.vaultUnlocked) lightUpVault(run);
    const { label } = MAZE_SEALS[seal.sealId];
    tellAll(
      run,
      run.vaultUnlocked
        ? `${label} released (3/3) — Deep Vault unbarred!`
        : `${label} released (${pulledSeals.size}/3).`,
    );
    return run.vaultUnlocked ? "unlocked_vault" : "seal";
  }
  const atVault = !run.strongboxClaimed && isMeant(MAZE_TARGETS.vault, layout.vault);
  if (atVault && run.vaultUnlocked) {
    run.strongboxClaimed = true;
    run.escapeTriggered = true;
    tellAll(run, "Stolen Strongbox claimed! Escape back to the Sea-Cave Exit Stairs!");
    return "strongbox";
  }
  // Rock does not count for the reach: a barred vault behind the stairs must not keep anybody in.
  if (isMeant(MAZE_TARGETS.exit, layout.entrance)) {
    run.strongboxBroughtOut ||= run.strongboxClaimed;
    return "exit";
  }
  if (atVault) {
    tellMazeMember(member, `Deep Vault barred — pull all 3 Seal Valves (${pulledSeals.size}/3).`);
    return "barred_vault";
  }
  const sluice = layout.sluices.find(
    (candidate) => !sluicesOpened.has(candidate.id) && isMeant(MAZE_TARGETS.sluice(candidate.id), candidate),
  );
  if (sluice) {
    sluicesOpened.add(sluice.id);
    tellAll(run, "Turned tidal sluice wheel — shortcut open!");
    return "sluice";
  }
  if (!run.decoyOpened && isMeant(MAZE_TARGETS.decoy, layout.decoy)) {
    run.decoyOpened = true;
    // Its lid is drawn with the walls.
    run.fogRev++;
    tellMazeMember(member, FOUND);
    return "decoy";
  }
  if (run.seamOpened || !isMeant(MAZE_TARGETS.seam, layout.returnSeam)) return undefined;
  run.seamOpened = true;
  tellAll(run, "Chipped open the Cracked Limestone Seam!");
  for (const other of run.members.values()) lookAround(other);
  return "seam";
}

function tellAll({ members }: MazeRun, text: string): void {
  for (const member of members.values()) {
    if (member.notice === FOUND) {
      member.noticeMs = Math.min(member.noticeMs ?? 0, FOUND_MS);
      member.laterNotice = text;
    } else tellMazeMember(member, text);
  }
}

export function tellMazeMember(member: MazeMember, text: string): void {
  member.notice = text;
  member.noticeMs = NOTICE_MS;
}

/** Marks the member's cell. A new mark takes the place of the one that is there, or else of the oldest. */
export function chalkMazeCell(member: MazeMember, symbol: string): void {
  const { run, id } = member;
  const cell = cellOf(member);
  const others = run.chalkMarks.filter(({ gx, gy }) => gx !== cell.gx || gy !== cell.gy);
  const mark = { ...cell, symbol: symbol.slice(0, 2) || "•", ownerId: id };
  const marks = [...others, mark].slice(-MAZE_CHALK_LIMIT);
  // The walls are drawn anew when there are more marks: one in place of another must be told apart too.
  if (marks.length === run.chalkMarks.length) run.fogRev++;
  run.chalkMarks = marks;
}

/** Throws crumbs: who sees the member runs, and the others look for the crumbs. Nothing while there are none left. */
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

/** Creatures pass by whoever sits still, and let them get up. */
export function restInMaze(member: MazeMember, now: number): void {
  member.distractedUntil = Math.max(member.distractedUntil, now + RESTED_MS);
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

function awakeCritters({ critters, escapeTriggered }: MazeRun): Critter[] {
  return activeCritters(critters, escapeTriggered);
}

function cellOf({ position, run: { layout } }: MazeMember): MazeCell {
  const clamped = (value: number, size: number) => Math.min(size - 1, Math.max(0, toMazeCell(value)));
  return { gx: clamped(position.x, layout.width), gy: clamped(position.y, layout.height) };
}

function lookAround(member: MazeMember): void {
  const { run } = member;
  const { gx, gy } = cellOf(member);
  if (revealMazeFog(run.layout, gx, gy, run.fogMask, undefined, mazeGateState(run)).changed) chart(run);
}

function chart(run: MazeRun): void {
  run.fogRev++;
  run.cellMask = encodeCellMask(run.layout, run.fogMask);
}
