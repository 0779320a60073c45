/*
 * Walks towards the middle of a cave's rocks from several sides and checks that only the way from
 * the south gets there.
 */
import { pushedOut } from "@brindova/content/scenery/solids";
import { SEA_CAVE_ROCKS } from "@brindova/content/sea-caves/rocks";
import { expect, test } from "vitest";

test("one comes to a cave's mouth from the south, and never through the rock", () => {
  const { x, z, circles } = SEA_CAVE_ROCKS[0]!;
  const walk = (east: number, south: number) => {
    const spot = { x: x + 5 * east, z: z + 5 * south };
    // A hundred steps of 0.05 m make up the 5 m to the middle, so an unhindered walk ends there.
    for (let step = 0; step < 100; step++) {
      Object.assign(spot, { x: spot.x - 0.05 * east, z: spot.z - 0.05 * south });
      Object.assign(spot, pushedOut(circles, spot));
    }
    return Math.hypot(spot.x - x, spot.z - z);
  };
  expect(walk(0, 1)).toBeLessThan(0.1);
  for (const [east, south] of [
    [0, -1],
    [1, 0],
    [-1, 0],
    [0.6, -0.8],
  ] as const) {
    expect(walk(east, south), `${east}, ${south}`).toBeGreaterThan(1);
  }
});
