import { sampleWater, waterOnGround } from "@brindova/content/water-immersion";
import type { WaterSample } from "@brindova/content/water-sample";
import { getTerrainPatchRevision } from "@brindova/content/world-terrain/patch-store";
import { sampleTerrain } from "@brindova/content/world-terrain/sampler";

/** One point to the world unit. */
interface GroundPoint {
  x: number;
  y: number;
  heightM: number;
  coastDist: number;
  /** Only where somebody asked for it. */
  water: WaterSample | null;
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
 * The older half is forgotten at a time, and everything after an edit of the terrain.
 */
export class Ground {
  #young = new Map<number, GroundPoint>();
  #old = new Map<number, GroundPoint>();
  #revision = 0;

  /** In metres. */
  readonly heightAt = (wx: number, wy: number): number => this.#pointAt(wx, wy).heightM;

  footingAt(wx: number, wy: number): Footing {
    const point = this.#pointAt(wx, wy);
    point.water ??= waterOnGround(sampleWater(wx, wy, 0, point.coastDist), point.heightM);
    return point as Footing;
  }

  /** For a crowd on the move: from points a metre apart, most of which somebody has crossed before. */
  footingNear(wx: number, wy: number): Footing {
    const west = Math.floor(wx / STEP) * STEP;
    const north = Math.floor(wy / STEP) * STEP;
    const east = (wx - west) / STEP;
    const south = (wy - north) / STEP;
    const upper = this.heightAt(west, north) * (1 - east) + this.heightAt(west + STEP, north) * east;
    const lower =
      this.heightAt(west, north + STEP) * (1 - east) + this.heightAt(west + STEP, north + STEP) * east;
    const { water } = this.footingAt(east < 0.5 ? west : west + STEP, south < 0.5 ? north : north + STEP);
    return { heightM: upper * (1 - south) + lower * south, water };
  }

  clear(): void {
    this.#young.clear();
    this.#old.clear();
  }

  #pointAt(wx: number, wy: number): GroundPoint {
    const x = Math.round(wx);
    const y = Math.round(wy);
    // Small whole numbers are the quickest keys. Points 2 km apart share one, so the point itself is asked too.
    const key = (x & 0x7fff) | ((y & 0x7fff) << 15);
    if (this.#revision !== getTerrainPatchRevision()) this.#begin();
    const known = this.#young.get(key);
    if (known && known.x === x && known.y === y) return known;
    const older = this.#old.get(key);
    const point = older && older.x === x && older.y === y ? older : sample(x, y, wx, wy);
    if (this.#young.size >= MOST_POINTS) {
      this.#old = this.#young;
      this.#young = new Map();
    }
    this.#young.set(key, point);
    return point;
  }

  #begin(): void {
    this.clear();
    this.#revision = getTerrainPatchRevision();
  }
}

function sample(x: number, y: number, wx: number, wy: number): GroundPoint {
  const { heightM, coastDist } = sampleTerrain(wx, wy);
  return { x, y, heightM, coastDist, water: null };
}
