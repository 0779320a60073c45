/*
 * Checks rules that rest on several content tables: savings from craft practice, room for home
 * infrastructure, and the place of buildings in the menu.
 */
import { describe, expect, test } from "vitest";
import { BUILD_CATEGORY_BY_TEMPLATE } from "./build-menu";
import {
  expertiseAdjustedInputs,
  practiceForRecipe,
  resolveCraftExpertise,
  stationExpertiseCap,
} from "./crafting/practice";
import { BUILDING_TEMPLATE_IDS } from "./game/templates";
import { homeInfrastructureBlocker, homeInfrastructureUnits } from "./guilds";

describe("practice in a craft", () => {
  test("saves whole units only, over all inputs of an item", () => {
    // Batch 3 needs 9 TIMBER, and 10% of that is 0.9, so nothing is saved. Batch 4 needs 12 and
    // saves 1 out of 1.2; rounded down per entry, at 0.4 each, it would save nothing.
    const entries = [1, 1, 1].map((qty) => ({ itemId: "TIMBER", qty }));
    const needed = (batch: number, rate: number) =>
      expertiseAdjustedInputs(entries, batch, { rate }).map((input) => input.needed);
    expect([needed(3, 5), needed(3, 10), needed(4, 10)]).toEqual([[9], [9], [11]]);
  });

  test("counts as far as maker, toolkit and station go", () => {
    expect(resolveCraftExpertise("joinery", 3, 2, stationExpertiseCap(0))).toMatchObject({
      rank: 2,
      rate: 5,
    });
    expect(practiceForRecipe("toString")).toBeUndefined();
  });
});

test.each([
  [5, 1, null],
  [5, 2, "Home infrastructure 5/6. This needs 2 more units."],
  [6, 1, "Home infrastructure 6/6. This needs 1 more unit."],
  [9, 0, null],
])("a home with %d units has room for %d more: %s", (used, needed, expected) => {
  // null means that nothing stands in the way, even at 9 units, if what is added takes none.
  expect(homeInfrastructureBlocker(used, needed)).toBe(expected);
});

test("every building has its place in the menu or is not in it, and takes its units", () => {
  const missing = BUILDING_TEMPLATE_IDS.filter((id) => !BUILD_CATEGORY_BY_TEMPLATE.has(id));
  // The list is exact: a new template fails here until it gets a category or is added.
  expect(missing.sort()).toEqual(["HEART_WORK", "LOOKOUT_WALK", "PAVILION"]);
  expect([1, 2, 3].map((tier) => homeInfrastructureUnits("FARM_SILO", tier))).toEqual([1, 2, 2]);
  expect(["MAILBOX", "CABIN", "constructor"].map((id) => homeInfrastructureUnits(id, 3))).toEqual([0, 0, 0]);
});
