/*
 * Checks when a press on another row still belongs to the one before.
 */
import { expect, test } from "vitest";
import { slippedToNextRow } from "./rowPresses";

const first = { row: "mallet", x: 100, y: 50, atMs: 1000 };

// 6 px across and 2 down are about 6.3, under 24, and 250 ms are under 600. Where `count` is
// given, it decides alone.
test.each([
  ["the second of two quick taps, after the row was sold", { row: "fiber", x: 106, y: 52, atMs: 1250 }, true],
  ["a double click", { row: "fiber", x: 100, y: 50, atMs: 1250, count: 2 }, true],
  ["another tap on the same row", { ...first, atMs: 1100 }, false],
  ["a tap on the next row, further down", { row: "fiber", x: 100, y: 110, atMs: 1250 }, false],
  ["a tap at the same place after a look", { row: "fiber", x: 100, y: 50, atMs: 1700 }, false],
])("%s", (_, press, isSlipped) => {
  expect(slippedToNextRow(first, press)).toBe(isSlipped);
});
