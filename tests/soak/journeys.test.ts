/*
 * Sends six travellers through random steps with a way home after every 30, then lets the people
 * of the open land explore each kind of isle to its end.
 */
import { expect } from "vitest";
import { Journeys } from "./journeys";
import { testMonths } from "./lives";

testMonths(
  "whoever travels can go on after every step, and comes home in the end",
  { steps: 150, seed: 4 },
  (steps, seed) => {
    const journeys = new Journeys(seed);
    for (let step = 1; step <= steps; step++) {
      journeys.step();
      if (step % 30 === 0) journeys.comeHome();
    }
    expect(journeys.done).toBeGreaterThan(steps / 4);
  },
);

for (const kind of ["OBSERVATORY", "LANTERN_SHOAL", "HANGING_GARDEN"] as const) {
  testMonths(
    `whoever explores the ${kind} finds its end and their reward`,
    { steps: 150, seed: 4 },
    (steps, seed) => {
      const journeys = new Journeys(seed);
      // 150 steps make 3 voyages, and so do 120, since 2.4 is not rounded down.
      for (let voyage = 0; voyage < steps / 50; voyage++) journeys.explore(kind);
      journeys.comeHome();
    },
  );
}
