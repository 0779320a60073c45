/*
 * Checks how typed text becomes a whole number or null, and which tab a key leads to.
 */
import { expect, test } from "vitest";
import { wholePart } from "./NumberDraft";
import { nextTab } from "./Tabs";

test.each([
  ["12", 12],
  [" 7.9 ", 7],
  ["3,", 3],
  ["-4", -4],
  ["", null],
  ["1e3", null],
  ["99999999999999999999", null],
])("the typed number %j is read as %j", (text, value) => {
  expect(wholePart(text)).toBe(value);
});

test("tabs wrap around, and their arrows turn with the writing", () => {
  const keys = ["ArrowRight", "ArrowLeft", "Home", "End", "Enter"];
  // From the last of three tabs, index 2, ArrowRight wraps to 0; Enter moves nowhere and gives
  // null.
  expect(keys.map((key) => nextTab(key, 2, 3, false))).toEqual([0, 1, 0, 2, null]);
  expect(keys.map((key) => nextTab(key, 0, 3, true))).toEqual([2, 1, 0, 2, null]);
});
