/*
 * Holds the base colour of each biome and the arithmetic for blending: mixColour may be applied
 * repeatedly without rounding losses, and clampChannel makes the final byte.
 */
import { table } from "@brindova/content/table";
import type { BiomeId } from "@brindova/content/world-terrain/biomes";

/** The colours that all maps share. Between two steps they are real numbers; only a painted pixel is rounded. */

export type Colour = readonly [red: number, green: number, blue: number];

export const BIOME_COLOURS = table<Record<BiomeId, Colour>>({
  DEEP_OCEAN: [10, 42, 76],
  SHALLOW_REEF: [48, 178, 174],
  SAND_BEACH: [232, 214, 162],
  COASTAL_MEADOW: [142, 188, 86],
  DENSE_FOREST: [28, 102, 46],
  PINE_HIGHLAND: [34, 96, 74],
  ROCKY_FOOTHILLS: [136, 134, 124],
  MOUNTAIN_SLOPE: [128, 126, 122],
  MOUNTAIN_PEAK: [232, 240, 246],
  RIVER_WATER: [46, 154, 188],
  REED_MARSH: [64, 144, 86],
  WIND_CLIFFS: [116, 126, 122],
  BASALT_PLAIN: [66, 68, 74],
  VOLCANIC_PEAK: [86, 62, 58],
  LAVA_FISSURE: [248, 128, 38],
  PALE_SHOAL: [186, 192, 152],
});

/**
 * A share of 0 gives a, 1 gives b, and anything outside is clamped, so a blend never overshoots.
 * Half way from sand to meadow is [187, 201, 124].
 */
export function mixColour(a: Colour, b: Colour, share: number): Colour {
  const t = Math.min(1, Math.max(0, share));
  return [a[0] + (b[0] - a[0]) * t, a[1] + (b[1] - a[1]) * t, a[2] + (b[2] - a[2]) * t];
}

/**
 * For example, 254.6 becomes 255 and -3 becomes 0.
 */
export function clampChannel(value: number): number {
  return Math.min(255, Math.max(0, Math.round(value)));
}
