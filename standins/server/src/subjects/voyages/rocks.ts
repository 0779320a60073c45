import { ANCHORAGES, ISLE_BEHIND, ISLE_RADIUS } from "@brindova/content/expeditions/passage";
import type { Point } from "@brindova/content/world-geography/units";
import { planeDistance } from "@brindova/rules/game/tiles";

/** The land of each isle, and where one lies before it. */
const ISLES = Object.values(ANCHORAGES).map(({ x, y }) => ({
  middle: { x, y: y - ISLE_BEHIND },
  anchorage: { x, y },
}));

const CORNERS = 16;
/** Far enough out that a boat from corner to corner keeps clear of the rocks. */
const CORNER_RADIUS = (ISLE_RADIUS * 1.01) / Math.cos(Math.PI / CORNERS);

const ROUND_ISLES: readonly Point[] = ISLES.flatMap(({ middle }) =>
  Array.from({ length: CORNERS }, (_, corner) => {
    const angle = (corner * 2 * Math.PI) / CORNERS;
    return {
      x: middle.x + CORNER_RADIUS * Math.cos(angle),
      y: middle.y + CORNER_RADIUS * Math.sin(angle),
    };
  }),
);

/** Whoever points at the land of an isle wants to its anchorage. */
export function offTheRocks(wish: Readonly<Point>): Point {
  const isle = ISLES.find(({ middle }) => planeDistance(middle, wish) < ISLE_RADIUS);
  return isle ? isle.anchorage : { x: wish.x, y: wish.y };
}

/** Where a boat turns on the shortest way round the isles. */
export function turnsBefore(to: Readonly<Point>, from: Readonly<Point>): Point[] {
  if (isClear(from, to)) return [];
  const ahead = new Set([...ROUND_ISLES, to]);
  const ways = [{ at: from, length: 0, turns: [] as Point[] }];
  for (let way = ways.pop(); way; way = ways.pop()) {
    const { at, length, turns } = way;
    if (at === to) return turns.slice(0, -1);
    // Another way has led here before, and was shorter.
    if (at !== from && !ahead.delete(at)) continue;
    for (const next of ahead) {
      if (!isClear(at, next)) continue;
      ways.push({ at: next, length: length + planeDistance(at, next), turns: [...turns, next] });
    }
    ways.sort((one, other) => other.length - one.length);
  }
  return [];
}

/** Whether a boat can sail straight. Whoever is among the rocks already can leave them. */
function isClear(from: Readonly<Point>, to: Readonly<Point>): boolean {
  const [east, south] = [to.x - from.x, to.y - from.y];
  const length = Math.hypot(east, south);
  return ISLES.every(({ middle }) => {
    const [toEast, toSouth] = [middle.x - from.x, middle.y - from.y];
    const along = (toEast * east + toSouth * south) / Math.max(length, 1);
    const inside = ISLE_RADIUS ** 2 - (toEast ** 2 + toSouth ** 2 - along ** 2);
    return along <= 0 || inside <= 0 || along - Math.sqrt(inside) >= length;
  });
}
