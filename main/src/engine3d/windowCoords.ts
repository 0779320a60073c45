import { fnv1a32 } from "@brindova/content/hash";
import {
  type Point,
  UNITS_PER_METRE,
  WORLD_DIMENSIONS,
  wrapDelta,
  wrapWorldPoint,
} from "@brindova/content/world-geography/units";
import type { FlatSpot, Spot } from "./frameTypes";

/** Between the world's units and the renderer's metres, which count from the origin of the ground window. */

export { facingToYaw } from "./heading";
export { fnv1a32 as fnv1a, wrapDelta };

/** In world units. */
export interface WindowOrigin {
  wx: number;
  wy: number;
}

export function toLocalMetres(wx: number, wy: number, origin: WindowOrigin): [x: number, z: number] {
  return [
    wrapDelta(wx, origin.wx, WORLD_DIMENSIONS.width) / UNITS_PER_METRE,
    wrapDelta(wy, origin.wy, WORLD_DIMENSIONS.height) / UNITS_PER_METRE,
  ];
}

export function toWorldUnits(x: number, z: number, origin: WindowOrigin): [wx: number, wy: number] {
  const point = wrapWorldPoint(origin.wx + x * UNITS_PER_METRE, origin.wy + z * UNITS_PER_METRE);
  return [point.x, point.y];
}

/** Half up, as every number for the renderer is rounded. */
export function roundCm(metres: number): number {
  return Math.round(metres * 100) / 100;
}

export function toLocalXZ({ x, y }: Point, origin: WindowOrigin): FlatSpot {
  const [east, south] = toLocalMetres(x, y, origin);
  return { x: roundCm(east), z: roundCm(south) };
}

/** From the camera, in metres; the direction has length 1. */
export interface PickRay {
  origin: Spot;
  direction: Spot;
}

/** minX, minY, minZ, maxX, maxY, maxZ. */
export type Bounds = readonly [number, number, number, number, number, number];

/** In metres: nothing nearer to the eye is hit. */
export const EYE_RAY_START = 0.08;

const PARALLEL = 1e-8;

/** Where the ray enters the box, or nothing. From inside that is its very start. */
export function rayBoxDistance(
  { origin, direction }: PickRay,
  bounds: Bounds,
  maxDistance: number,
): number | null {
  let near = EYE_RAY_START;
  let far = maxDistance;
  const [minX, minY, minZ, maxX, maxY, maxZ] = bounds;
  const crosses = (from: number, along: number, min: number, max: number): boolean => {
    if (Math.abs(along) < PARALLEL) return from >= min && from <= max;
    const first = (min - from) / along;
    const second = (max - from) / along;
    near = Math.max(near, Math.min(first, second));
    far = Math.min(far, Math.max(first, second));
    return near <= far;
  };
  const hits =
    crosses(origin.x, direction.x, minX, maxX) &&
    crosses(origin.y, direction.y, minY, maxY) &&
    crosses(origin.z, direction.z, minZ, maxZ);
  return hits && near <= far ? near : null;
}

/** The nearest item whose flat square top the ray meets from above. */
export function pickTopPlaneTarget<Item>(
  { origin, direction }: PickRay,
  items: readonly Item[],
  pointOf: (item: Item) => Spot,
  halfWidth: number,
  maxDistance: number,
): Item | undefined {
  if (direction.y >= -1e-6) return undefined;
  let best = maxDistance;
  let found: Item | undefined;
  for (const item of items) {
    const point = pointOf(item);
    const distance = (point.y - origin.y) / direction.y;
    if (distance < EYE_RAY_START || distance >= best) continue;
    const aside = Math.abs(origin.x + direction.x * distance - point.x);
    const along = Math.abs(origin.z + direction.z * distance - point.z);
    if (aside > halfWidth || along > halfWidth) continue;
    best = distance;
    found = item;
  }
  return found;
}
