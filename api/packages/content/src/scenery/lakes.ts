import { LAKES } from "../water-features";
import { UNITS_PER_METRE } from "../world-geography/units";
import { sampleTerrain } from "../world-terrain/sampler";
import type { SceneryProp } from "./props";

/** Reeds and rocks may stand in a lake's shallows. */
const WADING_DEPTH_M = 0.5;

/** Whether something would stand at the bottom of a lake. */
export function standsInLake({ kind, wx, wy }: Pick<SceneryProp, "kind" | "wx" | "wy">): boolean {
  if (kind === "lilypad") return false;
  return LAKES.some(
    ({ x, y, radiusM, surfaceM }) =>
      (x - wx) ** 2 + (y - wy) ** 2 < (radiusM * UNITS_PER_METRE) ** 2 &&
      sampleTerrain(wx, wy).heightM < surfaceM - WADING_DEPTH_M,
  );
}
