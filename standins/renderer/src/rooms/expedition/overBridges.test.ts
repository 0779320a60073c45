/*
 * Checks the first point of a walk on a small map laid out in cells: two terraces with a bridge
 * between them, and a third that touches nothing.
 */
import { expect, test } from "vitest";
import { CELL_M } from "../../scene";
import { overBridges } from "./overBridges";

/**
 * Corners turn into metres while width and height stay in cells, just as overBridges multiplies
 * them.
 */
const ground = (x: number, z: number, width: number, height: number) => ({
  x: x * CELL_M,
  z: z * CELL_M,
  width,
  height,
});
const at = (x: number, z: number) => ({ x: x * CELL_M, z: z * CELL_M });
const west = ground(0, 0, 10, 10);
const bridge = ground(10, 4, 4, 2);
const east = ground(14, 0, 10, 10);
const far = ground(40, 0, 10, 10);

test.each([
  ["straight on the same terrace", at(2, 2), at(8, 9), at(8, 9)],
  ["first to the bridge", at(2, 9), at(20, 9), at(12, 5)],
  ["on to the middle of the other side", at(12, 5), at(20, 9), at(19, 5)],
  ["straight where no bridge leads", at(2, 2), at(45, 5), at(45, 5)],
])("the way goes %s", (_, feet, goal, first) => {
  expect(overBridges([west, bridge, east, far], feet, goal)).toEqual(first);
});
