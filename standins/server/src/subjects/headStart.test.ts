/*
 * Joins a player to a world that has the head start added to the usual subjects, and checks that
 * the snapshot is valid, that the buildings stand and that each item id is held somewhere.
 */
import { ITEM_IDS } from "@brindova/content/items/ids";
import { isSnapshot } from "@brindova/protocol/snapshotCheck";
import { expect, test } from "vitest";
import { act, emptyWorld, join } from "../testing/worlds";
import { snapshotFor } from "../world/view";
import { HEAD_START } from "./headStart";
import { SUBJECTS } from "./index";

test("a head start has one of everything, and locks nothing", () => {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const mara = join(world, "mara");
  // The round trip through JSON drops undefined fields, so the check sees what a client would
  // receive.
  const snapshot = JSON.parse(JSON.stringify(snapshotFor(world, mara)));
  expect(isSnapshot(snapshot)).toBe(true);
  expect(world.builtBy(mara.account.id).map(({ templateId }) => templateId)).toEqual([
    ...["CABIN", "LANTERN", "MAILBOX", "FARM_PLOT", "FARM_SILO"],
  ]);
  const { bag, houseStorage, farmSilo } = mara.record;
  const held = [...bag.slots, ...houseStorage.slots].map((slot) => slot?.itemId);
  // An item counts as held in the pack, the cabinet or the silo. The result lists what is missing,
  // so a failure names it.
  expect(ITEM_IDS.filter((id) => !held.includes(id) && !Object.hasOwn(farmSilo.counts, id))).toEqual([]);
  const sawmill = {
    island_id: mara.record.homeId,
    template_id: "SAWMILL",
    rotation: 0,
    world: true,
  } as const;
  const { code } = act(world, mara, "BUILD_PLACE", { ...sawmill, cell_x: 10, cell_y: 10 });
  // Distance is the reason for the refusal, which shows that the sawmill isn't refused as locked.
  expect(code).toBe("OUT_OF_REACH");
});
