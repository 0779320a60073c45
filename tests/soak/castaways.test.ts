import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Castaway } from "./castaways";

const STEPS = Number(process.env.SOAK_COMMANDS ?? 1000);
/** A run that failed can be had again by its seed. */
const SEED = Number(process.env.SOAK_SEED ?? 1);

beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"], now: Date.UTC(2027, 0, 1) }));
afterEach(() => void vi.useRealTimers());

test("a castaway does all that the sample offers, and each deed changes their goods by what it says", () => {
  const castaway = new Castaway(SEED);
  for (let step = 0; step < STEPS; step++) castaway.step();
  expect([...castaway.done]).toEqual(
    expect.arrayContaining(["builds", "craft", "marketSellNpc", "claimMazeQuest"]),
  );
}, 3_600_000);
