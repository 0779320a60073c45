/*
 * Pins how canonicalTableId resolves ids: table ids and aliases lead to a table, while unknown,
 * wrongly cased, inherited or empty names lead to undefined.
 */
import { expect, test } from "vitest";
import { canonicalTableId } from "./categories";

test.each([
  ["an alias", "WORLD_REGIONS_SUMMARY", "REGION_PROGRESSION"],
  ["a table's own id", "REGION_PROGRESSION", "REGION_PROGRESSION"],
  ["an id without a table", "HOUSE_STYLES", undefined],
  ["other letters", "region_progression", undefined],
  ["what every object has", "constructor", undefined],
  ["nothing", "", undefined],
])("the guide knows the table behind %s", (_, rawId, tableId) => {
  expect(canonicalTableId(rawId)).toBe(tableId);
});
