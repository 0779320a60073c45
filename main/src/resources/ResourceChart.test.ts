/*
 * Checks the chart's figures and recipe lists against the real content tables, so a change to gem
 * shares or recipes fails here as well as a change to the formatting.
 */
import { GEMS, rareFindChancePpm } from "@brindova/content/gems";
import { expect, test } from "vitest";
import { formatChancePercent, harvestsPerFind, recipesWith } from "./ResourceChart";

// Level 1 traced: 1,000 parts per million are 0.1%, or one find in 1,000 harvests. A gem with a
// share of 60 gets 600 of them: 0.06%, one in 1,667.
test.each([
  [1, "0.1%", "1,000", ["0.06%", "0.025%", "0.012%", "0.003%"], ["1,667", "4,000", "8,333", "33,333"]],
  [
    2,
    "0.1091%",
    "917",
    ["0.06546%", "0.027275%", "0.013092%", "0.003273%"],
    ["1,528", "3,666", "7,638", "30,553"],
  ],
  [45, "0.5%", "200", ["0.3%", "0.125%", "0.06%", "0.015%"], ["333", "800", "1,667", "6,667"]],
])("the chances of gems at source level %i", (level, any, harvests, shares, averages) => {
  const chance = rareFindChancePpm(level);
  const gems = Object.values(GEMS).map(({ share }) => (chance * share) / 100);
  expect([formatChancePercent(chance), harvestsPerFind(chance)]).toEqual([any, harvests]);
  expect(gems.map(formatChancePercent)).toEqual(shares);
  expect(gems.map(harvestsPerFind)).toEqual(averages);
});

test("a material names each recipe that takes it once, those of the barn last", () => {
  expect(recipesWith("REEDFIBER")).toEqual(["Reedbinding", "Marsh Frame", "Marsh Compost"]);
  expect(recipesWith("EMERALD_LANTERN")).toEqual([]);
  const woodRecipes = recipesWith("VUROZORE");
  // A repeated name would make the set smaller than the list.
  expect(new Set(woodRecipes).size).toBe(woodRecipes.length);
});
