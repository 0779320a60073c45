/*
 * Checks that cabinet goods count only while there is a house, and that one FRAME and one FOOTING
 * fall short of the default requirements.
 */
import { plainGame } from "@brindova/protocol/testing/snapshots";
import { expect, test } from "vitest";
import { materialTotals, meetsRequirements } from "./materials";

test("goods are counted where they lie", () => {
  const { you } = plainGame();
  you.houseStorage = { slots: [{ itemId: "SHORESTONE", qty: 3 }, null] };
  expect(materialTotals({ you })).toEqual({ Vurozore: 0, Shorestone: 3, Vudadorov: 0 });
  expect(materialTotals({ you: { ...you, homeBuilt: false } }).Shorestone, "in no House").toBe(0);
  expect(meetsRequirements({ FRAME: 1, FOOTING: 1 })).toBe(false);
});
