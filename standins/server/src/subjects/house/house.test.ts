import { structureDoor } from "@brindova/rules/game/collision";
import { expect, test } from "vitest";
import { act, emptyWorld, join } from "../../testing/worlds";
import { snapshotFor } from "../../world/view";
import { HEAD_START, raise } from "../headStart";
import { SUBJECTS } from "../index";

test("whatever is pointed out in the world and in a house can be used", () => {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const mara = join(world, "mara");
  for (const id of ["FARM_BARN", "MARKET_STORE", "HOME_LOOKOUT", "CHART_HOUSE"] as const)
    raise(world, mara, id);
  const use = (target_id: string) => act(world, mara, "INTERACT_START", { target_id });
  const unused = () =>
    snapshotFor(world, mara)
      .game.targets.map(({ id }) => id)
      .filter((id) => !world.offers.uses.has(id.split(":", 1)[0]));
  for (const { x, y } of world.structures) {
    mara.record.position = { x: (x + 1) * 32, y: (y + 1) * 32 };
    expect(unused()).toEqual([]);
  }
  expect(use("cabin-cupboard").status).toBe("error");
  const house = world.homeOf(mara.account.id)!;
  mara.record.position = structureDoor(house).door;
  expect(use(`world-cabin:${house.id}`).status).toBe("ok");
  expect(unused()).toEqual([]);
  expect(use("cabin-cupboard").data).toEqual({ open_panel: "storage" });
  mara.record.charStats.stamina = 1;
  expect(use("cabin-bed").data).toMatchObject({ slept: true });
  expect(mara.record.charStats.stamina).toBeGreaterThan(100);
  const isInBed = () => snapshotFor(world, mara).game.you.resting === true;
  expect(isInBed()).toBe(true);
  act(world, mara, "CABIN_SLEEP", {});
  expect(isInBed()).toBe(false);
});
