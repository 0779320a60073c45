/*
 * Checks how a meal's vigor reaches the work and walking rates, at time 0 with no scrolls learned.
 */
import { createStarterBag } from "@brindova/rules/inventory/normalize";
import { effectiveCharacterStats } from "@brindova/rules/specializations";
import { expect, test } from "vitest";
import { workRates } from "./workRates";

const ratesAfter = (meal: { vigorUntil?: number; vigorSpeed?: number }) => {
  const knowledge = { learnedScrollIds: [], milestoneScrollIds: [] };
  return workRates({ ...createStarterBag(), ...meal }, effectiveCharacterStats("Tideseeker"), knowledge, 0);
};

test("a better meal shows in the work as what it is", () => {
  const { chopWood, move } = ratesAfter({ vigorUntil: 1000, vigorSpeed: 1.25 });
  // Both rates are rounded to whole percents before the division, so the ratio may miss 1.25
  // slightly.
  expect(chopWood / ratesAfter({}).chopWood).toBeCloseTo(1.25, 1);
  expect(move).toBe(125);
});

test("a meal in the shared world, where it makes nobody walk faster, shows in the work alone", () => {
  // Without vigorSpeed in the bag, the walking rate must stay at 100.
  const { chopWood, move } = ratesAfter({ vigorUntil: 1000 });
  expect(chopWood).toBeGreaterThan(ratesAfter({}).chopWood);
  expect(move).toBe(100);
});
