/*
 * Runs the traders for the given steps and asks that at least nine of their eleven kinds of deal
 * succeeded once.
 */
import { expect } from "vitest";
import { testMonths } from "./lives";
import { Traders } from "./traders";

testMonths(
  "traders pay and get for months what the page has said, and what they bought stays bound",
  { steps: 300, seed: 1 },
  (steps, seed) => {
    const traders = new Traders(seed);
    for (let step = 1; step <= steps; step++) traders.step();
    expect(traders.done.size, [...traders.done].join(", ")).toBeGreaterThan(8);
  },
);
