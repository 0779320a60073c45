import { type ResourceNode, resourceNodesAround, SALVAGE_CELL_SIZE } from "@brindova/content/resource-nodes";
import type { Point } from "@brindova/content/world-geography/units";

const CELLS_ACROSS = 65_536;
const WIDEST = 8;
const MOST_PLACES = 512;
const places = new Map<number, readonly ResourceNode[]>();

/**
 * What the land holds around a point. Its own memory takes no more cells after an hour of walking, and whoever stands in
 * new land would have theirs worked out ten times a second: here the places that were asked for last are kept.
 */
export function landAround({ x, y }: Readonly<Point>, chunks: number): readonly ResourceNode[] {
  const [column, row] = [x, y].map((at) => Math.floor(at / SALVAGE_CELL_SIZE));
  const key = (row * CELLS_ACROSS + column) * WIDEST + chunks;
  const nodes = places.get(key) ?? resourceNodesAround(x, y, chunks);
  places.delete(key);
  places.set(key, nodes);
  if (places.size > MOST_PLACES) places.delete(places.keys().next().value!);
  return nodes;
}
