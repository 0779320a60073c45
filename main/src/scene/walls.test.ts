/*
 * Puts walkers against walls given as formulas and compares the directions they are led in.
 * slideAlongWalls bends a direction towards an opening close by, and wayToCorner looks further
 * along for the end of a building.
 */
import { expect, test } from "vitest";
import { slideAlongWalls, wayToCorner } from "./walls";

test("a wall with an opening beside leads through it, and a slanting way stays as it is", () => {
  const isWalkable = (x: number, y: number) => x < 5 || y > 7;
  const from = { x: 0, y: 0 };
  // The probe at x 7 is blocked. Of the offsets, 4 and -4 are blocked as well and 8 is the first
  // past y 7, hence 0.65 to the south.
  expect(slideAlongWalls(from, { x: 1, y: 0 }, isWalkable)).toEqual({ x: 1, y: 0.65 });
  expect(slideAlongWalls(from, { x: 0.7, y: -0.7 }, () => false)).toEqual({ x: 0.7, y: -0.7 });
  expect(slideAlongWalls(from, { x: 0, y: 0 }, () => false)).toEqual(from);
});

test("whoever walks straight against a house is led to its nearer corner, unless something stands there", () => {
  const isHouse = (x: number, y: number) => x > 5 && Math.abs(y) < 40;
  const toCorner = (y: number, direction = { x: 1, y: 0 }, isShut = false) =>
    wayToCorner({ x: 0, y }, direction, (east, south) => !isHouse(east, south) && !(isShut && south > 30));
  // From y 10 the south corner is free at 42 and the north one only at -46. Shutting all south of
  // 30 rules that side out at y 34, so north remains.
  expect([toCorner(10), toCorner(-10), toCorner(10, { x: 1, y: 0 }, true)]).toEqual([
    { x: 0, y: 1 },
    { x: 0, y: -1 },
    { x: 0, y: -1 },
  ]);
  expect([toCorner(60), toCorner(0, { x: 1, y: 0.6 }), toCorner(0, { x: 0, y: 0 })]).toEqual([
    undefined,
    undefined,
    undefined,
  ]);
});
