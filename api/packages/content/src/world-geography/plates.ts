/*
 * Holds the rectangle of the map that each region's plate covers, first in atlas units and then
 * converted to world units for the same regions.
 */
import { table, tableOf } from "../table";
import type { RegionId } from "./regions";
import { WORLD_DIMENSIONS } from "./units";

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

/**
 * `Object.keys` gives plain strings, hence the cast; the order is that of the table above.
 */
export const PLATE_REGIONS = Object.freeze(Object.keys(REGION_PLATE_BOXES)) as readonly RegionId[];

interface Bounds {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/** The same in world units. */
export const REGION_PLATE_BOUNDS: Readonly<Record<RegionId, Bounds>> = tableOf(PLATE_REGIONS, (region) => {
  // The meadow's left edge of 39.35 becomes 0.03935 of the world's width. Boxes overlap, so a
  // point inside one need not belong to that region.
  const [left, top, right, bottom] = REGION_PLATE_BOXES[region];
  const across = (x: number) => (x / 1000) * WORLD_DIMENSIONS.width;
  const down = (y: number) => (y / 750) * WORLD_DIMENSIONS.height;
  return { left: across(left), top: down(top), right: across(right), bottom: down(bottom) };
});
