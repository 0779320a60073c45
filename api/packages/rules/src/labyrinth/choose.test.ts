/*
 * Runs the choice of a labyrinth for one cave with fixed seeds instead of chance, so each run sees
 * the same layouts.
 */
import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { expect, test } from "vitest";
import { chooseMaze, watchedPlaces } from "./choose";
import { generateTunnelMaze } from "./generate";

const [CAVE] = SEA_CAVE_ENTRANCES;

test("creatures leave most seals, coffers and stairs in peace", () => {
  let seed = 0;
  const layouts = Array.from({ length: 8 }, () => chooseMaze(CAVE, () => ++seed, new Set()));
  const watched = layouts.map(watchedPlaces);
  expect(watched.filter((places) => places === 0).length).toBeGreaterThan(5);
});

test("where each draw is the same, the labyrinth is the one of that seed", () => {
  // A redraw of seed 7 is never better than the first, so the first is kept.
  expect(chooseMaze(CAVE, () => 7, new Set())).toEqual(generateTunnelMaze(7, CAVE.tier, CAVE.id));
});
