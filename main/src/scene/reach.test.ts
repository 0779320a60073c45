/*
 * Pins down the distances at which things can be used and doors entered, and the size of a door
 * under the pointer. The expected numbers come from the rows of the usables as well as from the
 * defaults in reach, so a change to either can show here.
 */
import { expect, test } from "vitest";
import { hitsDoorwayBox, interactionRange, isWithinTargetReach } from "./reach";

test.each([
  ["a stone as it is carried", { id: "coupling-1", action: "CARRY" }, 48],
  ["the place that it comes from", { id: "socket-1" }, 80],
  ["a puzzle of a Pavilion", { id: "pav:1:m-0", action: "PRESS" }, 46],
  ["a Pavilion with a range of its own", { id: "pav:1:board", range: 60 }, 54],
  ["a mailbox", { id: "mailbox:1" }, 152],
  ["a desk whose panel closes from 64 on", { id: "chart-desk:1", action: "USE_MACHINE" }, 64],
  ["a plan with a range", { id: "home-project:1", action: "USE_MACHINE", range: 96 }, 96],
  ["a landing without a range", { id: "dock", action: "SHORE_DOCK", range: 0 }, 288],
  ["a landing with one", { id: "dock", action: "SHORE_DOCK", range: 300 }, 300],
  ["a lever", { id: "lever-0", action: "HOLD" }, 80],
  ["a valve", { id: "tide-lift:valve-0" }, 64],
  ["a thing of the world without a range", { id: "world-prop:1" }, 192],
  ["a door", { id: "house", action: "ENTER" }, 64],
])("%s is reached from %j within %d", (_, target, range) => {
  // A range of 0 counts as none: the landing falls back to its row's 288, while 300 is taken as it
  // stands.
  expect(interactionRange(target)).toBe(range);
});

test("boats and workshops are entered from afar, doors are not", () => {
  // Keeps the farthest of three distances that still reaches, so 160 means at least 160 and less
  // than 192.
  const reaches = ["coastal-skiff", "craft-building:1", "guild-house:1", "cabin"].map((id) =>
    [64, 160, 192].filter((x) => isWithinTargetReach({ x: 0, y: 0 }, { id, x, y: 0 })).at(-1),
  );
  expect(reaches).toEqual([192, 192, 160, 64]);
});

test("a door far away is still as large as a finger", () => {
  const door = { x: 0, y: 0 };
  // At zoom 0.5 the least size is 48 / 0.5 = 96, so 47 lies within its half. At zoom 2 it is 24,
  // the box's own width of 52 counts, and 27 is past 26.
  expect(hitsDoorwayBox({ x: 47, y: 16 + 47 }, door, true, 0.5)).toBe(true);
  expect(hitsDoorwayBox({ x: 27, y: 16 }, door, true, 2)).toBe(false);
});
