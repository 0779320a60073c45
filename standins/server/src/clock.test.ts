import { afterEach, expect, test, vi } from "vitest";
import { keepClockRunning } from "./clock";

afterEach(() => void vi.useRealTimers());

test("time runs on when the clock is set back, and jumps ahead with it", () => {
  vi.useFakeTimers({ toFake: ["Date"], now: 10_000 });
  keepClockRunning();
  const times = [9000, 9500, 20_000].map((time) => {
    vi.setSystemTime(time);
    return Date.now();
  });
  expect(times).toEqual([10_000, 10_500, 21_000]);
});
