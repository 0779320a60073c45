/*
 * Checks which recipe a Workbench opens at and which recipe there makes a missing item. The cases
 * share one online workplace at level 4 and vary only the bag and what is asked for.
 */
import type { Slot } from "@brindova/content/items/types";
import { normalizeKnowledge } from "@brindova/content/scrolls/knowledge";
import { createStarterBag } from "@brindova/rules/inventory/normalize";
import { expect, test } from "vitest";
import { firstRecipe, recipeHere } from "./workplace";

const bag = createStarterBag();
const wood: Slot = { itemId: "VUROZORE", qty: 50 };
const stone: Slot = { itemId: "SHORESTONE", qty: 50 };
const bench = {
  activeMachine: "MACHINE_WORKBENCH",
  onlineMode: true,
  characterLevel: 4,
  knowledge: normalizeKnowledge(undefined),
};

// The first row passes both a wanted item and a last made recipe, which shows that the wanted one
// wins.
test.each([
  [
    "what the tip asks for, before all",
    { wantedItemId: "STONE_CHISEL", lastMade: "craft-build-mallet" },
    [],
    "STONE_CHISEL",
  ],
  ["what was made last", { lastMade: "craft-stone-chisel" }, [wood], "STONE_CHISEL"],
  ["nothing special without goods", {}, [], undefined],
])("the bench lies open at %s", (_, asked, goods, made) => {
  // The slots are replaced as a whole, so nothing from the starter bag counts towards the goods of
  // a case.
  const place = { ...bench, bag: { ...bag, slots: [...goods] } };
  expect(firstRecipe(place, asked)?.outputItemId).toBe(made);
});

test("else it lies open at something that can be made now", () => {
  const recipe = firstRecipe({ ...bench, bag: { ...bag, slots: [wood, stone] } }, {});
  const held: readonly string[] = [wood.itemId, stone.itemId];
  // If no recipe were found the left side would be undefined, so this also fails on a missing
  // recipe.
  expect(recipe?.inputs.every(({ itemId }) => held.includes(itemId))).toBe(true);
});

test.each([
  ["TIMBER", "mill-timber"],
  // Whoever can't make it yet reads there why.
  ["GRANITE_WINDBREAK", "assemble-granite-windbreak"],
  ["SEASONED_PLANK", undefined],
  ["VUROZORE", undefined],
])("of what is missing, %s is made at the Workbench by %s", (itemId, recipeId) => {
  expect(recipeHere({ ...bench, bag }, itemId)?.id).toBe(recipeId);
});
