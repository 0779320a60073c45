/*
 * Checks how many units of each stack can be listed as the number of bought ones grows.
 */
import { bagOf, cabinetOf } from "@brindova/rules/inventory/fixtures";
import { expect, test } from "vitest";
import { listableUnits, sellableStacks } from "./sellable";

const NO_PIECES = { gemSettings: [], configuredCrafts: [] };

test("what one has bought keeps nothing of one's own from the market, whichever stack it lies in", () => {
  const bag = bagOf({ 0: ["TIMBER", 10], 1: ["TIMBER", 10] });
  const stacks = sellableStacks(bag, cabinetOf({ 0: ["TIMBER", 6] }), 1, {
    learnedScrollIds: [],
    milestoneScrollIds: [],
  });
  const listable = (bound: number) => stacks.map((stack) => listableUnits(stack, stacks, NO_PIECES, bound));
  expect(listable(10)).toEqual([10, 10, 6]);
  // 26 are held in all, so 19 bought leave 7; each stack offers that or its own size, whichever is
  // less.
  expect(listable(19)).toEqual([7, 7, 6]);
  expect(listable(26)).toEqual([0, 0, 0]);
});
