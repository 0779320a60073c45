/*
 * Puts made-up people on the x axis of a tree at the origin, so that their x is also their
 * distance from it.
 */
import { expect, test } from "vitest";
import { takerOf } from "./Chips";

const tree = { x: 0, z: 0 };
const at = (x: number, interacting = false) => ({ id: `at ${x}`, x, z: 0, interacting });

test.each([
  ["whoever is at work, though a friend stands nearer", [at(1), at(5, true)], 5],
  ["the nearest, where nobody is seen at work", [at(6), at(3)], 3],
  ["nobody, from far away", [at(40, true)], undefined],
])("what comes off a tree flies to %s", (_, people, x) => {
  expect(takerOf(tree, people)?.x).toBe(x);
});
