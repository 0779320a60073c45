/** The mouth of every sea-cave in world units. Written by tools/geography. */
export const SEA_CAVE_PLACES: readonly (readonly [x: number, y: number])[] = [
  [2398307, 3097768], // Driftline Sea-Cave
  [2399024, 3098359], // Gullsreach Cavern
  [2397272, 3097153], // Kelp-Root Burrows
  [1342734, 2874727], // Clover Hollow Grotto
  [830742, 3163594], // Shingle Arch Cavern
  [1674434, 3737344], // Cascade Gorge Cavern
  [1721250, 3315000], // Cindercrest Lava Tube
  [445484, 1334218], // Reedbank Sluice Cave
  [1646086, 630507], // Gale Reach Fissure
  [2843739, 3434741], // Pale Shoals Grotto
  [4173381, 658003], // Basalt Undervault
  [6259321, 3760459], // Starlight Chasm
];
