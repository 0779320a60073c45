import { createStarterBag } from "@brindova/rules/inventory/normalize";
import { effectiveCharacterStats } from "@brindova/rules/specializations";
import { expect, test } from "vitest";
import { workRates } from "./workRates";

test("a better meal shows in the work as what it is", () => {
  const knowledge = { learnedScrollIds: [], milestoneScrollIds: [] };
  const chopsAfter = (vigorSpeed?: number) => {
    const bag = { ...createStarterBag(), vigorSpeed, vigorUntil: vigorSpeed && 1000 };
    return workRates(bag, effectiveCharacterStats("Tideseeker"), knowledge, 0).chopWood;
  };
  expect(chopsAfter(1.25) / chopsAfter()).toBeCloseTo(1.25, 1);
});
