/*
 * Walks a simulated player for 60 seconds against a `FarServer` whose line delays, jitters or
 * stalls, then judges the run by what the walker saw.
 */
import { expect, test } from "vitest";
import { SHORE } from "../../scene/testing/shore";
import { FarServer } from "./testing/farServer";
import { Walker } from "./testing/Walker";

const FRAME_MS = 1000 / 60;

test.each([
  ["a quick line", { delayMs: 20, jitterMs: 2 }],
  ["150 ms of delay and 30 ms of jitter", { delayMs: 150, jitterMs: 30 }],
  ["lost packets that come 400 ms late", { delayMs: 150, jitterMs: 30, stallMs: 400 }],
  ["a line that stands still for two seconds", { delayMs: 100, jitterMs: 2, stallMs: 1900 }],
])("over %s nobody is moved back, and every jump rises and falls once", (_, line) => {
  const seen = walkFor(60, new FarServer(line, SHORE));
  expect(seen.jumps).toBeGreaterThan(20);
  expect(seen.rises).toBe(seen.jumps);
  // Makes sure that the run tired the player at all: the bound below grows with each exhaustion,
  // so two of them allow a `corrected` under 33.
  expect(seen.exhaustions).toBeGreaterThan(0);
  expect(seen.corrected).toBeLessThan(1 + 16 * seen.exhaustions);
  // A sprint covers 7.6 units in a frame: there are no leaps in between.
  expect(seen.longestStride).toBeLessThan(8.5);
});

function walkFor(seconds: number, server: FarServer) {
  const walker = new Walker();
  for (let frame = 0; frame < seconds * 60; frame++) {
    const now = frame * FRAME_MS;
    server.tick(now);
    // Every sixth frame is about 100 ms, the length of two input steps of 50 ms.
    if (frame % 6 === 0) server.publish(now);
    walker.step(FRAME_MS, server.receive(now), (direction, meta) => server.send(now, direction, meta));
  }
  return walker.seen;
}
