/*
 * Sorts buildings into the shelves of a build menu and gives them the names shown there. The lists
 * are written per category, because they are easier to keep that way, and are turned round once at
 * load into a map from template to category. The filter type follows from the frozen category
 * list, and the category type follows from the filter, so a new shelf has to be given its members
 * before the code compiles.
 */
import type { BuildingTemplateId } from "./game/templates";
import { deepFreeze, table } from "./table";

/** How buildings are sorted and called where one chooses them. */

export const BUILD_CATEGORIES = deepFreeze([
  { id: "all", label: "All" },
  { id: "housing", label: "Housing & Craft" },
  { id: "farming", label: "Farming" },
  { id: "decor", label: "Decor & Utility" },
  { id: "paths", label: "Paths" },
] as const);

export type BuildFilter = (typeof BUILD_CATEGORIES)[number]["id"];

/** Travel has no shelf of its own: it is found under "All". */
export type BuildCategory = Exclude<BuildFilter, "all"> | "travel";

/**
 * An id must be a real template, but nothing here demands that every template is listed. PAVILION,
 * for one, has no category.
 */
const MEMBERS: Readonly<Record<BuildCategory, readonly BuildingTemplateId[]>> = {
  housing: [
    "GUILD_CHAPTERHOUSE",
    "CABIN",
    "WORKSHOP",
    "SAWMILL",
    "BLACKSMITH",
    "FOUNDRY",
    "BOATHOUSE",
    "STUDIO_HALL",
    "MARKET_STORE",
    "CHART_HOUSE",
    "COMMUNITY_HALL",
    "HOME_LOOKOUT",
  ],
  farming: [
    "GREENHOUSE",
    "GARDEN_BED",
    "FARM_PLOT",
    "FARM_SILO",
    "FARM_BARN",
    "SCARECROW",
    "FENCE_WOOD",
    "FENCE_STONE",
  ],
  decor: [
    "MAILBOX",
    "CULTIVATED_FLOWER",
    "LANTERN",
    "WAYBOARD",
    "BENCH",
    "FLOWERBOX",
    "PENNANT",
    "POND",
    "TELESCOPE",
    "OBSERVATORY_LENS",
    "LANTERN_NEST",
    "SKYFLOWER",
  ],
  travel: ["WAYGATE_PORTAL"],
  paths: ["STONE_PATH", "TIMBER_PATH"],
};

/**
 * A template listed twice keeps the later category, as a map overwrites equal keys. Callers must
 * expect undefined for an unlisted id.
 */
export const BUILD_CATEGORY_BY_TEMPLATE: ReadonlyMap<string, BuildCategory> = new Map(
  Object.entries(MEMBERS).flatMap(([category, ids]) =>
    ids.map((id) => [id as string, category as BuildCategory] as const),
  ),
);

/**
 * These names are also written in the building hierarchy, so a renaming has to be made in both
 * places.
 */
export const BUILDING_DISPLAY_NAMES: Readonly<Partial<Record<string, string>>> = table({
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
});
