/*
 * Checks how a search moves through the goods that a building lacks: undefined leaves it as it is,
 * an item id sends it on, and null ends it.
 */
import { expect, test } from "vitest";
import { nextToFind } from "./useGoodsSearch";

test.each([
  ["goes on while there is too little", "item:VUROZORE", ["VUROZORE", "SHORESTONE"], undefined],
  ["turns to what is still missing", "item:VUROZORE", ["SHORESTONE"], "SHORESTONE"],
  ["ends with the last thing", "item:SHORESTONE", [], null],
  ["is the player's own without a building", "item:VUROZORE", undefined, undefined],
  ["leaves other things alone", "item:REEDFIBER", [], undefined],
])("a search for what a building takes %s", (_, focusId, missing, expected) => {
  expect(nextToFind(focusId, missing)).toBe(expected);
});
