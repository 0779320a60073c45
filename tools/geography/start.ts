import { DRIFTLINE_ANCHOR, WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import type { CoastPoint } from "./outlines";

/** World units in one atlas unit. */
export const ATLAS_UNIT = WORLD_DIMENSIONS.width / 1000;

/** The redrawn start reaches this far from its anchor, in world units. */
const START_REACH = 60_000;

/**
 * The coast where everybody begins, in world units from the anchor: a cove whose beach lies 850 units to the north, a
 * western headland, an inlet for the tidal estuary, and the north-eastern point.
 */
// biome-ignore format: a stretch of coast a line
const START_COAST: readonly (readonly [dx: number, dy: number])[] = [
  [-40000, -36000], [-30000, -24000], [-21000, -14000], [-14000, -8500], [-9500, -7000], [-6500, -5600], [-4900, -3900],
  [-4300, -2200], [-3750, -700], [-3300, -100], [-2750, 130], [-2400, 130], [-2150, -200], [-1800, -750],
  [-700, -950], [600, -900], [2200, -1300], [3600, -3400], [4900, -6820],
  [6000, -11000], [8210, -13300], [11000, -13500], [13500, -9000], [13800, -2000], [13000, 4000], [12500, 10000],
  [14000, 18000], [15000, 28000], [13000, 45000], [9000, 62000],
];

/** The point with which the ring of the starting landmass begins. */
export const FIRST_START_POINT = START_COAST.findIndex(([dx, dy]) => dx === 4900 && dy === -6820);

export function startCoast(): CoastPoint[] {
  return START_COAST.map(([dx, dy]) => ({
    x: (DRIFTLINE_ANCHOR.x + dx) / ATLAS_UNIT,
    y: (DRIFTLINE_ANCHOR.y + dy) / ATLAS_UNIT,
  }));
}

export function isNearStart({ x, y }: CoastPoint): boolean {
  return Math.hypot(x * ATLAS_UNIT - DRIFTLINE_ANCHOR.x, y * ATLAS_UNIT - DRIFTLINE_ANCHOR.y) < START_REACH;
}
