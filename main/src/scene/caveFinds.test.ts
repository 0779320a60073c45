/*
 * Draws a small cave as text, turns it into a chart and checks what findTapped answers for taps in
 * it.
 */
import { MAZE_CELL_SIZE } from "@brindova/content/tunnel-maze/cells";
import { expect, test } from "vitest";
import { findTapped } from "./caveFinds";

const ROWS = [
  "########", //
  "#....###",
  "#.##..##",
  "#.##..##",
  "########",
];
/**
 * Joined row by row, so a cell's index is y * 8 + x, as findTapped reads it.
 */
const tiles = Uint8Array.from([...ROWS.join("")].map((cell) => (cell === "." ? 1 : 0)));
const chart = { width: 8, height: 5, tiles, fog: new Uint8Array(tiles.length).fill(2) };

test.each([
  ["the middle of a hall", 5, 3, "A shallow pool. You can walk through it."],
  ["the end of a way", 1.5, 3.5, "Coral. It is alive, and grows very slowly."],
  ["bare floor", 2.5, 1.7, undefined],
  ["rock", 6.5, 1.5, undefined],
])("a tap in a cave on %s answers what lies there", (_, x, y, answer) => {
  // The table counts in cells: 1.5 is the middle of the second column, 5 the line between two.
  const place = { x: x * MAZE_CELL_SIZE, y: y * MAZE_CELL_SIZE };
  expect(findTapped("starlight-chasm", chart, place)).toBe(answer);
});
