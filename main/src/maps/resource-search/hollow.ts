import { NIBBLER_HOLLOW } from "@brindova/content/tunnel-maze/nibbler-hollow";
import { type Point, pointDistance, worldOffset } from "@brindova/content/world-geography/units";

/** Newcomers who look for wood must not meet the creature of the Hollow, which is stronger than they are. */

export const isInHollow = (place: Readonly<Point>): boolean =>
  pointDistance(place, NIBBLER_HOLLOW.center) < NIBBLER_HOLLOW.radius;

/** Whether the straight way goes in there, or through it. Whoever stands there is led out. */
export function leadsIntoHollow(from: Readonly<Point>, to: Readonly<Point>): boolean {
  if (isInHollow(from)) return isInHollow(to);
  const way = worldOffset(from, to);
  const den = worldOffset(from, NIBBLER_HOLLOW.center);
  const along = (way.x * den.x + way.y * den.y) / (way.x ** 2 + way.y ** 2 || 1);
  const nearest = Math.min(1, Math.max(0, along));
  return Math.hypot(den.x - way.x * nearest, den.y - way.y * nearest) < NIBBLER_HOLLOW.radius;
}
