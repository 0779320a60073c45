/*
 * Checks that goods can't be put into bag slots beyond the worn pack, and that goods already lying
 * there are brought back when a player arrives. The first half goes through a command, the second
 * writes the bag directly and calls the `arrived` hooks itself.
 */
import { bagOf, cabinetOf, filled } from "@brindova/rules/inventory/fixtures";
import { expect, test } from "vitest";
import { act, emptyWorld, join } from "../../testing/worlds";
import { HEAD_START } from "../headStart";
import { SUBJECTS } from "../index";

test("no goods lie beyond the worn pack, where they count and can't be paid with", () => {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const mara = join(world, "mara");
  const { record } = mara;
  const { id: structureId } = world.homeOf(mara.account.id)!;
  const at = { homeId: record.homeId, structureId, floor: 0, x: 128, y: 144 };
  record.surface = { ...at, kind: "cabin", buildingTemplate: "CABIN" };
  record.bag = bagOf({ 0: ["TIMBER", 1] });
  record.houseStorage = cabinetOf({ 0: ["VUROZORE", 100] });
  const [shelf, beyond] = [{ area: "storage", index: 0 } as const, { area: "bag", index: 47 } as const];
  expect(act(world, mara, "STORAGE_TRANSFER", { from: shelf, to: beyond }).status).toBe("error");
  // A refused transfer must leave the source as it was, with all 100 still on the shelf.
  expect(record.houseStorage.slots[0]).toEqual({ itemId: "VUROZORE", qty: 100 });

  // As an older server has left it.
  const arrive = () => {
    for (const { arrived } of world.offers.subjects) arrived?.(world, mara);
  };
  record.bag = bagOf({ 0: ["TIMBER", 1], 47: ["TIMBER", 4] });
  arrive();
  // The 4 from slot 47 join the 1 in slot 0, which makes 5.
  expect(record.bag).toEqual(bagOf({ 0: ["TIMBER", 5] }));
  // Pack and cabinet are now full of other things, so the 4 find neither a stack to join nor an
  // empty slot and have to wait as a claim.
  record.houseStorage = cabinetOf(filled(0, 35, "SPYGLASS"));
  record.bag = bagOf({ ...filled(0, 23, "CAMP_LANTERN"), 47: ["TIMBER", 4] });
  arrive();
  expect(record.bag.slots[47]).toBeNull();
  expect(record.pendingClaims).toMatchObject([{ items: [{ itemId: "TIMBER", qty: 4 }] }]);
});
