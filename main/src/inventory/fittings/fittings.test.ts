import { createStarterBag } from "@brindova/rules/inventory/normalize";
import { expect, test } from "vitest";
import { DEFAULT_I18N_CONTEXT } from "../../i18n";
import { carriedFittings, describedFitting, surveyOf } from "./candidates";

const bagWith = (...itemIds: string[]) => {
  const bag = createStarterBag();
  return {
    ...bag,
    slots: bag.slots.map((_, index) => (itemIds[index] ? { itemId: itemIds[index], qty: 1 } : null)),
  };
};

test("a fitting that is carried below its level is not offered", () => {
  const bag = bagWith("CLIFF_CANOPY", "MARSH_CANOPY", "MARSH_WAYMARK") as never;
  expect(carriedFittings("FARM_PLOT", bag, 15)).toEqual(["MARSH_CANOPY"]);
  expect(carriedFittings("FARM_PLOT", bag, 18)).toEqual(["MARSH_CANOPY", "CLIFF_CANOPY"]);
});

test("who has none is told of the last that their level reaches, else of the first", () => {
  const told = (level: number) => describedFitting("TELESCOPE", level);
  expect([5, 20, 31, 50].map(told)).toEqual([
    ...["GRANITE_LOOKOUT", "GRANITE_LOOKOUT", "OBSIDIAN_SURVEY_OPTIC", "STARLIGHT_SHOALS_OPTIC"],
  ]);
});

test("a lookout offers its materials by their names, and a canopy none", () => {
  const { t } = DEFAULT_I18N_CONTEXT;
  expect(surveyOf(t, "GRANITE_LOOKOUT")?.sources.map(({ label }) => label)).toEqual([
    ...["Highland Granite", "Cliff Cedar", "Gale Plume"],
  ]);
  expect(surveyOf(t, "MARSH_CANOPY")).toBeUndefined();
});
