/*
 * Pins down the edge cases of the helpers behind the crafting form: names that can be engraved,
 * prices held within the fair band, and licences matched to items.
 */
import { CREATOR_BLUEPRINTS } from "@brindova/content/crafting/blueprints";
import { fairValuePriceBand } from "@brindova/content/stewardship";
import type { CreatorEntitlement } from "@brindova/protocol/families/craft";
import { expect, test } from "vitest";
import { engravedName, fairPrice, fittingLicences } from "./wish";

test.each([
  ["  Old   Tom ", "Old Tom"],
  ["   ", undefined],
  ["x".repeat(49), undefined],
])("%j is engraved as %j", (typed, name) => {
  expect(engravedName(typed)).toBe(name);
});

test("a piece is never offered at an unfair price", () => {
  const [hatchet] = CREATOR_BLUEPRINTS;
  const { maxPrice, minPrice, recommendedPrice } = fairValuePriceBand(hatchet.baseItemId);
  // An empty price of 0 gives the recommended one, while 1 is raised to the minimum.
  expect([0, 1, 99_999].map((typed) => fairPrice(hatchet, typed))).toEqual([
    recommendedPrice,
    minPrice,
    maxPrice,
  ]);
});

test("a lantern's appearance goes on lanterns alone", () => {
  // The cast suffices because fittingLicences reads nothing but targetId.
  const licence = { targetId: "LANTERN" } as CreatorEntitlement;
  const fits = ["CAMP_LANTERN", "SPYGLASS", "STONE_HATCHET"].map(
    (item) => fittingLicences([licence], item).length,
  );
  expect(fits).toEqual([1, 0, 0]);
});
