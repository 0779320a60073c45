/*
 * Lives through the random steps, which check themselves, then the parting, and wants more than
 * twenty kinds of deed done.
 */
import { expect } from "vitest";
import { Fellows } from "./fellows";
import { testMonths } from "./lives";

testMonths(
  "friends, guilds, cities and the post lose and double nothing over the months, and let everybody go",
  { steps: 400, seed: 5 },
  (steps, seed) => {
    const fellows = new Fellows(seed);
    for (let step = 1; step <= steps; step++) fellows.step();
    fellows.part();
    expect(fellows.done.size).toBeGreaterThan(20);
  },
);
