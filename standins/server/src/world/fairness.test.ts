/*
 * Plays commands as mara and checks that distance, empty pockets or repetition win her nothing,
 * and that beds and dropped goods leave the world as they should. Each test gets a fresh world
 * from rich, so none depends on another. Most steps go through act, as a player's would, while
 * positions, bags and stats are written straight into the record to set the scene. Answers are
 * judged by status or code, and lasting effects by the world's record or a snapshot.
 */
import { SCROLL_IDS } from "@brindova/content/items/ids";
import type { CommandResult } from "@brindova/protocol/messages";
import { expect, test } from "vitest";
import { HEAD_START, raise } from "../subjects/headStart";
import { SUBJECTS } from "../subjects/index";
import { act, emptyWorld, join, pass, stand } from "../testing/worlds";
import { snapshotFor } from "./view";
import type { World } from "./World";

/** What one player must not be able to do to the others, or to the world. */

function rich() {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const mara = join(world, "mara");
  const { x, y } = mara.record.position;
  // A cell is 32 units wide, so x = 100 lies in cell 3. The place is thus the cell mara stands in
  // when she joins.
  const cell = { cell_x: Math.floor(x / 32), cell_y: Math.floor(y / 32) };
  const place = { island_id: mara.record.homeId, rotation: 0, world: true, ...cell } as const;
  return { world, mara, place };
}

/**
 * Takes the first lantern in the record and does not look at its owner. The tests count on one
 * standing there after mara has joined.
 */
const ownLantern = (world: World) =>
  world.record.structures.find(({ templateId }) => templateId === "LANTERN")!.id;

// Each row makes an attempt whose payload has to be well formed: a malformed one would come back
// as BAD_MESSAGE and fail the test for the wrong reason.
test.each<[string, (given: ReturnType<typeof rich>) => CommandResult]>([
  [
    "taking down",
    ({ world, mara }) => act(world, mara, "BUILD_DISMANTLE", { structure_id: ownLantern(world) }),
  ],
  [
    "moving",
    ({ world, mara, place }) => act(world, mara, "BUILD_MOVE", { ...place, structure_id: ownLantern(world) }),
  ],
  [
    "building",
    ({ world, mara, place }) => act(world, mara, "BUILD_PLACE", { ...place, template_id: "FENCE_WOOD" }),
  ],
  ["buying", ({ world, mara }) => act(world, mara, "MARKET_BUY_NPC", { item_id: "ROPE_SATCHEL", qty: 1 })],
  [
    "copying scrolls",
    ({ world, mara }) => {
      const structure_id = world.structures.find(({ templateId }) => templateId === "STUDIO_HALL")!.id;
      const [scroll_id] = SCROLL_IDS;
      return act(world, mara, "SCROLL_SCRIBE", { structure_id, machine_id: "MACHINE_DRAFTING", scroll_id });
    },
  ],
])("%s is refused from afar", (_, attempt) => {
  const given = rich();
  const { record } = given.mara;
  // Moved only after rich has worked out the place, which therefore still names the old cell, a
  // good 156 cells away.
  record.position = { x: record.position.x + 5000, y: record.position.y };
  expect(attempt(given)).toMatchObject({ code: "OUT_OF_REACH" });
});

test("nobody walls others in with sites that cost nothing", () => {
  const { world, mara, place } = rich();
  // With every slot empty mara can pay for nothing, so whatever gets placed is a bare site.
  mara.record.bag = { ...mara.record.bag, slots: mara.record.bag.slots.map(() => null) };
  // Goes through a square of 20 by 20 cells around her: index 0 is 10 west and 10 up, index 25 is
  // 5 west and 9 up, index 399 is 9 east and 9 down.
  const answers = Array.from({ length: 400 }, (_, index) => {
    const cell = {
      cell_x: place.cell_x + (index % 20) - 10,
      cell_y: place.cell_y + Math.floor(index / 20) - 10,
    };
    return act(world, mara, "BUILD_PLACE", { ...place, ...cell, template_id: "FENCE_WOOD" });
  });
  // Twelve of the 400 attempts may succeed. The test does not care which cells they are.
  expect(answers.filter(({ status }) => status === "ok")).toHaveLength(12);
});

test("invented names of small things yield no more than the place does", () => {
  const { world, mara } = rich();
  const pick = (id: number) =>
    act(world, mara, "FORAGE_WORLD_PROP", { prop_id: `shell:${id}`, prop_kind: "shore_shell" }).status;
  expect([1, 2, 3].map(pick)).toEqual(["ok", "error", "error"]);
  pass(world, 5 * 60_000);
  expect(pick(4)).toBe("ok");
});

test("what is dropped lies in piles, and is gone after half an hour", () => {
  const { world, mara } = rich();
  mara.record.bag.slots[10] = { itemId: "REEDFIBER", qty: 90 };
  // Ninety separate drops of one piece each must end as a single pile of 90, not as ninety things
  // on the ground.
  for (let count = 0; count < 90; count++) {
    act(world, mara, "DROP_ITEM", { kind: "item", item_id: "REEDFIBER", qty: 1 });
  }
  expect(world.record.groundItems).toMatchObject([{ itemId: "REEDFIBER", qty: 90 }]);
  // One minute past the half hour, so the test does not hang on the exact boundary.
  pass(world, 31 * 60_000);
  expect(world.record.groundItems).toEqual([]);
});

test("watering wet soil again teaches nothing", () => {
  const { world, mara } = rich();
  const plot = raise(world, mara, "FARM_PLOT")!;
  // Structures are placed in cells and players in units: a plot at x = 10 is reached at 320.
  mara.record.position = { x: plot.x * 32, y: plot.y * 32 };
  mara.record.charStats = { ...mara.record.charStats, level: 4, xp: 0 };
  act(world, mara, "FARM_PLANT", { plot_id: plot.id, crop_id: "SEA_OAT" });
  act(world, mara, "FARM_WATER", { plot_id: plot.id });
  // Read after the first watering, which may well teach something. Only the second is held to no
  // gain, and it must still be answered with ok.
  const { xp } = mara.record.charStats;
  expect(act(world, mara, "FARM_WATER", { plot_id: plot.id }).status).toBe("ok");
  expect(mara.record.charStats.xp).toBe(xp);
});

test("a moved bed keeps its crop, and one that is taken down leaves nothing", () => {
  const { world, mara, place } = rich();
  const bed = raise(world, mara, "FARM_PLOT")!;
  mara.record.position = { x: bed.x * 32, y: bed.y * 32 };
  act(world, mara, "FARM_PLANT", { plot_id: bed.id, crop_id: "SEA_OAT" });
  // A function, because each look needs a new snapshot: the bed is checked after the move and
  // again after it is taken down.
  const shown = () =>
    snapshotFor(world, mara).game.farmPlots?.find(({ structureId }) => structureId === bed.id);
  const to = { ...place, cell_x: bed.x, cell_y: bed.y, rotation: 90 } as const;
  const spots = [1, 2, 3, 4, 5].map((east) => ({ ...to, cell_x: bed.x + east }));
  // The search does the moving itself. It tries one to five cells east and stops at the first move
  // that answers with data, which a refusal never carries, so the bed is moved once at most.
  const moved = spots.find((spot) => act(world, mara, "BUILD_MOVE", { ...spot, structure_id: bed.id }).data)!;
  expect(shown()).toMatchObject({ cropId: "SEA_OAT", x: moved.cell_x });
  // Mara follows the bed, so that distance cannot be what decides the dismantling.
  mara.record.position = { x: moved.cell_x * 32, y: moved.cell_y * 32 };
  expect(act(world, mara, "BUILD_DISMANTLE", { structure_id: bed.id }).status).toBe("ok");
  stand(world, mara, 3000, bed.id);
  // Looks at the record as well as the snapshot, since a plot left behind without its bed would
  // not have to show.
  expect([shown(), world.record.plots]).toEqual([undefined, []]);
});

test("who only asks does not stand in the world", () => {
  const { world, mara } = rich();
  const kai = join(world, "kai");
  world.leave(kai.account.id);
  // Fetches kai's player without joining again. The number of entities mara is shown must stay at
  // one.
  world.playerOf(kai.account);
  expect(snapshotFor(world, mara).entities).toHaveLength(1);
});
