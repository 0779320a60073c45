/*
 * Turns a landform into a box in world units, from its centre or points and its reach in metres.
 * The chunk index and the grid bake skip a landform outside its box, so a reach that is too small
 * would cut its edge off.
 */
import { UNITS_PER_METRE } from "../world-geography/units";
import type { WorldBox } from "./chunks";
import type { Landform } from "./landform-kinds";

/** The part of the world that a landform can touch. */
export function landformBounds(landform: Landform): WorldBox {
  switch (landform.kind) {
    case "terrace":
      // The blend radius counts from the centre and already includes the flat part.
      return boxAround([landform], () => landform.blendRadiusM);
    case "basin":
      return boxAround([landform], () => landform.radiusM + landform.bankBlendM);
    case "waterfall_cliff": {
      // One reach serves both ends: the larger radius plus the bank.
      const reachM = Math.max(landform.lipRadiusM, landform.poolRadiusM) + landform.bankBlendM;
      const ends = [
        { x: landform.lipX, y: landform.lipY },
        { x: landform.poolX, y: landform.poolY },
      ];
      return boxAround(ends, () => reachM);
    }
    case "channel":
      return boxAround(landform.points, (point) => point.halfWidthM + landform.bankBlendM);
    case "ridge":
      return boxAround(landform.points, (point) => point.halfWidthM);
    case "route":
      return boxAround(landform.waypoints, (point) => point.halfWidthM + landform.blendMarginM);
  }
}

/**
 * Boxes are not wrapped and may pass the world's edge. No points would leave the box inside out,
 * from Infinity to -Infinity.
 */
function boxAround<Point extends { x: number; y: number }>(
  points: readonly Point[],
  reachM: (point: Point) => number,
): WorldBox {
  const box = { minX: Infinity, maxX: -Infinity, minY: Infinity, maxY: -Infinity };
  for (const point of points) {
    const reach = reachM(point) * UNITS_PER_METRE;
    box.minX = Math.min(box.minX, point.x - reach);
    box.maxX = Math.max(box.maxX, point.x + reach);
    box.minY = Math.min(box.minY, point.y - reach);
    box.maxY = Math.max(box.maxY, point.y + reach);
  }
  return box;
}
