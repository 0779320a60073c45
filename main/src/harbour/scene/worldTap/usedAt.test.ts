import { expect, test } from "vitest";
import type { PickResult } from "../../../engine3d/picking/context";
import { SHORE, shoreSnapshot } from "../../../scene/testing/shore";
import { targetAt } from "../testing/world";
import { usedAt } from "./usedAt";

const tree = { id: "tree", ...SHORE, resource: "Vurozore", itemId: "VUROZORE", amount: 3 };
const game = {
  targets: [targetAt(20, { id: "world-cabin:1", action: "ENTER", label: "Your House" })],
  salvageNodes: [tree, { ...tree, id: "stump", harvestable: false }] as never,
};

test.each<[string, Partial<PickResult>, string | undefined]>([
  ["a tree that gives wood", { nodeId: "tree" }, "Wood"],
  ["one that has been felled", { nodeId: "stump" }, undefined],
  ["one that only stands there", { isScenery: true }, undefined],
  ["the walls of a house with a door", { structureId: "1" }, "Your House"],
  ["the ground beside them", { structureId: "1", isBeside: true }, undefined],
  ["a house that is closed", { structureId: "2" }, undefined],
])("over %s the mouse names what can be used", (_, pick, name) => {
  expect(usedAt(shoreSnapshot({ game }), { wx: SHORE.x, wy: SHORE.y, ...pick })).toBe(name);
});
