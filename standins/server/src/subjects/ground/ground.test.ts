import { bagOf } from "@brindova/rules/inventory/fixtures";
import { expect, test } from "vitest";
import { act, emptyWorld, join, seen } from "../../testing/worlds";
import { layOnGround } from "./things";

test("whatever the bag's screen lists around can be picked up", () => {
  const world = emptyWorld();
  const mara = join(world, "mara");
  const { x, y } = mara.record.position;
  layOnGround(world, { kind: "item", itemId: "SPYGLASS", qty: 1 }, { x: x + 190, y });
  const [{ id }] = seen(world, mara).groundItems!;
  expect(act(world, mara, "PICKUP_ITEM", { ground_id: id }).status).toBe("ok");
});

test("a full pack is not dropped, and its owner reads why", () => {
  const world = emptyWorld();
  const mara = join(world, "mara");
  mara.record.bag = bagOf(
    Object.fromEntries(Array.from({ length: 26 }, (_, index) => [index, ["SPYGLASS", 1]])),
    { pack: "SEAFARER_PACK" },
  );
  const from = { area: "equip", slot: "pack" } as const;
  expect(act(world, mara, "DROP_ITEM", { from, qty: 1 }).message).toContain("extra bag slots");
});
