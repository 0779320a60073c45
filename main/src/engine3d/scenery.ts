import { type SceneryProp, sceneryInBounds } from "@brindova/content/scenery/index";
import { LAKES, RIVER_REACHES, WATERFALLS } from "@brindova/content/water-features";
import { type Point, UNITS_PER_METRE, WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import { collectLiveWaterFeatures } from "./frameRecords/water";
import type {
  FrameFeature,
  FrameLake,
  FrameReach,
  FrameVent,
  FrameWaterfall,
  SceneryKind,
  WaterFeatureSet,
} from "./frameTypes";
import { fnv1a, roundCm, toLocalMetres, toLocalXZ, type WindowOrigin, wrapDelta } from "./windowCoords";

/** What grows, lies and flows around the camera outdoors. */

const MOST_BIG_PROPS = 190;
const MOST_PROPS = 340;
/** Small things are not seen from further away, in world units. */
const SMALL_REACH = 2640;
const VARIANTS = 12;
/** Reeds and rocks may stand in a lake's shallows; nothing is scattered with lakes in mind. */
const WADING_DEPTH_M = 0.5;

/** The ground window that the scenery stands on. */
export interface WindowPlace {
  origin: WindowOrigin;
  originSeq: number;
  /** In metres. */
  halfSize: number;
}

/** Another text calls for another selection. */
export function sceneryKey(cameraWX: number, cameraWY: number, halfSize: number): string {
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
  const reach = Math.min(halfSize, 420) * UNITS_PER_METRE * 0.92;
  const around = (distance: number, tier: "S" | "M") =>
    sceneryInBounds(cameraWX - distance, cameraWY - distance, cameraWX + distance, cameraWY + distance, tier);
  const edge = halfSize * 0.88;
  const lakes = LAKES.filter(
    ({ x, y, radiusM }) =>
      distanceSq(x, y, cameraWX, cameraWY) < (reach * 1.4 + radiusM * UNITS_PER_METRE) ** 2,
  );
  const isDrowned = ({ kind, wx, wy }: SceneryProp) =>
    kind !== "lilypad" &&
    lakes.some(
      ({ x, y, radiusM, surfaceM }) =>
        distanceSq(x, y, wx, wy) < (radiusM * UNITS_PER_METRE) ** 2 &&
        heightAt(wx, wy) < surfaceM - WADING_DEPTH_M,
    );
  const seen = new Set<string>();
  const near: NearProp[] = [];
  for (const prop of [...around(reach, "S"), ...around(reach * 1.4, "M")]) {
    if (seen.has(prop.id)) continue;
    seen.add(prop.id);
    const [x, z] = toLocalMetres(prop.wx, prop.wy, origin);
    if (Math.abs(x) > edge || Math.abs(z) > edge || isDrowned(prop)) continue;
    near.push({ prop, distanceSq: distanceSq(prop.wx, prop.wy, cameraWX, cameraWY) });
  }
  near.sort((a, b) => a.distanceSq - b.distanceSq || (a.prop.id < b.prop.id ? -1 : 1));

  const big = near.filter(({ prop }) => isBig(prop)).slice(0, MOST_BIG_PROPS);
  const small = near.filter(({ prop, distanceSq }) => !isBig(prop) && distanceSq <= SMALL_REACH ** 2);
  return [...big, ...small.slice(0, MOST_PROPS - big.length)].map(({ prop }) => ({
    id: prop.id,
    kind: sceneryKind(prop),
    ...toLocalXZ({ x: prop.wx, y: prop.wy }, origin),
    y: roundCm(heightAt(prop.wx, prop.wy)),
    variant: fnv1a(prop.id) % VARIANTS,
    scale: roundCm(Math.max(0.8, Math.min(1.45, (prop.worldW || 96) / 108))),
  }));
}

const BIG_KINDS: ReadonlySet<string> = new Set(["tree", "grove", "rock", "cliff"]);

function isBig({ kind, spriteKey }: SceneryProp): boolean {
  return BIG_KINDS.has(kind) || spriteKey.startsWith("mtn-");
}

const ROCK_KINDS: ReadonlyMap<string, SceneryKind> = new Map([
  ["rock-boulders-moss", "moss_boulder"],
  ["rock-boulders-granite", "granite_boulder"],
  ["rock-boulders-basalt", "basalt_boulder"],
  ["rock-cliff-limestone", "cliff_limestone"],
  ["rock-cliff-sandstone", "cliff_sandstone"],
  ["rock-cliff-basalt", "cliff_basalt"],
]);

const TREE_KINDS: ReadonlyMap<string, SceneryKind> = new Map([
  ["tree-ancient-canopy", "ancient_canopy"],
  ["tree-jacaranda", "jacaranda"],
  ["tree-cedar-pale", "cedar_pale"],
  ["tree-marsh-willow", "marsh_willow"],
  ["tree-alpine-frost", "alpine_frost"],
  ["tree-basalt-gnarled", "basalt_tree"],
]);

/** What the renderer calls a prop. */
export function sceneryKind({ kind, spriteKey }: Pick<SceneryProp, "kind" | "spriteKey">): SceneryKind {
  if (spriteKey.startsWith("mtn-")) return "mountain";
  const rock = ROCK_KINDS.get(spriteKey);
  if (rock) return rock;
  // Sea stacks and the rims of tide pools are rock too.
  if (kind === "rock" || kind === "cliff" || kind === "water") return "boulder";
  const tree = TREE_KINDS.get(spriteKey);
  if (tree) return tree;
  if (kind === "grove") return "grove";
  if (spriteKey === "tree-oak") return "oak";
  if (kind === "flower" || kind === "fern") return kind;
  if (spriteKey === "bush-berry") return "berry_bush";
  if (kind === "reed" || kind === "lilypad" || kind === "log" || kind === "shrub") return kind;
  return "pine";
}

/** Lakes, falls and rivers reach further than the ground window: one sees them from afar. */
export function buildNearbyWaterFeatures(
  cameraWX: number,
  cameraWY: number,
  { origin, originSeq, halfSize }: WindowPlace,
): WaterFeatureSet {
  const seen = halfSize * UNITS_PER_METRE * 1.35;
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
        ...{ lipX: lip.x, lipZ: lip.z, lipSurfaceM: fall.lipSurfaceM, lipRadiusM: fall.lipRadiusM },
        ...{ poolX: pool.x, poolZ: pool.z, poolSurfaceM: fall.poolSurfaceM, poolRadiusM: fall.poolRadiusM },
      };
    },
  );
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
  const revision = collectLiveWaterFeatures(cameraWX, cameraWY, liveRadius, origin, lakes, reaches, vents);
  const ids = [lakes, waterfalls, reaches, vents].map((list) => list.map(({ id }) => id).join(","));
  return { sig: `${originSeq}:p${revision}:${ids.join(":")}`, lakes, waterfalls, reaches, vents };
}

function distanceSq(ax: number, ay: number, bx: number, by: number): number {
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

  forget(): void {
    this.#key = "";
  }
}
