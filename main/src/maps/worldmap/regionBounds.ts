/*
 * Works out once, while loading, the box around all coastline rings of each region, and hands it
 * out by region id.
 */
import { COASTLINE_RINGS } from "@brindova/content/world-geography/coastlines";
import { REGION_ORDER, type RegionId } from "@brindova/content/world-geography/regions";

/** The box around a region's land, in world units. */
export interface RegionBounds {
  minX: number;
  minY: number;
  maxX: number;
  maxY: number;
  centerX: number;
  centerY: number;
  width: number;
  height: number;
}

export const REGION_MAP_BOUNDS: ReadonlyMap<string, RegionBounds> = new Map(
  REGION_ORDER.map((region) => [region, boundsOf(region)]),
);

/**
 * Stands in for an id that is not in the map, so callers always get a box.
 */
const START = boundsOf("coastal-meadow");

export function regionMapBounds(regionId: string): RegionBounds {
  return REGION_MAP_BOUNDS.get(regionId) ?? START;
}

/**
 * Needs at least one ring for the region: without any, the minima and maxima are infinite and the
 * centre is NaN.
 */
function boundsOf(region: RegionId): RegionBounds {
  const rings = COASTLINE_RINGS.filter((ring) => ring.region === region);
  const minX = Math.min(...rings.map((ring) => ring.minX));
  const minY = Math.min(...rings.map((ring) => ring.minY));
  const maxX = Math.max(...rings.map((ring) => ring.maxX));
  const maxY = Math.max(...rings.map((ring) => ring.maxY));
  return {
    minX,
    minY,
    maxX,
    maxY,
    centerX: (minX + maxX) / 2,
    centerY: (minY + maxY) / 2,
    width: maxX - minX,
    height: maxY - minY,
  };
}
