/*
 * Checks withSmallFaces on a floor far wider than the limit and on a box well within it. The floor
 * must keep its area and its upward facing, and the box must come back untouched.
 */
import { Vector3 } from "three";
import { expect, test } from "vitest";
import { Sculpture } from "./Sculpture";
import { withSmallFaces } from "./smallFaces";

test("a wide floor is cut into small faces that cover the same ground, and small things stay whole", () => {
  const floor = new Sculpture().sheet(
    [
      [0, 1, 56],
      [64, 1, 56],
      [64, 1, 0],
      [0, 1, 0],
    ],
    0xffffff,
  );
  const cut = withSmallFaces(floor.geometry(), 8);
  const place = cut.getAttribute("position");
  const corners = Array.from(cut.index!.array, (index) => new Vector3().fromBufferAttribute(place, index));
  // For a level triangle, half the y of the cross product is its area, negative when it faces
  // down, so a flipped piece would lower the sum.
  let area = 0;
  let longest = 0;
  for (let at = 0; at < corners.length; at += 3) {
    const [a, b, c] = corners.slice(at, at + 3) as [Vector3, Vector3, Vector3];
    longest = Math.max(longest, a.distanceTo(b), b.distanceTo(c), c.distanceTo(a));
    // Facing up like the whole.
    area += b.clone().sub(a).cross(c.clone().sub(a)).y / 2;
  }
  expect(longest).toBeLessThanOrEqual(8);
  expect(area).toBeCloseTo(64 * 56);

  // The longest edge is a diagonal of about 1.41, and toBe asks for the very same object.
  const box = new Sculpture().box([1, 1, 1], [0, 0, 0], 0xffffff).geometry();
  expect(withSmallFaces(box, 8)).toBe(box);
});
