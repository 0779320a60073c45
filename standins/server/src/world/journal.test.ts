/*
 * Follows one stack of material through the cabinet, onto the ground and back, and reads the
 * journal as mara's snapshot shows it. The steps build on each other: the pickup needs the id of
 * the pile that the drop made.
 */
import { createCabinet } from "@brindova/rules/inventory/cabinet";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { HEAD_START } from "../subjects/headStart";
import { standInside } from "../subjects/house/door";
import { SUBJECTS } from "../subjects/index";
import { act, emptyWorld, join, seen } from "../testing/worlds";

// Only Date is replaced, so it stands still during the test while other timers stay real.
beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

test("the journal tells what was earned and spent, and not what only changed its place", () => {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const mara = join(world, "mara");
  mara.record.houseStorage = createCabinet();
  const index = mara.record.bag.slots.findIndex((slot) => slot?.itemId === "VUROZORE");
  const journal = () =>
    seen(world, mara).you.materialJournal!.map(({ resource, delta, reason, entryKind }) =>
      [resource, delta, reason, entryKind].join(" "),
    );
  // The transfer is made from inside her own cabin. The surface is cleared by hand afterwards, so
  // that the drop happens outdoors.
  standInside(world, mara, {
    homeId: mara.record.homeId,
    structureId: world.homeOf(mara.account.id)?.id,
    buildingTemplate: "CABIN",
  });
  const store = { from: { area: "bag", index }, qty: 5 } as const;
  expect(act(world, mara, "STORAGE_QUICK_TRANSFER", store).status).toBe("ok");
  mara.record.surface = undefined;
  // Five pieces went from pack to cabinet, but the sum over both is the same, so no entry may
  // appear.
  expect(journal()).toEqual([]);
  act(world, mara, "DROP_ITEM", { from: { area: "bag", index }, qty: 3 });
  const [{ id }] = world.record.groundItems;
  act(world, mara, "PICKUP_ITEM", { ground_id: id });
  expect(journal()).toEqual(["VUROZORE -3 drop_item SPEND", "VUROZORE 3 pickup_item GRANT"]);
});
