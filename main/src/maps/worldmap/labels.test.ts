import { expect, test, vi } from "vitest";
import type { Pen } from "../cartography/shapes";
import { createMapLabels, labelWidth } from "./labels";

const NAME = "Sedge Basin";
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
  const { place, drawn } = mapWith();
  place(NAME, x, 100, "#fff");
  expect(drawn()).toEqual(drawnAt === undefined ? [] : [[NAME, drawnAt, 100]]);
});

test("a friend is named above whoever stands at the same place, and a stranger not at all", () => {
  const { place, drawn } = mapWith();
  const answers = [
    place("Ada", 200, 100, "#fff", undefined, true),
    place("Bo", 200, 100, "#fff", undefined, true),
  ];
  expect([...answers, place("Cleo", 200, 100, "#fff")]).toEqual([true, true, false]);
  expect(drawn()).toEqual([
    ["Ada", 200, 100],
    ["Bo", 200, 86],
  ]);
});

test("a stretch of land is named below or above whoever stands there, or not where there is no room", () => {
  const { keepOff, findPlace } = mapWith();
  const yOf = (y: number, isAside: boolean) => findPlace(200, y, 80, isAside)?.y;
  keepOff(200, 300, 12);
  keepOff(200, 500, 200);
  expect([yOf(100, false), yOf(300, false), yOf(300, true), yOf(500, true)]).toEqual([
    100,
    undefined,
    324,
    undefined,
  ]);
});
