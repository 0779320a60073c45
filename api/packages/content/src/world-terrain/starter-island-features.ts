import { deepFreeze } from "../table";
import { fromLegacyCoords, LEGACY_REGION_ANCHORS, shiftByRegionAnchor } from "../world-geography/units";

/**
 * What the starter island is made of. Positions and widths are legacy units, heights metres, unless a comment
 * says otherwise.
 */
export const STARTER_ISLAND_BOUNDS = deepFreeze({
  minX: 5_800_000,
  maxX: 24_600_000,
  minY: 26_600_000,
  maxY: 42_600_000,
});

export const STARTER_VOLCANO = deepFreeze({
  x: 16_200_000,
  y: 31_800_000,
  baseRadius: 1_950_000,
  craterRadius: 310_000,
  lavaRadius: 185_000,
  peakHeightM: 156,
});
export const STARTER_LAKE = deepFreeze({ x: 15_000_000, y: 34_600_000, radius: 500_000, surfaceM: 46 });
export const STARTER_LAGOON = deepFreeze({ x: 9_150_000, y: 32_800_000, radius: 420_000 });
export const STARTER_MARSH = deepFreeze({
  x: 11_700_000,
  y: 39_400_000,
  radius: 1_050_000,
  fullRadius: 350_000,
});
export const STARTER_FALLS = deepFreeze({
  lipX: 15_650_000,
  lipY: 36_250_000,
  poolX: 15_750_000,
  poolY: 36_550_000,
  poolRadius: 270_000,
});

/** Village clearings, in world units. The first keeps its true distance from the Driftline anchor. */
export const STARTER_CLEARINGS = deepFreeze([
  {
    ...shiftByRegionAnchor({ x: 24_075_650, y: 31_097_850 }, LEGACY_REGION_ANCHORS.driftline),
    radius: 1920,
  },
  { ...fromLegacyCoords({ x: 13_438_016, y: 28_814_176 }), radius: 4800 },
  { ...fromLegacyCoords({ x: 8_286_656, y: 31_728_896 }), radius: 4800 },
  { ...fromLegacyCoords({ x: 8_286_656, y: 37_558_272 }), radius: 4800 },
  { ...fromLegacyCoords({ x: 16_872_224, y: 37_558_272 }), radius: 4800 },
]);

// biome-ignore format: a row a line
export const STARTER_RIDGES = deepFreeze([
  { from: [12_400_000, 35_100_000], to: [14_350_000, 34_200_000], heightM: 118, width: 1_150_000 },
  { from: [17_500_000, 34_200_000], to: [19_400_000, 33_300_000], heightM: 108, width: 1_050_000 },
  { from: [13_800_000, 36_700_000], to: [18_200_000, 36_400_000], heightM: 68,  width: 950_000 },
  { from: [8_600_000, 30_100_000],  to: [10_200_000, 31_300_000], heightM: 56,  width: 820_000 },
  { from: [8_800_000, 34_400_000],  to: [10_600_000, 35_400_000], heightM: 52,  width: 800_000 },
  { from: [19_900_000, 33_800_000], to: [21_400_000, 36_200_000], heightM: 64,  width: 900_000 },
  { from: [16_800_000, 28_600_000], to: [19_600_000, 29_100_000], heightM: 54,  width: 820_000 },
]);

/** A trail round the island, closed: its first point comes again at the end. */
// biome-ignore format: a few points a line
export const STARTER_ROUTE_LOOP = deepFreeze([
  [23_600_000, 31_150_000], [21_400_000, 30_400_000], [18_800_000, 29_500_000], [15_600_000, 29_050_000],
  [13_438_016, 28_900_000], [10_800_000, 29_700_000], [8_420_000, 31_750_000],  [8_050_000, 34_600_000],
  [8_350_000, 37_500_000],  [11_400_000, 38_400_000], [14_400_000, 38_000_000], [16_872_224, 37_500_000],
  [19_500_000, 36_400_000], [21_300_000, 34_200_000], [23_600_000, 31_150_000],
]);

/** A trail across the island, past the lake. */
// biome-ignore format: a few points a line
export const STARTER_ROUTE_SPUR = deepFreeze([
  [16_872_224, 37_500_000], [16_350_000, 35_700_000], [15_750_000, 34_350_000], [17_250_000, 33_300_000],
  [19_200_000, 32_100_000], [21_400_000, 30_400_000],
]);

/** From the lake north to the coast. */
// biome-ignore format: a few points a line
export const STARTER_LAKE_RIVER = deepFreeze([
  [14_900_000, 34_150_000], [14_450_000, 32_600_000], [14_050_000, 30_800_000], [13_880_000, 29_250_000],
  [13_700_000, 27_400_000],
]);

/** From the lake south, over the falls, to the coast. */
// biome-ignore format: a few points a line
export const STARTER_FALLS_RIVER = deepFreeze([
  [15_150_000, 35_050_000], [15_650_000, 36_250_000], [15_750_000, 36_550_000], [15_850_000, 38_100_000],
  [16_050_000, 39_900_000], [16_200_000, 41_400_000],
]);

export interface StarterIslandPlace {
  id: string;
  name: string;
  levelRange: string;
  /** World units. */
  x: number;
  y: number;
}

/** The places that the world map names on the starter island. */
// biome-ignore format: a row a line
export const STARTER_ISLAND_PLACES: readonly StarterIslandPlace[] = deepFreeze([
  { id: "driftline-cove",     name: "Radiroziz Evez",    levelRange: "Lv 1–2", x: 23_300_000, y: 31_200_000 },
  { id: "clover-valley",      name: "Whispering Creek",  levelRange: "Lv 2–3", x: 13_800_000, y: 29_400_000 },
  { id: "western-shingle",    name: "Western Cliffs",    levelRange: "Lv 3–4", x: 8_600_000,  y: 32_500_000 },
  { id: "sungrass-valley",    name: "Sungrass Meadows",  levelRange: "Lv 4–5", x: 9_600_000,  y: 37_800_000 },
  { id: "cascade-gorge",      name: "Twin Falls Gorge",  levelRange: "Lv 5–6", x: 15_900_000, y: 37_200_000 },
  { id: "mirror-tarn",        name: "Mirror Tarn",       levelRange: "Lv 6–7", x: 15_000_000, y: 34_600_000 },
  { id: "mount-cindercrest",  name: "Mt. Cindercrest",   levelRange: "Lv 6–7", x: 16_200_000, y: 31_800_000 },
  { id: "eastern-escarpment", name: "Eastern Overlook",  levelRange: "Lv 7–8", x: 20_600_000, y: 34_800_000 },
].map(fromLegacyCoords));
