/*
 * Plans walks over made-up ground, where one function of x and y says what is walkable, so walls,
 * rocks and pens are formulas and no scene is needed. Single plans come first, from those that
 * need no search to those that find no way. The last two tests turn to planFarWalkPath, which
 * frees the walker and then plans in stages.
 */
import { planeDistance } from "@brindova/rules/game/tiles";
import { expect, test, vi } from "vitest";
import { isSegmentWalkable, type WalkableTest } from "./sceneInput";
import { planFarWalkPath, planTapWalkPath } from "./tapWalk";

const START = { x: 100, y: 100 };
const field: WalkableTest = () => true;
/** From x to the right, all along except for a gap. */
const wall =
  (x: number, gapY: number, gap = 24): WalkableTest =>
  (px, py) =>
    px < x || px > x + 20 || Math.abs(py - gapY) < gap;
const outside =
  (x: number, y: number, radius: number): WalkableTest =>
  (px, py) =>
    Math.hypot(px - x, py - y) > radius;

// A distance of 3 is within ARRIVED. The alley is open between y 96 and 104, but the nearest rows
// of cells lie at y 96 and 112, so only the straight line finds it. The way along the wall is 40
// long, within SHORT_WALK, and needs no clearance.
test.each([
  ["somebody who is there already", { x: 103, y: 100 }, field, []],
  ["an open field", { x: 500, y: 320 }, field, [{ x: 500, y: 320 }]],
  [
    "a narrow alley straight ahead",
    { x: 300, y: 100 },
    ((x, y) => x < 200 || Math.abs(y - 100) < 4) as WalkableTest,
    [{ x: 300, y: 100 }],
  ],
  ["a short way along a wall", { x: 100, y: 140 }, ((x) => x < 102) as WalkableTest, [{ x: 100, y: 140 }]],
])("%s takes no search", (_, goal, isWalkable, path) => {
  expect(planTapWalkPath(START, goal, { isWalkable })).toEqual({ path });
});

test("a goal on an obstacle moves to the nearest ring, on the walker's side", () => {
  const isWalkable = outside(300, 100, 11);
  expect(planTapWalkPath(START, { x: 300, y: 100 }, { isWalkable })).toEqual({ path: [{ x: 288, y: 100 }] });
});

test("the way leads through the gap of a wall without touching it", () => {
  // The wall stands from x 200 to 220 and is open between y 236 and 284.
  const isWalkable = wall(200, 260);
  const goal = { x: 320, y: 100 };
  const { path } = planTapWalkPath(START, goal, { isWalkable })!;
  expect(path.at(-1)).toEqual(goal);
  // The cells down to the gap alone are more than this, so the legs must have been joined.
  expect(path.length).toBeLessThan(6);
  const legs = [START, ...path];
  for (let leg = 1; leg < legs.length; leg++) {
    expect(isSegmentWalkable(legs[leg - 1], legs[leg], isWalkable)).toBe(true);
  }
});

test.each([
  ["water all around the goal", { x: 300, y: 100 }, outside(300, 100, 40)],
  ["a start in a wall", { x: 300, y: 100 }, outside(100, 100, 10)],
  [
    "a goal inside closed walls",
    { x: 400, y: 100 },
    (x, y) => Math.abs(Math.hypot(x - 400, y - 100) - 60) > 12,
  ],
  ["no number", { x: Number.NaN, y: 100 }, field],
] satisfies [string, typeof START, WalkableTest][])("%s: there is no way", (_, goal, isWalkable) => {
  const options = { isWalkable, maxNodes: 1500 };
  expect(planTapWalkPath(START, goal, options)).toBeUndefined();
});

test("a gap between rocks that nobody gets into gives way to a place beside them", () => {
  // The centres lie about 38 apart, less than two radii: the rocks overlap and shut in the middle,
  // which is 22 from each and so free itself.
  const rocks = [0, 120, 240].map((degrees) => {
    const angle = (degrees * Math.PI) / 180;
    return outside(300 + 22 * Math.cos(angle), 100 + 22 * Math.sin(angle), 20);
  });
  const isWalkable: WalkableTest = (x, y) => rocks.every((isClear) => isClear(x, y));
  const gap = { x: 300, y: 100 };
  expect(isWalkable(gap.x, gap.y)).toBe(true);
  const { path } = planTapWalkPath(START, gap, { isWalkable })!;
  // A place 12 to the west is 19.1 from two of the centres and blocked; one 18 to the west is 20.3
  // from them and just free.
  expect(planeDistance(path.at(-1)!, gap)).toBeCloseTo(18);
});

test("what nobody gets to is used from the nearest place within reach", () => {
  const goal = { x: 400, y: 100 };
  const isWalkable: WalkableTest = (x, y) => Math.abs(planeDistance({ x, y }, goal) - 90) > 12;
  const planWithin = (reach: number) => planTapWalkPath(START, goal, { isWalkable, reach, maxNodes: 1500 });
  // The ring blocks distances from 78 to 102. A reach of 90 ends inside it, while 144 takes in the
  // places 112 away.
  expect(planWithin(90)).toBeUndefined();
  expect(planeDistance(planWithin(144)!.path.at(-1)!, goal)).toBeLessThan(120);
});

test.each([0, 108])("a closed pen is soon known for one, from %i around what is in it", (reach) => {
  const goal = { x: 700, y: 100 };
  const isWalkable = vi.fn<WalkableTest>((x, y) => Math.abs(planeDistance({ x, y }, goal) - 160) > 12);
  expect(planTapWalkPath(START, goal, { isWalkable, reach })).toBeUndefined();
  // Counts tests of the ground, not time. Looking through the pen from the goal's side keeps this
  // low; a search from the start would spread over the open land first.
  expect(isWalkable.mock.calls.length).toBeLessThan(6000);
});

test("whoever stands where something was built walks out of it first", () => {
  const { path } = planFarWalkPath(START, { x: 300, y: 100 }, { isWalkable: outside(100, 100, 20) })!;
  expect(path).toEqual([
    { x: 124, y: 100 },
    { x: 300, y: 100 },
  ]);
});

test("a far goal is reached round everything on the way, too", () => {
  // Trees stand on the straight line from x 400 to 2930. The first stage aims at x 740, between
  // two of them; one that aims into a tree may end up to STAGE_SNAP beside it.
  const trees = Array.from({ length: 12 }, (_, index) => outside(400 + index * 230, 100, 60));
  const isWalkable: WalkableTest = (x, y) => trees.every((isClear) => isClear(x, y));
  const goal = { x: 3200, y: 100 };
  const options = { isWalkable, maxNodes: 1500 };
  expect(planTapWalkPath(START, goal, options)).toBeUndefined();
  const { path } = planFarWalkPath(START, goal, options)!;
  expect(path.at(-1)).toEqual(goal);
  const legs = [START, ...path];
  for (let leg = 1; leg < legs.length; leg++) {
    expect(isSegmentWalkable(legs[leg - 1], legs[leg], isWalkable)).toBe(true);
  }
  // Beyond FARTHEST_WALK, 25,600 units, the answer comes before any search.
  expect(planFarWalkPath(START, { x: 1_000_000, y: 100 }, options), "days away").toBeUndefined();
});
