/*
 * Selects the props and waters near the camera and gives them in metres from the ground window's
 * origin. Props are read from the content by tier, freed of doubles, sorted by distance and cut to
 * a budget; waters come from fixed lists, to which the live edits are added. SceneryWatch keeps
 * the last selection of props and makes another when the camera or the window size has changed
 * enough.
 */
import { type SceneryProp, sceneryInBounds } from "@brindova/content/scenery/index";
import { sceneryLook } from "@brindova/content/scenery/looks";
import { LAKES, RIVER_REACHES, WATERFALLS } from "@brindova/content/water-features";
import { type Point, UNITS_PER_METRE, WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import { collectLiveWaterFeatures } from "./frameRecords/water";
import type {
  FrameFeature,
  FrameLake,
  FrameReach,
  FrameVent,
  FrameWaterfall,
  WaterFeatureSet,
} from "./frameTypes";
import { roundCm, toLocalMetres, toLocalXZ, type WindowOrigin, wrapDelta } from "./windowCoords";

/** What grows, lies and flows around the camera outdoors. */

const MOST_BIG_PROPS = 190;
const MOST_PROPS = 340;
/** Small things are not seen from further away, in world units. */
const SMALL_REACH = 2640;

/** The ground window that the scenery stands on. */
export interface WindowPlace {
  origin: WindowOrigin;
  originSeq: number;
  /** In metres. */
  halfSize: number;
}

/** Another text calls for another selection. */
function sceneryKey(cameraWX: number, cameraWY: number, halfSize: number): string {
  // Steps of 256 units, or 16 m, and of 50 m in size keep small movements from causing a new
  // selection. A half size of 220 gives 4.
  return `${Math.round(cameraWX / 256)}:${Math.round(cameraWY / 256)}:${Math.round(halfSize / 50)}`;
}

interface NearProp {
  prop: SceneryProp;
  distanceSq: number;
}

/** The nearest scenery, big things first. */
export function selectWorldFeatures(
  cameraWX: number,
  cameraWY: number,
  { origin, halfSize }: WindowPlace,
  heightAt: (wx: number, wy: number) => number,
): FrameFeature[] {
  // In world units: a half size of 220 m reaches about 3238, and from 420 m on it stays near 6182,
  // however large the window is.
  const reach = Math.min(halfSize, 420) * UNITS_PER_METRE * 0.92;
  const around = (distance: number, tier: "S" | "M") =>
    sceneryInBounds(cameraWX - distance, cameraWY - distance, cameraWX + distance, cameraWY + distance, tier);
  // Measured from the window's origin and not from the camera, so that nothing stands at the rim
  // of the ground or beyond it. For 220 m this is 193.6 m.
  const edge = halfSize * 0.88;
  const seen = new Set<string>();
  const near: NearProp[] = [];
  // The two tiers cover overlapping areas and may name the same prop, so the first one found
  // counts.
  for (const prop of [...around(reach, "S"), ...around(reach * 1.4, "M")]) {
    if (seen.has(prop.id)) continue;
    seen.add(prop.id);
    const [x, z] = toLocalMetres(prop.wx, prop.wy, origin);
    if (Math.abs(x) > edge || Math.abs(z) > edge) continue;
    near.push({ prop, distanceSq: distanceSq(prop.wx, prop.wy, cameraWX, cameraWY) });
  }
  // Equal distances are settled by id, which keeps the cut below the same from one selection to
  // the next.
  near.sort((a, b) => a.distanceSq - b.distanceSq || (a.prop.id < b.prop.id ? -1 : 1));

  const big = near.filter(({ prop }) => isBig(prop)).slice(0, MOST_BIG_PROPS);
  const small = near.filter(({ prop, distanceSq }) => !isBig(prop) && distanceSq <= SMALL_REACH ** 2);
  // The list is sorted, so each cut drops the farthest. Big things take at most 190 places and
  // small ones get the rest: with 60 big ones there is room for 280 small.
  return [...big, ...small.slice(0, MOST_PROPS - big.length)].map(({ prop }) => ({
    id: prop.id,
    ...sceneryLook(prop),
    ...toLocalXZ({ x: prop.wx, y: prop.wy }, origin),
    y: roundCm(heightAt(prop.wx, prop.wy)),
  }));
}

const BIG_KINDS: ReadonlySet<string> = new Set(["tree", "grove", "rock", "cliff"]);

function isBig({ kind, spriteKey }: SceneryProp): boolean {
  // Mountain sprites count as big whatever their kind is.
  return BIG_KINDS.has(kind) || spriteKey.startsWith("mtn-");
}

/** Lakes, falls and rivers reach further than the ground window: one sees them from afar. */
export function buildNearbyWaterFeatures(
  cameraWX: number,
  cameraWY: number,
  { origin, originSeq, halfSize }: WindowPlace,
): WaterFeatureSet {
  const seen = halfSize * UNITS_PER_METRE * 1.35;
  // The floor of 12,000 units holds until the half size passes about 555 m; a window of 220 m
  // alone would give 4752.
  const radius = Math.max(12_000, seen);
  const isNear = (x: number, y: number) => distanceSq(x, y, cameraWX, cameraWY) <= radius * radius;
  const local = (point: Point) => toLocalXZ(point, origin);

  const lakes: FrameLake[] = LAKES.filter(({ x, y }) => isNear(x, y)).map((lake) => {
    const { id, surfaceM, radiusM } = lake;
    return { id, ...local(lake), surfaceM, radiusM };
  });
  const waterfalls: FrameWaterfall[] = WATERFALLS.filter(({ lipX, lipY }) => isNear(lipX, lipY)).map(
    (fall) => {
      const lip = local({ x: fall.lipX, y: fall.lipY });
      const pool = local({ x: fall.poolX, y: fall.poolY });
      return {
        id: fall.id,
        lipX: lip.x,
        lipZ: lip.z,
        lipSurfaceM: fall.lipSurfaceM,
        lipRadiusM: fall.lipRadiusM,
        poolX: pool.x,
        poolZ: pool.z,
        poolSurfaceM: fall.poolSurfaceM,
        poolRadiusM: fall.poolRadiusM,
      };
    },
  );
  // One near point is enough, and the reach then comes with all its points, so a river is not cut
  // off at the radius.
  const reaches: FrameReach[] = RIVER_REACHES.filter(({ points }) =>
    points.some(({ x, y }) => isNear(x, y)),
  ).map(({ id, kind, points }) => ({
    id,
    kind,
    points: points.map((point) => {
      return { ...local(point), surfaceM: point.surfaceM, halfWidthM: point.halfWidthM };
    }),
  }));
  const vents: FrameVent[] = [];
  const liveRadius = Math.max(76_800, seen);
  // Adds the live waters to the three lists, so it has to run before the ids are gathered. Vents
  // come from here alone.
  const revision = collectLiveWaterFeatures(cameraWX, cameraWY, liveRadius, origin, lakes, reaches, vents);
  const ids = [lakes, waterfalls, reaches, vents].map((list) => list.map(({ id }) => id).join(","));
  // The positions depend on the origin and live waters can change under the same id, so the
  // signature holds the origin's number and the patch revision beside the ids.
  return { sig: `${originSeq}:p${revision}:${ids.join(":")}`, lakes, waterfalls, reaches, vents };
}

function distanceSq(ax: number, ay: number, bx: number, by: number): number {
  // Differences are taken across the world's edge, so a thing just beyond the seam counts as near.
  const dx = wrapDelta(ax, bx, WORLD_DIMENSIONS.width);
  const dy = wrapDelta(ay, by, WORLD_DIMENSIONS.height);
  return dx * dx + dy * dy;
}

/** The scenery that the renderer was told last. */
export class SceneryWatch {
  #key = "";
  #features: FrameFeature[] = [];
  /** It has to be told again. */
  isNews = true;

  /** Which selection this is. */
  get key(): string {
    return this.#key;
  }

  get features(): readonly FrameFeature[] {
    return this.#features;
  }

  /** Selects anew where the camera has gone on, or where the ground is another. */
  sync(
    cameraWX: number,
    cameraWY: number,
    window: WindowPlace,
    heightAt: (wx: number, wy: number) => number,
  ): void {
    const key = sceneryKey(cameraWX, cameraWY, window.halfSize);
    if (key === this.#key) return;
    this.#key = key;
    this.#features = selectWorldFeatures(cameraWX, cameraWY, window, heightAt);
    this.isNews = true;
  }

  /**
   * The key leaves out the origin, although the features are placed relative to it. After this the
   * next sync selects again even for an unmoved camera; until then the old features remain
   * readable.
   */
  forget(): void {
    this.#key = "";
  }
}
