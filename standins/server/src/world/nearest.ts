import type { Point } from "@brindova/content/world-geography/units";
import { planeDistance } from "@brindova/rules/game/tiles";

/** How far players are told of what lies in the world, in world units. */
export const SIGHT = 3000;

/** The nearest first, and only what is within sight. */
export function nearest<Item>(
  items: readonly Item[],
  from: Point,
  placeOf: (item: Item) => Point,
  most: number,
): Item[] {
  return items
    .map((item) => ({ item, distance: planeDistance(placeOf(item), from) }))
    .filter(({ distance }) => distance <= SIGHT)
    .sort((a, b) => a.distance - b.distance)
    .slice(0, most)
    .map(({ item }) => item);
}
