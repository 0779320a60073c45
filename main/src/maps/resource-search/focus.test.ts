/*
 * Pins down when a search counts as finished: the item must have been missing before and not be
 * missing now.
 */
import { expect, test } from "vitest";
import { isFoundEnough } from "./focus";

const WOOD = "item:VUROZORE";

test.each([
  ["there is enough of it", WOOD, ["VUROZORE", "SHORESTONE"], ["SHORESTONE"], true],
  ["it is still missing", WOOD, ["VUROZORE", "SHORESTONE"], ["VUROZORE"], false],
  ["it never was missing", WOOD, ["SHORESTONE"], [], false],
])("a search ends only when there has come to be enough: %s", (_, focusId, before, missing, ends) => {
  expect(isFoundEnough(focusId, before, missing)).toBe(ends);
});
