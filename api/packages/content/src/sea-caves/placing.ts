import {
  fromLegacyCoords,
  LEGACY_REGION_ANCHORS,
  type Point,
  searchSquareRings,
  shiftByRegionAnchor,
} from "../world-geography/units";
import { sampleTerrain } from "../world-terrain/sampler";
import type { SeaCaveSite } from "./sites";

/** The caves of the starting cove keep their distances from it; all others lie where the larger map had them. */
export function wishedCaveMouth(site: SeaCaveSite): Point {
  const place = site.id.startsWith("cove-")
    ? shiftByRegionAnchor(site, LEGACY_REGION_ANCHORS.driftline)
    : fromLegacyCoords(site);
  return { x: Math.round(place.x), y: Math.round(place.y) };
}

export function suitsSeaCave({ region }: SeaCaveSite, { x, y }: Point): boolean {
  const ground = sampleTerrain(x, y);
  return ground.region === region && ground.walkable && ground.coastDist >= 12;
}

/** The mouth of a cave on the nearest good ground. Slow: the places are written down in `places.generated.ts`. */
export function placeSeaCave(site: SeaCaveSite): Point {
  const wished = wishedCaveMouth(site);
  return searchSquareRings(wished, 16, 560, (point) => suitsSeaCave(site, point)) ?? wished;
}
