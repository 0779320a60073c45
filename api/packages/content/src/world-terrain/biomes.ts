/*
 * Names the biome of a piece of ground from its region, relief and patched state, and tells which
 * biomes can be walked on. The rules run from sea to shore to impassable ground to vegetation and
 * bare land, so moving one changes the result wherever two of them hold.
 */
import type { RegionId } from "../world-geography/regions";
import type { TerrainPatchState } from "./patch-apply";

/**
 * A new member counts as passable until it is added to `IMPASSABLE`.
 */
export type BiomeId =
  | "DEEP_OCEAN"
  | "SHALLOW_REEF"
  | "SAND_BEACH"
  | "PALE_SHOAL"
  | "LAVA_FISSURE"
  | "RIVER_WATER"
  | "VOLCANIC_PEAK"
  | "MOUNTAIN_PEAK"
  | "REED_MARSH"
  | "PINE_HIGHLAND"
  | "DENSE_FOREST"
  | "MOUNTAIN_SLOPE"
  | "ROCKY_FOOTHILLS"
  | "WIND_CLIFFS"
  | "BASALT_PLAIN"
  | "COASTAL_MEADOW";

/** The biomes that nobody stands on. */
const IMPASSABLE: ReadonlySet<BiomeId> = new Set([
  "LAVA_FISSURE",
  "RIVER_WATER",
  "MOUNTAIN_PEAK",
  "VOLCANIC_PEAK",
]);

/**
 * Looks at the biome alone; `DEEP_OCEAN` and `SHALLOW_REEF` count as passable here.
 */
export function isPassable(biome: BiomeId): boolean {
  return !IMPASSABLE.has(biome);
}

/** The forest density from which open ground is woodland. */
const WOODLAND_FROM: Readonly<Record<RegionId, number>> = {
  "coastal-meadow": 0.35,
  "reed-marsh": 0.35,
  "wind-cliffs": 0.35,
  "dark-basalt": 0.52,
  "luminous-reef": 0.35,
  "pale-shoals": 0.42,
};

/** The first rule that holds names the biome. `state` is the ground after the live edits. */
export function biomeOf(
  region: RegionId,
  elevation: number,
  slope: number,
  reefFactor: number,
  state: Readonly<TerrainPatchState>,
): BiomeId {
  const { coastDist, sandFactor, rockFactor } = state;
  // `coastDist` is negative at sea. This comes before the override, so an edit cannot rename
  // ground beyond -20.
  if (coastDist < -20) return coastDist < -145 && reefFactor < 0.45 ? "DEEP_OCEAN" : "SHALLOW_REEF";
  // An override also beats lava, rivers and peaks, and with them their impassability.
  if (state.biomeOverride) return state.biomeOverride;
  if (coastDist < 26) return region === "pale-shoals" && sandFactor < 0.35 ? "PALE_SHOAL" : "SAND_BEACH";
  if (state.lavaFactor >= LAVA_FROM) return "LAVA_FISSURE";
  if (state.riverFactor >= RIVER_FROM) return "RIVER_WATER";
  if (elevation >= PEAK_FROM) return region === "dark-basalt" ? "VOLCANIC_PEAK" : "MOUNTAIN_PEAK";
  if (state.marshFactor >= 0.44 && elevation < 0.5) return "REED_MARSH";
  // Woodland goes before the slope and rock rules: forest 0.5 at elevation 0.6 on gentle meadow
  // ground gives `PINE_HIGHLAND`, not `ROCKY_FOOTHILLS`.
  if (isWoodland(region, elevation, slope, state)) {
    return region === "wind-cliffs" || elevation >= 0.48 ? "PINE_HIGHLAND" : "DENSE_FOREST";
  }
  if (elevation >= 0.63 || (elevation >= 0.54 && slope >= 0.46)) return "MOUNTAIN_SLOPE";
  if (elevation >= 0.51 || rockFactor >= 0.46) return "ROCKY_FOOTHILLS";
  if (sandFactor >= 0.48) return region === "pale-shoals" ? "PALE_SHOAL" : "SAND_BEACH";
  if (region === "wind-cliffs") return "WIND_CLIFFS";
  if (region === "dark-basalt") return "BASALT_PLAIN";
  return region === "pale-shoals" ? "PALE_SHOAL" : "COASTAL_MEADOW";
}

/** From these factors on, inland ground is impassable. */
export const LAVA_FROM = 0.48;
export const RIVER_FROM = 0.52;
/**
 * Compared with the elevation, not with a factor of the state.
 */
export const PEAK_FROM = 0.78;

/**
 * Every condition must hold. The coast limit of 30 lies above the shore's 26, so a narrow strip
 * behind the beach stays open however dense its forest.
 */
function isWoodland(
  region: RegionId,
  elevation: number,
  slope: number,
  state: Readonly<TerrainPatchState>,
): boolean {
  return (
    !state.inTerrace &&
    !state.inRoute &&
    state.coastDist >= 30 &&
    elevation < 0.72 &&
    slope < 0.5 &&
    state.rockFactor < 0.62 &&
    state.sandFactor < 0.48 &&
    state.snowFactor < 0.48 &&
    state.forest >= WOODLAND_FROM[region]
  );
}
