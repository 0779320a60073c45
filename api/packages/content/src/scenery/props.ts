/*
 * Defines what a piece of scenery is and builds it. The scatterers and the placed edits settle a
 * place, a sprite and a width, and makeSceneryProp derives the rest: the height from the sprite's
 * proportions, the kind from the sprite, and solidity from the kind unless the caller decides it.
 */
import { deepFreeze } from "../table";
import type { RegionId } from "../world-geography/regions";
import { featureKindOfSprite, type PatchFeatureKind } from "../world-terrain/patch-ops";

/** Something that stands on the ground: nothing of it is stored, every machine finds the same. */
export interface SceneryProp {
  /**
   * Also the seed of the prop's variant in looks.ts, so another id changes its turn and shown
   * size.
   */
  id: string;
  /** The foot, in world units. */
  wx: number;
  /**
   * Grows to the south; views are sorted by it.
   */
  wy: number;
  worldW: number;
  worldH: number;
  kind: PatchFeatureKind;
  spriteKey: string;
  tier: SceneryTier;
  region: RegionId;
  /** Whether the renderer treats it as solid. */
  collidable: boolean;
}

/** Small things, groves and cliffs, mountains, massifs. */
export type SceneryTier = "S" | "M" | "L" | "XL";

/** Height over width. */
// biome-ignore format: three sprites a line
export const SCENERY_SPRITE_ASPECTS = deepFreeze({
  "mtn-alpine-twin": 166 / 211, "mtn-granite-crag": 141 / 187, "mtn-terraced-ridge": 129 / 233,
  "mtn-coastal-headland": 123 / 216, "mtn-volcanic-peak": 141 / 206, "mtn-foothill-massif": 128 / 210,
  "mtn-pass-buttress": 131 / 243, "mtn-limestone-spire": 137 / 175, "tree-oak": 353 / 276,
  "tree-pine": 353 / 280, "tree-jacaranda": 353 / 276, "tree-ancient-canopy": 390 / 290,
  "tree-cedar-pale": 348 / 280, "tree-basalt-gnarled": 353 / 280, "tree-marsh-willow": 353 / 276,
  "tree-alpine-frost": 348 / 280, "rock-boulders-granite": 200 / 254, "rock-boulders-basalt": 202 / 261,
  "shrub-wildflower": 200 / 280, "flower-sea-aster": 180 / 240, "flower-sunfoil": 180 / 240,
  "flower-coral-bell": 180 / 240, "flower-star-bloom": 180 / 240, "fern-giant": 200 / 260,
  "bush-berry": 210 / 260, "reed-cattail": 280 / 180, "water-lilypad": 120 / 220,
  "log-mossy": 140 / 260, "grove-highland": 362 / 272, "rock-cliff-sandstone": 248 / 264,
  "rock-boulders-moss": 202 / 260, "water-tidepool": 140 / 254, "water-seastack": 230 / 210,
  "rock-cliff-limestone": 239 / 257, "rock-cliff-basalt": 247 / 266,
});

/**
 * A new sprite needs its proportions in the table above before makeSceneryProp accepts it.
 */
export type ScenerySprite = keyof typeof SCENERY_SPRITE_ASPECTS;

export interface SceneryPlace {
  id: string;
  wx: number;
  wy: number;
  tier: SceneryTier;
  region: RegionId;
}

/**
 * Decides only where the caller says nothing about solidity.
 */
const SOLID_KINDS: ReadonlySet<PatchFeatureKind> = new Set(["tree", "grove", "rock", "cliff"]);

/**
 * The height follows from the rounded width and is at least 16. An oak 108 wide is 108 * 353 /
 * 276, so 138 high; a lilypad 20 wide would come to 11 and is raised to 16.
 */
export function makeSceneryProp(
  place: SceneryPlace,
  spriteKey: ScenerySprite,
  widthWu: number,
  collidable = SOLID_KINDS.has(featureKindOfSprite(spriteKey)),
): SceneryProp {
  const worldW = Math.round(widthWu);
  return {
    id: place.id,
    wx: place.wx,
    wy: place.wy,
    worldW,
    worldH: Math.max(16, Math.round(worldW * SCENERY_SPRITE_ASPECTS[spriteKey])),
    kind: featureKindOfSprite(spriteKey),
    spriteKey,
    tier: place.tier,
    region: place.region,
    collidable,
  };
}
