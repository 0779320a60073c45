/*
 * Checks the search for a viewpoint at the tide line, the direction of the sea and the reach of an
 * arch, the shore parts on the real terrain. The tests share the module's cache of found points,
 * so one search can influence the next.
 */
import { type PlacedTemplate, structureCentre } from "@brindova/content/machines";
import { DRIFTLINE_COVE } from "@brindova/content/open-land";
import { TILE_SIZE, WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import { sampleTerrain } from "@brindova/content/world-terrain/sampler";
import { expect, test } from "vitest";
import { canReachArch, isTideLinePoint, wrappedDistance } from "./game/reach";
import { findShorelineViewPoint, seawardFrom } from "./shoreline";

test("from the start one is sent straight to the tide line, and from there nowhere else", () => {
  const view = findShorelineViewPoint(DRIFTLINE_COVE);
  if (!view) throw new Error("No shore in sight.");
  expect(isTideLinePoint(view)).toBe(true);
  expect(findShorelineViewPoint(DRIFTLINE_COVE)).toEqual(view);
  // A point already at the tide line is its own answer.
  expect(findShorelineViewPoint(view)).toEqual(view);
  expect(findShorelineViewPoint({ x: 0, y: Number.NaN })).toBeUndefined();
});

test("nobody is sent to read the shore where a house stands", () => {
  const view = findShorelineViewPoint(DRIFTLINE_COVE)!;
  const [x, y] = [view.x, view.y].map((at) => Math.floor(at / TILE_SIZE) - 1);
  const house = { templateId: "CABIN", x: x!, y: y!, rotation: 0 } as const;
  const free = findShorelineViewPoint(DRIFTLINE_COVE, [house])!;
  expect(isTideLinePoint(free)).toBe(true);
  // Looser than the 144 that the search itself keeps from a building's middle.
  expect(wrappedDistance(free, structureCentre(house))).toBeGreaterThan(100);
});

test("a shore that was built up all over is found again once the buildings are gone", () => {
  const buildings: PlacedTemplate[] = [];
  // Each round builds at the point just found, until none is left. Were that last empty result
  // cached, the expectation below would fail.
  for (let view = findShorelineViewPoint(DRIFTLINE_COVE); view; ) {
    const [x, y] = [view.x, view.y].map((at) => Math.floor(at / TILE_SIZE) - 1);
    buildings.push({ templateId: "CABIN", x: x!, y: y!, rotation: 0 });
    view = findShorelineViewPoint(DRIFTLINE_COVE, buildings);
  }
  expect(findShorelineViewPoint(DRIFTLINE_COVE)).toBeDefined();
});

test("an arch is reached from close by, also across the edge of the world", () => {
  const arch = { x: 10, y: 100 };
  const player = { x: WORLD_DIMENSIONS.width - 54, y: 100 };
  // 54 to the edge and 10 beyond it make 64.
  expect(wrappedDistance(player, arch)).toBe(64);
  const gate = { arch, approach: { x: 2, y: 100 } };
  expect(canReachArch(player, gate, () => true)).toBe(true);
  expect(canReachArch({ ...player, x: player.x - 0.1 }, gate, () => true)).toBe(false);
  // Ground up to x 5 is barred here, the approach at 2 included, so being close is not enough.
  expect(canReachArch(player, gate, ({ x }) => x > 5)).toBe(false);
});

test("from the tide line one looks out over water", () => {
  const { x, y } = findShorelineViewPoint(DRIFTLINE_COVE)!;
  const sea = seawardFrom({ x, y });
  // The direction has length 1 on a sloping coast, so this looks 320 units out.
  expect(sampleTerrain(x + sea.x * 320, y + sea.y * 320).walkable).toBe(false);
});
