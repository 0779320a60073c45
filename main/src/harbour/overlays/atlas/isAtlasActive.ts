import { LEGACY_TO_WORLD_SCALE } from "@brindova/content/world-geography/units";
import type { WorldViewReport } from "../../../scene/sceneModel";

export type AtlasPlaceInView = Pick<WorldViewReport, "view" | "size" | "interior">;

/** Across the view, in world units: beyond it the open world becomes a map. */
const WIDEST_ROOM = 16_000_000 * LEGACY_TO_WORLD_SCALE;

/**
 * The home islands are seen on the chart alone, however near one looks: the 3D world doesn't show them. It is asked before
 * any of the atlas is loaded.
 */
export function isAtlasActive({ view, interior }: AtlasPlaceInView, openWorld: boolean): boolean {
  return !interior && (!openWorld || view.span > WIDEST_ROOM);
}
