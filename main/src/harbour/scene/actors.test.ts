/*
 * Checks where placeAt shows another player at a given time, from samples of place and height: in
 * between for a time within them, and held at the nearest sample outside.
 */
import { WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import { expect, test } from "vitest";
import { shoreSnapshot } from "../../scene/testing/shore";
import { placeAt } from "./actors";
import { offsetBetween } from "./place";

const { game } = shoreSnapshot();
const { width } = WORLD_DIMENSIONS;
const sample = (at: number, x: number, heightM = 0) => ({ at, point: { x, y: 0 }, heightM });

// biome-ignore format: a moment a line
test.each([
  ["between two snapshots, halfway",           [sample(0, 10), sample(100, 20, 1)], 50,  { x: 15, heightM: 0.5 }],
  ["before the first, there",                  [sample(0, 10), sample(100, 20)],    -50, { x: 10, heightM: 0 }],
  ["after the last, there",                    [sample(0, 10), sample(100, 20)],    500, { x: 20, heightM: 0 }],
  ["seen once, there",                         [sample(0, 10)],                     50,  { x: 10, heightM: 0 }],
  ["across the world's seam, the short way",   [sample(0, width - 4), sample(100, 4)], 50, { x: width, heightM: 0 }],
])("another player is shown %s", (_, history, at, { x, heightM }) => {
  // placeAt gets its measure of distance from outside; this one knows the world's seam. From width
  // - 4 to 4 is thus 8 units, and halfway lies at width, which isn't wrapped to 0.
  const offset = (a: { x: number; y: number }, b: { x: number; y: number }) => offsetBetween(game, a, b);
  expect(placeAt(history, at, offset)).toEqual({ point: { x, y: 0 }, heightM });
});
