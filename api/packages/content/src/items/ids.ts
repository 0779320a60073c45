import { REGIONAL_CRAFT_ITEM_IDS, REGIONAL_ITEM_IDS } from "../regional/ids";

// biome-ignore format: as many a line as fit
export const SCROLL_IDS = Object.freeze([
  "SCROLL_RECIPE_CARPENTER_MALLET", "SCROLL_RECIPE_OILSKIN_LANTERN", "SCROLL_RECIPE_SEASTEEL_PICK",
  "SCROLL_RECIPE_PRISM_SPYGLASS", "SCROLL_FORMULA_KELP_MULCH", "SCROLL_FORMULA_HARBOR_CHOWDER",
  "SCROLL_FORMULA_PEPPER_TONIC", "SCROLL_FORMULA_STARBLOOM_TART", "SCROLL_SKILL_CLEAN_FELLING",
  "SCROLL_SKILL_QUARRY_CLEAVING", "SCROLL_SKILL_TIDAL_SIGHT", "SCROLL_SKILL_GREEN_THUMB",
  "SCROLL_SKILL_SEA_LEGS", "SCROLL_SKILL_FAIR_STEWARDSHIP", "SCROLL_CHART_WAKEGLASS",
  "SCROLL_CHART_DEEP_COAST",
] as const);

// biome-ignore format: as many a line as fit
export const RANGED_GEAR_IDS = Object.freeze([
  "VUROZORE_BOW", "COAST_ARROW", "THROWING_KNIFE",
] as const);

// biome-ignore format: as many a line as fit
export const SEED_ITEM_IDS = Object.freeze([
  "SEED_SEA_OAT", "SEED_MARSH_BERRY", "SEED_CLIFF_ROOT", "SEED_VOLCANIC_PEPPER", "SEED_LUMINOUS_MELON",
  "SEED_STARBLOOM",
] as const);

// biome-ignore format: as many a line as fit
export const CROP_ITEM_IDS = Object.freeze([
  "CROP_SEA_OAT", "CROP_MARSH_BERRY", "CROP_CLIFF_ROOT", "CROP_VOLCANIC_PEPPER", "CROP_LUMINOUS_MELON",
  "CROP_STARBLOOM",
] as const);

// biome-ignore format: as many a line as fit
const STATION_WORK_IDS = Object.freeze([
  "TIMBER", "BRICK", "LENSPANE", "FRAME", "FOOTING", "LENS_ASSEMBLY", "SEASONED_PLANK", "TURNED_HANDLE",
  "KILN_BRICK", "TEMPERED_SEA_GLASS", "REFRACTING_LENS", "COASTAL_LAUNCH",
] as const);

const FARM_TOOL_IDS = Object.freeze(["FARMING_HOE", "WATERING_CAN", "HARVEST_SCYTHE"] as const);

const FARM_GOODS_IDS = Object.freeze(["FERTILIZER", "FARM_FLOUR", "FARMER_FEAST"] as const);

const PATTERN_WORK_IDS = Object.freeze([
  "OAK_MALLET",
  "WAYFARER_LANTERN",
  "SEASTEEL_PICK",
  "PRISM_SPYGLASS",
  "HARBOR_CHOWDER",
  "CINDER_TONIC",
  "STARBLOOM_TART",
] as const);

const MUSHROOM_IDS = Object.freeze(["WILD_MUSHROOM", "MOONCAP_MUSHROOM", "STARSPORE_MUSHROOM"] as const);

// biome-ignore format: as many a line as fit
const STARTER_GEAR_IDS = Object.freeze([
  "STONE_HATCHET", "IRON_AXE", "STONE_CHISEL", "BUILD_MALLET", "CAMP_LANTERN", "DRIFTWOOD_POUCH",
  "ROPE_SATCHEL", "SEAFARER_PACK", "WAYFARER_TRUNK_PACK", "SPYGLASS",
] as const);

/** Every item, in the order that the wire's item ids have. */
export const ITEM_IDS = Object.freeze([
  "VUROZORE",
  "SHORESTONE",
  "VUDADOROV",
  "COASTAL_FIBER",
  ...RANGED_GEAR_IDS,
  ...MUSHROOM_IDS,
  ...STARTER_GEAR_IDS,
  "SEASALT_RATION",
  ...FARM_TOOL_IDS,
  ...SEED_ITEM_IDS,
  ...CROP_ITEM_IDS,
  ...FARM_GOODS_IDS,
  ...PATTERN_WORK_IDS,
  ...SCROLL_IDS,
  ...REGIONAL_ITEM_IDS,
  ...REGIONAL_CRAFT_ITEM_IDS,
  ...STATION_WORK_IDS,
] as const);

export type ItemId = (typeof ITEM_IDS)[number];

/** What a summary of carried goods lists: the three basic resources are counted apart, ranged gear not at all. */
export const CARRIED_ITEM_IDS = Object.freeze([
  ...STARTER_GEAR_IDS,
  "COASTAL_FIBER",
  ...MUSHROOM_IDS,
  "SEASALT_RATION",
  ...FARM_TOOL_IDS,
  ...SEED_ITEM_IDS,
  ...CROP_ITEM_IDS,
  ...FARM_GOODS_IDS,
  ...PATTERN_WORK_IDS,
  ...SCROLL_IDS,
  ...REGIONAL_ITEM_IDS,
  ...REGIONAL_CRAFT_ITEM_IDS,
  ...STATION_WORK_IDS,
] as const);

export type ScrollId = (typeof SCROLL_IDS)[number];

/** Everything that neither the other regions nor a scroll brings, in the order in which the guide lists it. */
// biome-ignore format: as many a line as fit
export const CORE_ITEM_IDS = Object.freeze([
  "TIMBER", "BRICK", "LENSPANE", "FRAME", "FOOTING", "LENS_ASSEMBLY", "KILN_BRICK", "TEMPERED_SEA_GLASS",
  "REFRACTING_LENS", "COASTAL_LAUNCH", "SEASONED_PLANK", "TURNED_HANDLE", "VUROZORE", "SHORESTONE",
  "VUDADOROV", "COASTAL_FIBER",
  ...STARTER_GEAR_IDS,
  ...MUSHROOM_IDS,
  "SEASALT_RATION",
  ...FARM_TOOL_IDS,
  ...SEED_ITEM_IDS,
  ...CROP_ITEM_IDS,
  ...FARM_GOODS_IDS,
  ...PATTERN_WORK_IDS,
] as const);

/** The items with words of their own. */
export type CoreItemId = (typeof CORE_ITEM_IDS)[number] | (typeof RANGED_GEAR_IDS)[number];
