/*
 * Holds the hierarchy of buildings: what each one is called, which branch and step it belongs to,
 * and which level and earlier buildings or machines it asks for. Each row passes through one
 * helper, which joins it to its upgrade ladder, and the rows then become a table keyed by template
 * id. The requirement check reads level and dependencies from that table, while the list of
 * commissioned ids is gathered from the same rows. Everything is built while the module loads, so
 * the helpers held in constants must be defined above the rows.
 */
import type { BuildingTemplateId } from "../game/templates";
import type { MachineId } from "../machines";
import { table } from "../table";
import { type BuildingUpgrade, UPGRADE_LADDERS } from "./ladders";

/** Something that must exist before a building can be placed. */
export interface BuildingDependency {
  /**
   * Looked up as it stands in a set of installed or commissioned ids. The type does not tie it to
   * the kind, so the helpers below are the way to keep the two in agreement.
   */
  id: BuildingTemplateId | MachineId;
  /**
   * Chooses the set that is searched: installed buildings or installed machines. It also decides
   * the wording, since missing buildings and missing machines form separate parts of the reason,
   * and only buildings are returned as missing ids.
   */
  kind: "building" | "machine";
  /** "live" must stand at that moment; "commissioned" counts once it has stood. */
  timing: "live" | "commissioned";
}

export interface BuildingDefinition {
  /**
   * Equal to the key under which the definition stands in the table.
   */
  templateId: BuildingTemplateId;
  /**
   * Also used in refusals to other buildings: a missing CABIN is reported as "Requires built
   * House".
   */
  name: string;
  /**
   * Not the same as the category in the build menu. GREENHOUSE is "crafting" here but stands under
   * farming there, and MAILBOX is "homestead" here but decor there.
   */
  pillar: "homestead" | "farming" | "crafting" | "civic" | "commerce" | "travel";
  /** Its step in the hierarchy, not its upgrade. */
  tier: number;
  /**
   * The level for placing the building, compared after the player's level has been cut to a whole
   * number of at least 1. Where the ladder has a rung of tier 1, that rung must name the same
   * level, which a test checks.
   */
  minLevel: number;
  /**
   * All of them must be met; there is no way to write alternatives. An empty list leaves the level
   * as the sole condition. Names in a refusal follow this order within their kind.
   */
  dependencies: readonly BuildingDependency[];
  enterable: boolean;
  purpose: string;
  /**
   * Empty when the building has no ladder, so readers can loop over it without a check. The first
   * element need not be tier 1: COMMUNITY_HALL starts with tier 2.
   */
  upgrades: readonly BuildingUpgrade[];
}

/**
 * Having once stood is no help here: the requirement check looks at the commissioned set only for
 * the other timing. SCARECROW therefore needs a FARM_PLOT among the installed buildings at the
 * moment of placing.
 */
export const liveBuildingDependency = (id: BuildingTemplateId): BuildingDependency => ({
  id,
  kind: "building",
  timing: "live",
});
/**
 * Met in either of two ways: the id is in the commissioned set, or the building is installed now.
 * FARM_SILO can so be placed after its FARM_PLOT has gone, if that plot was commissioned.
 */
export const commissionedBuildingDependency = (id: BuildingTemplateId): BuildingDependency => ({
  id,
  kind: "building",
  timing: "commissioned",
});
/**
 * Works like the one for buildings, but the second way looks among installed machines. An unmet
 * one appears in the reason and still refuses the building, though the list of missing buildings
 * may then be empty.
 */
export const commissionedMachineDependency = (id: MachineId): BuildingDependency => ({
  id,
  kind: "machine",
  timing: "commissioned",
});

/**
 * Short names keep each row below readable on its line.
 */
const live = liveBuildingDependency;
const commissioned = commissionedBuildingDependency;
/**
 * This one implies the commissioned timing, although its name does not say so.
 */
const machine = commissionedMachineDependency;

/**
 * Tier and level are neighbouring numbers, so swapping them would still compile. The row for
 * FENCE_STONE reads 2, 3: step 2 of the hierarchy, allowed from level 3, with a live FARM_PLOT and
 * a FENCE_WOOD that has been commissioned. The last argument is left out except for the two
 * buildings that can be entered, GUILD_CHAPTERHOUSE and CABIN.
 */
function entry(
  templateId: BuildingTemplateId,
  name: string,
  pillar: BuildingDefinition["pillar"],
  tier: number,
  minLevel: number,
  dependencies: readonly BuildingDependency[],
  purpose: string,
  enterable = false,
): BuildingDefinition {
  // The ladder table is partial, so PAVILION, for example, gets an empty list in place of
  // undefined.
  const upgrades = UPGRADE_LADDERS[templateId] ?? [];
  return { templateId, name, pillar, tier, minLevel, dependencies, enterable, purpose, upgrades };
}

/** Every building with its branch, step, level and what it needs first. Lists of buildings keep this order. */
// biome-ignore format: a building a line
const ENTRIES: readonly BuildingDefinition[] = [
  entry("GUILD_CHAPTERHOUSE", "Guild Chapterhouse", "civic", 1, 3, [live("CABIN"), commissioned("WORKSHOP")], "Shared Charter Desk, Supply Depot, Banquet and Folio.", true),
  entry("CABIN", "House", "homestead", 1, 1, [], "Safe House Sanctuary: enter to sleep on your Bed (100% HP & Stamina + Well Rested) and store items in your House Cabinet.", true),
  entry("FENCE_WOOD", "Wood Fence", "farming", 1, 1, [live("CABIN")], "Two of these fences keep hungry critters off the Farm Plots beside them."),
  entry("LANTERN", "Harbor Lantern", "homestead", 1, 1, [live("CABIN")], "Illuminates your homestead and deters critters within its ward radius."),
  entry("WAYBOARD", "Wayboard", "homestead", 1, 1, [live("CABIN")], "Show visitors with House access which doorway to use."),
  entry("MAILBOX", "Mailbox", "homestead", 1, 1, [live("CABIN")], "Stand beside any Mailbox to read your personal mail, respond to Group or Guild invites, and send or claim COD parcels."),
  entry("BENCH", "Rest Bench", "homestead", 1, 1, [live("CABIN")], "Click to sit outdoors and recover Stamina 3× faster without entering your House."),
  entry("PENNANT", "Sailing Pennant", "homestead", 1, 1, [live("CABIN")], "Marks your homestead on the map and grants a local movement tailwind."),
  entry("GREENHOUSE", "Greenhouse", "crafting", 1, 1, [], "A free open-air Cultivation station for flowers, fitted beds and hybrids."),
  entry("CHART_HOUSE", "Chart House", "homestead", 1, 1, [], "Plan private routes and share charts with your Group."),
  entry("COMMUNITY_HALL", "Community Hall", "civic", 1, 1, [], "Open-air 4×4 coastal hall with a shared neighbourhood component-job board (4 Frame + 3 Footing + 2 Reedbinding)."),
  entry("LOOKOUT_WALK", "Lookout Walk", "civic", 1, 1, [], "Open the fitted project at the board of an expanded Community Hall. The Walk and its orientation light are publicly usable."),
  entry("HEART_WORK", "Contribution fitting", "homestead", 1, 1, [live("CABIN")], "A fitted Grove, Gale or Glow work that supplies one home ability."),
  entry("HOME_LOOKOUT", "Home Lookout", "homestead", 1, 1, [live("CABIN")], "Fit a private lookout for the same crafting recognition."),
  entry("PAVILION", "Pavilion", "homestead", 1, 1, [], "Fit an open-air Pavilion for Bell Sequence, then add mirrors for three light puzzles."),
  entry("GARDEN_BED", "Garden Bed", "farming", 1, 1, [], "Grow flowers or tend reeds yourself in a fitted bed."),
  entry("CULTIVATED_FLOWER", "Cultivated Flower", "farming", 1, 1, [], "Display a flower you grew or bred."),
  entry("FARM_PLOT", "Tilled Farm Plot", "farming", 2, 2, [live("CABIN")], "Stand beside and click to plant, water, fertilize, upgrade soil, and harvest 6 level-tiered crops (viewable by neighbours, owner-only interaction)."),
  entry("FLOWERBOX", "Pollinator Flowerbox", "farming", 2, 2, [live("FARM_PLOT")], "Attracts coastal pollinators that accelerate growth on Farm Plots within 4 tiles."),
  entry("SCARECROW", "Scarecrow", "farming", 2, 2, [live("FARM_PLOT")], "Active critter ward that protects surrounding Farm Plots from hungry critters."),
  entry("FENCE_STONE", "Stone Fence", "farming", 2, 3, [live("FARM_PLOT"), commissioned("FENCE_WOOD")], "Heavy stone wall that blocks all hungry critters including Ridge-Boars."),
  entry("STONE_PATH", "Stone Path", "homestead", 1, 1, [], "Lay a walkable stone path on dry land."),
  entry("TIMBER_PATH", "Timber Path", "homestead", 1, 1, [], "Lay a walkable timber path on dry land."),
  entry("POND", "Stone Well & Pond", "homestead", 2, 3, [live("CABIN")], "Freshwater cistern that hydrates surrounding Farm Plots automatically."),
  entry("WORKSHOP", "Carpenter’s Workshop", "crafting", 2, 3, [live("CABIN")], "Public open-air crafting pavilion: walk right up to the Timber Workbench & Weaver’s Loom to craft tools, packs, and provisions alongside other players."),
  entry("FARM_SILO", "Storage Silo", "farming", 3, 4, [commissioned("FARM_PLOT")], "Stand beside and click to open dedicated bulk agricultural storage for seeds, crops, flour, and fertilizer."),
  entry("SAWMILL", "Sawmill", "crafting", 3, 5, [commissioned("WORKSHOP"), machine("MACHINE_WORKBENCH")], "Public open-air sawmill pavilion: cut seasoned planks at the Timber Saw and turn handles at the Woodturning Lathe together outdoors."),
  entry("BLACKSMITH", "Blacksmith & Forge", "crafting", 3, 5, [commissioned("WORKSHOP"), machine("MACHINE_WORKBENCH")], "Public open-air forge pavilion: forge iron/steel tools at the Stone Smelter & Anvil and calibrate lenses at the Optics Bench outdoors."),
  entry("BOATHOUSE", "Boatwright Boathouse", "crafting", 4, 8, [commissioned("SAWMILL")], "Public open-air boatwright pavilion: frame coastal launches together at the outdoor Hull Slip."),
  entry("FOUNDRY", "Kiln & Glassworks", "crafting", 4, 9, [commissioned("BLACKSMITH"), machine("MACHINE_FORGE")], "Public open-air kiln pavilion: fire kiln bricks, temper sea-glass, and shape refracting lenses outdoors."),
  entry("FARM_BARN", "Farm Barn", "farming", 4, 6, [live("FARM_SILO"), commissioned("WORKSHOP")], "Stand beside and click to mill flour, compost fertilizer, thresh rare seeds, and bake Homestead Harvest Feasts."),
  entry("MARKET_STORE", "Market Store", "commerce", 4, 6, [live("CABIN"), commissioned("WORKSHOP")], "Stand beside and click to open the Coastal Market & Player Shopfront (fair-value non-resellable trade)."),
  entry("TELESCOPE", "Lookout Tower", "homestead", 4, 6, [commissioned("MARKET_STORE")], "Survey surrounding regions to reveal rich resource clusters and distant landmarks."),
  entry("STUDIO_HALL", "Artisan Studio", "commerce", 4, 7, [commissioned("MARKET_STORE")], "Public open-air creator pavilion: step up to the Drafting Table outdoors to scribe scrolls, design cosmetics, and browse the Creator Catalogue."),
  entry("WAYGATE_PORTAL", "Waygate Portal", "travel", 5, 8, [commissioned("BLACKSMITH")], "Cooperatively attune to teleport instantly to unlocked Lv 8 / 16 / 25 / 34 / 42 coastal regions."),
  entry("OBSERVATORY_LENS", "Observatory Lens", "homestead", 5, 1, [live("CABIN")], "Earned monument from completing the Drowned Observatory expedition."),
  entry("LANTERN_NEST", "Lantern Nest", "homestead", 5, 1, [live("CABIN")], "Earned monument from rescuing the Lantern Shoal creatures."),
  entry("SKYFLOWER", "Skyflower", "homestead", 5, 1, [live("CABIN")], "Earned monument from bringing the Hanging Garden into bloom."),
];

/**
 * Object.fromEntries forgets which keys it was given, so the cast asserts that every template is
 * present and the compiler cannot notice a missing row; a test compares the keys with the template
 * ids. Two rows with the same id would collapse into one, the later row winning.
 */
export const BUILDING_HIERARCHY = table(
  Object.fromEntries(ENTRIES.map((definition) => [definition.templateId, definition])) as Record<
    BuildingTemplateId,
    BuildingDefinition
  >,
);

/** What can have been commissioned once and for all. */
export const COMMISSIONED_DEPENDENCY_IDS: readonly string[] = Object.freeze([
  ...new Set(
    ENTRIES.flatMap(({ dependencies }) => dependencies)
      .filter(({ timing }) => timing === "commissioned")
      .map(({ id }) => id),
  ),
]);
