import { coastUndulation } from "@brindova/content/world-geography/undulation";
import { type CoastPoint, redraw } from "./outlines";
import { ATLAS_UNIT } from "./start";

/** Entries whose places are settled: their landmass and their point in world units. The start's own is drawn with it. */
// biome-ignore format: an entry a line
export const SETTLED_ENTRIES = [
  { landmass: 17, x: 462_672,  y: 3_752_784 },
  { landmass: 2, x: 431_664,   y: 1_327_632 },
  { landmass: 3, x: 1_636_080, y: 640_560 },
  { landmass: 0, x: 4_162_416, y: 666_672 },
  { landmass: 4, x: 4_888_656, y: 2_427_600 },
  { landmass: 16, x: 2_833_968, y: 3_424_752 },
  { landmass: 14, x: 4_150_992, y: 3_542_256 },
];

/** How far from its coast an entry lies, in world units. */
const SHORE_DISTANCE = 200;

/** Draws a straight piece of coast in front of an entry, so that it lies on the shore and not behind or in it. */
export function drawEntryCoast(
  outline: readonly CoastPoint[],
  entry: { x: number; y: number },
): CoastPoint[] {
  const at = { x: entry.x / ATLAS_UNIT, y: entry.y / ATLAS_UNIT };
  const distance = (point: CoastPoint) => Math.hypot(point.x - at.x, point.y - at.y);
  const nearest = outline.reduce(
    (best, point, index) => (distance(point) < distance(outline[best]) ? index : best),
    0,
  );
  const reach = distance(outline[nearest]) * 1.25 + 2.2;
  const turned = [...outline.slice(nearest), ...outline.slice(0, nearest)];
  const after = turned.find((point) => distance(point) > reach) ?? turned[0];
  const before = turned.findLast((point) => distance(point) > reach) ?? turned[0];
  const length = Math.hypot(after.x - before.x, after.y - before.y) || 1;
  const along = { x: (after.x - before.x) / length, y: (after.y - before.y) / length };
  // Clockwise with y downwards, the sea is on the left hand.
  const sea = { x: along.y, y: -along.x };
  const offset = (SHORE_DISTANCE - coastUndulation(entry.x, entry.y)) / ATLAS_UNIT;
  const half = Math.min(1.6, reach * 0.7);
  const piece = [-1, -0.35, 0.35, 1].map((share) => ({
    x: at.x + sea.x * offset + along.x * half * share,
    y: at.y + sea.y * offset + along.y * half * share,
  }));
  return redraw(outline, (point) => distance(point) <= reach, piece);
}
