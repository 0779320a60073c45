/*
 * Plays ten seconds of ticks against a snapshot flow and counts what pages get that answer at
 * different speeds.
 */
import { expect, test } from "vitest";
import { SnapshotFlow } from "./snapshotFlow";

/** How many of ten seconds' snapshots reach a page that answers after `delay` ticks. */
function sentTo(delay: number): number {
  const flow = new SnapshotFlow();
  const sent: number[] = [];
  for (let tick = 1; tick <= 100; tick++) {
    if (sent.includes(tick - delay)) flow.answered(tick - delay);
    if (!flow.isDue(tick * 100)) continue;
    flow.sent(tick, tick * 100);
    sent.push(tick);
  }
  return sent.length;
}

// Without answers, snapshots go out at ticks 1, 2, 42 and 82: two up to the limit, then one every
// four seconds.
test.each([
  ["at once", 1, 100, 100],
  ["over a long line", 2, 100, 100],
  ["after a second", 10, 15, 25],
  ["never", 1000, 3, 5],
])("who answers %s gets as many snapshots as that allows", (_, delay, least, most) => {
  expect(sentTo(delay)).toBeGreaterThanOrEqual(least);
  expect(sentTo(delay)).toBeLessThanOrEqual(most);
});
