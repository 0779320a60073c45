/*
 * Measures how far a point lies from an edit and how strongly the edit acts there. Positions come
 * in as world units and distances go out as metres, with differences taken the shorter way round
 * the world. `brushDistance` gives the share of the radius that `patchFalloff` turns into a
 * strength, while splines have their own search for the nearest point. The results depend on the
 * arguments alone.
 */
import { angleOf, cos, exp, sin } from "../steady-math";
import { UNITS_PER_METRE, WORLD_DIMENSIONS, wrapDelta } from "../world-geography/units";
import { smoothstep01 } from "./height-profile";
import type { PatchFalloff, PatchSplinePoint } from "./patch-ops";

/** Metres east of `fromX`, the shorter way round the world. */
export function eastOfM(x: number, fromX: number): number {
  return wrapDelta(x, fromX, WORLD_DIMENSIONS.width) / UNITS_PER_METRE;
}

/** Metres south of `fromY`, the shorter way round the world. */
export function southOfM(y: number, fromY: number): number {
  return wrapDelta(y, fromY, WORLD_DIMENSIONS.height) / UNITS_PER_METRE;
}

export function distanceM(x: number, y: number, centre: { x: number; y: number }): number {
  const dxM = eastOfM(x, centre.x);
  const dyM = southOfM(y, centre.y);
  return Math.sqrt(dxM * dxM + dyM * dyM);
}

/** How strongly an edit acts at a share of its radius: 1 in the middle, 0 at the edge. */
export function patchFalloff(share: number, falloff: PatchFalloff = "smooth"): number {
  if (share >= 1) return 0;
  if (share <= 0) return 1;
  if (falloff === "linear") return 1 - share;
  if (falloff === "gaussian") {
    // The bare curve would still be about 0.015 at the edge and leave a step in the ground.
    // Subtracting that and rescaling gives exactly 1 in the middle and 0 at the edge; half-way out
    // it is about 0.34.
    const edge = exp(-4.2);
    return Math.max(0, (exp(-4.2 * (share * share)) - edge) / (1 - edge));
  }
  return smoothstep01(1 - share);
}

/** The distance from a brush's middle as a share of its radius. Large brushes have an irregular outline. */
export function brushDistance(
  dxM: number,
  dyM: number,
  x: number,
  y: number,
  radiusM: number,
  amplitude: number,
): number {
  const distance = Math.sqrt(dxM * dxM + dyM * dyM);
  // Small brushes stay round, and very near the middle the direction means nothing. The floor of
  // 0.5 prevents a division by zero.
  if (radiusM < 24 || amplitude <= 0 || distance <= 0.001) return distance / Math.max(0.5, radiusM);
  const angle = angleOf(dyM, dxM);
  // Whole multiples of the angle make the outline close after a full turn. The weights add up to
  // 1, so the wobble stays within -1 and 1.
  const wobble =
    0.42 * sin(3 * angle + 0.7) +
    0.3 * cos(5 * angle - 1.3) +
    0.18 * sin(8 * angle + 2.4) +
    0.1 * cos(13 * angle - 0.5);
  // Taken from the world position, so equal brushes in different places get different outlines.
  const noise = brushEdgeNoise(x, y, Math.max(30, 0.42 * radiusM));
  const reach = 1 + amplitude * (0.58 * wobble + 0.42 * noise);
  // The clamp keeps the edge of a 100 m brush between 52 and 142 m from its middle.
  // `terrainPatchOpBounds` relies on that upper limit.
  return distance / Math.max(1, radiusM * Math.min(1.42, Math.max(0.52, reach)));
}

export function brushEdgeNoise(x: number, y: number, scaleM: number): number {
  const scale = Math.max(8, scaleM) * UNITS_PER_METRE;
  const u = x / scale;
  const v = y / scale;
  // The weights add up to 1, which keeps the sum within -1 and 1.
  return (
    0.54 * sin(2.3 * u + 1.7 * v + 0.6) * cos(2.1 * v - 1.4 * u - 0.8) +
    0.3 * sin(5.1 * u - 4.3 * v + 2.1) * cos(4.7 * v + 3.9 * u + 1.3) +
    0.16 * sin(10.7 * u + 9.3 * v - 1.5) * cos(11.1 * v - 8.9 * u + 0.4)
  );
}

export function brushReliefNoise(x: number, y: number, scaleM: number): number {
  const scale = Math.max(10, scaleM) * UNITS_PER_METRE;
  const u = x / scale;
  const v = y / scale;
  // One minus the absolute value peaks in a sharp crease wherever the wave crosses zero, which
  // makes ridges.
  const a = 1 - Math.abs(sin(2.7 * u + 2.1 * v + 0.4) * cos(2.5 * v - 1.9 * u + 1.1));
  const b = 1 - Math.abs(sin(6.3 * u - 5.7 * v - 0.9) * cos(6.1 * v + 5.3 * u + 2.2));
  const c = 1 - Math.abs(sin(13.1 * u + 11.9 * v + 1.7));
  // Squaring narrows the finer ridges: 0.5 drops to 0.25 while 1 stays 1.
  return Math.min(1, Math.max(0, 0.5 * a + 0.34 * (b * b) + 0.16 * (c * c)));
}

export interface NearestOnSpline {
  distM: number;
  /** Absent where neither end of the nearest segment has a height. */
  heightM?: number;
  /** The segment's direction. */
  ux: number;
  uy: number;
}

export function nearestOnPatchSpline(
  x: number,
  y: number,
  points: readonly PatchSplinePoint[],
): NearestOnSpline {
  // With fewer than two points the loop never runs, and the distance stays infinite.
  const nearest: NearestOnSpline = { distM: Infinity, ux: 1, uy: 0 };
  let nearestSq = Infinity;
  for (let i = 1; i < points.length; i++) {
    const from = points[i - 1];
    const to = points[i];
    // Everything is measured from the segment's start, so a segment across the seam stays short.
    const segmentX = wrapDelta(to.x, from.x, WORLD_DIMENSIONS.width);
    const segmentY = wrapDelta(to.y, from.y, WORLD_DIMENSIONS.height);
    const pointX = wrapDelta(x, from.x, WORLD_DIMENSIONS.width);
    const pointY = wrapDelta(y, from.y, WORLD_DIMENSIONS.height);
    const lengthSq = segmentX * segmentX + segmentY * segmentY;
    const hasLength = lengthSq > 0.000001;
    // Clamped to the segment's ends. From (0, 0) to (100, 0), the point (130, 40) gives 1.3, cut
    // to 1, and so lies 50 units away.
    const along = hasLength
      ? Math.min(1, Math.max(0, (pointX * segmentX + pointY * segmentY) / lengthSq))
      : 0;
    const awayX = pointX - along * segmentX;
    const awayY = pointY - along * segmentY;
    const distanceSq = awayX * awayX + awayY * awayY;
    // On a tie the earlier segment wins.
    if (distanceSq >= nearestSq) continue;
    nearestSq = distanceSq;
    nearest.heightM = heightBetween(from.heightM, to.heightM, along);
    // Two equal points have no direction, so the previous one is kept.
    if (!hasLength) continue;
    const length = Math.sqrt(lengthSq);
    nearest.ux = segmentX / length;
    nearest.uy = segmentY / length;
  }
  nearest.distM = Math.sqrt(nearestSq) / UNITS_PER_METRE;
  return nearest;
}

function heightBetween(from: number | undefined, to: number | undefined, along: number): number | undefined {
  // A single known height holds for the whole segment. From 10 to 20, a quarter of the way gives
  // 12.5.
  if (from === undefined) return to;
  return to === undefined ? from : from + (to - from) * along;
}
