import { expect, test, vi } from "vitest";
import { followServer, serverClock } from "./serverClock";

test.each([
  ["right, whatever a busy page adds", 1_000, 0],
  ["40 minutes ahead", 40 * 60_000, 40 * 60_000],
  ["two days behind", -48 * 3_600_000, -48 * 3_600_000],
])("a device's clock may be %s", (_, aheadMs, corrected) => {
  vi.useFakeTimers({ toFake: ["Date"] });
  followServer(Date.now() - aheadMs);
  expect(Date.now() - serverClock()).toBe(corrected);
  vi.useRealTimers();
});
