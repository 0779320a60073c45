/*
 * Pins the quarter's bounds and one of its buildings, then asks `isBuildableAt` about the centre
 * of each tile, outermost rows and columns included.
 */
import { expect, test } from "vitest";
import { CRAFT_QUARTER_BOUNDS, CRAFT_QUARTER_BUILDINGS, isBuildableAt } from "./open-land";
import { cellCenter } from "./world-geography/tiles";

test("the Craft Quarter stands where it belongs, on ground that can be built on", () => {
  expect(CRAFT_QUARTER_BOUNDS).toEqual({ minX: 74_920, maxX: 74_946, minY: 96_812, maxY: 96_831 });
  // Index 9 gives an id that ends in 0010: ids count from 1.
  expect(CRAFT_QUARTER_BUILDINGS[9]).toMatchObject({
    id: "712ddc10-5a52-4474-9af5-245f12220010",
    x: 74_923,
    y: 96_820,
  });
  for (let x = CRAFT_QUARTER_BOUNDS.minX; x <= CRAFT_QUARTER_BOUNDS.maxX; x++) {
    for (let y = CRAFT_QUARTER_BOUNDS.minY; y <= CRAFT_QUARTER_BOUNDS.maxY; y++) {
      const centre = cellCenter({ x, y });
      expect(isBuildableAt(centre.x, centre.y), `tile ${x}, ${y}`).toBe(true);
    }
  }
});
