/*
 * Pins towardsStars at its start, middle and end: from 6.3 nine hours back to 21.3, from 15.3 six
 * forward.
 */
import { expect, test } from "vitest";
import { towardsStars } from "./Observatory";

test.each([
  ["a morning turns back through its dawn", 6.3, 1.8],
  ["an afternoon goes on through the evening", 15.3, 18.3],
])("%s to the stars", (_, hour, halfway) => {
  expect(towardsStars(hour, 0)).toBeCloseTo(hour);
  expect(towardsStars(hour, 0.5)).toBeCloseTo(halfway);
  expect(towardsStars(hour, 1)).toBeCloseTo(21.3);
});
