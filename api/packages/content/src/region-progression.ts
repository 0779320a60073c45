/*
 * Holds the level gates and harvest sources of the six regions, and answers which region's data
 * applies and whether a character may enter. Both functions work from the same table: the access
 * check looks up the region first and then compares the level with that region's minimum. Entering
 * and harvesting are separate gates, because a source carries a level of its own. An id that is
 * not in the table falls back to the starter coast, in the lookup and so in the access check too.
 */
import { table } from "./table";
import type { RegionId } from "./world-geography/regions";

/** The base resource that a harvest source belongs with. */
export type ResourceFamily = "Vurozore" | "Shorestone" | "Vudadorov" | "CoastalFiber";

/**
 * One place or kind of thing to harvest, not one item: Reedfiber comes from a source on the
 * starting coast at level 1 and from another in the marsh at level 8, with different ids and
 * rewards.
 */
export interface HarvestSource {
  /**
   * Differs between all sources of the table. It cannot be worked out from the item:
   * "ember-timber" yields CINDER_HARDWOOD.
   */
  id: string;
  name: string;
  /** The character level that harvests it; it can lie above the region's own. */
  harvestLevel: number;
  /**
   * Must be an id of the item catalogue. Recipes refer to it, and the reference test counts it as
   * obtainable because it stands here.
   */
  itemId: string;
  /**
   * Several sources of a region may share a family, and then their order decides. On the starting
   * coast Shorestone stands before the clay seam of the same family, so Shorestone stays the base
   * resource there. A region may also lack a family: the Pale Shoals have no Vurozore or
   * CoastalFiber source.
   */
  family: ResourceFamily;
  /**
   * The first source of a family yields more in later regions: Shorestone's family goes from 3 on
   * the starting coast to 8 at the Pale Shoals.
   */
  yieldQty: number;
  xpReward: number;
  summary: string;
}

export interface RegionProgression {
  /**
   * Repeats the key of the table. The type makes sure that it is some known region, but not that
   * it is the same one as the key, so keep the two equal by hand.
   */
  regionId: RegionId;
  /**
   * Runs from 1 to 6 in the order of the minimum levels. The access check does not read it, so
   * changing a tier alone opens or closes nothing.
   */
  tier: number;
  /** The character level that the region needs. */
  minLevel: number;
  title: string;
  coveName: string;
  /**
   * Written by hand, with levels and resource names in the text. When a level below changes, this
   * must be changed with it, as nothing here derives one from the other.
   */
  summary: string;
  /** The first source of a family stands in for that base resource here. */
  resources: readonly HarvestSource[];
}

// biome-ignore format: a source a line
export const REGION_PROGRESSION = table<Record<RegionId, RegionProgression>>({
  "coastal-meadow": {
    regionId: "coastal-meadow", tier: 1, minLevel: 1, title: "Coastal Meadow", coveName: "Radiroziz Evez",
    summary: "Starter coast (Lv 1+). Harvest Vurozore, Shorestone, Coastal Fiber, and Vudadorov.",
    resources: [
      { id: "vurozore", name: "Vurozore Timber", harvestLevel: 1, itemId: "VUROZORE", family: "Vurozore", yieldQty: 3, xpReward: 20, summary: "Salt-cured coastal timber for tools & houses." },
      { id: "shorestone", name: "Shorestone Boulder", harvestLevel: 1, itemId: "SHORESTONE", family: "Shorestone", yieldQty: 3, xpReward: 20, summary: "Dense coastal stone for foundations & chisels." },
      { id: "coastal-fiber", name: "Coastal Reeds", harvestLevel: 1, itemId: "COASTAL_FIBER", family: "CoastalFiber", yieldQty: 2, xpReward: 18, summary: "Tough coastal reeds for satchels & rations." },
      { id: "vudadorov", name: "Drift Sea-Glass", harvestLevel: 1, itemId: "VUDADOROV", family: "Vudadorov", yieldQty: 1, xpReward: 26, summary: "Polished sea-glass for lanterns, optics & Waygates." },
      { id: "driftline-reedfiber", name: "Craft Quarter Reedfiber", harvestLevel: 1, itemId: "REEDFIBER", family: "CoastalFiber", yieldQty: 3, xpReward: 18, summary: "Reeds along the Craft Quarter’s west path for early Reedbinding." },
      { id: "driftline-seaclay", name: "Craft Quarter Seaclay", harvestLevel: 1, itemId: "SEACLAY", family: "Shorestone", yieldQty: 2, xpReward: 18, summary: "A small dry clay seam near the public Timber Workbench." },
    ],
  },
  "reed-marsh": {
    regionId: "reed-marsh", tier: 2, minLevel: 8, title: "Reed-marsh", coveName: "Sedge Basin",
    summary: "Sedge Basin (Lv 8+) supplies Marsh Timber, Bog Iron, Reedfiber, Seaclay and Amber Resin (Lv 10+).",
    resources: [
      { id: "marsh-timber", name: "Marsh Timber", harvestLevel: 8, itemId: "MARSH_TIMBER", family: "Vurozore", yieldQty: 4, xpReward: 34, summary: "Water-hardened dark timber (+yield, +XP)." },
      { id: "bog-iron", name: "Bog Iron Ore", harvestLevel: 8, itemId: "BOG_IRON_ORE", family: "Shorestone", yieldQty: 4, xpReward: 36, summary: "Iron-rich marsh stone for forging Iron Axes." },
      { id: "amber-resin", name: "Amber Resin Glass", harvestLevel: 10, itemId: "AMBER_RESIN", family: "Vudadorov", yieldQty: 2, xpReward: 42, summary: "Warm fossilized resin for artisan lanterns." },
      { id: "reedfiber", name: "Reedfiber", harvestLevel: 8, itemId: "REEDFIBER", family: "CoastalFiber", yieldQty: 3, xpReward: 28, summary: "Marsh reeds for binding, joinery and compost." },
      { id: "seaclay", name: "Seaclay", harvestLevel: 8, itemId: "SEACLAY", family: "Shorestone", yieldQty: 3, xpReward: 32, summary: "Tidal clay for firing bricks, improving soil and catching rain." },
    ],
  },
  "wind-cliffs": {
    regionId: "wind-cliffs", tier: 3, minLevel: 16, title: "Wind-cut Cliffs", coveName: "Highwind Reach",
    summary: "Tier 3 granite headlands (Req Lv 16). Granite Slabs (Lv 16), Highland Timber (Lv 16), and Gale Plumes (Lv 18).",
    resources: [
      { id: "granite-slab", name: "Highland Granite", harvestLevel: 16, itemId: "HIGHLAND_GRANITE", family: "Shorestone", yieldQty: 5, xpReward: 52, summary: "Heavy wind-carved granite slabs." },
      { id: "cliff-cedar", name: "Cliff Cedar", harvestLevel: 16, itemId: "CLIFF_CEDAR", family: "Vurozore", yieldQty: 5, xpReward: 50, summary: "Supple high-altitude cedar timber." },
      { id: "gale-plume", name: "Gale Fiber & Plumes", harvestLevel: 18, itemId: "GALE_PLUME", family: "CoastalFiber", yieldQty: 4, xpReward: 58, summary: "Windwoven plumes for expedition packs." },
    ],
  },
  "dark-basalt": {
    regionId: "dark-basalt", tier: 4, minLevel: 25, title: "Dark Basalt", coveName: "Cinder Shore",
    summary: "Tier 4 volcanic coast (Req Lv 25). Basalt Core (Lv 25), Obsidian Glass (Lv 25), and Charred Timber (Lv 27).",
    resources: [
      { id: "basalt-core", name: "Volcanic Basalt Core", harvestLevel: 25, itemId: "BASALT_CORE", family: "Shorestone", yieldQty: 6, xpReward: 74, summary: "Dense volcanic forging stone." },
      { id: "obsidian-glass", name: "Obsidian Shard", harvestLevel: 25, itemId: "OBSIDIAN_SHARD", family: "Vudadorov", yieldQty: 3, xpReward: 82, summary: "Razor-sharp volcanic glass for masterwork tools." },
      { id: "ember-timber", name: "Cinder Hardwood", harvestLevel: 27, itemId: "CINDER_HARDWOOD", family: "Vurozore", yieldQty: 6, xpReward: 78, summary: "Fire-hardened volcanic hardwood." },
    ],
  },
  "luminous-reef": {
    regionId: "luminous-reef", tier: 5, minLevel: 34, title: "Luminous Reef", coveName: "Coral Haven",
    summary: "Tier 5 coral lagoon (Req Lv 34). Prism Vudadorov (Lv 34), Sun Coral Stone (Lv 34), and Silk Kelp (Lv 36).",
    resources: [
      { id: "prism-glass", name: "Prismatic Reef Glass", harvestLevel: 34, itemId: "PRISM_GLASS", family: "Vudadorov", yieldQty: 4, xpReward: 112, summary: "Refracts starlight for master Spyglasses." },
      { id: "sun-coral", name: "Sun Coral Block", harvestLevel: 34, itemId: "SUN_CORAL", family: "Shorestone", yieldQty: 7, xpReward: 104, summary: "Calcified reef stone rich in minerals." },
      { id: "silk-kelp", name: "Luminous Kelp Fiber", harvestLevel: 36, itemId: "SILK_KELP", family: "CoastalFiber", yieldQty: 6, xpReward: 116, summary: "Silky luminous cordage." },
    ],
  },
  "pale-shoals": {
    regionId: "pale-shoals", tier: 6, minLevel: 42, title: "Pale Shoals", coveName: "Glasswater Cay",
    summary: "Tier 6 mythic shoals (Req Lv 42). Starlight Quartz (Lv 42) & Aether Wakeglass (Lv 45).",
    resources: [
      { id: "starlight-quartz", name: "Starlight Quartz", harvestLevel: 42, itemId: "STARLIGHT_QUARTZ", family: "Shorestone", yieldQty: 8, xpReward: 155, summary: "Mythic crystalline stone from ancient shoals." },
      { id: "aether-glass", name: "Aether Wakeglass", harvestLevel: 45, itemId: "AETHER_WAKEGLASS", family: "Vudadorov", yieldQty: 5, xpReward: 175, summary: "Luminous Wakeglass alloyed with sea-starlight." },
    ],
  },
});

/** An unknown region counts as the starter region. */
export function regionProgression(regionId: string): RegionProgression {
  // The wider type lets any string be used as a key and admits that nothing may be found, which
  // the table's own type, with its fixed keys, does not express.
  const regions: Readonly<Record<string, RegionProgression | undefined>> = REGION_PROGRESSION;
  // Callers always get a region and need no check for a missing one, but they cannot tell a
  // fallback from a real request for the starter coast; the returned region id shows which data
  // was used.
  return regions[regionId] ?? REGION_PROGRESSION["coastal-meadow"];
}

/**
 * An unknown region takes on the starter coast's minimum of 1, so the answer for it is true at
 * every level. A caller that must turn down unknown ids has to check them itself.
 */
export function canAccessRegion(regionId: string, level: number | undefined): boolean {
  // A missing level, 0 or NaN becomes 1, and a negative one is raised to 1, so the starter coast
  // is open to everybody. Fractions are cut off before the comparison: 7.9 counts as 7 and does
  // not open the Reed-marsh, which needs 8, while exactly 8 does.
  return Math.max(1, Math.floor(level || 1)) >= regionProgression(regionId).minLevel;
}
