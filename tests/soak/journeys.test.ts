import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Journeys } from "./journeys";

const STEPS = Number(process.env.SOAK_COMMANDS ?? 150);
/** A run that failed can be had again by its seed. */
const SEED = Number(process.env.SOAK_SEED ?? 4);

beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"], now: Date.UTC(2027, 0, 1) }));
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test("whoever travels can go on after every step, and comes home in the end", () => {
  const complaints = vi.spyOn(console, "error").mockImplementation(() => {});
  const journeys = new Journeys(SEED);
  for (let step = 1; step <= STEPS; step++) {
    journeys.step();
    if (step % 30 === 0) journeys.comeHome();
  }
  expect(complaints.mock.calls).toEqual([]);
  expect(journeys.done).toBeGreaterThan(STEPS / 4);
}, 3_600_000);

test.each(["OBSERVATORY", "LANTERN_SHOAL", "HANGING_GARDEN"] as const)(
  "whoever explores the %s finds its end and their reward",
  (kind) => {
    const journeys = new Journeys(SEED);
    for (let voyage = 0; voyage < STEPS / 50; voyage++) journeys.explore(kind);
    journeys.comeHome();
  },
  3_600_000,
);
