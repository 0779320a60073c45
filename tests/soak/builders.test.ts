/*
 * Plays one long random run of Builders for each seed and expects the final balance to be empty.
 * Errors written to the console are gathered in silence and fail the test too, and the log of
 * deeds explains a balance that is off.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Builders } from "./builders";

const STEPS = Number(process.env.SOAK_COMMANDS ?? 100);
/** A run that failed can be had again by its seed. */
const SEEDS = (process.env.SOAK_SEED ?? "2,3").split(",").map(Number);

beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"], now: 1_800_000_000_000 }));
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test.each(SEEDS)(
  "whatever neighbours built can be taken down, and gives back what it took (seed %i)",
  (seed) => {
    const complaints = vi.spyOn(console, "error").mockImplementation(() => {});
    const builders = new Builders(seed);
    for (let step = 0; step < STEPS; step++) builders.step();
    expect(builders.leave(), builders.log.join("\n")).toEqual({});
    expect(complaints.mock.calls).toEqual([]);
  },
  3_600_000,
);
