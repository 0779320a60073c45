/*
 * Fixed tables that sort building templates into the build menu's groups, give them display names,
 * and word the floor and facing choices. The two template tables share their key type but are
 * filled separately. Every template named here also has a category, while some with a category
 * have no name, so a reader of both must cope with a missing name.
 */
import type { BuildingTemplateId } from "@brindova/content/game/templates";

/** How the build menu groups and names what can be built. */

export type BuildCategory = "housing" | "farming" | "decor" | "travel" | "paths";

/** In the menu's order. What is for travel shows under "All" alone. */
export const BUILD_CATEGORIES = [
  { id: "all", label: "All" },
  { id: "housing", label: "Housing & Craft" },
  { id: "farming", label: "Farming" },
  { id: "decor", label: "Decor & Utility" },
  { id: "paths", label: "Paths" },
] as const;

/**
 * Being partial, the table lets a template go without an entry, and the compiler won't point out
 * the gap; looking it up then gives undefined. "travel" is the one category here with no matching
 * id in BUILD_CATEGORIES.
 */
export const BUILD_CATEGORY_BY_TEMPLATE: Readonly<Partial<Record<BuildingTemplateId, BuildCategory>>> = {
  GUILD_CHAPTERHOUSE: "housing",
  CABIN: "housing",
  WORKSHOP: "housing",
  SAWMILL: "housing",
  BLACKSMITH: "housing",
  FOUNDRY: "housing",
  BOATHOUSE: "housing",
  STUDIO_HALL: "housing",
  MARKET_STORE: "housing",
  CHART_HOUSE: "housing",
  COMMUNITY_HALL: "housing",
  HOME_LOOKOUT: "housing",
  GREENHOUSE: "farming",
  GARDEN_BED: "farming",
  FARM_PLOT: "farming",
  FARM_SILO: "farming",
  FARM_BARN: "farming",
  SCARECROW: "farming",
  FENCE_WOOD: "farming",
  FENCE_STONE: "farming",
  MAILBOX: "decor",
  CULTIVATED_FLOWER: "decor",
  LANTERN: "decor",
  WAYBOARD: "decor",
  BENCH: "decor",
  FLOWERBOX: "decor",
  PENNANT: "decor",
  POND: "decor",
  TELESCOPE: "decor",
  OBSERVATORY_LENS: "decor",
  LANTERN_NEST: "decor",
  SKYFLOWER: "decor",
  WAYGATE_PORTAL: "travel",
  STONE_PATH: "paths",
  TIMBER_PATH: "paths",
};

/**
 * The wording can differ from the id: CABIN shows as "House" and TELESCOPE as "Lookout Tower".
 * CHART_HOUSE and GREENHOUSE, among others, have a category but give undefined here.
 */
export const BUILDING_DISPLAY_NAMES: Readonly<Partial<Record<BuildingTemplateId, string>>> = {
  GUILD_CHAPTERHOUSE: "Guild Chapterhouse",
  COMMUNITY_HALL: "Community Hall",
  CABIN: "House",
  SAWMILL: "Sawmill",
  WORKSHOP: "Carpenter’s Workshop",
  BLACKSMITH: "Blacksmith & Forge",
  STUDIO_HALL: "Artisan Studio",
  FOUNDRY: "Kiln & Glassworks",
  BOATHOUSE: "Boatwright Boathouse",
  MARKET_STORE: "Market Store",
  MAILBOX: "Mailbox",
  FARM_PLOT: "Tilled Farm Plot",
  FARM_SILO: "Storage Silo",
  FARM_BARN: "Farm Barn",
  SCARECROW: "Scarecrow",
  FENCE_WOOD: "Wood Fence",
  FENCE_STONE: "Stone Fence",
  LANTERN: "Harbor Lantern",
  BENCH: "Rest Bench",
  FLOWERBOX: "Pollinator Flowerbox",
  PENNANT: "Sailing Pennant",
  POND: "Stone Well & Pond",
  TELESCOPE: "Lookout Tower",
  STONE_PATH: "Stone Path",
  TIMBER_PATH: "Timber Path",
  OBSERVATORY_LENS: "Observatory Lens",
  LANTERN_NEST: "Lantern Nest",
  SKYFLOWER: "Skyflower",
  WAYGATE_PORTAL: "Waygate Portal",
};

/**
 * Floor 0 has no entry, and negative numbers lie below it.
 */
export const FLOOR_CHOICES = [
  { floor: 1, label: "Upper 1 (+1)" },
  { floor: 2, label: "Upper 2 (+2)" },
  { floor: -1, label: "Basement 1 (-1)" },
  { floor: -2, label: "Basement 2 (-2)" },
] as const;

/** By rotation in degrees. */
export const FACING_NAMES = { 0: "South", 90: "West", 180: "North", 270: "East" } as const;
