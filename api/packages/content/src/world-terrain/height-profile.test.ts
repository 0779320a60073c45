/*
 * Pins one height for each part of the profile; the river row lowers the mountain above it: 42.55
 * × 0.28 − 0.35 = 11.564.
 */
import { expect, test } from "vitest";
import { coastHeightProfile } from "./height-profile";

test.each([
  ["the coastline", 0, 1, 0, -0.12],
  ["the seabed from 260 units out", -260, 1, 1, -6.32],
  ["low ground behind the beach", 48, 0.14, 0.38, 1.15],
  ["hills", 480, 0.45, 0, 8.55],
  ["the highest mountain", 1000, 1, 0, 42.55],
  ["a river through it", 1000, 1, 1, 11.564],
])("the height of %s", (_, coastDist, elevation, river, heightM) => {
  expect(coastHeightProfile(coastDist, elevation, river)).toBeCloseTo(heightM, 9);
});
