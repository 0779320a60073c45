import { isInCaveRock } from "@brindova/content/sea-caves/entrances";
import type { Point } from "@brindova/content/world-geography/units";
import { walkableNear } from "./collision";

/** Nearer than this people stand inside each other, in world units and in those of a house. */
export const ELBOW_ROOM = 28;
/** How far from a point one arrives, nearest first, in world units. */
const BESIDE = [44, 72, 110];
const ANGLES = 8;

/** The nearest free ground around a point, or that point where there is none. Others may have taken a place. */
export function freeGroundBeside(
  structures: Parameters<typeof walkableNear>[0],
  { x, y }: Point,
  isTaken: (place: Point) => boolean = () => false,
): Point {
  const isWalkable = walkableNear(structures, { x, y });
  for (const distance of BESIDE) {
    for (let turn = 0; turn < ANGLES; turn++) {
      // To the south first: there are most doors, and the mouths of caves.
      const angle = Math.PI / 2 + (turn / ANGLES) * 2 * Math.PI;
      const place = { x: x + distance * Math.cos(angle), y: y + distance * Math.sin(angle) };
      if (isWalkable(place) && !isInCaveRock(place) && !isTaken(place)) return place;
    }
  }
  return { x, y };
}
