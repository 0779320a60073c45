import { WORLD_DIMENSIONS, wrapModulo } from "@brindova/content/world-geography/units";

/** What part of the wrapping world a scene shows, and how near. */

export interface SceneView {
  /** The middle, in world units. */
  x: number;
  y: number;
  /** The width of world shown across the viewport. */
  span: number;
}

/** The open world, inside a building, and everything else. */
export type ZoomKind = "world" | "interior" | "local";

export interface Size {
  width: number;
  height: number;
}

export interface ViewRect {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** Further out than this one looks at the chart: it has the taps, and people are only marks. */
export const CHART_ZOOM = 0.25;
export const MAX_WORLD_ZOOM = 6.4;
/** Nearer than this one sees through the player's own eyes. */
export const THIRD_PERSON_ZOOM_CAP = 5;

const ZOOM_LIMITS: Readonly<Record<ZoomKind, readonly [number, number]>> = {
  world: [0.52, MAX_WORLD_ZOOM],
  interior: [0.65, 2.6],
  local: [0.52, 2],
};

const { width: WORLD_WIDTH, height: WORLD_HEIGHT } = WORLD_DIMENSIONS;

export function clampZoom(zoom: number, kind: ZoomKind = "local"): number {
  const [lowest, highest] = ZOOM_LIMITS[kind] ?? ZOOM_LIMITS.local;
  return clamp(Number.isFinite(zoom) ? zoom : 1, lowest, highest);
}

/** How near a viewport of this size looks by itself. */
export function viewportZoomScale(viewportWidth: number, viewportHeight: number): number {
  if (viewportHeight < 500) return 0.85;
  return viewportWidth < 600 ? 0.95 : 1.3;
}

/** The zoom at which a scene is seen whole, with space for what lies over the world. */
export function fitSceneZoom(
  viewportWidth: number,
  viewportHeight: number,
  scene: Size,
  interior = false,
): number {
  if (interior) {
    const margin = viewportHeight < 500 ? 160 : viewportWidth < 600 ? 400 : 240;
    const across = (viewportWidth - 40) / (scene.width + 24);
    const down = (viewportHeight - margin) / (scene.height + 48);
    return clampZoom(Math.min(across, down, 2.2), "interior");
  }
  const margin = viewportHeight < 500 ? 120 : 260;
  const across = (viewportWidth - 48) / (scene.width + 96);
  const down = (viewportHeight - margin) / (scene.height + 96);
  return clampZoom(Math.min(across, down, 1.3), "local");
}

/** The span at which the whole world height fills the viewport. */
export function worldFitSpan(viewportWidth: number, viewportHeight: number): number {
  return Math.min(WORLD_WIDTH, (WORLD_HEIGHT * viewportWidth) / Math.max(1, viewportHeight));
}

export function clampViewSpan(
  span: number | undefined,
  viewportWidth: number,
  viewportHeight: number,
): number {
  const fit = worldFitSpan(viewportWidth, viewportHeight);
  const smallest = Math.min(fit, Math.max(16, viewportWidth / 2.2));
  const wanted = span !== undefined && Number.isFinite(span) ? span : viewportWidth / 1.3;
  return Math.max(smallest, Math.min(fit, wanted));
}

/** The copy of a value, whole periods away, that lies nearest to the reference. */
export function unwrapNear(value: number, reference: number, period: number): number {
  return reference + wrapModulo(value - reference + period / 2, period) - period / 2;
}

export function wrapView(view: SceneView): SceneView {
  return { ...view, x: wrapModulo(view.x, WORLD_WIDTH), y: wrapModulo(view.y, WORLD_HEIGHT) };
}

/** The part of the screen that the world fills when more than the whole of it is shown. */
export function viewClipRect({ span }: SceneView, viewportWidth: number, viewportHeight: number) {
  const scale = viewportWidth / span;
  const width = Math.min(viewportWidth, WORLD_WIDTH * scale);
  const height = Math.min(viewportHeight, WORLD_HEIGHT * scale);
  return { x: (viewportWidth - width) / 2, y: (viewportHeight - height) / 2, width, height };
}

/** The one, two or four rectangles of world that a view shows across its edges. */
export function wrappedViewRects(
  { x, y, span }: SceneView,
  viewportWidth: number,
  viewportHeight: number,
): ViewRect[] {
  const across = wrappedIntervals(x, span, WORLD_WIDTH);
  const down = wrappedIntervals(y, (span * viewportHeight) / viewportWidth, WORLD_HEIGHT);
  return across.flatMap(([left, right]) => down.map(([top, bottom]) => ({ left, right, top, bottom })));
}

function wrappedIntervals(centre: number, extent: number, size: number): [number, number][] {
  if (extent >= size) return [[0, size]];
  const start = wrapModulo(centre - extent / 2, size);
  const end = start + extent;
  return end <= size
    ? [[start, end]]
    : [
        [start, size],
        [0, end - size],
      ];
}

export function clamp(value: number, lowest: number, highest: number): number {
  return Math.max(lowest, Math.min(highest, value));
}
