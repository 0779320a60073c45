/*
 * Derives ground cover, tree canopy and a plant kind for one point from its biome, slope,
 * elevation and edited terrain state. Sea, lava and river points are settled first; on land, cover
 * and canopy are summed from bonuses and cuts, then faded towards the shore and the heights. The
 * plant kind comes last because it depends on both densities.
 */
import type { RegionId } from "../world-geography/regions";
import type { BiomeId } from "./biomes";
import { clamp01 } from "./noise";
import type { TerrainPatchState } from "./patch-apply";

export type FloraKind =
  "none" | "coastal_kelp" | "marsh_reed" | "pine" | "broadleaf" | "moss_basalt" | "fern_highland" | "meadow";

export interface Vegetation {
  /** Density of the ground cover, from 0 to 1. */
  vegetation: number;
  /** Density of the tree tops, from 0 to 1. */
  canopy: number;
  floraKind: FloraKind;
}

/**
 * One shared object for all bare points, frozen so that no caller can change it for the others.
 */
const BARE: Vegetation = Object.freeze({ vegetation: 0, canopy: 0, floraKind: "none" });

const WOODED: ReadonlySet<BiomeId> = new Set(["DENSE_FOREST", "PINE_HIGHLAND"]);
const ROCKY: ReadonlySet<BiomeId> = new Set([
  "ROCKY_FOOTHILLS",
  "MOUNTAIN_SLOPE",
  "BASALT_PLAIN",
  "WIND_CLIFFS",
]);

/** What grows at a point. `state` is the ground after the live edits. */
export function vegetationOf(
  region: RegionId,
  biome: BiomeId,
  elevation: number,
  slope: number,
  reefFactor: number,
  state: Readonly<TerrainPatchState>,
): Vegetation {
  const { coastDist, riverFactor, forest } = state;
  if (coastDist <= 0) return biome === "SHALLOW_REEF" ? kelpOf(reefFactor, coastDist) : BARE;
  if (state.lavaFactor >= 0.42 || riverFactor >= 0.52) return BARE;

  const wooded = WOODED.has(biome);
  const rocky = ROCKY.has(biome);
  // Damp ground helps plants: the bonus grows from 0 at a river factor of 0.08 to 0.38 at 0.42,
  // with 0.19 at 0.25.
  const riverBonus = riverFactor > 0.08 ? 0.38 * clamp01((riverFactor - 0.08) / 0.34) : 0;
  const snowCut = 0.9 * state.snowFactor;
  const lavaCut = 1.6 * state.lavaFactor;
  const steepCut = 0.85 * Math.max(0, slope - 0.42);
  // The sum is scaled by two fades: from 0 at 8 units inland to 1 at 83, and from 1 at elevation
  // 0.66 down to 0 at 0.88.
  const vegetation = clamp01(
    (coverOf(biome, wooded, rocky) +
      0.25 * forest +
      0.24 * state.marshFactor +
      riverBonus -
      snowCut -
      lavaCut -
      steepCut) *
      clamp01((coastDist - 8) / 75) *
      clamp01(1 - Math.max(0, elevation - 0.66) / 0.22),
  );
  const crowns = wooded
    ? 0.58 + 0.46 * forest + 0.25 * riverBonus - 0.35 * slope
    : 0.55 * forest + 0.35 * riverBonus - 0.5 * state.sandFactor - 0.55 * slope - (rocky ? 0.28 : 0.08);
  // Trees need more shelter than ground cover: they start 22 units inland, are unhindered from
  // 112, and end at elevation 0.84.
  const canopy = clamp01(
    (crowns - snowCut - lavaCut) *
      clamp01((coastDist - 22) / 90) *
      clamp01(1 - Math.max(0, elevation - 0.64) / 0.2),
  );
  return {
    vegetation,
    canopy,
    floraKind: floraOf(region, biome, rocky, vegetation, canopy, state.marshFactor),
  };
}

/**
 * Here coastDist is zero or negative. The shore part falls from 0.45 at the coast to 0.225 at -110
 * and 0 at -220, beyond which only the reef counts.
 */
function kelpOf(reefFactor: number, coastDist: number): Vegetation {
  const vegetation = clamp01(0.7 * reefFactor + 0.45 * Math.max(0, 1 + coastDist / 220));
  return { vegetation, canopy: 0, floraKind: vegetation > 0.2 ? "coastal_kelp" : "none" };
}

function coverOf(biome: BiomeId, wooded: boolean, rocky: boolean): number {
  if (wooded) return 0.88;
  if (biome === "REED_MARSH") return 0.84;
  if (biome === "COASTAL_MEADOW") return 0.76;
  if (biome === "PALE_SHOAL") return 0.52;
  return rocky ? 0.28 : 0.22;
}

function floraOf(
  region: RegionId,
  biome: BiomeId,
  rocky: boolean,
  vegetation: number,
  canopy: number,
  marshFactor: number,
): FloraKind {
  // The first match wins, so marshy ground gives reeds even in a pine or broadleaf biome.
  if (biome === "REED_MARSH" || marshFactor >= 0.4) return "marsh_reed";
  if (biome === "PINE_HIGHLAND") return "pine";
  if (biome === "DENSE_FOREST") return "broadleaf";
  if (region === "dark-basalt" && canopy < 0.38) return "moss_basalt";
  if (rocky) return vegetation >= 0.24 ? "fern_highland" : "none";
  return vegetation >= 0.18 ? "meadow" : "none";
}
