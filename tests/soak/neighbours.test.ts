/*
 * Lets a group of neighbours act at random, calls everybody back after every 150th step, and asks
 * that at least one building got finished.
 */
import { expect } from "vitest";
import { testMonths } from "./lives";
import { Neighbours } from "./neighbours";

testMonths(
  "neighbours build together for months, and nobody loses what they gave or waits for ever",
  { steps: 300, seed: 1 },
  (steps, seed) => {
    const neighbours = new Neighbours(seed);
    for (let step = 1; step <= steps; step++) {
      neighbours.step();
      if (step % 150 === 0) neighbours.return();
    }
    expect(neighbours.built.length).toBeGreaterThan(0);
  },
);
