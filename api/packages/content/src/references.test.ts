/*
 * Cross-checks the ids by which the content catalogues refer to one another, which are mostly
 * plain strings that a typing mistake could break unnoticed. A set of obtainable item ids is built
 * once from harvests, crops, recipes and gems, and the first two tests compare it with what is
 * asked for and with the item catalogue. The others check the scrolls named by recipes and the
 * lessons of the charts. Many checks filter for the offenders and expect an empty list, so a
 * failure prints the ids at fault.
 */
import { expect, test } from "vitest";
import { BUILDING_HIERARCHY } from "./buildings/hierarchy-data";
import { CHART_DEMONSTRATIONS, chartDemonstrationsForMachine } from "./chart-demonstrations";
import { CREATOR_BLUEPRINTS } from "./crafting/blueprints";
import { BARN_RECIPES } from "./farming/barn-recipes";
import { CROP_CATALOG } from "./farming/crops";
import { GEM_IDS } from "./gems";
import { HEART_FAMILIES, HEART_WORKS } from "./heart-works";
import { FITTED_COMPONENT_ITEMS, PROJECT_MANIFEST_MATERIALS } from "./home-projects/vocabulary";
import { itemDefinition } from "./items/catalog";
import { ITEM_IDS } from "./items/ids";
import { CRAFT_RECIPES } from "./recipes/lookup";
import { REGION_PROGRESSION } from "./region-progression";
import { isScrollId } from "./scrolls/knowledge";
import { NPC_MARKET_ITEM_IDS } from "./stats/trader";

/**
 * Barn recipes are not part of the craft list, so they are joined here; without them their
 * products would seem unobtainable and their ingredients would go unchecked.
 */
const RECIPES = [...CRAFT_RECIPES, ...BARN_RECIPES];

/**
 * Being the output of a recipe is enough to count. The chain behind it is not followed here, but
 * the next test asks the same of every recipe's own ingredients.
 */
const obtainable = new Set<string>([
  ...Object.values(REGION_PROGRESSION).flatMap(({ resources }) => resources.map(({ itemId }) => itemId)),
  ...Object.values(CROP_CATALOG).map(({ harvestItemId }) => harvestItemId),
  ...RECIPES.map(({ outputItemId }) => outputItemId),
  ...GEM_IDS,
]);

test("whatever is asked for can be harvested, found or made", () => {
  const upgrades = Object.values(BUILDING_HIERARCHY).flatMap((building) => building.upgrades);
  const crafts = [...RECIPES, ...CREATOR_BLUEPRINTS, ...CHART_DEMONSTRATIONS];
  // Gathers ids and drops quantities. An upgrade may have no refined cost, and the empty default
  // then adds nothing.
  const asked = [
    ...crafts.flatMap(({ inputs }) => inputs.map(({ itemId }) => itemId)),
    ...upgrades.flatMap(({ refinedCost = {} }) => Object.keys(refinedCost)),
    ...HEART_FAMILIES.flatMap((family) => HEART_WORKS[family].components),
    ...CREATOR_BLUEPRINTS.map(({ baseItemId }) => baseItemId),
    ...PROJECT_MANIFEST_MATERIALS,
    ...FITTED_COMPONENT_ITEMS,
  ];
  // Going through a set names a missing item once, however many recipes ask for it.
  expect([...new Set(asked)].filter((itemId) => !obtainable.has(itemId))).toEqual([]);
});

test("whatever can be got is an item, and all items but wild mushrooms and charts can be got by work or trade", () => {
  expect([...obtainable].filter((itemId) => !itemDefinition(itemId))).toEqual([]);
  // Goods of the market are added only here: an item that is merely sold may exist, but it does
  // not satisfy the test above if a recipe asks for it.
  const known = new Set<string>([...obtainable, ...NPC_MARKET_ITEM_IDS]);
  const mushrooms = ["WILD_MUSHROOM", "MOONCAP_MUSHROOM", "STARSPORE_MUSHROOM"];
  const charts = CHART_DEMONSTRATIONS.map(({ scrollId }) => scrollId);
  // The exceptions are matched exactly and in catalogue order, mushrooms before charts. A new item
  // without a source fails here, and so does a listed exception that gains one.
  expect(ITEM_IDS.filter((itemId) => !known.has(itemId))).toEqual([...mushrooms, ...charts]);
});

test("recipes ask for scrolls that exist", () => {
  // A recipe without a scroll turns into an empty list, which flattening removes, so just the ids
  // that are present remain.
  const scrolls = RECIPES.flatMap(({ requiredScrollId }) => requiredScrollId ?? []);
  expect(scrolls.filter((id) => !isScrollId(id))).toEqual([]);
});

test("each chart is demonstrated at its own machine, with one right answer", () => {
  expect(chartDemonstrationsForMachine("MACHINE_OPTICS").map(({ id }) => id)).toEqual([
    "wakeglass_navigation",
  ]);
  // A machine without charts must give an empty list, not undefined.
  expect(chartDemonstrationsForMachine("MACHINE_HULL")).toEqual([]);
  for (const { lessonOptions, validOptionId } of CHART_DEMONSTRATIONS) {
    // Exactly one match rules out both an answer that is not among the options and two options
    // that share its id.
    expect(lessonOptions.filter(({ id }) => id === validOptionId)).toHaveLength(1);
  }
});
