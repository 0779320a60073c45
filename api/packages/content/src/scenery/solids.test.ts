/*
 * Checks that a body overlapping round obstacles is moved to their edge, and otherwise left alone.
 */
import { expect, test } from "vitest";
import { pushedOut } from "./solids";

/**
 * With the default body the reach is 0.98; exactly there nothing moves.
 */
const TREE = { x: 0, z: 0, r: 0.5 };

test.each([
  ["beside a trunk", [TREE], { x: 0.98, z: 0 }, undefined],
  ["in a trunk", [TREE], { x: 0, z: -0.9 }, { x: 0, z: -0.98 }],
  ["in its very middle", [TREE], { x: 0, z: 0 }, { x: 0.98, z: 0 }],
  ["between two", [TREE, { x: 1.5, z: 0, r: 0.5 }], { x: 0.7, z: 0.3 }, { x: 0.75, z: 0.63 }],
])("somebody %s", (_, circles, spot, expected) => {
  const pushed = pushedOut(circles, spot);
  expect(pushed && { x: expect.closeTo(pushed.x, 1), z: expect.closeTo(pushed.z, 1) }).toEqual(expected);
});
