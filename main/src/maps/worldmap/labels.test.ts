/*
 * Checks where labels land on a map 390 pixels wide and which are left out. A fake pen records the
 * texts, so the expected values are the arguments of fillText.
 */
import { expect, test, vi } from "vitest";
import type { Pen } from "../cartography/shapes";
import { createMapLabels, labelWidth, namedAt } from "./labels";

const NAME = "Sedge Basin";
/**
 * 11 letters give 11 * 6.2 + 8 = 76.2, so the name needs 38.1 pixels on either side.
 */
const half = labelWidth(NAME) / 2;

function mapWith() {
  const fillText = vi.fn();
  const pen = { fillText, strokeText: () => {} } as Partial<Pen> as Pen;
  return { ...createMapLabels(pen, 390), drawn: () => fillText.mock.calls };
}

test.each([
  ["in the middle", 200, 200],
  ["beside the left edge", 5, half],
  ["beside the right edge", 388, 390 - half],
  ["beyond the edge", -30, undefined],
])("the name of a place %s is shown whole or not at all", (_, x, drawnAt) => {
  const { ask, write, drawn } = mapWith();
  ask({ text: NAME, x, y: 100, colour: "#fff" });
  write();
  expect(drawn()).toEqual(drawnAt === undefined ? [] : [[NAME, drawnAt, 100]]);
});

// The kept square reaches up to 98, which lifts "Your House" to 110 - (24 + 14) / 2 = 91. Each
// further label stands 14 higher, at 77 and 63. "Circuit" has no need, so it comes last and is
// dropped.
test("what lies at one place is named in a column above whoever stands there, and a press on a name means that", () => {
  const { ask, write, keepClear, drawn } = mapWith();
  const quarter = { id: "quarter" };
  keepClear(200, 110, 24);
  ask({ text: "Circuit", x: 200, y: 100, colour: "#fff" });
  ask({ of: quarter, text: "Craft Quarter", x: 200, y: 100, colour: "#fff", need: "above" });
  ask({ text: "Your House", x: 200, y: 97, colour: "#fff", need: "always" });
  ask({ text: "Paul", x: 202, y: 98, colour: "#fff", need: "always" });
  const written = write();
  expect(drawn()).toEqual([
    ["Your House", 200, 91],
    ["Paul", 202, 77],
    ["Craft Quarter", 200, 63],
  ]);
  expect([63, 77, 110].map((y) => namedAt(written, 170, y))).toEqual([quarter, undefined, undefined]);
});

test("a stretch of land is named below or above whoever stands there, or not where there is no room", () => {
  const { keepOff, findPlace } = mapWith();
  const yOf = (y: number, isAside: boolean) => findPlace(200, y, 80, isAside)?.y;
  keepOff(200, 300, 12);
  keepOff(200, 500, 200);
  // Two lines are 28 high. Beside a sign of 12 they need a distance of 20, so 24 is enough; beside
  // one of 200 they need 114.
  expect([yOf(100, false), yOf(300, false), yOf(300, true), yOf(500, true)]).toEqual([
    100,
    undefined,
    324,
    undefined,
  ]);
});
