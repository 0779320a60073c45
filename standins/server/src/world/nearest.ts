import type { Point } from "@brindova/content/world-geography/units";

/** How far players are told of what lies in the world, in world units. */
export const SIGHT = 3000;

/**
 * What is within sight, and of too many the nearest. All keep their order, so that nothing changes its place in the list
 * while somebody walks by.
 */
export function nearest<Item>(
  items: readonly Item[],
  from: Readonly<Point>,
  placeOf: (item: Item) => Readonly<Point>,
  most: number,
  sight = SIGHT,
): Item[] {
  const near: Item[] = [];
  const distances: number[] = [];
  for (const item of items) {
    const place = placeOf(item);
    const distance = (place.x - from.x) ** 2 + (place.y - from.y) ** 2;
    if (distance > sight * sight) continue;
    near.push(item);
    distances.push(distance);
  }
  if (near.length <= most) return near;
  const farthest = Float64Array.from(distances).sort()[most - 1];
  return near.filter((_, index) => distances[index] <= farthest).slice(0, most);
}
