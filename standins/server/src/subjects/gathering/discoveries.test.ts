/*
 * Fixes Math.random to show when a harvest turns up a gem, where the gem goes, and who sees it on
 * the ground.
 */
import { afterEach, expect, test, vi } from "vitest";
import { emptyWorld, join } from "../../testing/worlds";
import { gameFor } from "../../world/view";
import { noteHarvest } from "./discoveries";

afterEach(() => vi.restoreAllMocks());

const HARVEST = {
  sourceId: "cedar",
  sourceLevel: 1,
  itemId: "VUROZORE",
  qty: 2,
  destination: "bag",
} as const;

test("a gem that no pack holds lies before its finder, for nobody else", () => {
  const world = emptyWorld();
  const [mara, jonas] = ["mara", "jonas"].map((name) => join(world, name));
  // Just under the chance of a find at source level 1. The 0.001 further down is already too high.
  vi.spyOn(Math, "random").mockReturnValue(0.000_9);
  noteHarvest(world, mara, HARVEST);
  expect(gameFor(world, mara).you.lastHarvest?.bonus).toEqual({
    itemId: "EMERALD",
    qty: 1,
    destination: "bag",
  });
  const { slots } = mara.record.bag;
  // Fills each slot with stones, leaving the next gem no room.
  mara.record.bag = { ...mara.record.bag, slots: slots.map(() => ({ itemId: "SHORESTONE", qty: 100 })) };
  noteHarvest(world, mara, HARVEST);
  expect(gameFor(world, mara).you.lastHarvest?.bonus?.destination).toBe("ground");
  const gems = [mara, jonas].map((player) => gameFor(world, player).groundItems?.length);
  // Two gems were found, but the first went into the bag.
  expect(gems).toEqual([1, 0]);

  vi.spyOn(Math, "random").mockReturnValue(0.001);
  noteHarvest(world, mara, HARVEST);
  expect(gameFor(world, mara).you.lastHarvest?.bonus).toBeNull();
});
