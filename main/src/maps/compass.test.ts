/*
 * Pins the eight bearings and the order of the coves.
 */
import { REGION_ORDER } from "@brindova/content/world-geography/regions";
import { expect, test } from "vitest";
import { compassDirection } from "./compass";
import { ENTRY_COVES } from "./regions";

test("bearings go clockwise from the east, and every region has its cove", () => {
  // The last one lies at about 169°, which is 3.75 eighths and rounds to 4, W.
  const bearings = [compassDirection(1, 1), compassDirection(0, -1), compassDirection(-1, 0.2)];
  expect(bearings).toEqual(["SE", "N", "W"]);
  expect(ENTRY_COVES.map(({ id }) => id)).toEqual(REGION_ORDER);
});
