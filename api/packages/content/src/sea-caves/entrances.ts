import { deepFreeze } from "../table";
import type { Point } from "../world-geography/units";
import { SEA_CAVE_PLACES } from "./places.generated";
import { SEA_CAVE_SITES, type SeaCaveSite } from "./sites";

/** World units around a cave's mouth: from there one enters on foot, and nothing may be built in the way. */
export const SEA_CAVE_APPROACH_RADIUS = 160;

/** The mouth of a labyrinth, in world units. */
export type SeaCaveEntrance = SeaCaveSite;

export const SEA_CAVE_ENTRANCES: readonly SeaCaveEntrance[] = deepFreeze(
  SEA_CAVE_SITES.map((site, index) => {
    const [x, y] = SEA_CAVE_PLACES[index];
    return { ...site, x, y };
  }),
);

/** The rock around a mouth, which opens to the south, in world units. */
const ROCK = { halfWidth: 72, north: 72, south: 16 };

/** Whether somebody there would stand in the rock of a cave. */
export function isInCaveRock({ x, y }: Point): boolean {
  return SEA_CAVE_ENTRANCES.some(
    (mouth) => Math.abs(x - mouth.x) < ROCK.halfWidth && y > mouth.y - ROCK.north && y < mouth.y + ROCK.south,
  );
}

/** By plain distance; the first of equals. Nothing for a point that is nowhere. */
export function nearestSeaCave({ x, y }: Point): SeaCaveEntrance | null {
  if (!Number.isFinite(x) || !Number.isFinite(y)) return null;
  const distance = (cave: Point) => Math.hypot(cave.x - x, cave.y - y);
  return SEA_CAVE_ENTRANCES.reduce((a, b) => (distance(b) < distance(a) ? b : a));
}
