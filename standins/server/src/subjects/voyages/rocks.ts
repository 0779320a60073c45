import { ANCHORAGES, ISLE_BEHIND, ISLE_RADIUS } from "@brindova/content/expeditions/passage";
import type { Point } from "@brindova/content/world-geography/units";

const ISLES: readonly Point[] = Object.values(ANCHORAGES).map(({ x, y }) => ({ x, y: y - ISLE_BEHIND }));

/** How far one gets straight towards a point before there is rock. Whoever is among the rocks already can leave them. */
export function clearCourse(from: Readonly<Point>, to: Readonly<Point>): Point {
  const [east, south] = [to.x - from.x, to.y - from.y];
  const length = Math.hypot(east, south);
  let free = length;
  for (const isle of ISLES) {
    const [toEast, toSouth] = [isle.x - from.x, isle.y - from.y];
    const along = (toEast * east + toSouth * south) / Math.max(length, 1);
    const inside = ISLE_RADIUS ** 2 - (toEast ** 2 + toSouth ** 2 - along ** 2);
    if (along > 0 && inside > 0) free = Math.min(free, Math.max(0, along - Math.sqrt(inside)));
  }
  if (free === length) return { x: to.x, y: to.y };
  return { x: from.x + (east * free) / length, y: from.y + (south * free) / length };
}
