import { SPECIALIZATION_DEFINITIONS } from "@brindova/content/specializations";
import type { Point } from "@brindova/content/world-geography/units";
import { vigorSpeedAt } from "@brindova/rules/inventory/index";
import { locomotionSpeed } from "@brindova/rules/locomotion/step";
import type { PracticeScene } from "./PracticeScene";
import type { PracticeState } from "./state";

/** A finger walks when it is held this long, this far from the middle of the view. */
const HOLD_MS = 160;
export const HOLD_PX = 14;
const ARRIVED = 4;
const STUCK_MS = 500;
const STILL = 0.3;

const NOWHERE: Readonly<Point> = Object.freeze({ x: 0, y: 0 });

/** Which way the player wants to go in the world, with length 1 at most. */
export function steer(scene: PracticeScene, delta: number): Point {
  const { state, heldKeys, engine } = scene;
  const held = (...codes: string[]) => (codes.some((code) => heldKeys.has(code)) ? 1 : 0);
  const touch = heldTouch(scene, delta);
  if (held("KeyS", "ArrowDown") || scene.holdWalk?.active) stopAutoRun(state);
  const runsForward = state.autoRunActive || scene.gestures.isDualMouseForward;

  const { direction } = state.control;
  const x = direction.x + held("KeyD", "ArrowRight") - held("KeyA", "ArrowLeft");
  const y = direction.y + held("KeyS", "ArrowDown") - held("KeyW", "ArrowUp");
  const isKeyed = x !== 0 || y !== 0;
  const wish = isKeyed ? { x: Math.sign(x), y: Math.sign(y) } : touch;
  const onScreen = { x: wish.x, y: wish.y === 0 && runsForward ? -1 : wish.y };

  const isFlicked = state.autoRunActive && state.autoRunWorldDir && !isKeyed && touch === NOWHERE;
  const inWorld = engine.followCamera.movement(onScreen, touch !== NOWHERE && !runsForward, runsForward);
  const direct = isFlicked && state.autoRunWorldDir ? state.autoRunWorldDir : inWorld;
  if (direct.x === 0 && direct.y === 0) return alongPath(state, delta);
  stopWalking(state);
  return direct;
}

/** Runs on by itself: in a direction of the world at a sprint, or without one where the camera looks. */
export function startPointerAutoRun(scene: PracticeScene, direction: Point | null): void {
  const { state } = scene;
  scene.lastTap = null;
  stopWalking(state);
  state.objectPose = null;
  state.walkModeActive = false;
  state.crouchActive = false;
  state.activeEmote = "none";
  state.autoRunWorldDir = direction;
  state.autoRunActive = true;
  state.autoSprintActive = direction !== null;
}

export function stopAutoRun(state: PracticeState): void {
  state.autoRunActive = false;
  state.autoSprintActive = false;
  state.autoRunWorldDir = null;
}

export function stopWalking(state: PracticeState): void {
  state.walkPath = [];
  state.pendingInteractTarget = null;
}

/** Sets out along a path, by itself until the player steers. */
export function walkAlong(
  state: PracticeState,
  path: readonly Point[],
  target: PracticeState["pendingInteractTarget"] = null,
): void {
  state.walkPath = [...path];
  state.walkLastPos = { x: state.position.x, y: state.position.y };
  state.walkStuckMs = 0;
  state.pendingInteractTarget = target;
}

/** From the middle of the view to the finger. */
function heldTouch(scene: PracticeScene, delta: number): Readonly<Point> {
  const { holdWalk, gestures, engine, scale } = scene;
  if (!holdWalk || scene.state.control.preview) return NOWHERE;
  if (gestures.isPinching && !(engine.followCamera.firstPerson && holdWalk.active)) return NOWHERE;
  const x = holdWalk.x - scale.width / 2;
  const y = holdWalk.y - scale.height / 2;
  const offset = Math.hypot(x, y);
  holdWalk.holdMs += Math.min(delta, 50);
  if (offset <= HOLD_PX) return NOWHERE;
  if (holdWalk.holdMs >= HOLD_MS) holdWalk.active = true;
  return holdWalk.active ? { x: x / offset, y: y / offset } : NOWHERE;
}

function alongPath(state: PracticeState, delta: number): Point {
  const { position, walkLastPos } = state;
  const away = ({ x, y }: Point) => Math.hypot(x - position.x, y - position.y);
  while (state.walkPath.length > 0 && away(state.walkPath[0]) <= ARRIVED) state.walkPath.shift();
  const next = state.walkPath[0];
  if (!next) return NOWHERE;
  if (away(walkLastPos) > STILL) {
    state.walkLastPos = { x: position.x, y: position.y };
    state.walkStuckMs = 0;
  } else {
    state.walkStuckMs += delta;
    if (state.walkStuckMs > STUCK_MS) state.walkPath = [];
  }
  const distance = away(next);
  // On slow frames a whole step would lead past the point, and back, and past it again.
  const stepLength = (groundSpeed(state) * Math.max(1, delta)) / 1000;
  const throttle = Math.min(1, distance / stepLength) / distance;
  return { x: (next.x - position.x) * throttle, y: (next.y - position.y) * throttle };
}

/** In world units per second. */
function groundSpeed(state: PracticeState): number {
  const { gait, stance, swimMode } = state.loco;
  return locomotionSpeed({ gait, stance, swimMode, moveMultiplier: moveMultiplier(state) });
}

export function moveMultiplier({ control, bag }: PracticeState, wallMs = Date.now()): number {
  return SPECIALIZATION_DEFINITIONS[control.specialization].moveMultiplier * vigorSpeedAt(bag, wallMs);
}
