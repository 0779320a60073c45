/*
 * Moves the player by one frame and gives back vitals as time passes. In movePlayer the wish
 * becomes a step of the legs, the step is paid for in stamina, and only then is the body moved
 * through labyrinth, house or open country. Whether anybody moved, and which way they face, is
 * measured from the ground really covered, so running against a wall turns nobody. recover goes by
 * the wall clock and reads the gait and the time of the last effort, both written by the movement.
 */
import { isGreatTreeGround } from "@brindova/content/scenery/great-trees";
import { regenerateVitals } from "@brindova/content/stats/vitals";
import { type Point, worldOffset } from "@brindova/content/world-geography/units";
import { stepInterior } from "@brindova/rules/house/walking";
import { stepMazeMember } from "@brindova/rules/labyrinth/run";
import { stepOutdoors } from "@brindova/rules/locomotion/outdoors";
import { sceneryGuards } from "@brindova/rules/locomotion/scenery-guards";
import type { Gait, Pose } from "@brindova/rules/locomotion/state";
import { type LocomotionStepResult, stepLocomotion } from "@brindova/rules/locomotion/step";
import { getLocomotionTuning } from "@brindova/rules/locomotion/tuning";
import { stopAtDeepWater, takeJump } from "../../scene/steering";
import { isOutdoors, type PracticeState, playerPoint } from "./state";
import { moveMultiplier } from "./steering";

/**
 * A frame of 400 ms counts as 100 for the legs and for stamina, so a stall neither tires the
 * player nor moves the legs' clock by its full length.
 */
const LONGEST_STEP_MS = 100;
const LONGEST_HOUSE_STEP_MS = 50;
const MOST_RECOVERY_S = 5;
/** Whoever gets less far than this has stood still. */
const STILL = 0.01;

/**
 * The pose comes from the legs and may show running, while moved is false because something stood
 * in the way.
 */
export interface PlayerStep {
  pose: Pose;
  moved: boolean;
}

/** Moves the player by one frame. `wantsSprint` is whether the key is held. */
export function movePlayer(
  state: PracticeState,
  direction: Readonly<Point>,
  wantsSprint: boolean,
  delta: number,
  { nowMs, wallMs }: { nowMs: number; wallMs: number },
): PlayerStep {
  state.simClockMs += Math.min(delta, LONGEST_STEP_MS);
  // Taken before the step, which replaces state.loco: stopAtDeepWater needs the swim mode from
  // before and after.
  const { grounded, coyoteMs, swimMode } = state.loco;
  // A jump is also allowed shortly after leaving an edge, while coyoteMs lasts, and in water.
  takeJump(state, grounded || coyoteMs > 0 || swimMode !== "dry", nowMs);
  if (Math.hypot(direction.x, direction.y) > 0.05) state.activeEmote = "none";
  const step = stepLegs(state, direction, wishedGait(state, wantsSprint), delta, wallMs);
  stopAtDeepWater(state, swimMode, state.loco.swimMode);
  payForEffort(state, step, delta, wallMs);

  const before = playerPoint(state);
  walk(state, step, delta);
  const after = playerPoint(state);
  const { x: dx, y: dy } = worldOffset(before, after);
  const moved = Math.hypot(dx, dy) > STILL;
  // The wish to move is enough to end a pose such as sitting, even if the way is blocked.
  if (moved || direction.x !== 0 || direction.y !== 0) state.objectPose = null;
  if (moved) turn(state, dx, dy);
  return { pose: step.pose, moved };
}

/** Towards what lies that way. */
export function turn(state: PracticeState, dx: number, dy: number): void {
  // For 3 east and 1 north the larger part wins: facing is east, while yaw keeps the exact angle
  // of about 108 degrees. South is 0 and east is 90. On a tie, north or south is taken.
  if (Math.abs(dx) > Math.abs(dy)) state.facing = dx > 0 ? "east" : "west";
  else state.facing = dy > 0 ? "south" : "north";
  state.yaw = (Math.atan2(dx, dy) * 180) / Math.PI;
}

/** Gives back what a rest of whole seconds gives. A long absence counts for little. */
export function recover(state: PracticeState, wallMs: number): void {
  // Nobody waits for a clock that was set back.
  state.lastVitalsTick = Math.min(state.lastVitalsTick, wallMs);
  state.lastSprintExertAt = Math.min(state.lastSprintExertAt, wallMs);
  const seconds = Math.floor((wallMs - state.lastVitalsTick) / 1000);
  if (seconds < 1) return;
  // Only whole seconds are used up: after 2700 ms two are credited and 700 ms stay for the next
  // call. After a minute all 60 are used up, though no more than 5 count.
  state.lastVitalsTick += seconds * 1000;
  const { charStats, control, bag, inside } = state;
  const recovery = { ticks: Math.min(MOST_RECOVERY_S, seconds), now: wallMs, inSanctuary: inside };
  const { stats, changed } = regenerateVitals(charStats, control.specialization, bag, recovery);
  if (!changed) return;
  const isSpent =
    state.loco.gait === "sprint" ||
    wallMs - state.lastSprintExertAt < getLocomotionTuning().sprintRegenCooldownMs;
  // During a sprint and its cooldown the other vitals recover, but stamina stays where it was.
  state.charStats = isSpent ? { ...stats, stamina: charStats.stamina } : stats;
}

function wishedGait(state: PracticeState, wantsSprint: boolean): Gait {
  // A jog is as fast as a labyrinth lets anybody go: nobody pays for more there.
  if (wantsSprint || state.autoSprintActive) return state.mazeState ? "jog" : "sprint";
  return state.walkModeActive ? "walk" : "jog";
}

function stepLegs(
  state: PracticeState,
  direction: Readonly<Point>,
  gait: Gait,
  delta: number,
  wallMs: number,
): LocomotionStepResult {
  // A wish to sprint overrides the crouch. The legs get the capped time together with simClockMs,
  // which grew by the same amount this frame.
  const step = stepLocomotion(
    state.loco,
    {
      direction,
      gait,
      stance: state.crouchActive && gait !== "sprint" ? "crouch" : "stand",
      jumpSeq: state.jumpSeq,
      emote: state.activeEmote,
    },
    {
      ms: Math.min(delta, LONGEST_STEP_MS),
      nowMs: state.simClockMs,
      moveMultiplier: moveMultiplier(state, wallMs),
      stamina: state.charStats.stamina,
      openWorld: isOutdoors(state),
      worldX: state.position.x,
      worldY: state.position.y,
      sitting: state.objectPose?.kind === "sit",
    },
  );
  state.loco = step.state;
  return step;
}

function payForEffort(state: PracticeState, step: LocomotionStepResult, delta: number, wallMs: number): void {
  const tuning = getLocomotionTuning();
  let { stamina } = state.charStats;
  if (step.jumped && stamina > 0) stamina = Math.max(0, stamina - tuning.jumpStaminaCost);
  if (step.sprintActive) {
    // Stamina is charged in whole points and the rest is carried over. At a cost of 8 per second,
    // frames of 50 ms add 0.4 each: the third reaches 1.2, takes 1 and leaves 0.2.
    state.sprintStaminaFrac += (tuning.sprintStaminaPerSec * Math.min(delta, LONGEST_STEP_MS)) / 1000;
    const whole = Math.floor(state.sprintStaminaFrac);
    state.sprintStaminaFrac -= whole;
    stamina = Math.max(0, stamina - whole);
  } else state.sprintStaminaFrac = 0;
  if (step.sprintActive || step.jumped) state.lastSprintExertAt = wallMs;
  if (stamina !== state.charStats.stamina) state.charStats = { ...state.charStats, stamina };
  // At zero a sprint falls back to a jog at once, and the exhaustion noted here also ends
  // automatic sprinting below, so it does not start again by itself.
  if (stamina <= 0) {
    const { gait } = state.loco;
    state.loco = { ...state.loco, gait: gait === "sprint" ? "jog" : gait, sprintExhausted: true };
  }
  if (state.loco.sprintExhausted) state.autoSprintActive = false;
}

function walk(state: PracticeState, step: LocomotionStepResult, delta: number): void {
  const { mazeState, inside, position } = state;
  // In a labyrinth the member of the run is moved, and state.position is left alone.
  if (mazeState) stepMazeMember(mazeState, step.moveDir, delta, step.speedWu);
  else if (inside) {
    state.position = stepInterior(position, step.moveDir, Math.min(delta, LONGEST_HOUSE_STEP_MS));
  } else {
    // Here one walks through trees. But onto a great one leads only its ramp.
    const guards = isGreatTreeGround(position.x, position.y) ? sceneryGuards(state.structures) : {};
    state.position = stepOutdoors(position, step, delta, state.structures, guards);
  }
}
