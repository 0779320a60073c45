import { expect, test, vi } from "vitest";
import type { Pen } from "../cartography/shapes";
import { createLabelPlacer, labelWidth } from "./labels";

const NAME = "Sedge Basin";
const half = labelWidth(NAME) / 2;

test.each([
  ["in the middle", 200, 200],
  ["beside the left edge", 5, half],
  ["beside the right edge", 388, 390 - half],
  ["beyond the edge", -30, -30],
])("the name of a place %s stays whole as long as the place is seen", (_, x, drawnAt) => {
  const fillText = vi.fn();
  const pen = { fillText, strokeText: () => {} } as Partial<Pen> as Pen;
  createLabelPlacer(pen, 390)(NAME, x, 100, "#fff");
  expect(fillText).toHaveBeenCalledWith(NAME, drawnAt, 100);
});
