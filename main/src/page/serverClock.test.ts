/*
 * Feeds readings to followServer under a frozen Date and checks the resulting offset, which
 * carries over from case to case.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { followServer, serverClock } from "./serverClock";

beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

test.each([
  ["right, whatever a busy page adds", [1000], 0],
  ["40 minutes ahead", [40 * 60_000], 40 * 60_000],
  ["two days behind", [-48 * 3_600_000], -48 * 3_600_000],
  ["right, when a line that stood still brings old news first", [0, 4000, 2000, 0], 0],
])("a device's clock may be %s", (_, seenAheadMs, corrected) => {
  // In the last case the offset goes 0, 4000, 2000, 0.
  for (const aheadMs of seenAheadMs) followServer(Date.now() - aheadMs);
  expect(Date.now() - serverClock()).toBe(corrected);
});
