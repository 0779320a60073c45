import type { Point } from "@brindova/content/world-geography/units";

/** What fingers mean on the world. Distances are CSS pixels, times milliseconds. */
export const TOUCH_GESTURES = {
  flickMs: 300,
  flickPx: 48,
  /** A finger that goes so far in no more than this was meant to flick, but was too slow, or to look around. */
  slowFlickMs: 1500,
  longPressMs: 450,
  doubleTapMs: 350,
  doubleTapPx: 42,
  /** A second finger that comes and goes while the first one walks. */
  runJumpMs: 280,
  runJumpPx: 18,
} as const;

/** A finger that has been down for so long walks. */
export const WALKING_TOUCH_MS = 100;

/** Which way a finger flicked, with length 1. */
export function flickDirection(
  start: Readonly<Point>,
  end: Readonly<Point>,
  durationMs: number,
): Point | null {
  const distance = Math.hypot(end.x - start.x, end.y - start.y);
  const isQuick = durationMs >= 0 && durationMs <= TOUCH_GESTURES.flickMs;
  if (!isQuick || !Number.isFinite(distance) || distance < TOUCH_GESTURES.flickPx) return null;
  return { x: (end.x - start.x) / distance, y: (end.y - start.y) / distance };
}

export function isSlowFlick(start: Readonly<Point>, end: Readonly<Point>, durationMs: number): boolean {
  const { flickMs, flickPx, slowFlickMs } = TOUCH_GESTURES;
  const isSlow = durationMs > flickMs && durationMs <= slowFlickMs;
  return isSlow && Math.hypot(end.x - start.x, end.y - start.y) >= flickPx;
}

/** A direction on the screen as one in the world, with length 1 or none. */
export function screenToWorldDirection({ x, y }: Readonly<Point>, cameraYaw: number, rotate: boolean): Point {
  const screen = withLengthOne(x, y);
  if (!rotate) return screen;
  const [cos, sin] = [Math.cos(cameraYaw), Math.sin(cameraYaw)];
  return withLengthOne(screen.x * cos + screen.y * sin, screen.y * cos - screen.x * sin);
}

function withLengthOne(x: number, y: number): Point {
  const length = Math.hypot(x, y);
  return length < 1e-6 ? { x: 0, y: 0 } : { x: x / length, y: y / length };
}

export function isDoubleTap(
  lastTap: { at: number; x: number; y: number } | null | undefined,
  now: number,
  x: number,
  y: number,
): boolean {
  if (!lastTap || now - lastTap.at > TOUCH_GESTURES.doubleTapMs) return false;
  return Math.hypot(x - lastTap.x, y - lastTap.y) <= TOUCH_GESTURES.doubleTapPx;
}
