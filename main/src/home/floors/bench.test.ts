/*
 * Checks which structure benchFor leads to when a Frame is missing: one with the bench wins over a
 * nearer one without, then the distance decides, and unfinished sites do not count.
 */
import { expect, test } from "vitest";
import { benchFor } from "./bench";

/**
 * The extra fields come last, so a case can replace the machines or mark the shop as unfinished.
 */
const shop = (id: string, x: number, more: object = {}) => ({
  id,
  templateId: "WORKSHOP",
  x,
  y: 100,
  rotation: 0,
  machines: ["MACHINE_WORKBENCH"],
  ...more,
});

test.each<[string, object[], string | undefined]>([
  ["the nearest bench", [shop("far", 140), shop("near", 110)], "machine:near:MACHINE_WORKBENCH"],
  [
    "a bench before a bay without one",
    [shop("bare", 101, { machines: [] }), shop("far", 140)],
    "machine:far:MACHINE_WORKBENCH",
  ],
  ["the bay for one", [shop("bare", 110, { machines: undefined })], "machine-site:bare:MACHINE_WORKBENCH"],
  ["nothing at a site", [shop("site", 110, { complete: false })], undefined],
])("for a missing Frame one is led to %s", (_, worldStructures, place) => {
  // Holds just the two fields that benchFor reads, hence the cast.
  const game = { you: { homeLocation: { x: 3200, y: 3200 } }, worldStructures } as never;
  expect(benchFor(game, "FRAME")).toMatchObject({ building: "WORKSHOP", recipeId: "craft-frame" });
  expect(benchFor(game, "FRAME")?.place).toBe(place);
});
