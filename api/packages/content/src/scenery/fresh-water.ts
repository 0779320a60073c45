import { freshWaterAt } from "../water-currents";
import { tideState } from "../water-features";
import { sampleTerrain } from "../world-terrain/sampler";
import type { SceneryProp } from "./props";

/** Reeds and rocks may stand in the shallows. */
const WADING_DEPTH_M = 0.5;
const MEAN_TIDE = tideState(0);

/** Nothing is scattered with water in mind: what would stand at the bottom of a lake or river is left out afterwards. */
export function standsInWater({ kind, wx, wy }: Pick<SceneryProp, "kind" | "wx" | "wy">): boolean {
  return kind !== "lilypad" && isUnderWater(wx, wy);
}

/** Whether a place lies deep in a lake or river. */
export function isUnderWater(x: number, y: number): boolean {
  return freshWaterDepthM(x, y) > WADING_DEPTH_M;
}

/** How deep the ground lies under a lake or river: 0 or less where it is dry. */
export function freshWaterDepthM(x: number, y: number): number {
  const water = freshWaterAt(x, y, MEAN_TIDE);
  return water ? water.surfaceHeightM - sampleTerrain(x, y).heightM : 0;
}
