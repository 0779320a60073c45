import { deepFreeze } from "../table";
import { aroundTrunk, ROOT } from "./great-trees";
import type { SolidCircle, SolidThing, Spot } from "./solids";

const RAIL = { away: 11.4, radius: 0.9, apart: 1.6 };

/**
 * The roots that keep those on the ground from walking in under the ramp, and a low wall between the foot of the ramp and
 * the trunk. The trunk itself is none: whoever arrives on the deck, which lies on top, would be pushed off before the
 * page is told that they are up there.
 */
const WALLS: readonly SolidCircle[] = deepFreeze([
  ...range(-24, 24, 6).map((bearing) => ({ ...aroundTrunk(bearing, 5.25), r: 0.2 })),
  ...range(18, 342, 8).map((bearing) => ({ ...aroundTrunk(bearing, RAIL.away), r: RAIL.radius })),
  ...range(6.5, 10.5, 1.4).map((away) => ({ ...aroundTrunk(335.5, away), r: RAIL.radius })),
  ...range(12.4, ROOT.begins + ROOT.length - 1, RAIL.apart).flatMap((z) =>
    [-1, 1].map((side) => ({ x: side * (ROOT.halfWidth + 1.3), z, r: RAIL.radius })),
  ),
]);

function range(from: number, to: number, step: number): number[] {
  return Array.from({ length: Math.floor((to - from) / step) + 1 }, (_, index) => from + index * step);
}

export function greatTreeWalls({ x, z }: Spot): SolidThing {
  // Nobody may build here, so nothing of it ever has to go.
  return {
    x,
    z,
    roomM: Number.NEGATIVE_INFINITY,
    circles: WALLS.map((wall) => ({ x: x + wall.x, z: z + wall.z, r: wall.r })),
  };
}
