import { findShoreLanding } from "@brindova/content/shorelines";
import { signedCoastDistance } from "@brindova/content/world-geography/coast";
import { nearestTo, type Point, pointDistance } from "@brindova/content/world-geography/units";

/** In world units from the waterline. From further inland nobody sees a boat at the shore. */
const BEACH = 76;
const RINGS = [1024, 2048, 3072, 4096, 6144, 8192];
const DIRECTIONS = 12;
const STRIDE = 64;

/** Where one boards near a house: above a steep shore, the nearest beach to which dry land leads. */
export function findBeach(door: Point): Point {
  const nearest = findShoreLanding(door);
  if (isBeach(nearest)) return nearest;
  for (const radius of RINGS) {
    const beaches = Array.from({ length: DIRECTIONS }, (_, index) => {
      const angle = (index * 2 * Math.PI) / DIRECTIONS;
      return findShoreLanding({ x: door.x + Math.cos(angle) * radius, y: door.y + Math.sin(angle) * radius });
    }).filter((place) => isBeach(place) && isLandBetween(door, place));
    const found = nearestTo(door, beaches);
    if (found) return found;
  }
  return nearest;
}

function isBeach({ x, y }: Point): boolean {
  return signedCoastDistance(x, y) <= BEACH;
}

function isLandBetween(from: Point, to: Point): boolean {
  const steps = Math.ceil(pointDistance(from, to) / STRIDE);
  return Array.from({ length: steps }, (_, step) => step / steps).every(
    (share) => signedCoastDistance(from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share) > 0,
  );
}
