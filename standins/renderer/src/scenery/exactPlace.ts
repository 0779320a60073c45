import { type Point, UNITS_PER_METRE } from "@brindova/content/world-geography/units";

/**
 * Things stand on whole world units, and the page rounds to centimetres: somebody who walks into them here would be
 * pushed to a slightly other place than on the server. `origin` is the window's, in world units.
 */
export function exactPlace(
  { x, z }: Readonly<{ x: number; z: number }>,
  origin: Readonly<Point>,
): { x: number; z: number } {
  const exact = (metres: number, from: number) =>
    (Math.round(from + metres * UNITS_PER_METRE) - from) / UNITS_PER_METRE;
  return { x: exact(x, origin.x), z: exact(z, origin.y) };
}
