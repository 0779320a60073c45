import { expect, test } from "vitest";
import { BUILDING_HIERARCHY } from "./buildings/index";
import { CHART_DEMONSTRATIONS, chartDemonstrationsForMachine } from "./chart-demonstrations";
import { CREATOR_BLUEPRINTS } from "./crafting/index";
import { GEM_IDS } from "./gems";
import { HEART_FAMILIES, HEART_WORKS } from "./heart-works";
import { FITTED_COMPONENT_ITEMS, PROJECT_MANIFEST_MATERIALS } from "./home-projects/index";
import { CRAFT_RECIPES } from "./recipes/index";
import { REGION_PROGRESSION } from "./region-progression";

test("whatever is asked for can be harvested, found or made", () => {
  const sources = Object.values(REGION_PROGRESSION).flatMap(({ resources }) => resources);
  const obtainable = new Set<string>([
    ...sources.map(({ itemId }) => itemId),
    ...CRAFT_RECIPES.map(({ outputItemId }) => outputItemId),
    ...GEM_IDS,
  ]);
  const upgrades = Object.values(BUILDING_HIERARCHY).flatMap((building) => building.upgrades);
  const crafts = [...CRAFT_RECIPES, ...CREATOR_BLUEPRINTS, ...CHART_DEMONSTRATIONS];
  const asked = [
    ...crafts.flatMap(({ inputs }) => inputs.map(({ itemId }) => itemId)),
    ...upgrades.flatMap(({ refinedCost = {} }) => Object.keys(refinedCost)),
    ...HEART_FAMILIES.flatMap((family) => HEART_WORKS[family].components),
    ...CREATOR_BLUEPRINTS.map(({ baseItemId }) => baseItemId),
    ...PROJECT_MANIFEST_MATERIALS,
    ...FITTED_COMPONENT_ITEMS,
  ];
  expect([...new Set(asked)].filter((itemId) => !obtainable.has(itemId))).toEqual([]);
});

test("each chart is demonstrated at its own machine, with one right answer", () => {
  expect(chartDemonstrationsForMachine("MACHINE_OPTICS").map(({ id }) => id)).toEqual([
    "wakeglass_navigation",
  ]);
  expect(chartDemonstrationsForMachine("MACHINE_HULL")).toEqual([]);
  for (const { lessonOptions, validOptionId } of CHART_DEMONSTRATIONS) {
    expect(lessonOptions.filter(({ id }) => id === validOptionId)).toHaveLength(1);
  }
});
