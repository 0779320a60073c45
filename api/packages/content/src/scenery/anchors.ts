import { SHORE_ENTRY_POINTS } from "../shore-entries";
import { DRIFTLINE_ANCHOR, type Point } from "../world-geography/units";

const CELL_SIZE = 4096;
const KEYS_PER_ROW = 65_536;

/** The arrival points in and around each cell: a point asks its own cell alone. */
const anchorsByCell = new Map<number, Point[]>();
for (const anchor of [DRIFTLINE_ANCHOR, ...SHORE_ENTRY_POINTS]) {
  for (let dy = -1; dy <= 1; dy++) {
    for (let dx = -1; dx <= 1; dx++) {
      const key = cellKey(anchor.x + dx * CELL_SIZE, anchor.y + dy * CELL_SIZE);
      const anchors = anchorsByCell.get(key);
      if (anchors) anchors.push(anchor);
      else anchorsByCell.set(key, [anchor]);
    }
  }
}

function cellKey(x: number, y: number): number {
  return Math.floor(y / CELL_SIZE) * KEYS_PER_ROW + Math.floor(x / CELL_SIZE);
}

/** Whether an arrival point lies closer than the radius. Nothing may grow where people arrive. */
export function isNearSceneryAnchor(x: number, y: number, radius: number): boolean {
  const anchors = anchorsByCell.get(cellKey(x, y));
  return anchors?.some((anchor) => (x - anchor.x) ** 2 + (y - anchor.y) ** 2 < radius * radius) ?? false;
}
