/*
 * Checks the order and the thresholds of the biome rules, one row for each case. A row names only
 * what differs from a plain meadow, and many values lie exactly on a limit or just short of it.
 */
import { expect, test } from "vitest";
import type { RegionId } from "../world-geography/regions";
import { biomeOf } from "./biomes";
import type { TerrainPatchState } from "./patch-apply";

/**
 * On its own this state matches no special rule: forest 0.1 is below every woodland limit and the
 * coast is far away.
 */
const meadow: TerrainPatchState = {
  heightM: 5,
  coastDist: 500,
  riverFactor: 0,
  snowFactor: 0,
  lavaFactor: 0,
  marshFactor: 0,
  sandFactor: 0,
  rockFactor: 0,
  forest: 0.1,
  inRoute: false,
  inTerrace: false,
  clearFoliage: false,
  inaccessible: false,
  biomeOverride: null,
};

/**
 * The four extra facts are separate arguments of `biomeOf`; the rest are patch state.
 */
interface Facts extends Partial<TerrainPatchState> {
  region?: RegionId;
  elevation?: number;
  slope?: number;
  reef?: number;
}
// biome-ignore format: a row a line
const rows: [facts: Facts, biome: string][] = [
  [{ coastDist: -146 }, "DEEP_OCEAN"],
  [{ coastDist: -146, reef: 0.45 }, "SHALLOW_REEF"],
  [{ coastDist: -21, biomeOverride: "DENSE_FOREST" }, "SHALLOW_REEF"],
  [{ coastDist: -20, biomeOverride: "DENSE_FOREST" }, "DENSE_FOREST"],
  [{ coastDist: -20, lavaFactor: 1 }, "SAND_BEACH"],
  [{ coastDist: 25, region: "pale-shoals" }, "PALE_SHOAL"],
  [{ coastDist: 25, region: "pale-shoals", sandFactor: 0.35 }, "SAND_BEACH"],
  [{ lavaFactor: 0.48, riverFactor: 0.52 }, "LAVA_FISSURE"],
  [{ riverFactor: 0.52, elevation: 0.9 }, "RIVER_WATER"],
  [{ elevation: 0.78 }, "MOUNTAIN_PEAK"],
  [{ elevation: 0.78, region: "dark-basalt" }, "VOLCANIC_PEAK"],
  [{ marshFactor: 0.44, forest: 1 }, "REED_MARSH"],
  [{ forest: 0.35 }, "DENSE_FOREST"],
  [{ forest: 0.35, inRoute: true }, "COASTAL_MEADOW"],
  [{ forest: 0.35, coastDist: 29 }, "COASTAL_MEADOW"],
  [{ forest: 0.35, region: "wind-cliffs" }, "PINE_HIGHLAND"],
  [{ forest: 0.51, region: "dark-basalt" }, "BASALT_PLAIN"],
  [{ elevation: 0.54, slope: 0.46 }, "MOUNTAIN_SLOPE"],
  [{ elevation: 0.54 }, "ROCKY_FOOTHILLS"],
  [{ sandFactor: 0.48 }, "SAND_BEACH"],
  [{ region: "wind-cliffs" }, "WIND_CLIFFS"],
];
test.each(rows)(
  "%o is %s",
  ({ region = "coastal-meadow", elevation = 0.3, slope = 0, reef = 0, ...state }, biome) => {
    // The row's state is spread last so that it overrides the meadow's values.
    expect(biomeOf(region, elevation, slope, reef, { ...meadow, ...state })).toBe(biome);
  },
);
