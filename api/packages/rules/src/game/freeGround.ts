import { BODY_RADIUS_M } from "@brindova/content/scenery/solids";
import { isInCaveRock } from "@brindova/content/sea-caves/entrances";
import { type Point, UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import { isClearOfScenery } from "../locomotion/scenery-guards";
import { structurePenetration, walkableNear } from "./collision";

/** Nearer than this people stand inside each other, in world units and in those of a house. */
export const ELBOW_ROOM = 28;
/** How far from a point one arrives, nearest first, in world units. */
const BESIDE = [44, 72, 110];
const ANGLES = 8;

type Structures = Parameters<typeof walkableNear>[0];

/** How deep somebody stands in a thing that they lean on, in metres and in world units. */
const LEANING_M = 0.1;
const LEANING = LEANING_M * UNITS_PER_METRE;

/** What was built where somebody stands. */
export function buildingOver<Building extends Structures[number]>(
  structures: readonly Building[],
  place: Readonly<Point>,
): Building | undefined {
  return structures.find((building) => structurePenetration(place, [building]).maxPen > LEANING);
}

/** Whether somebody there would stand in a building, a tree or a rock. */
export function isInSolid(structures: Structures, place: Point): boolean {
  return (
    isInCaveRock(place) ||
    structurePenetration(place, structures).maxPen > LEANING ||
    !isClearOfScenery(structures, place, BODY_RADIUS_M - LEANING_M)
  );
}

/** To the south first: there are most doors, and the mouths of caves. */
const SOUTH = Math.PI / 2;

/**
 * The nearest free ground around a point, or that point where there is none. Others may have taken a place. `first` is the
 * direction that is tried before the others.
 */
export function freeGroundBeside(
  structures: Structures,
  { x, y }: Point,
  isTaken: (place: Point) => boolean = () => false,
  first = SOUTH,
): Point {
  const isWalkable = walkableNear(structures, { x, y });
  for (const distance of BESIDE) {
    for (let turn = 0; turn < ANGLES; turn++) {
      const angle = first + (turn / ANGLES) * 2 * Math.PI;
      const place = { x: x + distance * Math.cos(angle), y: y + distance * Math.sin(angle) };
      if (isWalkable(place) && !isInSolid(structures, place) && !isTaken(place)) return place;
    }
  }
  return { x, y };
}
