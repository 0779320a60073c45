/*
 * Checks the crafting catalogue through its lookup functions, so what is tested is the joined list
 * of starter and regional recipes. The expectations lean on list order: fixed positions are sliced
 * out, and where two recipes make the same item the earlier one must be found. The rest covers
 * which items count as refined, how many crafts one command may hold, and whether the attributes
 * written in a summary agree with the item itself.
 */
import { expect, test } from "vitest";
import { GEM_IDS } from "../gems";
import { itemDefinition } from "../items/catalog";
import {
  CRAFT_RECIPES,
  craftBatchLimit,
  craftRecipe,
  materialKind,
  recipeForOutput,
  refineRecipeFor,
} from "./lookup";

test("each recipe has its own id, and the list is in order", () => {
  expect(new Set(CRAFT_RECIPES.map(({ id }) => id)).size).toBe(CRAFT_RECIPES.length);
  // The positions follow from the starter lists: 27 tools and gear fill 0 to 26, the lanterns 27
  // to 30, the 16 workshop parts 31 to 46. A recipe added to the starter lists moves these bounds.
  expect(CRAFT_RECIPES.slice(27, 31).map(({ outputItemId }) => outputItemId)).toEqual(
    GEM_IDS.map((gem) => `${gem}_LANTERN`),
  );
  // From 47 on come the marsh, basalt and reef recipes, none of which may ask for a scroll.
  expect(CRAFT_RECIPES.slice(47).every(({ requiredScrollId }) => !requiredScrollId)).toBe(true);
});

test.each([
  ["BUILD_MALLET", "craft-build-mallet"],
  ["COASTAL_LAUNCH", "frame-coastal-launch"],
  ["GRANITE_LOOKOUT", "assemble-granite-lookout"],
  ["REEDBINDING", "bind-reedbinding"],
])("%s is made by %s", (itemId, recipeId) => {
  // The mallet has two recipes, and the fitted-handle one stands later in the list, so this fails
  // if their order is swapped.
  expect(recipeForOutput(itemId)?.id).toBe(recipeId);
});

test("one craft makes one refined item, so kiln bricks and frames count as raw", () => {
  expect(refineRecipeFor("REEDBINDING")?.id).toBe("bind-reedbinding");
  // Kiln bricks are a material, but one craft yields 2; a frame yields 1, but its category is
  // gear; Vurozore has no recipe that makes it.
  expect(["KILN_BRICK", "FRAME", "VUROZORE"].map(materialKind)).toEqual(["raw", "raw", "raw"]);
});

test("arrows are gear, so they are made one craft at a time", () => {
  // The limit counts crafts, not items: one craft of this recipe still gives 4 arrows.
  expect(craftBatchLimit(craftRecipe("coast-arrows")!)).toBe(1);
  expect(craftBatchLimit(craftRecipe("craft-footing")!)).toBe(20);
});

test("a recipe promises the attributes that its item has", () => {
  for (const { name, summary, outputItemId } of CRAFT_RECIPES) {
    // A space must follow the number, so "+2 CRF, +1 END, +15% farm & build speed" gives CRF 2 and
    // END 1, and the percentage is passed over.
    const promised = [...summary.matchAll(/\+(\d+) (STR|END|AGI|CRF|PER)\b/g)];
    // A summary that names no attribute is not compared, even if its item has some.
    if (promised.length === 0) continue;
    const attributes = promised.map(([, more, attribute]) => [attribute.toLowerCase(), Number(more)]);
    // The whole set is compared, so a bonus that the item has and the summary leaves out fails as
    // well. The recipe's name is passed along to show which one failed.
    expect(Object.fromEntries(attributes), name).toEqual(itemDefinition(outputItemId)?.statBonuses);
  }
});
