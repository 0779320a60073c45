/*
 * Checks how near to a portal's arch a lantern may stand.
 */
import { expect, test } from "vitest";
import { portalPlacementError } from "./placement";

const TAKEN = "Another structure already stands on that spot.";

test.each([
  ["on the stone of an open portal", 11, TAKEN],
  ["a step beside it", 12, undefined],
])("a lantern may not be placed over a portal: %s", (_, x, refusal) => {
  // Tile 11 begins 16 units from this point, within the 34 of the stone; tile 12 begins 48 away.
  const arch = { x: 10 * 32 + 16, y: 10 * 32 + 16 };
  expect(portalPlacementError([arch], { templateId: "LANTERN", rotation: 0, x, y: 10 })).toBe(refusal);
});
