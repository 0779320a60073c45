import { dragonTerritoryAnchor, isWaterAt } from "@brindova/content/dragon-roaming";
import type { WorldNpcDefinition } from "@brindova/content/dragons/roster";
import { pointsOnCircle } from "@brindova/content/dragons/starter-dragon";
import type { Point } from "@brindova/content/world-geography/units";
import { isWalkableAt } from "@brindova/content/world-terrain/sampler";

const STEP = 40;
const FARTHEST_BANK = 800;

const places = new Map<string, Readonly<Point>>();

/** Where a dragon rests: in the middle of its territory. One that lives in the water basks on the bank, where guests can stand. */
export function restingPlaceOf(dragon: WorldNpcDefinition): Readonly<Point> {
  const known = places.get(dragon.id);
  if (known) return known;
  const place = bankBeside(dragonTerritoryAnchor(dragon));
  places.set(dragon.id, place);
  return place;
}

function bankBeside(middle: Readonly<Point>): Readonly<Point> {
  for (let radius = 0; radius <= FARTHEST_BANK; radius += STEP) {
    for (const point of pointsOnCircle(middle, radius, radius > 0 ? 16 : 1)) {
      if (isDryLand(point)) return point;
    }
  }
  return middle;
}

/** Water keeps no marks and carries no guests. */
export function isDryLand({ x, y }: Readonly<Point>): boolean {
  return isWalkableAt(x, y) && !isWaterAt(x, y);
}
