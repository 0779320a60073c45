import { UNITS_PER_METRE, WORLD_DIMENSIONS, wrapDelta } from "../world-geography/units";

/**
 * Where the last point measured against a segment fell on it, from 0 at its first end to 1. It stands outside the result,
 * because sampling must make no garbage.
 */
export let along = 0;

export function metresToSegment(
  x: number,
  y: number,
  from: { x: number; y: number },
  to: { x: number; y: number },
): number {
  const segmentX = wrapDelta(to.x, from.x, WORLD_DIMENSIONS.width);
  const segmentY = to.y - from.y;
  const pointX = wrapDelta(x, from.x, WORLD_DIMENSIONS.width);
  const pointY = y - from.y;
  const lengthSq = segmentX * segmentX + segmentY * segmentY;
  along =
    lengthSq > 0.000001 ? Math.min(1, Math.max(0, (pointX * segmentX + pointY * segmentY) / lengthSq)) : 0;
  const awayX = pointX - along * segmentX;
  const awayY = pointY - along * segmentY;
  return Math.sqrt(awayX * awayX + awayY * awayY) / UNITS_PER_METRE;
}

export function metresToPoint(x: number, y: number, pointX: number, pointY: number): number {
  const dx = wrapDelta(x, pointX, WORLD_DIMENSIONS.width);
  const dy = y - pointY;
  return Math.sqrt(dx * dx + dy * dy) / UNITS_PER_METRE;
}

export function between(from: number, to: number, t: number): number {
  return from + (to - from) * t;
}
