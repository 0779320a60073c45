/*
 * Pins down the limits of the touch gestures, the map's heading and the hold that walks. All are
 * called directly with plain numbers, without a page or a clock, and most tables put a value on a
 * limit next to one just past it.
 */
import { expect, test } from "vitest";
import { headingFromRotation, quantizeHeading, resolveMapHeading } from "../engine3d/heading";
import { hasWalked, holdWalkAt, moveHold } from "./steering";
import { flickDirection, isDoubleTap, isSlowFlick, screenToWorldDirection } from "./touchGestures";

const { PI } = Math;

// 48 pixels and 300 ms are both still a flick. A time below 0 or NaN, as from odd time stamps,
// gives null and no direction.
test.each([
  [48, 300, { x: 1, y: 0 }],
  [47.9, 300, null],
  [48, 301, null],
  [48, -1, null],
  [48, Number.NaN, null],
])("a finger that goes %d pixels in %d ms flicks to %j", (distance, duration, direction) => {
  expect(flickDirection({ x: 0, y: 0 }, { x: distance, y: 0 }, duration)).toEqual(direction);
});

// Only what was long enough but too late was meant to flick: 48 pixels in 300 ms is false because
// it is a real flick, and 1501 ms is too slow to have been an attempt.
test.each([
  [48, 300, false],
  [48, 301, true],
  [47, 400, false],
  [200, 1501, false],
])("a finger that goes %d pixels in %d ms was meant to flick: %j", (distance, duration, isMeant) => {
  expect(isSlowFlick({ x: 0, y: 0 }, { x: distance, y: 0 }, duration)).toBe(isMeant);
});

// Up to 350 ms and 42 pixels apart; each of the other two calls breaks one limit only.
test("a second tap belongs to the first as long as it is near in time and place", () => {
  const last = { at: 1000, x: 0, y: 0 };
  expect([
    isDoubleTap(last, 1350, 42, 0),
    isDoubleTap(last, 1351, 0, 0),
    isDoubleTap(last, 1000, 43, 0),
  ]).toEqual([true, false, false]);
});

test("the way up on the screen is where the camera looks", () => {
  // Up is negative y on the screen. The 5 pixels come out as length 1, and the sine and cosine
  // leave tiny remainders, hence closeTo.
  const { x, y } = screenToWorldDirection({ x: 0, y: -5 }, -PI / 2, true);
  expect([x, y]).toEqual([expect.closeTo(1), expect.closeTo(0)]);
  // No direction stays none; dividing by its length would give NaN.
  expect(screenToWorldDirection({ x: 0, y: 0 }, 1, true)).toEqual({ x: 0, y: 0 });
});

// Angles run from east at 0 through south at half of PI, as y points down. In the row with too
// small a step, 0.006 is about 0.34 degrees, which rounds to one step of a quarter degree.
test.each([
  ["half a turn", quantizeHeading(PI), PI],
  ["half a turn the other way", quantizeHeading(-PI), PI],
  ["less than a step", quantizeHeading(-0.01), 0],
  ["a step too small", quantizeHeading(0.006, 0.1), (0.25 * PI) / 180],
  ["north, by facing", headingFromRotation(undefined, "north"), -PI / 2],
  ["east", headingFromRotation(90), 0],
  ["south", headingFromRotation(0), PI / 2],
  ["nothing known", resolveMapHeading().headingRad, -PI / 2],
  ["only the camera known", resolveMapHeading(undefined, PI / 2).headingRad, -PI],
])("the map's arrow for %s", (_, heading, expected) => {
  expect(heading).toBeCloseTo(expected);
  // toBeCloseTo takes -0 for 0, and rounding a small negative angle can leave just that.
  expect(Object.is(heading, -0)).toBe(false);
});

test.each([
  ["a short tap that late frames took for a hold", 0, 70, false],
  ["a finger that stayed", 0, 160, true],
  ["a finger that led somewhere", 20, 70, true],
])("%s", (_, moved, heldMs, walked) => {
  // The hold is active in each row, so that alone does not prove a walk: it takes the full 160 ms
  // or a way of 20 pixels.
  const hold = { ...holdWalkAt({ id: 1, x: 0, y: 0 }, 1000), x: moved, active: true };
  expect(hasWalked(hold, 1000 + heldMs, { holdMs: 160, frames: 1, longestFrameMs: 50 })).toBe(walked);
});

test.each([
  ["a finger that moves", "touch", false, true],
  ["a mouse that is dragged", "mouse", false, undefined],
  ["a mouse that was held until it walked", "mouse", true, true],
])("%s", (_, pointerType, active, walks) => {
  const hold = { ...holdWalkAt({ id: 1, x: 0, y: 0 }, 1000), active };
  // The same 40 pixels start a finger's walk but leave a mouse without an active hold, unless it
  // was walking already.
  expect(moveHold(hold, { x: 40, y: 0, event: { pointerType } })?.active).toBe(walks);
});
