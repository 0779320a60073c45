/*
 * Checks dropping, waiting and picking up in whole test worlds. Players act through the same
 * commands as the page, and the results are read from what each of them is shown or from the
 * world's record.
 */
import { solidsAround } from "@brindova/content/scenery/around";
import { DRIFTLINE_ANCHOR, UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import { structureDoor } from "@brindova/rules/game/collision";
import { isInSolid } from "@brindova/rules/game/freeGround";
import { planeDistance } from "@brindova/rules/game/tiles";
import { bagOf } from "@brindova/rules/inventory/fixtures";
import { expect, onTestFinished, test, vi } from "vitest";
import { act, emptyWorld, join, pass, seen, stand } from "../../testing/worlds";
import { HEAD_START, raise } from "../headStart";
import { SUBJECTS } from "../index";
import { layOnGround } from "./things";

test("whatever the bag's screen lists around can be picked up", () => {
  const world = emptyWorld();
  const mara = join(world, "mara");
  const { x, y } = mara.record.position;
  // 190 units is just inside the 192 that takeFromGround allows.
  layOnGround(world, { kind: "item", itemId: "SPYGLASS", qty: 1 }, { x: x + 190, y });
  const [{ id }] = seen(world, mara).groundItems!;
  expect(act(world, mara, "PICKUP_ITEM", { ground_id: id }).status).toBe("ok");
});

test("a full pack is not dropped, and its owner reads why", () => {
  const world = emptyWorld();
  const mara = join(world, "mara");
  // The 26 spyglasses reach into the slots that the worn pack adds, which is why it cannot be
  // dropped.
  mara.record.bag = bagOf(
    Object.fromEntries(Array.from({ length: 26 }, (_, index) => [index, ["SPYGLASS", 1]])),
    { pack: "SEAFARER_PACK" },
  );
  const from = { area: "equip", slot: "pack" } as const;
  expect(act(world, mara, "DROP_ITEM", { from, qty: 1 }).message).toContain("extra bag slots");
});

test("what found no room in a full pack waits for its owner, also overnight", () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  // Registered at once, so the real clock comes back even if an expectation fails.
  onTestFinished(() => void vi.useRealTimers());
  const world = emptyWorld();
  const [mara, jonas] = ["mara", "jonas"].map((name) => join(world, name));
  const house = raise(world, mara, "CABIN")!;
  mara.record.position = structureDoor(house).door;
  // With every slot taken, what the dismantled cabin gives back has to go to the ground.
  mara.record.bag = bagOf(
    Object.fromEntries(mara.record.bag.slots.map((_, slot) => [slot, ["SPYGLASS", 1]])),
  );
  act(world, mara, "BUILD_DISMANTLE", { structure_id: house.id });
  stand(world, mara, 10_000, house.id);
  // Nine hours are far beyond the half hour after which things without an owner lapse.
  vi.setSystemTime(Date.now() + 9 * 60 * 60_000);
  pass(world, 1000);
  const left = [mara, jonas].map((player) => seen(world, player).groundItems!.map(({ qty }) => qty));
  // Mara sees her two piles, while Jonas sees nothing because they carry her account as owner.
  expect(left).toEqual([[24, 16], []]);
});

test("what is dropped lies before the player, and at a tree, a rock or a house beside it", () => {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const mara = join(world, "mara");
  const dropped = () => {
    // Clearing the ground makes the first entry the one just dropped, and keeps it from joining an
    // earlier pile.
    world.record.groundItems = [];
    mara.record.bag = bagOf({ 0: ["SPYGLASS", 1] });
    expect(act(world, mara, "DROP_ITEM", { from: { area: "bag", index: 0 }, qty: 1 }).status).toBe("ok");
    return world.record.groundItems[0]!;
  };
  const { door, outward } = structureDoor(world.homeOf(mara.account.id)!);
  const solids = solidsAround(DRIFTLINE_ANCHOR.x, DRIFTLINE_ANCHOR.y).map(({ circles: [{ x, z, r }] }) => {
    // Scenery is measured in metres, with z as the second axis on the ground. Half a metre is
    // added to the radius, so a rock of radius 1 has the player stand 1.5 metres from its middle.
    return { x: x * UNITS_PER_METRE, y: z * UNITS_PER_METRE, away: (r + 0.5) * UNITS_PER_METRE };
  });
  expect(solids).not.toHaveLength(0);
  for (const { x, y, away } of solids) {
    mara.record.position = { x: x - away, y };
    mara.facing = { x: 1, y: 0 };
    const place = dropped();
    expect(isInSolid(world.structures, place)).toBe(false);
    // The thing may lie at most 8 units nearer to the middle of the solid than the player stands.
    expect(planeDistance(place, { x, y })).toBeGreaterThan(away - 8);
  }
  mara.record.position = { x: door.x + outward.x * 16, y: door.y + outward.y * 16 };
  // Facing the door from 16 units away, a place 40 units straight ahead would be inside the house.
  mara.facing = { x: -outward.x, y: -outward.y };
  expect(isInSolid(world.structures, dropped())).toBe(false);
});
