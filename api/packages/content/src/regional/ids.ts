import { GEM_IDS, GEM_LANTERN_IDS } from "../gems";

// biome-ignore format: as many a line as fit
export const REGIONAL_MATERIAL_IDS = Object.freeze([
  "MARSH_TIMBER", "BOG_IRON_ORE", "AMBER_RESIN", "HIGHLAND_GRANITE", "CLIFF_CEDAR", "GALE_PLUME",
  "BASALT_CORE", "OBSIDIAN_SHARD", "CINDER_HARDWOOD", "PRISM_GLASS", "SUN_CORAL", "SILK_KELP",
  "STARLIGHT_QUARTZ", "AETHER_WAKEGLASS",
] as const);

// biome-ignore format: as many a line as fit
export const REGIONAL_GEAR_IDS = Object.freeze([
  "MARSHWOOD_AXE", "CLIFFWEAVE_PACK", "BASALT_PICK", "REEF_SURVEY_LANTERN", "AETHER_SPYGLASS",
] as const);

export const REGIONAL_ITEM_IDS = Object.freeze([
  ...REGIONAL_MATERIAL_IDS,
  ...GEM_IDS,
  ...REGIONAL_GEAR_IDS,
  ...GEM_LANTERN_IDS,
] as const);

// biome-ignore format: as many a line as fit
export const MARSH_CRAFT_ITEM_IDS = Object.freeze([
  "REEDFIBER", "SEACLAY", "REEDBINDING", "MARSH_FRAME", "BOG_FASTENING", "MARSH_SEALED_FITTING",
  "CLIFF_LIGHT_FRAME", "GRANITE_BASE", "MARSH_CANOPY", "CLIFF_CANOPY", "GRANITE_WINDBREAK", "MARSH_WAYMARK",
  "GRANITE_LOOKOUT",
] as const);

// biome-ignore format: as many a line as fit
export const BASALT_CRAFT_ITEM_IDS = Object.freeze([
  "BASALT_HEARTH_TILE", "OBSIDIAN_CUTTING_INSERT", "THERMAL_HOUSING", "CINDER_CERAMIC_LINER",
  "THERMAL_COLD_FRAME", "THERMAL_HEARTH_BENCH", "OBSIDIAN_SURVEY_OPTIC", "THERMAL_LANTERN_HOOD",
] as const);

// biome-ignore format: as many a line as fit
export const REEF_CRAFT_ITEM_IDS = Object.freeze([
  "CORAL_PLANTING_MOUNT", "PRISM_OPTIC_BLANK", "SILK_KELP_RIGGING", "REEF_DIFFUSER",
  "QUARTZ_CALIBRATION_RING", "STARLIGHT_MOUNT", "REEF_DIFFUSER_LANTERN", "REEF_SURVEY_OPTIC",
  "CORAL_SHADE_TRELLIS", "STARLIGHT_SHOALS_OPTIC", "STARLIGHT_WAYMARK",
] as const);

export const REGIONAL_CRAFT_ITEM_IDS = Object.freeze([
  ...MARSH_CRAFT_ITEM_IDS,
  ...BASALT_CRAFT_ITEM_IDS,
  ...REEF_CRAFT_ITEM_IDS,
] as const);

/** What can be fitted to a structure. The order counts: it decides which fitting the shelf advises. */
// biome-ignore format: as many a line as fit
export const REGIONAL_FITTING_IDS = Object.freeze([
  "MARSH_CANOPY", "CLIFF_CANOPY", "GRANITE_WINDBREAK", "MARSH_WAYMARK", "GRANITE_LOOKOUT",
  "THERMAL_COLD_FRAME", "THERMAL_HEARTH_BENCH", "OBSIDIAN_SURVEY_OPTIC", "THERMAL_LANTERN_HOOD",
  "REEF_DIFFUSER_LANTERN", "REEF_SURVEY_OPTIC", "CORAL_SHADE_TRELLIS", "STARLIGHT_SHOALS_OPTIC",
  "STARLIGHT_WAYMARK",
] as const);
