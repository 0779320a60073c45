import { expect, test } from "vitest";
import { nextOnSite } from "./site-guide";

test.each([
  [
    "the first vine and the seed before it",
    "HANGING_GARDEN",
    "crossing-0 seed-0 seed-1 crossing-1 reveal-bed-0",
    "crossing-0 seed-0",
  ],
  [
    "the next vine, and a seed that is reached now",
    "HANGING_GARDEN",
    "seed-1 crossing-1 crossing-2 reveal-bed-0",
    "seed-1 crossing-1",
  ],
  ["to no bed: the relief names it", "HANGING_GARDEN", "garden-clue-stone reveal-bed-0 plant-bed-1", ""],
  [
    "to where one searches the reef",
    "LANTERN_SHOAL",
    "shoal-tide-stone socket-a socket-b",
    "socket-a socket-b",
  ],
  ["to who has come out there", "LANTERN_SHOAL", "socket-a guide-1-0", "guide-1-0"],
] as const)("a crew is led to %s", (_, kind, usable, next) => {
  const targets = usable.split(" ").map((id) => ({ id }));
  expect(nextOnSite(kind, targets).join(" ")).toBe(next);
});
