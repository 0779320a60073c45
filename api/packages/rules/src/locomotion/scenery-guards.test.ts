/*
 * Walks a body against trees and buildings and checks where it ends up. The tests share one trunk,
 * searched for in the scenery when the module loads, and most use walk, which calls stepOutdoors
 * again and again with one fixed locomotion state. The last test brings its own obstacle instead
 * of the scenery guards.
 */
import { solidsAround } from "@brindova/content/scenery/around";
import { pushedOut } from "@brindova/content/scenery/solids";
import { DRIFTLINE_ANCHOR, type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import { expect, test } from "vitest";
import { isWalkable } from "../game/collision";
import { stepOutdoors } from "./outdoors";
import { sceneryGuards, takesScenery } from "./scenery-guards";
import { createLocomotionState } from "./state";

/** The first lone trunk with dry ground around it, from the start on. */
const trunk = (() => {
  for (let far = 0; far < 6000; far += 128) {
    const things = solidsAround(DRIFTLINE_ANCHOR.x, DRIFTLINE_ANCHOR.y + far);
    for (const { circles } of things) {
      const [{ x, z, r }] = circles;
      const middle = { x: x * 16, y: z * 16 };
      // A circle within 0.1 m of this one is taken for the trunk itself; any other has to keep 6 m
      // more than its own radius away.
      const isLone = things.every((other) =>
        other.circles.every(
          (one) => Math.hypot(one.x - x, one.z - z) < 0.1 || Math.hypot(one.x - x, one.z - z) > one.r + 6,
        ),
      );
      const around = [-60, 0, 60].every((east) =>
        [-60, 0, 60].every((south) => isWalkable({ x: middle.x + east, y: middle.y + south }, [])),
      );
      // The distance at which a body touches, in units: a radius of 0.5 m would give (0.5 + 0.48)
      // * 16 = 15.68.
      if (isLone && around) return { ...middle, reach: (r + 0.48) * 16 };
    }
  }
  throw new Error("Nothing grows near the start.");
})();

const state = createLocomotionState();
const walk = (
  from: Point,
  moveDir: Point,
  steps: number,
  guards = sceneryGuards([]),
  structures: Parameters<typeof stepOutdoors>[3] = [],
  speedWu = 96,
) => {
  const way = [from];
  for (let step = 0; step < steps; step++) {
    // At 50 ms a step, 96 units a second make 4.8 and 380 make 19.
    way.push(stepOutdoors(way.at(-1)!, { state, moveDir, speedWu }, 50, structures, guards));
  }
  return way;
};

test.each([
  ["walks", 96, 40],
  ["runs", 380, 12],
])("whoever %s does not get through a tree, but slides past", (_, speedWu, steps) => {
  // One unit off the middle: head-on, the push would go straight back and give no side to slide
  // to.
  const from = { x: trunk.x + 1, y: trunk.y - 50 };
  const way = walk(from, { x: 0, y: 1 }, steps, sceneryGuards([]), [], speedWu);
  const distances = way.map(({ x, y }) => Math.hypot(x - trunk.x, y - trunk.y));
  expect(Math.min(...distances)).toBeGreaterThan(trunk.reach - 0.01);
  expect(way.at(-1)!.y).toBeGreaterThan(trunk.y + trunk.reach);
  // Around it, not out of it on the other side.
  expect(Math.max(...way.map(({ x }) => Math.abs(x - trunk.x)))).toBeGreaterThan(trunk.reach / 2);
});

test("whoever comes to stand in a tree is beside it with the next step", () => {
  const [, { x, y }] = walk({ x: trunk.x + 2, y: trunk.y }, { x: 0, y: 0 }, 1);
  expect(Math.hypot(x - trunk.x, y - trunk.y)).toBeCloseTo(trunk.reach);
});

test("a lantern takes the tree in whose place it is built, and no other", () => {
  const [column, row] = [Math.floor(trunk.x / TILE_SIZE), Math.floor(trunk.y / TILE_SIZE)];
  const lantern = { id: "", templateId: "LANTERN", version: 1, rotation: 0, x: column, y: row };
  expect(takesScenery([], lantern)).toBe(true);
  // With the lantern already in the list its tree is gone, so nothing is left to take.
  expect(takesScenery([lantern], lantern)).toBe(false);
});

test("a house makes room for itself and its door", () => {
  // The trunk is in the row just before the cabin's first one, so it stands outside the footprint.
  const cabin = {
    id: "cabin",
    templateId: "CABIN",
    version: 1,
    rotation: 0,
    x: Math.floor(trunk.x / TILE_SIZE),
    y: Math.floor(trunk.y / TILE_SIZE) + 1,
  };
  expect(sceneryGuards([cabin]).pushOut!(trunk, trunk)).toBeUndefined();
});

test("with no free place beside it one still walks out of what one stands in", () => {
  const corner = { x: Math.floor(trunk.x / TILE_SIZE), y: Math.floor(trunk.y / TILE_SIZE) };
  const wall = { id: "", templateId: "CABIN", version: 1, rotation: 0, x: corner.x - 3, y: corner.y - 1 };
  const middle = { x: corner.x * TILE_SIZE + 2, y: corner.y * TILE_SIZE + 16 };
  // This circle is in units, not metres: 8 of trunk and 8 of body make a reach of 16.
  const pushOut = ({ x, y }: Point) => {
    const pushed = pushedOut([{ x: 0, z: 0, r: 8 }], { x: x - middle.x, z: y - middle.y }, 8);
    return pushed && { x: middle.x + pushed.x, y: middle.y + pushed.z };
  };
  // A full first step leads from 3 to about 5.7 units off the middle, so the push needed shrinks
  // from 13 to about 10.3. That is why besideThings lets it through although the pushed place is
  // not free.
  const way = walk({ x: middle.x - 3, y: middle.y }, { x: 0, y: 1 }, 12, { pushOut }, [wall]);
  expect(pushOut(way[1])).toBeDefined();
  expect(way.at(-1)!.y).toBeGreaterThan(middle.y + 16);
});
