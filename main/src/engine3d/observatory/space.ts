import { type Point, UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import type { FlatSpot } from "../frameTypes";

/** The middle of the observatory's own space, in its units, and the height of its floor in metres. */
export const OBSERVATORY_ORIGIN = { x: 1024, y: 1024, height: 150 } as const;

export function toObservatoryLocal(x: number, y: number): FlatSpot {
  return { x: (x - OBSERVATORY_ORIGIN.x) / UNITS_PER_METRE, z: (y - OBSERVATORY_ORIGIN.y) / UNITS_PER_METRE };
}

export function fromObservatoryLocal(x: number, z: number): Point {
  return { x: x * UNITS_PER_METRE + OBSERVATORY_ORIGIN.x, y: z * UNITS_PER_METRE + OBSERVATORY_ORIGIN.y };
}
