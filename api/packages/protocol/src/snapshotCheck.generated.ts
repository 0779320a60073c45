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

const room_idPattern = new RegExp("^[0-9a-fA-F]{8}-[0-9a-fA-F]{4}-[0-9a-fA-F]{4}-[0-9a-fA-F]{4}-[0-9a-fA-F]{12}$");
const usernamePattern = new RegExp("^[A-Za-z0-9_]{3,24}$");
const character_idValues = new Set<unknown>(["sailor","mechanic","gardener","potter","naturalist","baker","surveyor","boatwright","builder","mapmaker","fisherman","beava"]);
function appearance(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 7;
  let field: Any;
  field = value.sex; if (!(((field === "female") || (field === "male")))) return false;
  field = value.skinTone; if (!(((field === "fair") || (field === "light") || (field === "medium") || (field === "tan") || (field === "brown") || (field === "deep")))) return false;
  field = value.hairStyle; if (!(((field === "bald") || (field === "buzzed") || (field === "short") || (field === "buns") || (field === "long")))) return false;
  field = value.hairColor; if (!(((field === "black") || (field === "dark_brown") || (field === "chestnut") || (field === "auburn") || (field === "copper") || (field === "blonde") || (field === "platinum") || (field === "silver")))) return false;
  field = value.weight; if (!(((field === "slender") || (field === "average") || (field === "broad")))) return false;
  field = value.outfit; if (!(((field === "peasant") || (field === "ranger") || (field === "noble") || (field === "wizard")))) return false;
  field = value.facialHair; if (!(((field === "none") || (field === "beard")))) return false;
  return hasOnly(found, value);
}
const poseValues = new Set<unknown>(["idle","shore","wade","swim","tread","airborne","impact","recovery","boarded","land_roll","sit","lie","operate"]);
function entitie(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 7;
  let field: Any;
  field = value.guild_tag; if (field !== undefined && (found++, !(typeof field === "string" && field.length <= 5))) return false;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.username; if (!(typeof field === "string" && usernamePattern.test(field))) return false;
  field = value.character_id; if (field !== undefined && (found++, !(character_idValues.has(field)))) return false;
  field = value.character_name; if (field !== undefined && (found++, !(typeof field === "string" && field.length >= 1 && field.length <= 24))) return false;
  field = value.appearance; if (field !== undefined && (found++, !(appearance(field)))) return false;
  field = value.island_id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.slot; if (!(Number.isInteger(field) && field >= 0 && field <= 15)) return false;
  field = value.affinity; if (!(((field === "Grove") || (field === "Gale") || (field === "Glow")))) return false;
  field = value.x; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.y; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.in_interior; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
  field = value.z; if (field !== undefined && (found++, !(Number.isFinite(field) && field >= -128 && field <= 2048))) return false;
  field = value.vz; if (field !== undefined && (found++, !(Number.isFinite(field) && field >= -64 && field <= 64))) return false;
  field = value.gait; if (field !== undefined && (found++, !(((field === "walk") || (field === "jog") || (field === "sprint"))))) return false;
  field = value.stance; if (field !== undefined && (found++, !(((field === "stand") || (field === "crouch"))))) return false;
  field = value.pose; if (field !== undefined && (found++, !(poseValues.has(field)))) return false;
  field = value.emote; if (field !== undefined && (found++, !(((field === "none") || (field === "sit") || (field === "dance") || (field === "yes") || (field === "foldarms"))))) return false;
  return hasOnly(found, value);
}
function entities(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 32) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(entitie(item))) return false;
  }
  return true;
}
function autopilot(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.status; if (!(((field === "sailing") || (field === "arrived") || (field === "blocked")))) return false;
  field = value.targetX; if (!(Number.isFinite(field) && field >= -33554432 && field <= 33554432)) return false;
  field = value.targetY; if (!(Number.isFinite(field) && field >= -25165824 && field <= 25165824)) return false;
  return hasOnly(found, value);
}
function navigation(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.permitted; if (!(typeof field === "boolean")) return false;
  field = value.area; if (!(((field === "HARBOUR") || (field === "OCEAN") || (field === "OBSERVATORY") || (field === "LANTERN_SHOAL") || (field === "HANGING_GARDEN")))) return false;
  field = value.operatorId; if (!(((typeof field === "string" && room_idPattern.test(field)) || (field === null)))) return false;
  field = value.reason; if (!(((field === "READY") || (field === "APPROACH_HELM") || (field === "NOT_CAPTAIN") || (field === "INSIDE_CABIN") || (field === "IN_ENCOUNTER") || (field === "CREW_CONSENT_REQUIRED") || (field === "OWNER_AWAY")))) return false;
  field = value.autopilot; if (field !== undefined && (found++, !(autopilot(field)))) return false;
  return hasOnly(found, value);
}
const idPattern = new RegExp("^(?=.{1,39}$)[1-9][0-9]*-[1-9][0-9]*$");
function tile(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && idPattern.test(field))) return false;
  field = value.key; if (!(typeof field === "string" && field.length <= 192)) return false;
  field = value.column; if (!(Number.isInteger(field) && field >= 1)) return false;
  field = value.row; if (!(Number.isInteger(field) && field >= 1)) return false;
  return hasOnly(found, value);
}
function guild(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 6;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.name; if (!(typeof field === "string" && field.length <= 40)) return false;
  field = value.tag; if (!(typeof field === "string" && field.length <= 5)) return false;
  field = value.rank; if (!(((field === 1) || (field === 2) || (field === 3) || (field === 4) || (field === 5)))) return false;
  field = value.role; if (!(((field === "guildmaster") || (field === "steward") || (field === "artisan") || (field === "member") || (field === "initiate")))) return false;
  field = value.harmony; if (!(((field === 1) || (field === 2) || (field === 3)))) return false;
  return hasOnly(found, value);
}
const buildingTemplateValues = new Set<unknown>(["GUILD_CHAPTERHOUSE","CABIN","WORKSHOP","SAWMILL","BLACKSMITH","FOUNDRY","BOATHOUSE","STUDIO_HALL","FARM_BARN"]);
function surface(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.kind; if (!(field === "cabin")) return false;
  field = value.homeId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.floor; if (!(Number.isInteger(field) && field >= -2 && field <= 2)) return false;
  field = value.x; if (!(Number.isFinite(field) && field >= 8 && field <= 1272)) return false;
  field = value.y; if (!(Number.isFinite(field) && field >= 8 && field <= 952)) return false;
  field = value.structureId; if (field !== undefined && (found++, !(typeof field === "string" && room_idPattern.test(field)))) return false;
  field = value.buildingTemplate; if (field !== undefined && (found++, !(buildingTemplateValues.has(field)))) return false;
  return hasOnly(found, value);
}
function worldLocation(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.x; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.y; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  return hasOnly(found, value);
}
const targetIdPattern = new RegExp("^[A-Za-z0-9_:-]{1,80}$");
function source(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 11;
  let field: Any;
  field = value.kind; if (!(field === "home")) return false;
  field = value.accountId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.homeId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.structureId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.templateId; if (!(((((field === "GROVE_HEART") || (field === "GALE_HEART") || (field === "GLOW_HEART"))) || (field === "HEART_WORK")))) return false;
  field = value.contentVersion; if (!(field === 1)) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1)) return false;
  field = value.affinity; if (!(((field === "Grove") || (field === "Gale") || (field === "Glow") || (field === "Tide") || (field === "Stone")))) return false;
  field = value.controllerId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.branch; if (!(((field === "base") || (field === "breadth") || (field === "depth")))) return false;
  field = value.channel; if (!(field === 0)) return false;
  return hasOnly(found, value);
}
function source2(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 12;
  let field: Any;
  field = value.kind; if (!(field === "home")) return false;
  field = value.accountId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.homeId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.structureId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.templateId; if (!(((((field === "GROVE_HEART") || (field === "GALE_HEART") || (field === "GLOW_HEART"))) || (field === "HEART_WORK")))) return false;
  field = value.contentVersion; if (!(field === 1)) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1)) return false;
  field = value.affinity; if (!(((field === "Grove") || (field === "Gale") || (field === "Glow") || (field === "Tide") || (field === "Stone")))) return false;
  field = value.controllerId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.branch; if (!(field === "breadth")) return false;
  field = value.channel; if (!(field === 1)) return false;
  field = value.permissionId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function source3(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 7;
  let field: Any;
  field = value.kind; if (!(field === "relay")) return false;
  field = value.scopeKind; if (!(((field === "encounter") || (field === "tutorial-home")))) return false;
  field = value.scopeId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.relayId; if (!(typeof field === "string" && targetIdPattern.test(field))) return false;
  field = value.affinity; if (!(((field === "Grove") || (field === "Gale") || (field === "Glow")))) return false;
  field = value.channel; if (!(field === 0)) return false;
  field = value.controllerId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function sources(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 35) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(((source(item)) || (source2(item)) || (source3(item))))) return false;
  }
  return true;
}
function interaction(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.targetId; if (!(typeof field === "string" && targetIdPattern.test(field))) return false;
  field = value.power; if (!(typeof field === "string" && field.length <= 32)) return false;
  field = value.startedAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.endsAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.sources; if (!(sources(field))) return false;
  return hasOnly(found, value);
}
function skiff(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.x; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.y; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.anchorage; if (!(worldLocation(field))) return false;
  field = value.launch; if (!(worldLocation(field))) return false;
  field = value.passage; if (!(((field === "OBSERVATORY") || (field === "LANTERN_SHOAL") || (field === "HANGING_GARDEN")))) return false;
  field = value.coastalLaunch; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
  return hasOnly(found, value);
}
function salvage(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 3) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(Number.isInteger(item) && item >= 0 && item <= 2)) return false;
  }
  return isDistinct(value);
}
function tutorial(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.salvage; if (!(salvage(field))) return false;
  field = value.relay; if (!(typeof field === "boolean")) return false;
  field = value.compass; if (!(typeof field === "boolean")) return false;
  field = value.complete; if (!(typeof field === "boolean")) return false;
  return hasOnly(found, value);
}
function tutorialCrossing(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.power; if (!(((field === "Skyvine") || (field === "Deeproot")))) return false;
  field = value.expiresAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  return hasOnly(found, value);
}
function inventory(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.Vurozore; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.Vudadorov; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.Stamp; if (!(Number.isInteger(field) && field >= 0)) return false;
  return hasOnly(found, value);
}
const itemIdValues = new Set<unknown>(["STONE_HATCHET","IRON_AXE","STONE_CHISEL","BUILD_MALLET","CAMP_LANTERN","DRIFTWOOD_POUCH","ROPE_SATCHEL","SEAFARER_PACK","WAYFARER_TRUNK_PACK","SPYGLASS","COASTAL_FIBER","WILD_MUSHROOM","MOONCAP_MUSHROOM","STARSPORE_MUSHROOM","SEASALT_RATION","FARMING_HOE","WATERING_CAN","HARVEST_SCYTHE","SEED_SEA_OAT","SEED_MARSH_BERRY","SEED_CLIFF_ROOT","SEED_VOLCANIC_PEPPER","SEED_LUMINOUS_MELON","SEED_STARBLOOM","CROP_SEA_OAT","CROP_MARSH_BERRY","CROP_CLIFF_ROOT","CROP_VOLCANIC_PEPPER","CROP_LUMINOUS_MELON","CROP_STARBLOOM","FERTILIZER","FARM_FLOUR","FARMER_FEAST","OAK_MALLET","WAYFARER_LANTERN","SEASTEEL_PICK","PRISM_SPYGLASS","HARBOR_CHOWDER","CINDER_TONIC","STARBLOOM_TART","SCROLL_RECIPE_CARPENTER_MALLET","SCROLL_RECIPE_OILSKIN_LANTERN","SCROLL_RECIPE_SEASTEEL_PICK","SCROLL_RECIPE_PRISM_SPYGLASS","SCROLL_FORMULA_KELP_MULCH","SCROLL_FORMULA_HARBOR_CHOWDER","SCROLL_FORMULA_PEPPER_TONIC","SCROLL_FORMULA_STARBLOOM_TART","SCROLL_SKILL_CLEAN_FELLING","SCROLL_SKILL_QUARRY_CLEAVING","SCROLL_SKILL_TIDAL_SIGHT","SCROLL_SKILL_GREEN_THUMB","SCROLL_SKILL_SEA_LEGS","SCROLL_SKILL_FAIR_STEWARDSHIP","SCROLL_CHART_WAKEGLASS","SCROLL_CHART_DEEP_COAST","MARSH_TIMBER","BOG_IRON_ORE","AMBER_RESIN","HIGHLAND_GRANITE","CLIFF_CEDAR","GALE_PLUME","BASALT_CORE","OBSIDIAN_SHARD","CINDER_HARDWOOD","PRISM_GLASS","SUN_CORAL","SILK_KELP","STARLIGHT_QUARTZ","AETHER_WAKEGLASS","EMERALD","SAPPHIRE","RUBY","DIAMOND","MARSHWOOD_AXE","CLIFFWEAVE_PACK","BASALT_PICK","REEF_SURVEY_LANTERN","AETHER_SPYGLASS","EMERALD_LANTERN","SAPPHIRE_LANTERN","RUBY_LANTERN","DIAMOND_LANTERN","REEDFIBER","SEACLAY","REEDBINDING","MARSH_FRAME","BOG_FASTENING","MARSH_SEALED_FITTING","CLIFF_LIGHT_FRAME","GRANITE_BASE","MARSH_CANOPY","CLIFF_CANOPY","GRANITE_WINDBREAK","MARSH_WAYMARK","GRANITE_LOOKOUT","BASALT_HEARTH_TILE","OBSIDIAN_CUTTING_INSERT","THERMAL_HOUSING","CINDER_CERAMIC_LINER","THERMAL_COLD_FRAME","THERMAL_HEARTH_BENCH","OBSIDIAN_SURVEY_OPTIC","THERMAL_LANTERN_HOOD","CORAL_PLANTING_MOUNT","PRISM_OPTIC_BLANK","SILK_KELP_RIGGING","REEF_DIFFUSER","QUARTZ_CALIBRATION_RING","STARLIGHT_MOUNT","REEF_DIFFUSER_LANTERN","REEF_SURVEY_OPTIC","CORAL_SHADE_TRELLIS","STARLIGHT_SHOALS_OPTIC","STARLIGHT_WAYMARK","TIMBER","BRICK","LENSPANE","FRAME","FOOTING","LENS_ASSEMBLY","SEASONED_PLANK","TURNED_HANDLE","KILN_BRICK","TEMPERED_SEA_GLASS","REFRACTING_LENS","COASTAL_LAUNCH"]);
function item2(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.itemId; if (!(itemIdValues.has(field))) return false;
  field = value.qty; if (!(Number.isInteger(field) && field >= 0 && field <= 9999)) return false;
  return hasOnly(found, value);
}
function items(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 64) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(item2(item))) return false;
  }
  return true;
}
const itemIdValues2 = new Set<unknown>(["VUROZORE","SHORESTONE","VUDADOROV","COASTAL_FIBER","VUROZORE_BOW","COAST_ARROW","THROWING_KNIFE","WILD_MUSHROOM","MOONCAP_MUSHROOM","STARSPORE_MUSHROOM","STONE_HATCHET","IRON_AXE","STONE_CHISEL","BUILD_MALLET","CAMP_LANTERN","DRIFTWOOD_POUCH","ROPE_SATCHEL","SEAFARER_PACK","WAYFARER_TRUNK_PACK","SPYGLASS","SEASALT_RATION","FARMING_HOE","WATERING_CAN","HARVEST_SCYTHE","SEED_SEA_OAT","SEED_MARSH_BERRY","SEED_CLIFF_ROOT","SEED_VOLCANIC_PEPPER","SEED_LUMINOUS_MELON","SEED_STARBLOOM","CROP_SEA_OAT","CROP_MARSH_BERRY","CROP_CLIFF_ROOT","CROP_VOLCANIC_PEPPER","CROP_LUMINOUS_MELON","CROP_STARBLOOM","FERTILIZER","FARM_FLOUR","FARMER_FEAST","OAK_MALLET","WAYFARER_LANTERN","SEASTEEL_PICK","PRISM_SPYGLASS","HARBOR_CHOWDER","CINDER_TONIC","STARBLOOM_TART","SCROLL_RECIPE_CARPENTER_MALLET","SCROLL_RECIPE_OILSKIN_LANTERN","SCROLL_RECIPE_SEASTEEL_PICK","SCROLL_RECIPE_PRISM_SPYGLASS","SCROLL_FORMULA_KELP_MULCH","SCROLL_FORMULA_HARBOR_CHOWDER","SCROLL_FORMULA_PEPPER_TONIC","SCROLL_FORMULA_STARBLOOM_TART","SCROLL_SKILL_CLEAN_FELLING","SCROLL_SKILL_QUARRY_CLEAVING","SCROLL_SKILL_TIDAL_SIGHT","SCROLL_SKILL_GREEN_THUMB","SCROLL_SKILL_SEA_LEGS","SCROLL_SKILL_FAIR_STEWARDSHIP","SCROLL_CHART_WAKEGLASS","SCROLL_CHART_DEEP_COAST","MARSH_TIMBER","BOG_IRON_ORE","AMBER_RESIN","HIGHLAND_GRANITE","CLIFF_CEDAR","GALE_PLUME","BASALT_CORE","OBSIDIAN_SHARD","CINDER_HARDWOOD","PRISM_GLASS","SUN_CORAL","SILK_KELP","STARLIGHT_QUARTZ","AETHER_WAKEGLASS","EMERALD","SAPPHIRE","RUBY","DIAMOND","MARSHWOOD_AXE","CLIFFWEAVE_PACK","BASALT_PICK","REEF_SURVEY_LANTERN","AETHER_SPYGLASS","EMERALD_LANTERN","SAPPHIRE_LANTERN","RUBY_LANTERN","DIAMOND_LANTERN","REEDFIBER","SEACLAY","REEDBINDING","MARSH_FRAME","BOG_FASTENING","MARSH_SEALED_FITTING","CLIFF_LIGHT_FRAME","GRANITE_BASE","MARSH_CANOPY","CLIFF_CANOPY","GRANITE_WINDBREAK","MARSH_WAYMARK","GRANITE_LOOKOUT","BASALT_HEARTH_TILE","OBSIDIAN_CUTTING_INSERT","THERMAL_HOUSING","CINDER_CERAMIC_LINER","THERMAL_COLD_FRAME","THERMAL_HEARTH_BENCH","OBSIDIAN_SURVEY_OPTIC","THERMAL_LANTERN_HOOD","CORAL_PLANTING_MOUNT","PRISM_OPTIC_BLANK","SILK_KELP_RIGGING","REEF_DIFFUSER","QUARTZ_CALIBRATION_RING","STARLIGHT_MOUNT","REEF_DIFFUSER_LANTERN","REEF_SURVEY_OPTIC","CORAL_SHADE_TRELLIS","STARLIGHT_SHOALS_OPTIC","STARLIGHT_WAYMARK","TIMBER","BRICK","LENSPANE","FRAME","FOOTING","LENS_ASSEMBLY","SEASONED_PLANK","TURNED_HANDLE","KILN_BRICK","TEMPERED_SEA_GLASS","REFRACTING_LENS","COASTAL_LAUNCH"]);
function slot(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.itemId; if (!(itemIdValues2.has(field))) return false;
  field = value.qty; if (!(Number.isInteger(field) && field >= 1 && field <= 100)) return false;
  return hasOnly(found, value);
}
function slots(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 48 || value.length < 24) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(((slot(item)) || (item === null)))) return false;
  }
  return true;
}
function equipment(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.mainhand; if (!(((slot(field)) || (field === null)))) return false;
  field = value.offhand; if (!(((slot(field)) || (field === null)))) return false;
  field = value.pack; if (!(((slot(field)) || (field === null)))) return false;
  return hasOnly(found, value);
}
function bag(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.slots; if (!(slots(field))) return false;
  field = value.equipment; if (!(equipment(field))) return false;
  field = value.selectedHotbar; if (!(Number.isInteger(field) && field >= 0 && field <= 5)) return false;
  field = value.vigorUntil; if (field !== undefined && (found++, !(Number.isFinite(field) && field >= 0))) return false;
  return hasOnly(found, value);
}
function slots2(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 108 || value.length < 36) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(((slot(item)) || (item === null)))) return false;
  }
  return true;
}
function houseStorage(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.slots; if (!(slots2(field))) return false;
  return hasOnly(found, value);
}
const countsPattern = new RegExp("^[\\s\\S]*$");
function counts(value: Any): boolean {
  if (!isRecord(value)) return false;
  for (const key in value) {
    if (!countsPattern.test(key)) return false;
    const entry = value[key];
    if (!(Number.isInteger(entry) && entry >= 0 && entry <= 9999)) return false;
  }
  return true;
}
function farmSilo(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.counts; if (!(counts(field))) return false;
  return hasOnly(found, value);
}
function item3(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.itemId; if (!(itemIdValues2.has(field))) return false;
  field = value.qty; if (!(Number.isInteger(field) && field >= 1 && field <= 100000)) return false;
  field = value.instanceRef; if (field !== undefined && (found++, !(typeof field === "string" && room_idPattern.test(field)))) return false;
  return hasOnly(found, value);
}
function items2(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 32 || value.length < 1) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(item3(item))) return false;
  }
  return true;
}
const actualPaidInputsPattern = new RegExp("^[\\s\\S]{1,64}$");
function actualPaidInputs(value: Any): boolean {
  if (!isRecord(value)) return false;
  for (const key in value) {
    if (!actualPaidInputsPattern.test(key)) return false;
    const entry = value[key];
    if (!(Number.isInteger(entry) && entry >= 0 && entry <= 2147483647)) return false;
  }
  return true;
}
function pendingClaim(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 6;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.sourceKey; if (!(typeof field === "string" && field.length >= 1 && field.length <= 240)) return false;
  field = value.reason; if (!(typeof field === "string" && field.length >= 1 && field.length <= 240)) return false;
  field = value.status; if (!(((field === "pending") || (field === "claimed")))) return false;
  field = value.items; if (!(items2(field))) return false;
  field = value.actualPaidInputs; if (field !== undefined && (found++, !(actualPaidInputs(field)))) return false;
  field = value.projectId; if (field !== undefined && (found++, !(typeof field === "string" && room_idPattern.test(field)))) return false;
  field = value.beneficiaryKind; if (field !== undefined && (found++, !(((field === "HOME") || (field === "NEIGHBOURHOOD") || (field === "REGION"))))) return false;
  field = value.createdAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  return hasOnly(found, value);
}
function pendingClaims(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 64) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(pendingClaim(item))) return false;
  }
  return true;
}
function materialJournal2(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 6;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.resource; if (!(typeof field === "string" && field.length >= 1 && field.length <= 64)) return false;
  field = value.delta; if (!(Number.isInteger(field) && field >= -2147483647 && field <= 2147483647)) return false;
  field = value.reason; if (!(typeof field === "string" && field.length >= 1 && field.length <= 240)) return false;
  field = value.entryKind; if (field !== undefined && (found++, !(((field === "GRANT") || (field === "SPEND") || (field === "REFUND") || (field === "ESCROW_RESERVE") || (field === "ESCROW_RELEASE") || (field === "PENDING_CLAIM_CREATE") || (field === "PENDING_CLAIM_SETTLE"))))) return false;
  field = value.sourceKey; if (!(typeof field === "string" && field.length >= 1 && field.length <= 240)) return false;
  field = value.instanceRef; if (field !== undefined && (found++, !(typeof field === "string" && room_idPattern.test(field)))) return false;
  field = value.receiptRef; if (field !== undefined && (found++, !(typeof field === "string" && room_idPattern.test(field)))) return false;
  field = value.actualPaidInputs; if (field !== undefined && (found++, !(actualPaidInputs(field)))) return false;
  field = value.createdAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  return hasOnly(found, value);
}
function materialJournal(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 32) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(materialJournal2(item))) return false;
  }
  return true;
}
function bonus(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.itemId; if (!(((field === "EMERALD") || (field === "SAPPHIRE") || (field === "RUBY") || (field === "DIAMOND")))) return false;
  field = value.qty; if (!(field === 1)) return false;
  field = value.destination; if (!(((field === "bag") || (field === "cabinet") || (field === "ground")))) return false;
  return hasOnly(found, value);
}
function lastHarvest(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 8;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.sourceId; if (!(typeof field === "string" && field.length >= 1 && field.length <= 64)) return false;
  field = value.sourceLevel; if (!(Number.isInteger(field) && field >= 1 && field <= 100)) return false;
  field = value.at; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.itemId; if (!(itemIdValues2.has(field))) return false;
  field = value.qty; if (!(Number.isInteger(field) && field >= 1 && field <= 1000)) return false;
  field = value.destination; if (!(((field === "bag") || (field === "silo")))) return false;
  field = value.bonus; if (!(((bonus(field)) || (field === null)))) return false;
  return hasOnly(found, value);
}
function recentDiscoveries(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 8) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(lastHarvest(item))) return false;
  }
  return true;
}
function claimedNodes(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 4) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(Number.isInteger(item) && item >= 0 && item <= 3)) return false;
  }
  return isDistinct(value);
}
function downstreamUses(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 6 || value.length < 1) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(typeof item === "string" && item.length >= 1 && item.length <= 120)) return false;
  }
  return true;
}
function gatheringCircuit(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 10;
  let field: Any;
  field = value.circuitId; if (!(((field === "shorestone-quarry") || (field === "reedfiber-marsh") || (field === "seaclay-flats") || (field === "driftline-vurozore") || (field === "glasswash-vudadorov")))) return false;
  field = value.name; if (!(typeof field === "string" && field.length >= 1 && field.length <= 80)) return false;
  field = value.itemId; if (!(((field === "VUROZORE") || (field === "VUDADOROV") || (field === "SHORESTONE") || (field === "REEDFIBER") || (field === "SEACLAY")))) return false;
  field = value.runId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.claimedNodes; if (!(claimedNodes(field))) return false;
  field = value.totalNodes; if (!(field === 4)) return false;
  field = value.yieldPerNode; if (!(((field === 1) || (field === 3)))) return false;
  field = value.anchor; if (!(worldLocation(field))) return false;
  field = value.atlasRouteHint; if (!(typeof field === "string" && field.length >= 1 && field.length <= 240)) return false;
  field = value.downstreamUses; if (!(downstreamUses(field))) return false;
  return hasOnly(found, value);
}
function gatheringCircuits(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 8) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(gatheringCircuit(item))) return false;
  }
  return true;
}
function collectedSalvage(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 512) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(typeof item === "string" && targetIdPattern.test(item))) return false;
  }
  return true;
}
function discoveredWaygates(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 64) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(typeof item === "string" && room_idPattern.test(item))) return false;
  }
  return true;
}
function attributes(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.str; if (!(Number.isInteger(field) && field >= 1 && field <= 500)) return false;
  field = value.end; if (!(Number.isInteger(field) && field >= 1 && field <= 500)) return false;
  field = value.agi; if (!(Number.isInteger(field) && field >= 1 && field <= 500)) return false;
  field = value.crf; if (!(Number.isInteger(field) && field >= 1 && field <= 500)) return false;
  field = value.per; if (!(Number.isInteger(field) && field >= 1 && field <= 500)) return false;
  return hasOnly(found, value);
}
function gearBonuses(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.str; if (!(Number.isInteger(field) && field >= 0 && field <= 500)) return false;
  field = value.end; if (!(Number.isInteger(field) && field >= 0 && field <= 500)) return false;
  field = value.agi; if (!(Number.isInteger(field) && field >= 0 && field <= 500)) return false;
  field = value.crf; if (!(Number.isInteger(field) && field >= 0 && field <= 500)) return false;
  field = value.per; if (!(Number.isInteger(field) && field >= 0 && field <= 500)) return false;
  return hasOnly(found, value);
}
function characterStats(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 16;
  let field: Any;
  field = value.level; if (!(Number.isInteger(field) && field >= 1 && field <= 50)) return false;
  field = value.xp; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.xpToNext; if (!(Number.isInteger(field) && field >= 1)) return false;
  field = value.hp; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.maxHp; if (!(Number.isInteger(field) && field >= 1)) return false;
  field = value.stamina; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.maxStamina; if (!(Number.isInteger(field) && field >= 1)) return false;
  field = value.coins; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.wellRestedUntil; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.specialization; if (!(((field === "Wayfinder") || (field === "Shipwright") || (field === "Tideseeker")))) return false;
  field = value.inSanctuary; if (!(typeof field === "boolean")) return false;
  field = value.fatigued; if (!(typeof field === "boolean")) return false;
  field = value.attributes; if (!(attributes(field))) return false;
  field = value.baseAttributes; if (!(attributes(field))) return false;
  field = value.gearBonuses; if (!(gearBonuses(field))) return false;
  field = value.barterBonusPct; if (!(Number.isInteger(field) && field >= 0 && field <= 100)) return false;
  return hasOnly(found, value);
}
const learnedScrollIdValues = new Set<unknown>(["SCROLL_RECIPE_CARPENTER_MALLET","SCROLL_RECIPE_OILSKIN_LANTERN","SCROLL_RECIPE_SEASTEEL_PICK","SCROLL_RECIPE_PRISM_SPYGLASS","SCROLL_FORMULA_KELP_MULCH","SCROLL_FORMULA_HARBOR_CHOWDER","SCROLL_FORMULA_PEPPER_TONIC","SCROLL_FORMULA_STARBLOOM_TART","SCROLL_SKILL_CLEAN_FELLING","SCROLL_SKILL_QUARRY_CLEAVING","SCROLL_SKILL_TIDAL_SIGHT","SCROLL_SKILL_GREEN_THUMB","SCROLL_SKILL_SEA_LEGS","SCROLL_SKILL_FAIR_STEWARDSHIP","SCROLL_CHART_WAKEGLASS","SCROLL_CHART_DEEP_COAST"]);
function learnedScrollIds(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 32) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(learnedScrollIdValues.has(item))) return false;
  }
  return true;
}
function milestoneScrollIds(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 16) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(((item === "FIRST_HOUSE_COMPLETE") || (item === "FIRST_WORKSHOP_COMPLETE") || (item === "FIRST_SILO_COMPLETE") || (item === "OBSERVATORY_FIRST_COMPLETE") || (item === "DEEP_COAST_FIRST_COMPLETE")))) return false;
  }
  return true;
}
function knowledge(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.learnedScrollIds; if (!(learnedScrollIds(field))) return false;
  field = value.milestoneScrollIds; if (!(milestoneScrollIds(field))) return false;
  field = value.lastLearnedAt; if (field !== undefined && (found++, !(((typeof field === "string" && field.length <= 64) || (field === null))))) return false;
  return hasOnly(found, value);
}
function scribingStaminaCosts(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 0;
  let field: Any;
  field = value.SCROLL_RECIPE_CARPENTER_MALLET; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1))) return false;
  field = value.SCROLL_RECIPE_OILSKIN_LANTERN; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1))) return false;
  field = value.SCROLL_RECIPE_SEASTEEL_PICK; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1))) return false;
  field = value.SCROLL_RECIPE_PRISM_SPYGLASS; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1))) return false;
  field = value.SCROLL_FORMULA_KELP_MULCH; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1))) return false;
  field = value.SCROLL_FORMULA_HARBOR_CHOWDER; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1))) return false;
  field = value.SCROLL_FORMULA_PEPPER_TONIC; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1))) return false;
  field = value.SCROLL_FORMULA_STARBLOOM_TART; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1))) return false;
  field = value.SCROLL_SKILL_CLEAN_FELLING; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1))) return false;
  field = value.SCROLL_SKILL_QUARRY_CLEAVING; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1))) return false;
  field = value.SCROLL_SKILL_TIDAL_SIGHT; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1))) return false;
  field = value.SCROLL_SKILL_GREEN_THUMB; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1))) return false;
  field = value.SCROLL_SKILL_SEA_LEGS; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1))) return false;
  field = value.SCROLL_SKILL_FAIR_STEWARDSHIP; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1))) return false;
  field = value.SCROLL_CHART_WAKEGLASS; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1))) return false;
  field = value.SCROLL_CHART_DEEP_COAST; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1))) return false;
  return hasOnly(found, value);
}
function stewardship(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.makerCredit; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.makerTitle; if (!(typeof field === "string" && field.length >= 1 && field.length <= 48)) return false;
  field = value.completedSales; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.fulfilledOrders; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.boundCounts; if (!(counts(field))) return false;
  return hasOnly(found, value);
}
const accomplishmentValues = new Set<unknown>(["first-preparation","first-component","first-installed-output","matching-toolkit","functional-variant","two-compatible-techniques","second-purpose","station-independence","accepted-component-job","lasting-place","design-demonstration"]);
function accomplishments(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 11) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(accomplishmentValues.has(item))) return false;
  }
  return isDistinct(value);
}
function toolkit(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.cap; if (!(((field === 2) || (field === 3)))) return false;
  return hasOnly(found, value);
}
function masonry(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.accomplishments; if (!(accomplishments(field))) return false;
  field = value.rank; if (!(((field === 0) || (field === 1) || (field === 2) || (field === 3)))) return false;
  field = value.toolkit; if (field !== undefined && (found++, !(toolkit(field)))) return false;
  return hasOnly(found, value);
}
function technicalWorkshops(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.masonry; if (!(masonry(field))) return false;
  field = value.lightcraft; if (!(masonry(field))) return false;
  return hasOnly(found, value);
}
function lessons(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 2) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(((item === "bowed") || (item === "painted")))) return false;
  }
  return isDistinct(value);
}
function configuredFrame(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.shape; if (!(((field === "straight") || (field === "bowed")))) return false;
  field = value.finish; if (field !== undefined && (found++, !(((field === "sea-glass") || (field === "ochre") || (field === "oxblood") || (field === "indigo") || (field === "whitewash") || (field === "moss"))))) return false;
  return hasOnly(found, value);
}
function configuredFrames(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 128) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(configuredFrame(item))) return false;
  }
  return true;
}
function joinery(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.accomplishments; if (!(accomplishments(field))) return false;
  field = value.rank; if (!(((field === 0) || (field === 1) || (field === 2) || (field === 3)))) return false;
  field = value.toolkit; if (field !== undefined && (found++, !(toolkit(field)))) return false;
  field = value.lessons; if (field !== undefined && (found++, !(lessons(field)))) return false;
  field = value.configuredFrames; if (field !== undefined && (found++, !(configuredFrames(field)))) return false;
  return hasOnly(found, value);
}
function gemSetting(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 15;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.baseItemId; if (!(((field === "CAMP_LANTERN") || (field === "WAYFARER_LANTERN") || (field === "SPYGLASS") || (field === "PRISM_SPYGLASS") || (field === "REEF_SURVEY_LANTERN") || (field === "AETHER_SPYGLASS")))) return false;
  field = value.finish; if (!(((field === "SEA_GLASS") || (field === "EMERALD") || (field === "SAPPHIRE") || (field === "RUBY") || (field === "DIAMOND")))) return false;
  field = value.gemId; if (!(((((field === "EMERALD") || (field === "SAPPHIRE") || (field === "RUBY") || (field === "DIAMOND"))) || (field === null)))) return false;
  field = value.gemQty; if (!(((field === 0) || (field === 1)))) return false;
  field = value.cut; if (!(((field === "cabochon") || (field === "bezel") || (field === "marquise") || (field === "compass")))) return false;
  field = value.motif; if (!(((field === "tide") || (field === "reef") || (field === "starlight")))) return false;
  field = value.ownerId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.baseBuyerBound; if (!(typeof field === "boolean")) return false;
  field = value.gemBuyerBound; if (!(typeof field === "boolean")) return false;
  field = value.buyerBound; if (!(typeof field === "boolean")) return false;
  field = value.status; if (!(((field === "mounted") || (field === "listed")))) return false;
  field = value.equipped; if (!(typeof field === "boolean")) return false;
  field = value.listingId; if (field !== undefined && (found++, !(typeof field === "string" && room_idPattern.test(field)))) return false;
  field = value.stationId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.updatedAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  return hasOnly(found, value);
}
function gemSettings(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 64) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(gemSetting(item))) return false;
  }
  return true;
}
function licensedAppearance(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 6;
  let field: Any;
  field = value.productId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.version; if (!(Number.isInteger(field) && field >= 1)) return false;
  field = value.licensorId; if (!(((typeof field === "string" && room_idPattern.test(field)) || (field === null)))) return false;
  field = value.licensorName; if (!(typeof field === "string" && field.length >= 1 && field.length <= 40)) return false;
  field = value.targetId; if (!(((field === "LANTERN") || (field === "BENCH") || (field === "FLOWERBOX") || (field === "PENNANT") || (field === "POND") || (field === "TELESCOPE") || (field === "CABIN") || (field === "PLOT_DRESS")))) return false;
  field = value.title; if (!(typeof field === "string" && field.length >= 1 && field.length <= 64)) return false;
  return hasOnly(found, value);
}
function immediateInput(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.itemId; if (!(itemIdValues2.has(field))) return false;
  field = value.qty; if (!(Number.isInteger(field) && field >= 1 && field <= 500)) return false;
  field = value.buyerBound; if (!(typeof field === "boolean")) return false;
  return hasOnly(found, value);
}
function immediateInputs(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 16) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(immediateInput(item))) return false;
  }
  return true;
}
function configuredCraft(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 15;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.blueprintId; if (!(typeof field === "string" && field.length >= 1 && field.length <= 64)) return false;
  field = value.recipeRevision; if (!(Number.isInteger(field) && field >= 1)) return false;
  field = value.baseItemId; if (!(itemIdValues2.has(field))) return false;
  field = value.customName; if (!(typeof field === "string" && field.length >= 1 && field.length <= 48)) return false;
  field = value.finishId; if (!(((field === "natural") || (field === "gale-etched") || (field === "grove-tempered") || (field === "glow-inlaid")))) return false;
  field = value.preparingMakerName; if (field !== undefined && (found++, !(typeof field === "string" && field.length >= 1 && field.length <= 32))) return false;
  field = value.preparingMakerId; if (!(((typeof field === "string" && room_idPattern.test(field)) || (field === null)))) return false;
  field = value.installerId; if (field !== undefined && (found++, !(((typeof field === "string" && room_idPattern.test(field)) || (field === null))))) return false;
  field = value.beneficiaryId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.licensorId; if (field !== undefined && (found++, !(((typeof field === "string" && room_idPattern.test(field)) || (field === null))))) return false;
  field = value.licensorName; if (field !== undefined && (found++, !(typeof field === "string" && field.length >= 1 && field.length <= 40))) return false;
  field = value.licensedAppearance; if (field !== undefined && (found++, !(licensedAppearance(field)))) return false;
  field = value.buyerBound; if (!(typeof field === "boolean")) return false;
  field = value.sourceMode; if (!(((field === "personal") || (((field === "maker_supplied") || (field === "buyer_supplied")))))) return false;
  field = value.status; if (!(((field === "owned") || (field === "listed") || (field === "installed")))) return false;
  field = value.equipped; if (!(typeof field === "boolean")) return false;
  field = value.listingId; if (field !== undefined && (found++, !(typeof field === "string" && room_idPattern.test(field)))) return false;
  field = value.workOrderId; if (field !== undefined && (found++, !(typeof field === "string" && room_idPattern.test(field)))) return false;
  field = value.installedStructureId; if (field !== undefined && (found++, !(typeof field === "string" && room_idPattern.test(field)))) return false;
  field = value.stationId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.immediateInputs; if (!(immediateInputs(field))) return false;
  field = value.updatedAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  return hasOnly(found, value);
}
function configuredCrafts(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 40) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(configuredCraft(item))) return false;
  }
  return true;
}
function creatorEntitlement(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 9;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.productId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.licensorId; if (!(((typeof field === "string" && room_idPattern.test(field)) || (field === null)))) return false;
  field = value.licensorName; if (!(typeof field === "string" && field.length >= 1 && field.length <= 40)) return false;
  field = value.targetId; if (!(((field === "LANTERN") || (field === "BENCH") || (field === "FLOWERBOX") || (field === "PENNANT") || (field === "POND") || (field === "TELESCOPE") || (field === "CABIN") || (field === "PLOT_DRESS")))) return false;
  field = value.title; if (!(typeof field === "string" && field.length >= 1 && field.length <= 64)) return false;
  field = value.accountWide; if (!(field === true)) return false;
  field = value.grantedAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.updatedAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  return hasOnly(found, value);
}
function creatorEntitlements(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 64) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(creatorEntitlement(item))) return false;
  }
  return true;
}
function lessons2(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 4) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(((item === "planting") || (item === "lightcraft") || (item === "hybrids") || (item === "reed")))) return false;
  }
  return true;
}
function patterns(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 3) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(((item === "sea-aster") || (item === "sunfoil") || (item === "coral-bell")))) return false;
  }
  return true;
}
const accomplishmentsPattern = new RegExp("^[\\s\\S]{0,32}$");
function accomplishments2(value: Any): boolean {
  if (!isRecord(value)) return false;
  for (const key in value) {
    if (!accomplishmentsPattern.test(key)) return false;
    const entry = value[key];
    if (!(typeof entry === "string" && room_idPattern.test(entry))) return false;
  }
  return true;
}
const inputsPattern = new RegExp("^[\\s\\S]{1,48}$");
function inputs(value: Any): boolean {
  if (!isRecord(value)) return false;
  for (const key in value) {
    if (!inputsPattern.test(key)) return false;
    const entry = value[key];
    if (!(Number.isInteger(entry) && entry >= 0 && entry <= 100000)) return false;
  }
  return true;
}
function bed(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.technique; if (!(((field === "flowers") || (field === "reed")))) return false;
  field = value.inputs; if (!(inputs(field))) return false;
  return hasOnly(found, value);
}
function beds(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 256) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(bed(item))) return false;
  }
  return true;
}
function parents(value: Any): boolean {
  return Array.isArray(value) && value.length === 2 && (typeof value[0] === "string" && room_idPattern.test(value[0])) && (typeof value[1] === "string" && room_idPattern.test(value[1]));
}
function flower(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.kind; if (!(((field === "sea-aster") || (field === "sunfoil") || (field === "coral-bell") || (field === "sun-aster") || (field === "coral-aster") || (field === "sunset-bell")))) return false;
  field = value.parents; if (field !== undefined && (found++, !(parents(field)))) return false;
  return hasOnly(found, value);
}
function flowers(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 256) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(flower(item))) return false;
  }
  return true;
}
function accomplishments3(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 5) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(((item === "matching-toolkit") || (item === "station-independence") || (item === "design-demonstration") || (item === "two-compatible-techniques") || (item === "lasting-place")))) return false;
  }
  return isDistinct(value);
}
function expertise(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.rank; if (!(((field === 0) || (field === 1) || (field === 2) || (field === 3)))) return false;
  field = value.accomplishments; if (!(accomplishments3(field))) return false;
  field = value.toolkit; if (field !== undefined && (found++, !(toolkit(field)))) return false;
  return hasOnly(found, value);
}
function cultivation(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 6;
  let field: Any;
  field = value.lessons; if (!(lessons2(field))) return false;
  field = value.patterns; if (!(patterns(field))) return false;
  field = value.accomplishments; if (!(accomplishments2(field))) return false;
  field = value.beds; if (!(beds(field))) return false;
  field = value.flowers; if (!(flowers(field))) return false;
  field = value.placedCount; if (!(Number.isInteger(field) && field >= 0 && field <= 128)) return false;
  field = value.expertise; if (field !== undefined && (found++, !(expertise(field)))) return false;
  return hasOnly(found, value);
}
const idPattern2 = new RegExp("^[a-z0-9-]{1,48}$");
function known2(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && idPattern2.test(field))) return false;
  field = value.name; if (!(typeof field === "string" && field.length <= 48)) return false;
  field = value.x; if (!(Number.isFinite(field))) return false;
  field = value.y; if (!(Number.isFinite(field))) return false;
  return hasOnly(found, value);
}
function known(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 67) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(known2(item))) return false;
  }
  return true;
}
function stop(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && idPattern2.test(field))) return false;
  field = value.label; if (!(((field === "landmark") || (field === "lookout") || (field === "meeting") || (field === "rest")))) return false;
  return hasOnly(found, value);
}
function stops(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 6) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(stop(item))) return false;
  }
  return true;
}
function recipients(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 15) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(typeof item === "string" && room_idPattern.test(item))) return false;
  }
  return true;
}
function plan(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 7;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.kind; if (!(((field === "route") || (field === "trail")))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1 && field <= 2147483647)) return false;
  field = value.author; if (!(typeof field === "string" && field.length <= 24)) return false;
  field = value.owned; if (!(typeof field === "boolean")) return false;
  field = value.available; if (!(typeof field === "boolean")) return false;
  field = value.stops; if (!(stops(field))) return false;
  field = value.recipients; if (field !== undefined && (found++, !(recipients(field)))) return false;
  field = value.completed; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
  return hasOnly(found, value);
}
function plans(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 192) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(plan(item))) return false;
  }
  return true;
}
function active(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1 && field <= 2147483647)) return false;
  field = value.index; if (!(Number.isInteger(field) && field >= 0 && field <= 2)) return false;
  return hasOnly(found, value);
}
function stock(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 0;
  let field: Any;
  field = value.FRAME; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 0 && field <= 10000))) return false;
  field = value.FOOTING; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 0 && field <= 10000))) return false;
  field = value.LENS_ASSEMBLY; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 0 && field <= 10000))) return false;
  return hasOnly(found, value);
}
function chartHouse(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.known; if (!(known(field))) return false;
  field = value.plans; if (!(plans(field))) return false;
  field = value.active; if (field !== undefined && (found++, !(active(field)))) return false;
  field = value.stock; if (field !== undefined && (found++, !(stock(field)))) return false;
  field = value.lightcraft; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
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
function rights(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 4 || value.length < 1) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(((item === "VIEW") || (item === "SUGGEST") || (item === "SUPPLY") || (item === "WORK")))) return false;
  }
  return isDistinct(value);
}
const idValues = new Set<unknown>(["foundation","frame","lens","footing-1","footing-2","footing-3","frame-1","frame-2","frame-3","frame-4","binding-1","binding-2","court-footing-1","court-footing-2","court-frame-1","court-frame-2","court-frame-3","court-binding-1","court-binding-2"]);
function supplied2(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.itemId; if (!(((field === "BRICK") || (field === "SHORESTONE") || (field === "TIMBER") || (field === "REEDBINDING") || (field === "LENSPANE") || (field === "REEDFIBER") || (field === "SEACLAY")))) return false;
  field = value.qty; if (!(Number.isInteger(field) && field >= 1 && field <= 100)) return false;
  return hasOnly(found, value);
}
function supplied(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 7) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(supplied2(item))) return false;
  }
  return true;
}
function own2(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.itemId; if (!(((((field === "BRICK") || (field === "SHORESTONE") || (field === "TIMBER") || (field === "REEDBINDING") || (field === "LENSPANE") || (field === "REEDFIBER") || (field === "SEACLAY"))) || (((field === "FRAME") || (field === "FOOTING") || (field === "LENS_ASSEMBLY") || (field === "REEDBINDING")))))) return false;
  field = value.qty; if (!(Number.isInteger(field) && field >= 1 && field <= 100)) return false;
  return hasOnly(found, value);
}
function own(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 7) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(own2(item))) return false;
  }
  return true;
}
function part(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.item; if (!(((field === "FRAME") || (field === "FOOTING") || (field === "LENS_ASSEMBLY") || (field === "REEDBINDING")))) return false;
  field = value.finish; if (field !== undefined && (found++, !(((field === "sea-glass") || (field === "ochre") || (field === "oxblood") || (field === "indigo") || (field === "whitewash") || (field === "moss"))))) return false;
  return hasOnly(found, value);
}
function parts(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 32) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(part(item))) return false;
  }
  return true;
}
function line(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.itemId; if (!(((field === "BRICK") || (field === "SHORESTONE") || (field === "TIMBER") || (field === "REEDBINDING") || (field === "LENSPANE") || (field === "REEDFIBER") || (field === "SEACLAY")))) return false;
  field = value.qty; if (!(Number.isInteger(field) && field >= 1 && field <= 100)) return false;
  field = value.backpack; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.cabinet; if (!(Number.isInteger(field) && field >= 0)) return false;
  return hasOnly(found, value);
}
function lines(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 7 || value.length < 1) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(line(item))) return false;
  }
  return true;
}
function quote(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.expiresAt; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.structureId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.machineId; if (!(((field === "MACHINE_WORKBENCH") || (field === "MACHINE_OPTICS")))) return false;
  field = value.lines; if (!(lines(field))) return false;
  return hasOnly(found, value);
}
function job(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.mode; if (!(((field === "customer") || (field === "volunteer")))) return false;
  field = value.state; if (!(((field === "open") || (field === "claimed") || (field === "ready")))) return false;
  field = value.mine; if (!(typeof field === "boolean")) return false;
  field = value.claimId; if (field !== undefined && (found++, !(typeof field === "string" && room_idPattern.test(field)))) return false;
  field = value.expiresAt; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 0))) return false;
  field = value.quote; if (field !== undefined && (found++, !(quote(field)))) return false;
  return hasOnly(found, value);
}
function slot2(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 6;
  let field: Any;
  field = value.id; if (!(idValues.has(field))) return false;
  field = value.ready; if (!(typeof field === "boolean")) return false;
  field = value.fitted; if (!(typeof field === "boolean")) return false;
  field = value.finish; if (field !== undefined && (found++, !(((field === "sea-glass") || (field === "ochre") || (field === "oxblood") || (field === "indigo") || (field === "whitewash") || (field === "moss"))))) return false;
  field = value.supplied; if (!(supplied(field))) return false;
  field = value.own; if (!(own(field))) return false;
  field = value.parts; if (!(parts(field))) return false;
  field = value.job; if (field !== undefined && (found++, !(job(field)))) return false;
  return hasOnly(found, value);
}
function slots3(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 64) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(slot2(item))) return false;
  }
  return true;
}
function grant(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.name; if (!(typeof field === "string" && field.length >= 1 && field.length <= 32)) return false;
  field = value.rights; if (!(rights(field))) return false;
  field = value.expiresAt; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.accepted; if (!(typeof field === "boolean")) return false;
  return hasOnly(found, value);
}
function grants(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 15) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(grant(item))) return false;
  }
  return true;
}
function proposal(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.site; if (!(site(field))) return false;
  return hasOnly(found, value);
}
function proposals(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 15) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(proposal(item))) return false;
  }
  return true;
}
function notice(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.slot; if (!(idValues.has(field))) return false;
  field = value.signal; if (!(((field === "prepare") || (field === "ready") || (field === "review")))) return false;
  return hasOnly(found, value);
}
function notices(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 192) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(notice(item))) return false;
  }
  return true;
}
function homeProject(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 13;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1 && field <= 9007199254740991)) return false;
  field = value.site; if (!(site(field))) return false;
  field = value.owner; if (!(typeof field === "boolean")) return false;
  field = value.beneficiary; if (!(typeof field === "string" && field.length >= 1 && field.length <= 32)) return false;
  field = value.templateId; if (field !== undefined && (found++, !(((field === "CHART_HOUSE") || (field === "COMMUNITY_HALL") || (field === "LOOKOUT_WALK") || (field === "HOME_LOOKOUT"))))) return false;
  field = value.beneficiaryKind; if (field !== undefined && (found++, !(((field === "HOME") || (field === "NEIGHBOURHOOD"))))) return false;
  field = value.label; if (field !== undefined && (found++, !(typeof field === "string" && field.length >= 1 && field.length <= 48))) return false;
  field = value.presetLabel; if (field !== undefined && (found++, !(((field === "coastal-build") || (field === "timber-frames") || (field === "stone-footings") || (field === "reed-lashing") || (field === "harbour-hall"))))) return false;
  field = value.hallId; if (field !== undefined && (found++, !(typeof field === "string" && room_idPattern.test(field)))) return false;
  field = value.upgradeHallId; if (field !== undefined && (found++, !(typeof field === "string" && room_idPattern.test(field)))) return false;
  field = value.includesExpansion; if (field !== undefined && (found++, !(field === true))) return false;
  field = value.status; if (!(((field === "open") || (field === "complete") || (field === "cancelled")))) return false;
  field = value.rights; if (!(rights(field))) return false;
  field = value.authorized; if (!(typeof field === "boolean")) return false;
  field = value.quiet; if (!(typeof field === "boolean")) return false;
  field = value.invite; if (field !== undefined && (found++, !(typeof field === "string" && room_idPattern.test(field)))) return false;
  field = value.slots; if (!(slots3(field))) return false;
  field = value.grants; if (!(grants(field))) return false;
  field = value.proposals; if (!(proposals(field))) return false;
  field = value.notices; if (!(notices(field))) return false;
  return hasOnly(found, value);
}
function homeProjects(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 32) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(homeProject(item))) return false;
  }
  return true;
}
function pavilionComponent(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.item; if (!(((field === "FRAME") || (field === "FOOTING") || (field === "LENS_ASSEMBLY")))) return false;
  field = value.variant; if (!(((field === "straight") || (field === "smooth") || (field === "focused")))) return false;
  return hasOnly(found, value);
}
function pavilionComponents(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 192) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(pavilionComponent(item))) return false;
  }
  return true;
}
function homeLocation(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.x; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.y; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.structureId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function homePortal(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.access; if (!(((field === "private") || (field === "public")))) return false;
  field = value.openedAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.expiresAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  return hasOnly(found, value);
}
const templateIdValues = new Set<unknown>(["GUILD_CHAPTERHOUSE","CABIN","WORKSHOP","SAWMILL","BLACKSMITH","FOUNDRY","BOATHOUSE","STUDIO_HALL","MARKET_STORE","MAILBOX","LANTERN","BENCH","FLOWERBOX","PENNANT","POND","TELESCOPE","OBSERVATORY_LENS","LANTERN_NEST","SKYFLOWER","WAYGATE_PORTAL","GREENHOUSE","CHART_HOUSE","COMMUNITY_HALL","LOOKOUT_WALK","HOME_LOOKOUT","HEART_WORK","WAYBOARD","PAVILION","GARDEN_BED","CULTIVATED_FLOWER","FARM_PLOT","FARM_SILO","FARM_BARN","SCARECROW","FENCE_WOOD","FENCE_STONE","STONE_PATH","TIMBER_PATH"]);
function paid(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.Vurozore; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.Vudadorov; if (!(Number.isInteger(field) && field >= 0)) return false;
  return hasOnly(found, value);
}
function structure(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 7;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.templateId; if (!(templateIdValues.has(field))) return false;
  field = value.version; if (!(Number.isInteger(field) && field >= 1)) return false;
  field = value.x; if (!(Number.isInteger(field) && field >= 0 && field <= 9)) return false;
  field = value.y; if (!(Number.isInteger(field) && field >= 0 && field <= 9)) return false;
  field = value.rotation; if (!(((field === 0) || (field === 90) || (field === 180) || (field === 270)))) return false;
  field = value.paid; if (!(paid(field))) return false;
  return hasOnly(found, value);
}
function structures(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 64) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(structure(item))) return false;
  }
  return true;
}
function paid2(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.Vurozore; if (!(field === 0)) return false;
  field = value.Vudadorov; if (!(field === 0)) return false;
  return hasOnly(found, value);
}
function assembly(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 8;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.templateId; if (!(((field === "GROVE_HEART") || (field === "GALE_HEART") || (field === "GLOW_HEART")))) return false;
  field = value.version; if (!(field === 1)) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1)) return false;
  field = value.family; if (!(((field === "Grove") || (field === "Gale") || (field === "Glow")))) return false;
  field = value.branch; if (!(field === "base")) return false;
  field = value.starter; if (!(field === true)) return false;
  field = value.paid; if (!(paid2(field))) return false;
  return hasOnly(found, value);
}
function homeWork(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.family; if (!(((field === "Grove") || (field === "Gale") || (field === "Glow") || (field === "Tide") || (field === "Stone")))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1)) return false;
  field = value.starter; if (!(typeof field === "boolean")) return false;
  field = value.branch; if (!(((field === "base") || (field === "breadth") || (field === "depth")))) return false;
  return hasOnly(found, value);
}
function homeWorks(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 2) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(homeWork(item))) return false;
  }
  return true;
}
function homeRefitPart(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.item; if (!(((field === "FRAME") || (field === "FOOTING") || (field === "LENS_ASSEMBLY")))) return false;
  field = value.variant; if (!(((field === "straight") || (field === "smooth") || (field === "focused")))) return false;
  field = value.finish; if (field !== undefined && (found++, !(((field === "sea-glass") || (field === "ochre") || (field === "oxblood") || (field === "indigo") || (field === "whitewash") || (field === "moss"))))) return false;
  return hasOnly(found, value);
}
function homeRefitParts(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 192) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(homeRefitPart(item))) return false;
  }
  return true;
}
function commissioned(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 8) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(((item === "WORKSHOP") || (item === "FENCE_WOOD") || (item === "FARM_PLOT") || (item === "MACHINE_WORKBENCH") || (item === "SAWMILL") || (item === "BLACKSMITH") || (item === "MACHINE_FORGE") || (item === "MARKET_STORE")))) return false;
  }
  return true;
}
function installedBuildings(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 32) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(templateIdValues.has(item))) return false;
  }
  return true;
}
const installedMachineValues = new Set<unknown>(["MACHINE_WORKBENCH","MACHINE_LOOM","MACHINE_FORGE","MACHINE_OPTICS","MACHINE_SAW","MACHINE_LATHE","MACHINE_KILN","MACHINE_HULL","MACHINE_DRAFTING"]);
function installedMachines(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 16) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(installedMachineValues.has(item))) return false;
  }
  return true;
}
function homeInfrastructure(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.used; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.limit; if (!(Number.isInteger(field) && field >= 1)) return false;
  field = value.commissioned; if (!(commissioned(field))) return false;
  field = value.installedBuildings; if (!(installedBuildings(field))) return false;
  field = value.installedMachines; if (!(installedMachines(field))) return false;
  return hasOnly(found, value);
}
function homeDecorations(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.used; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.limit; if (!(((field === 64) || (field === 128)))) return false;
  return hasOnly(found, value);
}
function you(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 14;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.homeId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.flotillaId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.affinity; if (!(((field === "Grove") || (field === "Gale") || (field === "Glow")))) return false;
  field = value.specialization; if (field !== undefined && (found++, !(((field === "Wayfinder") || (field === "Shipwright") || (field === "Tideseeker"))))) return false;
  field = value.pace; if (field !== undefined && (found++, !(((field === "standard") || (field === "learning") || (field === "relaxed"))))) return false;
  field = value.tile; if (field !== undefined && (found++, !(tile(field)))) return false;
  field = value.guild; if (field !== undefined && (found++, !(((guild(field)) || (field === null))))) return false;
  field = value.mode; if (!(((field === "avatar") || (field === "helm")))) return false;
  field = value.surfaceEpoch; if (!(Number.isInteger(field) && field >= 0 && field <= 2147483647)) return false;
  field = value.surface; if (field !== undefined && (found++, !(surface(field)))) return false;
  field = value.openWorld; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
  field = value.worldLocation; if (field !== undefined && (found++, !(worldLocation(field)))) return false;
  field = value.resting; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
  field = value.cooldownUntil; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.interaction; if (field !== undefined && (found++, !(interaction(field)))) return false;
  field = value.skiff; if (field !== undefined && (found++, !(skiff(field)))) return false;
  field = value.tutorial; if (!(tutorial(field))) return false;
  field = value.tutorialCrossing; if (field !== undefined && (found++, !(tutorialCrossing(field)))) return false;
  field = value.inventory; if (!(inventory(field))) return false;
  field = value.stone; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 0))) return false;
  field = value.items; if (field !== undefined && (found++, !(items(field)))) return false;
  field = value.bag; if (field !== undefined && (found++, !(bag(field)))) return false;
  field = value.carryCapacity; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1))) return false;
  field = value.carryUsed; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 0))) return false;
  field = value.houseStorage; if (field !== undefined && (found++, !(houseStorage(field)))) return false;
  field = value.farmSilo; if (field !== undefined && (found++, !(farmSilo(field)))) return false;
  field = value.pendingClaims; if (field !== undefined && (found++, !(pendingClaims(field)))) return false;
  field = value.materialJournal; if (field !== undefined && (found++, !(materialJournal(field)))) return false;
  field = value.lastHarvest; if (field !== undefined && (found++, !(lastHarvest(field)))) return false;
  field = value.recentDiscoveries; if (field !== undefined && (found++, !(recentDiscoveries(field)))) return false;
  field = value.gatheringCircuits; if (field !== undefined && (found++, !(gatheringCircuits(field)))) return false;
  field = value.collectedSalvage; if (field !== undefined && (found++, !(collectedSalvage(field)))) return false;
  field = value.discoveredWaygates; if (field !== undefined && (found++, !(discoveredWaygates(field)))) return false;
  field = value.characterStats; if (field !== undefined && (found++, !(characterStats(field)))) return false;
  field = value.knowledge; if (field !== undefined && (found++, !(knowledge(field)))) return false;
  field = value.scribingStaminaCosts; if (field !== undefined && (found++, !(scribingStaminaCosts(field)))) return false;
  field = value.stewardship; if (field !== undefined && (found++, !(stewardship(field)))) return false;
  field = value.technicalWorkshops; if (field !== undefined && (found++, !(technicalWorkshops(field)))) return false;
  field = value.joinery; if (field !== undefined && (found++, !(joinery(field)))) return false;
  field = value.gemSettings; if (field !== undefined && (found++, !(gemSettings(field)))) return false;
  field = value.configuredCrafts; if (field !== undefined && (found++, !(configuredCrafts(field)))) return false;
  field = value.creatorEntitlements; if (field !== undefined && (found++, !(creatorEntitlements(field)))) return false;
  field = value.cultivation; if (field !== undefined && (found++, !(cultivation(field)))) return false;
  field = value.chartHouse; if (field !== undefined && (found++, !(chartHouse(field)))) return false;
  field = value.homeProjects; if (field !== undefined && (found++, !(homeProjects(field)))) return false;
  field = value.pavilionComponents; if (field !== undefined && (found++, !(pavilionComponents(field)))) return false;
  field = value.plotClaimed; if (!(typeof field === "boolean")) return false;
  field = value.homeBuilt; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
  field = value.homeLocation; if (field !== undefined && (found++, !(homeLocation(field)))) return false;
  field = value.homePortal; if (field !== undefined && (found++, !(homePortal(field)))) return false;
  field = value.cabinOpen; if (!(typeof field === "boolean")) return false;
  field = value.structures; if (!(structures(field))) return false;
  field = value.assembly; if (!(((assembly(field)) || (field === null)))) return false;
  field = value.homeWorks; if (field !== undefined && (found++, !(homeWorks(field)))) return false;
  field = value.homeRefitParts; if (field !== undefined && (found++, !(homeRefitParts(field)))) return false;
  field = value.homeInfrastructure; if (field !== undefined && (found++, !(homeInfrastructure(field)))) return false;
  field = value.homeDecorations; if (field !== undefined && (found++, !(homeDecorations(field)))) return false;
  field = value.observatoryLens; if (!(typeof field === "boolean")) return false;
  field = value.lanternNest; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
  field = value.skyflower; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
  field = value.unreadMailCount; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 0))) return false;
  return hasOnly(found, value);
}
function contributionPermission(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 7;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.structureId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1)) return false;
  field = value.ownerId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.operatorId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.targetId; if (!(typeof field === "string" && targetIdPattern.test(field))) return false;
  field = value.expiresAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  return hasOnly(found, value);
}
function contributionPermissions(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 16) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(contributionPermission(item))) return false;
  }
  return true;
}
const powerValues = new Set<unknown>(["Anchor","Gust","Reveal","Skyvine","Deeproot","Farbeam","Wakeglass","Route","Irrigation","Tidal lift","Brace","Wind crossing","Rooted span"]);
function missing(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 3) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(((item === "Grove") || (item === "Gale") || (item === "Glow") || (item === "Tide") || (item === "Stone")))) return false;
  }
  return isDistinct(value);
}
function activitie(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 10;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.targetId; if (!(typeof field === "string" && targetIdPattern.test(field))) return false;
  field = value.power; if (!(powerValues.has(field))) return false;
  field = value.scopeId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.startedAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.endsAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.expiresAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.sources; if (!(sources(field))) return false;
  field = value.missing; if (!(missing(field))) return false;
  field = value.status; if (!(((field === "waiting") || (field === "channeling")))) return false;
  return hasOnly(found, value);
}
function activities(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 64) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(activitie(item))) return false;
  }
  return true;
}
function home(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 10;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.ownerId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.username; if (!(typeof field === "string" && field.length <= 24)) return false;
  field = value.characterName; if (field !== undefined && (found++, !(typeof field === "string" && field.length >= 1 && field.length <= 24))) return false;
  field = value.affinity; if (!(((field === "Grove") || (field === "Gale") || (field === "Glow")))) return false;
  field = value.specialization; if (field !== undefined && (found++, !(((field === "Wayfinder") || (field === "Shipwright") || (field === "Tideseeker"))))) return false;
  field = value.slot; if (!(Number.isInteger(field) && field >= 0 && field <= 15)) return false;
  field = value.x; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.y; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.structures; if (!(structures(field))) return false;
  field = value.assembly; if (!(((assembly(field)) || (field === null)))) return false;
  field = value.cabinOpen; if (!(typeof field === "boolean")) return false;
  return hasOnly(found, value);
}
function homes(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 16) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(home(item))) return false;
  }
  return true;
}
function member(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.accountId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.username; if (!(typeof field === "string" && field.length <= 24)) return false;
  field = value.characterName; if (field !== undefined && (found++, !(typeof field === "string" && field.length >= 1 && field.length <= 24))) return false;
  field = value.affinity; if (!(((field === "Grove") || (field === "Gale") || (field === "Glow")))) return false;
  field = value.specialization; if (field !== undefined && (found++, !(((field === "Wayfinder") || (field === "Shipwright") || (field === "Tideseeker"))))) return false;
  field = value.pace; if (field !== undefined && (found++, !(((field === "standard") || (field === "learning") || (field === "relaxed"))))) return false;
  field = value.joined; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.connected; if (!(typeof field === "boolean")) return false;
  field = value.disconnectedAt; if (field !== undefined && (found++, !(Number.isFinite(field) && field >= 0))) return false;
  return hasOnly(found, value);
}
function members(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 16 || value.length < 1) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(member(item))) return false;
  }
  return true;
}
function bridge(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.x; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.y; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.width; if (!(Number.isFinite(field) && field >= 32 && field <= 2048)) return false;
  field = value.height; if (!(Number.isFinite(field) && field >= 32 && field <= 2048)) return false;
  return hasOnly(found, value);
}
function shoreDock(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.landingId; if (!(typeof field === "string" && targetIdPattern.test(field))) return false;
  field = value.socket; if (!(((field === "north") || (field === "south") || (field === "east") || (field === "west")))) return false;
  field = value.bridge; if (!(bridge(field))) return false;
  field = value.clearing; if (!(bridge(field))) return false;
  return hasOnly(found, value);
}
function waygateTarget(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.x; if (!(Number.isFinite(field))) return false;
  field = value.y; if (!(Number.isFinite(field))) return false;
  field = value.waygateId; if (field !== undefined && (found++, !(typeof field === "string" && room_idPattern.test(field)))) return false;
  return hasOnly(found, value);
}
function ready(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 16) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(typeof item === "string" && room_idPattern.test(item))) return false;
  }
  return isDistinct(value);
}
function proposal2(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.waygateTarget; if (field !== undefined && (found++, !(waygateTarget(field)))) return false;
  field = value.intent; if (!(((field === "NAVIGATE_CURRENT_WATERS") || (field === "TRANSFER")))) return false;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.destination; if (!(((field === "HARBOUR") || (field === "OCEAN") || (field === "OBSERVATORY") || (field === "LANTERN_SHOAL") || (field === "HANGING_GARDEN")))) return false;
  field = value.expiresAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.ready; if (!(ready(field))) return false;
  return hasOnly(found, value);
}
function waypoint(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.x; if (!(Number.isFinite(field))) return false;
  field = value.y; if (!(Number.isFinite(field))) return false;
  field = value.label; if (field !== undefined && (found++, !(typeof field === "string" && field.length <= 48))) return false;
  field = value.setBy; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.setAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  return hasOnly(found, value);
}
function joinRequest(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.accountId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.username; if (!(typeof field === "string" && field.length <= 24)) return false;
  field = value.characterName; if (!(typeof field === "string" && field.length <= 24)) return false;
  field = value.requestedAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  return hasOnly(found, value);
}
function joinRequests(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 16) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(joinRequest(item))) return false;
  }
  return true;
}
function group(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 6;
  let field: Any;
  field = value.active; if (!(typeof field === "boolean")) return false;
  field = value.title; if (!(typeof field === "string" && field.length <= 60)) return false;
  field = value.joinMode; if (!(((field === "invite") || (field === "open")))) return false;
  field = value.listed; if (!(typeof field === "boolean")) return false;
  field = value.maxSize; if (!(Number.isInteger(field) && field >= 2 && field <= 16)) return false;
  field = value.createdAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.waypoint; if (field !== undefined && (found++, !(waypoint(field)))) return false;
  field = value.joinRequests; if (field !== undefined && (found++, !(joinRequests(field)))) return false;
  return hasOnly(found, value);
}
function flotilla(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 8;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.roomId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.version; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.captainId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.members; if (!(members(field))) return false;
  field = value.destination; if (!(((field === "HARBOUR") || (field === "OCEAN") || (field === "OBSERVATORY") || (field === "LANTERN_SHOAL") || (field === "HANGING_GARDEN")))) return false;
  field = value.x; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.y; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.shoreDock; if (field !== undefined && (found++, !(shoreDock(field)))) return false;
  field = value.proposal; if (field !== undefined && (found++, !(proposal2(field)))) return false;
  field = value.group; if (field !== undefined && (found++, !(group(field)))) return false;
  return hasOnly(found, value);
}
function flotillas(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 16) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(flotilla(item))) return false;
  }
  return true;
}
function invite(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 6;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.from; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.to; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.flotillaId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.expiresAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.status; if (!(typeof field === "string" && field.length <= 16)) return false;
  field = value.fromName; if (field !== undefined && (found++, !(typeof field === "string" && field.length <= 48))) return false;
  field = value.groupTitle; if (field !== undefined && (found++, !(typeof field === "string" && field.length <= 48))) return false;
  return hasOnly(found, value);
}
function invites(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 16) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(invite(item))) return false;
  }
  return true;
}
function powers(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 7) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(powerValues.has(item))) return false;
  }
  return isDistinct(value);
}
function portal(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 8;
  let field: Any;
  field = value.access; if (!(((field === "private") || (field === "public")))) return false;
  field = value.openedAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.expiresAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.side; if (!(((field === "field") || (field === "home")))) return false;
  field = value.creator; if (!(typeof field === "string" && field.length >= 1 && field.length <= 48)) return false;
  field = value.angle; if (!(Number.isFinite(field) && field >= 0 && field <= 6.283185307179586)) return false;
  field = value.approach; if (!(worldLocation(field))) return false;
  field = value.region; if (!(typeof field === "string" && field.length <= 40)) return false;
  return hasOnly(found, value);
}
function specialist(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.family; if (!(((field === "Grove") || (field === "Gale") || (field === "Glow") || (field === "Tide") || (field === "Stone")))) return false;
  field = value.branch; if (!(((field === "breadth") || (field === "depth")))) return false;
  return hasOnly(found, value);
}
function target(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && targetIdPattern.test(field))) return false;
  field = value.label; if (!(typeof field === "string" && field.length <= 100)) return false;
  field = value.x; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.y; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.action; if (!(typeof field === "string" && field.length <= 32)) return false;
  field = value.navigation; if (field !== undefined && (found++, !(((field === "sea") || (field === "walk"))))) return false;
  field = value.destination; if (field !== undefined && (found++, !(((field === "HARBOUR") || (field === "OCEAN") || (field === "OBSERVATORY") || (field === "LANTERN_SHOAL") || (field === "HANGING_GARDEN"))))) return false;
  field = value.range; if (field !== undefined && (found++, !(Number.isFinite(field) && field >= 0 && field <= 512))) return false;
  field = value.power; if (field !== undefined && (found++, !(typeof field === "string" && field.length <= 20))) return false;
  field = value.powers; if (field !== undefined && (found++, !(powers(field)))) return false;
  field = value.state; if (field !== undefined && (found++, !(typeof field === "string" && field.length <= 160))) return false;
  field = value.portal; if (field !== undefined && (found++, !(portal(field)))) return false;
  field = value.specialist; if (field !== undefined && (found++, !(specialist(field)))) return false;
  return hasOnly(found, value);
}
function targets(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 96) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(target(item))) return false;
  }
  return true;
}
const fixtureDigestPattern = new RegExp("^[0-9a-f]{64}$");
function braces(value: Any): boolean {
  return Array.isArray(value) && value.length === 2 && (typeof value[0] === "boolean") && (typeof value[1] === "boolean");
}
function bay(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 13;
  let field: Any;
  field = value.operated; if (!(typeof field === "boolean")) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.operator; if (!(((typeof field === "string" && room_idPattern.test(field)) || (field === null)))) return false;
  field = value.leaseUntil; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.holdAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.latchUntil; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.bypassAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.braces; if (!(braces(field))) return false;
  field = value.revealed; if (!(typeof field === "boolean")) return false;
  field = value.order; if (!(Number.isInteger(field) && field >= 0 && field <= 5)) return false;
  field = value.ordered; if (!(typeof field === "boolean")) return false;
  field = value.carrier; if (!(((typeof field === "string" && room_idPattern.test(field)) || (field === null)))) return false;
  field = value.fitted; if (!(typeof field === "boolean")) return false;
  return hasOnly(found, value);
}
function bays(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 4) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(bay(item))) return false;
  }
  return true;
}
function finale(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 7;
  let field: Any;
  field = value.operated; if (!(typeof field === "boolean")) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.operator; if (!(((typeof field === "string" && room_idPattern.test(field)) || (field === null)))) return false;
  field = value.leaseUntil; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.holdAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.latchUntil; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.bypassAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  return hasOnly(found, value);
}
const kindValues = new Set<unknown>(["none","failure","beat","success","miss","checkpoint","rescued","crossing","reveal","planted","fall_recover"]);
function effect(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.serial; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.at; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.bay; if (!(Number.isInteger(field) && field >= -1 && field <= 4)) return false;
  field = value.creature; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= -1 && field <= 4))) return false;
  field = value.kind; if (!(kindValues.has(field))) return false;
  field = value.reason; if (!(typeof field === "string" && field.length <= 160)) return false;
  return hasOnly(found, value);
}
function relays(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 3) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(((item === "Grove") || (item === "Gale") || (item === "Glow")))) return false;
  }
  return isDistinct(value);
}
function spottedSockets(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 12) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(typeof item === "string" && targetIdPattern.test(item))) return false;
  }
  return true;
}
function creature(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 6;
  let field: Any;
  field = value.index; if (!(Number.isInteger(field) && field >= 0 && field <= 2)) return false;
  field = value.socketId; if (!(typeof field === "string" && targetIdPattern.test(field))) return false;
  field = value.state; if (!(((field === "hidden") || (field === "spotted") || (field === "guiding") || (field === "rescued")))) return false;
  field = value.checkpoint; if (!(Number.isInteger(field) && field >= 0 && field <= 4)) return false;
  field = value.operator; if (!(((typeof field === "string" && room_idPattern.test(field)) || (field === null)))) return false;
  field = value.leaseUntil; if (!(Number.isFinite(field) && field >= 0)) return false;
  return hasOnly(found, value);
}
function creatures(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 3 || value.length < 3) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(creature(item))) return false;
  }
  return true;
}
function crossing(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && targetIdPattern.test(field))) return false;
  field = value.grown; if (!(typeof field === "boolean")) return false;
  return hasOnly(found, value);
}
function crossings(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 6 || value.length < 3) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(crossing(item))) return false;
  }
  return true;
}
function revealedBeds(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 8) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(typeof item === "string" && targetIdPattern.test(item))) return false;
  }
  return true;
}
function vessel(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.index; if (!(Number.isInteger(field) && field >= 0 && field <= 3)) return false;
  field = value.carrier; if (!(((typeof field === "string" && room_idPattern.test(field)) || (field === null)))) return false;
  field = value.planted; if (!(typeof field === "boolean")) return false;
  field = value.bedId; if (!(((typeof field === "string" && targetIdPattern.test(field)) || (field === null)))) return false;
  return hasOnly(found, value);
}
function vessels(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 4 || value.length < 2) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(vessel(item))) return false;
  }
  return true;
}
const routePattern = new RegExp("^(Grove|Gale|Glow):(breadth|depth)$");
function routes(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 6 || value.length < 1) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(typeof item === "string" && routePattern.test(item))) return false;
  }
  return isDistinct(value);
}
function completed(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 12) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(typeof item === "string" && targetIdPattern.test(item))) return false;
  }
  return isDistinct(value);
}
function repair(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.version; if (!(field === 1)) return false;
  field = value.routes; if (!(routes(field))) return false;
  field = value.completed; if (!(completed(field))) return false;
  return hasOnly(found, value);
}
function tideFlow(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 6;
  let field: Any;
  field = value.version; if (!(field === 1)) return false;
  field = value.irrigation; if (!(((field === 0) || (field === 1) || (field === 2)))) return false;
  field = value.lift; if (!(((field === 0) || (field === 1) || (field === 2)))) return false;
  field = value.regulator; if (!(((field === 0) || (field === 1) || (field === 2)))) return false;
  field = value.irrigationBrace; if (!(typeof field === "boolean")) return false;
  field = value.liftBrace; if (!(typeof field === "boolean")) return false;
  return hasOnly(found, value);
}
function wind(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.state; if (!(((field === "unbraced") || (field === "braced") || (field === "open") || (field === "latched")))) return false;
  field = value.carrier; if (field !== undefined && (found++, !(typeof field === "string" && room_idPattern.test(field)))) return false;
  field = value.expiresAt; if (field !== undefined && (found++, !(Number.isFinite(field) && field >= 0))) return false;
  return hasOnly(found, value);
}
function stoneSupport(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.version; if (!(field === 1)) return false;
  field = value.wind; if (!(wind(field))) return false;
  field = value.root; if (!(wind(field))) return false;
  field = value.depth; if (!(((field === 0) || (field === 1) || (field === 2)))) return false;
  return hasOnly(found, value);
}
function encounter(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 11;
  let field: Any;
  field = value.kind; if (field !== undefined && (found++, !(((field === "OBSERVATORY") || (field === "LANTERN_SHOAL") || (field === "HANGING_GARDEN"))))) return false;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.seed; if (!(Number.isInteger(field) && field >= 0 && field <= 2)) return false;
  field = value.stage; if (!(Number.isInteger(field) && field >= 0 && field <= 3)) return false;
  field = value.contentVersion; if (!(((field === 1) || (field === 4)))) return false;
  field = value.fixtureDigest; if (!(typeof field === "string" && fixtureDigestPattern.test(field))) return false;
  field = value.band; if (!(((field === "solo") || (field === "small") || (field === "medium") || (field === "large")))) return false;
  field = value.bays; if (!(bays(field))) return false;
  field = value.finale; if (!(finale(field))) return false;
  field = value.effect; if (!(effect(field))) return false;
  field = value.relays; if (!(relays(field))) return false;
  field = value.closed; if (!(typeof field === "boolean")) return false;
  field = value.spottedSockets; if (field !== undefined && (found++, !(spottedSockets(field)))) return false;
  field = value.creatures; if (field !== undefined && (found++, !(creatures(field)))) return false;
  field = value.crossings; if (field !== undefined && (found++, !(crossings(field)))) return false;
  field = value.revealedBeds; if (field !== undefined && (found++, !(revealedBeds(field)))) return false;
  field = value.vessels; if (field !== undefined && (found++, !(vessels(field)))) return false;
  field = value.bloomAnchored; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
  field = value.repair; if (field !== undefined && (found++, !(repair(field)))) return false;
  field = value.tideFlow; if (field !== undefined && (found++, !(tideFlow(field)))) return false;
  field = value.stoneSupport; if (field !== undefined && (found++, !(stoneSupport(field)))) return false;
  return hasOnly(found, value);
}
function lookout(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 0;
  let field: Any;
  field = value.hallId; if (field !== undefined && (found++, !(typeof field === "string" && room_idPattern.test(field)))) return false;
  field = value.planted; if (field !== undefined && (found++, !(((field === "flowers") || (field === "reed"))))) return false;
  return hasOnly(found, value);
}
function round(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.step; if (!(Number.isInteger(field) && field >= 0 && field <= 4)) return false;
  return hasOnly(found, value);
}
function upgrade(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.beds; if (!(Number.isInteger(field) && field >= 0 && field <= 2)) return false;
  field = value.lenspanes; if (!(Number.isInteger(field) && field >= 0 && field <= 1)) return false;
  field = value.contributors; if (!(Number.isInteger(field) && field >= 0 && field <= 3)) return false;
  return hasOnly(found, value);
}
function cultivation2(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 0;
  let field: Any;
  field = value.grade; if (field !== undefined && (found++, !(((field === 1) || (field === 2) || (field === 3))))) return false;
  field = value.technique; if (field !== undefined && (found++, !(((field === "flowers") || (field === "reed"))))) return false;
  field = value.flower; if (field !== undefined && (found++, !(((field === "sea-aster") || (field === "sunfoil") || (field === "coral-bell") || (field === "sun-aster") || (field === "coral-aster") || (field === "sunset-bell"))))) return false;
  field = value.round; if (field !== undefined && (found++, !(round(field)))) return false;
  field = value.upgrade; if (field !== undefined && (found++, !(upgrade(field)))) return false;
  return hasOnly(found, value);
}
function bells(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 2) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(Number.isInteger(item) && item >= 1 && item <= 3)) return false;
  }
  return isDistinct(value);
}
function angles(value: Any): boolean {
  return Array.isArray(value) && value.length === 3 && (Number.isInteger(value[0]) && value[0] >= 0 && value[0] <= 2) && (Number.isInteger(value[1]) && value[1] >= 0 && value[1] <= 2) && (Number.isInteger(value[2]) && value[2] >= 0 && value[2] <= 1);
}
function round2(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 11;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.activity; if (!(((field === "bells") || (field === "mirrors")))) return false;
  field = value.variant; if (field !== undefined && (found++, !(((field === "direct") || (field === "relay") || (field === "two-lamps"))))) return false;
  field = value.phase; if (!(((field === "active") || (field === "complete") || (field === "expired")))) return false;
  field = value.step; if (!(Number.isInteger(field) && field >= 0 && field <= 4)) return false;
  field = value.deadline; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.cooperative; if (!(typeof field === "boolean")) return false;
  field = value.joined; if (!(typeof field === "boolean")) return false;
  field = value.canJoin; if (!(typeof field === "boolean")) return false;
  field = value.participants; if (!(Number.isInteger(field) && field >= 0 && field <= 16)) return false;
  field = value.bells; if (!(bells(field))) return false;
  field = value.angles; if (!(angles(field))) return false;
  return hasOnly(found, value);
}
function pavilion(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 1;
  let field: Any;
  field = value.tier; if (!(((field === 1) || (field === 2)))) return false;
  field = value.round; if (field !== undefined && (found++, !(round2(field)))) return false;
  return hasOnly(found, value);
}
function canopy(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 0;
  let field: Any;
  field = value.finish; if (field !== undefined && (found++, !(((field === "sea-glass") || (field === "ochre") || (field === "oxblood") || (field === "indigo") || (field === "whitewash") || (field === "moss"))))) return false;
  return hasOnly(found, value);
}
function wayboardFittings(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 0;
  let field: Any;
  field = value.signFinish; if (field !== undefined && (found++, !(((field === "sea-glass") || (field === "ochre") || (field === "oxblood") || (field === "indigo") || (field === "whitewash") || (field === "moss"))))) return false;
  field = value.canopy; if (field !== undefined && (found++, !(canopy(field)))) return false;
  return hasOnly(found, value);
}
function communityHall(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.tier; if (!(((field === 1) || (field === 2)))) return false;
  field = value.projectId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.label; if (field !== undefined && (found++, !(typeof field === "string" && field.length >= 1 && field.length <= 48))) return false;
  return hasOnly(found, value);
}
function houseAppearance(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.style; if (!(((field === "timber-gable") || (field === "limewash-cottage") || (field === "stone-crosswing")))) return false;
  field = value.finish; if (!(((field === "sea-glass") || (field === "oxblood") || (field === "ochre")))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 0 && field <= 2147483647)) return false;
  return hasOnly(found, value);
}
function required(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.Vurozore; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.Shorestone; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.Vudadorov; if (!(Number.isInteger(field) && field >= 0)) return false;
  return hasOnly(found, value);
}
function topContributor(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.accountId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.name; if (!(typeof field === "string" && field.length <= 32)) return false;
  field = value.totalUnits; if (!(Number.isInteger(field) && field >= 0 && field <= 1000000)) return false;
  return hasOnly(found, value);
}
function topContributors(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 20) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(topContributor(item))) return false;
  }
  return true;
}
function upgradeProgress(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.targetTier; if (!(((field === 2) || (field === 3) || (field === 4) || (field === 5)))) return false;
  field = value.paid; if (!(inputs(field))) return false;
  field = value.required; if (!(inputs(field))) return false;
  field = value.contributorCount; if (!(Number.isInteger(field) && field >= 0 && field <= 100000)) return false;
  field = value.topContributors; if (!(topContributors(field))) return false;
  return hasOnly(found, value);
}
function machineProgres(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.machineId; if (!(installedMachineValues.has(field))) return false;
  field = value.paid; if (!(inputs(field))) return false;
  field = value.required; if (!(inputs(field))) return false;
  field = value.contributorCount; if (!(Number.isInteger(field) && field >= 0 && field <= 100000)) return false;
  return hasOnly(found, value);
}
function machineProgress(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 8) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(machineProgres(item))) return false;
  }
  return true;
}
const regionalFittingValues = new Set<unknown>(["MARSH_CANOPY","CLIFF_CANOPY","GRANITE_WINDBREAK","MARSH_WAYMARK","GRANITE_LOOKOUT","THERMAL_COLD_FRAME","THERMAL_HEARTH_BENCH","OBSIDIAN_SURVEY_OPTIC","THERMAL_LANTERN_HOOD","REEF_DIFFUSER_LANTERN","REEF_SURVEY_OPTIC","CORAL_SHADE_TRELLIS","STARLIGHT_SHOALS_OPTIC","STARLIGHT_WAYMARK"]);
function worldStructure(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 9;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.templateId; if (!(templateIdValues.has(field))) return false;
  field = value.version; if (!(Number.isInteger(field) && field >= 1)) return false;
  field = value.x; if (!(Number.isInteger(field) && field >= 0 && field <= 208895)) return false;
  field = value.y; if (!(Number.isInteger(field) && field >= 0 && field <= 156671)) return false;
  field = value.rotation; if (!(((field === 0) || (field === 90) || (field === 180) || (field === 270)))) return false;
  field = value.paid; if (!(paid(field))) return false;
  field = value.ownerId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.ownerName; if (!(typeof field === "string" && field.length <= 24)) return false;
  field = value.lookout; if (field !== undefined && (found++, !(lookout(field)))) return false;
  field = value.cultivation; if (field !== undefined && (found++, !(cultivation2(field)))) return false;
  field = value.pavilion; if (field !== undefined && (found++, !(pavilion(field)))) return false;
  field = value.wayboardFittings; if (field !== undefined && (found++, !(wayboardFittings(field)))) return false;
  field = value.communityHall; if (field !== undefined && (found++, !(communityHall(field)))) return false;
  field = value.guildPalette; if (field !== undefined && (found++, !(typeof field === "string" && field.length <= 10))) return false;
  field = value.houseAppearance; if (field !== undefined && (found++, !(houseAppearance(field)))) return false;
  field = value.upperStoreys; if (field !== undefined && (found++, !(((field === 0) || (field === 1) || (field === 2))))) return false;
  field = value.basementDepth; if (field !== undefined && (found++, !(((field === 0) || (field === 1) || (field === 2))))) return false;
  field = value.contributionFamily; if (field !== undefined && (found++, !(((field === "Grove") || (field === "Gale") || (field === "Glow") || (field === "Tide") || (field === "Stone"))))) return false;
  field = value.contributionBranch; if (field !== undefined && (found++, !(((field === "base") || (field === "breadth") || (field === "depth"))))) return false;
  field = value.isHome; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
  field = value.paidStone; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 0))) return false;
  field = value.required; if (field !== undefined && (found++, !(required(field)))) return false;
  field = value.workMs; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 0))) return false;
  field = value.buildTimeMs; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 0))) return false;
  field = value.complete; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
  field = value.tier; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1 && field <= 5))) return false;
  field = value.machines; if (field !== undefined && (found++, !(installedMachines(field)))) return false;
  field = value.publicCraft; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
  field = value.publicTrust; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
  field = value.upgradeProgress; if (field !== undefined && (found++, !(upgradeProgress(field)))) return false;
  field = value.machineProgress; if (field !== undefined && (found++, !(machineProgress(field)))) return false;
  field = value.regionalFitting; if (field !== undefined && (found++, !(regionalFittingValues.has(field)))) return false;
  field = value.waygateName; if (field !== undefined && (found++, !(typeof field === "string" && field.length >= 1 && field.length <= 48))) return false;
  field = value.waygateRegion; if (field !== undefined && (found++, !(typeof field === "string" && field.length >= 1 && field.length <= 32))) return false;
  field = value.waygateArchetype; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 0 && field <= 5))) return false;
  field = value.waygateSeed; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1 && field <= 1000))) return false;
  field = value.waygateDiscovered; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
  return hasOnly(found, value);
}
function worldStructures(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 256) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(worldStructure(item))) return false;
  }
  return true;
}
function onlineExplorer(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 10;
  let field: Any;
  field = value.accountId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.username; if (!(typeof field === "string" && field.length >= 3 && field.length <= 24)) return false;
  field = value.characterName; if (!(typeof field === "string" && field.length >= 1 && field.length <= 24)) return false;
  field = value.characterId; if (!(character_idValues.has(field))) return false;
  field = value.guildId; if (field !== undefined && (found++, !(typeof field === "string" && room_idPattern.test(field)))) return false;
  field = value.guildTag; if (field !== undefined && (found++, !(typeof field === "string" && field.length <= 5))) return false;
  field = value.specialization; if (field !== undefined && (found++, !(((field === "Wayfinder") || (field === "Shipwright") || (field === "Tideseeker"))))) return false;
  field = value.level; if (!(Number.isInteger(field) && field >= 1 && field <= 50)) return false;
  field = value.regionId; if (!(typeof field === "string" && field.length >= 1 && field.length <= 32)) return false;
  field = value.x; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.y; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.homeX; if (field !== undefined && (found++, !(Number.isFinite(field) && field >= -67108864 && field <= 67108864))) return false;
  field = value.homeY; if (field !== undefined && (found++, !(Number.isFinite(field) && field >= -67108864 && field <= 67108864))) return false;
  field = value.inInterior; if (!(typeof field === "boolean")) return false;
  field = value.inWing; if (!(typeof field === "boolean")) return false;
  field = value.canVisit; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
  return hasOnly(found, value);
}
function onlineExplorers(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 64) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(onlineExplorer(item))) return false;
  }
  return true;
}
function worldLandmark(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 8;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.templateId; if (!(((field === "CABIN") || (field === "MARKET_STORE") || (field === "WAYGATE_PORTAL") || (field === "GUILD_CHAPTERHOUSE") || (field === "CRAFT_QUARTER") || (field === "PERSONAL_WAYMARK")))) return false;
  field = value.ownerId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.ownerName; if (!(typeof field === "string" && field.length <= 40)) return false;
  field = value.guildId; if (field !== undefined && (found++, !(typeof field === "string" && room_idPattern.test(field)))) return false;
  field = value.guildTag; if (field !== undefined && (found++, !(typeof field === "string" && field.length <= 5))) return false;
  field = value.tier; if (!(((field === 1) || (field === 2) || (field === 3)))) return false;
  field = value.x; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.y; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.regionId; if (!(typeof field === "string" && field.length >= 1 && field.length <= 32)) return false;
  return hasOnly(found, value);
}
function worldLandmarks(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 256) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(worldLandmark(item))) return false;
  }
  return true;
}
function farmPlot(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 17;
  let field: Any;
  field = value.structureId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.ownerId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.ownerName; if (!(typeof field === "string" && field.length <= 32)) return false;
  field = value.x; if (!(Number.isInteger(field) && field >= 0 && field <= 208895)) return false;
  field = value.y; if (!(Number.isInteger(field) && field >= 0 && field <= 156671)) return false;
  field = value.cropId; if (!(((((field === "SEA_OAT") || (field === "MARSH_BERRY") || (field === "CLIFF_ROOT") || (field === "VOLCANIC_PEPPER") || (field === "LUMINOUS_MELON") || (field === "STARBLOOM_WHEAT"))) || (field === null)))) return false;
  field = value.plantedAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.growDurationMs; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.watered; if (!(typeof field === "boolean")) return false;
  field = value.fertilized; if (!(typeof field === "boolean")) return false;
  field = value.upgradeTier; if (!(((field === "NONE") || (field === "IRRIGATED_TROUGH") || (field === "RICH_COMPOST") || (field === "GLASS_CLOCHE")))) return false;
  field = value.critterDamagePct; if (!(Number.isInteger(field) && field >= 0 && field <= 100)) return false;
  field = value.fenced; if (!(typeof field === "boolean")) return false;
  field = value.scarecrowProtected; if (!(typeof field === "boolean")) return false;
  field = value.growthPercent; if (!(Number.isInteger(field) && field >= 0 && field <= 100)) return false;
  field = value.stage; if (!(((field === "empty") || (field === "seedling") || (field === "growing") || (field === "ripening") || (field === "ready")))) return false;
  field = value.expectedYield; if (!(Number.isInteger(field) && field >= 0 && field <= 99)) return false;
  return hasOnly(found, value);
}
function farmPlots(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 256) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(farmPlot(item))) return false;
  }
  return true;
}
function farmCritter(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 9;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && targetIdPattern.test(field))) return false;
  field = value.kind; if (!(((field === "SHORE_HARE") || (field === "MARSH_BOAR") || (field === "CLIFF_GULL")))) return false;
  field = value.name; if (!(typeof field === "string" && field.length <= 48)) return false;
  field = value.targetPlotId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.ownerId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.x; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.y; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.state; if (!(((field === "approaching") || (field === "nibbling") || (field === "blocked_by_fence") || (field === "spooked")))) return false;
  field = value.spawnedAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  return hasOnly(found, value);
}
function farmCritters(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 64) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(farmCritter(item))) return false;
  }
  return true;
}
function salvageNode(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && targetIdPattern.test(field))) return false;
  field = value.x; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.y; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.resource; if (!(((((field === "Vurozore") || (field === "Shorestone") || (field === "Vudadorov"))) || (field === "CoastalFiber")))) return false;
  field = value.amount; if (!(Number.isInteger(field) && field >= 1 && field <= 20)) return false;
  field = value.sourceId; if (field !== undefined && (found++, !(typeof field === "string" && field.length >= 1 && field.length <= 64))) return false;
  field = value.itemId; if (field !== undefined && (found++, !(itemIdValues2.has(field)))) return false;
  field = value.minLevel; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1 && field <= 10000))) return false;
  field = value.remaining; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 0 && field <= 10000))) return false;
  field = value.maxHarvests; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1 && field <= 10000))) return false;
  field = value.stage; if (field !== undefined && (found++, !(((field === "mature") || (field === "worn") || (field === "stump") || (field === "sapling") || (field === "young") || (field === "depleted"))))) return false;
  field = value.regrowPercent; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 0 && field <= 100))) return false;
  field = value.harvestable; if (field !== undefined && (found++, !(typeof field === "boolean"))) return false;
  field = value.nextRegenAt; if (field !== undefined && (found++, !(((Number.isFinite(field) && field >= 0) || (field === null))))) return false;
  return hasOnly(found, value);
}
function salvageNodes(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 64) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(salvageNode(item))) return false;
  }
  return true;
}
function groundItem(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && targetIdPattern.test(field))) return false;
  field = value.kind; if (!(((field === "resource") || (field === "item")))) return false;
  field = value.resource; if (field !== undefined && (found++, !(((field === "Vurozore") || (field === "Shorestone") || (field === "Vudadorov"))))) return false;
  field = value.itemId; if (field !== undefined && (found++, !(itemIdValues2.has(field)))) return false;
  field = value.qty; if (!(Number.isInteger(field) && field >= 1 && field <= 100)) return false;
  field = value.x; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.y; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  return hasOnly(found, value);
}
function groundItems(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 128) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(groundItem(item))) return false;
  }
  return true;
}
function gemSetting2(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 7;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.baseItemId; if (!(((field === "CAMP_LANTERN") || (field === "WAYFARER_LANTERN") || (field === "SPYGLASS") || (field === "PRISM_SPYGLASS") || (field === "REEF_SURVEY_LANTERN") || (field === "AETHER_SPYGLASS")))) return false;
  field = value.finish; if (!(((field === "SEA_GLASS") || (field === "EMERALD") || (field === "SAPPHIRE") || (field === "RUBY") || (field === "DIAMOND")))) return false;
  field = value.gemId; if (!(((((field === "EMERALD") || (field === "SAPPHIRE") || (field === "RUBY") || (field === "DIAMOND"))) || (field === null)))) return false;
  field = value.gemQty; if (!(((field === 0) || (field === 1)))) return false;
  field = value.cut; if (!(((field === "cabochon") || (field === "bezel") || (field === "marquise") || (field === "compass")))) return false;
  field = value.motif; if (!(((field === "tide") || (field === "reef") || (field === "starlight")))) return false;
  return hasOnly(found, value);
}
function configuredCraft2(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 6;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.blueprintId; if (!(typeof field === "string" && field.length >= 1 && field.length <= 64)) return false;
  field = value.recipeRevision; if (!(Number.isInteger(field) && field >= 1)) return false;
  field = value.baseItemId; if (!(itemIdValues2.has(field))) return false;
  field = value.customName; if (!(typeof field === "string" && field.length >= 1 && field.length <= 48)) return false;
  field = value.finishId; if (!(((field === "natural") || (field === "gale-etched") || (field === "grove-tempered") || (field === "glow-inlaid")))) return false;
  field = value.preparingMakerName; if (field !== undefined && (found++, !(typeof field === "string" && field.length >= 1 && field.length <= 32))) return false;
  return hasOnly(found, value);
}
function marketListing(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 7;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.sellerId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.sellerName; if (!(typeof field === "string" && field.length >= 1 && field.length <= 32)) return false;
  field = value.itemId; if (!(itemIdValues2.has(field))) return false;
  field = value.qty; if (!(Number.isInteger(field) && field >= 1 && field <= 100)) return false;
  field = value.unitPrice; if (!(Number.isInteger(field) && field >= 1 && field <= 10000)) return false;
  field = value.createdAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.gemSetting; if (field !== undefined && (found++, !(gemSetting2(field)))) return false;
  field = value.configuredCraft; if (field !== undefined && (found++, !(configuredCraft2(field)))) return false;
  return hasOnly(found, value);
}
function marketListings(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 64) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(marketListing(item))) return false;
  }
  return true;
}
function pinnedInput(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.itemId; if (!(itemIdValues2.has(field))) return false;
  field = value.qty; if (!(Number.isInteger(field) && field >= 1 && field <= 500)) return false;
  return hasOnly(found, value);
}
function pinnedInputs(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 16) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(pinnedInput(item))) return false;
  }
  return true;
}
function workOrder(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 9;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.buyerId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.buyerName; if (!(typeof field === "string" && field.length >= 1 && field.length <= 32)) return false;
  field = value.recipeId; if (!(typeof field === "string" && targetIdPattern.test(field))) return false;
  field = value.outputItemId; if (!(itemIdValues2.has(field))) return false;
  field = value.qty; if (!(Number.isInteger(field) && field >= 1 && field <= 50)) return false;
  field = value.rewardCoins; if (!(Number.isInteger(field) && field >= 1 && field <= 50000)) return false;
  field = value.status; if (!(((field === "open") || (field === "fulfilled") || (field === "cancelled")))) return false;
  field = value.fulfilledBy; if (field !== undefined && (found++, !(typeof field === "string" && room_idPattern.test(field)))) return false;
  field = value.fulfilledByName; if (field !== undefined && (found++, !(typeof field === "string" && field.length >= 1 && field.length <= 32))) return false;
  field = value.sourceMode; if (field !== undefined && (found++, !(((field === "maker_supplied") || (field === "buyer_supplied"))))) return false;
  field = value.blueprintId; if (field !== undefined && (found++, !(typeof field === "string" && targetIdPattern.test(field)))) return false;
  field = value.recipeRevision; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 1))) return false;
  field = value.customName; if (field !== undefined && (found++, !(typeof field === "string" && field.length >= 1 && field.length <= 48))) return false;
  field = value.finishId; if (field !== undefined && (found++, !(((field === "natural") || (field === "gale-etched") || (field === "grove-tempered") || (field === "glow-inlaid"))))) return false;
  field = value.licensedProductId; if (field !== undefined && (found++, !(typeof field === "string" && room_idPattern.test(field)))) return false;
  field = value.configuredCraftId; if (field !== undefined && (found++, !(typeof field === "string" && room_idPattern.test(field)))) return false;
  field = value.pinnedInputs; if (field !== undefined && (found++, !(pinnedInputs(field)))) return false;
  field = value.createdAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  return hasOnly(found, value);
}
function workOrders(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 64) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(workOrder(item))) return false;
  }
  return true;
}
const completedProjectValues = new Set<unknown>(["TOWN_HALL","ROAD_STONE","WAREHOUSE","LIGHTHOUSE","AQUEDUCT","GUILD_HALL","HARBOUR_QUAY","GRAND_EXCHANGE","ACADEMY","HARMONIC_SPIRE"]);
function completedProjects(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 16) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(completedProjectValues.has(item))) return false;
  }
  return true;
}
function contributors(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 500) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(typeof item === "string" && room_idPattern.test(item))) return false;
  }
  return true;
}
function project(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 6;
  let field: Any;
  field = value.projectId; if (!(completedProjectValues.has(field))) return false;
  field = value.paidWood; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.paidStone; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.paidGlass; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.contributors; if (!(contributors(field))) return false;
  field = value.complete; if (!(typeof field === "boolean")) return false;
  return hasOnly(found, value);
}
function projects(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 16) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(project(item))) return false;
  }
  return true;
}
function supplyContract(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 7;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.itemId; if (!(itemIdValues2.has(field))) return false;
  field = value.qtyNeeded; if (!(Number.isInteger(field) && field >= 1 && field <= 500)) return false;
  field = value.qtyDelivered; if (!(Number.isInteger(field) && field >= 0 && field <= 500)) return false;
  field = value.unitReward; if (!(Number.isInteger(field) && field >= 1 && field <= 10000)) return false;
  field = value.postedByName; if (!(typeof field === "string" && field.length >= 1 && field.length <= 32)) return false;
  field = value.status; if (!(((field === "open") || (field === "completed")))) return false;
  return hasOnly(found, value);
}
function supplyContracts(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 32) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(supplyContract(item))) return false;
  }
  return true;
}
function chronicle2(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.at; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.actorName; if (!(typeof field === "string" && field.length >= 1 && field.length <= 32)) return false;
  field = value.summary; if (!(typeof field === "string" && field.length >= 1 && field.length <= 240)) return false;
  return hasOnly(found, value);
}
function chronicle(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 64) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(chronicle2(item))) return false;
  }
  return true;
}
function citie(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 16;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.founderId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.name; if (!(typeof field === "string" && field.length >= 2 && field.length <= 40)) return false;
  field = value.founderName; if (!(typeof field === "string" && field.length >= 1 && field.length <= 32)) return false;
  field = value.x; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.y; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.era; if (!(Number.isInteger(field) && field >= 1 && field <= 6)) return false;
  field = value.eraName; if (!(typeof field === "string" && field.length >= 1 && field.length <= 48)) return false;
  field = value.citizenCount; if (!(Number.isInteger(field) && field >= 1)) return false;
  field = value.isCitizen; if (!(typeof field === "boolean")) return false;
  field = value.tradeDiversity; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.treasuryCoins; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.completedProjects; if (!(completedProjects(field))) return false;
  field = value.projects; if (!(projects(field))) return false;
  field = value.supplyContracts; if (!(supplyContracts(field))) return false;
  field = value.chronicle; if (!(chronicle(field))) return false;
  field = value.archivedScrolls; if (field !== undefined && (found++, !(learnedScrollIds(field)))) return false;
  return hasOnly(found, value);
}
function cities(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 32) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(citie(item))) return false;
  }
  return true;
}
function distinctSpecializations(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 3) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(((item === "Wayfinder") || (item === "Shipwright") || (item === "Tideseeker")))) return false;
  }
  return true;
}
function teamSynergy(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 9;
  let field: Any;
  field = value.distinctSpecializations; if (!(distinctSpecializations(field))) return false;
  field = value.distinctCount; if (!(Number.isInteger(field) && field >= 0 && field <= 3)) return false;
  field = value.tier; if (!(((field === 1) || (field === 2) || (field === 3)))) return false;
  field = value.label; if (!(typeof field === "string" && field.length <= 64)) return false;
  field = value.moveMultiplier; if (!(Number.isFinite(field) && field >= 1 && field <= 2)) return false;
  field = value.channelSpeedMultiplier; if (!(Number.isFinite(field) && field >= 1 && field <= 2)) return false;
  field = value.buildDiscount; if (!(Number.isFinite(field) && field >= 0 && field <= 0.75)) return false;
  field = value.salvageBonus; if (!(Number.isInteger(field) && field >= 0 && field <= 5)) return false;
  field = value.carryBonus; if (!(Number.isInteger(field) && field >= 0 && field <= 12)) return false;
  return hasOnly(found, value);
}
function entranceCell(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.gx; if (!(Number.isInteger(field) && field >= 0 && field <= 35)) return false;
  field = value.gy; if (!(Number.isInteger(field) && field >= 0 && field <= 35)) return false;
  return hasOnly(found, value);
}
function seal(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.sealId; if (!(((field === "SUN") || (field === "TIDE") || (field === "GALE")))) return false;
  field = value.gx; if (!(Number.isInteger(field) && field >= 0 && field <= 35)) return false;
  field = value.gy; if (!(Number.isInteger(field) && field >= 0 && field <= 35)) return false;
  field = value.pulled; if (!(typeof field === "boolean")) return false;
  return hasOnly(found, value);
}
function seals(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 6) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(seal(item))) return false;
  }
  return true;
}
function vault(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.gx; if (!(Number.isInteger(field) && field >= 0 && field <= 35)) return false;
  field = value.gy; if (!(Number.isInteger(field) && field >= 0 && field <= 35)) return false;
  field = value.unlocked; if (!(typeof field === "boolean")) return false;
  field = value.claimed; if (!(typeof field === "boolean")) return false;
  return hasOnly(found, value);
}
function chalkMark(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.gx; if (!(Number.isInteger(field) && field >= 0 && field <= 35)) return false;
  field = value.gy; if (!(Number.isInteger(field) && field >= 0 && field <= 35)) return false;
  field = value.symbol; if (!(typeof field === "string" && field.length >= 1 && field.length <= 4)) return false;
  field = value.ownerId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  return hasOnly(found, value);
}
function chalkMarks(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 64) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(chalkMark(item))) return false;
  }
  return true;
}
function critter(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 7;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && targetIdPattern.test(field))) return false;
  field = value.species; if (!(((field === "TUNNEL_NIBBLER") || (field === "CAVE_MITE") || (field === "ROOT_MOLE") || (field === "PACK_SQUEAKER")))) return false;
  field = value.x; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.y; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.hp; if (!(Number.isInteger(field) && field >= 0 && field <= 20)) return false;
  field = value.maxHp; if (!(Number.isInteger(field) && field >= 1 && field <= 20)) return false;
  field = value.state; if (!(((field === "patrol") || (field === "alert") || (field === "windup") || (field === "lunge") || (field === "flee")))) return false;
  field = value.windupUntil; if (field !== undefined && (found++, !(Number.isFinite(field) && field >= 0))) return false;
  return hasOnly(found, value);
}
function critters(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 32) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(critter(item))) return false;
  }
  return true;
}
function strike(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 11;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.actorId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.targetId; if (!(typeof field === "string" && targetIdPattern.test(field))) return false;
  field = value.x; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.y; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.at; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.damage; if (!(Number.isInteger(field) && field >= 1 && field <= 20)) return false;
  field = value.hp; if (!(Number.isInteger(field) && field >= 0 && field <= 20)) return false;
  field = value.maxHp; if (!(Number.isInteger(field) && field >= 1 && field <= 20)) return false;
  field = value.interrupted; if (!(typeof field === "boolean")) return false;
  field = value.defeated; if (!(typeof field === "boolean")) return false;
  return hasOnly(found, value);
}
function strikes(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 12) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(strike(item))) return false;
  }
  return true;
}
function tunnelMaze(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 22;
  let field: Any;
  field = value.runId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.entranceId; if (!(typeof field === "string" && targetIdPattern.test(field))) return false;
  field = value.entranceName; if (!(typeof field === "string" && field.length >= 1 && field.length <= 64)) return false;
  field = value.tier; if (!(((field === "TIER_1") || (field === "TIER_2") || (field === "TIER_3")))) return false;
  field = value.width; if (!(Number.isInteger(field) && field >= 15 && field <= 35)) return false;
  field = value.height; if (!(Number.isInteger(field) && field >= 15 && field <= 35)) return false;
  field = value.x; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.y; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.entranceCell; if (!(entranceCell(field))) return false;
  field = value.seals; if (!(seals(field))) return false;
  field = value.vault; if (!(vault(field))) return false;
  field = value.sluicesOpened; if (!(revealedBeds(field))) return false;
  field = value.seamOpened; if (!(typeof field === "boolean")) return false;
  field = value.escapeTriggered; if (!(typeof field === "boolean")) return false;
  field = value.fogRev; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.cellMask; if (!(typeof field === "string" && field.length <= 2048)) return false;
  field = value.chalkMarks; if (!(chalkMarks(field))) return false;
  field = value.critters; if (!(critters(field))) return false;
  field = value.distractCooldownUntil; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.swatCooldownUntil; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.invulnUntil; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.partyCount; if (!(Number.isInteger(field) && field >= 1 && field <= 16)) return false;
  field = value.strikes; if (field !== undefined && (found++, !(strikes(field)))) return false;
  field = value.notice; if (field !== undefined && (found++, !(typeof field === "string" && field.length <= 160))) return false;
  return hasOnly(found, value);
}
function coastalEncounter(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.creature; if (!(((critter(field)) || (field === null)))) return false;
  field = value.visitId; if (field !== undefined && (found++, !(typeof field === "string" && room_idPattern.test(field)))) return false;
  field = value.cooldownUntil; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.strikes; if (field !== undefined && (found++, !(strikes(field)))) return false;
  return hasOnly(found, value);
}
function beast(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 2;
  let field: Any;
  field = value.x; if (!(Number.isFinite(field) && field >= 0 && field <= 6684671)) return false;
  field = value.y; if (!(Number.isFinite(field) && field >= 0 && field <= 5013503)) return false;
  return hasOnly(found, value);
}
function tell(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 7;
  let field: Any;
  field = value.kind; if (!(((field === "charge") || (field === "undertow")))) return false;
  field = value.from; if (!(beast(field))) return false;
  field = value.to; if (!(beast(field))) return false;
  field = value.width; if (!(Number.isFinite(field) && field >= 0 && field <= 190)) return false;
  field = value.inner; if (!(Number.isFinite(field) && field >= 0 && field <= 190)) return false;
  field = value.outer; if (!(Number.isFinite(field) && field >= 0 && field <= 190)) return false;
  field = value.until; if (!(Number.isFinite(field) && field >= 0)) return false;
  return hasOnly(found, value);
}
function breaker(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 14;
  let field: Any;
  field = value.id; if (!(field === "driftline-breaker")) return false;
  field = value.phase; if (!(((field === "gathering") || (field === "bracing") || (field === "tell") || (field === "exposed") || (field === "resting")))) return false;
  field = value.beat; if (!(Number.isInteger(field) && field >= 0 && field <= 2)) return false;
  field = value.roundId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.count; if (!(Number.isInteger(field) && field >= 0 && field <= 16)) return false;
  field = value.joined; if (!(typeof field === "boolean")) return false;
  field = value.west; if (!(typeof field === "boolean")) return false;
  field = value.east; if (!(typeof field === "boolean")) return false;
  field = value.yourBrace; if (field !== undefined && (found++, !(((field === "west") || (field === "east"))))) return false;
  field = value.yourLure; if (!(typeof field === "boolean")) return false;
  field = value.dueAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.win; if (!(typeof field === "boolean")) return false;
  field = value.beast; if (!(beast(field))) return false;
  field = value.tell; if (field !== undefined && (found++, !(tell(field)))) return false;
  field = value.vent; if (field !== undefined && (found++, !(((field === "port") || (field === "starboard"))))) return false;
  field = value.strikes; if (!(Number.isInteger(field) && field >= 0 && field <= 4)) return false;
  field = value.needed; if (!(Number.isInteger(field) && field >= 1 && field <= 4)) return false;
  return hasOnly(found, value);
}
function flight(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 6;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.action; if (!(((field === "rime-pearl") || (field === "bow") || (field === "knife") || (field === "stone")))) return false;
  field = value.from; if (!(beast(field))) return false;
  field = value.to; if (!(beast(field))) return false;
  field = value.at; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.impact; if (!(typeof field === "boolean")) return false;
  return hasOnly(found, value);
}
function flights(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 24) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(flight(item))) return false;
  }
  return true;
}
function rime2(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 4;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.at; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.until; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.center; if (!(beast(field))) return false;
  return hasOnly(found, value);
}
function rime(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 16) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(rime2(item))) return false;
  }
  return true;
}
function ranged(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 3;
  let field: Any;
  field = value.cooldownUntil; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.flights; if (!(flights(field))) return false;
  field = value.rime; if (!(rime(field))) return false;
  return hasOnly(found, value);
}
const idPattern3 = new RegExp("^[A-Za-z0-9_:-]{1,54}$");
const stateValues = new Set<unknown>(["roam_ground","roam_flight","perch_survey","stalk_concealed","bask_rest","alert_inspect","intimidate_circle","warn_strike","reposition","interact_engaged","celebrate_depart"]);
function npc(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 16;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && idPattern3.test(field))) return false;
  field = value.slug; if (!(typeof field === "string" && idPattern3.test(field))) return false;
  field = value.kind; if (!(((field === "dragon") || (field === "human") || (field === "beast")))) return false;
  field = value.name; if (!(typeof field === "string" && field.length >= 1 && field.length <= 48)) return false;
  field = value.epithet; if (!(typeof field === "string" && field.length >= 1 && field.length <= 64)) return false;
  field = value.x; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.y; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.perchX; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.perchY; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.altitudeM; if (!(Number.isFinite(field) && field >= -32 && field <= 512)) return false;
  field = value.yawRad; if (!(Number.isFinite(field) && field >= -3.15 && field <= 3.15)) return false;
  field = value.state; if (!(stateValues.has(field))) return false;
  field = value.bondStage; if (!(Number.isInteger(field) && field >= 0 && field <= 16)) return false;
  field = value.maxBondStage; if (!(Number.isInteger(field) && field >= 1 && field <= 16)) return false;
  field = value.celebrateSeq; if (!(Number.isInteger(field) && field >= 0 && field <= 1000000)) return false;
  field = value.approachMet; if (!(typeof field === "boolean")) return false;
  field = value.label; if (field !== undefined && (found++, !(typeof field === "string" && field.length >= 1 && field.length <= 96))) return false;
  return hasOnly(found, value);
}
function npcs(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 16) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(npc(item))) return false;
  }
  return true;
}
const kindValues2 = new Set<unknown>(["salt_perch_stones","scorched_roost_talons","wet_bank_drag","canopy_trunk_gouges","crushed_scree_furrows","headland_wind_feathers","smoldering_char_ring","rime_dusted_needles","timberline_claw_scrapes","weathered_boundary_stone"]);
function npcSpoor2(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 9;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && targetIdPattern.test(field))) return false;
  field = value.npcId; if (!(typeof field === "string" && idPattern3.test(field))) return false;
  field = value.kind; if (!(kindValues2.has(field))) return false;
  field = value.label; if (!(typeof field === "string" && field.length >= 1 && field.length <= 96)) return false;
  field = value.x; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.y; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.headingRad; if (!(Number.isFinite(field) && field >= -3.15 && field <= 3.15)) return false;
  field = value.createdAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.expiresAt; if (!(Number.isFinite(field) && field >= 0)) return false;
  return hasOnly(found, value);
}
function npcSpoor(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 48) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(npcSpoor2(item))) return false;
  }
  return true;
}
function worldPredator(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 13;
  let field: Any;
  field = value.id; if (!(typeof field === "string" && targetIdPattern.test(field))) return false;
  field = value.species; if (!(typeof field === "string" && field.length >= 1 && field.length <= 40)) return false;
  field = value.tier; if (!(((field === "young") || (field === "adult") || (field === "alpha") || (field === "colossal")))) return false;
  field = value.name; if (!(typeof field === "string" && field.length >= 1 && field.length <= 80)) return false;
  field = value.model; if (!(((field === "wolf") || (field === "raptor") || (field === "charger_bull") || (field === "apex_tyrant")))) return false;
  field = value.x; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.y; if (!(Number.isFinite(field) && field >= -67108864 && field <= 67108864)) return false;
  field = value.scale; if (!(Number.isFinite(field) && field >= 0.2 && field <= 4)) return false;
  field = value.resolve; if (!(Number.isInteger(field) && field >= 0 && field <= 50)) return false;
  field = value.maxResolve; if (!(Number.isInteger(field) && field >= 1 && field <= 50)) return false;
  field = value.speedMps; if (!(Number.isFinite(field) && field >= 1 && field <= 12)) return false;
  field = value.aggroM; if (!(Number.isFinite(field) && field >= 4 && field <= 60)) return false;
  field = value.retreatedUntilMs; if (!(Number.isFinite(field) && field >= 0)) return false;
  return hasOnly(found, value);
}
function worldPredators(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 24) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(worldPredator(item))) return false;
  }
  return true;
}
function activeQuest(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 7;
  let field: Any;
  field = value.questId; if (!(typeof field === "string" && field.length >= 1 && field.length <= 64)) return false;
  field = value.title; if (!(typeof field === "string" && field.length >= 1 && field.length <= 80)) return false;
  field = value.step; if (!(((field === "DELVE") || (field === "ESCAPE") || (field === "CLAIM") || (field === "DONE")))) return false;
  field = value.sealsPulled; if (!(Number.isInteger(field) && field >= 0 && field <= 6)) return false;
  field = value.sealsTotal; if (!(Number.isInteger(field) && field >= 1 && field <= 6)) return false;
  field = value.vaultClaimed; if (!(typeof field === "boolean")) return false;
  field = value.claimable; if (!(typeof field === "boolean")) return false;
  return hasOnly(found, value);
}
function activeQuests(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 16) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(activeQuest(item))) return false;
  }
  return true;
}
function completedQuestIds(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 32) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(typeof item === "string" && item.length >= 1 && item.length <= 64)) return false;
  }
  return true;
}
function claimableRewardQuestIds(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 16) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(typeof item === "string" && item.length >= 1 && item.length <= 64)) return false;
  }
  return true;
}
function quests(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 5;
  let field: Any;
  field = value.activeQuests; if (!(activeQuests(field))) return false;
  field = value.completedQuestIds; if (!(completedQuestIds(field))) return false;
  field = value.claimableRewardQuestIds; if (!(claimableRewardQuestIds(field))) return false;
  field = value.mazeClearCount; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.recentFingerprintsCount; if (!(Number.isInteger(field) && field >= 0 && field <= 64)) return false;
  return hasOnly(found, value);
}
function floors(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 5 || value.length < 1) return false;
  for (let at = 0; at < value.length; at++) {
    const item = value[at];
    if (!(((item === "floor-2") || (item === "floor-1") || (item === "floor0") || (item === "floor1") || (item === "floor2")))) return false;
  }
  return true;
}
function rooms(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 64) return false;
  return true;
}
function stairs(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 32) return false;
  return true;
}
function furnishings(value: Any): boolean {
  if (!Array.isArray(value) || value.length > 128) return false;
  return true;
}
function verticalHome(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 8;
  let field: Any;
  field = value.homeId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.ownerId; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.revision; if (!(Number.isInteger(field) && field >= 1)) return false;
  field = value.floors; if (!(floors(field))) return false;
  field = value.rooms; if (!(rooms(field))) return false;
  field = value.stairs; if (!(stairs(field))) return false;
  field = value.furnishings; if (!(furnishings(field))) return false;
  field = value.migratedFromGround; if (!(field === true)) return false;
  return hasOnly(found, value);
}
function game(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 9;
  let field: Any;
  field = value.now; if (!(Number.isFinite(field) && field >= 0)) return false;
  field = value.navigation; if (!(navigation(field))) return false;
  field = value.you; if (!(you(field))) return false;
  field = value.powerSources; if (!(sources(field))) return false;
  field = value.contributionPermissions; if (field !== undefined && (found++, !(contributionPermissions(field)))) return false;
  field = value.activities; if (!(activities(field))) return false;
  field = value.homes; if (!(homes(field))) return false;
  field = value.flotillas; if (!(flotillas(field))) return false;
  field = value.invites; if (!(invites(field))) return false;
  field = value.targets; if (!(targets(field))) return false;
  field = value.encounter; if (field !== undefined && (found++, !(encounter(field)))) return false;
  field = value.notice; if (field !== undefined && (found++, !(typeof field === "string" && field.length <= 240))) return false;
  field = value.worldStructures; if (field !== undefined && (found++, !(worldStructures(field)))) return false;
  field = value.onlineExplorerCount; if (field !== undefined && (found++, !(Number.isInteger(field) && field >= 0))) return false;
  field = value.onlineExplorers; if (field !== undefined && (found++, !(onlineExplorers(field)))) return false;
  field = value.worldLandmarks; if (field !== undefined && (found++, !(worldLandmarks(field)))) return false;
  field = value.farmPlots; if (field !== undefined && (found++, !(farmPlots(field)))) return false;
  field = value.farmCritters; if (field !== undefined && (found++, !(farmCritters(field)))) return false;
  field = value.salvageNodes; if (field !== undefined && (found++, !(salvageNodes(field)))) return false;
  field = value.groundItems; if (field !== undefined && (found++, !(groundItems(field)))) return false;
  field = value.marketListings; if (field !== undefined && (found++, !(marketListings(field)))) return false;
  field = value.workOrders; if (field !== undefined && (found++, !(workOrders(field)))) return false;
  field = value.cities; if (field !== undefined && (found++, !(cities(field)))) return false;
  field = value.teamSynergy; if (field !== undefined && (found++, !(teamSynergy(field)))) return false;
  field = value.tunnelMaze; if (field !== undefined && (found++, !(tunnelMaze(field)))) return false;
  field = value.coastalEncounter; if (field !== undefined && (found++, !(coastalEncounter(field)))) return false;
  field = value.breaker; if (field !== undefined && (found++, !(breaker(field)))) return false;
  field = value.ranged; if (field !== undefined && (found++, !(ranged(field)))) return false;
  field = value.npcs; if (field !== undefined && (found++, !(npcs(field)))) return false;
  field = value.npcSpoor; if (field !== undefined && (found++, !(npcSpoor(field)))) return false;
  field = value.worldPredators; if (field !== undefined && (found++, !(worldPredators(field)))) return false;
  field = value.quests; if (field !== undefined && (found++, !(quests(field)))) return false;
  field = value.verticalHome; if (field !== undefined && (found++, !(verticalHome(field)))) return false;
  return hasOnly(found, value);
}
function snapshot(value: Any): boolean {
  if (!isRecord(value)) return false;
  let found = 11;
  let field: Any;
  field = value.v; if (!(field === 1)) return false;
  field = value.type; if (!(field === "snapshot")) return false;
  field = value.snapshot_seq; if (!(Number.isInteger(field) && field >= 1)) return false;
  field = value.room_id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.room_epoch; if (!(Number.isInteger(field) && field >= 1)) return false;
  field = value.server_tick; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.acknowledged_input_seq; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.state_version; if (!(Number.isInteger(field) && field >= 0)) return false;
  field = value.you_id; if (!(typeof field === "string" && room_idPattern.test(field))) return false;
  field = value.entities; if (!(entities(field))) return false;
  field = value.game; if (!(game(field))) return false;
  return hasOnly(found, value);
}

export const CHECKS = {
  snapshot: (value: unknown): boolean => snapshot(value),
};
