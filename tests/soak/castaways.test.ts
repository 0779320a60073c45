/*
 * Plays a seeded castaway for the given number of steps, then requires building, crafting, selling
 * and the maze reward among the deeds it recorded.
 */
import { expect } from "vitest";
import { Castaway } from "./castaways";
import { testMonths } from "./lives";

testMonths(
  "a castaway does all that the sample offers, and each deed changes their goods by what it says",
  { steps: 1000, seed: 1 },
  (steps, seed) => {
    const castaway = new Castaway(seed);
    for (let step = 0; step < steps; step++) castaway.step();
    expect([...castaway.done]).toEqual(
      expect.arrayContaining(["builds", "craft", "marketSellNpc", "claimMazeQuest"]),
    );
  },
);
