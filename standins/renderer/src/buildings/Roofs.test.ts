import { expect, test } from "vitest";
import { hides } from "./Roofs";

/** Eight metres square and five high, in the middle of the world. */
const HALL = { x: 0, y: 0, z: 0, halfX: 4, halfZ: 4, heightM: 5 };
/** As the camera stands behind a person at the first zoom, looking north. */
const eyeOf = (person: { x: number; z: number }) => ({ x: person.x, y: 9, z: person.z + 20 });

test.each([
  ["over the person's head", { x: 3, z: -3 }, true],
  ["over whoever has just stepped in", { x: 0, z: 3.5 }, true],
  ["in front of them", { x: 0, z: -9 }, true],
  ["so low that the eye looks far over it", { x: 0, z: -22 }, false],
  ["behind their back, at its very door", { x: 0, z: 4.5 }, false],
  ["beside them", { x: 4.5, z: -6 }, false],
])("a roof %s", (_, spot, isHiding) => {
  expect(hides(HALL, eyeOf(spot), { ...spot, y: 0 })).toBe(isHiding);
});

test("a lifted roof stays lifted for a step more", () => {
  const spot = { x: 3.3, y: 0, z: -6 };
  expect([hides(HALL, eyeOf(spot), spot), hides(HALL, eyeOf(spot), spot, 0.3)]).toEqual([false, true]);
});
