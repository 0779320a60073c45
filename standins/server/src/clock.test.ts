/*
 * Checks the replaced Date.now against a faked clock.
 */
import { afterEach, expect, test, vi } from "vitest";
import { keepClockRunning } from "./clock";

afterEach(() => void vi.useRealTimers());

test("time runs on when the clock is set back, and is right again with it", () => {
  vi.useFakeTimers({ toFake: ["Date", "performance"], now: 10_000 });
  keepClockRunning();
  // In the first round the clock shows 9500, but 10,000 plus 500 elapsed wins.
  const times = [9000, 10_500, 20_000].map((time) => {
    vi.setSystemTime(time);
    vi.advanceTimersByTime(500);
    return Date.now();
  });
  expect(times).toEqual([10_500, 11_000, 20_500]);
});
