/*
 * Checks the heights that floors.ts works out, on ground given as a plain function: where a
 * building's foot comes to rest, and where feet stand on or beside its floor. Slopes rise along x
 * alone, so the expected numbers follow from half a floor's width or depth.
 */
import { expect, test } from "vitest";
import type { FrameStructure } from "../records";
import { deckOf, footOf, onDecks } from "./floors";

const at = (templateId: string, rotation = 0) =>
  ({ id: "a", templateId, rotation, x: 0, z: 0, complete: true }) as FrameStructure;
/** It rises to the east. */
const slope = (rise: number) => (x: number) => x * rise;

test.each([
  ["on the highest ground under its floor", at("WORKSHOP"), 0.1, 0.345],
  ["on that of its narrower side after a quarter turn", at("WORKSHOP", 90), 0.1, 0.295],
  ["no higher than its foundation reaches", at("WORKSHOP"), 0.5, -0.525],
  ["on the ground of its middle without a floor", at("LANTERN"), 0.5, 0],
])("a building stands %s", (_, building, rise, foot) => {
  expect(footOf(building, slope(rise))).toBeCloseTo(foot);
});

test.each([
  ["no ground buries the door of a house that looks uphill", 270, 0.8, 0.8 * (4.7 / 2 + 1.2)],
  ["one that looks downhill is dug into the hill", 90, 0.8, 0.8 * (-4.7 / 2) + 1.2],
  ["on a cliff it stands no higher than its foundation reaches", 270, 4, 4 * (-4.7 / 2) + 5],
])("%s", (_, rotation, rise, foot) => {
  expect(footOf(at("CABIN", rotation), slope(rise))).toBeCloseTo(foot);
});

test("one swims into a cave whose ground lies under water", () => {
  expect(footOf(at("SEA_CAVE"), () => -2.4)).toBe(0);
});

test("feet step up to the planks beside them, and stay on ground that is higher", () => {
  const deck = deckOf(at("WORKSHOP"), 0)!;
  const feetAt = (x: number, ground = 0) => onDecks([deck], x, 0, ground);
  // 3.675 is half of the 0.45 step beyond the edge at 3.45, hence half of 0.28.
  expect([0, 3.45, 3.675, 4].map((x) => feetAt(x))).toEqual([0.28, 0.28, expect.closeTo(0.14), 0]);
  expect(feetAt(0, 1)).toBe(1);
});
