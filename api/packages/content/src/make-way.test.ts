/*
 * Runs small sets of texts through `makeWay` and compares how far each ends up raised, looked up
 * by name because the call sorts the array and writes `raised` in place.
 */
import { expect, test } from "vitest";
import { makeWay } from "./make-way";

const text = (name: string, left: number, distance: number, strong = false) => ({
  name,
  left,
  distance,
  strong,
  bottom: 0,
  width: 4,
  height: 1,
  raised: 0,
});

// Drake needs two lines: one line up, its foot is at 0.5, still under the 0.8 that Portal's
// letters take, and two lines up it is at 1.5.
test.each([
  ["that have room stay", [text("Ada", 0, 9), text("Bo", 5, 3)], { Ada: 0, Bo: 0 }],
  [
    "of farther people move up",
    [text("Ada", 0, 9), text("Bo", 1, 3), text("Cleo", 2, 5)],
    { Bo: 0, Cleo: 1, Ada: 2 },
  ],
  ["of people leave the captions alone", [text("Ada", 0, 3), text("Boat", 1, 9, true)], { Boat: 0, Ada: 1 }],
  [
    "of buildings make way for people",
    [text("Ada", 0, 9), { ...text("Sawmill", 1, 3), modest: true }],
    { Ada: 0, Sawmill: 1 },
  ],
  [
    "of things go over each other also from a little lower",
    [{ ...text("Drake", 0, 9, true), bottom: -0.5 }, text("Portal", 1, 5, true)],
    { Portal: 0, Drake: 2 },
  ],
  [
    "of a crowd are left out, the farthest first",
    [1, 2, 3, 4, 5].map((distance) => text(`${distance}`, 0, distance)),
    { 1: 0, 2: 1, 3: 2, 4: 3, 5: null },
  ],
])("names %s", (_, texts, raised) => {
  makeWay(texts);
  expect(Object.fromEntries(texts.map((one) => [one.name, one.raised]))).toEqual(raised);
});
