import { expect, test } from "vitest";
import { facedNode } from "./labour";

const node = (x: number, z: number, harvestable = true) => ({ x, z, harvestable });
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
