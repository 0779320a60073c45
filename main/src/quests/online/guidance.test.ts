import { dragonRoamPosition } from "@brindova/content/dragon-roaming";
import type { QuestGuidance } from "@brindova/content/quests/types";
import type { GameState } from "@brindova/protocol/gameState";
import { expect, test } from "vitest";
import { resolveQuestStepGuidance } from "./guidance";

const dragon = dragonRoamPosition(Date.now());
const toDragon: QuestGuidance = { mode: "exact", target: "starter_dragon", label: "Tideglow" };
const voyage: QuestGuidance = { mode: "travel", target: "observatory_route", label: "Observatory" };
const game = (you: object, rest = {}) =>
  ({ you: { tutorial: {}, ...you }, targets: [], worldStructures: [], ...rest }) as unknown as GameState;
const skiff = { anchorage: { x: dragon.x + 100, y: dragon.y } };

test.each<[string, QuestGuidance, GameState, object]>([
  ["on foot beside it", toDragon, game({}), { mode: "walk", near: true, label: "Tideglow" }],
  ["from indoors", toDragon, game({ surface: {} }), { mode: "unavailable", point: null, label: "Tideglow" }],
  ["aboard the skiff", voyage, game({ skiff }), { mode: "sea", point: skiff.anchorage, near: true }],
  ["before anything is prepared", voyage, game({}), { mode: "unavailable", point: null }],
])("the way to the next step %s", (_, guidance, state, expected) => {
  expect(resolveQuestStepGuidance(guidance, dragon, state)).toMatchObject(expected);
});
