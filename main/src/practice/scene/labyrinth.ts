/*
 * Takes the player into a labyrinth behind a sea cave, through its deeds and bites, and out again
 * to the reward. The run under way is state.mazeState: enterMaze sets it, leaveMaze clears it, and
 * ticks and deeds do nothing without it. The rules modules work on the run or answer with an
 * outcome, which is settled into the state here. state.mazeHistory outlasts the run and is saved
 * after each change made here, so a strongbox brought out can still be claimed later.
 */
import {
  nearestSeaCave,
  SEA_CAVE_APPROACH_RADIUS,
  SEA_CAVE_ENTRANCES,
  type SeaCaveEntrance,
} from "@brindova/content/sea-caves/entrances";
import type { SoundName } from "@brindova/content/sounds";
import { MAZE_FINGERPRINT_HISTORY } from "@brindova/content/tunnel-maze/tables";
import type { Point } from "@brindova/content/world-geography/units";
import { SWAT_REFUSALS } from "@brindova/rules/creatures/swat";
import { freeGroundBeside } from "@brindova/rules/game/freeGround";
import {
  chalkMazeCell,
  distractMazeCritters,
  interactInMaze,
  type MazeUse,
  swatInMaze,
} from "@brindova/rules/labyrinth/deeds";
import { generateTunnelMaze } from "@brindova/rules/labyrinth/generate";
import {
  createMazeRun,
  joinMazeRun,
  type MazeMember,
  tellMazeMember,
  tickMazeRunCritters,
} from "@brindova/rules/labyrinth/run";
import { takeBite } from "@brindova/rules/play/bites";
import { driveOff, type Found, openDecoy, payForStrongbox } from "@brindova/rules/play/caves";
import type { Outcome } from "@brindova/rules/play/player";
import { randomHex, randomUuid } from "../../network/random";
import { leaveQuestion } from "../../scene/leaveCave";
import type { MazeAction } from "../types";
import { settle } from "./actions/apply";
import { dropPoint, layOnGround } from "./ground";
import { type MazeHistory, saveMazeHistory } from "./mazeHistory";
import { playerOf, report, say } from "./pack";
import { CHALK_OWNER_ID, PLAYER_ID, type PracticeState } from "./state";
import { stopWalking } from "./steering";

/** The sea caves of the sample, and the labyrinths behind them. `now` is frame time, `wallMs` the wall clock. */

const REWARD_MOUTH_WITHIN = 600;

/**
 * A use that is not listed, such as the exit, makes no sound of its own here.
 */
const SOUNDS: Readonly<Partial<Record<MazeUse, SoundName>>> = {
  seal: "seal-pull",
  unlocked_vault: "vault-unlock",
  strongbox: "vault-unlock",
  sluice: "seal-pull",
  seam: "stone-chip",
};

/**
 * Only the nearest mouth is measured, and the edge counts as within: 300 across and 400 down is
 * 500 away, which a radius of 500 still takes in.
 */
export function nearestCaveMouth(point: Readonly<Point>, radius: number): SeaCaveEntrance | null {
  const mouth = nearestSeaCave(point);
  return mouth && Math.hypot(mouth.x - point.x, mouth.y - point.y) <= radius ? mouth : null;
}

export function enterMaze(state: PracticeState, entranceId: string, now: number, wallMs: number): void {
  if (state.mazeState || state.inside) return;
  const mouth = nearestCaveMouth(state.position, SEA_CAVE_APPROACH_RADIUS);
  // Being at some mouth is not enough, it must be the one asked for. With none in reach the id is
  // undefined, which ends here too.
  if (mouth?.id !== entranceId) {
    say(state, "Walk beside the Sea-Cave mouth to enter.", now, 2600);
    return;
  }
  state.mazeState = startLocalMazeRun(mouth, state.mazeHistory, wallMs);
  stopWalking(state);
  // In a labyrinth no key ends a crouch.
  state.crouchActive = false;
  // Gathering and building begun outside do not go on in the labyrinth.
  state.activeGather = null;
  state.activeBuildId = null;
  say(state, `Entered ${mouth.name}. Release 3 Seal Valves to unlock the Deep Vault!`, now, 4500);
}

/** Lays out a labyrinth that is not among the last ones, and remembers it. */
export function startLocalMazeRun(
  entrance: SeaCaveEntrance,
  history: MazeHistory,
  wallMs: number,
): MazeMember {
  const recent = new Set(history.recentFingerprints);
  const layout = generateTunnelMaze(randomMazeSeed(wallMs), entrance.tier, entrance.id, recent);
  // A fingerprint that comes up again moves to the end instead of standing there twice: after a,
  // b, c another b gives a, c, b. The slice then drops the oldest beyond the limit.
  const others = history.recentFingerprints.filter((fingerprint) => fingerprint !== layout.fingerprint);
  history.recentFingerprints = [...others, layout.fingerprint].slice(-MAZE_FINGERPRINT_HISTORY);
  history.lastEntranceId = entrance.id;
  saveMazeHistory(history);
  const runId = `local-maze-${wallMs}-${Math.floor(Math.random() * 10_000)}`;
  return joinMazeRun(createMazeRun(runId, entrance, layout), PLAYER_ID, wallMs);
}

/** 32 bits, from the wall clock as well where the browser has no secure source. */
function randomMazeSeed(wallMs: number): number {
  // The XOR works on 32 bits and may come out negative; the shift by zero makes it a whole number
  // from 0 up, so -1 becomes 4294967295.
  if (typeof crypto === "undefined") return (Math.floor(Math.random() * 0xffff_ffff) ^ wallMs) >>> 0;
  return Number.parseInt(randomHex(4), 16);
}

export function handleLocalMazeAction(
  state: PracticeState,
  action: MazeAction,
  now: number,
  wallMs: number,
): void {
  const { mazeState: member } = state;
  // Handled before the check for a run, because a reward is collected outside, when there is none.
  if (action.kind === "claimMazeQuest") {
    if (!member && state.mazeHistory.claimable) claimReward(state, now);
    return;
  }
  if (!member) return;
  switch (action.kind) {
    case "mazeLeave":
      leaveMaze(state, member);
      say(state, `Climbed out of ${member.run.entrance.name}.`, now, 3000);
      return;
    case "mazeChalk":
      // The copy differs only in its id, under which the chalk is drawn; it points to the same
      // run.
      chalkMazeCell({ ...member, id: CHALK_OWNER_ID }, action.symbol);
      state.sfx.play("chalk-scratch");
      report(state);
      return;
    case "mazeDistract":
      if (distractMazeCritters(member, wallMs)) report(state);
      return;
    case "mazeSwat":
      swat(state, member, action.critterId, now, wallMs);
      return;
    case "mazeInteract":
      interactWith(state, member, now, action.targetId);
  }
}

/** Bites cost health. Whoever has none left is carried outside. */
export function tickLabyrinth(state: PracticeState, delta: number, now: number, wallMs: number): void {
  const { mazeState: member } = state;
  if (!member) return;
  const bite = (_bitten: MazeMember, damage: number, name: string) => {
    // Several animals may bite within one tick. Once a bite has carried the player out, mazeState
    // is no longer this member, and the bites that follow are passed over.
    if (state.mazeState !== member) return;
    const { charStats, recoveredHp } = takeBite(playerOf(state), damage);
    state.charStats = charStats;
    if (recoveredHp === undefined) {
      tellMazeMember(member, `${name} nibbled you for ${damage} HP!`);
      report(state);
      return;
    }
    // Leaving comes before the message, and the run is over without any claim to a reward, even if
    // the strongbox was already taken.
    leaveMaze(state, member);
    say(
      state,
      `Overwhelmed by ${name}! Pulled safely outside with gear intact (${recoveredHp} HP).`,
      now,
      6000,
    );
  };
  tickMazeRunCritters(member.run, delta, wallMs, bite, () => state.sfx.play("critter-skitter"));
}

function leaveMaze(state: PracticeState, { run }: MazeMember): void {
  // Before the rock, not in it.
  state.position = freeGroundBeside(state.structures, run.entrance);
  state.mazeState = null;
  stopWalking(state);
}

/** Uses the thing that is named, or else the first one in reach. Answers whether there was any. */
export function interactWith(
  state: PracticeState,
  member: MazeMember,
  now: number,
  targetId?: string,
): boolean {
  const used = interactInMaze(member, targetId);
  if (!used) return false;
  // The stairs may want a second press. Until stairsOut agrees, the player stays inside and is
  // asked, and the answer is still true because something was in reach.
  if (used === "exit" && !state.stairsOut.press(now, member.run.strongboxClaimed)) {
    say(state, leaveQuestion(), now, 8000);
    return true;
  }
  const sound = SOUNDS[used];
  if (sound) state.sfx.play(sound);
  if (used === "decoy") takeFound(state, openDecoy(playerOf(state)), now);
  if (used === "exit") comeOut(state, member, now);
  report(state);
  return true;
}

function comeOut(state: PracticeState, member: MazeMember, now: number): void {
  const { strongboxClaimed, entrance } = member.run;
  leaveMaze(state, member);
  if (!strongboxClaimed) {
    say(state, `Stepped back outside ${entrance.name}.`, now, 5500);
    return;
  }
  // A reward that still waits is not swallowed by the next one.
  if (state.mazeHistory.claimable) claimReward(state, now);
  // Set only after an older reward was collected, since claimReward puts this flag back to false.
  state.mazeHistory.claimable = true;
  saveMazeHistory(state.mazeHistory);
  state.sfx.play("vault-unlock");
  say(state, "Escaped with the Strongbox! Click Collect Reward to claim your quest haul.", now, 5500);
}

function swat(
  state: PracticeState,
  member: MazeMember,
  critterId: string,
  now: number,
  wallMs: number,
): void {
  // With nothing in the main hand this is undefined, and the swat is tried all the same.
  const tool = state.bag.equipment.mainhand?.itemId;
  const done = swatInMaze(member, critterId, randomUuid(), wallMs, tool);
  if (!done.ok) {
    say(state, SWAT_REFUSALS[done.reason], now, 1800);
    return;
  }
  // A swat that succeeds takes back an earlier press at the stairs, so leaving has to be asked for
  // anew.
  state.stairsOut.forget();
  state.sfx.play("critter-swat");
  report(state);
  const { defeated, targetId } = done.impact;
  // An animal that was hit but not defeated brings nothing; only a defeated one still found in the
  // run is settled.
  const beaten = defeated && member.run.critters.find(({ id }) => id === targetId);
  if (beaten) settle(state, driveOff(playerOf(state), beaten.species), now);
}

function claimReward(state: PracticeState, now: number): void {
  const { mazeHistory: history } = state;
  // The tier is that of the mouth nearest to where the player stands while collecting. With none
  // within REWARD_MOUTH_WITHIN the first entrance in the list decides.
  const { tier } = nearestCaveMouth(state.position, REWARD_MOUTH_WITHIN) ?? SEA_CAVE_ENTRANCES[0];
  const reward = payForStrongbox(playerOf(state), history.clearCount, tier);
  // The count goes up after the reward was worked out, so the first is reckoned with 0. The flag
  // is cleared and saved before the goods are handed over, so one strongbox does not pay twice.
  history.claimable = false;
  history.clearCount++;
  saveMazeHistory(history);
  takeFound(state, reward, now);
}

function takeFound(state: PracticeState, found: Outcome<Found>, now: number): void {
  // If the outcome cannot be settled, nothing is laid on the ground either.
  if (!settle(state, found, now)) return;
  for (const goods of found.laid) layOnGround(state, goods, dropPoint(state));
}
