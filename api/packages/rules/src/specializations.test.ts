/*
 * Pins the figures of the specialization rules: the harmony of a team, the stats a character gets
 * from it and the price of a cabin. The expected values are written out, so a changed factor in
 * the content or the tiers shows up here.
 */
import { SPECIALIZATION_IDS, type SpecializationId } from "@brindova/content/specializations";
import { expect, test } from "vitest";
import { effectiveBuildCost, effectiveCharacterStats, resolveSpecializationHarmony } from "./specializations";

test("a team counts its different specializations", () => {
  expect(resolveSpecializationHarmony([])).toMatchObject({
    distinctCount: 0,
    tier: 1,
    label: "Individual Craft",
  });
  expect(resolveSpecializationHarmony(["Shipwright", "Shipwright"])).toMatchObject({
    distinctCount: 1,
    tier: 1,
  });
  // Unknown names are dropped, and the result follows the order of SPECIALIZATION_IDS, not that of
  // the team.
  expect(resolveSpecializationHarmony(["Tideseeker", "constructor", "Wayfinder"])).toMatchObject({
    distinctSpecializations: ["Wayfinder", "Tideseeker"],
    tier: 2,
  });
});

test("what each specialization can do alone, in a pair and in a trio", () => {
  const pair = { Wayfinder: "Shipwright", Shipwright: "Tideseeker", Tideseeker: "Wayfinder" } as const;
  const effects = SPECIALIZATION_IDS.flatMap((own) =>
    [[own], [own, pair[own]], SPECIALIZATION_IDS].map((team) => {
      const { moveMultiplier, channelSpeedMultiplier, buildDiscount, salvageBonus, carryCapacity } =
        effectiveCharacterStats(own, team);
      return [own, moveMultiplier, channelSpeedMultiplier, buildDiscount, salvageBonus, carryCapacity];
    }),
  );
  // Three teams for each specialization. A Shipwright in a trio channels at 1.25 times 1.35, which
  // is 1.6875 and rounds to 1.688.
  expect(effects).toEqual([
    ["Wayfinder", 1.2, 1, 0, 0, 36],
    ["Wayfinder", 1.32, 1.2, 0.1, 0, 42],
    ["Wayfinder", 1.44, 1.35, 0.2, 1, 48],
    ["Shipwright", 1, 1.25, 0, 0, 44],
    ["Shipwright", 1.1, 1.5, 0.1, 0, 50],
    ["Shipwright", 1.2, 1.688, 0.2, 1, 56],
    ["Tideseeker", 1, 1, 0, 1, 52],
    ["Tideseeker", 1.1, 1.2, 0.1, 1, 58],
    ["Tideseeker", 1.2, 1.35, 0.2, 2, 64],
  ]);
});

test("a character outside the team does not count for its harmony", () => {
  const { team, moveMultiplier } = effectiveCharacterStats("Wayfinder", ["Shipwright", "Tideseeker"]);
  expect([team.tier, moveMultiplier]).toEqual([2, 1.32]);
});

// Amounts are rounded down: 0.8 of 24 is 19.2 and becomes 19. A discount of 0.9 meets the lower
// limit of 0.5, hence 12 and 8, half of the first row.
test.each<[SpecializationId, number, number, number]>([
  ["Wayfinder", 0, 24, 16],
  ["Wayfinder", 0.2, 19, 12],
  ["Shipwright", 0, 18, 12],
  ["Shipwright", 0.1, 16, 10],
  ["Shipwright", 0.2, 14, 9],
  ["Shipwright", 0.9, 12, 8],
])("a house costs a %s with a discount of %d: %d wood, %d stone", (id, discount, wood, stone) => {
  expect(effectiveBuildCost("CABIN", id, discount)).toEqual({
    Vurozore: wood,
    Shorestone: stone,
    Vudadorov: 0,
  });
});
