/*
 * Works out a character's next movement state from the last state, the player's input and the
 * surroundings, and changes none of them. stepLocomotion looks at water and stamina first, because
 * they decide gait and stance, then takeOff settles the jump, and speed, velocity and height
 * follow from its result. Horizontal velocity is in world units per second but height is in
 * metres, so UNITS_PER_METRE stands where the two meet. The returned state must be handed in with
 * the next step, since the jump number, coyote time, fall peak and exhaustion live on only there.
 */
import { sampleWater } from "@brindova/content/water-immersion";
import type { Point } from "@brindova/content/world-geography/units";
import { UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import { sampleTerrain } from "@brindova/content/world-terrain/sampler";
import type { Emote, Gait, LocomotionState, Pose, Stance, SwimMode } from "./state";
import { getLocomotionSpeeds, getLocomotionTuning } from "./tuning";
import { type Height, integrateVerticalMotion } from "./vertical";

/** What the player asks for. What is absent stays as it was. */
export interface LocomotionInput {
  /** In world axes; a length below 1 asks for less than full speed. */
  direction: Readonly<Point>;
  gait?: Gait;
  stance?: Stance;
  emote?: Emote;
  /** The caller's count of granted jumps; a new number asks for one. */
  jumpSeq?: number;
}

export interface LocomotionContext {
  ms: number;
  /** The caller's own clock. */
  nowMs: number;
  resting?: boolean;
  /** With the point below, water is looked for. */
  openWorld?: boolean;
  worldX?: number;
  worldY?: number;
  stamina?: number;
  operating?: boolean;
  carrying?: boolean;
  sitting?: boolean;
  /** Of the specialization and its load. */
  moveMultiplier?: number;
  /** Takes the place of the speed that gait and situation give. */
  baseSpeedWu?: number;
}

export interface LocomotionStepResult {
  state: LocomotionState;
  /** The unit vector of the new velocity, or none. */
  moveDir: Point;
  speedWu: number;
  pose: Pose;
  jumped: boolean;
  /** The caller charges stamina for it. */
  sprintActive: boolean;
  landedDropM: number;
  waterDepthM: number;
}

interface SpeedSituation {
  gait: Gait;
  stance: Stance;
  swimMode: SwimMode;
  moveMultiplier?: number;
  operating?: boolean;
  carrying?: boolean;
}

/**
 * A longer gap counts as this much: after a stall of 2 s, gravity and steering still advance by
 * 0.1 s.
 */
const LONGEST_STEP_MS = 100;
const SWIM_DEPTH_M = 1.15;
const WADE_DEPTH_M = 0.2;
/** How much of a current carries a swimmer away. */
const DRIFT_SHARE = 0.45;
const LEAST_JUMP_HEIGHT_M = 0.02;

/** The ground speed in world units per second. */
export function locomotionSpeed(situation: SpeedSituation): number {
  const { gait, stance, swimMode, moveMultiplier = 1, operating, carrying } = situation;
  const speeds = getLocomotionSpeeds();
  // A multiplier under 0.4 counts as 0.4, so jogging at 220 on dry ground does not drop below 88.
  const multiplier = Math.max(0.4, moveMultiplier);
  // Operating goes before carrying, and both pass over gait, stance and water: with the default
  // speeds a carrier who sprints still gets 160.
  if (operating) return speeds.channel * multiplier;
  if (carrying) return speeds.carry * multiplier;
  let speed = gait === "sprint" ? speeds.sprint : gait === "walk" ? speeds.walk : speeds.jog;
  // Crouching is a cap and not a speed of its own, so a walk tuned below it stays as slow as it
  // is.
  if (stance === "crouch") speed = Math.min(speed, speeds.crouch);
  if (isSwimming(swimMode)) {
    // With the default speeds a sprinting swimmer would get 380 * 0.62 = 235.6 and is held at 190,
    // while a jogging one gets 136.4, just under the cap of 140.8.
    const cap = gait === "sprint" ? Math.max(190, speeds.sprint * 0.5) : Math.max(140, speeds.jog * 0.64);
    speed = Math.min(speed * 0.62, cap);
  } else if (swimMode === "wade") speed *= 0.78;
  return speed * multiplier;
}

/** Advances somebody by one step: speed, direction, height and pose. Where they get to is the caller's affair. */
export function stepLocomotion(
  state: LocomotionState,
  input: LocomotionInput,
  context: LocomotionContext,
): LocomotionStepResult {
  // Rest ignores the input altogether, so a new jump number sent meanwhile is not used up and
  // still counts on the first step after it.
  if (context.resting) return lieDown(state);
  const tuning = getLocomotionTuning();
  const ms = Math.min(LONGEST_STEP_MS, Math.max(0, context.ms));
  const dt = ms / 1000;
  const wish = readDirection(input.direction);
  // The water is judged by the height at the end of the last step, before this step's jump.
  const water = probeWater(state, context, wish.moving);
  const swimming = isSwimming(water.swimMode);

  const stamina = context.stamina ?? 100;
  // Sprinting may go on down to 0 stamina, but once it has run out it stays barred until the
  // minimum is back. With a minimum of 12, somebody at 5 keeps sprinting if never exhausted and
  // jogs if they were.
  const sprintExhausted = stamina <= 0 || (state.sprintExhausted && stamina < tuning.sprintMinStartStamina);
  const wishedGait = input.gait ?? state.gait;
  // The lowered gait goes into the next state, so a sprint has to be asked for again after
  // exhaustion.
  const gait = wishedGait === "sprint" && sprintExhausted ? "jog" : wishedGait;
  const upright = gait === "sprint" || context.operating || swimming;
  const leap = takeOff(state, input.jumpSeq, !context.operating, water.swimMode !== "dry", ms);
  const stance: Stance = upright || leap.jumped ? "stand" : (input.stance ?? state.stance);
  const emote = emoteOf(state, input, context, wish.moving, leap.jumped);

  // A given base speed is used as it stands; the multiplier and the factors for crouching and
  // water do not touch it.
  const groundSpeed =
    context.baseSpeedWu ??
    locomotionSpeed({
      gait,
      stance,
      swimMode: water.swimMode,
      moveMultiplier: context.moveMultiplier,
      operating: context.operating,
      carrying: context.carrying,
    });
  const target = { x: wish.x * groundSpeed * wish.throttle, y: wish.y * groundSpeed * wish.throttle };
  // On the ground the wish takes effect at once. The step of a jump already counts as air, so it
  // starts from the velocity of the step before.
  const velocity = leap.grounded
    ? { x: target.x + water.driftX, y: target.y + water.driftY }
    : steerInAir(state, target, wish.moving, tuning.airAccelMps2, dt);

  // This works on the leap and not on the old state, so that a jump rises within the very step
  // that grants it.
  const vertical = integrateVerticalMotion(leap, dt, context.nowMs, tuning);
  const speedWu = Math.sqrt(velocity.x * velocity.x + velocity.y * velocity.y);
  const next: LocomotionState = {
    ...vertical,
    gait,
    stance,
    vxWu: velocity.x,
    vyWu: velocity.y,
    lastJumpSeq: leap.lastJumpSeq,
    coyoteMs: leap.coyoteMs,
    emote,
    swimMode: water.swimMode,
    sprintExhausted,
  };
  // Sprinting is judged by the wish to move, since a drifting swimmer has a speed and a direction
  // without asking for either.
  return {
    state: next,
    moveDir: speedWu > 0.001 ? { x: velocity.x / speedWu, y: velocity.y / speedWu } : { x: 0, y: 0 },
    speedWu,
    pose: poseOf(next, context.nowMs, context.operating),
    jumped: leap.jumped,
    sprintActive: gait === "sprint" && wish.moving && !swimming && !context.operating && !context.carrying,
    landedDropM: vertical.landedDropM,
    waterDepthM: water.depthM,
  };
}

interface Leap extends Height, Pick<LocomotionState, "lastJumpSeq" | "coyoteMs"> {
  jumped: boolean;
}

/** Jumps if that is asked for anew, and there is ground or water to push off from. */
function takeOff(
  state: LocomotionState,
  jumpSeq: number | undefined,
  isFree: boolean,
  inWater: boolean,
  ms: number,
): Leap {
  const { zM, vzMps, grounded, landRollUntilMs, lastJumpSeq } = state;
  const { coyoteTimeMs, jumpVelocityMps } = getLocomotionTuning();
  // Off the ground the step's time is taken away before the jump is judged: with 100 ms of grace
  // and steps of 50 ms, the first step still allows a jump and the second does not.
  const coyoteMs = grounded ? coyoteTimeMs : Math.max(0, state.coyoteMs - ms);
  const fallPeakM = grounded ? zM : Math.max(state.fallPeakM, zM);
  const leap = { zM, vzMps, grounded, fallPeakM, landRollUntilMs, lastJumpSeq, coyoteMs, jumped: false };
  // A number sent again gives no second jump, and the negated comparison turns NaN away as well.
  if (jumpSeq === undefined || !(jumpSeq > lastJumpSeq)) return leap;
  // The number is used up before the checks below, so a jump asked for in mid-air or while
  // operating is dropped and not made up for on landing.
  leap.lastJumpSeq = jumpSeq;
  const hasFooting = grounded || coyoteMs > 0;
  if (!isFree || !(hasFooting || inWater)) return leap;
  leap.jumped = true;
  leap.grounded = false;
  // Left over, the grace time would let the next number jump again in mid-air.
  leap.coyoteMs = 0;
  leap.vzMps = hasFooting ? jumpVelocityMps : jumpVelocityMps * 0.82;
  leap.zM = Math.max(zM, LEAST_JUMP_HEIGHT_M);
  return leap;
}

/**
 * A jump ends every emote, and sitting holds even against movement. Otherwise the last emote goes
 * on until movement or another emote replaces it.
 */
function emoteOf(
  state: LocomotionState,
  input: LocomotionInput,
  { sitting }: LocomotionContext,
  isMoving: boolean,
  jumped: boolean,
): Emote {
  if (jumped) return "none";
  if (sitting) return "sit";
  return isMoving ? "none" : (input.emote ?? state.emote);
}

/** The pose that a state shows. */
export function poseOf(state: LocomotionState, nowMs: number, operating = false): Pose {
  // The order is the precedence: a landing roll hides all else, and water hides operating and
  // sitting.
  if (nowMs < state.landRollUntilMs) return "land_roll";
  if (!state.grounded && state.zM > 0.08) return "airborne";
  if (state.swimMode === "swim") return "swim";
  if (state.swimMode === "float_tread") return "tread";
  if (state.swimMode === "wade") return "wade";
  if (operating) return "operate";
  return state.emote === "sit" ? "sit" : "idle";
}

/**
 * Gait, jump number, water mode and exhaustion carry over. The old fall peak does too, but takeOff
 * replaces it with the current height on the next grounded step.
 */
function lieDown(state: LocomotionState): LocomotionStepResult {
  return {
    state: {
      ...state,
      zM: 0,
      vzMps: 0,
      grounded: true,
      vxWu: 0,
      vyWu: 0,
      stance: "stand",
      emote: "none",
      coyoteMs: 0,
      landedDropM: 0,
    },
    moveDir: { x: 0, y: 0 },
    speedWu: 0,
    pose: "lie",
    jumped: false,
    sprintActive: false,
    landedDropM: 0,
    waterDepthM: 0,
  };
}

function isSwimming(mode: SwimMode): boolean {
  return mode === "swim" || mode === "float_tread";
}

/**
 * Splits the wish into a unit vector and a throttle: (3, 4) gives (0.6, 0.8) at full throttle,
 * (0.3, 0.4) the same direction at half. A coordinate that is not finite counts as 0.
 */
function readDirection(direction: Readonly<Point>) {
  const x = Number.isFinite(direction.x) ? direction.x : 0;
  const y = Number.isFinite(direction.y) ? direction.y : 0;
  const length = Math.sqrt(x * x + y * y);
  if (length <= 0.0001) return { x: 0, y: 0, throttle: 0, moving: false };
  return { x: x / length, y: y / length, throttle: Math.min(1, length), moving: true };
}

interface WaterAround {
  swimMode: SwimMode;
  depthM: number;
  /** In world units per second. */
  driftX: number;
  driftY: number;
}

/**
 * This one object is handed out again and again, so nobody may write to it; wading copies it.
 */
const DRY: WaterAround = { swimMode: "dry", depthM: 0, driftX: 0, driftY: 0 };

function probeWater(state: LocomotionState, context: LocomotionContext, moving: boolean): WaterAround {
  const { openWorld, worldX, worldY } = context;
  if (!openWorld || worldX === undefined || worldY === undefined) return DRY;
  const terrain = sampleTerrain(worldX, worldY);
  const water = sampleWater(worldX, worldY, 0, terrain.coastDist);
  // Ground that stands clear of the water above its bed is dry: nobody swims on a hill.
  if (!water.isWet || terrain.heightM > water.surfaceHeightM + 0.65) return DRY;
  const depthM = Math.max(0, water.depthM);
  // Higher than 15 cm above deep water one counts as dry, so no push-off from the water is granted
  // there.
  if (depthM >= SWIM_DEPTH_M && state.zM <= 0.15) {
    return {
      swimMode: moving ? "swim" : "float_tread",
      depthM,
      driftX: water.velocityMps.x * UNITS_PER_METRE * DRIFT_SHARE,
      driftY: water.velocityMps.z * UNITS_PER_METRE * DRIFT_SHARE,
    };
  }
  const wades = depthM >= WADE_DEPTH_M && state.zM <= 0.1;
  return { ...DRY, swimMode: wades ? "wade" : "dry", depthM };
}

/** In the air the run-up carries on; steering only bends it. */
function steerInAir(
  state: LocomotionState,
  target: Readonly<Point>,
  moving: boolean,
  accelerationMps2: number,
  dt: number,
): Point {
  if (!moving) {
    // The exponential makes the loss independent of the step length: two steps of 50 ms keep as
    // much as one of 100 ms, about 58 percent after a second.
    const kept = Math.exp(-0.55 * dt);
    return { x: state.vxWu * kept, y: state.vyWu * kept };
  }
  const dx = target.x - state.vxWu;
  const dy = target.y - state.vyWu;
  const distance = Math.sqrt(dx * dx + dy * dy);
  const reach = accelerationMps2 * UNITS_PER_METRE * dt;
  // This also catches a distance of 0, which would otherwise be divided by below.
  if (distance <= reach) return { x: target.x, y: target.y };
  return { x: state.vxWu + (dx / distance) * reach, y: state.vyWu + (dy / distance) * reach };
}
