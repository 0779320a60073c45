/*
 * Checks the gates as they were placed at load against the terrain sampler, the conversion of
 * their sites and the lookup by id.
 */
import { expect, test } from "vitest";
import { sampleTerrain } from "../world-terrain/sampler";
import { findWaygate, WORLD_WAYGATES } from "./placed";

test("every gate stands on dry ground of its region, with room to arrive", () => {
  // Placement falls back to the intended point when its search finds nothing, and such a gate
  // would show up here. Collecting the gates first makes a failure list all their names.
  const lost = WORLD_WAYGATES.filter((gate) => {
    const ground = sampleTerrain(gate.x, gate.y);
    const { walkable } = sampleTerrain(gate.arrivalX, gate.arrivalY);
    return ground.region !== gate.regionId || !ground.buildable || !walkable;
  });
  expect(lost.map(({ name }) => name)).toEqual([]);
});

test("the first gate keeps its distance from the Driftline, the others scale with the world", () => {
  const near = (gate: { x: number; y: number }, x: number, y: number) =>
    Math.max(Math.abs(gate.x - x), Math.abs(gate.y - y));
  // 512 is the search radius, measured along the larger of the two axes because the search goes in
  // square rings.
  expect(near(WORLD_WAYGATES[0], 2_398_624, 3_098_048)).toBeLessThanOrEqual(512);
  expect(near(WORLD_WAYGATES[1], 825_440, 3_741_152)).toBeLessThanOrEqual(512);
  expect(WORLD_WAYGATES.every(({ x, cellX }) => Number.isInteger(cellX) && x === (cellX + 1) * 32)).toBe(
    true,
  );
});

test("gates are found by their exact id", () => {
  const last = WORLD_WAYGATES[33];
  expect(last.id).toBe("824e0001-5a52-4474-9af5-245f12220034");
  expect([findWaygate(last.id), findWaygate(last.id.toUpperCase())]).toEqual([last, undefined]);
});
