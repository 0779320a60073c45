import type { Point } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import type { PlayerEntity, Snapshot } from "@brindova/protocol/messages";
import { readHouseLayout } from "@brindova/rules/house/read";
import {
  type MovementScene,
  type PlayerStep,
  type PredictedPlayer,
  type StepSituation,
  stepPlayer,
} from "@brindova/rules/locomotion/context-step";
import { chargeStep } from "@brindova/rules/locomotion/exertion";
import type { WorldObjectGuards } from "@brindova/rules/locomotion/outdoors";
import { createLocomotionState, type LocomotionState } from "@brindova/rules/locomotion/state";
import { DEFAULT_LOCOMOTION_SPEEDS, getLocomotionTuning } from "@brindova/rules/locomotion/tuning";
import type { InputMeta } from "../../scene/sceneModel";
import { heldPoint, offsetBetween, ownCrew, worldPoint } from "./place";

/**
 * The player walks at once, and the server decides: each input is applied here as it is sent, and again on top of every
 * snapshot that does not know it yet. Both sides run the same step.
 */

/** A step of movement, in milliseconds: one input each. */
export const STEP_MS = 50;
const LONGEST_FRAME_MS = 100;
/** As many as a standstill of three seconds holds back. */
const MOST_PENDING = 64;
/** What the prediction is further off than this is shown at once. */
const SNAP_DISTANCE = 48;

export const SCENE_PREDICTION = Object.freeze({
  flotillaSpeed: DEFAULT_LOCOMOTION_SPEEDS.flotilla,
  /** In which an error stops to show. */
  correctionMs: 100,
});

export interface Prediction {
  predicted: PredictedPlayer;
  /** Sent and not acknowledged, the oldest first. */
  pending: PendingInput[];
  /** What is shown of the way from the last error to where the player is. */
  correction: Point;
  /** Milliseconds that wait for the next step. */
  accumulator: number;
  /** The clock of the steps. */
  simClockMs: number;
  predictedStamina: number | undefined;
  /** Spent by sprinting and not yet charged. */
  sprintStaminaFrac: number;
  /** What the last step moved, for the frames between two steps. */
  lastMove: Readonly<Point>;
  lastRiseM: number;
}

export interface PendingInput {
  seq: number;
  direction: Readonly<Point>;
  ms: number;
  meta: InputMeta;
  atMs: number;
  /** From before the step: a replay starts here, so that it jumps where the step jumped. */
  before: Effort;
}

interface Effort {
  loco: LocomotionState;
  sprintStaminaFrac: number;
}

export function createPrediction(nowMs: number): Prediction {
  return {
    predicted: { avatar: { x: 144, y: 144 }, crew: { x: 0, y: 0 }, loco: createLocomotionState() },
    pending: [],
    correction: { x: 0, y: 0 },
    accumulator: 0,
    simClockMs: nowMs,
    predictedStamina: undefined,
    sprintStaminaFrac: 0,
    lastMove: { x: 0, y: 0 },
    lastRiseM: 0,
  };
}

/** One step of movement, wherever the player is. */
export function simulate(
  predicted: PredictedPlayer,
  direction: Readonly<Point>,
  ms: number,
  game: GameState,
  meta: InputMeta,
  situation: StepSituation,
): PlayerStep {
  return stepPlayer(predicted, direction, ms, movementScene(game), meta, situation);
}

const scenes = new WeakMap<GameState, MovementScene>();

/** A state as the rules of movement read it. */
function movementScene(game: GameState): MovementScene {
  const known = scenes.get(game);
  if (known) return known;
  const scene = { ...game, verticalHome: readHouseLayout(game.verticalHome) };
  scenes.set(game, scene);
  return scene;
}

/**
 * Whoever is out of breath does not ask for a sprint until the page knows that there is breath for it: the server knows
 * earlier, and would run ahead of what is shown.
 */
export function canSprint({ predicted, predictedStamina = 100 }: Prediction): boolean {
  return !predicted.loco.sprintExhausted || predictedStamina >= getLocomotionTuning().sprintMinStartStamina;
}

/** A direction as it travels, in hundredths: the server walks that way and no other. */
function sentDirection({ x, y }: Readonly<Point>): Point {
  const hundredths = (value: number) =>
    Number.isFinite(value) ? Math.max(-100, Math.min(100, Math.round(value * 100))) / 100 : 0;
  return { x: hundredths(x), y: hundredths(y) };
}

/** How many steps the coming frame brings. A slow page takes them all the same way. */
export function stepsDue({ accumulator }: Prediction, frameMs: number): number {
  return Math.floor((accumulator + Math.min(frameMs, LONGEST_FRAME_MS)) / STEP_MS);
}

/** Sends and predicts the steps that a frame brings. `send` answers 0 when nothing went out: then nobody moves. */
export function runSteps(
  prediction: Prediction,
  frameMs: number,
  wish: { direction: Readonly<Point>; meta: InputMeta; game: GameState; guards?: WorldObjectGuards },
  send: (direction: Readonly<Point>, meta: InputMeta) => number,
): void {
  const { meta, game, guards } = wish;
  const direction = sentDirection(wish.direction);
  prediction.accumulator += Math.min(frameMs, LONGEST_FRAME_MS);
  while (prediction.accumulator >= STEP_MS) {
    prediction.accumulator -= STEP_MS;
    prediction.simClockMs += STEP_MS;
    prediction.lastMove = { x: 0, y: 0 };
    prediction.lastRiseM = 0;
    const seq = send(direction, meta);
    if (!seq) continue;
    const { predicted, sprintStaminaFrac, simClockMs: atMs } = prediction;
    const before = { loco: predicted.loco, sprintStaminaFrac };
    const input: PendingInput = { seq, direction, ms: STEP_MS, meta, atMs, before };
    apply(prediction, input, game, guards);
    prediction.pending.push(input);
    if (prediction.pending.length > MOST_PENDING) prediction.pending.shift();
    prediction.lastMove = offsetBetween(game, prediction.predicted.avatar, predicted.avatar);
    prediction.lastRiseM = prediction.predicted.loco.zM - predicted.loco.zM;
  }
}

/** Lays what the server knows under what it does not know yet. `isNewPlace` is for a player who was put elsewhere. */
export function reconcile(
  prediction: Prediction,
  snapshot: Snapshot,
  own: PlayerEntity,
  { isNewPlace, jumpSeq, guards }: { isNewPlace: boolean; jumpSeq: number; guards?: WorldObjectGuards },
): void {
  const { game, acknowledged_input_seq } = snapshot;
  const shown = worldPoint(prediction.predicted, game);
  prediction.pending = isNewPlace ? [] : prediction.pending.filter(({ seq }) => seq > acknowledged_input_seq);

  const { before } = prediction.pending[0] ?? {
    before: { loco: prediction.predicted.loco, sprintStaminaFrac: prediction.sprintStaminaFrac },
  };
  const crew = pointOf(ownCrew(game) ?? prediction.predicted.crew);
  // The jumps so far are over: nobody hops on arrival.
  const loco = isNewPlace
    ? { ...createLocomotionState(), lastJumpSeq: jumpSeq }
    : withServerHeight(before.loco, own);
  prediction.predicted = { avatar: heldPoint(own, crew, game), crew, loco };
  prediction.predictedStamina = game.you.characterStats?.stamina;
  prediction.sprintStaminaFrac = isNewPlace ? 0 : before.sprintStaminaFrac;
  for (const input of prediction.pending) {
    const { sprintStaminaFrac, predicted } = prediction;
    input.before = { loco: predicted.loco, sprintStaminaFrac };
    apply(prediction, input, game, guards);
  }

  const error = offsetBetween(game, shown, worldPoint(prediction.predicted, game));
  const isSnap = isNewPlace || Math.hypot(error.x, error.y) > SNAP_DISTANCE;
  const { correction } = prediction;
  prediction.correction = isSnap ? { x: 0, y: 0 } : { x: correction.x + error.x, y: correction.y + error.y };
  if (isSnap) {
    prediction.lastMove = { x: 0, y: 0 };
    prediction.lastRiseM = 0;
  }
}

/** Where the player is seen: between the last two steps, and a little off for as long as an error fades. */
export function shownPoint(prediction: Prediction, game: GameState): Point {
  const { predicted, correction, lastMove } = prediction;
  const { x, y } = worldPoint(predicted, game);
  const left = leftOfStep(prediction);
  return { x: x + correction.x - lastMove.x * left, y: y + correction.y - lastMove.y * left };
}

export function shownHeightM(prediction: Prediction): number {
  return Math.max(0, prediction.predicted.loco.zM - prediction.lastRiseM * leftOfStep(prediction));
}

export function fadeCorrection(prediction: Prediction, frameMs: number): void {
  const { x, y } = prediction.correction;
  const left = Math.max(0, 1 - frameMs / SCENE_PREDICTION.correctionMs);
  prediction.correction = { x: x * left, y: y * left };
}

function leftOfStep({ accumulator }: Prediction): number {
  return 1 - Math.min(1, accumulator / STEP_MS);
}

/** Moves the player by an input and charges them for it. */
function apply(
  prediction: Prediction,
  { direction, ms, meta, atMs }: PendingInput,
  game: GameState,
  guards?: WorldObjectGuards,
): void {
  const stamina = prediction.predictedStamina;
  const situation = { nowMs: atMs, stamina, guards };
  const { player, locomotion } = simulate(prediction.predicted, direction, ms, game, meta, situation);
  prediction.predicted = player;
  if (stamina === undefined || !game.you.openWorld) return;

  const { sprintStaminaFrac } = prediction;
  const after = chargeStep({ stamina, sprintStaminaFrac }, player.loco, locomotion, ms);
  prediction.sprintStaminaFrac = after.sprintStaminaFrac;
  prediction.predictedStamina = after.stamina;
  prediction.predicted = { ...player, loco: after.loco };
}

/** The height as the server has it. Speed over ground, the jumps so far and the rest are the page's own. */
function withServerHeight(loco: LocomotionState, own: PlayerEntity): LocomotionState {
  const { z: zM = loco.zM, vz: vzMps = loco.vzMps, gait = loco.gait, stance = loco.stance } = own;
  const isOnGround = zM <= 0.02 && Math.abs(vzMps) <= 0.05;
  return { ...loco, zM, vzMps, grounded: isOnGround, gait, stance, emote: own.emote ?? "none" };
}

function pointOf({ x, y }: Readonly<Point>): Point {
  return { x, y };
}
