import { SHORE_ENTRY_POINTS } from "../shore-entries";
import { DRIFTLINE_ANCHOR } from "../world-geography/units";

/** World units around an arrival point that rivers, lava and mountains stay out of: 20 m. */
const PROTECTED_RADIUS = 320;
const CELL_SIZE = 16_384;

interface Point {
  x: number;
  y: number;
}

/** The arrival points in and around each cell, so that a point asks its own cell alone. */
const SPAWN_PROTECTION_CELLS = new Map<number, Point[]>();
for (const point of [DRIFTLINE_ANCHOR, ...SHORE_ENTRY_POINTS]) {
  for (const dy of [-1, 0, 1]) {
    for (const dx of [-1, 0, 1]) {
      const key = cellKey(point.x + dx * CELL_SIZE, point.y + dy * CELL_SIZE);
      SPAWN_PROTECTION_CELLS.set(key, [...(SPAWN_PROTECTION_CELLS.get(key) ?? []), point]);
    }
  }
}

function cellKey(x: number, y: number): number {
  return Math.floor(x / CELL_SIZE) * 65_536 + Math.floor(y / CELL_SIZE);
}

/** Whether an arrival point is so near that players must find harmless ground here. */
export function isSpawnProtected(x: number, y: number): boolean {
  const points = SPAWN_PROTECTION_CELLS.get(cellKey(x, y));
  if (!points) return false;
  for (const point of points) {
    const dx = x - point.x;
    const dy = y - point.y;
    if (dx * dx + dy * dy <= PROTECTED_RADIUS * PROTECTED_RADIUS) return true;
  }
  return false;
}
