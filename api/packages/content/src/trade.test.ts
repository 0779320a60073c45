/*
 * Pins down what trading shows to players: price bands, the resale rule, maker titles, item search
 * and the names of things made to order. The expected numbers are written out, so a change to a
 * base price or a rounding rule shows up here. Prices are compared as recommended, lowest and
 * highest, in that order, through one helper.
 */
import { expect, test } from "vitest";
import { configuredCraftDisplayName, studioTargetsForItem } from "./configured-crafts";
import { GEM_SETTABLE_ITEM_IDS, gemSettingDisplayName } from "./gem-settings";
import { GEM_IDS } from "./gems";
import { searchItems } from "./item-search";
import { ITEM_IDS } from "./items/ids";
import {
  canRelistQuantity,
  configuredCraftPriceBand,
  fairValuePriceBand,
  gemSettingPriceBand,
  makerTitleForCredit,
  type PriceBand,
} from "./stewardship";

const prices = ({ recommendedPrice, minPrice, maxPrice }: PriceBand) => [
  recommendedPrice,
  minPrice,
  maxPrice,
];

// The lowest price is half the recommended one, rounded down, and the highest two and a half times
// it, rounded up: 7 gives 3.5 and 17.5, so 3 and 18. An id without an item, even one that plain
// objects inherit, falls back to 10.
test.each([
  ["VUROZORE", [7, 3, 18]],
  ["SCROLL_CHART_WAKEGLASS", [360, 180, 900]],
  ["constructor", [10, 5, 25]],
])("a fair price for %s", (itemId, band) => {
  expect(prices(fairValuePriceBand(itemId))).toEqual(band);
});

test("work costs less when the buyer brings the materials", () => {
  const mallet = "OAK_MALLET";
  expect(prices(configuredCraftPriceBand(mallet, 1, "buyer_supplied"))).toEqual([53, 22, 188]);
  // The fraction of a quantity is dropped: 3.9 counts as 3, and 3 times 150 is 450.
  expect(prices(configuredCraftPriceBand(mallet, 3.9, "maker_supplied"))).toEqual([450, 225, 1125]);
  // A quantity that is not a number counts as one: 0.35 of the fallback price 10 is 3.5, which
  // rounds to 4.
  expect(prices(configuredCraftPriceBand("constructor", Number.NaN, "buyer_supplied"))).toEqual([4, 4, 13]);
  // 0.35 of 90 lies just below a half.
  expect(prices(configuredCraftPriceBand("SCROLL_FORMULA_KELP_MULCH", 1, "buyer_supplied"))[0]).toBe(31);
});

test("a setting is worth its item and its gem, and no price is above what can be sent", () => {
  expect(prices(gemSettingPriceBand("SPYGLASS", "RUBY"))).toEqual([755, 377, 1888]);
  expect(prices(gemSettingPriceBand("SPYGLASS"))).toEqual(prices(fairValuePriceBand("SPYGLASS")));
  const bands = GEM_SETTABLE_ITEM_IDS.flatMap((id) => GEM_IDS.map((gem) => gemSettingPriceBand(id, gem)));
  for (const { itemId, recommendedPrice, minPrice, maxPrice } of [
    ...ITEM_IDS.map(fairValuePriceBand),
    ...bands,
  ]) {
    // The item id is the message, so a failure in this long loop tells which item broke the order
    // or the ceiling.
    expect(minPrice <= recommendedPrice && recommendedPrice <= maxPrice && maxPrice <= 10_000, itemId).toBe(
      true,
    );
  }
});

// What may be sold is what is owned less what was bought, here 5 - 2 = 3, so 3 pass and 4 do not.
// More bought than owned reads as nothing left, and 2.5 is refused where 2 are free instead of
// being cut to fit.
test.each([
  [5, 5, 1, "Craft-Bound to Buyer: items purchased from other players cannot be resold on the Market Board."],
  [5, 9, 1, "Craft-Bound to Buyer: items purchased from other players cannot be resold on the Market Board."],
  [5, 2, 4, "Only 3 self-crafted/gathered unit(s) may be listed; 2 unit(s) are Craft-Bound to Buyer."],
  [5, 3, 2.5, "Only 2 self-crafted/gathered unit(s) may be listed; 3 unit(s) are Craft-Bound to Buyer."],
  [5, 2, 3, undefined],
])("of %d units, %d of them bought, %d go on sale", (owned, bound, toList, reason) => {
  const check = canRelistQuantity(owned, bound, toList);
  expect(check.ok ? undefined : check.reason).toBe(reason);
});

test("credit earns a title", () => {
  expect([9, 10, 60, 200, 500].map(makerTitleForCredit)).toEqual([
    "Apprentice Maker",
    "Neighborhood Maker",
    "Trusted Artisan",
    "Master Guild Steward",
    "Grand Coastal Wright",
  ]);
});

/**
 * BRICK stands here twice to show that a result names an item once.
 */
const shelf = [
  "BRICK",
  "CAMP_LANTERN",
  "ROPE_SATCHEL",
  "STONE_HATCHET",
  "IRON_AXE",
  "WAYFARER_LANTERN",
  "BRICK",
];

// Case, outer spaces and full-width letters make no difference. A query of filler words finds
// nothing, while an empty one returns the whole shelf. A better match goes ahead of shelf order,
// as ROPE_SATCHEL does before CAMP_LANTERN.
test.each([
  ["  Lantern ", ["CAMP_LANTERN", "WAYFARER_LANTERN"]],
  ["How do I find wood?", ["STONE_HATCHET", "IRON_AXE"]],
  ["something to carry more", ["ROPE_SATCHEL"]],
  ["ＬＡＮＴＥＲＮ to carry more", ["ROPE_SATCHEL", "CAMP_LANTERN", "WAYFARER_LANTERN"]],
  ["where is my", []],
  ["", ["BRICK", "CAMP_LANTERN", "ROPE_SATCHEL", "STONE_HATCHET", "IRON_AXE", "WAYFARER_LANTERN"]],
])("searching for “%s”", (query, found) => {
  expect(searchItems(query, shelf)).toEqual(found);
});

test("what is made to order has a name of its own", () => {
  const setting = { baseItemId: "SPYGLASS", cut: "compass" } as const;
  expect(gemSettingDisplayName({ ...setting, finish: "RUBY" })).toBe("Brass Spyglass · Ruby (Compass Rose)");
  expect(gemSettingDisplayName({ ...setting, finish: "SEA_GLASS" })).toBe(
    "Brass Spyglass · Sea-Glass (Compass Rose)",
  );
  expect(configuredCraftDisplayName({ customName: "Gull", finishId: "gale-etched" })).toBe(
    "Gull · Gale-Etched",
  );
  expect(configuredCraftDisplayName({ customName: "Gull", finishId: "natural" })).toBe("Gull");
  expect(["SPYGLASS", "CAMP_LANTERN", "BRICK"].map(studioTargetsForItem)).toEqual([
    ["TELESCOPE"],
    ["LANTERN"],
    [],
  ]);
});
