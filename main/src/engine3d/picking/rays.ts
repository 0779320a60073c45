import type { PickRay } from "../windowCoords";
import { pointOnRay } from "./projection";

const LEVEL = 1e-4;

/** How far along the ray a level plane lies, if it is reached at all. */
export function distanceToLevel(
  { origin, direction }: PickRay,
  height: number,
  reach: number,
): number | undefined {
  if (Math.abs(direction.y) < LEVEL) return undefined;
  const distance = (height - origin.y) / direction.y;
  return distance >= 0 && distance <= reach ? distance : undefined;
}

/** The ground under a point of the frame, in metres; seas count as their surface. */
export type GroundUnder = (x: number, z: number) => number;

const BISECTIONS = 6;

/** Where the ray first goes under ground, looked for in equal steps and then halved in. */
export function terrainDistance(
  ray: PickRay,
  from: number,
  to: number,
  steps: number,
  groundUnder: GroundUnder,
): number | undefined {
  if (to < from) return undefined;
  const isUnder = (distance: number) => {
    const { x, y, z } = pointOnRay(ray, distance);
    return y <= Math.max(0, groundUnder(x, z));
  };
  if (isUnder(from)) return from;
  let above = from;
  for (let step = 1; step <= steps; step++) {
    let under = from + ((to - from) * step) / steps;
    if (!isUnder(under)) {
      above = under;
      continue;
    }
    for (let half = 0; half < BISECTIONS; half++) {
      const middle = (above + under) / 2;
      if (isUnder(middle)) under = middle;
      else above = middle;
    }
    return (above + under) / 2;
  }
  return undefined;
}

const CAMERA_STEPS = 16;
/** Between these heights lies all ground that one can tap. */
const HIGHEST_GROUND = 60;
const LOWEST_GROUND = -8;

/** From a camera over the ground, within the reach. */
export function groundHit(ray: PickRay, reach: number, groundUnder: GroundUnder): number | undefined {
  const { origin, direction } = ray;
  let [from, to] = [0.25, reach];
  if (direction.y < -LEVEL) {
    from = Math.max(from, (HIGHEST_GROUND - origin.y) / direction.y);
    to = Math.min(reach, Math.max(from + 24, (LOWEST_GROUND - origin.y) / direction.y));
  }
  return terrainDistance(ray, from, to, CAMERA_STEPS, groundUnder);
}
