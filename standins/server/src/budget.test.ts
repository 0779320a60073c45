/*
 * Checks that a budget runs dry and refills by elapsed time, with only Date faked.
 */
import { afterEach, expect, test, vi } from "vitest";
import { Budget } from "./budget";

afterEach(() => void vi.useRealTimers());

test("what was taken comes back with time, also after the clock was set back", () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  const budget = new Budget(2, 1);
  const take = () => budget.take();
  expect([take(), take(), take()]).toEqual([true, true, false]);
  // No time counts as passed here, so the later 1000 ms bring back exactly one.
  vi.setSystemTime(Date.now() - 3_600_000);
  expect([take(), take()]).toEqual([false, false]);
  vi.setSystemTime(Date.now() + 1000);
  expect([take(), take()]).toEqual([true, false]);
});
