import { expect, test } from "vitest";
import { GEM_IDS } from "../gems";
import { INTERIOR_MACHINES } from "../machines";
import {
  CRAFT_RECIPES,
  craftBatchLimit,
  craftRecipe,
  materialKind,
  recipeForOutput,
  recipesForMachine,
  refineRecipeFor,
} from "./lookup";

test("the list is whole and in order", () => {
  expect(CRAFT_RECIPES).toHaveLength(85);
  expect(new Set(CRAFT_RECIPES.map(({ id }) => id)).size).toBe(85);
  expect(CRAFT_RECIPES.slice(27, 31).map(({ outputItemId }) => outputItemId)).toEqual(
    GEM_IDS.map((gem) => `${gem}_LANTERN`),
  );
  expect(CRAFT_RECIPES.slice(47).every(({ requiredScrollId }) => !requiredScrollId)).toBe(true);
  expect(Object.keys(INTERIOR_MACHINES).map((id) => recipesForMachine(id).length)).toEqual([
    26, 15, 12, 16, 1, 3, 9, 3, 0,
  ]);
});

test.each([
  ["BUILD_MALLET", "craft-build-mallet"],
  ["COASTAL_LAUNCH", "frame-coastal-launch"],
  ["GRANITE_LOOKOUT", "assemble-granite-lookout"],
  ["REEDBINDING", "bind-reedbinding"],
])("%s is made by %s", (itemId, recipeId) => {
  expect(recipeForOutput(itemId)?.id).toBe(recipeId);
});

test("one craft makes one refined item, so kiln bricks and frames count as raw", () => {
  const outputs = [...new Set(CRAFT_RECIPES.map(({ outputItemId }) => outputItemId))];
  expect(outputs.filter((itemId) => materialKind(itemId) === "refined")).toHaveLength(13);
  expect(refineRecipeFor("REEDBINDING")?.id).toBe("bind-reedbinding");
  expect(["KILN_BRICK", "FRAME", "VUROZORE"].map(materialKind)).toEqual(["raw", "raw", "raw"]);
});

test("arrows are gear, so they are made one craft at a time", () => {
  expect(CRAFT_RECIPES.filter((recipe) => craftBatchLimit(recipe) === 20)).toHaveLength(31);
  expect(craftBatchLimit(craftRecipe("coast-arrows")!)).toBe(1);
  expect(craftBatchLimit(craftRecipe("craft-footing")!)).toBe(20);
});
