import { table } from "../table";
import type { Point } from "../world-geography/units";

/** The waters that the expedition cutter crosses, in world units from where it sets out. */

/** Where each expedition begins, and the lantern buoy before it. */
export const ANCHORAGES = table<Record<Expedition, Anchorage>>({
  OBSERVATORY: { name: "Wakeglass Observatory", x: 0, y: -3600 },
});

export type Expedition = "OBSERVATORY";

export interface Anchorage extends Point {
  name: string;
}

/** From here a crew can go ashore there. */
export const ANCHORAGE_REACH = 320;
/** No course leads farther out, on either axis. */
export const PASSAGE_BOUND = 6400;
/** World units a second. */
export const CUTTER_SPEED = 360;
