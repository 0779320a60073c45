/*
 * Plays raid rounds on small farms and checks which critters come, what they eat and when they
 * leave. Each round's farm is fed into the next, so damage and visitors add up as they would over
 * time.
 */
import type { PlantedPlot } from "@brindova/content/farming/plots";
import { expect, test } from "vitest";
import { bareSoil } from "./farm";
import { type FarmBuilding, hungryAt, RAID_EVERY_MS, type RaidedFarm, raidFarm } from "./raids";

const plot: PlantedPlot = {
  ...bareSoil({ id: "bed", x: 10, y: 10 }, { id: "me", name: "You" }),
  cropId: "SEA_OAT",
};
const bed: FarmBuilding = { id: "bed", templateId: "FARM_PLOT", x: 10, y: 10 };
/**
 * Fence and scarecrow stand at the same spot, two steps from the bed, so only their kind makes the
 * difference.
 */
const fence: FarmBuilding = { id: "f", templateId: "FENCE_STONE", x: 12, y: 10 };
const scarecrow: FarmBuilding = { id: "s", templateId: "SCARECROW", x: 12, y: 10 };

function afterRounds(rounds: number, plots: PlantedPlot[], buildings: FarmBuilding[]): RaidedFarm {
  let farm: RaidedFarm = { critters: [], plots, visits: 0 };
  // Starts at 1 and moves the clock by a full interval each time, so that a raid is due in each
  // round.
  for (let round = 1; round <= rounds; round++) farm = raidFarm(farm, buildings, round * RAID_EVERY_MS);
  return farm;
}

// biome-ignore format: a case a line
test.each([
  ["an open bed is eaten", plot, [bed], 3, 16, ["nibbling"]],
  ["a fence keeps them out, though not away", plot, [bed, fence], 3, 0, ["blocked_by_fence"]],
  ["a windbreak over the bed does too", plot, [{ ...bed, regionalFitting: "GRANITE_WINDBREAK" }], 3, 0, ["blocked_by_fence"]],
  ["a scarecrow keeps them away", plot, [bed, scarecrow], 3, 0, []],
  ["glass keeps them away", { ...plot, upgradeTier: "GLASS_CLOCHE" as const }, [bed], 3, 0, []],
  ["bare soil tempts nobody", { ...plot, cropId: null }, [bed], 3, 0, []],
  ["they leave most of a harvest", plot, [bed], 40, 60, ["nibbling"]],
])("%s", (_, sown, buildings, rounds, damage, states) => {
  const farm = afterRounds(rounds, [sown], buildings);
  // Three rounds at an open bed make 16, but forty stop at 60: the damage has a ceiling.
  expect(farm.plots[0].critterDamagePct).toBe(damage);
  expect(farm.critters.map(({ state }) => state)).toEqual(states);
});

test("at most three come to a farm, one kind after the other, each to a bed of its own", () => {
  const plots = ["a", "b", "c", "d"].map((structureId) => ({ ...plot, structureId }));
  // Five rounds would be time enough for a fourth visitor, yet bed "d" stays free.
  const { critters } = afterRounds(5, plots, []);
  expect(critters.map(({ kind, targetPlotId }) => `${kind} ${targetPlotId}`)).toEqual([
    "SHORE_HARE a",
    "MARSH_BOAR b",
    "CLIFF_GULL c",
  ]);
});

test("nobody stays at a bed that was harvested", () => {
  const { critters } = afterRounds(1, [plot], [bed]);
  expect(hungryAt(critters, [plot])).toEqual(critters);
  // The bed is still there but has no crop, and that alone sends its critter away.
  expect(hungryAt(critters, [{ ...plot, cropId: null }])).toEqual([]);
});
