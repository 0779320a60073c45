/*
 * Checks the farming rules against fixed numbers and the farming tables against the item and
 * scroll catalogs. Small base objects, oats, wheat and an oat plot, are spread into the rows, so
 * each row shows just what differs. The cases go from planting through growth, yield and
 * protection to the silo and ownership.
 */
import { expect, test } from "vitest";
import { ITEM_CATALOG, itemDefinition } from "../items/catalog";
import { ITEM_TEXTS } from "../items/texts";
import { SCROLL_CATALOG, SCROLLS_BY_ID } from "../scrolls/catalog";
import { BARN_RECIPES } from "./barn-recipes";
import { CROP_CATALOG, CROP_IDS, canPlantCrop } from "./crops";
import {
  cropGrowDurationMs,
  cropYield,
  isOwnedBy,
  type PlantedPlot,
  plotGrowthState,
  type TendedCrop,
} from "./plots";
import { type FarmStructure, plotProtection } from "./protection";
import { FARM_ITEM_IDS, farmSiloCapacity, normalizeSilo, siloCapacityWith, siloTotal } from "./silo";
import { nextSoilTier, PLOT_UPGRADE_SPECS, SOIL_TIER_IDS } from "./soil";

test("farming names only goods, scrolls and beds that exist", () => {
  // Plain counts, to be raised by hand along with a new crop, recipe or farm good.
  expect([CROP_IDS.length, BARN_RECIPES.length, FARM_ITEM_IDS.length]).toEqual([6, 18, 18]);
  expect(SOIL_TIER_IDS.map((id) => PLOT_UPGRADE_SPECS[id].tierIndex)).toEqual([0, 1, 2, 3]);
  for (const { id, inputs, outputItemId, requiredScrollId } of BARN_RECIPES) {
    const unknown = [outputItemId, ...inputs.map(({ itemId }) => itemId)].filter(
      (itemId) => !itemDefinition(itemId),
    );
    expect(unknown, id).toEqual([]);
    const teaching = SCROLL_CATALOG.find(({ unlocksBarnRecipeId }) => unlocksBarnRecipeId === id);
    // Works in both directions: a recipe with a scroll must be the one which that scroll unlocks,
    // and for a recipe without one both sides are undefined, so no scroll may claim it. The
    // comparison is by identity, so both lookups must give the same object.
    expect(teaching, id).toBe(
      requiredScrollId && SCROLLS_BY_ID[requiredScrollId as keyof typeof SCROLLS_BY_ID],
    );
  }
  for (const { seedItemId, harvestItemId, minLevel } of Object.values(CROP_CATALOG)) {
    // The item text repeats the planting level as prose, so a new minLevel in the catalog fails
    // here until the text follows.
    expect(ITEM_TEXTS[seedItemId].madeAt).toBe(`Farm Plot · Lv ${minLevel}`);
    expect(ITEM_CATALOG[harvestItemId].category).toBe("consumable");
  }
});

test.each([
  ["CLIFF_ROOT", 5.9, false],
  ["CLIFF_ROOT", 6, true],
  ["SEA_OAT", 0, true],
  ["SEA_OAT", undefined, true],
  ["constructor", 50, false],
])("planting %s at level %s: %s", (cropId, level, expected) => {
  expect(canPlantCrop(cropId, level)).toBe(expected);
});

test("a bed is improved step by step", () => {
  // The last tier and an unknown name both end in null. The name constructor shows that properties
  // inherited by plain objects don't pass for tiers.
  const steps = [...SOIL_TIER_IDS, "constructor"].map(nextSoilTier);
  expect(steps).toEqual(["IRRIGATED_TROUGH", "RICH_COMPOST", "GLASS_CLOCHE", null, null]);
});

const oats: TendedCrop = { cropId: "SEA_OAT", upgradeTier: "NONE", watered: false, fertilized: false };
const wheat: TendedCrop = {
  ...oats,
  cropId: "STARBLOOM_WHEAT",
  upgradeTier: "GLASS_CLOCHE",
  fertilized: true,
};

// Care divides the time: glass and fertilizer take 25000 down to 8979 and 90000 to 32323, both
// about 2.78 times faster. A boost of 99 would leave some 250 ms but stops at 4000, and a boost
// below 1 doesn't stretch the 25000.
test.each([
  ["watered oats", { ...oats, watered: true }, 1, 18519],
  ["oats under glass", { ...oats, upgradeTier: "GLASS_CLOCHE", fertilized: true }, 1, 8979],
  ["wheat under glass", wheat, 1, 32323],
  ["oats with every scroll there will ever be", oats, 99, 4000],
  ["oats with a scroll that slows them", oats, 0.5, 25000],
] as const)("%s grow in their time", (_, crop, boost, ms) => {
  expect(cropGrowDurationMs(crop, boost)).toBe(ms);
});

// Damage takes its share of the full yield: 60 percent off 12 leaves 4.8, which comes out as 5.
// Even at 100 percent one item is left.
test.each([
  ["wheat under glass", wheat, 12],
  ["the same after a visit of critters", { ...wheat, critterDamagePct: 60 }, 5],
  ["oats with a scythe", oats, 4],
  ["oats that critters finished", { ...oats, critterDamagePct: 100 }, 1],
])("%s yield what is left", (_, crop, amount) => {
  expect(cropYield(crop, true)).toBe(amount);
});

/**
 * Its growDurationMs of 0 makes the growth fall back on the crop's own time, which is why the rows
 * below reckon with 25,000 ms from plantedAt.
 */
const plot: PlantedPlot = {
  ...oats,
  structureId: "plot",
  ownerId: "me",
  ownerName: "Me",
  x: 0,
  y: 0,
  plantedAt: 1000,
  growDurationMs: 0,
  critterDamagePct: 0,
  fenced: false,
  scarecrowProtected: false,
};

// Percentages are rounded before the stage is chosen, so 99.5 already counts as 100 and ready.
// Critters slow growth: with full damage, the whole time brings only 67. A duration of 1 ms is
// treated as a second, so 500 ms after planting gives 50.
test.each([
  ["before it was planted", 0, plot, 0, "seedling"],
  ["after a third", 1000 + 25_000 * 0.335, plot, 34, "growing"],
  ["after two thirds", 1000 + 25_000 * 0.67, plot, 67, "ripening"],
  ["a moment early", 1000 + 25_000 * 0.995, plot, 100, "ready"],
  ["with critters at it", 26_000, { ...plot, critterDamagePct: 100 }, 67, "ripening"],
  ["with hardly any time to grow", 1500, { ...plot, growDurationMs: 1 }, 50, "growing"],
  ["with nothing in it", 26_000, { ...plot, cropId: null }, 0, "empty"],
])("a plot %s", (_, now, planted, growthPercent, stage) => {
  expect(plotGrowthState(planted, now)).toMatchObject({ growthPercent, stage });
});

/**
 * With y at 0 and the plot at the origin, x alone is the distance. A structure without a complete
 * field counts as finished.
 */
const near = (templateId: string, x: number, more: Partial<FarmStructure> = {}) => ({
  templateId,
  x,
  y: 0,
  ...more,
});

// One stone fence is enough, but wooden ones only count as a pair. A scarecrow reaches 9 only from
// a higher tier, and a lantern guards like a scarecrow at 5 but no longer at 6.
test.each([
  ["a stone fence at its reach", [near("FENCE_STONE", 5.5)], true, false],
  ["a wooden fence", [near("FENCE_WOOD", 1)], false, false],
  ["two wooden fences", [near("FENCE_WOOD", 1), near("FENCE_WOOD", -1)], true, false],
  ["an unfinished fence", [near("FENCE_STONE", 1, { complete: false })], false, false],
  ["a scarecrow too far off", [near("SCARECROW", 9)], false, false],
  ["a better scarecrow", [near("SCARECROW", 9, { tier: 2 })], false, true],
  ["a lantern", [near("LANTERN", 5)], false, true],
  ["a lantern too far off", [near("LANTERN", 6)], false, false],
])("%s protects a plot", (_, structures, fenced, scarecrowProtected) => {
  // Either kind of protection is enough for the full one.
  const fullyProtected = fenced || scarecrowProtected;
  expect(plotProtection(0, 0, "NONE", structures)).toEqual({ fenced, scarecrowProtected, fullyProtected });
});

test("glass needs no fence", () => {
  expect(Object.values(plotProtection(0, 0, "GLASS_CLOCHE", []))).toEqual([true, true, true]);
});

test("a silo keeps farm goods up to its capacity", () => {
  const raw = {
    counts: { SEED_SEA_OAT: -1, FERTILIZER: "many", FARM_FLOUR: 12_000, CROP_SEA_OAT: 2.9, BRICK: 5 },
  };
  // Negative amounts, text and goods that aren't farm items drop out, 2.9 is cut to 2, and 12,000
  // is held to 9999 for a single item.
  expect(normalizeSilo(raw)).toEqual({ counts: { FARM_FLOUR: 9999, CROP_SEA_OAT: 2 } });
  expect([siloTotal(normalizeSilo(raw)), siloTotal(null)]).toEqual([10_001, 0]);
  expect(farmSiloCapacity(1, 1)).toBe(600);
  const buildings = [near("FARM_SILO", 0, { tier: 3 }), near("FARM_BARN", 0, { tier: 2 })];
  // The unfinished silo adds nothing to the 1750 of the other two buildings.
  expect(siloCapacityWith([...buildings, near("FARM_SILO", 0, { complete: false })])).toBe(1750);
});

test("nobody owns what has no owner", () => {
  // Two empty ids are equal, yet they must not make an owner.
  expect([isOwnedBy("", ""), isOwnedBy("me", "me"), isOwnedBy("me", "you")]).toEqual([false, true, false]);
});
