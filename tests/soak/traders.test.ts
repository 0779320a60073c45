import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Traders } from "./traders";

const STEPS = Number(process.env.SOAK_COMMANDS ?? 300);
/** A run that failed can be had again by its seed. */
const SEED = Number(process.env.SOAK_SEED ?? 1);

beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"], now: Date.UTC(2027, 0, 1) }));
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test("traders pay and get for months what the page has said, and what they bought stays bound", () => {
  const complaints = vi.spyOn(console, "error").mockImplementation(() => {});
  const traders = new Traders(SEED);
  for (let step = 1; step <= STEPS; step++) traders.step();
  expect(complaints.mock.calls).toEqual([]);
  expect(traders.done.size, [...traders.done].join(", ")).toBeGreaterThan(8);
}, 3_600_000);
