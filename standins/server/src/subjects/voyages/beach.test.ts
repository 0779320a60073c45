/*
 * Checks `findBeach` from both sides: a house far from a beach still gets a place at most 76 units
 * from the waterline, and a house at one keeps its nearest landing.
 */
import { findShoreLanding } from "@brindova/content/shorelines";
import { signedCoastDistance } from "@brindova/content/world-geography/coast";
import { expect, test } from "vitest";
import { findBeach } from "./beach";

test.each([
  ["above a steep shore", { x: 2_410_906, y: 3_105_301 }],
  ["inland", { x: 2_400_577, y: 3_095_962 }],
])("the boat of a house %s waits at a beach", (_, door) => {
  const { x, y } = findBeach(door);
  expect(signedCoastDistance(x, y)).toBeLessThanOrEqual(76);
});

test("a house at a beach has its boat there", () => {
  const door = { x: 2_398_352, y: 3_096_876 };
  expect(findBeach(door)).toEqual(findShoreLanding(door));
});
