import type { SeaCaveEntrance } from "@brindova/content/sea-caves/entrances";
import { MAZE_FOG } from "@brindova/content/tunnel-maze/cells";
import { encodeCellMask } from "@brindova/content/tunnel-maze/codec";
import {
  MAZE_SEALS,
  type MazeSealId,
  STRONGBOX_CLAIMED,
  TUNNEL_CRITTER_ECOLOGY,
} from "@brindova/content/tunnel-maze/tables";
import type { Point } from "@brindova/content/world-geography/units";
import { activeCritters, type Critter, createMazeCritter, tickMazeCritter } from "../creatures/critters";
import type { Strike } from "../creatures/swat";
import { planeDistance } from "../game/tiles";
import type { MazeLayout } from "./generate";
import {
  FOUR_NEIGHBOURS,
  type MazeTraversalState,
  mazeCellCentre,
  stepMazeMovement,
  toMazeCell,
} from "./grid";
import { type MazeCell, mazeLineOfSight, revealMazeFog } from "./sight";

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
  /** Everybody who has been inside, until they carry their share of the strongbox out. */
  visitors: Set<string>;
  /** What they have seen, all together. A `MAZE_FOG` level a cell. */
  fogMask: Uint8Array;
  /** Rises whenever `cellMask` changes, or a mark on the walls. */
  fogRev: number;
  cellMask: string;
  /** Seals that somebody has heard: one is led towards them, and sees them only there. */
  heardSeals: Set<MazeSealId>;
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
  /** Seals that this player has heard and was not told of yet. */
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

const MOST_MEMBERS = 16;
/** In world units, by the number of seals that are released: the fewer are left, the farther one hears them. */
const HEARD_WITHIN = [256, 384, Number.POSITIVE_INFINITY] as const;
const SAFE_AT_START_MS = 1500;
const SAFE_AFTER_BITE_MS = 650;
const LONGEST_TICK_MS = 100;
const NOTICE_MS = 6500;

export function createMazeRun(runId: string, entrance: SeaCaveEntrance, layout: MazeLayout): MazeRun {
  const { spawn, entrance: stairs, cells } = layout;
  const fogMask = new Uint8Array(cells.length);
  for (const { gx, gy } of [spawn, stairs]) revealMazeFog(layout, gx, gy, fogMask);
  revealSeam(layout, fogMask);
  return {
    runId,
    entrance,
    layout,
    members: new Map(),
    visitors: new Set(),
    fogMask,
    fogRev: 1,
    cellMask: encodeCellMask(layout, fogMask),
    heardSeals: new Set(),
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

/** Nobody comes late to a strongbox that others have carried off, but whoever had to leave on the way out comes back to it. */
export function canJoinMazeRun({ members, escapeTriggered, visitors }: MazeRun, id: string): boolean {
  return members.size < MOST_MEMBERS && (!escapeTriggered || visitors.has(id));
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
export function mazeAdvice({ strongboxClaimed, vaultUnlocked, pulledSeals }: MazeRun): string {
  if (strongboxClaimed) return STRONGBOX_CLAIMED;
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
    listenForSeals(member);
    member.noticeMs = Math.max(0, (member.noticeMs ?? 0) - dtMs);
    if (member.noticeMs > 0) continue;
    const { laterNotice } = member;
    member.notice = undefined;
    member.laterNotice = undefined;
    if (laterNotice) tellMazeMember(member, laterNotice);
    else tellOfSeal(member);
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

/** A valve that is near hums through the rock. How one comes there is not told. */
function listenForSeals({ run, position, heard }: MazeMember): void {
  for (const seal of run.layout.seals) {
    if (run.heardSeals.has(seal.sealId) || isKnownInMaze(run, seal)) continue;
    const away = planeDistance(position, mazeCellCentre(seal.gx, seal.gy));
    if (away > (HEARD_WITHIN[run.pulledSeals.size] ?? 0)) continue;
    heard.add(seal.sealId);
    run.heardSeals.add(seal.sealId);
  }
}

/** From where it hums: that is worth a word until one stands before it. */
function tellOfSeal(member: MazeMember): void {
  const { run, position, heard } = member;
  for (const seal of run.layout.seals) {
    if (!heard.delete(seal.sealId) || run.pulledSeals.has(seal.sealId)) continue;
    const place = mazeCellCentre(seal.gx, seal.gy);
    if (mazeLineOfSight(run.layout, position, place, mazeGateState(run))) continue;
    const [east, south] = [place.x - position.x, place.y - position.y];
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

export function awakeCritters({ critters, escapeTriggered }: MazeRun): Critter[] {
  return activeCritters(critters, escapeTriggered);
}

export function mazeCellOf({ position, run: { layout } }: MazeMember): MazeCell {
  const clamped = (value: number, size: number) => Math.min(size - 1, Math.max(0, toMazeCell(value)));
  return { gx: clamped(position.x, layout.width), gy: clamped(position.y, layout.height) };
}

export function lookAround(member: MazeMember): void {
  const { run } = member;
  const { gx, gy } = mazeCellOf(member);
  if (!revealMazeFog(run.layout, gx, gy, run.fogMask, undefined, mazeGateState(run)).changed) return;
  revealSeam(run.layout, run.fogMask);
  chartMaze(run);
}

/** Its crystals light the floor before it: whoever knows that floor takes the seam for no way into the dark. */
function revealSeam({ width, returnSeam: { gx, gy } }: MazeLayout, fogMask: Uint8Array): void {
  const seam = gy * width + gx;
  if (fogMask[seam] !== MAZE_FOG.UNEXPLORED) return;
  const isSeenFloor = (cell: number) => fogMask[cell] >= MAZE_FOG.SEEN_FLOOR;
  if (FOUR_NEIGHBOURS.some(([dx, dy]) => isSeenFloor(seam + dy * width + dx))) {
    fogMask[seam] = MAZE_FOG.SEEN_WALL;
  }
}

export function chartMaze(run: MazeRun): void {
  run.fogRev++;
  run.cellMask = encodeCellMask(run.layout, run.fogMask);
}

export function tellMazeMember(member: MazeMember, text: string): void {
  member.notice = text;
  member.noticeMs = NOTICE_MS;
}
