/*
 * Checks boxesOf on a small house made with Sculpture. Sample points must lie inside or outside
 * the boxes as expected, the walls must end exactly where they were drawn, and a turned house must
 * keep its drawn corners within its boxes.
 */
import { expect, test } from "vitest";
import { type Bounds, boxesOf } from "./boxes";
import { Sculpture } from "./Sculpture";

/**
 * A sloped side is set at the average of what is drawn, so the slope can stick out a little; the
 * slack allows for that.
 */
const holds = (boxes: readonly { bounds: Bounds }[], x: number, y: number, z: number, slack = 0.13) =>
  boxes.some(
    ({ bounds: [minX, minY, minZ, maxX, maxY, maxZ] }) =>
      x >= minX - slack &&
      x <= maxX + slack &&
      y >= minY - slack &&
      y <= maxY + slack &&
      z >= minZ - slack &&
      z <= maxZ + slack,
  );

/** A house of 4 by 4 m under a gable roof, with a chimney at one end. */
const house = new Sculpture()
  .box([4, 2, 4], [0, 0, 0], 0)
  .gable([4, 2, 4], [0, 2, 0], 0)
  .box([0.4, 2.5, 0.4], [1.6, 2, 0.8], 0)
  .geometry();

test.each<[string, number, number, number, boolean]>([
  ["a wall", 2, 1, 0, true],
  ["the room behind it", 0, 1, 0, true],
  ["the ridge", 0, 3.95, 0, true],
  ["the chimney", 1.6, 4.4, 0.8, true],
  ["the air beside the chimney", 1, 4.4, 0.8, false],
  ["the air over the eaves", 0, 3.2, 1.8, false],
  ["the air beside the house", 2.2, 1, 0, false],
])("the boxes of a house: %s", (_, x, y, z, isInside) => {
  expect(holds(boxesOf(house, 0.3), x, y, z)).toBe(isInside);
});

// Sides are numbered as in Bounds: 0 and 2 are low x and z, 3 and 5 high. The filter keeps boxes
// that span the wall's height, which leaves out roof and chimney.
test("the boxes of a house end where its walls do", () => {
  const walls = boxesOf(house, 0.3).filter(({ bounds: [, minY, , , maxY] }) => minY < 0.5 && maxY > 1.5);
  const end = (side: number, most: typeof Math.max) => most(...walls.map(({ bounds }) => bounds[side]!));
  expect([end(0, Math.min), end(2, Math.min)]).toEqual([-2, -2]);
  expect([end(3, Math.max), end(5, Math.max)]).toEqual([2, 2]);
});

test("nothing that is drawn sticks out of its boxes, however it is turned", () => {
  const turn = 0.7;
  const boxes = boxesOf(house, 0.3, turn);
  const corners = house.getAttribute("position").array;
  for (let at = 0; at < corners.length; at += 3) {
    const [x, y, z] = [corners[at]!, corners[at + 1]!, corners[at + 2]!];
    // The same turn about y that boxesOf applies before it cuts the space into cells.
    const [turnedX, turnedZ] = [
      x * Math.cos(turn) + z * Math.sin(turn),
      z * Math.cos(turn) - x * Math.sin(turn),
    ];
    expect(holds(boxes, turnedX, y, turnedZ)).toBe(true);
  }
});
