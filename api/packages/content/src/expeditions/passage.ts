import { table } from "../table";
import type { Point } from "../world-geography/units";

/** The waters that the expedition cutter crosses, in world units from where it sets out. */

export interface Anchorage extends Point {
  name: string;
}

/** Where one lies before each expedition. */
export const ANCHORAGES = table({
  OBSERVATORY: { name: "Wakeglass Observatory", x: 0, y: -1800 },
  LANTERN_SHOAL: { name: "Lantern Shoal", x: 850, y: -1350 },
  HANGING_GARDEN: { name: "Hanging Garden", x: -850, y: -1350 },
} satisfies Record<string, Anchorage>);

export type Expedition = keyof typeof ANCHORAGES;

/** The land of each lies north of its anchorage: from there to its middle, and as far around that as no boat comes. */
export const ISLE_BEHIND = 544;
export const ISLE_RADIUS = 416;

/** In metres: the buoy floats east of where the boat comes to lie. */
export const BUOY_ASIDE_M = 4.5;

/** In metres: the names of isles farther off are written as large as if they hung here. */
export const ISLE_NAME_NEAR_M = 40;

/** From here a crew can go ashore there. */
export const ANCHORAGE_REACH = 320;
/** No course leads farther out, on either axis: all isles stay in sight. */
export const PASSAGE_BOUND = 3200;
/** World units a second. */
export const CUTTER_SPEED = 360;

interface Place {
  x: number;
  z: number;
}

/** Where a place on the boat is, once its bow has turned from north to west by so many radians around its `middle`. */
export function onTurnedBoat<Some extends Place>(place: Some, middle: Place, turn: number): Some {
  const [east, south] = [place.x - middle.x, place.z - middle.z];
  return {
    ...place,
    x: middle.x + east * Math.cos(turn) + south * Math.sin(turn),
    z: middle.z + south * Math.cos(turn) - east * Math.sin(turn),
  };
}

/** The words over the way home hang over the wake, so far behind the stern and over the sea: they hide no boat. */
export const HOME_WORDS = { asternM: 5, upM: 0.6 };
