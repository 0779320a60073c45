/*
 * Checks that a place stays visible when covers lie over the map or the screen changes its size.
 * The tests turn a pixel into a world place through the old view, move or resize the map, and look
 * at which pixel that place has then.
 */
import { REGION_ORDER } from "@brindova/content/world-geography/regions";
import { expect, test } from "vitest";
import { keepInSight, resizeMap } from "./inSight";
import { regionMapBounds } from "./regionBounds";
import { mapScreenToWorld, mapWorldToScreen, normaliseMapView, regionView, shownRegion } from "./view";

const view = normaliseMapView({ width: 390, height: 844, spanX: 1_280_000 });
const buttons = { left: 300, top: 0, right: 390, bottom: 200 };
const panel = { left: 0, top: 400, right: 390, bottom: 844 };

// Covers count as 34 pixels larger on each side, so the buttons begin at 300 - 34 = 266 and end at
// 200 + 34 = 234. Places also keep 34 from the edges: 390 - 34 = 356.
test.each([
  ["a free place stays", [195, 300], [buttons], [195, 300]],
  ["one under the buttons comes out beside them", [310, 100], [buttons], [266, 100]],
  ["one below a wide panel comes up over it", [195, 422], [panel], [195, 366]],
  ["one out of view comes in", [450, 300], [], [356, 300]],
  ["one out of view beside the buttons comes in below them", [450, 180], [buttons], [356, 234]],
])("on the map, %s", (_, [x, y], covers, [left, top]) => {
  const place = mapScreenToWorld(view, x, y);
  const moved = keepInSight(view, place, covers);
  const at = mapWorldToScreen(moved, place.x, place.y);
  expect([Math.round(at.x), Math.round(at.y)]).toEqual([left, top]);
});

test("turning the phone hides nobody whom the map showed", () => {
  const whereOnTurned = (x: number, y: number) => {
    const place = mapScreenToWorld(view, x, y);
    const turned = resizeMap(view, { width: 844, height: 390 }, place, []);
    const at = mapWorldToScreen(turned, place.x, place.y);
    return [Math.round(at.x), Math.round(at.y)];
  };
  // The place would land far below the turned screen, so it is pulled up to 390 - 34 = 356.
  expect(whereOnTurned(195, 800)).toEqual([422, 356]);
  // Whoever has moved the map elsewhere looks at something there.
  expect(whereOnTurned(195, 900)).toEqual([422, 1229]);
});

test.each(REGION_ORDER)("a phone that is turned upright goes on showing %s", (region) => {
  const { centerX: x, centerY: y } = regionMapBounds(region);
  const turned = resizeMap(regionView(region, 844, 390), { width: 390, height: 844 }, { x, y }, []);
  expect(shownRegion(turned)).toBe(region);
});
