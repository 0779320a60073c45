/*
 * Pins the arithmetic of the world frame with exact numbers: wrapping, anchors, tile ids, the cell
 * hash and the ring search. Most cases sit on an edge, where a changed comparison or rounding
 * shows first.
 */
import { expect, test, vi } from "vitest";
import { hashCell } from "./hash";
import { formatTileId, parseTileId, parseWorldTileId, tileAtPoint } from "./tiles";
import {
  DRIFTLINE_ANCHOR,
  fromLegacyCoords,
  GLASSWASH_ANCHOR,
  LEGACY_REGION_ANCHORS,
  regionAnchorOffset,
  STARLIGHT_ANCHOR,
  searchSquareRings,
  shiftByRegionAnchor,
  WORLD_DIMENSIONS,
  wrapDelta,
  wrapWorldPoint,
} from "./units";

test("both axes wrap, and distances take the shorter way round", () => {
  const { width, height } = WORLD_DIMENSIONS;
  expect(wrapWorldPoint(-0.5, height)).toEqual({ x: width - 0.5, y: 0 });
  expect(wrapDelta(10, width - 10, width)).toBe(20);
  // Just over half the world flips to the other direction, while exactly half keeps its sign
  // because the comparison is strict.
  expect(wrapDelta(width / 2 + 1, 0, width)).toBe(1 - width / 2);
  expect(wrapDelta(width / 2, 0, width)).toBe(width / 2);
});

test("authored places land where the content around them expects them", () => {
  expect(DRIFTLINE_ANCHOR).toEqual({ x: 2_398_174, y: 3_097_603 });
  expect(STARLIGHT_ANCHOR).toEqual({ x: 6_259_317, y: 3_760_474 });
  expect(GLASSWASH_ANCHOR).toEqual({ x: 2_843_724, y: 3_434_741 });
  const { seaclay } = LEGACY_REGION_ANCHORS;
  // Seaclay has no exported anchor constant, so the test shifts it by its own offset.
  expect(shiftByRegionAnchor(seaclay, seaclay)).toEqual({ x: 658_597, y: 2_867_315 });
  // The scale is 51/512, so the raw offset is -7376, or -230.5 tiles; `Math.round` takes halves
  // upward to -230 tiles, which is -7360. Plain scaling on the next line gives 816 instead.
  expect(regionAnchorOffset({ x: 8192, y: 8192 })).toEqual({ x: -7360, y: -7360 });
  expect(fromLegacyCoords({ x: 8192, y: 8192, name: "room" })).toEqual({ x: 816, y: 816, name: "room" });
});

// The first id is the last column and row. Leading zeros, signs and spaces are refused, so a tile
// has one spelling.
test.each([
  ["208896-156672", true],
  ["208897-1", false],
  ["0-5", false],
  ["01-5", false],
  ["5-", false],
  ["+5-5", false],
  ["5-5 ", false],
])("%j is a tile of the world: %s", (text, isTile) => {
  expect(parseWorldTileId(text)?.id).toBe(isTile ? text : undefined);
});

test("tiles count from 1 and know the world's edge", () => {
  expect(tileAtPoint(-1, -1).id).toBe("208896-156672");
  expect(tileAtPoint(31.999, 32)).toEqual({ id: "1-2", column: 1, row: 2 });
  // `parseTileId` ignores the world's size, so one column too many still parses.
  expect(parseTileId("208897-1")?.column).toBe(208_897);
  expect(() => formatTileId(1.5, 2)).toThrow("Tile columns and rows are positive integers.");
});

test("the hash is the same on every machine", () => {
  // The expected values treat 1.9 and 2 ** 32 + 1 like 1, and NaN like 0.
  const cells: [number, number, number?][] = [
    [0, 0, 0],
    [1, 0],
    [0, 1],
    [0, 0, 1],
    [1, 2, 3],
    [-1, 0],
    [1.9, 0],
    [2 ** 32 + 1, 0],
    [Number.NaN, 0],
  ];
  expect(cells.map((cell) => hashCell(...cell))).toEqual([
    0, 2_182_377_942, 3_299_714_085, 41_681_532, 2_476_996_174, 2_321_422_717, 2_182_377_942, 2_182_377_942,
    0,
  ]);
});

test("the ring search prefers inner rings, and north on its ring", () => {
  const accept = vi.fn((point: { x: number; y: number }) => Math.abs(point.x) === 20 || point.y === 20);
  // Ring 10 has no match. Ring 20 starts at offset -20 with its north candidate, which wins
  // although the south one would pass too.
  expect(searchSquareRings({ x: 0, y: 0 }, 10, 30, accept)).toEqual({ x: -20, y: -20 });
  expect(searchSquareRings({ x: 0, y: 0 }, 10, 10, () => false)).toBeUndefined();
});
