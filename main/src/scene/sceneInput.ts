import type { Point } from "@brindova/content/world-geography/units";

/** Elements over the world whose presses never reach it. */
// biome-ignore format: one glance
const HUD_CLASSES = [
  "harbour-header", "play-header", "world-view", "world-guide", "game-hud", "building-context", "objective",
  "movement", "harbour-movement", "harbour-actions", "harbour-modal-backdrop", "settings-backdrop",
  "world-map-caption", "autopilot-prompt", "harbour-auth", "coast-dock", "coast-build-palette",
  "coast-preview-bar", "coast-spec-chooser", "worldmap-backdrop", "minimap-button", "hud-tip-popover",
  "social-drawer-backdrop", "quest-system-control", "quest-system-entry", "quest-journal-backdrop",
] as const;

export const HUD_SELECTORS = HUD_CLASSES.map((name) => `.${name}`).join(",");

const CONTROLS = "button, a, input, textarea, select, summary";
/** Whatever else lies over a world belongs to who presses it, in the sample too. */
const PANELS = ".shelf, .dialog, .place, .practice-top, .practice-news, .practice-bottom";

export function isHudElement(target: EventTarget | null): boolean {
  return target instanceof Element && target.closest(`${HUD_SELECTORS},${CONTROLS},${PANELS}`) !== null;
}

/** A tip may have a bar to scroll it, so only its words count. */
const MESSAGES = ".hud-toast, .hud-floor, .hud-tip p, .quest-cue p, .practice-reward";

/** Words over the world that nobody presses: whoever drags the mouse from there means to turn the view. */
export function isMessage(target: EventTarget | null): boolean {
  return target instanceof Element && target.closest(MESSAGES) !== null && target.closest(CONTROLS) === null;
}

/** In pixels from the element's corner. */
export function pointerOffset(element: Element, event: { clientX: number; clientY: number }): Point {
  const { left, top } = element.getBoundingClientRect();
  return { x: event.clientX - left, y: event.clientY - top };
}

export interface PinchMeasure extends Point {
  distance: number;
}

/** Between exactly two fingers. */
export function pinchCentre(pointers: ReadonlyMap<number, Point>): PinchMeasure | undefined {
  if (pointers.size !== 2) return undefined;
  const [a, b] = pointers.values();
  return { x: (a.x + b.x) / 2, y: (a.y + b.y) / 2, distance: Math.hypot(a.x - b.x, a.y - b.y) };
}

export interface OrbitControl {
  orbit(yawChange: number, tiltChange: number): void;
}

/** A drag across the whole viewport turns once around, or half over. */
export function dragOrbit(
  control: OrbitControl,
  dx: number,
  dy: number,
  viewportWidth: number,
  viewportHeight: number,
): void {
  const yaw = (-dx * 2 * Math.PI) / Math.max(380, viewportWidth);
  const tilt = (-dy * Math.PI) / Math.max(480, viewportHeight);
  control.orbit(yaw, tilt);
}

export type WalkableTest = (x: number, y: number) => boolean;

/** From the middle of somebody who stands to where there is still room, in world units. */
const ROOM = 3;

export function hasClearance({ x, y }: Point, isWalkable: WalkableTest): boolean {
  return (
    isWalkable(x, y) &&
    isWalkable(x - ROOM, y) &&
    isWalkable(x + ROOM, y) &&
    isWalkable(x, y - ROOM) &&
    isWalkable(x, y + ROOM)
  );
}

const SEGMENT_STEP = 4;

/** Whether one can walk straight there. The start itself is not tested. */
export function isSegmentWalkable(from: Point, to: Point, isWalkable: WalkableTest): boolean {
  const dx = to.x - from.x;
  const dy = to.y - from.y;
  const steps = Math.max(1, Math.ceil(Math.hypot(dx, dy) / SEGMENT_STEP));
  for (let step = 1; step <= steps; step++) {
    if (!isWalkable(from.x + (dx * step) / steps, from.y + (dy * step) / steps)) return false;
  }
  return true;
}

const FREE_POINT_RINGS: readonly number[] = [6, 12, 18, 24];
const RING_POINTS = 16;

/** The target, or the free point on the nearest ring around it that lies best for somebody who comes from the start. */
export function nearestFreePoint(
  start: Point,
  target: Point,
  isWalkable: WalkableTest,
  maxRadius: number,
  rings = FREE_POINT_RINGS,
): Point | undefined {
  if (isWalkable(target.x, target.y)) return { x: target.x, y: target.y };
  for (const radius of [...rings, maxRadius]) {
    if (radius > maxRadius) continue;
    let best: Point | undefined;
    let bestDistance = Number.POSITIVE_INFINITY;
    for (let index = 0; index < RING_POINTS; index++) {
      const angle = (index * 2 * Math.PI) / RING_POINTS;
      const point = { x: target.x + Math.cos(angle) * radius, y: target.y + Math.sin(angle) * radius };
      if (!isWalkable(point.x, point.y)) continue;
      const distance = Math.hypot(point.x - start.x, point.y - start.y);
      if (distance >= bestDistance) continue;
      best = point;
      bestDistance = distance;
    }
    if (best) return best;
  }
  return undefined;
}

/** By the even-odd rule. */
export function pointInPolygon(x: number, y: number, polygon: readonly Point[]): boolean {
  let inside = false;
  let previous = polygon[polygon.length - 1];
  for (const point of polygon) {
    const crosses = point.y > y !== previous.y > y;
    if (crosses && x < ((previous.x - point.x) * (y - point.y)) / (previous.y - point.y) + point.x) {
      inside = !inside;
    }
    previous = point;
  }
  return inside;
}
