import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Fellows } from "./fellows";

const STEPS = Number(process.env.SOAK_COMMANDS ?? 400);
/** A run that failed can be had again by its seed. */
const SEED = Number(process.env.SOAK_SEED ?? 5);

beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"], now: Date.UTC(2027, 0, 1) }));
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test("friends, guilds, cities and the post lose and double nothing over the months, and let everybody go", () => {
  const complaints = vi.spyOn(console, "error").mockImplementation(() => {});
  const fellows = new Fellows(SEED);
  for (let step = 1; step <= STEPS; step++) fellows.step();
  fellows.part();
  expect(complaints.mock.calls).toEqual([]);
  expect(fellows.done.size).toBeGreaterThan(20);
}, 3_600_000);
