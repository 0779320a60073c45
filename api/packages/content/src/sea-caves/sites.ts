/*
 * Lists the sea-caves as they were authored, before they are fitted to the ground. The order of
 * the list is part of the data: `SEA_CAVE_ENTRANCES` joins each site with the entry of
 * `SEA_CAVE_PLACES` at the same index and replaces its `x` and `y`. A site inserted in the middle
 * without generating the places again would give each later cave the mouth of another.
 */
import { deepFreeze } from "../table";
import type { RegionId } from "../world-geography/regions";

export type SeaCaveTier = "TIER_1" | "TIER_2" | "TIER_3";

/** Where a sea-cave is meant to open, in legacy units. */
export interface SeaCaveSite {
  /**
   * Also the key into the table of finds. The prefix "cove-" has an effect: `wishedCaveMouth` then
   * shifts the cave along with the Driftline anchor instead of converting its coordinates.
   */
  id: string;
  name: string;
  /**
   * `suitsSeaCave` accepts ground of this region only, so a region that doesn't lie near the
   * coordinates leaves the cave at its wished point.
   */
  region: RegionId;
  /**
   * In the list the tiers follow the levels: 1 to 7, 8 to 16, then 25 and 34. The type does not
   * enforce it.
   */
  tier: SeaCaveTier;
  recommendedLevel: number;
  /**
   * `SeaCaveEntrance` is the same type with world units in these fields, so the compiler can't
   * tell them apart. Clover Hollow Grotto has 13_480_000 here and 1_342_734 as an entrance.
   */
  x: number;
  y: number;
  description: string;
}

// biome-ignore format: a cave a paragraph
export const SEA_CAVE_SITES: readonly SeaCaveSite[] = deepFreeze([
  { id: "cove-north-ridge", name: "Driftline Sea-Cave", region: "coastal-meadow", tier: "TIER_1", recommendedLevel: 1, x: 24_075_971, y: 31_097_672,
    description: "Briny sinkhole in the sandstone bluff just inland of Radiroziz Evez." },
  { id: "cove-east-bluff", name: "Gullsreach Cavern", region: "coastal-meadow", tier: "TIER_1", recommendedLevel: 2, x: 24_076_688, y: 31_098_263,
    description: "Tide-carved tunnel mouth beneath the eastern Driftline ridge." },
  { id: "cove-west-hollow", name: "Kelp-Root Burrows", region: "coastal-meadow", tier: "TIER_1", recommendedLevel: 3, x: 24_074_936, y: 31_097_057,
    description: "Moss-draped fissure leading into flooded smuggler galleries." },
  { id: "clover-hollow-grotto", name: "Clover Hollow Grotto", region: "coastal-meadow", tier: "TIER_1", recommendedLevel: 2, x: 13_480_000, y: 28_860_000,
    description: "Fern-hung limestone grotto carved into the Whispering Creek valley wall." },
  { id: "shingle-arch-cavern", name: "Shingle Arch Cavern", region: "coastal-meadow", tier: "TIER_1", recommendedLevel: 4, x: 8_340_000, y: 31_760_000,
    description: "Salt-scoured sea-arch tunnel beneath the towering Western Shingle cliffs." },
  { id: "cascade-gorge-cavern", name: "Cascade Gorge Cavern", region: "coastal-meadow", tier: "TIER_1", recommendedLevel: 5, x: 16_810_000, y: 37_520_000,
    description: "Mist-slick gallery hidden beside the Twin Waterfall Gorge cliffs." },
  { id: "cindercrest-lava-tube", name: "Cindercrest Lava Tube", region: "coastal-meadow", tier: "TIER_1", recommendedLevel: 7, x: 17_280_000, y: 33_280_000,
    description: "Warm obsidian-ribbed lava tube along the lower flank of Mount Cindercrest." },
  { id: "reedbank-burrow", name: "Reedbank Sluice Cave", region: "reed-marsh", tier: "TIER_2", recommendedLevel: 8, x: 4_472_305, y: 13_394_504,
    description: "Sunken marshstone culvert overrun with hungry burrowers." },
  { id: "gale-reach-fissure", name: "Gale Reach Fissure", region: "wind-cliffs", tier: "TIER_2", recommendedLevel: 16, x: 16_525_409, y: 6_329_791,
    description: "Howling limestone gallery cut beneath the cliffside thermals." },
  { id: "pale-shoals-grotto", name: "Pale Shoals Grotto", region: "pale-shoals", tier: "TIER_2", recommendedLevel: 16, x: 28_548_908, y: 34_482_101,
    description: "Chalk-white tidal vault gleaming with glass-gnawing mites." },
  { id: "basalt-undervault", name: "Basalt Undervault", region: "dark-basalt", tier: "TIER_3", recommendedLevel: 25, x: 41_897_474, y: 6_605_830,
    description: "Hexagonal obsidian shafts sheltering ancient wayfarer coffers." },
  { id: "starlight-chasm", name: "Starlight Chasm", region: "luminous-reef", tier: "TIER_3", recommendedLevel: 34, x: 62_838_677, y: 37_752_058,
    description: "Bioluminescent reef labyrinth guarded by rabid pack squeakers." },
]);
