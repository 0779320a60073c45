/*
 * Plays through the garden with the same commands that a player sends: lessons, growing and
 * breeding at the greenhouse bench, then setting flowers and beds out near the house, tending and
 * harvesting them. The helpers bundle the commands that belong together and move the player to
 * where each one is given. Results are read partly from the player's record and partly from the
 * snapshot that the page would get, so both must agree with what was done.
 */
import { CRAFT_QUARTER_BUILDINGS } from "@brindova/content/open-land";
import type { CommandPayloads } from "@brindova/protocol/commands";
import { isSnapshot } from "@brindova/protocol/snapshotCheck";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { act, emptyWorld, join, stand } from "../../testing/worlds";
import type { LivePlayer } from "../../world/players";
import { snapshotFor } from "../../world/view";
import type { World } from "../../world/World";
import { HEAD_START } from "../headStart";
import { SUBJECTS } from "../index";

// Only Date is replaced; timers such as setTimeout stay real.
beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

const BENCH = CRAFT_QUARTER_BUILDINGS.find(({ templateId }) => templateId === "GREENHOUSE")!;

function atTheBench() {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const mara = join(world, "mara");
  goTo(mara, BENCH);
  return { world, mara };
}

/**
 * Turns a cell into the point at its middle. Cells are 32 wide, so cell 3 becomes 3.5 × 32 = 112.
 */
function goTo({ record }: LivePlayer, { x, y }: { x: number; y: number }) {
  record.position = { x: (x + 0.5) * 32, y: (y + 0.5) * 32 };
}

/**
 * Without `structure_id`, because `work` fills it in: the bench, unless a test names a bed.
 */
type Work = Omit<CommandPayloads["CULTIVATION"], "structure_id">;

const work = (world: World, player: LivePlayer, wish: Work, structure_id = BENCH.id) =>
  act(world, player, "CULTIVATION", { structure_id, ...wish });

/**
 * Growing takes two commands: the review answers with a quote, and its id goes along with the
 * order. If the review gives no quote, the order is sent all the same and the caller sees its
 * answer.
 */
function grow(world: World, player: LivePlayer, choice: string, batch_qty: number) {
  const { data } = work(world, player, { action: "review-grow", choice, batch_qty });
  const quote_id = (data?.quote as { id: string } | undefined)?.id;
  return work(world, player, { action: "grow", choice, batch_qty, quote_id });
}

function shown(world: World, player: LivePlayer) {
  // The trip through JSON drops undefined fields as sending would, so isSnapshot judges what
  // really arrives.
  const snapshot = JSON.parse(JSON.stringify(snapshotFor(world, player))) as ReturnType<typeof snapshotFor>;
  expect(isSnapshot(snapshot)).toBe(true);
  return snapshot.game;
}

/** At the nearest place near the house that takes it. */
function setOut(
  world: World,
  player: LivePlayer,
  template_id: "GARDEN_BED" | "CULTIVATED_FLOWER",
  id: string,
) {
  const house = world.homeOf(player.account.id)!;
  // Tries the cells 3 to 11 along x from the house. A refused place shows by its missing `data`,
  // and the next one is tried, so earlier structures may be in the way.
  for (let away = 3; away < 12; away++) {
    const cell = { cell_x: house.x + away, cell_y: house.y - 2, rotation: 0 } as const;
    goTo(player, { x: cell.cell_x, y: cell.cell_y - 2 });
    const place = { island_id: player.record.homeId, template_id, world: true, ...cell } as const;
    const { data } = act(world, player, "BUILD_PLACE", { ...place, cultivation_item_id: id });
    if (!data) continue;
    // Building takes time, and the tests count on a finished structure.
    stand(world, player, 5000);
    return world.structure(data.structure_id as string)!;
  }
  throw new Error("There is no room.");
}

test("a gardener learns, grows and breeds flowers, and shows a hybrid beside the house", () => {
  const { world, mara } = atTheBench();
  const wrong = work(world, mara, { action: "lesson", choice: "planting:row" });
  expect(wrong.message).toContain("Not quite");
  for (const choice of ["planting:drift", "lightcraft:filtered", "hybrids:paired"]) {
    expect(work(world, mara, { action: "lesson", choice }).status).toBe("ok");
  }
  expect(grow(world, mara, "sea-aster:drift", 2).status).toBe("ok");
  expect(grow(world, mara, "coral-bell:shelter", 1).status).toBe("ok");
  // The two asters were grown first, so they are at 0 and 1 and the bell is at 2; the empty place
  // skips the second aster.
  const [aster, , bell] = mara.record.garden.flowers;
  const parents = { item_id: aster.id, parent_id: bell.id };
  expect(work(world, mara, { action: "breed", choice: "coral-aster", ...parents }).status).toBe("ok");
  // Breeding used up both parents, so the same order can't be filled twice. Of three flowers, one
  // aster and the hybrid are left.
  expect(work(world, mara, { action: "breed", choice: "coral-aster", ...parents }).status).toBe("error");

  const hybrid = mara.record.garden.flowers.find(({ kind }) => kind === "coral-aster")!;
  const site = setOut(world, mara, "CULTIVATED_FLOWER", hybrid.id);
  const { you, worldStructures } = shown(world, mara);
  // The hybrid has moved from the list to the count of those set out. The array must match in
  // length too, so it would fail if the hybrid were still listed.
  expect(you.cultivation).toMatchObject({ placedCount: 1, flowers: [{ kind: "sea-aster" }] });
  expect(worldStructures?.find(({ id }) => id === site.id)).toMatchObject({
    complete: true,
    cultivation: { flower: "coral-aster" },
  });
  expect(mara.record.deeds, "no fitting was put to use").toEqual([]);
  // Removing the structure gives back the very same flower, with its id, and lowers the count
  // again.
  world.remove([site]);
  expect(mara.record.garden).toMatchObject({ placedCount: 0, flowers: [{}, { id: hybrid.id }] });
});

test("what was bought and went into a garden binds nothing that one gathers afterwards", () => {
  const { world, mara } = atTheBench();
  // Preparing the bed uses 2 timber, and the bound count falls with it from 9999 to 9997. If it
  // stayed, timber gathered later would count as bound in place of what was spent.
  mara.record.stewardship = { ...mara.record.stewardship, boundCounts: { TIMBER: 9999 } };
  expect(work(world, mara, { action: "prepare", choice: "flowers" }).status).toBe("ok");
  expect(mara.record.stewardship.boundCounts.TIMBER).toBe(9997);
});

test("two beds and a pane raise the bench for everybody, and a reed bed gives its reeds once", () => {
  const { world, mara } = atTheBench();
  const kai = join(world, "kai");
  work(world, mara, { action: "lesson", choice: "planting:drift" });
  grow(world, mara, "sea-aster:drift", 1);
  const prepare = (player: LivePlayer, choice: string) => {
    goTo(player, BENCH);
    expect(work(world, player, { action: "prepare", choice }).status).toBe("ok");
    // A new bed goes to the end of the list, so the last one is the one just prepared.
    return player.record.garden.beds.at(-1)!.id;
  };
  for (const player of [mara, kai]) {
    const item_id = prepare(player, "flowers");
    expect(work(world, player, { action: "upgrade", choice: "bed", item_id }).status).toBe("ok");
  }
  // Mara and kai have given a bed each, and the pane completes the step to grade 2. The bench is
  // shared, so mara's part counts for kai as well.
  expect(work(world, kai, { action: "upgrade", choice: "lenspane" }).message).toContain("grade 2");
  expect(mara.record.garden.accomplishments["second-purpose"]).toBeDefined();
  expect(shown(world, kai).worldStructures?.find(({ id }) => id === BENCH.id)?.cultivation?.grade).toBe(2);

  setOut(world, mara, "GARDEN_BED", prepare(mara, "flowers"));
  // setOut has taken mara away to the building site, and the lesson is given at the bench.
  goTo(mara, BENCH);
  expect(work(world, mara, { action: "lesson", choice: "reed:spaced" }).status).toBe("ok");
  const { id } = setOut(world, mara, "GARDEN_BED", prepare(mara, "reed"));
  // Read afresh for each command, because every tending moves the step on, and an order names the
  // round and step it is meant for.
  const round = () => ({
    item_id: world.structure(id)?.garden?.round?.id,
    expected_step: world.structure(id)?.garden?.round?.step ?? 0,
  });
  // Kept from before the first tending, to show below that an order for a step already passed is
  // refused.
  const first = round();
  const tendAll = () => {
    for (const choice of ["green", "spaced", "roots", "above"]) {
      expect(work(world, mara, { action: "tend", choice, ...round() }, id).status).toBe("ok");
    }
  };
  tendAll();
  expect(work(world, mara, { action: "tend", choice: "green", ...first }, id).status).toBe("error");
  // The same harvest is sent twice on purpose: the first brings the reeds in, the second finds its
  // round over.
  const last = round();
  expect(work(world, mara, { action: "harvest", ...last }, id).message).toContain("6× Reedfiber");
  expect(work(world, mara, { action: "harvest", ...last }, id).status).toBe("error");

  // A new round has begun on the same bed. It is tended but left unharvested, so that taking the
  // bed down has reeds to bring in.
  tendAll();
  goTo(mara, world.structure(id)!);
  act(world, mara, "BUILD_DISMANTLE", { structure_id: id });
  // Dismantling takes time as well; the bed is gone only after this wait.
  stand(world, mara, 4000, id);
  expect(world.structure(id)).toBeUndefined();
  expect(mara.notice?.text, "whoever takes it down brings them in").toMatch(/^Harvested 6× Reedfiber\. /);
});
