import { DRIFTLINE_COVE } from "../open-land";
import { cos, sin } from "../steady-math";
import { deepFreeze } from "../table";
import { signedCoastDistance } from "../world-geography/coast";
import type { Point } from "../world-geography/units";
import { isWalkableAt } from "../world-terrain/sampler";

/** The friendly dragon behind the starting cove. Lengths in world units. */
export const STARTER_DRAGON = deepFreeze({
  id: "tideglow-driftline",
  name: "Tideglow",
  /** How close somebody must come to greet or feed it. */
  reachRadius: 180,
  roamRadius: 1800,
  minInlandCoastDist: 320,
  roamSpeedWuPerSec: 54,
  /** What it takes to befriend it. */
  offeringCost: { Vurozore: 2, Vudadorov: 1 },
  rewardXp: 45,
});

/** Whether the dragon may rest here: dry, walkable and well inland. */
export function isStarterDragonGround({ x, y }: Point): boolean {
  return signedCoastDistance(x, y) >= STARTER_DRAGON.minInlandCoastDist && isWalkableAt(x, y);
}

/** The points on a circle around a centre, from east by south, in whole units. */
export function* pointsOnCircle(centre: Point, radius: number, count: number): Generator<Point> {
  for (let index = 0; index < count; index++) {
    const angle = (index / count) * Math.PI * 2;
    yield {
      x: Math.round(centre.x + cos(angle) * radius),
      y: Math.round(centre.y + sin(angle) * radius),
    };
  }
}

let home: Readonly<Point> | undefined;

export function starterDragonHome(): Readonly<Point> {
  home ??= Object.freeze(findHome({ x: DRIFTLINE_COVE.x - 1600, y: DRIFTLINE_COVE.y + 1600 }));
  return home;
}

function findHome(centre: Point): Point {
  if (isStarterDragonGround(centre)) return centre;
  for (let radius = 32; radius <= 480; radius += 32) {
    for (const point of pointsOnCircle(centre, radius, 12)) if (isStarterDragonGround(point)) return point;
  }
  return centre;
}
