import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Neighbours } from "./neighbours";

const STEPS = Number(process.env.SOAK_COMMANDS ?? 300);
/** A run that failed can be had again by its seed. */
const SEED = Number(process.env.SOAK_SEED ?? 1);

beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"], now: Date.UTC(2027, 0, 1) }));
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test("neighbours build together for months, and nobody loses what they gave or waits for ever", () => {
  const complaints = vi.spyOn(console, "error").mockImplementation(() => {});
  const neighbours = new Neighbours(SEED);
  for (let step = 1; step <= STEPS; step++) {
    neighbours.step();
    if (step % 150 === 0) neighbours.return();
  }
  expect(complaints.mock.calls).toEqual([]);
  expect(neighbours.built.length).toBeGreaterThan(0);
}, 3_600_000);
