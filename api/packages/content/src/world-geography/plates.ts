import { table } from "../table";
import type { RegionId } from "./regions";

/** In atlas units: 1000 across the world, 750 down. */
export type PlateBox = readonly [left: number, top: number, right: number, bottom: number];

/** What the painted plate of each region covers. */
export const REGION_PLATE_BOXES = table<Record<RegionId, PlateBox>>({
  "coastal-meadow": [39.35, 372.2, 423.35, 660.2],
  "reed-marsh": [0, 146.8, 416, 458.8],
  "wind-cliffs": [183.3, 28.8, 583.3, 328.8],
  "dark-basalt": [562, 52.3, 998, 379.3],
  "luminous-reef": [630.6, 324.5, 982.6, 588.5],
  "pale-shoals": [351, 445, 727, 727],
});
