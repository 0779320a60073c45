/*
 * Tests how parts with ids follow the plain counts of goods in bag and cabinet. The tests change
 * the goods without touching the parts and then call `partsOf`, which matches the stored parts to
 * the new counts.
 */
import type { ItemId } from "@brindova/content/items/ids";
import { cabinetOf } from "@brindova/rules/inventory/fixtures";
import { expect, test } from "vitest";
import { emptyWorld, join, seen } from "../../testing/worlds";
import { raise } from "../headStart";
import { partsOf, shapeNewest, withoutParts } from "./parts";

function holding(...items: (ItemId | null)[]) {
  const world = emptyWorld();
  const player = join(world, "mara");
  // Slots that get no item are emptied, and `parts` stays as it was until `partsOf` runs.
  const put = (...now: (ItemId | null)[]) => {
    const { bag } = player.record;
    const slots = bag.slots.map((_, index) => (now[index] ? { itemId: now[index], qty: 1 } : null));
    player.record.bag = { ...bag, slots };
  };
  put(...items);
  return { world, player, put };
}

test("a part keeps its id as long as it is held, wherever it lies", () => {
  const { player, put } = holding("FRAME", "FOOTING", "FRAME");
  const parts = partsOf(player);
  expect(parts).toMatchObject([
    { item: "FRAME", variant: "straight" },
    { item: "FRAME", variant: "straight" },
    { item: "FOOTING", variant: "smooth" },
  ]);
  // Still two frames and one footing: only the counts matter, so no id is replaced.
  put(null, "FRAME", "FRAME", "FOOTING");
  expect(partsOf(player)).toEqual(parts);
});

test("who sells one of two frames keeps the painted one", () => {
  const { player, put } = holding("FRAME");
  partsOf(player);
  put("FRAME", "FRAME");
  // This also counts in the second frame, so the look goes to that one and the first stays plain.
  shapeNewest(player, "FRAME", 1, { variant: "bowed", finish: "ochre" });
  put("FRAME");
  expect(partsOf(player)).toMatchObject([{ variant: "bowed", finish: "ochre" }]);
});

test("parts in the cabinet of a House that is gone are kept, but not offered for anything", () => {
  const { world, player } = holding("FRAME");
  const house = raise(world, player, "CABIN")!;
  player.record.houseStorage = cabinetOf({ 0: ["FRAME", 2] });
  const offered = () => seen(world, player).you.homeRefitParts?.length;
  expect(offered()).toBe(3);
  world.remove([house]);
  expect(offered()).toBe(1);
  const ids = partsOf(player).map(({ id }) => id);
  // All three ids are known, but only the frame in the bag is within reach, so the refusal comes
  // from the goods and not from the ids.
  expect(() => withoutParts(world, player, ids)).toThrow("Need 3× Frame in your Backpack.");
  expect(ids).toHaveLength(3);
});

test("parts are taken by their ids, and each only once", () => {
  const { world, player } = holding("FRAME", "FRAME", "FOOTING");
  const [first, second, footing] = partsOf(player).map(({ id }) => id);
  // `withoutParts` only works out the new goods; nothing is taken until they are assigned.
  Object.assign(player.record, withoutParts(world, player, [first, footing]));
  expect(partsOf(player).map(({ id }) => id)).toEqual([second]);
  expect(() => withoutParts(world, player, [first])).toThrow("no longer have");
  // One held part matches both ids, and the unequal numbers are refused.
  expect(() => withoutParts(world, player, [second, second])).toThrow("no longer have");
});
