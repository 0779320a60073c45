/*
 * Defines the six crops and decides who may plant them. The list of ids yields the CropId type,
 * which in turn makes the catalog hold exactly one row for each crop. A row links a crop to the
 * seed that is planted and the item that is harvested, and canPlantCrop reads its level from
 * there.
 */
import type { CROP_ITEM_IDS, SEED_ITEM_IDS } from "../items/ids";
import { table } from "../table";

/**
 * Item ids can't be built from these by a prefix: STARBLOOM_WHEAT grows from SEED_STARBLOOM and
 * gives CROP_STARBLOOM. Take them from the catalog row.
 */
export const CROP_IDS = Object.freeze([
  "SEA_OAT",
  "MARSH_BERRY",
  "CLIFF_ROOT",
  "VOLCANIC_PEPPER",
  "LUMINOUS_MELON",
  "STARBLOOM_WHEAT",
] as const);

export type CropId = (typeof CROP_IDS)[number];

export interface CropDefinition {
  id: CropId;
  name: string;
  /** The character level that planting takes. */
  minLevel: number;
  /**
   * Runs from 1 to 6 in the order of CROP_IDS, as the levels rise.
   */
  tier: number;
  regionLabel: string;
  seedItemId: (typeof SEED_ITEM_IDS)[number];
  harvestItemId: (typeof CROP_ITEM_IDS)[number];
  /** Without any care. */
  growDurationMs: number;
  /**
   * The amount before soil, tools and critters count: sea oats start from 3, and a scythe makes
   * that 4.
   */
  baseYield: number;
  xpReward: number;
  /**
   * A percentage out of 100, which is what all six rows hold at present.
   */
  seedReturnChancePct: number;
  summary: string;
}

/**
 * The Record type turns a missing or misspelled crop into a type error, so a new id in CROP_IDS
 * needs its row at once.
 */
const crops = (rows: Record<CropId, CropDefinition>) => table(rows);

// biome-ignore format: a crop a line
export const CROP_CATALOG = crops({
  SEA_OAT:         { id: "SEA_OAT",         name: "Sea-Oat Grain",          minLevel: 1,  tier: 1, regionLabel: "Coastal Meadow",  seedItemId: "SEED_SEA_OAT",         harvestItemId: "CROP_SEA_OAT",         growDurationMs: 25000, baseYield: 3, xpReward: 24,  seedReturnChancePct: 100, summary: "Hardy coastal grain (Lv 1+). Fast-growing staple for Silo storage and Barn milling." },
  MARSH_BERRY:     { id: "MARSH_BERRY",     name: "Sweet Marsh Berry",      minLevel: 3,  tier: 2, regionLabel: "Reed-marsh",      seedItemId: "SEED_MARSH_BERRY",     harvestItemId: "CROP_MARSH_BERRY",     growDurationMs: 35000, baseYield: 3, xpReward: 38,  seedReturnChancePct: 100, summary: "Plump marsh berries (Lv 3+). Restores vitality and brews rich Barn preserves." },
  CLIFF_ROOT:      { id: "CLIFF_ROOT",      name: "Highland Cliff Root",    minLevel: 6,  tier: 3, regionLabel: "Wind-cut Cliffs", seedItemId: "SEED_CLIFF_ROOT",      harvestItemId: "CROP_CLIFF_ROOT",      growDurationMs: 45000, baseYield: 4, xpReward: 56,  seedReturnChancePct: 100, summary: "Dense mineral-rich highland tuber (Lv 6+). Hearty harvest prized by coastal traders." },
  VOLCANIC_PEPPER: { id: "VOLCANIC_PEPPER", name: "Cinder Volcanic Pepper", minLevel: 10, tier: 4, regionLabel: "Dark Basalt",     seedItemId: "SEED_VOLCANIC_PEPPER", harvestItemId: "CROP_VOLCANIC_PEPPER", growDurationMs: 60000, baseYield: 4, xpReward: 82,  seedReturnChancePct: 100, summary: "Fiery basalt pepper (Lv 10+). Warms stamina and commands high Crown value." },
  LUMINOUS_MELON:  { id: "LUMINOUS_MELON",  name: "Luminous Reef Melon",    minLevel: 15, tier: 5, regionLabel: "Luminous Reef",   seedItemId: "SEED_LUMINOUS_MELON",  harvestItemId: "CROP_LUMINOUS_MELON",  growDurationMs: 75000, baseYield: 5, xpReward: 118, seedReturnChancePct: 100, summary: "Bioluminescent lagoon melon (Lv 15+). Radiant fruit with exceptional restorative nectar." },
  STARBLOOM_WHEAT: { id: "STARBLOOM_WHEAT", name: "Starbloom Golden Wheat", minLevel: 20, tier: 6, regionLabel: "Pale Shoals",     seedItemId: "SEED_STARBLOOM",       harvestItemId: "CROP_STARBLOOM",       growDurationMs: 90000, baseYield: 6, xpReward: 165, seedReturnChancePct: 100, summary: "Mythic star-kissed grain (Lv 20+). The pinnacle of Brindova master agriculture." },
});

/**
 * Levels are rounded down and never count as less than 1: 5.9 is 5 and can't plant the cliff root
 * at 6, while 0, null and undefined still plant sea oats. NaN plants nothing, as each comparison
 * with it is false.
 */
export function canPlantCrop(cropId: string, level: number | null | undefined): boolean {
  // The cast lets any string through as a key, so the type has to admit undefined again for ids
  // that aren't crops.
  const crop: CropDefinition | undefined = CROP_CATALOG[cropId as CropId];
  return crop !== undefined && Math.max(1, Math.floor(level ?? 1)) >= crop.minLevel;
}
