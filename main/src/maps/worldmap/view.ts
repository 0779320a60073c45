import { PLACED_GATHERING_CIRCUITS_BY_ID } from "@brindova/content/gathering-circuits/placed";
import { resourceSourceById } from "@brindova/content/resource-catalog/sources";
import { regionAt } from "@brindova/content/world-geography/coast";
import type { RegionId } from "@brindova/content/world-geography/regions";
import {
  LEGACY_TO_WORLD_SCALE,
  type Point,
  WORLD_DIMENSIONS,
  wrapDelta,
  wrapModulo,
} from "@brindova/content/world-geography/units";
import { regionMapBounds } from "./regionBounds";

/** What the world map shows: a rectangle of the world, which wraps to the sides and ends above and below. */
export interface WorldMapView {
  /** In world units. */
  centerX: number;
  centerY: number;
  /** World units across the width. */
  spanX: number;
  /** In CSS pixels. */
  width: number;
  height: number;
  /** The region that the map was opened for, or that was pressed. */
  opened?: RegionId;
}

export type MapTier = "world" | "region";

const { width: WORLD_WIDTH, height: WORLD_HEIGHT } = WORLD_DIMENSIONS;

export const MAX_MAP_SPAN = WORLD_WIDTH;
export const MIN_MAP_SPAN = 2_400_000 * LEGACY_TO_WORLD_SCALE;
/** From this span on, the map shows the regions instead of what lies in them. */
export const WORLD_TIER_SPAN = 0.56 * WORLD_WIDTH;
const REGION_VIEW_SPAN_CAP = 0.92 * WORLD_TIER_SPAN;

export function wrapWorldX(x: number): number {
  return wrapModulo(x, WORLD_WIDTH);
}

export function mapSpanY({ spanX, width, height }: WorldMapView): number {
  return (spanX * height) / width;
}

/** The widest span shows the whole height of the world, also on a tall and narrow screen. */
export function clampMapSpan(span: number, width: number, height: number): number {
  const widest = Math.max(MAX_MAP_SPAN, (WORLD_HEIGHT * Math.max(1, width)) / Math.max(1, height));
  return Math.max(MIN_MAP_SPAN, Math.min(widest, Number.isFinite(span) ? span : MAX_MAP_SPAN));
}

export function normaliseMapView(wish: Partial<WorldMapView>): WorldMapView {
  const width = Math.max(1, wish.width || 1);
  const height = Math.max(1, wish.height || 1);
  const spanX = clampMapSpan(wish.spanX ?? Number.NaN, width, height);
  const spanY = (spanX * height) / width;
  const finite = (value: number | undefined, otherwise: number) =>
    value !== undefined && Number.isFinite(value) ? value : otherwise;
  const centerX = wrapWorldX(finite(wish.centerX, WORLD_WIDTH / 2));
  const wishedY = finite(wish.centerY, WORLD_HEIGHT / 2);
  const centerY =
    spanY >= WORLD_HEIGHT
      ? WORLD_HEIGHT / 2
      : Math.min(WORLD_HEIGHT - spanY / 2, Math.max(spanY / 2, wishedY));
  return { centerX, centerY, spanX, width, height, opened: wish.opened };
}

export function mapTier({ spanX }: WorldMapView): MapTier {
  return spanX >= WORLD_TIER_SPAN ? "world" : "region";
}

export function wholeWorldView(width: number, height: number): WorldMapView {
  const spanX = Math.max(WORLD_WIDTH, (WORLD_HEIGHT * Math.max(1, width)) / Math.max(1, height));
  return normaliseMapView({ centerX: WORLD_WIDTH / 2, centerY: WORLD_HEIGHT / 2, spanX, width, height });
}

export function regionView(regionId: RegionId, width: number, height: number): WorldMapView {
  const box = regionMapBounds(regionId);
  const whole = Math.max(box.width, (box.height * Math.max(1, width)) / Math.max(1, height));
  const spanX = Math.min(REGION_VIEW_SPAN_CAP, Math.max(MIN_MAP_SPAN, whole));
  const { centerX, centerY } = box;
  return normaliseMapView({ centerX, centerY, spanX, width, height, opened: regionId });
}

/** A place in the middle, and of its region what fits around it there: the map ends above and below. */
export function viewAround({ x, y }: Point, width: number, height: number): WorldMapView {
  const region = regionView(regionAt(x, y), width, height);
  const spanY = 2 * Math.min(y, WORLD_HEIGHT - y);
  const spanX = Math.min(region.spanX, (spanY * width) / height);
  return normaliseMapView({ ...region, centerX: x, centerY: y, spanX });
}

/** The region in the middle. On a tall screen some never get there: those are shown as long as their own middle is seen. */
export function shownRegion(view: WorldMapView): RegionId {
  const { opened, width, height } = view;
  if (opened) {
    const { centerX, centerY } = regionMapBounds(opened);
    const whole = regionView(opened, width, height);
    const isNeverInMiddle = regionAt(whole.centerX, whole.centerY) !== opened;
    if (isNeverInMiddle && isInView(view, mapWorldToScreen(view, centerX, centerY), 0)) return opened;
  }
  return regionAt(view.centerX, view.centerY);
}

/** As near as the map goes. */
export function closeView({ width, height }: WorldMapView, { x, y }: Point): WorldMapView {
  return normaliseMapView({ centerX: x, centerY: y, spanX: MIN_MAP_SPAN, width, height });
}

export function mapWorldToScreen(view: WorldMapView, x: number, y: number): Point {
  const scale = view.width / view.spanX;
  return {
    x: view.width / 2 + wrapDelta(x, view.centerX, WORLD_WIDTH) * scale,
    y: view.height / 2 + (y - view.centerY) * scale,
  };
}

export function mapScreenToWorld(view: WorldMapView, screenX: number, screenY: number): Point {
  const unitsPerPixel = view.spanX / Math.max(1, view.width);
  const y = view.centerY + (screenY - view.height / 2) * unitsPerPixel;
  return {
    x: wrapWorldX(view.centerX + (screenX - view.width / 2) * unitsPerPixel),
    y: Math.min(WORLD_HEIGHT, Math.max(0, y)),
  };
}

/** A factor above 1 zooms out. What lies under the point stays there. */
export function zoomMapAt(
  view: WorldMapView,
  factor: number,
  screenX: number,
  screenY: number,
): WorldMapView {
  const { width, height } = view;
  const spanX = clampMapSpan(view.spanX * factor, width, height);
  if (spanX === view.spanX) return view;
  // Whoever leaves a region wants to see them all.
  if (factor > 1 && view.spanX < WORLD_TIER_SPAN && spanX >= WORLD_TIER_SPAN) {
    return wholeWorldView(width, height);
  }
  const point = mapScreenToWorld(view, screenX, screenY);
  const unitsPerPixel = spanX / Math.max(1, width);
  const centerX = point.x - (screenX - width / 2) * unitsPerPixel;
  const centerY = point.y - (screenY - height / 2) * unitsPerPixel;
  return normaliseMapView({ ...view, centerX, centerY, spanX });
}

/** Moves the content by that many pixels. */
export function panMap(view: WorldMapView, dx: number, dy: number): WorldMapView {
  const unitsPerPixel = view.spanX / Math.max(1, view.width);
  const centerX = view.centerX - dx * unitsPerPixel;
  return normaliseMapView({ ...view, centerX, centerY: view.centerY - dy * unitsPerPixel });
}

/** Goes to what the player is looking for, if that has a place. */
export function focusMapOn(view: WorldMapView, focusId: string | null | undefined): WorldMapView {
  const [kind, id = ""] = focusId?.split(":") ?? [];
  const circuit = kind === "circuit" ? PLACED_GATHERING_CIRCUITS_BY_ID.get(id) : undefined;
  if (circuit) return closeView(view, circuit.anchor);
  const source = kind === "source" ? resourceSourceById(id) : undefined;
  return source ? regionView(source.regionId, view.width, view.height) : view;
}

/** Whether a point of the screen lies in the view or that close to it. */
export function isInView(
  { width, height }: WorldMapView,
  { x, y }: Point,
  margin: number,
  marginY = margin,
): boolean {
  return x >= -margin && x <= width + margin && y >= -marginY && y <= height + marginY;
}
