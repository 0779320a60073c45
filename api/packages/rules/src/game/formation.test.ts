/*
 * Pins the geometry of a crew's home islands with worked numbers, from slot offsets, bounds and
 * bridges to walking, shore landings and sailing around obstacles. The cases build on each other:
 * the pitch and gap fixed in the first test explain the bridge and landing coordinates in the next
 * two. The last test treats a formation as a sized rectangle that must find its way past others.
 */
import { HARBOUR_SHORE_LANDINGS } from "@brindova/content/shore-landings";
import { expect, test } from "vitest";
import {
  activeCrossingRects,
  clearOfHomeFormation,
  homeFormationBounds,
  homeFormationBridges,
  homeSlotOffset,
  stepOnHomeFormation,
} from "./formation";
import { freeHomeCells } from "./home-tiles";
import { dockWalkableStrips, landingLayout } from "./landing";
import { routeAroundObstacles, segmentCrossesBox } from "./routing";
import { footprintCells } from "./structures";

/**
 * The id comes from x alone, so two decorations in the same column would share it.
 */
const decoration = (templateId: string, x: number, y: number, rotation = 0) => ({
  id: `${x}`,
  templateId,
  version: 1,
  x,
  y,
  rotation,
});

test("homes lie four to a row, and bridges join neighbours only", () => {
  expect(homeSlotOffset(5)).toEqual({ x: 352, y: 352 });
  // Five homes need a second row: the width stays 4 * 352 - 32 = 1376, and the height becomes 2 *
  // 352 - 32 = 672.
  expect(
    [1, 4, 5, 16].map((count) => [homeFormationBounds(count).width, homeFormationBounds(count).height]),
  ).toEqual([
    [320, 320],
    [1376, 320],
    [1376, 672],
    [1376, 1376],
  ]);
  expect(homeFormationBridges([4, 0, 1])).toEqual([
    { fromSlot: 0, toSlot: 1, x: 320, y: 128, width: 32, height: 64, vertical: false },
    { fromSlot: 0, toSlot: 4, x: 128, y: 320, width: 64, height: 32, vertical: true },
  ]);
  // Slots 3 and 4 follow each other in number, but 3 ends the first row and 4 begins the second.
  expect(homeFormationBridges([3, 4])).toEqual([]);
  expect(() => homeFormationBridges([2, 2])).toThrow("A home slot cannot be occupied twice.");
  expect(() => homeSlotOffset(16)).toThrow("Home slot must be 0 through 15.");
  expect(() => homeFormationBounds(0)).toThrow("A formation must contain 1 through 16 homes.");
});

test("a crew member walks over bridges and slides along the island's edge", () => {
  const homes = [0, 1].map((slot) => ({ id: `home-${slot}`, slot, structures: [] }));
  expect(clearOfHomeFormation({ x: 336, y: 160 }, homes)).toBe(true);
  // The bridge spans y 128 to 192, so y 100 lies over the open gap between the islands.
  expect(clearOfHomeFormation({ x: 336, y: 100 }, homes)).toBe(false);
  // The step heads south-west from close to the western edge: x is held at 8 while y still grows.
  const edge = stepOnHomeFormation({ x: 8, y: 200 }, { x: -1, y: 1 }, 100, homes);
  expect(edge.x).toBe(8);
  expect(edge.y).toBeGreaterThan(200);
  expect(freeHomeCells([])).toHaveProperty("size", 87);
  expect(freeHomeCells([])).toBe(freeHomeCells([]));
  expect(footprintCells(decoration("BENCH", 5, 7, 90))).toEqual([
    { x: 5, y: 7 },
    { x: 5, y: 8 },
  ]);
});

test("a landing lies on the line of its bridge, with strips between its obstacles", () => {
  const [meadow] = HARBOUR_SHORE_LANDINGS;
  expect(landingLayout(meadow, homeFormationBounds(1))).toMatchObject({
    crewOrigin: { x: 480, y: 0 },
    bridge: { x: 320, y: 128, width: 160, height: 64 },
    clearing: { x: 480, y: -32, width: 512, height: 384 },
    mooringPost: { x: 832, y: 160 },
  });
  // The row at y 0 is split: its strips end at x 672 and resume at 736, which leaves 64 units
  // uncovered between them.
  const strips = dockWalkableStrips(meadow.id, 1);
  expect(strips.slice(1, 4)).toEqual([
    { x: 480, y: -32, width: 512, height: 32 },
    { x: 480, y: 0, width: 192, height: 32 },
    { x: 736, y: 0, width: 256, height: 32 },
  ]);
  expect(dockWalkableStrips("nowhere", 1)).toEqual([]);
  // A crossing is already closed at the very moment it expires.
  expect(activeCrossingRects({ expiresAt: 5 }, 5)).toEqual([]);
});

test("a formation sails around another and says when its goal is taken", () => {
  const size = { width: 320, height: 320 };
  const other = [{ x: 2000, y: -160, width: 320, height: 320 }];
  const start = { x: 0, y: 0 };
  const around = routeAroundObstacles(start, { x: 5000, y: 0 }, size, other);
  expect(around.blockedAtGoal).toBe(false);
  expect(Math.abs(around.next.y)).toBeGreaterThan(400);
  expect(routeAroundObstacles(start, { x: 2000, y: 0 }, size, other).blockedAtGoal).toBe(true);
  expect(routeAroundObstacles(start, { x: 100, y: 0 }, size, other)).toEqual({
    next: { x: 100, y: 0 },
    blockedAtGoal: false,
  });
  // A free spot in the middle of four others that leave no gap to sail through.
  const ring = [
    { x: 3000, y: -3000, width: 320, height: 6000 },
    { x: 6000, y: -3000, width: 320, height: 6000 },
    { x: 3000, y: -3000, width: 3320, height: 320 },
    { x: 3000, y: 2680, width: 3320, height: 320 },
  ];
  // The goal itself is free, but the ring around it is closed, so the route must stay on the near
  // side, west of x 3000.
  const pocket = routeAroundObstacles(start, { x: 4700, y: 0 }, size, ring).next;
  expect(pocket.x).toBeLessThan(3000);
  const box = { x0: 0, y0: 0, x1: 10, y1: 10 };
  // Running along the edge of a box does not count as crossing it; one unit further in does.
  expect(segmentCrossesBox({ x: -5, y: 0 }, { x: 15, y: 0 }, box)).toBe(false);
  expect(segmentCrossesBox({ x: -5, y: 1 }, { x: 15, y: 1 }, box)).toBe(true);
});
