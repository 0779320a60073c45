import { sampleWater, waterOnGround } from "@brindova/content/water-immersion";
import type { WaterSample } from "@brindova/content/water-sample";
import { wrapWorldPoint } from "@brindova/content/world-geography/units";
import { sampleTerrain } from "@brindova/content/world-terrain/sampler";
import { heightCacheKey } from "./windowCoords";

interface GroundPoint {
  heightM: number;
  coastDist: number;
  /** Only where somebody asked for it. */
  water?: WaterSample;
}

export interface Footing {
  heightM: number;
  water: WaterSample;
}

/** In each of the two generations. */
const MOST_POINTS = 2000;
/** World units between the points that carry those who move. */
const STEP = 16;

/**
 * The ground near the camera, remembered: a display frame asks for far more heights than it could afford to sample.
 * The oldest half is forgotten at a time.
 */
export class Ground {
  #young = new Map<string, GroundPoint>();
  #old = new Map<string, GroundPoint>();

  /** In metres. */
  readonly heightAt = (wx: number, wy: number): number => this.#pointAt(wx, wy).heightM;

  footingAt(wx: number, wy: number): Footing {
    const point = this.#pointAt(wx, wy);
    point.water ??= waterOnGround(sampleWater(wx, wy, 0, point.coastDist), point.heightM);
    return { heightM: point.heightM, water: point.water };
  }

  /** For a crowd on the move: from points a metre apart, most of which somebody has crossed before. */
  footingNear(wx: number, wy: number): Footing {
    const west = Math.floor(wx / STEP) * STEP;
    const north = Math.floor(wy / STEP) * STEP;
    const east = (wx - west) / STEP;
    const south = (wy - north) / STEP;
    const along = (y: number) => this.heightAt(west, y) * (1 - east) + this.heightAt(west + STEP, y) * east;
    const heightM = along(north) * (1 - south) + along(north + STEP) * south;
    const { water } = this.footingAt(east < 0.5 ? west : west + STEP, south < 0.5 ? north : north + STEP);
    return { heightM, water };
  }

  clear(): void {
    this.#young.clear();
    this.#old.clear();
  }

  #pointAt(wx: number, wy: number): GroundPoint {
    const { x, y } = wrapWorldPoint(wx, wy);
    const key = heightCacheKey(x, y);
    const known = this.#young.get(key);
    if (known) return known;
    const point = this.#old.get(key) ?? sample(x, y);
    if (this.#young.size >= MOST_POINTS) {
      this.#old = this.#young;
      this.#young = new Map();
    }
    this.#young.set(key, point);
    return point;
  }
}

function sample(x: number, y: number): GroundPoint {
  const { heightM, coastDist } = sampleTerrain(x, y);
  return { heightM, coastDist };
}
