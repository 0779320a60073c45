/*
 * Checks the share on a mask that was encoded and decoded again: 3 of 8 is 37.5, rounded to 38.
 */
import { decodeCellMask, encodeCellMask } from "@brindova/content/tunnel-maze/codec";
import { expect, test } from "vitest";
import { exploredPercent } from "./paintMazeMap";

test("the explored share counts all cells, also the rock around them", () => {
  const mask = encodeCellMask({ cells: [0, 1, 1, 0, 0, 0, 0, 0] }, [1, 3, 2]);
  expect(exploredPercent(decodeCellMask(mask, 8))).toBe(38);
});
