/*
 * Checks the world map's geometry as plain functions, without a page or React: views are put
 * right, zoomed, panned and aimed at places, and points are carried between screen and world.
 * Views are treated as values, so a call that changes nothing must hand back the very same object,
 * which `toBe` tests. The world's size comes from the content package, while round spans such as
 * 1_280_000 on a 1280 pixel screen make a pixel worth 1000 units.
 */
import { PLACED_GATHERING_CIRCUITS } from "@brindova/content/gathering-circuits/placed";
import { regionAt } from "@brindova/content/world-geography/coast";
import { REGION_ORDER } from "@brindova/content/world-geography/regions";
import { DRIFTLINE_ANCHOR, WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import { expect, test } from "vitest";
import { mapScale } from "./ornaments";
import { regionMapBounds } from "./regionBounds";
import {
  focusMapOn,
  MIN_MAP_SPAN,
  mapScreenToWorld,
  mapTier,
  mapWorldToScreen,
  normaliseMapView,
  panMap,
  regionView,
  shownRegion,
  viewAround,
  wholeWorldView,
  zoomMapAt,
} from "./view";

const { width: W, height: H } = WORLD_DIMENSIONS;
const desk = { width: 1280, height: 720 };

// In the last row the view is 1_280_000 * 720 / 1280 = 720_000 units high, so its centre can come
// no nearer to the top than 360_000.
test.each([
  ["no size and no span", {}, { width: 1, height: 1, spanX: W, centerX: W / 2 }],
  ["a centre west of the world", { ...desk, centerX: -1 }, { centerX: W - 1 }],
  ["a centre at its eastern edge", { ...desk, centerX: W }, { centerX: 0 }],
  ["a centre above the world", { ...desk, spanX: 1_280_000, centerY: -5 }, { centerY: 360_000 }],
])("a view with %s is put right", (_, wish, view) => {
  expect(normaliseMapView(wish)).toMatchObject(view);
});

test("the whole world fits on every screen", () => {
  expect(wholeWorldView(1280, 720)).toMatchObject({ spanX: 8_912_896, centerY: H / 2 });
  // Here the world's width sets the span: showing the whole height on so narrow a screen takes no
  // more than that.
  expect(wholeWorldView(390, 844).spanX).toBe(W);
});

test("what lies under the pointer stays there while zooming in", () => {
  const view = wholeWorldView(1280, 720);
  const under = mapScreenToWorld(view, 300, 400);
  // The pointer is 340 pixels left of the middle and 40 below it. At half the span these are worth
  // 170 and 20 old pixels, so the centre has to move by the other half.
  const nearer = zoomMapAt(view, 0.5, 300, 400);
  expect(mapScreenToWorld(nearer, 300, 400).x).toBeCloseTo(under.x, 3);
  expect(mapScreenToWorld(nearer, 300, 400).y).toBeCloseTo(under.y, 3);
});

test("zooming stops at the ends and leaves a region for the whole world", () => {
  const nearest = normaliseMapView({ ...desk, spanX: MIN_MAP_SPAN });
  expect(zoomMapAt(nearest, 0.5, 9, 9)).toBe(nearest);
  const region = normaliseMapView({ ...desk, spanX: 3_200_000, centerX: 5 });
  // The step from 3_200_000 to 3_840_000 crosses `WORLD_TIER_SPAN`, so the off-centre view is
  // given up for the whole world instead of being widened.
  expect(zoomMapAt(region, 1.2, 9, 9)).toEqual(wholeWorldView(1280, 720));
});

test.each([
  [390, 844],
  [844, 390],
  [1280, 720],
])("on %d by %d pixels the player is in the middle, and stays there while zooming in", (width, height) => {
  const { x, y } = DRIFTLINE_ANCHOR;
  let view = viewAround(DRIFTLINE_ANCHOR, width, height);
  // Ten presses leave about 0.037 of the first span, so the clamp ends the zoom and the span
  // equals the minimum exactly.
  for (let press = 0; press < 10; press++) view = zoomMapAt(view, 0.72, width / 2, height / 2);
  expect(view.spanX).toBe(MIN_MAP_SPAN);
  expect(mapWorldToScreen(view, x, y).x).toBeCloseTo(width / 2);
  expect(mapWorldToScreen(view, x, y).y).toBeCloseTo(height / 2);
});

test("the map goes on over the world's side and ends at its foot", () => {
  const view = normaliseMapView({ ...desk, spanX: 1_280_000, centerX: 10_000, centerY: H });
  // The point lies 20_000 units west of the centre across the seam, which is 20 pixels left of
  // 640. Without wrapping it would be almost a world away.
  expect(mapWorldToScreen(view, W - 10_000, H).x).toBeCloseTo(620);
  expect(mapScreenToWorld(view, 640, 5000).y).toBe(H);
  expect(panMap(view, 20, 0).centerX).toBe(W - 10_000);
});

test("every region has a view of its own, which bears its name on an upright phone too", () => {
  for (const region of REGION_ORDER) {
    const { centerX, centerY } = regionMapBounds(region);
    // `shownRegion` falls back on this middle when the clamped view cannot centre the region, so
    // it must lie in the region itself and not in a neighbour.
    expect(regionAt(centerX, centerY)).toBe(region);
    const view = regionView(region, 390, 844);
    expect([mapTier(view), shownRegion(view), shownRegion(panMap(view, 20, 0))]).toEqual([
      "region",
      region,
      region,
    ]);
    // A pan by the full width takes the region's middle off the screen, so having been opened no
    // longer keeps its name there.
    expect(shownRegion(panMap(view, 390, 0))).not.toBe(region);
  }
});

test("the map goes to what is looked for, if that has a place", () => {
  const view = wholeWorldView(1280, 720);
  const [{ id, anchor }] = PLACED_GATHERING_CIRCUITS;
  expect(focusMapOn(view, `circuit:${id}`)).toMatchObject({ centerX: anchor.x, spanX: MIN_MAP_SPAN });
  // An unknown id, a kind that has no place and no id at all leave the view as it is.
  for (const nowhere of ["circuit:none", "item:VUROZORE", null]) expect(focusMapOn(view, nowhere)).toBe(view);
});

test.each([
  [MIN_MAP_SPAN, "1k tiles", 171],
  [W, "25k tiles", 153],
])("the scale of a span of %d", (spanX, label, length) => {
  const scale = mapScale(normaliseMapView({ ...desk, spanX }));
  expect(scale.label).toBe(label);
  expect(scale.length).toBeCloseTo(length, 0);
});
