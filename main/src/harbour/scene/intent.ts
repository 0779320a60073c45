import { type Point, UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import type { Snapshot } from "@brindova/protocol/messages";
import { mazeOf } from "@brindova/rules/locomotion/context-step";
import { locomotionSpeed } from "@brindova/rules/locomotion/step";
import { t } from "../../i18n";
import { toldHere } from "../../i18n/told";
import {
  followPath,
  type HoldWalk,
  holdDirection,
  isHeldInVain,
  isLedByGoal,
  keyAxes,
  NOWHERE,
  screenDirection,
  stopAutoRun,
  tireOfWalls,
} from "../../scene/steering";
import { wayThroughTunnels } from "../../scene/tunnels";
import { slideAlongWalls, wayToCorner } from "../../scene/walls";
import { stepOutOfStone, stopBesideOthers } from "./elbowRoom";
import { sayAtGuide } from "./guide";
import { isOutdoors, isShownIn3D, isWrapping, offsetBetween, targetOf } from "./place";
import { STEP_MS, stepsDue } from "./prediction";
import type { SceneState } from "./state";
import { inReachOf } from "./targetUse";
import { localWalkable, NO_WAY, startWalkTo, stopWalking } from "./walking";

export const HOLD = { holdMs: 260, frames: 2, longestFrameMs: 100 };
/** How long the player may walk against a wall before they are led around it. */
const PATIENCE_MS = 400;
const PATH = { arrived: 5, still: 0.5, stuckMs: 1200, longestFrameMs: 100 };

/** Which way the player wants to go in this frame, in the world, with length 1 at most. */
export function readIntent(state: SceneState, snapshot: Snapshot, frameMs: number): Readonly<Point> {
  const { model, gestures, heldKeys, heldThroughPortal } = state;
  const { game } = snapshot;
  const { you } = game;
  const isHalted = model.paused || model.suspended;
  const isBound = Boolean(you.resting || you.skiff || you.interaction);

  const isHeld = (code: string) => heldKeys.has(code) && !heldThroughPortal.has(code);
  const touch = isHalted ? NOWHERE : readHold(state, snapshot, frameMs);
  const keys = keyAxes(isHeld, model.direction);
  const isKeyed = keys.x !== 0 || keys.y !== 0;
  if (!isKeyed) state.againstWallMs = 0;
  const runsForward = !isBound && (state.autoRunActive || gestures?.isDualMouseForward === true);
  const wish = isHalted || you.resting ? NOWHERE : screenDirection(keys, touch, runsForward);

  // Gathering ends when the player walks off, so it holds nobody. A way out of bed is kept until they are up.
  if (isBound && you.interaction?.power !== "SALVAGE") {
    if (!you.resting) state.walkPath = [];
    state.holdWalk = null;
  }
  if (isBound) state.objectPose = null;
  const turnsBack = isHeld("KeyS") || isHeld("ArrowDown") || state.holdWalk?.active;
  if (isBound || isHalted || turnsBack) stopAutoRun(state);
  tireOfWalls(state, state.predicted.avatar, frameMs);

  const inWorld = flicked(state, isKeyed) ?? followCamera(state, wish, isKeyed, runsForward);
  heedPredators(state, snapshot);
  if (isHalted) letGoOfWorld(state);
  if (inWorld.x === 0 && inWorld.y === 0) return you.resting ? NOWHERE : alongPath(state, snapshot, frameMs);
  state.steeredAt = performance.now();
  stopWalking(state);
  const { tunnelMaze } = game;
  if (tunnelMaze) {
    const opened = { openedSeam: tunnelMaze.seamOpened };
    return wayThroughTunnels(mazeOf(tunnelMaze), state.predicted.avatar, inWorld, opened);
  }
  return isKeyed ? pastWalls(state, game, inWorld, frameMs) : inWorld;
}

function readHold(state: SceneState, snapshot: Snapshot, frameMs: number): Readonly<Point> {
  const { holdWalk, gestures, engine, model, scale } = state;
  if (!holdWalk || model.preview) return NOWHERE;
  // A mouse button that was pressed before there was a view to turn will turn it once there is one.
  if (!gestures?.canHoldWalk(holdWalk.id)) return NOWHERE;
  if (gestures.isPinching && !(engine.followCamera.firstPerson && holdWalk.active)) return NOWHERE;
  const mayStart = !holdWalk.isOnThing && !gestures.holdingForContext(holdWalk.id);
  const way = holdDirection(holdWalk, scale, frameMs, HOLD, mayStart);
  return way !== NOWHERE && goesRound(state, snapshot, holdWalk, frameMs) ? NOWHERE : way;
}

/** Leads the player around a wall to the ground that they point at, or says that there is no way. */
function goesRound(state: SceneState, snapshot: Snapshot, hold: HoldWalk, frameMs: number): boolean {
  if (isLedByGoal(hold)) return true;
  const ms = Math.min(frameMs, HOLD.longestFrameMs);
  if (!isHeldInVain(hold, state.predicted.avatar, ms, PATIENCE_MS)) return false;
  const { left, top } = state.engine.canvas.parentElement?.getBoundingClientRect() ?? { left: 0, top: 0 };
  const pick = state.engine.pickByFinger(hold.x + left, hold.y + top);
  hold.hasLed = true;
  if (!isShownIn3D(snapshot.game)) return false;
  if (!pick || pick.isOutside) {
    state.model.hint?.(NO_WAY);
    return false;
  }
  hold.goal = { x: hold.x, y: hold.y };
  startWalkTo(state, { x: pick.wx, y: pick.wy }, snapshot);
  return true;
}

/** A flick runs on in its own direction, wherever the camera turns. */
function flicked({ autoRunActive, autoRunWorldDir, holdWalk }: SceneState, isKeyed: boolean) {
  return autoRunActive && autoRunWorldDir && !isKeyed && !holdWalk?.active ? autoRunWorldDir : undefined;
}

function followCamera({ engine }: SceneState, wish: Point, isKeyed: boolean, runsForward: boolean): Point {
  return engine.followCamera.movement(wish, !isKeyed && !runsForward, runsForward);
}

/**
 * Leads whoever walks against a wall through a door beside it, and after a while around the house. From the edge of an
 * island it leads to the bridge.
 */
function pastWalls(state: SceneState, game: GameState, direction: Point, frameMs: number): Readonly<Point> {
  const isWalkable = localWalkable(game, state.engine, { allowSwim: true });
  const { avatar } = state.predicted;
  // On the home islands a step is taken whole or not at all, so the player stops that far from the edge.
  const probe = isOutdoors(game) && !isWrapping(game) ? 1 + stepLength(state) : undefined;
  const way = slideAlongWalls(avatar, direction, isWalkable, probe);
  // Whoever has an opening right beside them needs no corner.
  const isShut = way === direction && isOutdoors(game);
  const round = isShut ? wayToCorner(avatar, direction, isWalkable, probe) : undefined;
  state.againstWallMs = round ? state.againstWallMs + Math.min(frameMs, HOLD.longestFrameMs) : 0;
  if (round && state.againstWallMs > PATIENCE_MS) return round;
  return state.engine.followCamera.active ? way : { x: Math.sign(way.x), y: Math.sign(way.y) };
}

/** In world units. */
function stepLength({ predicted }: SceneState): number {
  const { gait, stance, swimMode } = predicted.loco;
  return (locomotionSpeed({ gait, stance, swimMode }) * STEP_MS) / 1000;
}

function alongPath(state: SceneState, snapshot: Snapshot, frameMs: number): Readonly<Point> {
  if (state.walkPath.length === 0) stepOutOfStone(state, snapshot, frameMs);
  if (state.walkPath.length === 0) return NOWHERE;
  stopBesideOthers(state, snapshot);
  const way = followPath(state, state.predicted.avatar, frameMs, {
    ...PATH,
    stepLength: stepLength(state) * Math.max(1, stepsDue(state, frameMs)),
    offset: (a, b) => offsetBetween(snapshot.game, a, b),
  });
  if (way) return way;
  // Whoever has arrived uses what they came for, and so does whoever is stuck within reach of it. Others are told.
  if (state.walkStuckMs > PATH.stuckMs && !isWithinReach(state, snapshot)) {
    state.goal = null;
    state.model.hint?.(NO_WAY);
  }
  return NOWHERE;
}

function isWithinReach({ goal }: SceneState, snapshot: Snapshot): boolean {
  const target = targetOf(snapshot.game, goal?.pendingActivateId);
  return target !== undefined && !target.portal && inReachOf(snapshot, target);
}

/** Under a panel nobody holds anything. */
function letGoOfWorld(state: SceneState): void {
  state.keyboard.resetKeys();
  state.heldKeys.clear();
  state.gestures?.clear();
  state.holdWalk = null;
  stopWalking(state);
}

/** The renderer's predators lunge by themselves. Whoever is overwhelmed walks off. */
function heedPredators(state: SceneState, snapshot: Snapshot): void {
  const { model, engine, predicted } = state;
  if (model.preview) return;
  const event = engine.pollPredatorEvent();
  if (!event) return;
  const { seq, kind, footing: count } = event;
  const name = toldHere(event.name);
  const hasYielded = kind === "player_yield";
  const overwhelmed = "Overwhelmed by {{name}} — you yield in submission and retreat safely!";
  const lunged = "{{name}} lunged! ({{count}}/3 Footing) — Click to Repel or Sprint Away!";
  sayAtGuide(state, {
    id: `pred-ev:${seq}`,
    label: hasYielded
      ? `✦ ${t("creature.overwhelmed", { name }, overwhelmed)}`
      : `⚠ ${t("creature.lunged", { name, count }, lunged)}`,
    tiles: 0,
    near: true,
  });
  if (!hasYielded) return;
  const { avatar } = predicted;
  const x = Math.round(avatar.x + event.retreatDx * UNITS_PER_METRE);
  const y = Math.round(avatar.y + event.retreatDz * UNITS_PER_METRE);
  startWalkTo(state, { x, y }, snapshot);
}
