/*
 * Walks a player through the stops of one circuit and follows the stones in the bag, the claims in
 * the snapshot and the pattern learned at the end. Only Date is faked, because both the work at a
 * stop and the end of a run are measured with it.
 */
import { PLACED_GATHERING_CIRCUITS } from "@brindova/content/gathering-circuits/placed";
import { isSnapshot } from "@brindova/protocol/snapshotCheck";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { act, emptyWorld, join, pass } from "../../testing/worlds";
import { snapshotFor } from "../../world/view";

beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

test("a circuit pays at each stop once, and again when all has grown back", () => {
  const world = emptyWorld();
  const mara = join(world, "mara");
  const [quarry] = PLACED_GATHERING_CIRCUITS;
  const visit = (index: number) => {
    const { x, y } = quarry.nodes[index];
    mara.record.position = { x: x + 20, y };
    const { status } = act(world, mara, "INTERACT_START", { target_id: `circuit:${quarry.id}:${index}` });
    pass(world, 1500);
    return status;
  };
  const stones = () =>
    mara.record.bag.slots.reduce((sum, slot) => sum + (slot?.itemId === "SHORESTONE" ? slot.qty : 0), 0);
  const before = stones();
  // The second visit to stop 1 is refused, so three stops have paid 3 stones each, which makes 9.
  expect([0, 1, 1, 2].map(visit)).toEqual(["ok", "ok", "error", "ok"]);
  expect(stones() - before).toBe(9);
  const { game } = JSON.parse(JSON.stringify(snapshotFor(world, mara))) as ReturnType<typeof snapshotFor>;
  expect(isSnapshot(JSON.parse(JSON.stringify(snapshotFor(world, mara))))).toBe(true);
  expect(game.you.gatheringCircuits).toMatchObject([{ circuitId: quarry.id, claimedNodes: [0, 1, 2] }]);
  const states = game.targets.filter(({ id }) => id.startsWith("circuit:shore")).map(({ state }) => state);
  expect(states.filter((state) => state?.startsWith("Claimed"))).toHaveLength(3);

  visit(3);
  expect(mara.record.garden.patterns).toEqual(["sunfoil"]);
  // Refused, as the finished run has not grown back: the fourth stop brought the total to 12, and
  // it stays there.
  visit(0);
  expect(stones() - before).toBe(12);
  // Six minutes on, the old run is over and stop 0 pays again: 12 + 3 = 15.
  vi.setSystemTime(Date.now() + 6 * 60_000);
  visit(0);
  expect(stones() - before).toBe(15);
});
