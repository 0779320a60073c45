/*
 * Runs the level check and the turning of the door on a mocked slope, once gentle and once steep.
 */
import { expect, test, vi } from "vitest";
import { isLevel, turnFromHill } from "./slope";

/** It rises by so many metres a tile to the south. */
let rise = 0;
vi.mock("@brindova/content/world-terrain/sampler", () => ({
  sampleTerrain: (_: number, y: number) => ({ heightM: (y / 32) * rise }),
}));

const house = { templateId: "CABIN", x: 100, y: 100, rotation: 0 } as const;

test.each([
  ["on a meadow its door stays where it is", 0.2, true, 0],
  ["on a hillside it looks down the hill", 1, false, 180],
])("of a House %s", (_, steep, level, turn) => {
  rise = steep;
  expect([isLevel(house), turnFromHill(house, () => true)]).toEqual([level, turn]);
  // With rotation 0 alone free, the steep slope offers nothing better either.
  expect(turnFromHill(house, (rotation) => rotation === 0)).toBe(0);
});
