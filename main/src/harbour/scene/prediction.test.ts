import { randomSpawnPoint } from "@brindova/content/shorelines";
import type { Point } from "@brindova/content/world-geography/units";
import { plainSnapshot } from "@brindova/protocol/testing/snapshots";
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
import { FarServer, scatter } from "./testing/farServer";

const FRAME_MS = 1000 / 60;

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
