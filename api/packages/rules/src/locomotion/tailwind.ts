import { tailwindForTier } from "@brindova/content/buildings/benefits";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import type { WorldStructure } from "../game/structures";
import { planeDistance } from "../game/tiles";

interface Pennant extends Point {
  speed: number;
  reach: number;
}

/** By list: a list of structures never changes, and is asked about with every step. */
const pennants = new WeakMap<readonly WorldStructure[], readonly Pennant[]>();

function pennantsIn(structures: readonly WorldStructure[]): readonly Pennant[] {
  const known = pennants.get(structures);
  if (known) return known;
  const found = structures
    .filter(({ templateId, complete }) => templateId === "PENNANT" && complete !== false)
    .map(({ x, y, tier }) => {
      const { speed, reach } = tailwindForTier(tier);
      return { x: (x + 0.5) * TILE_SIZE, y: (y + 0.5) * TILE_SIZE, speed, reach: reach * TILE_SIZE };
    });
  pennants.set(structures, found);
  return found;
}

/** How much faster one goes here, with the best of the pennants around. */
export function tailwindAt(point: Readonly<Point>, structures?: readonly WorldStructure[]): number {
  if (!structures) return 1;
  let speed = 1;
  for (const pennant of pennantsIn(structures)) {
    if (pennant.speed > speed && planeDistance(pennant, point) <= pennant.reach) speed = pennant.speed;
  }
  return speed;
}
