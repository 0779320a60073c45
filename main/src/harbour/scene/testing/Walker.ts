/*
 * Plays the part of the page in movement tests: each `step` takes in a snapshot if one came, runs
 * the prediction, fades its correction and measures what would be shown. The input depends only on
 * the frame count and the predicted state, so a run can be repeated. Nothing moves until a
 * snapshot with the player's own entity has arrived. The totals gather in `seen`.
 */
import type { Point } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import type { Snapshot } from "@brindova/protocol/messages";
import type { WorldObjectGuards } from "@brindova/rules/locomotion/outdoors";
import type { InputMeta } from "../../../scene/sceneModel";
import { ownEntity } from "../place";
import {
  canSprint,
  createPrediction,
  fadeCorrection,
  reconcile,
  runSteps,
  shownHeightM,
  shownPoint,
} from "../prediction";

/**
 * Answers with the number given to the input, as `FarServer.send` does.
 */
type Send = (direction: Readonly<Point>, meta: InputMeta) => number;

/** Walks to and fro with turns, sprints, jumps and rests, and notes what a player would see of it. */
export class Walker {
  readonly seen = { corrected: 0, exhaustions: 0, jumps: 0, rises: 0, longestStride: 0 };
  readonly #prediction = createPrediction(0);
  #snapshot: Snapshot | undefined;
  /** As if the page had been open for a while. */
  #jumpSeq = 3;
  #frame = 0;
  #heightM = 0;
  #isRising = false;
  #shown: Point | undefined;
  readonly #guardsIn: (game: GameState) => WorldObjectGuards | undefined;

  /** Nobody draws the world for it: what stands there it must be told. */
  constructor(guardsIn: (game: GameState) => WorldObjectGuards | undefined = () => undefined) {
    this.#guardsIn = guardsIn;
  }

  /** One display frame, with what has come from the server since the last. */
  step(frameMs: number, news: Snapshot | undefined, send: Send): void {
    if (news) this.#take(news);
    if (!this.#snapshot) return;
    this.#frame++;
    const { game } = this.#snapshot;
    // Read before the steps run, so that only the moment of exhaustion counts and not each frame
    // spent in it.
    const wasExhausted = this.#prediction.predicted.loco.sprintExhausted;
    runSteps(this.#prediction, frameMs, { ...this.#wish(), game, guards: this.#guardsIn(game) }, send);
    fadeCorrection(this.#prediction, frameMs);
    if (!wasExhausted && this.#prediction.predicted.loco.sprintExhausted) this.seen.exhaustions++;
    this.#look(shownPoint(this.#prediction, game), shownHeightM(this.#prediction));
  }

  #take(news: Snapshot): void {
    const own = ownEntity(news);
    if (!own) return;
    // This is a reference, so `reconcile` must replace the correction and not change it in place,
    // or the difference below would be zero.
    const before = this.#prediction.correction;
    const isNewPlace = !this.#snapshot;
    this.#snapshot = news;
    const guards = this.#guardsIn(news.game);
    reconcile(this.#prediction, news, own, { isNewPlace, jumpSeq: this.#jumpSeq, guards });
    const { x, y } = this.#prediction.correction;
    // The first snapshot only places the player, which is no correction.
    if (!isNewPlace) this.seen.corrected += Math.hypot(x - before.x, y - before.y);
  }

  #wish(): { direction: Point; meta: InputMeta } {
    const frame = this.#frame;
    const { grounded, swimMode } = this.#prediction.predicted.loco;
    // The first jumps are due at frames 30, 170, 340 and 430.
    const wantsJump = frame % 170 === 0 || frame % 400 === 30;
    if (wantsJump && (grounded || swimMode !== "dry")) {
      // A jump is told by a higher number, not by a flag, so the number stays as it is until the
      // next one.
      this.#jumpSeq++;
      this.seen.jumps++;
    }
    // Every 95 frames the heading turns by 2.4 radians, about 138 degrees.
    const angle = Math.floor(frame / 95) * 2.4;
    const isResting = frame % 1500 > 1200;
    // Of each 1500 frames, 301 to 1099 ask for a sprint and 1201 to 1499 are rest.
    const wantsSprint = frame % 1500 > 300 && frame % 1500 < 1100;
    const gait = wantsSprint && canSprint(this.#prediction) ? "sprint" : "jog";
    return {
      direction: isResting ? { x: 0, y: 0 } : { x: Math.cos(angle), y: Math.sin(angle) },
      meta: { gait, stance: "stand", jumpSeq: this.#jumpSeq, emote: "none" },
    };
  }

  #look(point: Point, heightM: number): void {
    const before = this.#shown ?? point;
    const stride = Math.hypot(point.x - before.x, point.y - before.y);
    this.seen.longestStride = Math.max(this.seen.longestStride, stride);
    this.#shown = point;
    const rise = heightM - this.#heightM;
    if (rise > 0.001 && !this.#isRising) this.seen.rises++;
    // A standstill in mid-air keeps the flag: heights 0, 0.2, 0.2, 0.3 are one rise, not two.
    // Ground level clears it.
    if (Math.abs(rise) > 0.001 || heightM === 0) this.#isRising = rise > 0;
    this.#heightM = heightM;
  }
}
