import type { Point } from "@brindova/content/world-geography/units";
import type { MapSize } from "./measure";
import { ornamentCovers } from "./ornaments";
import {
  isInView,
  mapTier,
  mapWorldToScreen,
  normaliseMapView,
  panMap,
  regionView,
  shownRegion,
  type WorldMapView,
} from "./view";

/** A button or a panel over the map, in its pixels. */
export interface Cover {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/** Around the middle of a mark, for the mark itself and its name. */
const ROOM = 34;

/** Moves the map only as far as it takes to have a place in view, with nothing over it. */
export function keepInSight(view: WorldMapView, place: Point, covers: readonly Cover[]): WorldMapView {
  const { width, height } = view;
  const at = mapWorldToScreen(view, place.x, place.y);
  const around = covers.map(({ left, top, right, bottom }) => ({
    left: left - ROOM,
    top: top - ROOM,
    right: right + ROOM,
    bottom: bottom + ROOM,
  }));
  const within = (value: number, size: number) =>
    Math.min(Math.max(value, ROOM), Math.max(ROOM, size - ROOM));
  // The nearest free place is straight beside a cover, or in a corner between two.
  const columns = [at.x, ...around.flatMap(({ left, right }) => [left, right])].map((x) => within(x, width));
  const rows = [at.y, ...around.flatMap(({ top, bottom }) => [top, bottom])].map((y) => within(y, height));
  let nearest = Number.POSITIVE_INFINITY;
  let move = { x: 0, y: 0 };
  for (const x of columns) {
    for (const y of rows) {
      const distance = Math.hypot(x - at.x, y - at.y);
      const isCovered = around.some(
        ({ left, top, right, bottom }) => x > left && x < right && y > top && y < bottom,
      );
      if (isCovered || distance >= nearest) continue;
      nearest = distance;
      move = { x: x - at.x, y: y - at.y };
    }
  }
  return move.x === 0 && move.y === 0 ? view : panMap(view, move.x, move.y);
}

/** The same map on a screen of another size, such as a phone that was turned. A place that it showed stays in sight. */
export function resizeMap(
  view: WorldMapView,
  size: MapSize,
  place: Point,
  covers: readonly Cover[],
): WorldMapView {
  if (size.width === view.width && size.height === view.height) return view;
  const region = shownRegion(view);
  const asWide = normaliseMapView({ ...view, ...size });
  // On a tall screen the same width reaches so far up and down that another region may lie in the middle.
  const isSameRegion = mapTier(view) === "world" || shownRegion(asWide) === region;
  const resized = isSameRegion ? asWide : regionView(region, size.width, size.height);
  const wasShown = isInView(view, mapWorldToScreen(view, place.x, place.y), 0);
  return wasShown ? keepInSight(resized, place, covers) : resized;
}

/** What lies over the map just now. */
export function coversOf(map: HTMLElement | null): Cover[] {
  if (!map) return [];
  const origin = map.getBoundingClientRect();
  const controls = map.querySelectorAll(".map-title, .map-controls > *, .map-tools > *");
  const covers = Array.from(controls, (element) => {
    const { left, top, right, bottom } = element.getBoundingClientRect();
    return {
      left: left - origin.left,
      top: top - origin.top,
      right: right - origin.left,
      bottom: bottom - origin.top,
    };
  });
  return [...covers, ...ornamentCovers(origin)];
}
