import type { Point } from "@brindova/content/world-geography/units";
import { isWalkable } from "@brindova/rules/game/collision";
import { collisionIndexOf } from "@brindova/rules/game/open-world";
import { mazeGateState } from "@brindova/rules/labyrinth/run";
import { locomotionSpeed } from "@brindova/rules/locomotion/step";
import { walkingSpeed } from "@brindova/rules/play/skills";
import {
  explainRun,
  followPath,
  holdDirection,
  keyAxes,
  NOWHERE,
  screenDirection,
  setOut,
  startAutoRun,
  stopAutoRun,
  tireOfWalls,
} from "../../scene/steering";
import { planFarWalkPath } from "../../scene/tapWalk";
import { wayThroughTunnels } from "../../scene/tunnels";
import type { PracticeScene } from "./PracticeScene";
import { say } from "./pack";
import { type Goal, type PracticeState, playerPoint } from "./state";

export const HOLD = { holdMs: 160, frames: 1, longestFrameMs: 50 };
const PATH = { arrived: 4, still: 0.3, stuckMs: 500, longestFrameMs: 100 };

/** Which way the player wants to go in the world, with length 1 at most. */
export function steer(scene: PracticeScene, delta: number): Readonly<Point> {
  const { state, heldKeys, engine } = scene;
  const touch = heldTouch(scene, delta);
  if (heldKeys.has("KeyS") || heldKeys.has("ArrowDown") || scene.holdWalk?.active) stopAutoRun(state);
  tireOfWalls(state, playerPoint(state), delta);
  const runsForward = state.autoRunActive || scene.gestures.isDualMouseForward;
  const keys = keyAxes((code) => heldKeys.has(code), state.control.direction);
  const isKeyed = keys.x !== 0 || keys.y !== 0;
  const isFlicked = state.autoRunActive && state.autoRunWorldDir && !isKeyed && touch === NOWHERE;
  const wish = screenDirection(keys, touch, runsForward);
  const inWorld = engine.followCamera.movement(wish, touch !== NOWHERE && !runsForward, runsForward);
  const direct = isFlicked && state.autoRunWorldDir ? state.autoRunWorldDir : inWorld;
  if (direct.x === 0 && direct.y === 0) return alongPath(state, delta);
  state.steeredAt = performance.now();
  stopWalking(state);
  const { mazeState } = state;
  if (!mazeState) return direct;
  const { run, position } = mazeState;
  return wayThroughTunnels(run.layout, position, direct, mazeGateState(run));
}

/** Runs on by itself: in a direction of the world at a sprint, or without one where the camera looks. */
export function startPointerAutoRun(scene: PracticeScene, direction: Point | null): void {
  scene.lastTap = null;
  stopWalking(scene.state);
  scene.state.objectPose = null;
  startAutoRun(scene.state, direction);
  const word = explainRun(scene.state);
  if (word) say(scene.state, word, performance.now(), 3500);
}

export function stopWalking(state: PracticeState): void {
  state.walkPath = [];
  state.goal = null;
}

/** The way over land, if there is one. */
export function planWalk({ structures, position }: PracticeState, goal: Point): Point[] | undefined {
  const index = collisionIndexOf(structures);
  const canStand = (x: number, y: number) => isWalkable({ x, y }, structures, [], index);
  return planFarWalkPath(position, goal, { isWalkable: canStand })?.path;
}

/** Sets out along a path, by itself until the player steers. */
export function walkAlong(state: PracticeState, path: readonly Point[], goal: Goal | null = null): void {
  setOut(state, path, playerPoint(state));
  state.goal = goal;
}

/** From the middle of the view to the finger. */
function heldTouch(scene: PracticeScene, delta: number): Readonly<Point> {
  const { holdWalk, gestures, engine, scale } = scene;
  if (!holdWalk || scene.state.control.preview) return NOWHERE;
  // A mouse that went down before there was a view to turn turns it as soon as there is one.
  if (!gestures.canHoldWalk(holdWalk.id)) return NOWHERE;
  if (gestures.isPinching && !(engine.followCamera.firstPerson && holdWalk.active)) return NOWHERE;
  return holdDirection(holdWalk, scale, delta, HOLD);
}

function alongPath(state: PracticeState, delta: number): Readonly<Point> {
  const stepLength = (groundSpeed(state) * Math.max(1, delta)) / 1000;
  return followPath(state, playerPoint(state), delta, { ...PATH, stepLength }) ?? NOWHERE;
}

/** In world units per second. */
function groundSpeed(state: PracticeState): number {
  const { gait, stance, swimMode } = state.loco;
  return locomotionSpeed({ gait, stance, swimMode, moveMultiplier: moveMultiplier(state) });
}

export function moveMultiplier({ control, bag, knowledge }: PracticeState, wallMs = Date.now()): number {
  return walkingSpeed({ specialization: control.specialization, bag, knowledge }, wallMs);
}
