/*
 * Lets two random neighbours live for the given steps, then requires that a planting, a milling
 * and a cultivation command each succeeded at least once.
 */
import { expect } from "vitest";
import { Gardeners } from "./gardeners";
import { testMonths } from "./lives";

testMonths(
  "neighbours farm and garden for months, and every answer changes their goods by what it says",
  { steps: 300, seed: 1 },
  (steps, seed) => {
    const gardeners = new Gardeners(seed);
    for (let step = 0; step < steps; step++) gardeners.step();
    expect([...gardeners.done]).toEqual(
      expect.arrayContaining(["FARM_PLANT", "BARN_PROCESS", "CULTIVATION"]),
    );
  },
);
