import { expect, test } from "vitest";
import { isUnder } from "./Roofs";

/** Eight metres square, in the middle of the world. */
const HALL = { x: 0, z: 0, halfX: 4, halfZ: 4 };

test.each([
  ["over the person's head", { x: 3, z: -3 }, true],
  ["over whoever has just stepped in", { x: 0, z: 3.5 }, true],
  ["in front of them", { x: 0, z: -4.5 }, false],
  ["behind their back, at its very door", { x: 0, z: 4.5 }, false],
])("a roof %s", (_, spot, isLifted) => {
  expect(isUnder(HALL, spot)).toBe(isLifted);
});

test("a lifted roof stays lifted for a step more", () => {
  const spot = { x: 3.7, z: 0 };
  expect([isUnder(HALL, spot), isUnder(HALL, spot, 0.3)]).toEqual([false, true]);
});
