import type { ItemId } from "@brindova/content/items/ids";
import { expect, test } from "vitest";
import { emptyWorld, join } from "../../testing/worlds";
import { partsOf, shapeNewest, withoutParts } from "./parts";

function holding(...items: (ItemId | null)[]) {
  const world = emptyWorld();
  const player = join(world, "mara");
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
  put(null, "FRAME", "FRAME", "FOOTING");
  expect(partsOf(player)).toEqual(parts);
});

test("who sells one of two frames keeps the painted one", () => {
  const { player, put } = holding("FRAME");
  partsOf(player);
  put("FRAME", "FRAME");
  shapeNewest(player, "FRAME", 1, { variant: "bowed", finish: "ochre" });
  put("FRAME");
  expect(partsOf(player)).toMatchObject([{ variant: "bowed", finish: "ochre" }]);
});

test("parts are taken by their ids, and each only once", () => {
  const { world, player } = holding("FRAME", "FRAME", "FOOTING");
  const [first, second, footing] = partsOf(player).map(({ id }) => id);
  Object.assign(player.record, withoutParts(world, player, [first, footing]));
  expect(partsOf(player).map(({ id }) => id)).toEqual([second]);
  expect(() => withoutParts(world, player, [first])).toThrow("no longer have");
  expect(() => withoutParts(world, player, [second, second])).toThrow("no longer have");
});
