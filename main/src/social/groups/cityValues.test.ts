/*
 * Checks the city helpers at their edges: odd typed text, prices outside the band, a chosen city
 * that is gone, and distances across the world's seam.
 */
import { fairValuePriceBand } from "@brindova/content/stewardship";
import { WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import type { City } from "@brindova/protocol/worldLists";
import { expect, test } from "vitest";
import { fairReward, selectedCity, tilesTo, typedNumber, typedWithin } from "./cityValues";

test.each([
  ["12.9", 12],
  [" 7 ", 7],
  ["0", undefined],
  ["0.5", 0],
  ["9000", 9000],
  ["ten", undefined],
  ["", undefined],
])("the typed %j is read as %j", (text, value) => {
  expect(typedNumber(text)).toBe(value);
  // The fallback covers undefined and 0 alike: "0.5" is floored to 0 and raised to 1, while "9000"
  // is cut to 500.
  expect(typedWithin(text, 1, 500)).toBe(Math.min(value || 1, 500));
});

test("a reward stays in the band of its item, whatever is typed", () => {
  const { minPrice, maxPrice, recommendedPrice } = fairValuePriceBand("SPYGLASS");
  expect(["0.5", "10000", ""].map((text) => fairReward("SPYGLASS", text))).toEqual([
    minPrice,
    maxPrice,
    recommendedPrice,
  ]);
});

test("the own city is shown until another is chosen, and the first once that one is gone", () => {
  const cities = [{ id: "a" }, { id: "b", isCitizen: true }] as City[];
  // "gone" falls back to the first city, not to the player's own.
  expect(["", "a", "gone"].map((chosen) => selectedCity(cities, chosen)?.id)).toEqual(["b", "a", "a"]);
  expect(selectedCity([], "")).toBeUndefined();
});

test("a city beyond the eastern edge of the world is near, and one to the north as far as it is", () => {
  const { width } = WORLD_DIMENSIONS;
  // 64 - width is below minus half the width, so adding width leaves 64 units, or 2 tiles.
  expect(tilesTo({ x: 32, y: 0 }, { x: width - 32, y: 0 })).toBe(2);
  expect(tilesTo({ x: 0, y: 0 }, { x: 0, y: 3200 })).toBe(100);
});
