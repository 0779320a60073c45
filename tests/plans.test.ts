/*
 * Holds the reasons for which the list of plans shows a lock against the server's answers to real
 * build commands. The first test compares them plan by plan at three levels; the second gives a
 * player the head start and names the two plans that remain locked.
 */
import { isGardenBuilding } from "@brindova/content/cultivation";
import { MAX_LEVEL } from "@brindova/content/stats/attributes";
import { HEAD_START } from "@brindova/server/subjects/headStart";
import { SUBJECTS } from "@brindova/server/subjects/index";
import { act, emptyWorld, join, seen } from "@brindova/server/testing/worlds";
import { expect, test } from "vitest";
import { buildPlans } from "../main/src/hud/build/catalogue";

/** What the list of plans says of each, and what the server answers who builds it. */
function plansOf(world: ReturnType<typeof emptyWorld>, player: ReturnType<typeof join>) {
  const { x, y } = player.record.position;
  // Two cells further on each axis: a position of 100 lies in cell 3 and gives 5.
  const cell = { cell_x: Math.floor(x / 32) + 2, cell_y: Math.floor(y / 32) + 2, rotation: 0 } as const;
  const plans = buildPlans(seen(world, player), "all").filter(({ id }) => !isGardenBuilding(id));
  return plans.map(({ id, lockReason }) => {
    const place = { ...cell, island_id: player.record.homeId, world: true, template_id: id } as const;
    // All plans go to this one cell, one after another in the same world. Refusals for other
    // reasons, such as the place, therefore do not count as locks.
    const { code, message } = act(world, player, "BUILD_PLACE", place);
    return { id, lockReason, refusal: code === "REQUIREMENTS" ? message : undefined };
  });
}

test.each([1, 4, MAX_LEVEL])(
  "at level %i a plan is locked for the reason that the server has too",
  (level) => {
    const world = emptyWorld();
    const mara = join(world, "mara");
    mara.record.charStats = { ...mara.record.charStats, level };
    const plans = plansOf(world, mara);
    expect(plans.length).toBeGreaterThan(20);
    // The id stands on both sides so that a failure names its plan. An open plan reads "undefined"
    // on both.
    for (const { id, lockReason, refusal } of plans) expect(`${id}: ${lockReason}`).toBe(`${id}: ${refusal}`);
  },
);

test("with all that comes before, only what grows is still locked", () => {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const locked = buildPlans(seen(world, join(world, "mara")), "all").filter(({ lockReason }) => lockReason);
  expect(locked.map(({ id, lockReason }) => [id, lockReason])).toEqual([
    ["GARDEN_BED", "Prepare a Planter Bed at the public Cultivation bench."],
    ["CULTIVATED_FLOWER", "Grow or breed a flower before placing it."],
  ]);
});
