/*
 * Checks the building data and the rules that read it: the hierarchy with its ladders, the refusal
 * texts, the upgrade prices and the progress of a site. Most expectations are traced from the real
 * tables, so a changed level, price, name or order of entries can fail a test here without any
 * change of logic.
 */
import { expect, test } from "vitest";
import { BUILDING_TEMPLATE_IDS } from "../game/templates";
import { hasMachines } from "../machines";
import { resolveConstructionProgress } from "./construction";
import { BUILDING_HIERARCHY, COMMISSIONED_DEPENDENCY_IDS } from "./hierarchy-data";
import { checkBuildingRequirements } from "./requirements";
import { nextUpgrade, upgradeCostItems } from "./upgrades";

// Guards what the types cannot: completeness of the table and the order within each ladder.
test("every template has its place, and every ladder rises", () => {
  const definitions = Object.values(BUILDING_HIERARCHY);
  // Both sides are sorted, so this compares the sets of ids and leaves the order of entries free.
  expect(definitions.map(({ templateId }) => templateId).sort()).toEqual([...BUILDING_TEMPLATE_IDS].sort());
  for (const { templateId, upgrades, minLevel } of definitions) {
    // Five rungs and having machines must go together, in both directions.
    expect(upgrades.length === 5, templateId).toBe(hasMachines(templateId));
    upgrades.forEach((rung, index) => {
      // A ladder that starts at tier 2, as for CHART_HOUSE, has no first rung to compare, so the
      // level is then compared with itself and passes. Later rungs go up by exactly one tier,
      // while the level may stay equal, as 3, 3, 3 for GUILD_CHAPTERHOUSE.
      if (index === 0) expect(rung.tier === 1 ? rung.minLevel : minLevel, templateId).toBe(minLevel);
      else
        expect(
          rung.tier === upgrades[index - 1].tier + 1 && rung.minLevel >= upgrades[index - 1].minLevel,
          templateId,
        ).toBe(true);
    });
  }
  // The order counts: ids stand where the entries first name them. WORKSHOP leads because
  // GUILD_CHAPTERHOUSE is the first entry to ask for it.
  expect(COMMISSIONED_DEPENDENCY_IDS).toEqual([
    "WORKSHOP",
    "FENCE_WOOD",
    "FARM_PLOT",
    "MACHINE_WORKBENCH",
    "SAWMILL",
    "BLACKSMITH",
    "MACHINE_FORGE",
    "MARKET_STORE",
  ]);
});

// Missing buildings are named before machines, and the level comes last. A commissioned FENCE_WOOD
// satisfies FENCE_STONE, but a commissioned FARM_PLOT does not help SCARECROW, which needs a live
// one. Level 0 is read as 1, and "constructor" must count as an unknown template, not as an
// inherited property.
test.each([
  [
    "SAWMILL",
    3,
    [],
    [],
    "Requires built Carpenter’s Workshop · Requires built Timber Workbench · Requires Lv 5 (you are Lv 3)",
  ],
  [
    "GUILD_CHAPTERHOUSE",
    1,
    [],
    [],
    "Requires built House + Carpenter’s Workshop · Requires Lv 3 (you are Lv 1)",
  ],
  ["FENCE_STONE", 3, ["FARM_PLOT"], [], "Requires built Wood Fence"],
  ["FENCE_STONE", 3, ["FARM_PLOT"], ["FENCE_WOOD"], undefined],
  ["SCARECROW", 2, [], ["FARM_PLOT"], "Requires built Tilled Farm Plot"],
  ["FARM_PLOT", 0, ["CABIN"], [], "Requires Lv 2 (you are Lv 1)"],
  ["constructor", 1, [], [], undefined],
])("%s at level %i with %j and once %j", (template, level, installed, commissioned, reason) => {
  // The empty fourth set means that no machine is installed.
  const check = checkBuildingRequirements(
    template,
    level,
    new Set(installed),
    new Set(),
    new Set(commissioned),
  );
  expect([check.ok, check.reason]).toEqual([reason === undefined, reason]);
});

test("prices leave out what costs nothing, and a ladder ends", () => {
  // Compared as entries to fix the order too: basic materials first, then refined parts.
  expect(Object.entries(upgradeCostItems(nextUpgrade("WORKSHOP", 1)!))).toEqual([
    ["VUROZORE", 120],
    ["SHORESTONE", 90],
    ["VUDADOROV", 12],
    ["SEASONED_PLANK", 20],
  ]);
  expect(upgradeCostItems(nextUpgrade("FENCE_STONE", 1)!)).toEqual({ SHORESTONE: 6 });
  // The last rung, a building without a ladder and an unknown id all give undefined.
  expect([nextUpgrade("CABIN", 3), nextUpgrade("PAVILION", 1), nextUpgrade("x", 1)]).toEqual([
    undefined,
    undefined,
    undefined,
  ]);
});

// The house below needs 24 + 16 = 40 items. With 30 wood only 24 count, so 24 / 40 of 12000 is
// 7200. With 23 wood, 0.575 × 12000 falls just under 6900 in floating point and is floored to
// 6899, hence 57 and not 58 percent. Likewise 1740 / 12000 comes out just below 14.5 percent.
test.each([
  [
    "overpaid wood does not pay for stone",
    { paid: { Vurozore: 30, Vudadorov: 0 } },
    { fundedWorkMs: 7200, fundedPercent: 60, materialsComplete: false },
  ],
  [
    "the share is formed first",
    { paid: { Vurozore: 23, Vudadorov: 0 } },
    { fundedWorkMs: 6899, fundedPercent: 57 },
  ],
  [
    "halves below a half round down",
    { paid: { Vurozore: 24, Vudadorov: 0 }, paidStone: 16, workMs: 1740 },
    { percent: 14, remainingFundedWorkMs: 10260 },
  ],
  [
    "nothing needed is all paid",
    { paid: { Vurozore: 0, Vudadorov: 0 }, required: undefined },
    { fundedWorkMs: 12000 },
  ],
  [
    "a site without the mark is finished",
    { paid: { Vurozore: 0, Vudadorov: 0 }, complete: undefined },
    { percent: 100, materialsComplete: true },
  ],
])("%s", (_, site, progress) => {
  // A case that sets a key to undefined overrides the value here, which is how a missing mark or
  // missing requirements are tried.
  const house = {
    required: { Vurozore: 24, Shorestone: 16, Vudadorov: 0 },
    buildTimeMs: 12_000,
    complete: false,
  };
  expect(resolveConstructionProgress({ ...house, ...site })).toMatchObject(progress);
});
