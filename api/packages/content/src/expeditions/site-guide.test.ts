/*
 * Pins down where nextOnSite sends a crew. Each row spells the usable targets as one string of
 * ids, which the test splits into objects, and names the ids that must come back. The first table
 * asks before the relief is read, so isBedShown stays out and counts as false; the second passes
 * true and checks that the two matching beds are served in the order of the relief.
 */
import { expect, test } from "vitest";
import { nextOnSite } from "./site-guide";

/**
 * A row that adds a crossing id says that this vine can still be grown, which hides what lies
 * behind it and behind the later ones.
 */
const GARDEN = "garden-clue-stone seed-1 reveal-bed-0 reveal-bed-1 reveal-bed-2";

// biome-ignore format: a row a line
test.each([
  ["the relief before anything else",        "HANGING_GARDEN", `${GARDEN} crossing-0 crossing-1 crossing-2 seed-0`, "garden-clue-stone"],
  ["the next vine, and what it reaches now", "HANGING_GARDEN", `${GARDEN} crossing-1 crossing-2`,  "seed-1 crossing-1"],
  ["the relief, while only beds are left",   "HANGING_GARDEN", GARDEN.replace("seed-1 ", ""), "garden-clue-stone"],
  ["the bed for the seed that it carries",   "HANGING_GARDEN", `${GARDEN} crossing-1 plant-bed-0`, "plant-bed-0"],
  ["a bed behind a vine only once it grew",  "HANGING_GARDEN", "crossing-2 plant-bed-2",           "crossing-2"],
  ["the bloom, and to no needless vine",     "HANGING_GARDEN", "crossing-3 bloom-anchor",          "bloom-anchor"],
  ["where one searches the reef",            "LANTERN_SHOAL",  "shoal-tide-stone socket-1 socket-2", "socket-1 socket-2"],
  ["who has come out there",                 "LANTERN_SHOAL",  "socket-1 guide-1-0",               "guide-1-0"],
] as const)("a crew is led to %s", (_, kind, usable, next) => {
  const targets = usable.split(" ").map((id) => ({ id }));
  // The answer keeps the order of the targets, so a joined string is enough to compare. The reef
  // rows ignore the seed.
  expect(nextOnSite(kind, { seed: 0, targets }).join(" ")).toBe(next);
});

/**
 * Bed 1 is left out, as the rows with seed 2 turn on bed 2 first and bed 0 second.
 */
const ALL_GROWN = "garden-clue-stone reveal-bed-0 reveal-bed-2";

// biome-ignore format: a row a line
test.each([
  ["to the first vine and the seed before it",         2, `${ALL_GROWN} crossing-0 crossing-1 seed-0`, "crossing-0 seed-0"],
  ["not to the second bed while vines hide the first", 2, `${ALL_GROWN} crossing-1 crossing-2 seed-1`, "crossing-1 seed-1"],
  ["nor where one doesn't see the first yet",          2, "reveal-bed-0 crossing-1",                   "crossing-1"],
  ["to the first bed",                                 2, `${ALL_GROWN} seed-1`,                       "reveal-bed-2 seed-1"],
  ["to the seeds, when the first bed waits for one",   2, "reveal-bed-0 seed-0 seed-1",                "seed-0 seed-1"],
  ["past the second bed with a seed for the first",    2, "plant-bed-0 plant-bed-2 seed-1",            "plant-bed-2"],
  ["to the second bed after that",                     2, "reveal-bed-0 seed-1",                       "reveal-bed-0 seed-1"],
  ["to the nearer bed where that is the first",        0, `${ALL_GROWN} crossing-1 crossing-2 seed-1`, "reveal-bed-0 seed-1 crossing-1"],
])("whoever has read the relief is led %s", (_, seed, usable, next) => {
  const targets = usable.split(" ").map((id) => ({ id }));
  const led = nextOnSite("HANGING_GARDEN", { seed, targets, isBedShown: true });
  // Both sides are sorted because a bed to reveal is put before the vines and seeds, whatever the
  // order of the targets.
  expect(led.sort()).toEqual(next.split(" ").sort());
});
