/*
 * Checks the change between world units and local metres where the world wraps round, and the two
 * ray tests used for picking, on cases small enough to work out by hand.
 */
import { WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import { expect, test } from "vitest";
import {
  type Bounds,
  pickTopPlaneTarget,
  rayBoxDistance,
  toLocalMetres,
  toLocalXZ,
  toWorldUnits,
} from "./windowCoords";

const { width } = WORLD_DIMENSIONS;

test("metres and units agree across the edges of the world", () => {
  expect(toLocalMetres(4, 0, { wx: width - 12, wy: 0 })).toEqual([1, 0]);
  expect(toWorldUnits(-1, 0, { wx: 0, wy: 0 })).toEqual([width - 16, 0]);
  // 0.08 units are 0.005 m, half a centimetre: Math.round takes 0.5 up to 1 but -0.5 to -0, and
  // toEqual tells -0 from 0.
  expect(toLocalXZ({ x: 0.08, y: -0.08 }, { wx: 0, wy: 0 })).toEqual({ x: 0.01, z: -0 });
});

const box: Bounds = [-1, -1, -1, 1, 1, 1];
const ray = (x: number, y: number, z: number, direction: [number, number, number]) => ({
  origin: { x, y, z },
  direction: { x: direction[0], y: direction[1], z: direction[2] },
});

// From inside, the entry lies behind the eye, so EYE_RAY_START wins. At x = -50 the box begins 49
// m away, past the reach of 20.
test.each([
  ["from outside", ray(-5, 0, 0, [1, 0, 0]), 4],
  ["from inside", ray(0, 0, 0, [1, 0, 0]), 0.08],
  ["beside it, in parallel", ray(-5, 2, 0, [1, 0, 0]), null],
  ["away from it", ray(-5, 0, 0, [-1, 0, 0]), null],
  ["beyond the reach", ray(-50, 0, 0, [1, 0, 0]), null],
])("a ray %s meets a box where it enters", (_, from, distance) => {
  expect(rayBoxDistance(from, box, 20)).toBe(distance);
});

test("of two tops the nearer is picked, and none from below", () => {
  const tops = [
    { x: 0, y: 0, z: 0 },
    { x: 0.5, y: 1, z: 0 },
  ];
  expect(pickTopPlaneTarget(ray(0, 5, 0, [0, -1, 0]), tops, (top) => top, 1, 100)).toBe(tops[1]);
  expect(pickTopPlaneTarget(ray(0, -5, 0, [0, 1, 0]), tops, (top) => top, 1, 100)).toBeUndefined();
});
