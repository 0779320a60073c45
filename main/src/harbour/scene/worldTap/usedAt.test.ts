import { expect, test, vi } from "vitest";
import type { PickResult } from "../../../engine3d/picking/context";
import { registerDictionary } from "../../../i18n/store";
import { knowThings } from "../../../i18n/told";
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

test("a thing is named in the player's language, and no player who is called like one", () => {
  registerDictionary("de", { "item.RUBY": "Rubin" });
  knowThings({ Ruby: "item.RUBY" });
  vi.stubGlobal("document", { documentElement: { lang: "de" } });
  const ruby = targetAt(20, { id: "world-cabin:1", action: "ENTER", label: "Ruby" });
  const snapshot = shoreSnapshot({ game: { targets: [ruby] } });
  snapshot.entities.push({ ...snapshot.entities[0], id: "friend", character_name: "Ruby" });
  const nameOf = (pick: Partial<PickResult>) => usedAt(snapshot, { wx: SHORE.x, wy: SHORE.y, ...pick });
  const names = [nameOf({ structureId: "1" }), nameOf({ actorId: "friend" })];
  vi.unstubAllGlobals();
  expect(names).toEqual(["Rubin", "Ruby"]);
});
