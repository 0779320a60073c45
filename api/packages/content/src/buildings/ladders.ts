/*
 * Lists the upgrades that buildings can receive, rung by rung, with the level, the price and a
 * line of text on what each one brings. The rungs are made by a small helper from compact rows and
 * collected in a table by template id, from which the hierarchy copies each ladder into its
 * building's definition. Within a ladder the tiers go up by one and the levels do not fall, and a
 * test holds both. The texts only describe: several of the amounts that they promise are kept as
 * numbers in the benefits module, so the two have to be changed together.
 */
import { COMMUNITY_HALL_REFINED_COST } from "../community-hall";
import { DISCOVERY_LENS_COMPONENTS } from "../game/hearts-charts";
import type { BuildingTemplateId } from "../game/templates";
import { table } from "../table";

/** One rung of a building's ladder: the tier that it brings the building to. */
export interface BuildingUpgrade {
  /**
   * Written out and not taken from the position in the list, because the two can differ: the first
   * rung of CHART_HOUSE is tier 2, as its ladder leaves out the building as placed. Code that
   * looks for a rung should therefore compare this number and not count on an index of tier minus
   * one.
   */
  tier: number;
  /**
   * Names this state of the building and not the building itself. A CABIN of tier 3 is a "Coastal
   * Manor", while the hierarchy and the refusal texts go on calling the building "House".
   */
  name: string;
  /**
   * On a rung of tier 1 this repeats the level for placing the building and must change together
   * with it in the hierarchy. Later rungs may ask for the same level again but not a lower one:
   * CABIN goes 1, 5, 12, while GUILD_CHAPTERHOUSE stays at 3 throughout.
   */
  minLevel: number;
  /**
   * The price of reaching this tier from the one before, not a sum from the start. All three keys
   * are present even when nothing is asked, and zeros are dropped when the price is turned into
   * items: [0, 6, 0] for the second FENCE_STONE rung becomes six SHORESTONE alone.
   */
  cost: { Vurozore: number; Shorestone: number; Vudadorov: number };
  /** Refined parts besides, by item id. */
  refinedCost?: Readonly<Record<string, number>>;
  /**
   * Text for the player, from which no effect is worked out here. "10 shop listings · +8% NPC
   * barter" on the second MARKET_STORE rung matches the 10 and 0.08 that the benefits module
   * returns for tier 2. Changing one side leaves the other as it was, and the promise would no
   * longer hold.
   */
  benefit: string;
}

/**
 * The labels are there for the reader; to the compiler these are three plain numbers, so a wrong
 * order goes unnoticed. [28, 24, 2] on the second CABIN rung means 28 Vurozore, 24 Shorestone and
 * 2 Vudadorov.
 */
type BasicCost = readonly [wood: number, stone: number, glass: number];

/**
 * Makes one rung from a row. The refined parts come last because many rungs have none, and the
 * basic price is unpacked in the parameter list, where wood, stone and glass take the names that
 * the cost uses. For the second WORKSHOP rung, [120, 90, 12] becomes the basic cost and {
 * SEASONED_PLANK: 20 } the refined one. Nothing is checked here: tiers and levels that are out of
 * order are caught by the test, not when the table is built.
 */
function rung(
  tier: number,
  name: string,
  minLevel: number,
  [Vurozore, Shorestone, Vudadorov]: BasicCost,
  benefit: string,
  refinedCost?: Readonly<Record<string, number>>,
): BuildingUpgrade {
  // The shorthand keys are the very names from the parameter list, so renaming a material there
  // also changes the shape of the cost, and the compiler will complain against the interface.
  const cost = { Vurozore, Shorestone, Vudadorov };
  // Spreading undefined adds nothing, so a rung without refined parts lacks the key altogether and
  // does not carry it with the value undefined. An empty object would count as given and be kept.
  // CHART_HOUSE shows the opposite case: its basic cost is all zeros and the whole price lies in
  // the refined parts.
  return { tier, name, minLevel, cost, ...(refinedCost && { refinedCost }), benefit };
}

/** A first rung is the building as it is placed. Buildings that are not listed cannot be upgraded. */
// biome-ignore format: a rung a line
export const UPGRADE_LADDERS = table<Partial<Record<BuildingTemplateId, readonly BuildingUpgrade[]>>>({
  GUILD_CHAPTERHOUSE: [
    rung(1, "Timber Lodge", 3, [0, 0, 0], "Charter Desk and Supply Depot"),
    rung(2, "Harbor Compact Hall", 3, [180, 120, 24], "Banquet Table and Rank III Folio"),
    rung(3, "Grand Coastal Chapterhouse", 3, [300, 240, 48], "Grand Chapterhouse and regional Waygate links"),
  ],
  CABIN: [
    rung(1, "Timber Cabin", 1, [0, 0, 0], "36-slot Cabinet · 3m Well Rested"),
    rung(2, "Stone-Foundation Lodge", 5, [28, 24, 2], "72-slot Cabinet · 6m Well Rested"),
    rung(3, "Coastal Manor", 12, [48, 40, 6], "108-slot Cabinet · 10m Well Rested · Upper Loft"),
  ],
  FENCE_WOOD: [
    rung(1, "Split-Rail Fence", 1, [0, 0, 0], "Two of these keep critters out"),
    rung(2, "Reinforced Picket", 3, [4, 1, 0], "Pointed pickets"),
    rung(3, "Seasoned Palisade", 6, [6, 2, 0], "Heavy timber perimeter"),
  ],
  LANTERN: [
    rung(1, "Tallow Post", 1, [0, 0, 0], "5-tile warm light & ward"),
    rung(2, "Brass Oil Lamp", 4, [3, 4, 1], "8-tile warm light & ward"),
    rung(3, "Vudadorov Beacon Lamp", 8, [4, 6, 3], "12-tile beacon ward"),
  ],
  MAILBOX: [
    rung(1, "Driftwood Postbox", 1, [0, 0, 0], "Personal mail, invites & COD parcels"),
    rung(2, "Brass Harbor Letterbox", 5, [6, 4, 1], "Expanded 150-letter archive & brass glint"),
    rung(3, "Grand Courier Pillar", 12, [10, 8, 2], "Expanded 250-letter archive & courier lantern"),
  ],
  BENCH: [
    rung(1, "Driftwood Bench", 1, [0, 0, 0], "3× outdoor Stamina regen"),
    rung(2, "Carved Timber Bench", 4, [6, 2, 0], "4× regen"),
    rung(3, "Gazebo Bench", 9, [12, 6, 1], "5× regen · seats 4 crew"),
  ],
  PENNANT: [
    rung(1, "Linen Pennant", 1, [0, 0, 0], "+5% speed within 12 tiles"),
    rung(2, "Embroidered Banner", 5, [5, 3, 1], "+8% speed · visible to crew"),
    rung(3, "Guild Standard", 10, [10, 6, 2], "+12% speed within 20 tiles"),
  ],
  CHART_HOUSE: [
    rung(2, "Discovery lenses", 1, [0, 0, 0], "Author discovery trails with up to three stops.", DISCOVERY_LENS_COMPONENTS),
  ],
  COMMUNITY_HALL: [
    rung(2, "Expanded Community Hall", 1, [0, 0, 0], "Host neighbourhood events and open the Hall’s opt-in conversation.", COMMUNITY_HALL_REFINED_COST),
  ],
  FARM_PLOT: [
    rung(1, "Standard Tilled Soil", 2, [0, 0, 0], "Base crop growth"),
    rung(2, "Irrigated Stone Trough", 3, [3, 4, 0], "Auto-watered · +25% growth speed"),
    rung(3, "Sea-Glass Cloche Bed", 8, [4, 6, 4], "+50% speed · +2 yield · critter-proof"),
  ],
  FLOWERBOX: [
    rung(1, "Wildflower Box", 2, [0, 0, 0], "+8% adjacent plot speed"),
    rung(2, "Herb Planter", 5, [5, 2, 1], "+12% adjacent plot speed"),
    rung(3, "Blossom Apiary Bed", 9, [8, 4, 2], "+18% speed + bonus seed chance"),
  ],
  SCARECROW: [
    rung(1, "Straw Scarecrow", 2, [0, 0, 0], "7-tile critter ward"),
    rung(2, "Wind-Chime Ward", 5, [5, 3, 1], "9-tile critter ward"),
    rung(3, "Brass Whirligig Sentinel", 10, [8, 6, 3], "14-tile critter ward"),
  ],
  FENCE_STONE: [
    rung(1, "Dry-Stone Wall", 3, [0, 0, 0], "Blocks all critters"),
    rung(2, "Mortared Parapet", 6, [0, 6, 0], "Smooth stones on top"),
    rung(3, "Cut-Granite Bastion Wall", 12, [0, 10, 1], "Civic-grade estate wall"),
  ],
  POND: [
    rung(1, "Shallow Well", 3, [0, 0, 0], "4-tile plot hydration"),
    rung(2, "Stone Cistern", 6, [6, 14, 1], "7-tile plot hydration"),
    rung(3, "Aqueduct Basin", 12, [10, 24, 3], "11-tile hydration + +10% yield"),
  ],
  WORKSHOP: [
    rung(1, "Timber Pavilion", 3, [0, 0, 0], "Open-air Workbench and Loom bays"),
    rung(2, "Outfitted Joiner’s Pavilion", 5, [120, 90, 12], "+10% craft XP · Auto-completes Loom bay", { SEASONED_PLANK: 20 }),
    rung(3, "Community Woodworks Hall", 10, [400, 320, 45], "+20% craft XP · +10% refined/consumable output", { SEASONED_PLANK: 60, KILN_BRICK: 40 }),
    rung(4, "Regional Joinery Guildworks", 16, [1200, 960, 140], "+30% craft XP · +20% refined/consumable output", { SEASONED_PLANK: 120, TEMPERED_SEA_GLASS: 80, BOG_FASTENING: 40 }),
    rung(5, "Grand Master Woodworks", 24, [3500, 2800, 400], "+40% craft XP · +25% output · Hall of Makers", { SEASONED_PLANK: 300, REFRACTING_LENS: 200, GRANITE_BASE: 120 }),
  ],
  FARM_SILO: [
    rung(1, "Timber Granary", 4, [0, 0, 0], "+250 Silo capacity"),
    rung(2, "Stone-Banded Silo", 8, [18, 20, 1], "+600 Silo capacity"),
    rung(3, "Windmill Silo Tower", 14, [32, 30, 4], "+1,200 Silo capacity"),
  ],
  SAWMILL: [
    rung(1, "Timber Sawmill Pavilion", 5, [0, 0, 0], "Open-air Timber Saw and Lathe bays"),
    rung(2, "Outfitted Joinery Mill", 7, [140, 100, 14], "+10% craft XP · Auto-completes Lathe bay", { SEASONED_PLANK: 24 }),
    rung(3, "Community Timber Works", 12, [460, 340, 48], "+20% craft XP · +10% refined/consumable output", { SEASONED_PLANK: 65, KILN_BRICK: 40 }),
    rung(4, "Regional Lumber Guildworks", 18, [1350, 1000, 150], "+30% craft XP · +20% refined/consumable output", { SEASONED_PLANK: 140, TEMPERED_SEA_GLASS: 75, MARSH_FRAME: 40 }),
    rung(5, "Grand Master Sawmill", 26, [3900, 2900, 420], "+40% craft XP · +25% output · Hall of Makers", { SEASONED_PLANK: 340, REFRACTING_LENS: 190, CLIFF_LIGHT_FRAME: 120 }),
  ],
  BLACKSMITH: [
    rung(1, "Open-Air Field Smithy", 5, [0, 0, 0], "Open-air Smelter and Optics bays"),
    rung(2, "Outfitted Stone Smithy", 8, [110, 130, 16], "+10% craft XP · Auto-completes Optics bay", { KILN_BRICK: 20 }),
    rung(3, "Community Foundry Smithy", 12, [360, 420, 55], "+20% craft XP · +10% refined/consumable output", { SEASONED_PLANK: 50, KILN_BRICK: 50 }),
    rung(4, "Regional Ironworks", 18, [1100, 1250, 160], "+30% craft XP · +20% refined/consumable output", { SEASONED_PLANK: 110, TEMPERED_SEA_GLASS: 85, BOG_FASTENING: 50 }),
    rung(5, "Grand Masterwork Forge", 26, [3200, 3600, 460], "+40% craft XP · +25% output · Hall of Makers", { SEASONED_PLANK: 260, REFRACTING_LENS: 210, GRANITE_BASE: 140 }),
  ],
  BOATHOUSE: [
    rung(1, "Open-Air Boatwright Slip", 8, [0, 0, 0], "Open-air Hull Slip bay"),
    rung(2, "Outfitted Covered Slip", 10, [150, 95, 16], "+10% craft XP · Reinforced slipway", { SEASONED_PLANK: 24 }),
    rung(3, "Community Coastal Boatworks", 15, [480, 320, 55], "+20% craft XP · +10% refined/consumable output", { SEASONED_PLANK: 65, REEDBINDING: 40 }),
    rung(4, "Regional Shipyard Pavilion", 21, [1400, 960, 165], "+30% craft XP · +20% refined/consumable output", { SEASONED_PLANK: 140, MARSH_FRAME: 55, BOG_FASTENING: 45 }),
    rung(5, "Grand Coastal Drydock", 28, [4000, 2800, 460], "+40% craft XP · +25% output · Hall of Makers", { SEASONED_PLANK: 340, REFRACTING_LENS: 190, CLIFF_LIGHT_FRAME: 130 }),
  ],
  FOUNDRY: [
    rung(1, "Open-Air Coastal Kiln", 9, [0, 0, 0], "Open-air Glass Kiln bay"),
    rung(2, "Outfitted Stone Glassworks", 11, [115, 145, 20], "+10% craft XP · Reinforced crucible", { KILN_BRICK: 24 }),
    rung(3, "Community Kiln Courtyard", 16, [380, 460, 65], "+20% craft XP · +10% refined/consumable output", { KILN_BRICK: 55, TEMPERED_SEA_GLASS: 35 }),
    rung(4, "Regional Glassworks Hall", 22, [1150, 1350, 190], "+30% craft XP · +20% refined/consumable output", { KILN_BRICK: 120, TEMPERED_SEA_GLASS: 90, BOG_FASTENING: 45 }),
    rung(5, "Grand Master Glassworks", 29, [3300, 3800, 520], "+40% craft XP · +25% output · Hall of Makers", { KILN_BRICK: 280, REFRACTING_LENS: 220, GRANITE_BASE: 140 }),
  ],
  FARM_BARN: [
    rung(1, "Timber Barn", 6, [0, 0, 0], "+150 granary cap · Core recipes"),
    rung(2, "Millhouse Barn", 10, [26, 20, 3], "+350 cap · +25% mill output"),
    rung(3, "Grand Homestead Barn", 16, [44, 34, 6], "+700 cap · +50% output & feasts"),
  ],
  MARKET_STORE: [
    rung(1, "Coastal Stall", 6, [0, 0, 0], "4 shop listings · Fair Exchange"),
    rung(2, "Trading Post", 11, [24, 18, 3], "10 shop listings · +8% NPC barter"),
    rung(3, "Guild Exchange Hall", 18, [42, 32, 6], "20 listings · +15% barter"),
  ],
  TELESCOPE: [
    rung(1, "Timber Watchtower", 6, [0, 0, 0], "1-region survey"),
    rung(2, "Brass Spyglass Tower", 12, [14, 16, 5], "2-region survey + rare nodes"),
    rung(3, "Observatory Spire", 20, [22, 26, 10], "Worldwide survey"),
  ],
  STUDIO_HALL: [
    rung(1, "Open-Air Painter’s Pavilion", 7, [0, 0, 0], "Open-air Drafting Table bay"),
    rung(2, "Outfitted Artisan Atelier", 10, [125, 90, 18], "+10% craft XP · Gallery banners", { SEASONED_PLANK: 20 }),
    rung(3, "Community Design Pavilion", 15, [410, 310, 60], "+20% craft XP · +10% refined/consumable output", { SEASONED_PLANK: 55, TEMPERED_SEA_GLASS: 35 }),
    rung(4, "Regional Artisan Guildworks", 21, [1220, 940, 180], "+30% craft XP · +20% refined/consumable output", { SEASONED_PLANK: 120, TEMPERED_SEA_GLASS: 85, REEDBINDING: 45 }),
    rung(5, "Grand Master Studio", 28, [3500, 2700, 500], "+40% craft XP · +25% output · Hall of Makers", { SEASONED_PLANK: 280, REFRACTING_LENS: 220, CLIFF_LIGHT_FRAME: 120 }),
  ],
  WAYGATE_PORTAL: [
    rung(1, "Coastal Waygate", 8, [0, 0, 0], "Reaches Lv 8–16 regions"),
    rung(2, "Highland Waygate", 16, [24, 28, 10], "Reaches Lv 25–34 regions"),
    rung(3, "Starlight Waygate", 28, [36, 42, 18], "Reaches Lv 42 Pale Shoals"),
  ],
  OBSERVATORY_LENS: [
    rung(1, "Wakeglass Lens", 1, [0, 0, 0], "Observatory trophy monument"),
    rung(2, "Brass Gimbal Lens", 10, [10, 12, 4], "Illuminated celestial dial"),
    rung(3, "Grand Starlight Lens", 20, [18, 20, 8], "Radiant city landmark"),
  ],
  LANTERN_NEST: [
    rung(1, "Woven Lantern Nest", 1, [0, 0, 0], "Lantern Shoal trophy monument"),
    rung(2, "Sea-Glass Beacon Nest", 10, [10, 12, 4], "Tidal beacon glow"),
    rung(3, "Grand Refuge Perch", 20, [18, 20, 8], "Radiant coastal roost"),
  ],
  SKYFLOWER: [
    rung(1, "Terrace Skyflower", 1, [0, 0, 0], "Hanging Garden trophy monument"),
    rung(2, "Living Canopy Blossom", 10, [10, 12, 4], "Sunlit vine trellis"),
    rung(3, "Grand Starbloom Crown", 20, [18, 20, 8], "Radiant botanical landmark"),
  ],
});
