/*
 * Checks the thresholds by which players and cities advance: levels open regions, counts name a
 * city's era, and accomplishments give a gardener's first rank.
 */
import { expect, test } from "vitest";
import { evaluateCityEra } from "./cities";
import { hasCultivationFirstRank } from "./cultivation";
import { canAccessRegion, REGION_PROGRESSION, regionProgression } from "./region-progression";
import { REGION_ORDER } from "./world-geography/regions";

// "constructor" is a key that plain objects inherit, so a careless lookup would find something
// that is no region.
test.each([
  ["reed-marsh", 7.9, false],
  ["reed-marsh", 8, true],
  ["coastal-meadow", undefined, true],
  ["pale-shoals", 42, true],
  ["constructor", 1, true],
])("%s at level %s is open: %s", (region, level, isOpen) => {
  expect(canAccessRegion(region, level)).toBe(isOpen);
});

// Comparing arrays also fixes the order of the keys, and a repeated source id would make the set
// smaller than 22.
test("regions and their sources are complete", () => {
  expect(Object.keys(REGION_PROGRESSION)).toEqual([...REGION_ORDER]);
  const sources = Object.values(REGION_PROGRESSION).flatMap(({ resources }) => resources);
  expect(new Set(sources.map(({ id }) => id)).size).toBe(22);
  expect(regionProgression("nowhere").title).toBe("Coastal Meadow");
});

// Projects can decide alone: 8 with 150 citizens outrank 7 with 200.
test.each([
  [0, 0, 0, "Homestead"],
  [4, 1, 2, "Hamlet"],
  [4, 0, 5, "Homestead"],
  [200, 7, 10, "Port City"],
  [150, 8, 6, "Grand Coastal Metropolis"],
])("%i citizens, %i projects and %i trades make a %s", (citizens, projects, trades, name) => {
  expect(evaluateCityEra(citizens, projects, trades).name).toBe(name);
});

test("the first rank of a gardener takes the first three accomplishments", () => {
  const accomplishments = { "first-preparation": "a", "first-component": "b", "second-purpose": "c" };
  expect(hasCultivationFirstRank({ accomplishments })).toBe(false);
  expect(
    hasCultivationFirstRank({ accomplishments: { ...accomplishments, "first-installed-output": "d" } }),
  ).toBe(true);
});
