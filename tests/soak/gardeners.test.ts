import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Gardeners } from "./gardeners";

const STEPS = Number(process.env.SOAK_COMMANDS ?? 300);
/** A run that failed can be had again by its seed. */
const SEED = Number(process.env.SOAK_SEED ?? 1);

beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"], now: Date.UTC(2027, 0, 1) }));
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test("neighbours farm and garden for months, and every answer changes their goods by what it says", () => {
  const complaints = vi.spyOn(console, "error").mockImplementation(() => {});
  const gardeners = new Gardeners(SEED);
  for (let step = 0; step < STEPS; step++) gardeners.step();
  expect(complaints.mock.calls).toEqual([]);
  expect([...gardeners.done]).toEqual(expect.arrayContaining(["FARM_PLANT", "BARN_PROCESS", "CULTIVATION"]));
}, 3_600_000);
