import { deepFreeze } from "../table";
import { LEGACY_REGION_ANCHORS, regionAnchorOffset, TILE_SIZE } from "./units";

/** The ground of the public block beside the start, for whoever needs no more of it than where it lies. */

const shift = regionAnchorOffset(LEGACY_REGION_ANCHORS.driftline);

export const quarterColumn = (authored: number) => authored + shift.x / TILE_SIZE;
export const quarterRow = (authored: number) => authored + shift.y / TILE_SIZE;

/** In tiles, both ends included. */
export const CRAFT_QUARTER_BOUNDS = deepFreeze({
  minX: quarterColumn(752_347),
  maxX: quarterColumn(752_373),
  minY: quarterRow(971_809),
  maxY: quarterRow(971_828),
});
