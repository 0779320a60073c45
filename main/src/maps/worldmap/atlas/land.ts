/*
 * Works out height, biome and snow for a single point of land. Points in the coastal meadow are
 * first offered to the starter island, whose answer is final if there is one. Elsewhere the height
 * is mixed from the large-scale fields and ridge noise, and the biome is then chosen from that
 * height, the region and the distance to the coast.
 */
import { type MacroFields, sampleMacroFields } from "@brindova/content/world-geography/rasters";
import type { BiomeId } from "@brindova/content/world-terrain/biomes";
import { ridgeNoise } from "@brindova/content/world-terrain/noise";
import { sampleStarterIsland } from "@brindova/content/world-terrain/starter-island";

/** The ground as it looks from far above. */
export interface AtlasGround {
  heightM: number;
  biome: BiomeId;
  snow: number;
  inRoute: boolean;
  inWaterfall: boolean;
}

/** `coastPixels` is the way to the coast in pixels, each of that many world units. */
export function atlasGround(x: number, y: number, coastPixels: number, pixelSize: number): AtlasGround {
  const macro = sampleMacroFields(x, y);
  // The island sampler is given the distance in world units, hence the multiplication.
  const island =
    macro.region === "coastal-meadow" ? sampleStarterIsland(x, y, coastPixels * pixelSize) : undefined;
  if (island) {
    const { heightM, biomeOverride, inRoute, inWaterfall, snowFactor } = island;
    return { heightM, biome: biomeOverride ?? "COASTAL_MEADOW", snow: snowFactor, inRoute, inWaterfall };
  }
  const noise = 0.65 * ridgeNoise(x * 0.015, y * 0.015) + 0.35 * ridgeNoise(x * 0.06, y * 0.06);
  const elevation = Math.min(1, Math.max(0, macro.macroElev * 0.72 + noise * 0.34));
  // Heights rise over the first 5 pixels from the coast, whatever the zoom: full elevation gives
  // 1.5 + 145 = 146.5 m inland, but 30.5 m at 1 pixel.
  const heightM = 1.5 + elevation ** 1.45 * 145 * Math.min(1, coastPixels / 5);
  // Snow begins above 108 m and is complete at 136 m, so 122 m gives 0.5.
  const isSnowy = heightM > 108 && macro.region !== "dark-basalt";
  return {
    heightM,
    biome: atlasBiome(macro, heightM, noise, coastPixels),
    snow: isSnowy ? Math.min(1, (heightM - 108) / 28) : 0,
    inRoute: false,
    inWaterfall: false,
  };
}

function atlasBiome(macro: MacroFields, heightM: number, noise: number, coastPixels: number): BiomeId {
  const { region } = macro;
  const isBasalt = region === "dark-basalt";
  // The first match wins, so the order of these checks matters. The shore comes first and stays
  // beach even where a river or lava meets it.
  if (coastPixels <= 1.8) return region === "pale-shoals" ? "PALE_SHOAL" : "SAND_BEACH";
  if (isBasalt && (macro.lavaW > 0.25 || (heightM > 118 && noise > 0.74))) return "LAVA_FISSURE";
  // Asked before the heights, so that rivers still show on mountains.
  if (macro.riverW > 0.38) return "RIVER_WATER";
  if (heightM > 105) return isBasalt ? "VOLCANIC_PEAK" : "MOUNTAIN_PEAK";
  if (heightM > 62) return isBasalt ? "BASALT_PLAIN" : "MOUNTAIN_SLOPE";
  if (macro.marshW > 0.35 || (region === "reed-marsh" && heightM < 22)) return "REED_MARSH";
  // Only heights up to 62 m get this far.
  if (isBasalt) return heightM > 28 ? "BASALT_PLAIN" : "ROCKY_FOOTHILLS";
  if (region === "wind-cliffs") return heightM > 30 ? "WIND_CLIFFS" : "PINE_HIGHLAND";
  if (region === "pale-shoals") return heightM > 26 ? "ROCKY_FOOTHILLS" : "PALE_SHOAL";
  // Noise frays the edge of the woods: a forest value of 0.4 passes with noise 0.6 (0.55) but not
  // with 0.5 (0.525).
  if (macro.macroForest + noise * 0.25 > 0.54) return heightM > 38 ? "PINE_HIGHLAND" : "DENSE_FOREST";
  return "COASTAL_MEADOW";
}
