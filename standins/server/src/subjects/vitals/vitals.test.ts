/*
 * Checks how fast stamina returns in the open, on a bench and under a lantern, with and without a
 * recent run. Each measurement starts from the same stamina and compares the gain of a single
 * second.
 */
import { FITTING_REACH } from "@brindova/content/crafting-reach";
import { siteCenter } from "@brindova/rules/play/sites";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { emptyWorld, join, pass } from "../../testing/worlds";
import { HEAD_START, raise } from "../headStart";
import { SUBJECTS } from "../index";

// Only Date is faked, since the cooldown after a sprint is measured with Date.now().
beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

test("breath comes back sooner on a bench, and under a warm lantern even after a run", () => {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const mara = join(world, "mara");
  const breathAt = (place: { x: number; y: number }, hasRun = false) => {
    mara.record.position = place;
    mara.record.charStats = { ...mara.record.charStats, stamina: 10 };
    // One second passes before measuring, and the run is stamped after it, so it is still recent
    // during the measured second.
    pass(world, 1000);
    if (hasRun) mara.lastSprintAt = Date.now();
    const before = mara.record.charStats.stamina;
    pass(world, 1000);
    return mara.record.charStats.stamina - before;
  };
  const bench = world.rebuild(raise(world, mara, "BENCH")!, { tier: 2 });
  const lantern = world.rebuild(raise(world, mara, "LANTERN")!, { regionalFitting: "THERMAL_LANTERN_HOOD" });
  const { x, y } = siteCenter(bench);
  const away = { x: x + 3000, y };
  const plain = breathAt(away);
  expect(breathAt({ x: x + FITTING_REACH, y }), "as near as one gets by a tap").toBe(4 * plain);
  // In the open a run leaves no gain. The lantern gives the plain rate, because its rest is 1 and
  // it only lifts the cooldown.
  expect([breathAt(away, true), breathAt(siteCenter(lantern), true)]).toEqual([0, plain]);
});
