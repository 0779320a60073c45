/*
 * Checks that `panelFor` finds a panel by its own name or by one of its tabs.
 */
import { expect, test } from "vitest";
import { panelFor } from "./panels";

test.each([
  ["farm_plot", "materials"],
  ["materials", "materials"],
  ["around", "around"],
  ["no such panel", undefined],
])("a request for %s opens %s", (tab, panel) => {
  expect(panelFor(tab)).toBe(panel);
});
