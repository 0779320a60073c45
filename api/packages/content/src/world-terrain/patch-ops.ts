/*
 * Turns raw edits of any shape into one of six typed edits with bounded numbers, and works out the
 * box that each can touch. The normaliser picks a builder by `kind`; the builders share the
 * helpers for places, marks and clamped numbers, so bad input is treated alike in all of them. The
 * bounds function then reads the typed edit and trusts its numbers, so raw input has to be
 * normalised first. Nothing here keeps state, and the raw input is left unchanged.
 */
import { UNITS_PER_METRE, WORLD_DIMENSIONS, wrapModulo } from "../world-geography/units";

/** One edit of the terrain, as the server sends it. Positions are world units, sizes and heights metres. */
export type TerrainPatchOp =
  BrushPatchOp | SplinePatchOp | TerracePatchOp | BasinPatchOp | FeaturePlacePatchOp | FeatureClearPatchOp;

interface PatchOpBase {
  /**
   * At most 64 characters. Nothing here checks that it is unique.
   */
  id: string;
  /** Carried along: it changes nothing here. */
  layer?: "anchor" | "underlay" | "overlay";
}

interface PatchOpAt extends PatchOpBase {
  x: number;
  y: number;
}

export type PatchFalloff = "smooth" | "linear" | "gaussian";

export interface BrushPatchOp extends PatchOpAt {
  kind: "brush";
  /** `raise`, `lower`, `flatten`, `smooth`, `raise_land`, `carve_sea` or `biome_paint`. Others do nothing. */
  brush: string;
  radiusM: number;
  falloff: PatchFalloff;
  /**
   * Absent is kept apart from any number, so a reader can tell that the sender gave no strength.
   */
  strengthM?: number;
  targetHeightM?: number;
  biome?: PatchBrushBiome;
  clearFoliage?: boolean;
  inaccessible?: boolean;
}

export interface PatchSplinePoint {
  x: number;
  y: number;
  heightM?: number;
}

export interface SplinePatchOp extends PatchOpBase {
  kind: "spline";
  /** `road`, `river`, `ridge` or `valley`. Others do nothing. */
  spline: string;
  points: PatchSplinePoint[];
  halfWidthM: number;
  /**
   * A width added outside `halfWidthM`: the spline's box reaches the sum of the two from its
   * points.
   */
  blendM: number;
  depthOrHeightM?: number;
}

export interface TerracePatchOp extends PatchOpAt {
  kind: "terrace";
  flatRadiusM: number;
  /**
   * Measured from the centre, not from the edge of the flat part. After normalising it is at least
   * 1 m more than `flatRadiusM`.
   */
  blendRadiusM: number;
  targetHeightM: number;
  clearFoliage?: boolean;
  inaccessible?: boolean;
}

export interface BasinPatchOp extends PatchOpAt {
  kind: "basin";
  radiusM: number;
  /**
   * A width outside `radiusM`, unlike a terrace's blend radius, so the two are added for the
   * basin's box.
   */
  bankBlendM: number;
  surfaceM: number;
  maxDepthM: number;
}

export interface FeaturePlacePatchOp extends PatchOpAt {
  kind: "feature_place";
  spriteKey: PatchSpriteKey;
  scale: number;
  collidable: boolean;
  fx?: "simmer_spurt" | "steam";
  spurtIntervalSec?: number;
}

export interface FeatureClearPatchOp extends PatchOpAt {
  kind: "feature_clear";
  radiusM: number;
  /** Absent means all kinds. */
  kinds?: PatchFeatureKind[];
}

/** The biomes that a brush may paint. */
// biome-ignore format: a few a line
export const PATCH_BRUSH_BIOMES = [
  "COASTAL_MEADOW", "SAND_BEACH", "DENSE_FOREST", "PINE_HIGHLAND", "ROCKY_FOOTHILLS", "MOUNTAIN_SLOPE",
  "REED_MARSH", "BASALT_PLAIN", "VOLCANIC_PEAK", "LAVA_FISSURE", "PALE_SHOAL", "SNOW_PEAK",
] as const;
/**
 * Derived from the list, so a biome added there is accepted by the type and by the normaliser at
 * once.
 */
export type PatchBrushBiome = (typeof PATCH_BRUSH_BIOMES)[number];

/** The scenery that an edit may place. */
// biome-ignore format: a few a line
export const PATCH_SPRITE_KEYS = [
  "tree-oak", "tree-pine", "tree-jacaranda", "tree-ancient-canopy", "tree-cedar-pale", "tree-basalt-gnarled",
  "tree-marsh-willow", "tree-alpine-frost", "grove-highland", "shrub-wildflower", "flower-sea-aster",
  "flower-sunfoil", "flower-coral-bell", "flower-star-bloom", "fern-giant", "bush-berry", "reed-cattail",
  "water-lilypad", "log-mossy", "rock-boulders-moss", "rock-boulders-granite", "rock-boulders-basalt",
  "rock-cliff-sandstone", "rock-cliff-limestone", "rock-cliff-basalt", "mtn-volcanic-peak", "water-tidepool",
  "water-seastack",
] as const;
export type PatchSpriteKey = (typeof PATCH_SPRITE_KEYS)[number];

// biome-ignore format: a few a line
export const PATCH_FEATURE_KINDS = [
  "tree", "grove", "shrub", "flower", "fern", "reed", "lilypad", "log", "rock", "cliff", "mountain", "water",
] as const;
export type PatchFeatureKind = (typeof PATCH_FEATURE_KINDS)[number];

/** The first prefix that fits names the kind. */
const KIND_BY_PREFIX: readonly (readonly [prefix: string, kind: PatchFeatureKind])[] = [
  ["tree-", "tree"],
  ["grove-", "grove"],
  ["flower-", "flower"],
  ["fern-", "fern"],
  ["reed-", "reed"],
  ["water-lilypad", "lilypad"],
  ["water-", "water"],
  ["log-", "log"],
  ["rock-cliff-", "cliff"],
  ["rock-", "rock"],
  ["mtn-", "mountain"],
];
/**
 * Decides only the default of `collidable`; an edit that states its own value overrules it.
 */
const SOLID_KINDS: readonly PatchFeatureKind[] = ["tree", "grove", "rock", "cliff", "log", "mountain"];

export function featureKindOfSprite(spriteKey: string): PatchFeatureKind {
  // Order matters in the table: "water-lilypad" must come before "water-", and "rock-cliff-"
  // before "rock-", or the shorter prefix would win. Keys that fit no prefix, such as "bush-berry"
  // and "shrub-wildflower", count as shrubs.
  return KIND_BY_PREFIX.find(([prefix]) => spriteKey.startsWith(prefix))?.[1] ?? "shrub";
}

type RawOp = Readonly<Record<string, unknown>>;

/**
 * Brings an edit into safe bounds. Nothing is rejected save a spline without a list of points, which throws:
 * a missing number takes the lower bound of its range, and an unknown kind becomes a small basin.
 */
export function normalizeTerrainPatchOp(raw: unknown, fallbackId = "op"): TerrainPatchOp {
  const op = recordOf(raw);
  const base: PatchOpBase = { id: opId(op.id, fallbackId) };
  if (op.layer === "anchor" || op.layer === "underlay" || op.layer === "overlay") base.layer = op.layer;
  switch (op.kind) {
    case "brush":
      return brushOf(op, base);
    case "spline":
      return splineOf(op, base);
    case "terrace":
      return terraceOf(op, base);
    case "feature_place":
      return featurePlaceOf(op, base);
    case "feature_clear":
      return featureClearOf(op, base);
    // Real basins come this way too, as they have no case of their own. An edit without any
    // numbers gets a radius of 1.5 m and a surface at -20 m.
    default:
      return {
        ...base,
        kind: "basin",
        ...placeOf(op),
        radiusM: clampRounded(op.radiusM, 1.5, 4000, 1),
        bankBlendM: clampRounded(op.bankBlendM, 1, 1000, 1),
        surfaceM: clampRounded(op.surfaceM, -20, 320, 2),
        maxDepthM: clampRounded(op.maxDepthM, 0.25, 160, 2),
      };
  }
}

function brushOf(op: RawOp, base: PatchOpBase): BrushPatchOp {
  // An unknown brush name is kept as it stands, whereas an unknown falloff becomes "smooth".
  const brush: BrushPatchOp = {
    ...base,
    kind: "brush",
    brush: textOf(op.brush),
    ...placeOf(op),
    radiusM: clampRounded(op.radiusM, 1, 25_000, 1),
    falloff: op.falloff === "gaussian" || op.falloff === "linear" ? op.falloff : "smooth",
  };
  // Only undefined leaves the field out. A value that is present but no finite number, such as "9"
  // or null, gives the lower bound, here -360.
  if (op.strengthM !== undefined) brush.strengthM = clampRounded(op.strengthM, -360, 360, 2);
  if (op.targetHeightM !== undefined) brush.targetHeightM = clampRounded(op.targetHeightM, -80, 420, 2);
  // An unknown biome is dropped without a substitute, so the brush then has no `biome` field.
  const biome = PATCH_BRUSH_BIOMES.find((known) => known === op.biome);
  if (biome) brush.biome = biome;
  return { ...brush, ...marksOf(op) };
}

function splineOf(op: RawOp, base: PatchOpBase): SplinePatchOp {
  // Checked before anything is built, since there is no sensible default for a path. An empty list
  // passes, and the bounds function has an answer for it.
  if (!Array.isArray(op.points)) throw new TypeError(`The terrain spline ${base.id} has no list of points.`);
  // Points keep their order, as neighbours in the list form the segments; those after the 64th are
  // dropped.
  const spline: SplinePatchOp = {
    ...base,
    kind: "spline",
    spline: textOf(op.spline),
    points: op.points.slice(0, 64).map(splinePointOf),
    halfWidthM: clampRounded(op.halfWidthM, 0.75, 2500, 2),
    blendM: clampRounded(op.blendM, 0.75, 4000, 2),
  };
  if (op.depthOrHeightM !== undefined) spline.depthOrHeightM = clampRounded(op.depthOrHeightM, -220, 320, 2);
  return spline;
}

function splinePointOf(raw: unknown): PatchSplinePoint {
  const point = recordOf(raw);
  const place = placeOf(point);
  // A point without a height must stay without one: the nearest-point search then takes the height
  // from the segment's other end, which a default number would prevent.
  if (point.heightM === undefined) return place;
  return { ...place, heightM: clampRounded(point.heightM, -80, 360, 2) };
}

function terraceOf(op: RawOp, base: PatchOpBase): TerracePatchOp {
  // Worked out first because the blend radius depends on the rounded value. With 12.34 m the flat
  // radius is 12.3, and a blend radius that is missing or smaller than 13.3 becomes 13.3.
  const flatRadiusM = clampRounded(op.flatRadiusM, 1, 4000, 1);
  return {
    ...base,
    kind: "terrace",
    ...placeOf(op),
    flatRadiusM,
    blendRadiusM: clampRounded(Math.max(flatRadiusM + 1, finiteOr(0, op.blendRadiusM)), 2, 6000, 1),
    targetHeightM: clampRounded(op.targetHeightM, -80, 360, 2),
    ...marksOf(op),
  };
}

function featurePlaceOf(op: RawOp, base: PatchOpBase): FeaturePlacePatchOp {
  // Matching against the list also narrows the raw value to the key type without a cast.
  const spriteKey = PATCH_SPRITE_KEYS.find((known) => known === op.spriteKey) ?? "rock-boulders-moss";
  const kind = featureKindOfSprite(spriteKey);
  // Mountains and edits with the "simmer_spurt" effect may be scaled up to 16. For the rest 2.5 is
  // the limit, so a scale of 9 becomes 2.5.
  const mayBeHuge = kind === "mountain" || op.fx === "simmer_spurt";
  // A missing or null scale means 1, but text gives the lower bound 0.65. For `collidable` only
  // undefined takes the default of the kind; null counts as false.
  const feature: FeaturePlacePatchOp = {
    ...base,
    kind: "feature_place",
    ...placeOf(op),
    spriteKey,
    scale: clampRounded(op.scale ?? 1, 0.65, mayBeHuge ? 16 : 2.5, 2),
    collidable: op.collidable === undefined ? SOLID_KINDS.includes(kind) : Boolean(op.collidable),
  };
  if (op.fx === "simmer_spurt" || op.fx === "steam") feature.fx = op.fx;
  // Kept whether or not the edit has an effect. An interval of 3 becomes 6.
  if (op.spurtIntervalSec !== undefined) {
    feature.spurtIntervalSec = clampRounded(op.spurtIntervalSec, 6, 120, 1);
  }
  return feature;
}

function featureClearOf(op: RawOp, base: PatchOpBase): FeatureClearPatchOp {
  const clear: FeatureClearPatchOp = {
    ...base,
    kind: "feature_clear",
    ...placeOf(op),
    radiusM: clampRounded(op.radiusM, 1, 1200, 1),
  };
  const wanted: unknown[] = Array.isArray(op.kinds) ? op.kinds : [];
  // Returning an empty list from `flatMap` drops an unknown kind. The sender's order and
  // duplicates stay.
  const kinds = wanted.flatMap((kind) => PATCH_FEATURE_KINDS.find((known) => known === kind) ?? []);
  if (kinds.length > 0) clear.kinds = kinds;
  return clear;
}

function recordOf(raw: unknown): RawOp {
  // A list passes as an object too, but has none of the named fields, so it ends up with the
  // defaults.
  return typeof raw === "object" && raw !== null ? (raw as RawOp) : {};
}

function textOf(raw: unknown): string {
  return typeof raw === "string" ? raw : "";
}

/** Trimmed after the cut as well, so that normalising twice gives the same id. */
function opId(raw: unknown, fallbackId: string): string {
  // Blank or non-text ids use the fallback, which is cut to the same length.
  return (textOf(raw).trim() || fallbackId).slice(0, 64).trimEnd();
}

function marksOf(op: RawOp): { clearFoliage?: boolean; inaccessible?: boolean } {
  // Spreading `false` adds no key, so a mark that was not sent stays absent instead of becoming
  // false. Other values are judged by truthiness: 1 gives true, 0 and null give false.
  return {
    ...(op.clearFoliage !== undefined && { clearFoliage: Boolean(op.clearFoliage) }),
    ...(op.inaccessible !== undefined && { inaccessible: Boolean(op.inaccessible) }),
  };
}

function placeOf(op: RawOp): { x: number; y: number } {
  // Wrapped first, then rounded to whole units: 6,684,672.4 is 0.4 past the width and so becomes
  // 0.
  return {
    x: Math.round(wrapCoordinate(op.x, WORLD_DIMENSIONS.width)),
    y: Math.round(wrapCoordinate(op.y, WORLD_DIMENSIONS.height)),
  };
}

function wrapCoordinate(value: unknown, size: number): number {
  return wrapModulo(finiteOr(0, value), size);
}

function clampRounded(value: unknown, min: number, max: number, decimals: 1 | 2): number {
  // Rounding comes after clamping, so a bound must not have more decimals than `decimals`, or the
  // result could leave the range. For one decimal, 12.34 becomes 123.4, then 123, then 12.3.
  // Infinity is not finite and gives `min`, not `max`.
  const unit = 10 ** decimals;
  return Math.round(Math.min(max, Math.max(min, finiteOr(min, value))) * unit) / unit;
}

/** Lists, records and null are no numbers, though `Number` would make some of them one. */
function finiteOr(fallback: number, value: unknown): number {
  return typeof value === "number" && Number.isFinite(value) ? value : fallback;
}

/** The box that the edit can touch. */
export function terrainPatchOpBounds(op: TerrainPatchOp) {
  // The boxes are not wrapped: an edit near 0 has a negative minimum, so comparisons must allow
  // for the seam of the world.
  switch (op.kind) {
    // The limit of 24 m and the factor belong together with `brushDistance`, which starts its
    // irregular outline at the same radius and lets it reach at most 1.42 times as far. A smaller
    // factor here could cut off part of the brush.
    case "brush":
      // Large brushes have an irregular edge that reaches beyond their radius.
      return boxAround([op], op.radiusM * (op.radiusM >= 24 ? 1.45 : 1));
    case "feature_clear":
      return boxAround([op], op.radiusM);
    case "feature_place":
      // At scale 2.5 this reaches 15 m, or 150 m with the "simmer_spurt" effect.
      return boxAround([op], (op.fx === "simmer_spurt" ? 60 : 6) * op.scale);
    case "terrace":
      return boxAround([op], Math.max(op.flatRadiusM, op.blendRadiusM));
    case "basin":
      return boxAround([op], op.radiusM + op.bankBlendM);
    case "spline":
      return boxAround(op.points, op.halfWidthM + op.blendM);
  }
}

function boxAround(points: readonly { x: number; y: number }[], reachM: number) {
  // Without points, `Math.min` and `Math.max` would return infinities, so an empty spline gets a
  // box of no size at the origin.
  if (points.length === 0) return { minX: 0, maxX: 0, minY: 0, maxY: 0 };
  // Rounded up so that the box never falls short of the edit by part of a unit.
  const reach = Math.ceil(reachM * UNITS_PER_METRE);
  const xs = points.map((point) => point.x);
  const ys = points.map((point) => point.y);
  return {
    minX: Math.min(...xs) - reach,
    maxX: Math.max(...xs) + reach,
    minY: Math.min(...ys) - reach,
    maxY: Math.max(...ys) + reach,
  };
}
