import type { SeaCaveEntrance } from "@brindova/content/sea-caves/entrances";
import { MAZE_FOG } from "@brindova/content/tunnel-maze/cells";
import { encodeCellMask } from "@brindova/content/tunnel-maze/codec";
import { type MazeSealId, TUNNEL_CRITTER_ECOLOGY } from "@brindova/content/tunnel-maze/tables";
import type { Point } from "@brindova/content/world-geography/units";
import { activeCritters, type Critter, createMazeCritter, tickMazeCritter } from "../creatures/critters";
import type { Strike } from "../creatures/swat";
import type { MazeLayout } from "./generate";
import { type MazeTraversalState, mazeCellCentre, stepMazeMovement, toMazeCell } from "./grid";
import { type MazeCell, revealMazeFog } from "./sight";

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
  strikes: Strike[];
}

/** One player in a run: where they are, what they have seen, and what they must wait for. */
export interface MazeMember {
  id: string;
  run: MazeRun;
  position: Point;
  /** A `MAZE_FOG` level a cell. */
  fogMask: Uint8Array;
  /** Rises whenever `cellMask` changes, or what is drawn with the walls. */
  fogRev: number;
  cellMask: string;
  distractCooldownUntil: number;
  distractedUntil: number;
  swatCooldownUntil: number;
  invulnUntil: number;
  /** The last thing that the labyrinth told this player, and how much longer it shows. */
  notice?: string;
  noticeMs?: number;
}

export interface ChalkMark extends MazeCell {
  symbol: string;
  ownerId: string;
}

const MOST_MEMBERS = 16;
const SAFE_AT_START_MS = 1500;
const SAFE_AFTER_BITE_MS = 650;
const LONGEST_TICK_MS = 100;
const NOTICE_MS = 6500;

export function createMazeRun(runId: string, entrance: SeaCaveEntrance, layout: MazeLayout): MazeRun {
  return {
    runId,
    entrance,
    layout,
    members: new Map(),
    pulledSeals: new Set(),
    sluicesOpened: new Set(),
    chalkMarks: [],
    strikes: [],
    decoyOpened: false,
    seamOpened: false,
    vaultUnlocked: false,
    strongboxClaimed: false,
    escapeTriggered: false,
    critters: layout.critters.map(createMazeCritter),
  };
}

export const isMazeFull = ({ members }: MazeRun): boolean => members.size >= MOST_MEMBERS;

/** Nobody comes late to a strongbox that others have carried off. */
export const canJoinMazeRun = (run: MazeRun): boolean => !isMazeFull(run) && !run.escapeTriggered;

/** Down the stairs for the first time. */
export function joinMazeRun(run: MazeRun, id: string, now: number): MazeMember {
  const { layout } = run;
  const { spawn, cells, entrance } = layout;
  const fogMask = new Uint8Array(cells.length);
  for (const { gx, gy } of [spawn, entrance]) revealMazeFog(layout, gx, gy, fogMask);
  const newcomer: MazeMember = {
    id,
    run,
    position: mazeCellCentre(spawn.gx, spawn.gy),
    fogMask,
    fogRev: 1,
    cellMask: encodeCellMask(layout, fogMask),
    distractCooldownUntil: 0,
    distractedUntil: 0,
    swatCooldownUntil: 0,
    invulnUntil: 0,
  };
  return comeIntoMaze(newcomer, now);
}

export function comeIntoMaze(member: MazeMember, now: number): MazeMember {
  member.run.members.set(member.id, member);
  member.invulnUntil = now + SAFE_AT_START_MS;
  return member;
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
    if (member.noticeMs === 0) member.notice = undefined;
  }
  const state = mazeGateState(run);
  for (const critter of awakeCritters(run)) {
    // One bite protects from the next, however many creatures have come.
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

function targetOf(member: MazeMember) {
  const { id, position, distractedUntil, invulnUntil } = member;
  return { id, x: position.x, y: position.y, distractedUntil, invulnUntil, member };
}

export function isKnownToMember({ fogMask, run }: MazeMember, { gx, gy }: MazeCell): boolean {
  return fogMask[gy * run.layout.width + gx] !== MAZE_FOG.UNEXPLORED;
}

export function awakeCritters({ critters, escapeTriggered }: MazeRun): Critter[] {
  return activeCritters(critters, escapeTriggered);
}

export function mazeCellOf({ position, run: { layout } }: MazeMember): MazeCell {
  const clamped = (value: number, size: number) => Math.min(size - 1, Math.max(0, toMazeCell(value)));
  return { gx: clamped(position.x, layout.width), gy: clamped(position.y, layout.height) };
}

export function lookAround(member: MazeMember): void {
  const { run, fogMask } = member;
  const { gx, gy } = mazeCellOf(member);
  if (!revealMazeFog(run.layout, gx, gy, fogMask, undefined, mazeGateState(run)).changed) return;
  member.fogRev++;
  member.cellMask = encodeCellMask(run.layout, fogMask);
}

export function tellMazeMember(member: MazeMember, text: string): void {
  member.notice = text;
  member.noticeMs = NOTICE_MS;
}
