/*
 * Checks the geometry behind view and input with worked numbers: zoom and span limits, the world
 * that wraps from east to west, building anchors, angles, pinches and walkable ways. The helpers
 * are called directly with plain values and small probe functions, so no page or renderer is set
 * up.
 */
import { describe, expect, test } from "vitest";
import { AngleSpring, normaliseAngle } from "../engine3d/angles";
import {
  clampViewSpan,
  clampZoom,
  fitSceneZoom,
  unwrapNear,
  viewClipRect,
  worldFitSpan,
  wrappedViewRects,
} from "../engine3d/sceneView";
import { isSegmentWalkable, nearestFreePoint, pinchCentre, pointInPolygon } from "./sceneInput";
import { structureAnchor } from "./structureAnchor";

/**
 * The period of the wrap: an x and the same x plus this width are one place.
 */
const WORLD_WIDTH = 6_684_672;

describe("the view", () => {
  // In the two wrapping cases the copy nearest to the second argument is wanted: 10 + 6,684,672 =
  // 6,684,682 lies 82 from 6,684,600. At exactly half a period, 5 and -5 are equally near 0, and
  // the lower one is expected.
  test.each([
    ["zooms in the world", clampZoom(10, "world"), 6.4],
    ["zooms in a house", clampZoom(0.1, "interior"), 0.65],
    ["a zoom that is none", clampZoom(Number.NaN, "world"), 1],
    ["a house on a desktop", fitSceneZoom(1280, 720, { width: 256, height: 192 }, true), 2],
    ["a house on a phone", fitSceneZoom(390, 844, { width: 256, height: 192 }, true), 1.25],
    ["the whole world upright", worldFitSpan(720, 1280), 2_820_096],
    ["a span that is missing", clampViewSpan(undefined, 1280, 720), 1280 / 1.3],
    ["a span too small", clampViewSpan(1, 1280, 720), 1280 / 2.2],
    ["a span too large", clampViewSpan(1e9, 1280, 720), WORLD_WIDTH],
    ["a copy past the world's end", unwrapNear(10, 6_684_600, WORLD_WIDTH), 6_684_682],
    ["half a period away", unwrapNear(5, 0, 10), -5],
  ])("%s", (_, value, expected) => expect(value).toBeCloseTo(expected, 6));

  test("shows both sides of the world's edge, and its own part of the screen", () => {
    const rects = wrappedViewRects({ x: 100, y: 1000, span: 1000 }, 1000, 500);
    // The view reaches from -400 to 600. The part below 0 shows up at the other end, from
    // 6,684,672 - 400 = 6,684,272. The height is 1000 * 500 / 1000 = 500, half of it on each side
    // of 1000.
    expect(rects).toEqual([
      { left: 6_684_272, right: WORLD_WIDTH, top: 750, bottom: 1250 },
      { left: 0, right: 600, top: 750, bottom: 1250 },
    ]);
    // With a span of two worlds on 1000 pixels the world takes up 500, which leaves 250 free on
    // the left.
    expect(viewClipRect({ x: 0, y: 0, span: WORLD_WIDTH * 2 }, 1000, 500).x).toBeCloseTo(250);
  });
});

test("a turned building stands on turned tiles", () => {
  const bench = { templateId: "BENCH", x: 3, y: 4 } as const;
  // The numbers fit tiles of 32 and a bench 2 wide and 1 deep: x = (3 + 1) * 32, y = (4 + 0.5) *
  // 32 - 6, depth = (4 + 1) * 32.
  expect(structureAnchor({ ...bench, rotation: 0 })).toEqual({ x: 128, y: 138, depth: 160 });
  // Turned, it is 1 wide and 2 deep: x = 3.5 * 32 = 112, y = 5 * 32 - 6 = 154, depth = 6 * 32 =
  // 192.
  expect(structureAnchor({ ...bench, rotation: 90 })).toEqual({ x: 112, y: 154, depth: 192 });
});

test("an angle takes the short way and comes to rest", () => {
  const spring = new AngleSpring();
  spring.jump(-Math.PI + 0.01);
  spring.step(Math.PI - 0.5, 6, 0.05);
  // The short way is about 0.51 long and crosses the jump from -π to π, where the absolute value
  // stays above 2.64. The long way would lead through 0.
  expect(Math.abs(spring.value)).toBeGreaterThan(2.6);
  for (let step = 0; step < 100; step++) spring.step(Math.PI - 0.5, 6, 0.05);
  expect(spring.value).toBeCloseTo(Math.PI - 0.5);
  expect(normaliseAngle((3 * Math.PI) / 2)).toBeCloseTo(-Math.PI / 2);
});

test("only two fingers pinch", () => {
  const fingers = new Map([
    [1, { x: 0, y: 0 }],
    [2, { x: 6, y: 8 }],
  ]);
  expect(pinchCentre(fingers)).toEqual({ x: 3, y: 4, distance: 10 });
  // `set` returns the same map, which now holds three fingers.
  expect(pinchCentre(fingers.set(3, { x: 1, y: 1 }))).toBeUndefined();
});

test("a way is probed at its end and every few steps", () => {
  const probed: number[] = [];
  const probe = (x: number) => {
    probed.push(x);
    return true;
  };
  isSegmentWalkable({ x: 0, y: 0 }, { x: 10, y: 0 }, probe);
  isSegmentWalkable({ x: 7, y: 0 }, { x: 7, y: 0 }, probe);
  // A way of 10 is probed in three equal parts, without its start. The way of length 0 is still
  // probed once, at its end, which gives the 7.
  expect(probed).toEqual([10 / 3, 20 / 3, 10, 7]);
});

test("a blocked target gives way to the free point towards the walker", () => {
  const outside = (x: number, y: number) => Math.hypot(x, y) > 10;
  const point = nearestFreePoint({ x: 50, y: 0 }, { x: 0, y: 0 }, outside, 28);
  // Everything up to and including 10 from the origin is blocked, so the point has to lie beyond
  // it, on the side of x = 50.
  expect(point).toEqual({ x: 12, y: 0 });
  // Within a reach of 9 there is no free point at all, hence no result.
  expect(nearestFreePoint({ x: 50, y: 0 }, { x: 0, y: 0 }, outside, 9)).toBeUndefined();
});

test("a hollow corner lies outside a polygon", () => {
  const corner = [
    [0, 0],
    [4, 0],
    [4, 2],
    [2, 2],
    [2, 4],
    [0, 4],
  ].map(([x, y]) => ({ x, y }));
  // Both points lie inside the bounding box of the L shape, but (3, 3) is in the corner cut out of
  // it, so a test of the box alone would fail here.
  expect([pointInPolygon(1, 3, corner), pointInPolygon(3, 3, corner)]).toEqual([true, false]);
});
