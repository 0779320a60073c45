import { expect, test, vi } from "vitest";
import { isLevel, turnToPlayer } from "./slope";

/** It rises by so many metres a tile to the south. */
let rise = 0;
vi.mock("@brindova/content/world-terrain/sampler", () => ({
  sampleTerrain: (_: number, y: number) => ({ heightM: (y / 32) * rise }),
}));

const house = { templateId: "CABIN", x: 100, y: 100, rotation: 0 } as const;
const [south, west] = [
  { x: 101.5 * 32, y: 105 * 32 },
  { x: 98 * 32, y: 101.5 * 32 },
];

test.each([
  ["on a meadow", 0.2, south, true, 0],
  ["on a meadow", 0.2, west, true, 90],
  ["but not into a hill", 1, south, false, 180],
])("the door of a House looks to whoever plans it, %s", (_, steep, player, level, turn) => {
  rise = steep;
  expect([isLevel(house), turnToPlayer(house, player, () => true)]).toEqual([level, turn]);
  expect(turnToPlayer(house, player, (rotation) => rotation === 270)).toBe(270);
});
