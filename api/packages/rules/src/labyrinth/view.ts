/*
 * Turns a shared run into a plain record of what one member may know. The member's fog decides
 * which unpulled seals are listed and whether a barred vault has a place, while opened sluices,
 * the seam and the chalk marks come from the run and are the same for the whole party. Sets become
 * arrays on the way.
 */
import { MAZE_CHALK_LIMIT, type MazeSealId } from "@brindova/content/tunnel-maze/tables";
import type { Point } from "@brindova/content/world-geography/units";
import { type CreatureView, creatureView, swatCandidates } from "../creatures/critters";
import { recentStrikes, type Strike } from "../creatures/swat";
import type { MazeLayout } from "./generate";
import { type ChalkMark, isKnownToMember, type MazeMember, mazeGateState } from "./run";
import type { MazeCell } from "./sight";

/** What the player knows of the run. */
export interface MazeRunView extends Point {
  runId: string;
  entranceId: string;
  entranceName: string;
  tier: MazeLayout["tier"];
  width: number;
  height: number;
  entranceCell: MazeCell;
  /**
   * Shorter than the layout's list while there are seals that are neither pulled nor seen by this
   * member.
   */
  seals: (MazeCell & { sealId: MazeSealId; pulled: boolean })[];
  /** At (0, 0) until it has been seen. */
  vault: MazeCell & { unlocked: boolean; claimed: boolean };
  sluicesOpened: string[];
  seamOpened: boolean;
  escapeTriggered: boolean;
  fogRev: number;
  cellMask: string;
  chalkMarks: ChalkMark[];
  critters: CreatureView[];
  /**
   * This and the two moments after the next are points in time on the clock of `now`, not time
   * left.
   */
  distractCooldownUntil: number;
  swatCooldownUntil: number;
  invulnUntil: number;
  partyCount: number;
  /**
   * Absent when nothing recent is to be shown, just as `notice` is absent when there is no text.
   */
  strikes?: Strike[];
  notice?: string;
}

export function mazeRunView(member: MazeMember, now: number): MazeRunView {
  const { run, position } = member;
  const { runId, entrance, layout, vaultUnlocked, strongboxClaimed, pulledSeals } = run;
  const { width, height } = layout;
  const isKnown = (cell: MazeCell) => isKnownToMember(member, cell);
  const seals = layout.seals.map((seal) => ({ ...seal, pulled: pulledSeals.has(seal.sealId) }));
  // Once the vault is unbarred, its place is told even to a member who has never seen it.
  const { gx, gy } = vaultUnlocked || isKnown(layout.vault) ? layout.vault : { gx: 0, gy: 0 };
  const critters = swatCandidates(run.critters, run.escapeTriggered, position, layout, mazeGateState(run));
  // The only use of `now`: which strikes are recent depends on the moment of the call.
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
    fogRev: member.fogRev,
    cellMask: member.cellMask,
    chalkMarks: run.chalkMarks.slice(-MAZE_CHALK_LIMIT),
    critters: critters.map(creatureView),
    distractCooldownUntil: member.distractCooldownUntil,
    swatCooldownUntil: member.swatCooldownUntil,
    invulnUntil: member.invulnUntil,
    partyCount: run.members.size,
    ...(strikes.length > 0 && { strikes }),
    ...(member.notice && { notice: member.notice }),
  };
}
