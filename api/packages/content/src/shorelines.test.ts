/*
 * Checks where arrivals are put ashore. Landings go through isSafe, which samples the ground
 * conditions that the search itself demands, and bounds on distance show which part of the search
 * found them.
 */
import { expect, test } from "vitest";
import { DRIFTLINE_COVE } from "./open-land";
import { findShoreLanding, randomSpawnPoint } from "./shorelines";
import { signedCoastDistance } from "./world-geography/coast";
import { isBuildableAt, isWalkableAt } from "./world-terrain/sampler";

const isSafe = ({ x, y }: { x: number; y: number }) =>
  isBuildableAt(x, y) && isWalkableAt(x + 32, y) && isWalkableAt(x - 24, y - 24);

test("whoever comes from the sea lands on the beach before them", () => {
  const landing = findShoreLanding({ x: DRIFTLINE_COVE.x, y: DRIFTLINE_COVE.y - 3000 });
  const coast = signedCoastDistance(landing.x, landing.y);
  // 20 to 76 is the band of the second search and contains the first one's 24 to 68. The last,
  // wider search could exceed it.
  expect(coast).toBeGreaterThanOrEqual(20);
  expect(coast).toBeLessThanOrEqual(76);
  expect(isSafe(landing)).toBe(true);
  expect(Math.hypot(landing.x - DRIFTLINE_COVE.x, landing.y - DRIFTLINE_COVE.y)).toBeLessThan(3000);
});

test("the middle of the ocean still leads to a shore", () => {
  const landing = findShoreLanding({ x: 3_400_000, y: 2_000_000 });
  // When no search succeeds, the cove itself is returned, so another x proves that a coast was
  // found.
  expect(landing).not.toMatchObject({ x: DRIFTLINE_COVE.x });
  expect(isSafe(landing)).toBe(true);
});

test("everybody begins on safe ground near the cove, and is told its name", () => {
  // One roll serves both axes: 0 shifts the wish by -480 and -320, 0.999 by 479 and 319.
  for (const roll of [0, 0.25, 0.5, 0.75, 0.999]) {
    const spawn = randomSpawnPoint(() => roll);
    expect(spawn).toMatchObject({ region: "coastal-meadow", name: "Radiroziz Evez" });
    expect(isSafe(spawn)).toBe(true);
    expect(Math.hypot(spawn.x - DRIFTLINE_COVE.x, spawn.y - DRIFTLINE_COVE.y)).toBeLessThan(4000);
  }
});
