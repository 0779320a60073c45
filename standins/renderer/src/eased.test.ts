/*
 * Checks EasedPoint against made-up times: aim sets a goal, glide moves the point to where it
 * belongs at that time, and cut and shift deal with a change of scene or origin.
 */
import { expect, test } from "vitest";
import { EasedPoint } from "./eased";

function walker(): EasedPoint {
  const point = new EasedPoint();
  point.aim(10, 0, 0, 0);
  return point;
}

test("a step of the page is spread over the display frames that follow it", () => {
  const point = walker();
  point.aim(10.7, 0, 0, 100);
  const seen = [100, 116, 133, 150, 170].map((now) => {
    point.glide(now);
    return point.x;
  });
  // 0.7 over four gaps is 0.175 on average; one single jump would break the limit of 0.25.
  const strides = seen.slice(1).map((x, index) => x - seen[index]!);
  expect(seen.at(-1)).toBeCloseTo(10.7);
  expect(Math.max(...strides)).toBeLessThan(0.25);
});

test("somebody whom the page moves on every frame keeps up, a little behind", () => {
  const point = walker();
  for (let now = 100; now <= 600; now += 16) {
    point.aim(10 + (now - 100) / 100, 0, 0, now);
    point.glide(now);
  }
  // The last aim, at time 596, is 14.96, so the point may trail by at most 0.76.
  expect(point.x).toBeGreaterThan(14.2);
  expect(point.x).toBeLessThan(15);
});

test.each([
  ["a leap", (point: EasedPoint) => point.aim(14, 0, 0, 100), 14],
  [
    "a cut to another scene",
    (point: EasedPoint) => {
      point.cut();
      point.aim(11, 0, 0, 100);
    },
    11,
  ],
])("%s is not glided through", (_, go, x) => {
  const point = walker();
  go(point);
  point.glide(101);
  expect(point.x).toBe(x);
});

test("a new ground window moves nobody in the world, not even in mid-step", () => {
  // Both glides use time 120, so the shift alone may account for the change in x.
  const point = walker();
  point.aim(10.7, 0, 0, 100);
  point.glide(120);
  const before = point.x;
  point.shift(-55, 0);
  point.glide(120);
  expect(point.x).toBeCloseTo(before - 55);
});
