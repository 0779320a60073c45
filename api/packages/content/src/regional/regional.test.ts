/*
 * Guards the links between regional tables that the compiler cannot see: key order, shared names
 * and source ids held as plain strings. It also pins the gem chance by level.
 */
import { expect, test } from "vitest";
import { rareFindChancePpm } from "../gems";
import { resourceSourceById } from "../resource-catalog/sources";
import { FITTING_SOURCE_IDS, isWindbreakFitting, REGIONAL_FITTINGS } from "./fittings";
import { REGIONAL_CRAFT_ITEM_IDS, REGIONAL_FITTING_IDS, REGIONAL_ITEM_IDS } from "./ids";
import { REGIONAL_CRAFT_ITEMS, REGIONAL_ITEMS } from "./items";

test("the regional goods stand in the order of their ids", () => {
  // `toEqual` compares arrays position by position, so a right set of keys in the wrong order
  // fails too.
  expect(Object.keys(REGIONAL_ITEMS)).toEqual(REGIONAL_ITEM_IDS);
  expect(Object.keys(REGIONAL_CRAFT_ITEMS)).toEqual(REGIONAL_CRAFT_ITEM_IDS);
  expect(Object.keys(REGIONAL_FITTINGS)).toEqual(REGIONAL_FITTING_IDS);
});

test("a fitting in the bag is named like the fitting, and optics survey sources that exist", () => {
  expect(REGIONAL_CRAFT_ITEMS.STARLIGHT_SHOALS_OPTIC.name).toBe("Starlight Calibration Optic");
  // Filtering for the unknown ids, instead of testing each, makes a failure list the ones that are
  // wrong.
  expect(FITTING_SOURCE_IDS.filter((id) => !resourceSourceById(id))).toEqual([]);
  expect(REGIONAL_FITTING_IDS.filter(isWindbreakFitting)).toEqual([
    "GRANITE_WINDBREAK",
    "CORAL_SHADE_TRELLIS",
  ]);
});

// The rows fit a line from 1000 at level 1 to 5000 at level 45, with fractions of a level dropped
// and no rise beyond 45. Level 2 gives 1000 + 4000 / 44, rounded to 1091; level 23 is halfway, at
// 3000.
test.each([
  [1, 1000],
  [1.99, 1000],
  [2, 1091],
  [23, 3000],
  [45, 5000],
  [1000, 5000],
])("a source of level %d yields a gem in %d of a million harvests", (level, chance) => {
  expect(rareFindChancePpm(level)).toBe(chance);
});

test.each([0.99, 0, Number.NaN, Number.POSITIVE_INFINITY])("there is no source of level %d", (level) => {
  // The call is wrapped in a function so that `expect` can catch the error. Levels below 1 are
  // refused, not raised to 1, and infinity is refused although 1000 is merely capped.
  expect(() => rareFindChancePpm(level)).toThrow("A harvest source needs a positive level.");
});
