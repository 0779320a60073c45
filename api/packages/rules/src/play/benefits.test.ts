/*
 * Checks that the benefits of buildings, pennants and tools come out in play as promised. Most
 * tests run the same action with different tiers or distances and compare the results, so they
 * notice when a tier stops mattering. The helpers at the top fill a bag with one kind of item and
 * count what is in it afterwards.
 */
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { ItemId } from "@brindova/content/items/ids";
import { craftRecipe as recipeById } from "@brindova/content/recipes/lookup";
import { expect, test } from "vitest";
import { bagOf } from "../inventory/fixtures";
import { BASE_GATHER_MS, bagBuildSpeed, gatherDurationMs } from "../inventory/speeds";
import { tailwindAt } from "../locomotion/tailwind";
import { craftRecipe, planCraft } from "./craft";
import { bareSoil, harvestPlot, plantCrop, processInBarn } from "./farm";
import { atLevel, did, player } from "./fixtures";
import { sellToTrader } from "./market";

/** What a card or the ladder of a building promises is what one gets. */

const filled = (itemId: ItemId, qty: number) => bagOf({ 0: [itemId, qty] });
/**
 * Adds up all slots, since one yield may be spread over several stacks.
 */
const unitsOf = (itemId: string, bag = bagOf({})) =>
  bag.slots.reduce((sum, slot) => sum + (slot?.itemId === itemId ? slot.qty : 0), 0);

test("a better pavilion yields more timber and teaches more", () => {
  const recipe = recipeById("mill-timber")!;
  const sawyer = player({ ...atLevel(10), bag: filled("VUROZORE", 20) });
  // Crafts ten times at a tier and also holds the plan's quantity against what really lands in the
  // bag. The second number is the experience as a multiple of the recipe's plain reward.
  const made = (tier: number) => {
    const { changes } = did(craftRecipe(sawyer, recipe, 10, undefined, tier));
    expect(planCraft(sawyer, recipe, 10, undefined, tier).outputQuantity).toBe(
      unitsOf("TIMBER", changes!.bag),
    );
    return [unitsOf("TIMBER", changes!.bag), changes!.charStats!.xp / (recipe.xpReward * 10)];
  };
  // The second tier adds a tenth to the experience but no timber yet in a batch of ten.
  expect([1, 2, 3, 5].map(made)).toEqual([
    [10, 1],
    [10, 1.1],
    [11, 1.2],
    [12, 1.4],
  ]);
});

const PLOT = bareSoil({ id: "bed", x: 10, y: 10 }, { id: "me", name: "Mara" });
const farmer = { ...player({ ...atLevel(20), bag: filled("SEED_SEA_OAT", 5) }), id: "me", siloCapacity: 200 };
/**
 * Buildings stand two rows from the bed at (10, 10), and an x of 16 moves them six columns away.
 */
const building = (templateId: string, tier: number, x = 10) => ({ templateId, tier, x, y: 12 });

test("blossoms and wells beside a bed do their part", () => {
  const plant = (...buildings: ReturnType<typeof building>[]) =>
    did(plantCrop({ ...farmer, buildings }, PLOT, "SEA_OAT", 1000)).plot;
  const plain = plant().growDurationMs;
  const near = plant(building("FLOWERBOX", 2)).growDurationMs;
  // Growth time is divided, not cut by a percentage: 1.12 times as fast means about 89 percent of
  // the time.
  expect(plain / near).toBeCloseTo(1.12, 2);
  expect(plant(building("FLOWERBOX", 2, 16)).growDurationMs).toBe(plain);
  expect([plant(building("POND", 1)).watered, plant(building("POND", 1, 16)).watered]).toEqual([true, false]);
  // The second tier reaches the distance at which the first has just failed.
  expect(plant(building("POND", 2, 16)).watered).toBe(true);

  const apiary = [building("FLOWERBOX", 3)];
  const ripe = { ...plant(...apiary), plantedAt: 1000 };
  // Only the planting time differs between the two harvests, and it alone shifts the yield from 7
  // to 6. The harvest time lies far enough ahead for the bed to be ripe.
  const seeds = (plantedAt: number) =>
    unitsOf(
      "SEED_SEA_OAT",
      did(harvestPlot(farmer, { ...ripe, plantedAt }, apiary, false, 10 ** 9)).changes!.bag,
    );
  expect([seeds(1000), seeds(1001)]).toEqual([7, 6]);
});

test("a better mill grinds more, and a better store pays more", () => {
  const miller = { ...farmer, bag: filled("CROP_SEA_OAT", 60) };
  const flour = (tier: number) =>
    unitsOf("FARM_FLOUR", did(processInBarn(miller, "barn-mill-flour", 10, tier)).changes!.bag);
  expect(flour(3) / flour(1)).toBe(1.5);
  const seller = { ...farmer, bag: filled("SPYGLASS", 1) };
  const coins = (tier: number) =>
    did(sellToTrader(seller, true, { area: "bag", index: 0 }, 1, tier)).changes!.charStats!.coins;
  // Only the order is tested, so prices may change without breaking this.
  expect(coins(3)).toBeGreaterThan(coins(1));
});

test("a pennant helps whoever is near", () => {
  const pennant = { id: "a", templateId: "PENNANT", x: 0, y: 0, rotation: 0, tier: 2 };
  // Distance counts from the middle of the pennant's tile, (16, 16), so two tiles along means 48
  // units, or one and a half tiles.
  const at = (tiles: number) => tailwindAt({ x: tiles * 32, y: 16 }, [pennant] as never);
  expect([at(2), at(20)]).toEqual([1.08, 1]);
});

test("a tool in hand is as much faster as its card says", () => {
  for (const { id, equipSlot, gatherResource, stats } of Object.values(ITEM_CATALOG)) {
    // Takes the first number from the card's line, and items without such a line or without a slot
    // are passed over.
    const promised = stats.find((line) => line.startsWith("Equipped focus"))?.match(/\d+/)?.[0];
    if (!promised || !equipSlot) continue;
    const bag = bagOf({});
    bag.equipment[equipSlot] = { itemId: id, qty: 1 };
    // Gathering gives a duration, so speed is the base time over it: 1000 ms cut to 800 ms is
    // 1.25, or 25 percent faster.
    const speed = gatherResource
      ? BASE_GATHER_MS[gatherResource] / gatherDurationMs(gatherResource, bag, 1, 0)
      : bagBuildSpeed(bag, 0);
    // Less than one percentage point of difference is let through, so 25.4 still meets a promise
    // of 25.
    expect(Math.abs(100 * (speed - 1) - Number(promised)), `${id}: +${promised}%`).toBeLessThan(1);
  }
});
