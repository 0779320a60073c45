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
const offParallel = (along: number) => (Math.abs(along) < PARALLEL ? PARALLEL : along);

/** Where the ray enters the box, or nothing. From inside that is its very start. Each look asks for thousands of boxes. */
export function rayBoxDistance(
  { origin, direction }: PickRay,
  bounds: Bounds,
  maxDistance: number,
): number | null {
  const alongX = offParallel(direction.x);
  const alongY = offParallel(direction.y);
  const alongZ = offParallel(direction.z);
  const west = (bounds[0] - origin.x) / alongX;
  const east = (bounds[3] - origin.x) / alongX;
  const foot = (bounds[1] - origin.y) / alongY;
  const top = (bounds[4] - origin.y) / alongY;
  const north = (bounds[2] - origin.z) / alongZ;
  const south = (bounds[5] - origin.z) / alongZ;
  const near = Math.max(EYE_RAY_START, Math.min(west, east), Math.min(foot, top), Math.min(north, south));
  const far = Math.min(maxDistance, Math.max(west, east), Math.max(foot, top), Math.max(north, south));
  return near <= far ? near : null;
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
