/*
 * Checks the walk through the requirement graph, and the levels and status texts that are worked
 * out from it. Apart from the circle case, which brings a small graph of its own, the tests run on
 * the real content tables, so a changed level or recipe there can fail here.
 */
import { expect, test } from "vitest";
import {
  type RecipeLike,
  type RequirementNode,
  recipeLevelRequirements,
  stationStatusText,
  unlockLevel,
} from "./crafting-access";
import { BARN_RECIPES } from "./farming/barn-recipes";
import { CRAFT_RECIPES, craftRecipe } from "./recipes/lookup";

// An id that the graph lacks and one that can't be reached both give undefined. The barn station
// itself asks for level 1; its 6 comes from the building it requires.
test.each([
  ["station:MACHINE_WORKBENCH", 3],
  ["station:FARM_BARN", 6],
  ["station:MACHINE_KILN", 9],
  ["item:FARMING_HOE", 3],
  ["item:SEED_SEA_OAT", 4],
  ["crop:SEA_OAT", 4],
  ["item:EMERALD", undefined],
  ["item:constructor", undefined],
])("%s opens at level %s", (id, level) => {
  expect(unlockLevel(id)).toBe(level);
});

test("the easiest way to an item counts, and a way in a circle does not", () => {
  // Returns a key and node pair, ready for the Map constructor.
  const node = (id: string, minLevel: number, requires: string[], mode: "all" | "any" = "all") =>
    [id, { id, kind: "item", minLevel, requires, mode } satisfies RequirementNode] as const;
  const graph = new Map([
    node("wood", 1, ["tree", "plank"], "any"),
    node("tree", 16, []),
    node("plank", 5, ["saw"]),
    node("saw", 2, []),
    node("hen", 1, ["egg"]),
    node("egg", 1, ["hen"]),
    node("table", 1, ["wood", "plank"]),
  ]);
  // Wood takes the lower of tree (16) and plank (5, over the saw's 2), so 5. Hen and egg need each
  // other and give undefined. The table reaches plank twice, through wood and directly; a visited
  // set shared between branches would refuse the second visit and leave the table undefined.
  expect(["wood", "hen", "table"].map((id) => unlockLevel(id, graph))).toEqual([5, undefined, 5]);
});

test("flour is milled in the barn, with grain from the own field", () => {
  // The recipe asks for level 1, but the barn lifts that to 6, and the oats at 4 don't raise it
  // further. The case relies on flour standing first in the barn's list.
  expect(recipeLevelRequirements(BARN_RECIPES[0])).toEqual({
    knownLevel: 1,
    station: "FARM_BARN",
    stationLevel: 6,
    operatorLevel: 6,
    selfSupplyLevel: 6,
    inputLevels: [{ itemId: "CROP_SEA_OAT", level: 4 }],
    publicStation: true,
    stationName: "Farm Barn",
    building: "FARM_BARN",
  });
});

test("every recipe can be made by somebody, and all but the gem lanterns without trade", () => {
  const needsTrade = [...CRAFT_RECIPES, ...BARN_RECIPES].filter((recipe) => {
    const { operatorLevel, selfSupplyLevel } = recipeLevelRequirements(recipe);
    // Also fails when operatorLevel is undefined, which proves that the station and any scroll can
    // be reached.
    expect(operatorLevel, recipe.id).toBeGreaterThanOrEqual(recipe.minLevel);
    return selfSupplyLevel === undefined;
  });
  expect(needsTrade.map(({ id }) => id)).toHaveLength(4);
});

const mallet = craftRecipe("craft-oak-mallet") as RecipeLike;
const known = ["SCROLL_RECIPE_CARPENTER_MALLET"];

// biome-ignore format: a case a line
test.each([
  ["no such station", { ...mallet, requiredMachine: "constructor" }, 50, known, "constructor", "Station unavailable"],
  ["no such scroll", { ...mallet, requiredScrollId: "constructor" }, 50, known, "MACHINE_WORKBENCH", "Station unavailable"],
  ["another station", mallet, Number.NaN, [], "MACHINE_LOOM", "Visit Timber Workbench"],
  ["no station", mallet, 50, known, undefined, "Visit Timber Workbench"],
  ["no level", mallet, Number.NaN, known, "MACHINE_WORKBENCH", "Requires Lv 5"],
  ["too low a level", mallet, 4, [], "MACHINE_WORKBENCH", "Requires Lv 5"],
  ["an unread scroll", mallet, 5, [], "MACHINE_WORKBENCH", "Study Scroll First"],
  ["nothing in the way", mallet, 5, known, "MACHINE_WORKBENCH", undefined],
])("with %s, the oak mallet says so", (_, recipe, level, knowledge, station, text) => {
  // Rows with several obstacles pin the order of the checks: station, then level, then scroll.
  // Level 5 passes, as the bound is inclusive.
  expect(stationStatusText(recipe, level, knowledge, station)).toBe(text);
});
