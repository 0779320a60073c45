// Written by tools/protocol/build.ts from the schemas. Do not edit: change those and run `npm run generate`.

type Any = any;

function isRecord(value: unknown): boolean {
  return typeof value === "object" && value !== null && !Array.isArray(value);
}

function isDistinct(list: unknown[]): boolean {
  for (let at = 1; at < list.length; at++) if (list.indexOf(list[at]) !== at) return false;
  return true;
}

/** A record holds nothing else when it has as many fields as were found. Undefined ones are as good as missing. */
function hasOnly(found: number, record: Any): boolean {
  let fields = 0;
  for (const _ in record) fields++;
  if (fields === found) return true;
  for (const name in record) if (record[name] === undefined) fields--;
  return fields === found;
}

const request_idPattern = new RegExp("^[0-9a-fA-F]{8}-[0-9a-fA-F]{4}-[0-9a-fA-F]{4}-[0-9a-fA-F]{4}-[0-9a-fA-F]{12}$");
function envelope(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 8;
  let field: Any;
  field = value.v; if (!(field === 1)) return false;
  field = value.type; if (!(field === "command")) return false;
  field = value.request_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.room_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.room_epoch; if (!(Number.isInteger(field) && field >= 1)) return false;
  field = value.surface_epoch; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 0 && field <= 2147483647))) return false;
  field = value.expected_version; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.kind; if (!(typeof field === "string" && field.length >= 1 && field.length <= 64)) return false;
  field = value.payload; if (!(true)) return false;
  return hasOnly(found, value);
}
const template_idValues = new Set<unknown>(["GUILD_CHAPTERHOUSE","CABIN","WORKSHOP","SAWMILL","BLACKSMITH","FOUNDRY","BOATHOUSE","STUDIO_HALL","MARKET_STORE","MAILBOX","LANTERN","BENCH","FLOWERBOX","PENNANT","POND","TELESCOPE","OBSERVATORY_LENS","LANTERN_NEST","SKYFLOWER","WAYGATE_PORTAL","GREENHOUSE","CHART_HOUSE","COMMUNITY_HALL","LOOKOUT_WALK","HOME_LOOKOUT","HEART_WORK","WAYBOARD","PAVILION","GARDEN_BED","CULTIVATED_FLOWER","FARM_PLOT","FARM_SILO","FARM_BARN","SCARECROW","FENCE_WOOD","FENCE_STONE","STONE_PATH","TIMBER_PATH"]);
function pavilion_components(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 5 || value.length < 5) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(typeof item === "string" && request_idPattern.test(item))) return false;
  }
  return isDistinct(value);
}
function BUILD_PLACE(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.island_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.cell_x; if (!(Number.isInteger(field) && field >= 0 && field <= 208895)) return false;
  field = value.cell_y; if (!(Number.isInteger(field) && field >= 0 && field <= 156671)) return false;
  field = value.rotation; if (!(((field === 0) || (field === 90) || (field === 180) || (field === 270)))) return false;
  field = value.world; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
  field = value.template_id; if (!(((template_idValues.has(field)) || (((field === "GROVE_HEART") || (field === "GALE_HEART") || (field === "GLOW_HEART")))))) return false;
  field = value.cultivation_item_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  field = value.pavilion_components; if (field !== undefined && (found++, !(pavilion_components(field)))) return false;
  field = value.wayboard_frame_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  return hasOnly(found, value);
}
function BUILD_MOVE(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.island_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.cell_x; if (!(Number.isInteger(field) && field >= 0 && field <= 208895)) return false;
  field = value.cell_y; if (!(Number.isInteger(field) && field >= 0 && field <= 156671)) return false;
  field = value.rotation; if (!(((field === 0) || (field === 90) || (field === 180) || (field === 270)))) return false;
  field = value.world; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function HOUSE_APPEARANCE_SET(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 0 && field <= 2147483646)) return false;
  field = value.reset; if (field !== undefined && (found++, !(field === true))) return false;
  field = value.style; if (field !== undefined && (found++, !(((field === "timber-gable") || (field === "limewash-cottage") || (field === "stone-crosswing"))))) return false;
  field = value.finish; if (field !== undefined && (found++, !(((field === "sea-glass") || (field === "oxblood") || (field === "ochre"))))) return false;
  return hasOnly(found, value);
}
function BUILD_REMOVE(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.island_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function BUILD_DISMANTLE(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function PLOT_CLAIM(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.target_x; if (!(Number.isFinite(field) && field >= 0 && field <= 6684672)) return false;
  field = value.target_y; if (!(Number.isFinite(field) && field >= 0 && field <= 5013504)) return false;
  field = value.label; if (field !== undefined && (found++, !(typeof field === "string" && field.length >= 1 && field.length <= 64))) return false;
  return hasOnly(found, value);
}
function PLOT_ABANDON(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 0;
  return hasOnly(found, value);
}
const item_idValues = new Set<unknown>(["MARSH_CANOPY","CLIFF_CANOPY","GRANITE_WINDBREAK","MARSH_WAYMARK","GRANITE_LOOKOUT","THERMAL_COLD_FRAME","THERMAL_HEARTH_BENCH","OBSIDIAN_SURVEY_OPTIC","THERMAL_LANTERN_HOOD","REEF_DIFFUSER_LANTERN","REEF_SURVEY_OPTIC","CORAL_SHADE_TRELLIS","STARLIGHT_SHOALS_OPTIC","STARLIGHT_WAYMARK"]);
function REGIONAL_FIT(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.item_id; if (!(item_idValues.has(field))) return false;
  return hasOnly(found, value);
}
const source_idValues = new Set<unknown>(["granite-slab","cliff-cedar","gale-plume","basalt-core","obsidian-glass","ember-timber","prism-glass","sun-coral","silk-kelp","starlight-quartz","aether-glass"]);
function REGIONAL_SURVEY(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.source_id; if (!(source_idValues.has(field))) return false;
  return hasOnly(found, value);
}
const machine_idValues = new Set<unknown>(["MACHINE_WORKBENCH","MACHINE_LOOM","MACHINE_FORGE","MACHINE_OPTICS","MACHINE_SAW","MACHINE_LATHE","MACHINE_KILN","MACHINE_HULL","MACHINE_DRAFTING"]);
function MACHINE_BUILD(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.machine_id; if (!(machine_idValues.has(field))) return false;
  return hasOnly(found, value);
}
const item_idValues2 = new Set<unknown>(["VUROZORE","SHORESTONE","VUDADOROV","COASTAL_FIBER","VUROZORE_BOW","COAST_ARROW","THROWING_KNIFE","WILD_MUSHROOM","MOONCAP_MUSHROOM","STARSPORE_MUSHROOM","STONE_HATCHET","IRON_AXE","STONE_CHISEL","BUILD_MALLET","CAMP_LANTERN","DRIFTWOOD_POUCH","ROPE_SATCHEL","SEAFARER_PACK","WAYFARER_TRUNK_PACK","SPYGLASS","SEASALT_RATION","FARMING_HOE","WATERING_CAN","HARVEST_SCYTHE","SEED_SEA_OAT","SEED_MARSH_BERRY","SEED_CLIFF_ROOT","SEED_VOLCANIC_PEPPER","SEED_LUMINOUS_MELON","SEED_STARBLOOM","CROP_SEA_OAT","CROP_MARSH_BERRY","CROP_CLIFF_ROOT","CROP_VOLCANIC_PEPPER","CROP_LUMINOUS_MELON","CROP_STARBLOOM","FERTILIZER","FARM_FLOUR","FARMER_FEAST","OAK_MALLET","WAYFARER_LANTERN","SEASTEEL_PICK","PRISM_SPYGLASS","HARBOR_CHOWDER","CINDER_TONIC","STARBLOOM_TART","SCROLL_RECIPE_CARPENTER_MALLET","SCROLL_RECIPE_OILSKIN_LANTERN","SCROLL_RECIPE_SEASTEEL_PICK","SCROLL_RECIPE_PRISM_SPYGLASS","SCROLL_FORMULA_KELP_MULCH","SCROLL_FORMULA_HARBOR_CHOWDER","SCROLL_FORMULA_PEPPER_TONIC","SCROLL_FORMULA_STARBLOOM_TART","SCROLL_SKILL_CLEAN_FELLING","SCROLL_SKILL_QUARRY_CLEAVING","SCROLL_SKILL_TIDAL_SIGHT","SCROLL_SKILL_GREEN_THUMB","SCROLL_SKILL_SEA_LEGS","SCROLL_SKILL_FAIR_STEWARDSHIP","SCROLL_CHART_WAKEGLASS","SCROLL_CHART_DEEP_COAST","MARSH_TIMBER","BOG_IRON_ORE","AMBER_RESIN","HIGHLAND_GRANITE","CLIFF_CEDAR","GALE_PLUME","BASALT_CORE","OBSIDIAN_SHARD","CINDER_HARDWOOD","PRISM_GLASS","SUN_CORAL","SILK_KELP","STARLIGHT_QUARTZ","AETHER_WAKEGLASS","EMERALD","SAPPHIRE","RUBY","DIAMOND","MARSHWOOD_AXE","CLIFFWEAVE_PACK","BASALT_PICK","REEF_SURVEY_LANTERN","AETHER_SPYGLASS","EMERALD_LANTERN","SAPPHIRE_LANTERN","RUBY_LANTERN","DIAMOND_LANTERN","REEDFIBER","SEACLAY","REEDBINDING","MARSH_FRAME","BOG_FASTENING","MARSH_SEALED_FITTING","CLIFF_LIGHT_FRAME","GRANITE_BASE","MARSH_CANOPY","CLIFF_CANOPY","GRANITE_WINDBREAK","MARSH_WAYMARK","GRANITE_LOOKOUT","BASALT_HEARTH_TILE","OBSIDIAN_CUTTING_INSERT","THERMAL_HOUSING","CINDER_CERAMIC_LINER","THERMAL_COLD_FRAME","THERMAL_HEARTH_BENCH","OBSIDIAN_SURVEY_OPTIC","THERMAL_LANTERN_HOOD","CORAL_PLANTING_MOUNT","PRISM_OPTIC_BLANK","SILK_KELP_RIGGING","REEF_DIFFUSER","QUARTZ_CALIBRATION_RING","STARLIGHT_MOUNT","REEF_DIFFUSER_LANTERN","REEF_SURVEY_OPTIC","CORAL_SHADE_TRELLIS","STARLIGHT_SHOALS_OPTIC","STARLIGHT_WAYMARK","TIMBER","BRICK","LENSPANE","FRAME","FOOTING","LENS_ASSEMBLY","SEASONED_PLANK","TURNED_HANDLE","KILN_BRICK","TEMPERED_SEA_GLASS","REFRACTING_LENS","COASTAL_LAUNCH"]);
function contribution(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.item_id; if (!(item_idValues2.has(field))) return false;
  field = value.qty; if (!(Number.isInteger(field) && field >= 1 && field <= 5000)) return false;
  return hasOnly(found, value);
}
function contributions(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 8 || value.length < 1) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(contribution(item))) return false;
  }
  return true;
}
function MACHINE_CONTRIBUTE(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.machine_id; if (!(machine_idValues.has(field))) return false;
  field = value.contributions; if (!(contributions(field))) return false;
  return hasOnly(found, value);
}
function contributions2(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 16 || value.length < 1) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(contribution(item))) return false;
  }
  return true;
}
function BUILDING_UPGRADE_CONTRIBUTE(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.contributions; if (!(contributions2(field))) return false;
  return hasOnly(found, value);
}
function HOME_PORTAL_SUMMON(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.access; if (!(((field === "private") || (field === "public")))) return false;
  return hasOnly(found, value);
}
function HOME_PORTAL_DISMISS(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.portal_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function HOME_VERTICAL_SURVEY(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 0;
  let field: Any;
  field = value.preview_floor; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= -2 && field <= 2))) return false;
  field = value.cancel; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
  return hasOnly(found, value);
}
function HOME_VERTICAL_BUILD_ROOM(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.revision; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1))) return false;
  field = value.floor; if (!(Number.isInteger(field) && field >= -2 && field <= 2)) return false;
  field = value.x; if (!(Number.isInteger(field) && field >= -10 && field <= 20)) return false;
  field = value.y; if (!(Number.isInteger(field) && field >= -10 && field <= 20)) return false;
  return hasOnly(found, value);
}
function HOME_VERTICAL_BUILD_STAIR(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.revision; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1))) return false;
  field = value.from_floor; if (!(Number.isInteger(field) && field >= -2 && field <= 2)) return false;
  field = value.to_floor; if (!(Number.isInteger(field) && field >= -2 && field <= 2)) return false;
  field = value.x; if (!(Number.isInteger(field) && field >= -10 && field <= 20)) return false;
  field = value.y; if (!(Number.isInteger(field) && field >= -10 && field <= 20)) return false;
  field = value.rotation; if (!(((field === 0) || (field === 90)))) return false;
  return hasOnly(found, value);
}
function HOME_VERTICAL_FURNISH(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 6;
  let field: Any;
  field = value.revision; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1))) return false;
  field = value.floor; if (!(Number.isInteger(field) && field >= -2 && field <= 2)) return false;
  field = value.module_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.template_id; if (!(((field === "LANTERN") || (field === "BENCH") || (field === "FLOWERBOX") || (field === "PENNANT") || (field === "DESK") || (field === "TABLE") || (field === "RUG")))) return false;
  field = value.x; if (!(Number.isFinite(field) && field >= 0 && field <= 256)) return false;
  field = value.y; if (!(Number.isFinite(field) && field >= 0 && field <= 192)) return false;
  field = value.rotation; if (!(((field === 0) || (field === 90) || (field === 180) || (field === 270)))) return false;
  return hasOnly(found, value);
}
function HOME_VERTICAL_USE_STAIR(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.stair_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function step(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.kind; if (!(((field === "furnishing") || (field === "stair") || (field === "room")))) return false;
  field = value.id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function steps(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 128 || value.length < 1) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(step(item))) return false;
  }
  return true;
}
function HOME_VERTICAL_DISMANTLE(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.revision; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1))) return false;
  field = value.target_kind; if (!(((field === "furnishing") || (field === "stair") || (field === "room") || (field === "plan")))) return false;
  field = value.target_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  field = value.steps; if (field !== undefined && (found++, !(steps(field)))) return false;
  return hasOnly(found, value);
}
const target_idPattern = new RegExp("^[A-Za-z0-9_:-]{1,80}$");
const powerValues = new Set<unknown>(["Anchor","Gust","Reveal","Skyvine","Deeproot","Farbeam","Wakeglass","Route","Irrigation","Tidal lift","Brace","Wind crossing","Rooted span"]);
function source(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.channel; if (!(field === 0)) return false;
  field = value.revision; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1))) return false;
  return hasOnly(found, value);
}
function source2(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.channel; if (!(field === 1)) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1)) return false;
  field = value.permission_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function INTERACT_START(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.target_id; if (!(typeof field === "string" && target_idPattern.test(field))) return false;
  field = value.power; if (field !== undefined && (found++, !(powerValues.has(field)))) return false;
  field = value.source; if (field !== undefined && (found++, !(((source(field)) || (source2(field)))))) return false;
  field = value.use_relay; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
  return hasOnly(found, value);
}
function CONTRIBUTION_PERMISSION(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.action; if (!(field === "approve")) return false;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.target_id; if (!(typeof field === "string" && target_idPattern.test(field))) return false;
  field = value.operator_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1)) return false;
  return hasOnly(found, value);
}
function CONTRIBUTION_PERMISSION2(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.action; if (!(field === "revoke")) return false;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function OBSERVATORY_CONTROL(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.target_id; if (!(typeof field === "string" && target_idPattern.test(field))) return false;
  field = value.operation; if (!(((field === "PRESS") || (field === "START") || (field === "STOP")))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 0)) return false;
  return hasOnly(found, value);
}
function TOOL_USE(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.target_id; if (!(typeof field === "string" && target_idPattern.test(field))) return false;
  field = value.power; if (!(powerValues.has(field))) return false;
  return hasOnly(found, value);
}
function HOME_REFIT(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.action; if (!(field === "preview")) return false;
  field = value.remove_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
const previewPattern = new RegExp("^[0-9a-f]{64}$");
function HOME_REFIT2(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.action; if (!(field === "commit")) return false;
  field = value.preview; if (!(typeof field === "string" && previewPattern.test(field))) return false;
  field = value.remove_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function HOME_REFIT3(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.action; if (!(field === "preview")) return false;
  field = value.fitting_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.branch; if (!(((field === "base") || (field === "breadth") || (field === "depth")))) return false;
  field = value.specialist_part_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  return hasOnly(found, value);
}
function HOME_REFIT4(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.action; if (!(field === "commit")) return false;
  field = value.preview; if (!(typeof field === "string" && previewPattern.test(field))) return false;
  field = value.fitting_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.branch; if (!(((field === "base") || (field === "breadth") || (field === "depth")))) return false;
  field = value.specialist_part_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  return hasOnly(found, value);
}
function site(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.x; if (!(Number.isInteger(field) && field >= 0 && field <= 208895)) return false;
  field = value.y; if (!(Number.isInteger(field) && field >= 0 && field <= 156671)) return false;
  field = value.rotation; if (!(((field === 0) || (field === 90) || (field === 180) || (field === 270)))) return false;
  return hasOnly(found, value);
}
function HOME_REFIT5(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.action; if (!(field === "preview")) return false;
  field = value.family; if (!(((field === "Grove") || (field === "Gale") || (field === "Glow") || (field === "Tide") || (field === "Stone")))) return false;
  field = value.remove_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  field = value.site; if (!(site(field))) return false;
  field = value.component_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  field = value.extra_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  field = value.third_component_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  return hasOnly(found, value);
}
function HOME_REFIT6(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.action; if (!(field === "commit")) return false;
  field = value.preview; if (!(typeof field === "string" && previewPattern.test(field))) return false;
  field = value.family; if (!(((field === "Grove") || (field === "Gale") || (field === "Glow") || (field === "Tide") || (field === "Stone")))) return false;
  field = value.remove_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  field = value.site; if (!(site(field))) return false;
  field = value.component_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  field = value.extra_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  field = value.third_component_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  return hasOnly(found, value);
}
function HOME_PROJECT(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.action; if (!(field === "open")) return false;
  field = value.site; if (!(site(field))) return false;
  field = value.template_id; if (field !== undefined && (found++, !(((field === "CHART_HOUSE") || (field === "COMMUNITY_HALL") || (field === "LOOKOUT_WALK") || (field === "HOME_LOOKOUT"))))) return false;
  field = value.upgrade_hall_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  field = value.lookout_hall_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  field = value.include_expansion; if (field !== undefined && (found++, !(field === true))) return false;
  field = value.label; if (field !== undefined && (found++, !(typeof field === "string" && field.length >= 1 && field.length <= 48))) return false;
  field = value.preset_label; if (field !== undefined && (found++, !(((field === "coastal-build") || (field === "timber-frames") || (field === "stone-footings") || (field === "reed-lashing") || (field === "harbour-hall"))))) return false;
  return hasOnly(found, value);
}
function rights(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 4 || value.length < 1) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(((item === "VIEW") || (item === "SUGGEST") || (item === "SUPPLY") || (item === "WORK")))) return false;
  }
  return isDistinct(value);
}
function HOME_PROJECT2(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.action; if (!(field === "grant")) return false;
  field = value.project_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1 && field <= 9007199254740991)) return false;
  field = value.account_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.rights; if (!(rights(field))) return false;
  return hasOnly(found, value);
}
function HOME_PROJECT3(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.action; if (!(((field === "accept") || (field === "decline") || (field === "renew") || (field === "revoke")))) return false;
  field = value.project_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1 && field <= 9007199254740991)) return false;
  field = value.grant_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function HOME_PROJECT4(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.action; if (!(field === "propose")) return false;
  field = value.project_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1 && field <= 9007199254740991)) return false;
  field = value.site; if (!(site(field))) return false;
  return hasOnly(found, value);
}
function HOME_PROJECT5(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.action; if (!(((field === "approve_proposal") || (field === "dismiss_proposal")))) return false;
  field = value.project_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1 && field <= 9007199254740991)) return false;
  field = value.proposal_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
const slotValues = new Set<unknown>(["foundation","frame","lens","footing-1","footing-2","footing-3","frame-1","frame-2","frame-3","frame-4","binding-1","binding-2","court-footing-1","court-footing-2","court-frame-1","court-frame-2","court-frame-3","court-binding-1","court-binding-2"]);
function HOME_PROJECT6(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 6;
  let field: Any;
  field = value.action; if (!(field === "deposit")) return false;
  field = value.project_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1 && field <= 9007199254740991)) return false;
  field = value.slot; if (!(slotValues.has(field))) return false;
  field = value.item_id; if (!(((field === "BRICK") || (field === "SHORESTONE") || (field === "TIMBER") || (field === "REEDBINDING") || (field === "LENSPANE") || (field === "REEDFIBER") || (field === "SEACLAY")))) return false;
  field = value.qty; if (!(Number.isInteger(field) && field >= 1 && field <= 100)) return false;
  return hasOnly(found, value);
}
function HOME_PROJECT7(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.action; if (!(field === "configure")) return false;
  field = value.project_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1 && field <= 9007199254740991)) return false;
  field = value.slot; if (!(slotValues.has(field))) return false;
  field = value.finish; if (!(((((field === "sea-glass") || (field === "ochre") || (field === "oxblood") || (field === "indigo") || (field === "whitewash") || (field === "moss"))) || (field === null)))) return false;
  return hasOnly(found, value);
}
function HOME_PROJECT8(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.action; if (!(field === "stage")) return false;
  field = value.project_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1 && field <= 9007199254740991)) return false;
  field = value.slot; if (!(slotValues.has(field))) return false;
  field = value.component_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  return hasOnly(found, value);
}
function HOME_PROJECT9(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.action; if (!(field === "withdraw")) return false;
  field = value.project_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1 && field <= 9007199254740991)) return false;
  field = value.allocation_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function HOME_PROJECT10(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.action; if (!(field === "request_job")) return false;
  field = value.project_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1 && field <= 9007199254740991)) return false;
  field = value.slot; if (!(slotValues.has(field))) return false;
  field = value.mode; if (!(((field === "customer") || (field === "volunteer")))) return false;
  return hasOnly(found, value);
}
function HOME_PROJECT11(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.action; if (!(((field === "claim_job") || (field === "leave_job") || (field === "cancel_job")))) return false;
  field = value.project_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1 && field <= 9007199254740991)) return false;
  field = value.slot; if (!(slotValues.has(field))) return false;
  field = value.job_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function HOME_PROJECT12(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 7;
  let field: Any;
  field = value.action; if (!(field === "quote_job")) return false;
  field = value.project_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1 && field <= 9007199254740991)) return false;
  field = value.slot; if (!(slotValues.has(field))) return false;
  field = value.claim_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.machine_id; if (!(((field === "MACHINE_WORKBENCH") || (field === "MACHINE_OPTICS")))) return false;
  return hasOnly(found, value);
}
function HOME_PROJECT13(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 8;
  let field: Any;
  field = value.action; if (!(field === "prepare")) return false;
  field = value.project_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1 && field <= 9007199254740991)) return false;
  field = value.slot; if (!(slotValues.has(field))) return false;
  field = value.claim_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.machine_id; if (!(((field === "MACHINE_WORKBENCH") || (field === "MACHINE_OPTICS")))) return false;
  field = value.quote_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function HOME_PROJECT14(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.action; if (!(field === "fit")) return false;
  field = value.project_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1 && field <= 9007199254740991)) return false;
  field = value.slot; if (!(slotValues.has(field))) return false;
  field = value.orientation; if (!(((field === 0) || (field === 90) || (field === 180) || (field === 270)))) return false;
  return hasOnly(found, value);
}
function HOME_PROJECT15(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.action; if (!(field === "signal")) return false;
  field = value.project_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1 && field <= 9007199254740991)) return false;
  field = value.slot; if (!(slotValues.has(field))) return false;
  field = value.signal; if (!(((field === "prepare") || (field === "ready") || (field === "review")))) return false;
  return hasOnly(found, value);
}
function HOME_PROJECT16(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.action; if (!(field === "quiet")) return false;
  field = value.project_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1 && field <= 9007199254740991)) return false;
  field = value.quiet; if (!(typeof field === "boolean")) return false;
  return hasOnly(found, value);
}
function HOME_PROJECT17(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.action; if (!(field === "pin_board")) return false;
  field = value.project_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1 && field <= 9007199254740991)) return false;
  field = value.hall_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.label; if (field !== undefined && (found++, !(typeof field === "string" && field.length >= 1 && field.length <= 48))) return false;
  field = value.preset_label; if (field !== undefined && (found++, !(((field === "coastal-build") || (field === "timber-frames") || (field === "stone-footings") || (field === "reed-lashing") || (field === "harbour-hall"))))) return false;
  return hasOnly(found, value);
}
function HOME_PROJECT18(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.action; if (!(field === "unpin_board")) return false;
  field = value.project_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1 && field <= 9007199254740991)) return false;
  return hasOnly(found, value);
}
function HOME_PROJECT19(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.action; if (!(((field === "authorize") || (field === "finish") || (field === "cancel") || (field === "reopen")))) return false;
  field = value.project_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1 && field <= 9007199254740991)) return false;
  return hasOnly(found, value);
}
function DOCK_INVITE(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.account_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function DOCK_ACCEPT(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.invite_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function FLOTILLA_LEAVE(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 0;
  let field: Any;
  field = value.account_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  return hasOnly(found, value);
}
function GROUP_CREATE(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.title; if (field !== undefined && (found++, !(typeof field === "string" && field.length <= 60))) return false;
  field = value.join_mode; if (!(((field === "invite") || (field === "open")))) return false;
  field = value.listed; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
  field = value.max_size; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 2 && field <= 16))) return false;
  return hasOnly(found, value);
}
function GROUP_UPDATE(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 0;
  let field: Any;
  field = value.title; if (field !== undefined && (found++, !(typeof field === "string" && field.length <= 60))) return false;
  field = value.join_mode; if (field !== undefined && (found++, !(((field === "invite") || (field === "open"))))) return false;
  field = value.listed; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
  field = value.max_size; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 2 && field <= 16))) return false;
  return hasOnly(found, value);
}
function GROUP_JOIN_OPEN(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.group_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.companion_lead; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  return hasOnly(found, value);
}
function GROUP_RESPOND_REQUEST(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.account_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.accept; if (!(typeof field === "boolean")) return false;
  return hasOnly(found, value);
}
function GROUP_WAYPOINT_SET(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.x; if (!(Number.isFinite(field) && field >= 0 && field <= 6684672)) return false;
  field = value.y; if (!(Number.isFinite(field) && field >= 0 && field <= 5013504)) return false;
  field = value.label; if (field !== undefined && (found++, !(typeof field === "string" && field.length <= 48))) return false;
  return hasOnly(found, value);
}
function GROUP_PING(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.ping; if (!(((field === "OMW") || (field === "HELP") || (field === "READY") || (field === "RALLY")))) return false;
  return hasOnly(found, value);
}
function AUTOPILOT_SET(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.target_x; if (!(Number.isFinite(field) && field >= -33554432 && field <= 33554432)) return false;
  field = value.target_y; if (!(Number.isFinite(field) && field >= -25165824 && field <= 25165824)) return false;
  return hasOnly(found, value);
}
function DESTINATION_PROPOSE(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.destination; if (!(((field === "HARBOUR") || (field === "OCEAN") || (field === "OBSERVATORY") || (field === "LANTERN_SHOAL") || (field === "HANGING_GARDEN")))) return false;
  return hasOnly(found, value);
}
function DESTINATION_READY(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.proposal_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function PLAYER_INTENT(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.intent; if (!(((field === "standard") || (field === "learning") || (field === "relaxed")))) return false;
  return hasOnly(found, value);
}
function WAYGATE_TRAVEL(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 0;
  let field: Any;
  field = value.target_waygate_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  field = value.target_x; if (field !== undefined && (found++, !(Number.isFinite(field) && field >= 0 && field <= 6684672))) return false;
  field = value.target_y; if (field !== undefined && (found++, !(Number.isFinite(field) && field >= 0 && field <= 5013504))) return false;
  field = value.label; if (field !== undefined && (found++, !(typeof field === "string" && field.length >= 1 && field.length <= 64))) return false;
  return hasOnly(found, value);
}
const idPattern = new RegExp("^[a-z0-9-]{1,48}$");
function stop(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && idPattern.test(field))) return false;
  field = value.label; if (!(((field === "landmark") || (field === "lookout") || (field === "meeting") || (field === "rest")))) return false;
  return hasOnly(found, value);
}
function stops(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 6 || value.length < 1) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(stop(item))) return false;
  }
  return true;
}
function CHART_HOUSE(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.action; if (!(field === "save")) return false;
  field = value.kind; if (!(((field === "route") || (field === "trail")))) return false;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.plan_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  field = value.revision; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1 && field <= 2147483647))) return false;
  field = value.stops; if (!(stops(field))) return false;
  return hasOnly(found, value);
}
function recipients(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 15) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(typeof item === "string" && request_idPattern.test(item))) return false;
  }
  return isDistinct(value);
}
function CHART_HOUSE2(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.action; if (!(field === "share")) return false;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.plan_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1 && field <= 2147483647)) return false;
  field = value.recipients; if (!(recipients(field))) return false;
  return hasOnly(found, value);
}
function CHART_HOUSE3(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.action; if (!(field === "delete")) return false;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.plan_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1 && field <= 2147483647)) return false;
  return hasOnly(found, value);
}
function CHART_HOUSE4(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.action; if (!(field === "follow")) return false;
  field = value.plan_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1 && field <= 2147483647)) return false;
  return hasOnly(found, value);
}
function CHART_HOUSE5(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.action; if (!(field === "arrive")) return false;
  field = value.plan_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1 && field <= 2147483647)) return false;
  field = value.index; if (!(Number.isInteger(field) && field >= 0 && field <= 2)) return false;
  return hasOnly(found, value);
}
function CHART_HOUSE6(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.action; if (!(field === "stop")) return false;
  return hasOnly(found, value);
}
function from(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.area; if (!(field === "bag")) return false;
  field = value.index; if (!(Number.isInteger(field) && field >= 0 && field <= 47)) return false;
  return hasOnly(found, value);
}
function from2(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.area; if (!(field === "equip")) return false;
  field = value.slot; if (!(((field === "mainhand") || (field === "offhand") || (field === "pack")))) return false;
  return hasOnly(found, value);
}
function DROP_ITEM(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.from; if (field !== undefined && (found++, !(((from(field)) || (from2(field)))))) return false;
  field = value.kind; if (field !== undefined && (found++, !(((field === "resource") || (field === "item"))))) return false;
  field = value.resource; if (field !== undefined && (found++, !(((field === "Vurozore") || (field === "Shorestone") || (field === "Vudadorov"))))) return false;
  field = value.item_id; if (field !== undefined && (found++, !(item_idValues2.has(field)))) return false;
  field = value.qty; if (!(Number.isInteger(field) && field >= 1 && field <= 100)) return false;
  return hasOnly(found, value);
}
function PICKUP_ITEM(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.ground_id; if (!(typeof field === "string" && target_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function INVENTORY_MOVE(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.from; if (!(((from(field)) || (from2(field))))) return false;
  field = value.to; if (!(((from(field)) || (from2(field))))) return false;
  return hasOnly(found, value);
}
function INVENTORY_SPLIT(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.from; if (!(((from(field)) || (from2(field))))) return false;
  field = value.to; if (field !== undefined && (found++, !(((from(field)) || (from2(field)))))) return false;
  field = value.qty; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1 && field <= 99))) return false;
  return hasOnly(found, value);
}
function INVENTORY_EQUIP(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.ref; if (!(((from(field)) || (from2(field))))) return false;
  return hasOnly(found, value);
}
function INVENTORY_SELECT_HOTBAR(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.index; if (!(Number.isInteger(field) && field >= 0 && field <= 5)) return false;
  return hasOnly(found, value);
}
function PENDING_CLAIM_COLLECT(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.claim_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.destination; if (field !== undefined && (found++, !(((field === "bag") || (field === "storage"))))) return false;
  return hasOnly(found, value);
}
function from3(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.area; if (!(field === "storage")) return false;
  field = value.index; if (!(Number.isInteger(field) && field >= 0 && field <= 107)) return false;
  return hasOnly(found, value);
}
function STORAGE_TRANSFER(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.from; if (!(((from(field)) || (from2(field)) || (from3(field))))) return false;
  field = value.to; if (!(((from(field)) || (from2(field)) || (from3(field))))) return false;
  return hasOnly(found, value);
}
function STORAGE_QUICK_TRANSFER(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.from; if (!(((from(field)) || (from2(field)) || (from3(field))))) return false;
  field = value.qty; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1 && field <= 100))) return false;
  return hasOnly(found, value);
}
function STORAGE_SPLIT(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.index; if (!(Number.isInteger(field) && field >= 0 && field <= 107)) return false;
  field = value.to; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 0 && field <= 107))) return false;
  field = value.qty; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1 && field <= 99))) return false;
  return hasOnly(found, value);
}
function STORAGE_DEPOSIT_MATERIALS(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.mode; if (!(((field === "materials") || (field === "quick_stack")))) return false;
  return hasOnly(found, value);
}
function MARKET_SELL_NPC(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.from; if (!(((from(field)) || (from2(field)) || (from3(field))))) return false;
  field = value.qty; if (!(Number.isInteger(field) && field >= 1 && field <= 100)) return false;
  return hasOnly(found, value);
}
function MARKET_BUY_NPC(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.item_id; if (!(item_idValues2.has(field))) return false;
  field = value.qty; if (!(Number.isInteger(field) && field >= 1 && field <= 100)) return false;
  field = value.destination; if (field !== undefined && (found++, !(((field === "bag") || (field === "storage"))))) return false;
  return hasOnly(found, value);
}
function MARKET_LIST(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.from; if (field !== undefined && (found++, !(((from(field)) || (from2(field)) || (from3(field)))))) return false;
  field = value.qty; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1 && field <= 100))) return false;
  field = value.gem_setting_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  field = value.configured_craft_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  field = value.unit_price; if (!(Number.isInteger(field) && field >= 1 && field <= 10000)) return false;
  return hasOnly(found, value);
}
function MARKET_CANCEL(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.listing_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function MARKET_BUY_LISTING(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.listing_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.destination; if (field !== undefined && (found++, !(((field === "bag") || (field === "storage"))))) return false;
  return hasOnly(found, value);
}
function SILO_DEPOSIT(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.item_id; if (!(item_idValues2.has(field))) return false;
  field = value.qty; if (!(Number.isInteger(field) && field >= 1 && field <= 999)) return false;
  return hasOnly(found, value);
}
function WORK_ORDER_POST(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.recipe_id; if (!(typeof field === "string" && target_idPattern.test(field))) return false;
  field = value.qty; if (!(Number.isInteger(field) && field >= 1 && field <= 20)) return false;
  field = value.reward_coins; if (!(Number.isInteger(field) && field >= 1 && field <= 50000)) return false;
  field = value.source_mode; if (field !== undefined && (found++, !(((field === "maker_supplied") || (field === "buyer_supplied"))))) return false;
  field = value.blueprint_id; if (field !== undefined && (found++, !(typeof field === "string" && target_idPattern.test(field)))) return false;
  field = value.custom_name; if (field !== undefined && (found++, !(typeof field === "string" && field.length >= 1 && field.length <= 48))) return false;
  field = value.finish_id; if (field !== undefined && (found++, !(((field === "natural") || (field === "gale-etched") || (field === "grove-tempered") || (field === "glow-inlaid"))))) return false;
  field = value.licensed_product_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  return hasOnly(found, value);
}
function WORK_ORDER_FULFILL(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.order_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.machine_id; if (!(machine_idValues.has(field))) return false;
  field = value.expected_source_mode; if (field !== undefined && (found++, !(((field === "maker_supplied") || (field === "buyer_supplied"))))) return false;
  field = value.expected_reward_coins; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1 && field <= 50000))) return false;
  field = value.accept_maker_inputs; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
  return hasOnly(found, value);
}
function WORK_ORDER_CANCEL(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.order_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function JOINERY_LEARN(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.lesson; if (!(((((field === "bowed") || (field === "painted"))) || (field === "layout")))) return false;
  field = value.layout; if (field !== undefined && (found++, !(((field === "flat-flat") || (field === "curve-flat") || (field === "flat-curve"))))) return false;
  return hasOnly(found, value);
}
function CRAFT_DESIGN(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.practice; if (!(((field === "masonry") || (field === "lightcraft")))) return false;
  field = value.part; if (!(((field === "FRAME") || (field === "FOOTING") || (field === "LENS_ASSEMBLY")))) return false;
  return hasOnly(found, value);
}
function WAYBOARD_REFIT(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.frame_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  field = value.socket; if (field !== undefined && (found++, !(((field === "sign") || (field === "canopy"))))) return false;
  return hasOnly(found, value);
}
function JOINERY_RECOVER(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.frame_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function GEM_SET(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.base_item_id; if (!(((field === "CAMP_LANTERN") || (field === "WAYFARER_LANTERN") || (field === "SPYGLASS") || (field === "PRISM_SPYGLASS") || (field === "REEF_SURVEY_LANTERN") || (field === "AETHER_SPYGLASS")))) return false;
  field = value.finish; if (!(((field === "SEA_GLASS") || (field === "EMERALD") || (field === "SAPPHIRE") || (field === "RUBY") || (field === "DIAMOND")))) return false;
  field = value.cut; if (!(((field === "cabochon") || (field === "bezel") || (field === "marquise") || (field === "compass")))) return false;
  field = value.motif; if (!(((field === "tide") || (field === "reef") || (field === "starlight")))) return false;
  return hasOnly(found, value);
}
function GEM_REFIT(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.setting_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.finish; if (!(((field === "SEA_GLASS") || (field === "EMERALD") || (field === "SAPPHIRE") || (field === "RUBY") || (field === "DIAMOND")))) return false;
  field = value.cut; if (!(((field === "cabochon") || (field === "bezel") || (field === "marquise") || (field === "compass")))) return false;
  field = value.motif; if (!(((field === "tide") || (field === "reef") || (field === "starlight")))) return false;
  return hasOnly(found, value);
}
function GEM_UNSET(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.setting_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function GEM_EQUIP(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.setting_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.equipped; if (!(typeof field === "boolean")) return false;
  return hasOnly(found, value);
}
function configuration(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.shape; if (!(((field === "straight") || (field === "bowed")))) return false;
  field = value.finish; if (field !== undefined && (found++, !(((field === "sea-glass") || (field === "ochre") || (field === "oxblood") || (field === "indigo") || (field === "whitewash") || (field === "moss"))))) return false;
  return hasOnly(found, value);
}
function CRAFT_QUOTE(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.machine_id; if (!(machine_idValues.has(field))) return false;
  field = value.recipe_id; if (!(typeof field === "string" && target_idPattern.test(field))) return false;
  field = value.batch_qty; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1 && field <= 20))) return false;
  field = value.configuration; if (field !== undefined && (found++, !(configuration(field)))) return false;
  field = value.fitted_frame_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  field = value.fitted_part_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  return hasOnly(found, value);
}
function CRAFT_ITEM(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.machine_id; if (!(machine_idValues.has(field))) return false;
  field = value.recipe_id; if (!(typeof field === "string" && target_idPattern.test(field))) return false;
  field = value.batch_qty; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1 && field <= 20))) return false;
  field = value.configuration; if (field !== undefined && (found++, !(configuration(field)))) return false;
  field = value.fitted_frame_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  field = value.fitted_part_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  field = value.quote_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  return hasOnly(found, value);
}
function CREATOR_CRAFT(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.machine_id; if (!(machine_idValues.has(field))) return false;
  field = value.blueprint_id; if (!(typeof field === "string" && target_idPattern.test(field))) return false;
  field = value.custom_name; if (!(typeof field === "string" && field.length >= 1 && field.length <= 48)) return false;
  field = value.finish_id; if (!(((field === "natural") || (field === "gale-etched") || (field === "grove-tempered") || (field === "glow-inlaid")))) return false;
  field = value.list_on_market; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
  field = value.list_price; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1 && field <= 10000))) return false;
  field = value.licensed_product_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  field = value.use_bound; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
  return hasOnly(found, value);
}
function CONFIGURED_CRAFT_EQUIP(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.craft_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.equipped; if (!(typeof field === "boolean")) return false;
  return hasOnly(found, value);
}
function CONFIGURED_CRAFT_APPEARANCE(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.craft_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.product_id; if (!(((typeof field === "string" && request_idPattern.test(field)) || (field === null)))) return false;
  return hasOnly(found, value);
}
function STRUCTURE_APPEARANCE_ATTACH(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.product_id; if (!(((typeof field === "string" && request_idPattern.test(field)) || (field === null)))) return false;
  return hasOnly(found, value);
}
function CHART_DEMONSTRATION_COMPLETE(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.machine_id; if (!(machine_idValues.has(field))) return false;
  field = value.route_id; if (!(((field === "wakeglass_navigation") || (field === "deep_coast_loadout")))) return false;
  field = value.lesson_option; if (!(typeof field === "string" && target_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function SCROLL_LEARN(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.slot; if (!(((from(field)) || (from2(field))))) return false;
  return hasOnly(found, value);
}
const scroll_idValues = new Set<unknown>(["SCROLL_RECIPE_CARPENTER_MALLET","SCROLL_RECIPE_OILSKIN_LANTERN","SCROLL_RECIPE_SEASTEEL_PICK","SCROLL_RECIPE_PRISM_SPYGLASS","SCROLL_FORMULA_KELP_MULCH","SCROLL_FORMULA_HARBOR_CHOWDER","SCROLL_FORMULA_PEPPER_TONIC","SCROLL_FORMULA_STARBLOOM_TART","SCROLL_SKILL_CLEAN_FELLING","SCROLL_SKILL_QUARRY_CLEAVING","SCROLL_SKILL_TIDAL_SIGHT","SCROLL_SKILL_GREEN_THUMB","SCROLL_SKILL_SEA_LEGS","SCROLL_SKILL_FAIR_STEWARDSHIP","SCROLL_CHART_WAKEGLASS","SCROLL_CHART_DEEP_COAST"]);
function SCROLL_SCRIBE(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.machine_id; if (!(machine_idValues.has(field))) return false;
  field = value.scroll_id; if (!(scroll_idValues.has(field))) return false;
  return hasOnly(found, value);
}
function FARM_PLANT(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.plot_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.crop_id; if (!(((field === "SEA_OAT") || (field === "MARSH_BERRY") || (field === "CLIFF_ROOT") || (field === "VOLCANIC_PEPPER") || (field === "LUMINOUS_MELON") || (field === "STARBLOOM_WHEAT")))) return false;
  return hasOnly(found, value);
}
function FARM_WATER(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.plot_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function FARM_HARVEST(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.plot_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.to_silo; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
  return hasOnly(found, value);
}
function FARM_SHOO_CRITTER(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.critter_id; if (!(typeof field === "string" && target_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function BARN_PROCESS(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.recipe_id; if (!(typeof field === "string" && target_idPattern.test(field))) return false;
  field = value.structure_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  field = value.batch_qty; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1 && field <= 20))) return false;
  return hasOnly(found, value);
}
const actionValues = new Set<unknown>(["lesson","prepare","grow","breed","tend","harvest","upgrade","review-grow","toolkit","fine-toolkit"]);
function CULTIVATION(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.action; if (!(actionValues.has(field))) return false;
  field = value.choice; if (field !== undefined && (found++, !(typeof field === "string" && target_idPattern.test(field)))) return false;
  field = value.item_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  field = value.parent_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  field = value.expected_step; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 0 && field <= 4))) return false;
  field = value.batch_qty; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1 && field <= 20))) return false;
  field = value.quote_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  return hasOnly(found, value);
}
function LOOKOUT_PLANTER(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.bed_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function components(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 4 || value.length < 4) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(typeof item === "string" && request_idPattern.test(item))) return false;
  }
  return isDistinct(value);
}
function PAVILION_UPGRADE(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.components; if (!(components(field))) return false;
  return hasOnly(found, value);
}
function PAVILION_START(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.activity; if (!(((field === "bells") || (field === "mirrors")))) return false;
  field = value.variant; if (field !== undefined && (found++, !(((field === "direct") || (field === "relay") || (field === "two-lamps"))))) return false;
  field = value.cooperative; if (!(typeof field === "boolean")) return false;
  return hasOnly(found, value);
}
function PAVILION_MEMBER(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.structure_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.round_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.action; if (!(((field === "join") || (field === "leave") || (field === "cancel")))) return false;
  return hasOnly(found, value);
}
function CITY_FOUND(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.name; if (!(typeof field === "string" && field.length >= 2 && field.length <= 40)) return false;
  return hasOnly(found, value);
}
function CITY_JOIN(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.city_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function CITY_TREASURY_DONATE(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.city_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.coins; if (!(Number.isInteger(field) && field >= 1 && field <= 50000)) return false;
  return hasOnly(found, value);
}
function CITY_CONTRACT_POST(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.city_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.item_id; if (!(item_idValues2.has(field))) return false;
  field = value.qty; if (!(Number.isInteger(field) && field >= 1 && field <= 500)) return false;
  field = value.unit_reward; if (!(Number.isInteger(field) && field >= 1 && field <= 10000)) return false;
  return hasOnly(found, value);
}
function CITY_CONTRACT_DELIVER(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.city_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.contract_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.qty; if (!(Number.isInteger(field) && field >= 1 && field <= 500)) return false;
  return hasOnly(found, value);
}
const project_idValues = new Set<unknown>(["TOWN_HALL","ROAD_STONE","WAREHOUSE","LIGHTHOUSE","AQUEDUCT","GUILD_HALL","HARBOUR_QUAY","GRAND_EXCHANGE","ACADEMY","HARMONIC_SPIRE"]);
function CITY_PROJECT_CONTRIBUTE(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.city_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.project_id; if (!(project_idValues.has(field))) return false;
  field = value.wood; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 0 && field <= 500))) return false;
  field = value.stone; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 0 && field <= 500))) return false;
  field = value.glass; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 0 && field <= 500))) return false;
  return hasOnly(found, value);
}
function CITY_ACADEMY_ARCHIVE_SCROLL(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.city_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  field = value.scroll_id; if (!(scroll_idValues.has(field))) return false;
  return hasOnly(found, value);
}
function MAZE_ENTER(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.entrance_id; if (!(typeof field === "string" && target_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function MAZE_SWAT_CRITTER(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.critter_id; if (!(typeof field === "string" && target_idPattern.test(field))) return false;
  field = value.run_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function COASTAL_SWAT(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.critter_id; if (!(typeof field === "string" && target_idPattern.test(field))) return false;
  field = value.visit_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function BREAKER_USE(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.control; if (!(((field === "bell") || (field === "west") || (field === "east") || (field === "north") || (field === "south") || (field === "port") || (field === "starboard")))) return false;
  field = value.round_id; if (!(typeof field === "string" && request_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function RANGED_RELEASE(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.action; if (!(((field === "rime-pearl") || (field === "bow") || (field === "knife") || (field === "stone")))) return false;
  field = value.x; if (!(Number.isFinite(field) && field >= 0 && field <= 6684671)) return false;
  field = value.y; if (!(Number.isFinite(field) && field >= 0 && field <= 5013503)) return false;
  field = value.round_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  field = value.coastal_visit_id; if (field !== undefined && (found++, !(typeof field === "string" && request_idPattern.test(field)))) return false;
  return hasOnly(found, value);
}
function PREDATOR_REPEL(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.predator_id; if (!(typeof field === "string" && target_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function FORAGE_WORLD_PROP(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.prop_id; if (!(typeof field === "string" && target_idPattern.test(field))) return false;
  field = value.prop_kind; if (!(typeof field === "string" && target_idPattern.test(field))) return false;
  field = value.prop_name; if (field !== undefined && (found++, !(typeof field === "string" && field.length <= 64))) return false;
  return hasOnly(found, value);
}
function MAZE_INTERACT(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.target_id; if (!(typeof field === "string" && target_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function MAZE_PLACE_CHALK(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.symbol; if (!(((field === "•") || (field === "✓") || (field === "✕") || (field === "★") || (field === "↑")))) return false;
  return hasOnly(found, value);
}
function QUEST_CLAIM_REWARD(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.quest_id; if (!(typeof field === "string" && target_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function NPC_INTERACT(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.npc_id; if (!(typeof field === "string" && target_idPattern.test(field))) return false;
  field = value.action; if (field !== undefined && (found++, !(((field === "greet") || (field === "observe") || (field === "offer") || (field === "signal") || (field === "calm") || (field === "speak"))))) return false;
  field = value.item_id; if (field !== undefined && (found++, !(typeof field === "string" && target_idPattern.test(field)))) return false;
  return hasOnly(found, value);
}
function QUEST_UPDATE(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.quest_id; if (!(typeof field === "string" && target_idPattern.test(field))) return false;
  field = value.expected_revision; if (!(Number.isInteger(field) && field >= 1 && field <= 9007199254740991)) return false;
  field = value.action; if (!(((field === "set_aside") || (field === "resume") || (field === "conclude") || (field === "choose")))) return false;
  field = value.objective_id; if (field !== undefined && (found++, !(typeof field === "string" && target_idPattern.test(field)))) return false;
  field = value.choice_id; if (field !== undefined && (found++, !(typeof field === "string" && target_idPattern.test(field)))) return false;
  return hasOnly(found, value);
}

export const CHECKS = {
  envelope: (value: unknown): boolean => envelope(value),
  BUILD_PLACE: (value: unknown): boolean => BUILD_PLACE(value),
  BUILD_MOVE: (value: unknown): boolean => BUILD_MOVE(value),
  HOUSE_APPEARANCE_SET: (value: unknown): boolean => HOUSE_APPEARANCE_SET(value),
  BUILD_REMOVE: (value: unknown): boolean => BUILD_REMOVE(value),
  BUILD_DISMANTLE: (value: unknown): boolean => BUILD_DISMANTLE(value),
  BUILD_UPGRADE: (value: unknown): boolean => BUILD_DISMANTLE(value),
  PLOT_CLAIM: (value: unknown): boolean => PLOT_CLAIM(value),
  PLOT_ABANDON: (value: unknown): boolean => PLOT_ABANDON(value),
  REGIONAL_FIT: (value: unknown): boolean => REGIONAL_FIT(value),
  REGIONAL_UNFIT: (value: unknown): boolean => BUILD_DISMANTLE(value),
  REGIONAL_SURVEY: (value: unknown): boolean => REGIONAL_SURVEY(value),
  MACHINE_BUILD: (value: unknown): boolean => MACHINE_BUILD(value),
  MACHINE_CONTRIBUTE: (value: unknown): boolean => MACHINE_CONTRIBUTE(value),
  BUILDING_UPGRADE_CONTRIBUTE: (value: unknown): boolean => BUILDING_UPGRADE_CONTRIBUTE(value),
  HOME_PORTAL_SUMMON: (value: unknown): boolean => HOME_PORTAL_SUMMON(value),
  HOME_PORTAL_DISMISS: (value: unknown): boolean => HOME_PORTAL_DISMISS(value),
  CABIN_SLEEP: (value: unknown): boolean => PLOT_ABANDON(value),
  HOME_VERTICAL_SURVEY: (value: unknown): boolean => HOME_VERTICAL_SURVEY(value),
  HOME_VERTICAL_BUILD_ROOM: (value: unknown): boolean => HOME_VERTICAL_BUILD_ROOM(value),
  HOME_VERTICAL_BUILD_STAIR: (value: unknown): boolean => HOME_VERTICAL_BUILD_STAIR(value),
  HOME_VERTICAL_FURNISH: (value: unknown): boolean => HOME_VERTICAL_FURNISH(value),
  HOME_VERTICAL_USE_STAIR: (value: unknown): boolean => HOME_VERTICAL_USE_STAIR(value),
  HOME_VERTICAL_DISMANTLE: (value: unknown): boolean => HOME_VERTICAL_DISMANTLE(value),
  INTERACT_START: (value: unknown): boolean => INTERACT_START(value),
  CONTRIBUTION_PERMISSION: (value: unknown): boolean => ((CONTRIBUTION_PERMISSION(value)) || (CONTRIBUTION_PERMISSION2(value))),
  OBSERVATORY_CONTROL: (value: unknown): boolean => OBSERVATORY_CONTROL(value),
  INTERACT_STOP: (value: unknown): boolean => PLOT_ABANDON(value),
  TOOL_USE: (value: unknown): boolean => TOOL_USE(value),
  HOME_REFIT: (value: unknown): boolean => ((HOME_REFIT(value)) || (HOME_REFIT2(value)) || (HOME_REFIT3(value)) || (HOME_REFIT4(value)) || (HOME_REFIT5(value)) || (HOME_REFIT6(value))),
  HOME_PROJECT: (value: unknown): boolean => ((HOME_PROJECT(value)) || (HOME_PROJECT2(value)) || (HOME_PROJECT3(value)) || (HOME_PROJECT4(value)) || (HOME_PROJECT5(value)) || (HOME_PROJECT6(value)) || (HOME_PROJECT7(value)) || (HOME_PROJECT8(value)) || (HOME_PROJECT9(value)) || (HOME_PROJECT10(value)) || (HOME_PROJECT11(value)) || (HOME_PROJECT12(value)) || (HOME_PROJECT13(value)) || (HOME_PROJECT14(value)) || (HOME_PROJECT15(value)) || (HOME_PROJECT16(value)) || (HOME_PROJECT17(value)) || (HOME_PROJECT18(value)) || (HOME_PROJECT19(value))),
  DOCK_INVITE: (value: unknown): boolean => DOCK_INVITE(value),
  DOCK_ACCEPT: (value: unknown): boolean => DOCK_ACCEPT(value),
  DOCK_DECLINE: (value: unknown): boolean => DOCK_ACCEPT(value),
  FLOTILLA_LEAVE: (value: unknown): boolean => FLOTILLA_LEAVE(value),
  GROUP_CREATE: (value: unknown): boolean => GROUP_CREATE(value),
  GROUP_UPDATE: (value: unknown): boolean => GROUP_UPDATE(value),
  GROUP_JOIN_OPEN: (value: unknown): boolean => GROUP_JOIN_OPEN(value),
  GROUP_REQUEST_JOIN: (value: unknown): boolean => GROUP_JOIN_OPEN(value),
  GROUP_RESPOND_REQUEST: (value: unknown): boolean => GROUP_RESPOND_REQUEST(value),
  GROUP_TRANSFER_LEADER: (value: unknown): boolean => DOCK_INVITE(value),
  GROUP_DISBAND: (value: unknown): boolean => PLOT_ABANDON(value),
  GROUP_WAYPOINT_SET: (value: unknown): boolean => GROUP_WAYPOINT_SET(value),
  GROUP_WAYPOINT_CLEAR: (value: unknown): boolean => PLOT_ABANDON(value),
  GROUP_PING: (value: unknown): boolean => GROUP_PING(value),
  HELM_REQUEST: (value: unknown): boolean => PLOT_ABANDON(value),
  HELM_RELEASE: (value: unknown): boolean => PLOT_ABANDON(value),
  AUTOPILOT_SET: (value: unknown): boolean => AUTOPILOT_SET(value),
  AUTOPILOT_STOP: (value: unknown): boolean => PLOT_ABANDON(value),
  DESTINATION_PROPOSE: (value: unknown): boolean => DESTINATION_PROPOSE(value),
  DESTINATION_READY: (value: unknown): boolean => DESTINATION_READY(value),
  DESTINATION_CANCEL: (value: unknown): boolean => PLOT_ABANDON(value),
  ROOM_TRANSFER: (value: unknown): boolean => PLOT_ABANDON(value),
  EXPEDITION_LEAVE: (value: unknown): boolean => PLOT_ABANDON(value),
  PLAYER_INTENT: (value: unknown): boolean => PLAYER_INTENT(value),
  SHORE_DOCK_RETRACT: (value: unknown): boolean => PLOT_ABANDON(value),
  WAYGATE_TRAVEL: (value: unknown): boolean => WAYGATE_TRAVEL(value),
  CHART_HOUSE: (value: unknown): boolean => ((CHART_HOUSE(value)) || (CHART_HOUSE2(value)) || (CHART_HOUSE3(value)) || (CHART_HOUSE4(value)) || (CHART_HOUSE5(value)) || (CHART_HOUSE6(value))),
  DROP_ITEM: (value: unknown): boolean => DROP_ITEM(value),
  PICKUP_ITEM: (value: unknown): boolean => PICKUP_ITEM(value),
  INVENTORY_MOVE: (value: unknown): boolean => INVENTORY_MOVE(value),
  INVENTORY_SPLIT: (value: unknown): boolean => INVENTORY_SPLIT(value),
  INVENTORY_EQUIP: (value: unknown): boolean => INVENTORY_EQUIP(value),
  INVENTORY_SORT: (value: unknown): boolean => PLOT_ABANDON(value),
  INVENTORY_SELECT_HOTBAR: (value: unknown): boolean => INVENTORY_SELECT_HOTBAR(value),
  INVENTORY_USE: (value: unknown): boolean => INVENTORY_EQUIP(value),
  PENDING_CLAIM_COLLECT: (value: unknown): boolean => PENDING_CLAIM_COLLECT(value),
  STORAGE_TRANSFER: (value: unknown): boolean => STORAGE_TRANSFER(value),
  STORAGE_QUICK_TRANSFER: (value: unknown): boolean => STORAGE_QUICK_TRANSFER(value),
  STORAGE_SPLIT: (value: unknown): boolean => STORAGE_SPLIT(value),
  STORAGE_SORT: (value: unknown): boolean => PLOT_ABANDON(value),
  STORAGE_DEPOSIT_MATERIALS: (value: unknown): boolean => STORAGE_DEPOSIT_MATERIALS(value),
  MARKET_SELL_NPC: (value: unknown): boolean => MARKET_SELL_NPC(value),
  MARKET_BUY_NPC: (value: unknown): boolean => MARKET_BUY_NPC(value),
  MARKET_LIST: (value: unknown): boolean => MARKET_LIST(value),
  MARKET_CANCEL: (value: unknown): boolean => MARKET_CANCEL(value),
  MARKET_BUY_LISTING: (value: unknown): boolean => MARKET_BUY_LISTING(value),
  SILO_DEPOSIT: (value: unknown): boolean => SILO_DEPOSIT(value),
  SILO_WITHDRAW: (value: unknown): boolean => SILO_DEPOSIT(value),
  WORK_ORDER_POST: (value: unknown): boolean => WORK_ORDER_POST(value),
  WORK_ORDER_FULFILL: (value: unknown): boolean => WORK_ORDER_FULFILL(value),
  WORK_ORDER_CANCEL: (value: unknown): boolean => WORK_ORDER_CANCEL(value),
  JOINERY_LEARN: (value: unknown): boolean => JOINERY_LEARN(value),
  CRAFT_DESIGN: (value: unknown): boolean => CRAFT_DESIGN(value),
  WAYBOARD_REFIT: (value: unknown): boolean => WAYBOARD_REFIT(value),
  JOINERY_RECOVER: (value: unknown): boolean => JOINERY_RECOVER(value),
  GEM_SET: (value: unknown): boolean => GEM_SET(value),
  GEM_REFIT: (value: unknown): boolean => GEM_REFIT(value),
  GEM_UNSET: (value: unknown): boolean => GEM_UNSET(value),
  GEM_EQUIP: (value: unknown): boolean => GEM_EQUIP(value),
  CRAFT_QUOTE: (value: unknown): boolean => CRAFT_QUOTE(value),
  CRAFT_ITEM: (value: unknown): boolean => CRAFT_ITEM(value),
  CREATOR_CRAFT: (value: unknown): boolean => CREATOR_CRAFT(value),
  CONFIGURED_CRAFT_EQUIP: (value: unknown): boolean => CONFIGURED_CRAFT_EQUIP(value),
  CONFIGURED_CRAFT_APPEARANCE: (value: unknown): boolean => CONFIGURED_CRAFT_APPEARANCE(value),
  STRUCTURE_APPEARANCE_ATTACH: (value: unknown): boolean => STRUCTURE_APPEARANCE_ATTACH(value),
  CHART_DEMONSTRATION_COMPLETE: (value: unknown): boolean => CHART_DEMONSTRATION_COMPLETE(value),
  SCROLL_LEARN: (value: unknown): boolean => SCROLL_LEARN(value),
  SCROLL_SCRIBE: (value: unknown): boolean => SCROLL_SCRIBE(value),
  FARM_PLANT: (value: unknown): boolean => FARM_PLANT(value),
  FARM_WATER: (value: unknown): boolean => FARM_WATER(value),
  FARM_FERTILIZE: (value: unknown): boolean => FARM_WATER(value),
  FARM_UPGRADE_PLOT: (value: unknown): boolean => FARM_WATER(value),
  FARM_HARVEST: (value: unknown): boolean => FARM_HARVEST(value),
  FARM_SHOO_CRITTER: (value: unknown): boolean => FARM_SHOO_CRITTER(value),
  BARN_PROCESS: (value: unknown): boolean => BARN_PROCESS(value),
  CULTIVATION: (value: unknown): boolean => CULTIVATION(value),
  LOOKOUT_PLANTER: (value: unknown): boolean => LOOKOUT_PLANTER(value),
  PAVILION_UPGRADE: (value: unknown): boolean => PAVILION_UPGRADE(value),
  PAVILION_START: (value: unknown): boolean => PAVILION_START(value),
  PAVILION_MEMBER: (value: unknown): boolean => PAVILION_MEMBER(value),
  CITY_FOUND: (value: unknown): boolean => CITY_FOUND(value),
  CITY_JOIN: (value: unknown): boolean => CITY_JOIN(value),
  CITY_TREASURY_DONATE: (value: unknown): boolean => CITY_TREASURY_DONATE(value),
  CITY_CONTRACT_POST: (value: unknown): boolean => CITY_CONTRACT_POST(value),
  CITY_CONTRACT_DELIVER: (value: unknown): boolean => CITY_CONTRACT_DELIVER(value),
  CITY_PROJECT_CONTRIBUTE: (value: unknown): boolean => CITY_PROJECT_CONTRIBUTE(value),
  CITY_ACADEMY_ARCHIVE_SCROLL: (value: unknown): boolean => CITY_ACADEMY_ARCHIVE_SCROLL(value),
  CITY_ACADEMY_STUDY: (value: unknown): boolean => CITY_ACADEMY_ARCHIVE_SCROLL(value),
  MAZE_ENTER: (value: unknown): boolean => MAZE_ENTER(value),
  MAZE_SWAT_CRITTER: (value: unknown): boolean => MAZE_SWAT_CRITTER(value),
  COASTAL_SWAT: (value: unknown): boolean => COASTAL_SWAT(value),
  BREAKER_USE: (value: unknown): boolean => BREAKER_USE(value),
  RANGED_RELEASE: (value: unknown): boolean => RANGED_RELEASE(value),
  PREDATOR_REPEL: (value: unknown): boolean => PREDATOR_REPEL(value),
  FORAGE_WORLD_PROP: (value: unknown): boolean => FORAGE_WORLD_PROP(value),
  MAZE_INTERACT: (value: unknown): boolean => MAZE_INTERACT(value),
  MAZE_PLACE_CHALK: (value: unknown): boolean => MAZE_PLACE_CHALK(value),
  MAZE_DISTRACT_CRITTERS: (value: unknown): boolean => PLOT_ABANDON(value),
  MAZE_LEAVE: (value: unknown): boolean => PLOT_ABANDON(value),
  QUEST_CLAIM_REWARD: (value: unknown): boolean => QUEST_CLAIM_REWARD(value),
  QUEST_ACCEPT: (value: unknown): boolean => QUEST_CLAIM_REWARD(value),
  QUEST_OBSERVE_SHORE: (value: unknown): boolean => PLOT_ABANDON(value),
  DRAGON_INTERACT: (value: unknown): boolean => PLOT_ABANDON(value),
  NPC_INTERACT: (value: unknown): boolean => NPC_INTERACT(value),
  QUEST_UPDATE: (value: unknown): boolean => QUEST_UPDATE(value),
};
