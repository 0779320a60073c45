import { randomSpawnPoint } from "@brindova/content/shorelines";
import type { Point } from "@brindova/content/world-geography/units";
import type { Snapshot } from "@brindova/protocol/messages";
import { plainSnapshot } from "@brindova/protocol/testing/snapshots";
import { type PredictedPlayer, stepPlayer } from "@brindova/rules/locomotion/context-step";
import { createLocomotionState } from "@brindova/rules/locomotion/state";
import { getLocomotionTuning } from "@brindova/rules/locomotion/tuning";
import { expect, test } from "vitest";
import {
  canSprint,
  createPrediction,
  fadeCorrection,
  reconcile,
  runSteps,
  shownHeightM,
  shownPoint,
} from "./prediction";
import type { InputMeta } from "./sceneModel";

const FRAME_MS = 1000 / 60;

/** Reproducible and good enough to scatter packets. */
function scatter(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state * 16_807) % 2_147_483_647;
    return state / 2_147_483_647;
  };
}

interface Sent {
  at: number;
  seq: number;
  direction: Point;
  meta: InputMeta;
}

interface Line {
  delayMs: number;
  jitterMs: number;
  stallMs?: number;
}

/** A game server that moves one player by the shared rules, at the end of a slow line. */
class FarServer {
  readonly #random = scatter(7);
  readonly #inbox: Sent[] = [];
  readonly #outbox: { at: number; snapshot: Snapshot }[] = [];
  #player: PredictedPlayer;
  #stamina = 100;
  #sprinted = 0;
  #restedMs = 0;
  #acknowledged = 0;
  #sequence = 0;

  readonly #line: Line;

  constructor(line: Line, spawn: Point) {
    this.#line = line;
    this.#player = { avatar: spawn, crew: { x: 0, y: 0 }, loco: createLocomotionState() };
  }

  /** Nothing overtakes anything on a socket; what was lost comes late, and everything after it. */
  #arrival(queue: readonly { at: number }[], now: number): number {
    const { delayMs, jitterMs, stallMs = 0 } = this.#line;
    const stall = this.#random() < 0.02 ? stallMs : 0;
    return Math.max(queue.at(-1)?.at ?? 0, now + delayMs / 2 + this.#random() * jitterMs + stall);
  }

  send(now: number, direction: Point, meta: InputMeta): number {
    this.#sequence++;
    const wire = { x: Math.round(direction.x * 100) / 100, y: Math.round(direction.y * 100) / 100 };
    this.#inbox.push({ at: this.#arrival(this.#inbox, now), seq: this.#sequence, direction: wire, meta });
    return this.#sequence;
  }

  tick(now: number): void {
    while (this.#inbox[0]?.at <= now) this.#apply(this.#inbox.shift() as Sent);
  }

  publish(now: number): void {
    const { avatar, loco } = this.#player;
    const snapshot = plainSnapshot();
    const { you } = snapshot.game;
    you.openWorld = true;
    you.characterStats = { stamina: this.#stamina } as typeof you.characterStats;
    snapshot.acknowledged_input_seq = this.#acknowledged;
    snapshot.snapshot_seq = Math.round(now);
    const { zM: z, vzMps: vz, gait, stance, emote } = loco;
    Object.assign(snapshot.entities[0], { ...avatar, z, vz, gait, stance, emote });
    this.#outbox.push({ at: this.#arrival(this.#outbox, now), snapshot });
  }

  /** The newest that has come. */
  receive(now: number): Snapshot | undefined {
    let newest: Snapshot | undefined;
    while (this.#outbox[0]?.at <= now) newest = this.#outbox.shift()?.snapshot;
    return newest;
  }

  #apply({ seq, direction, meta }: Sent): void {
    const { game } = plainSnapshot();
    game.you.openWorld = true;
    const scene = { ...game, verticalHome: undefined };
    const step = stepPlayer(this.#player, direction, 50, scene, meta, {
      nowMs: seq * 50,
      stamina: this.#stamina,
    });
    this.#player = step.player;
    this.#acknowledged = seq;
    const { jumpStaminaCost, sprintStaminaPerSec } = getLocomotionTuning();
    this.#sprinted = step.locomotion.sprintActive ? this.#sprinted + sprintStaminaPerSec * 0.05 : 0;
    const whole = Math.floor(this.#sprinted);
    this.#sprinted -= whole;
    this.#stamina = Math.max(0, this.#stamina - whole - (step.locomotion.jumped ? jumpStaminaCost : 0));
    this.#restedMs = step.locomotion.sprintActive || step.locomotion.jumped ? 0 : this.#restedMs + 50;
    if (this.#restedMs > 1200 && this.#restedMs % 1000 === 0)
      this.#stamina = Math.min(100, this.#stamina + 6);
  }
}

/** Walks to and fro with turns, sprints and jumps, and tells what a player would see of it. */
function walk(server: FarServer, seconds: number, spawn: Point) {
  const prediction = createPrediction(0);
  const seen = { corrected: 0, exhaustions: 0, jumps: 0, rises: 0, longestStride: 0, inAir: 0 };
  let snapshot = plainSnapshot();
  let jumpSeq = 0;
  let [height, isFalling] = [0, false];
  let last: Point | undefined;
  server.publish(0);
  for (let frame = 1, isPlaced = false; frame < seconds * 60; frame++) {
    const now = frame * FRAME_MS;
    server.tick(now);
    if (frame % 6 === 0) server.publish(now);
    const news = server.receive(now);
    if (news) {
      const before = prediction.correction;
      snapshot = news;
      reconcile(prediction, news, news.entities[0], { isNewPlace: !isPlaced, jumpSeq });
      const { correction } = prediction;
      if (isPlaced) seen.corrected += Math.hypot(correction.x - before.x, correction.y - before.y);
      isPlaced = true;
    }
    if (!isPlaced) continue;

    const { loco } = prediction.predicted;
    const wantsJump = frame % 170 === 0 || frame % 400 === 30;
    if (wantsJump && (loco.grounded || loco.swimMode !== "dry")) {
      jumpSeq++;
      seen.jumps++;
    }
    const angle = Math.floor(frame / 95) * 2.4;
    const isResting = frame % 1500 > 1200;
    const direction = isResting ? { x: 0, y: 0 } : { x: Math.cos(angle), y: Math.sin(angle) };
    const wantsSprint = frame % 1500 > 300 && frame % 1500 < 1100;
    const gait = wantsSprint && canSprint(prediction) ? "sprint" : "jog";
    const meta: InputMeta = { gait, stance: "stand", jumpSeq, emote: "none" };
    const wasExhausted = loco.sprintExhausted;
    runSteps(prediction, FRAME_MS, { direction, meta, game: snapshot.game }, (way, how) =>
      server.send(now, way, how),
    );
    if (!wasExhausted && prediction.predicted.loco.sprintExhausted) seen.exhaustions++;
    fadeCorrection(prediction, FRAME_MS);

    const heightNow = shownHeightM(prediction);
    if (heightNow > height + 0.001) {
      if (isFalling || height === 0) seen.rises++;
      isFalling = false;
    } else if (heightNow < height - 0.001) isFalling = true;
    if (heightNow === 0) isFalling = false;
    height = heightNow;
    const point = shownPoint(prediction, snapshot.game);
    if (last)
      seen.longestStride = Math.max(seen.longestStride, Math.hypot(point.x - last.x, point.y - last.y));
    last = point;
  }
  return { ...seen, prediction, distance: Math.hypot((last?.x ?? 0) - spawn.x, (last?.y ?? 0) - spawn.y) };
}

test.each([
  ["a quick line", { delayMs: 20, jitterMs: 2 }],
  ["150 ms of delay and 30 ms of jitter", { delayMs: 150, jitterMs: 30 }],
  ["lost packets that come 400 ms late", { delayMs: 150, jitterMs: 30, stallMs: 400 }],
])("over %s nobody is moved back, and every jump rises and falls once", (_, line) => {
  const spawn = randomSpawnPoint(scatter(3));
  const start = { x: spawn.x, y: spawn.y };
  const seen = walk(new FarServer(line, start), 60, start);
  expect(seen.jumps).toBeGreaterThan(20);
  expect(seen.rises).toBe(seen.jumps);
  expect(seen.exhaustions).toBeGreaterThan(0);
  expect(seen.corrected).toBeLessThan(1 + 16 * seen.exhaustions);
  // A sprint covers 7.6 units in a frame: there are no leaps in between.
  expect(seen.longestStride).toBeLessThan(8.5);
});
