/*
 * Checks how a story's guidance becomes a step on the small map, and which facts follow from a
 * snapshot. The cases share one starting snapshot with the dragon at its home; each table row lays
 * a small change over it, such as another position or a labyrinth run, and resolves its guidance
 * without a cave.
 */
import { starterDragonHome } from "@brindova/content/dragons/starter-dragon";
import type { QuestGuidance } from "@brindova/content/quests/types";
import { findShorelineViewPoint, seawardFrom } from "@brindova/rules/shoreline";
import { expect, test } from "vitest";
import type { PracticeSnapshot } from "../types";
import { initialSnapshot } from "./initial-snapshot";
import { localQuestFacts, resolveLocalQuestGuidance } from "./localQuests";

const dragon = starterDragonHome();
const start = { ...initialSnapshot(), dragonPosition: dragon };
/**
 * The `!` presumes that a view point is found for the starting position; both tide-line rows are
 * measured from it.
 */
const shore = findShorelineViewPoint(start.position)!;
const seaward = seawardFrom(shore);
/**
 * Subtracting the seaward direction steps away from the water: with a direction of (0, 1) the
 * point is (shore.x, shore.y - 200).
 */
const inland = { x: shore.x - seaward.x * 200, y: shore.y - seaward.y * 200 };
const run = { runId: "run", entranceName: "Cave" } as PracticeSnapshot["tunnelMaze"];
const toDragon: QuestGuidance = { mode: "exact", target: "starter_dragon", label: "Tideglow" };
const toShore: QuestGuidance = { mode: "search", label: "Shore" };

test.each<[string, QuestGuidance, Partial<PracticeSnapshot>, object]>([
  ["beside the tide line", toShore, { position: shore }, { label: "Read the tide line", near: true }],
  ["a few steps from the tide line", toShore, { position: inland }, { label: "Shoreline view", near: false }],
  ["in a labyrinth", toDragon, { tunnelMaze: run }, { mode: "clue", point: null }],
  ["in the house", toDragon, { cabin: true }, { hint: "Step outside before following this route." }],
  ["beside the dragon", toDragon, { position: dragon }, { mode: "walk", near: true }],
  [
    "too far from the dragon",
    toDragon,
    { position: { x: dragon.x + 4200, y: dragon.y } },
    { mode: "unavailable", point: null },
  ],
  ["without a house", { mode: "exact", target: "own_house", label: "House" }, {}, { mode: "unavailable" }],
])("the guide of a story %s", (_, guidance, place, expected) => {
  // Only the fields named in a row are compared, so other texts may change freely.
  expect(resolveLocalQuestGuidance(guidance, { ...start, ...place }, null)).toMatchObject(expected);
});

test("a dragon that became a friend was also met", () => {
  const facts = localQuestFacts({ ...start, dragonStage: "befriended" }, false);
  expect(facts).toMatchObject({ "dragon.tideglow_met": true, "dragon.tideglow_befriended": true });
});
