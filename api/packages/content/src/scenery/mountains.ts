/*
 * Scatters mountains of two classes with one routine, steered by a table of settings for each. A
 * cell with no high country at five looks stays empty. Otherwise each slot offers one hashed
 * point, which must be high enough and not sit below its surroundings; the points are ranked, and
 * the best are taken as long as they keep apart and away from the coast. Nothing is remembered
 * between calls, so the same cell gives the same mountains.
 */
import { signedCoastDistance } from "../world-geography/coast";
import { hashCell } from "../world-geography/hash";
import type { RegionId } from "../world-geography/regions";
import { LEGACY_TO_WORLD_SCALE, WORLD_DIMENSIONS } from "../world-geography/units";
import { type MacroSample, sampleMacro } from "../world-terrain/sampler";
import { makeSceneryProp, type SceneryProp, type ScenerySprite } from "./props";

/** How a class of mountains is scattered. Lengths are legacy units, but for the size of a cell. */
interface MountainClass {
  tier: "L" | "XL";
  /**
   * The cell's legacy side in world units, equal to the tier's size in index.ts: 65,536 legacy
   * units make 6528.
   */
  cellSizeWu: number;
  /** Slots along a side of the cell. */
  slots: number;
  /**
   * Side of a slot. Slots times pitch must span the cell: 4 * 16,384 = 65,536.
   */
  slotPitch: number;
  /**
   * A slot uses two salts in a row, so a step below 2 would make neighbouring slots share a roll.
   */
  saltStep: number;
  firstSalt: number;
  leastElevation: number;
  /** A mountain must rise above the mean of its surroundings, give or take this. */
  peakMargin: number;
  probeDistance: number;
  /**
   * What full snow adds to the rank. It doesn't help a point over leastElevation.
   */
  snowScore: number;
  /**
   * Holds between mountains of the same cell; other cells are not looked at.
   */
  spacing: number;
  leastCoastDistance: number;
  leastWidth: number;
  widthSpread: number;
}

const LARGE: MountainClass = {
  tier: "L",
  cellSizeWu: 6528,
  slots: 4,
  slotPitch: 65_536 / 4,
  saltStep: 11,
  firstSalt: 301,
  leastElevation: 0.58,
  peakMargin: 0.02,
  probeDistance: 18_000,
  snowScore: 0.25,
  spacing: 42_000,
  leastCoastDistance: 3500,
  leastWidth: 28_000,
  widthSpread: 36_000,
};

/** In world units. */
export const WIDEST_LARGE_MOUNTAIN = (LARGE.leastWidth + LARGE.widthSpread) * LEGACY_TO_WORLD_SCALE;

const EXTRA_LARGE: MountainClass = {
  tier: "XL",
  cellSizeWu: 104_448,
  slots: 3,
  slotPitch: 1_048_576 / 3,
  saltStep: 13,
  firstSalt: 401,
  leastElevation: 0.57,
  peakMargin: 0.015,
  probeDistance: 240_000,
  snowScore: 0.3,
  spacing: 520_000,
  leastCoastDistance: 28_000,
  leastWidth: 750_000,
  widthSpread: 800_000,
};

const MOST = 2;
const LOWEST_MOUNTAIN_COUNTRY = 0.45;

export function scatterLargeMountains(column: number, row: number): SceneryProp[] {
  return scatterMountains(LARGE, column, row);
}

export function scatterExtraLargeMountains(column: number, row: number): SceneryProp[] {
  return scatterMountains(EXTRA_LARGE, column, row);
}

/**
 * A point that passed the tests of height. The slot goes into the prop's id, the roll picks width
 * and sprite, and the score serves for ranking alone.
 */
interface Candidate {
  slot: number;
  x: number;
  y: number;
  roll: number;
  macro: MacroSample;
  score: number;
}

function scatterMountains(kind: MountainClass, column: number, row: number): SceneryProp[] {
  if (isLowland(kind, column, row)) return [];
  const taken: Candidate[] = [];
  const spacing = kind.spacing * LEGACY_TO_WORLD_SCALE;
  // The order matters: the highest score is placed first, and a lesser peak too near to it gives
  // way.
  for (const candidate of candidatesIn(kind, column, row)) {
    if (taken.length === MOST) break;
    const { x, y } = candidate;
    if (taken.some((other) => (other.x - x) ** 2 + (other.y - y) ** 2 < spacing * spacing)) continue;
    if (signedCoastDistance(x, y) < kind.leastCoastDistance * LEGACY_TO_WORLD_SCALE) continue;
    taken.push(candidate);
  }
  return taken.map(({ slot, x, y, roll, macro }) => {
    const place = { id: `feat:${kind.tier}:${column}:${row}:${slot}`, wx: x, wy: y };
    // For a large mountain, roll 100,000 leaves 28,000 of the spread, so 56,000 legacy units or
    // 5578 world units once rounded.
    const width = (kind.leastWidth + (roll % kind.widthSpread)) * LEGACY_TO_WORLD_SCALE;
    return makeSceneryProp(
      { ...place, tier: kind.tier, region: macro.region },
      mountainSprite(macro.region, macro.elevation, macro.snowW, macro.lavaW, roll),
      width,
    );
  });
}

/**
 * Five samples spare an empty cell the work on all its slots. One look at or above the limit is
 * enough to go on.
 */
function isLowland({ cellSizeWu }: MountainClass, column: number, row: number): boolean {
  const looks = [
    [0.5, 0.5],
    [0.2, 0.2],
    [0.8, 0.2],
    [0.2, 0.8],
    [0.8, 0.8],
  ];
  return looks.every(
    ([east, south]) =>
      sampleMacro((column + east) * cellSizeWu, (row + south) * cellSizeWu).macroElev <
      LOWEST_MOUNTAIN_COUNTRY,
  );
}

/** The peaks of the cell, the most imposing first. */
function candidatesIn(kind: MountainClass, column: number, row: number): Candidate[] {
  const candidates: Candidate[] = [];
  for (let slot = 0; slot < kind.slots ** 2; slot++) {
    const rollX = hashCell(column, row, kind.saltStep * slot + kind.firstSalt);
    const rollY = hashCell(column, row, kind.saltStep * slot + kind.firstSalt + 1);
    const x = column * kind.cellSizeWu + slotOffset(kind, slot % kind.slots, rollX);
    const y = row * kind.cellSizeWu + slotOffset(kind, Math.floor(slot / kind.slots), rollY);
    const macro = sampleMacro(x, y);
    // Tested before the surroundings, which cost four more samples.
    if (macro.elevation < kind.leastElevation) continue;
    // With a margin of 0.02 a point at 0.60 passes among surroundings of 0.61, but not of 0.63.
    if (macro.elevation + kind.peakMargin < surroundings(x, y, kind.probeDistance * LEGACY_TO_WORLD_SCALE)) {
      continue;
    }
    const score = macro.elevation + kind.snowScore * macro.snowW;
    // The xor of two numbers is signed in JavaScript; >>> 0 makes it unsigned, without which the
    // remainders taken later could be negative and give no sprite.
    candidates.push({ slot, x, y, roll: (rollX ^ rollY) >>> 0, macro, score });
  }
  return candidates.sort((a, b) => b.score - a.score);
}

/**
 * The point falls between 0.2 and 0.8 of its slot, so those of adjoining slots can't touch. For a
 * large mountain, place 1 and roll 5000 give 16,384 + 3276.8 + 5000, rounded to 24,661 legacy
 * units.
 */
function slotOffset({ slotPitch }: MountainClass, place: number, roll: number): number {
  const legacy = Math.round(place * slotPitch + 0.2 * slotPitch + (roll % Math.floor(0.6 * slotPitch)));
  return legacy * LEGACY_TO_WORLD_SCALE;
}

/** The mean elevation to the east, west, south and north. */
function surroundings(x: number, y: number, distance: number): number {
  // North and south stop at the world's edge, where a sample may lie nearer than the distance
  // asked for. East and west are passed on unclamped.
  const south = Math.min(WORLD_DIMENSIONS.height - 1, y + distance);
  const north = Math.max(0, y - distance);
  return (
    (sampleMacro(x + distance, y).elevation +
      sampleMacro(x - distance, y).elevation +
      sampleMacro(x, south).elevation +
      sampleMacro(x, north).elevation) /
    4
  );
}

/**
 * The first case that fits wins: volcanoes, then snow or great height, then the region. Cliffs at
 * 0.78 thus get an alpine sprite, not a limestone spire. The roll must be a whole number of 0 or
 * more, as it indexes the lists.
 */
export function mountainSprite(
  region: RegionId,
  elevation: number,
  snowW: number,
  lavaW: number,
  roll: number,
): ScenerySprite {
  if (region === "dark-basalt" && (lavaW > 0.12 || (snowW < 0.18 && elevation >= 0.76 && roll % 11 === 0))) {
    return "mtn-volcanic-peak";
  }
  if (snowW >= 0.34 || elevation >= 0.78) {
    return (["mtn-alpine-twin", "mtn-terraced-ridge", "mtn-pass-buttress"] as const)[roll % 3];
  }
  if (region === "wind-cliffs") return roll % 2 === 0 ? "mtn-limestone-spire" : "mtn-pass-buttress";
  if (region === "pale-shoals" || region === "coastal-meadow") {
    return (["mtn-granite-crag", "mtn-foothill-massif", "mtn-coastal-headland"] as const)[roll % 3];
  }
  return "mtn-granite-crag";
}
