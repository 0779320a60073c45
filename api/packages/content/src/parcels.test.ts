/*
 * Checks that `parcelPriceBand` prices half a piece like a whole one, and asks no postage without
 * lines.
 */
import { expect, test } from "vitest";
import { parcelPriceBand } from "./parcels";

test("a parcel is worth whole pieces, and an empty one costs no postage", () => {
  const halfPiece = parcelPriceBand([{ itemId: "TIMBER", qty: 0.5 }]);
  expect(halfPiece).toEqual(parcelPriceBand([{ itemId: "TIMBER", qty: 1 }]));
  expect(parcelPriceBand([]).postageCrowns).toBe(0);
});
