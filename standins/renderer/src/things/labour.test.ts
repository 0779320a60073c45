/*
 * Checks both questions of who takes from what: which node a worker faces, and which person gets
 * what comes off a node.
 */
import { expect, test } from "vitest";
import { facedNode, takerOf } from "./labour";

const node = (x: number, z: number, harvestable = true) => ({ x, z, harvestable });
/**
 * Yaw 90 looks along positive x, so a node's z is how far it lies aside. The rock at 1 is beyond
 * the 0.3 allowed, the tree at 0.1 is not.
 */
const worker = { x: 0, z: 0, yaw: 90, interacting: true };
const tree = node(9, 0.1);

test.each([
  ["the tree before them, past a rock a little aside", worker, [node(4, 1), tree], tree],
  ["nothing behind them", worker, [node(-3, 0)], null],
  ["nothing from a stump", worker, [node(3, 0, false)], null],
  ["nothing when they only stand there", { ...worker, interacting: false }, [tree], null],
])("whoever is at work takes %s", (_, person, nodes, expected) => {
  expect(facedNode(person, nodes)).toBe(expected);
});

const at = (x: number, interacting = false) => ({ id: `at ${x}`, x, z: 0, interacting });

test.each([
  ["whoever is at work, though a friend stands nearer", [at(1), at(5, true)], 5],
  ["the nearest, where nobody is seen at work", [at(6), at(3)], 3],
  ["nobody, from far away", [at(40, true)], undefined],
])("what comes off a tree flies to %s", (_, people, x) => {
  expect(takerOf({ x: 0, z: 0 }, people)?.x).toBe(x);
});
