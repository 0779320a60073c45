/*
 * Follows one wolf from bold to beaten and back, and checks where the dens lie. Only `Date` is
 * faked, because moods are timed by it, and `pass` moves the time on between pushes.
 */
import { pointDistance } from "@brindova/content/world-geography/units";
import { isWalkableAt } from "@brindova/content/world-terrain/sampler";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { act, emptyWorld, join, pass, seen } from "../../testing/worlds";
import { WILD_PREDATORS } from "./packs";

beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

test("a wolf is pushed back step by step until it retreats, and is back as bold as before", () => {
  const world = emptyWorld();
  const mara = join(world, "mara");
  const wolf = WILD_PREDATORS.find(({ maxResolve }) => maxResolve === 3)!;
  const push = () => act(world, mara, "PREDATOR_REPEL", { predator_id: wolf.id }).status;
  const shown = () => seen(world, mara).worldPredators?.find(({ id }) => id === wolf.id);
  expect(push()).toBe("error");
  mara.record.position = { x: wolf.x + 60, y: wolf.y };
  expect(shown()).toMatchObject({ resolve: 3 });
  // Two taps at once are one push.
  push();
  // The second push is still answered with ok; it just takes nothing off, so the resolve is 2 and
  // not 1.
  expect(push()).toBe("ok");
  expect(shown()).toMatchObject({ resolve: 2 });
  for (let more = 0; more < 2; more++) {
    // Long enough for another push to count. Two more bring the resolve from 2 to 0.
    pass(world, 600);
    push();
  }
  expect(shown()!.retreatedUntilMs).toBeGreaterThan(Date.now() + 60_000);
  // Just over the 90 seconds of a retreat; the shorter 40 seconds hold only while some resolve is
  // left.
  pass(world, 91_000);
  expect(shown()).toMatchObject({ resolve: 3, retreatedUntilMs: 0 });
});

test("every den lies on dry ground, and none where newcomers begin", () => {
  const { position } = join(emptyWorld(), "mara").record;
  for (const den of WILD_PREDATORS) {
    expect(isWalkableAt(den.x, den.y)).toBe(true);
    expect(pointDistance(den, position) / 16).toBeGreaterThan(300);
  }
});
