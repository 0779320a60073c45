/*
 * Holds the definitions of the island's dragons as frozen data. Each entry gives what is
 * particular to one dragon, and a builder derives its id, asset paths and sound names from the
 * name and adds the values that they share. The finished list is frozen in depth, so callers can
 * pass definitions around without copying them. The order matters, since the first entry is the
 * starter dragon, and the ids matter too, since lookups and the cache of territory anchors go by
 * them.
 */
import { deepFreeze } from "../table";
import type { BiomeId } from "../world-terrain/biomes";

/** Somebody who roams the world by themselves. Lengths are world units unless they say otherwise. */
export interface WorldNpcDefinition {
  /**
   * Slug and home joined, as in "windvane-headland". It must be unique: dragonById returns the
   * first match, and two dragons with one id would share a cached anchor.
   */
  id: string;
  /**
   * The lower-cased name. It is also the key into DRAGON_BUILDS and part of the model, licence and
   * sound paths, so a renamed dragon needs all of these moved.
   */
  slug: string;
  kind: "dragon";
  /**
   * Kept to a single word in the roster, because lower-casing is all that happens to it on the way
   * into ids and paths; a space would stay in them.
   */
  name: string;
  epithet: string;
  /** The story that leads to it. */
  questId: string;
  /**
   * The builder gives 3 to every dragon, so a different limit for one of them needs a new field in
   * DragonEntry.
   */
  maxBondStage: number;
  territory: NpcTerritory;
  behavior: NpcBehavior;
  visual: NpcVisual;
  audio: NpcAudio;
}

/**
 * Where a dragon lives. The coast distances, the least elevation and hydrologyBound decide whether
 * a point suits it; the offset and the roaming radius steer the search for such a point.
 */
export interface NpcTerritory {
  regionId: "coastal-meadow";
  areaLabel: string;
  /** From the start. */
  anchorOffset: { dx: number; dy: number };
  /**
   * Also bounds the search for an anchor, which goes out to 35 percent of it and at most 640.
   * Tideglow's 1800 gives 630, while the larger radii here all reach the cap.
   */
  roamRadiusWu: number;
  /**
   * Inclusive: a point exactly this far inland is accepted.
   */
  minCoastDistWu: number;
  /**
   * Inclusive as well, and without it there is no upper limit. Windvane, with 180 and 3200, is
   * held to a strip along the shore.
   */
  maxCoastDistWu?: number;
  /**
   * Compared with the height of the terrain, not with that of the dragon above it. Without it the
   * height is not checked.
   */
  minElevationM?: number;
  /**
   * Not part of the test in dragonTerritoryAccepts, so an anchor can lie in a biome that is not
   * listed.
   */
  preferredBiomes: readonly BiomeId[];
  /** Above the ground. */
  altitudeBandM: { min: number; max: number };
  /** It may stand in water. */
  hydrologyBound?: boolean;
  /**
   * The starter dragon's loop does not read this: it is built from a fixed set of spokes and has
   * seven points at most.
   */
  waypointCount: number;
}

/**
 * How a dragon moves, notices and is met. The modes and rules are plain strings, so the compiler
 * does not catch a misspelt one.
 */
export interface NpcBehavior {
  locomotion: string;
  /**
   * Tideglow's 54 stands in STARTER_DRAGON too, and the timing of its walk reads it there, so the
   * two have to be changed together.
   */
  roamSpeedWuPerSec: number;
  /** How close somebody must come to meet it. */
  reachRadiusWu: number;
  /**
   * Larger than reachRadiusWu in every entry, 640 against 180 for Tideglow, so a visitor comes
   * into its range before they can meet it.
   */
  sensoryRangeWu: number;
  approachRule: string;
  /**
   * The sentence that puts approachRule into words; when the rule of an entry changes, this has to
   * follow.
   */
  approachHint: string;
  threatMode: string;
  /** The marks that it leaves. */
  spoorKind: string;
  spoorLabel: string;
  /**
   * Should stay well below spoorTtlMs if marks are to form a trail. At one mark every 32,000 ms
   * and a life of 300,000, about nine exist at once.
   */
  spoorIntervalMs: number;
  /**
   * Five minutes for every dragon, set by the builder and therefore missing from DragonEntry.
   */
  spoorTtlMs: number;
}

export interface NpcVisual {
  bodyPlan: string;
  modelPath: string;
  /**
   * Unlike modelPath, this is a plain file path that starts at the godot folder.
   */
  licensePath: string;
  scale: number;
  /**
   * In metres and ascending, unlike the ranges in world units elsewhere in a definition. The
   * builder creates the same three steps for each dragon.
   */
  lodDistancesM: readonly number[];
  shaderPreset: string;
  vfxPreset: string;
}

/**
 * Sound names start with "dragons/", then the slug, and carry no file extension. The call has the
 * same last part for every dragon; the other two come from the entry.
 */
export interface NpcAudio {
  callSfx: string;
  moveSfx: string;
  closeSfx: string;
  /**
   * Exceeds sensoryRangeWu in every entry, 2800 against 640 for Tideglow, so a dragon can be heard
   * from farther off than it senses.
   */
  audibleRangeWu: number;
}

/**
 * The part of a definition that is written by hand. What the builder supplies is cut out of the
 * types, so an entry that tries to set such a field does not compile.
 */
interface DragonEntry {
  epithet: string;
  questId: string;
  territory: Omit<NpcTerritory, "regionId">;
  behavior: Omit<NpcBehavior, "spoorTtlMs">;
  /**
   * Picked from NpcVisual rather than declared anew, so that a change of type there carries over.
   * The paths and distances are left to the builder.
   */
  look: Pick<NpcVisual, "bodyPlan" | "scale" | "shaderPreset" | "vfxPreset">;
  /**
   * Here move and close are bare names: "wind_rush" for Windvane becomes
   * "dragons/windvane/wind_rush".
   */
  voice: { move: string; close: string; audibleRangeWu: number };
}

/**
 * Turns a name, a home and an entry into a full definition. The home goes into the id alone; the
 * place itself comes from anchorOffset.
 */
function dragon(name: string, home: string, entry: DragonEntry): WorldNpcDefinition {
  const slug = name.toLowerCase();
  const { epithet, questId, territory, behavior, look, voice } = entry;
  // Nested groups are spread into new objects, but lists such as preferredBiomes are passed on as
  // they are. Nothing is frozen yet; that happens once for the whole list.
  return {
    id: `${slug}-${home}`,
    slug,
    kind: "dragon",
    name,
    epithet,
    questId,
    maxBondStage: 3,
    territory: { regionId: "coastal-meadow", ...territory },
    behavior: { ...behavior, spoorTtlMs: 300_000 },
    visual: {
      ...look,
      modelPath: `res://assets/models/dragons/${slug}.glb`,
      licensePath: `godot/assets/licenses/dragons/${slug}/LICENSE.txt`,
      lodDistancesM: [45, 110, 360],
    },
    audio: {
      callSfx: `dragons/${slug}/call`,
      moveSfx: `dragons/${slug}/${voice.move}`,
      closeSfx: `dragons/${slug}/${voice.close}`,
      audibleRangeWu: voice.audibleRangeWu,
    },
  };
}

/** The dragons of the starting island. The first is friendly from the beginning. */
// biome-ignore format: a dragon a paragraph
export const STARTER_ISLAND_DRAGONS: readonly WorldNpcDefinition[] = deepFreeze([
  dragon("Tideglow", "driftline", {
    epithet: "Salt-Glass Coast-Drake", questId: "tideglow-of-driftline",
    territory: {
      areaLabel: "Driftline Inland Meadow & Lower Estuary", anchorOffset: { dx: -1600, dy: 1600 }, roamRadiusWu: 1800,
      minCoastDistWu: 320, preferredBiomes: ["COASTAL_MEADOW", "DENSE_FOREST"],
      altitudeBandM: { min: 0, max: 14 }, waypointCount: 16,
    },
    behavior: {
      locomotion: "quadruped_flight", roamSpeedWuPerSec: 54, reachRadiusWu: 180, sensoryRangeWu: 640,
      approachRule: "halt_in_open",
      approachHint: "It watches moving travellers from aloft and descends when you stand still on open meadow ground.",
      threatMode: "startle_reposition", spoorKind: "salt_perch_stones", spoorLabel: "Salt-crusted perch stones", spoorIntervalMs: 32000,
    },
    look: { bodyPlan: "lean_coastal_quadruped", scale: 1.15, shaderPreset: "salt_glass_coastal", vfxPreset: "sea_mist_motes" },
    voice: { move: "wingbeat", close: "chirr", audibleRangeWu: 2800 },
  }),
  dragon("Brinecrest", "bluff", {
    epithet: "Bluff-Spire Wyvern", questId: "high-water-bearing",
    territory: {
      areaLabel: "Driftline Bluff Ridge", anchorOffset: { dx: -1920, dy: 5760 }, roamRadiusWu: 2800,
      minCoastDistWu: 600, minElevationM: 12, preferredBiomes: ["COASTAL_MEADOW", "DENSE_FOREST"],
      altitudeBandM: { min: 0, max: 28 }, waypointCount: 18,
    },
    behavior: {
      locomotion: "wyvern_flight", roamSpeedWuPerSec: 72, reachRadiusWu: 200, sensoryRangeWu: 920,
      approachRule: "match_ridge_elevation",
      approachHint: "It ignores visitors in the lowland: climb the bluff ridge by the valley route and meet it at ridge height.",
      threatMode: "territorial_warn_injury", spoorKind: "scorched_roost_talons", spoorLabel: "Cast-off cliff talons and scraped shale", spoorIntervalMs: 34000,
    },
    look: { bodyPlan: "heavy_cliff_wyvern", scale: 1.35, shaderPreset: "shale_armor_wyvern", vfxPreset: "ridge_updraft_dust" },
    voice: { move: "wingbeat", close: "snarl", audibleRangeWu: 3600 },
  }),
  dragon("Siltcoil", "tarn", {
    epithet: "Tarn-and-Rapids River-Wyrm", questId: "currents-of-the-tarn",
    territory: {
      areaLabel: "Bluff Tarn, Falls & Upper Rapids", anchorOffset: { dx: -3360, dy: 5920 }, roamRadiusWu: 2400,
      minCoastDistWu: 480, hydrologyBound: true, preferredBiomes: ["COASTAL_MEADOW", "RIVER_WATER", "DENSE_FOREST"],
      altitudeBandM: { min: -1.5, max: 0.5 }, waypointCount: 18,
    },
    behavior: {
      locomotion: "amphibious_swim", roamSpeedWuPerSec: 60, reachRadiusWu: 185, sensoryRangeWu: 700,
      approachRule: "still_on_bank",
      approachHint: "Running steps send it diving downstream, so wait motionless on the gravel bank while it basks.",
      threatMode: "startle_reposition", spoorKind: "wet_bank_drag", spoorLabel: "Wet silt drag-marks and shed river scales", spoorIntervalMs: 30000,
    },
    look: { bodyPlan: "wingless_amphibious_river_wyrm", scale: 1.25, shaderPreset: "wet_river_basalt", vfxPreset: "river_spray_ripples" },
    voice: { move: "slither", close: "hiss", audibleRangeWu: 2600 },
  }),
  dragon("Bramblehide", "timber", {
    epithet: "Canopy Stalker", questId: "what-watches-the-timber",
    territory: {
      areaLabel: "Deep Southern Old-Growth Forest", anchorOffset: { dx: 2400, dy: 10500 }, roamRadiusWu: 3400,
      minCoastDistWu: 1200, preferredBiomes: ["DENSE_FOREST"],
      altitudeBandM: { min: 0, max: 8 }, waypointCount: 20,
    },
    behavior: {
      locomotion: "arboreal_stalk", roamSpeedWuPerSec: 52, reachRadiusWu: 175, sensoryRangeWu: 780,
      approachRule: "quiet_slow_unlit",
      approachHint: "It vanishes into the timber when you sprint or carry a bright light, so walk slowly and quietly under the canopy.",
      threatMode: "startle_reposition", spoorKind: "canopy_trunk_gouges", spoorLabel: "High bark gouges and snapped upper boughs", spoorIntervalMs: 36000,
    },
    look: { bodyPlan: "arboreal_frilled_stalker", scale: 1.1, shaderPreset: "bark_lichen_camouflage", vfxPreset: "falling_canopy_leaves" },
    voice: { move: "rustle", close: "click_growl", audibleRangeWu: 2400 },
  }),
  dragon("Shaleback", "scree", {
    epithet: "Scree-Breaker Drake", questId: "weight-of-the-scree",
    territory: {
      areaLabel: "Driftline Valley Pass & Upland Scree", anchorOffset: { dx: 3100, dy: 5400 }, roamRadiusWu: 2600,
      minCoastDistWu: 420, preferredBiomes: ["COASTAL_MEADOW", "ROCKY_FOOTHILLS"],
      altitudeBandM: { min: 0, max: 0 }, waypointCount: 18,
    },
    behavior: {
      locomotion: "wingless_ground", roamSpeedWuPerSec: 44, reachRadiusWu: 190, sensoryRangeWu: 740,
      approachRule: "slow_on_rock",
      approachHint: "It feels your steps through the ground and stomps a warning when you run: approach at a slow, steady walk.",
      threatMode: "territorial_warn_injury", spoorKind: "crushed_scree_furrows", spoorLabel: "Crushed-stone furrows and tremor dust", spoorIntervalMs: 34000,
    },
    look: { bodyPlan: "wingless_armored_siege_drake", scale: 1.3, shaderPreset: "granite_iron_osteoderm", vfxPreset: "seismic_scree_dust" },
    voice: { move: "stomp", close: "rumble", audibleRangeWu: 3200 },
  }),
  dragon("Windvane", "headland", {
    epithet: "Headland Glider", questId: "line-of-the-westerlies",
    territory: {
      areaLabel: "Northwest Coastal Headlands", anchorOffset: { dx: -7000, dy: -2900 }, roamRadiusWu: 3800,
      minCoastDistWu: 180, maxCoastDistWu: 3200, preferredBiomes: ["COASTAL_MEADOW", "SAND_BEACH", "DENSE_FOREST"],
      altitudeBandM: { min: 6, max: 32 }, waypointCount: 22,
    },
    behavior: {
      locomotion: "continuous_flight", roamSpeedWuPerSec: 84, reachRadiusWu: 220, sensoryRangeWu: 1100,
      approachRule: "headland_signal",
      approachHint: "It rides the wind along the shore: cross its path on the headland and signal it down with a Spyglass or Lantern.",
      threatMode: "none", spoorKind: "headland_wind_feathers", spoorLabel: "Wind-scoured sand arcs and shed wing-barbs", spoorIntervalMs: 38000,
    },
    look: { bodyPlan: "legless_coastal_sky_serpent", scale: 1.4, shaderPreset: "storm_slate_glider", vfxPreset: "wingtip_vortex_mist" },
    voice: { move: "wind_rush", close: "whistle", audibleRangeWu: 4000 },
  }),
  dragon("Cinderwake", "shore", {
    epithet: "Drift-Pyre Wyrm", questId: "ash-on-the-driftline",
    territory: {
      areaLabel: "Southeast Shore & Sun-Baked Headland", anchorOffset: { dx: 7600, dy: 7200 }, roamRadiusWu: 3200,
      minCoastDistWu: 240, maxCoastDistWu: 4800, preferredBiomes: ["COASTAL_MEADOW", "SAND_BEACH", "DENSE_FOREST"],
      altitudeBandM: { min: 0, max: 20 }, waypointCount: 20,
    },
    behavior: {
      locomotion: "quadruped_flight", roamSpeedWuPerSec: 66, reachRadiusWu: 195, sensoryRangeWu: 860,
      approachRule: "upwind_cooled",
      approachHint: "It vents a warning heat before it perches, so approach from upwind with Shorestone or coastal water work.",
      threatMode: "territorial_warn_injury", spoorKind: "smoldering_char_ring", spoorLabel: "Smoldering ash rings and blackened driftwood", spoorIntervalMs: 32000,
    },
    look: { bodyPlan: "charred_ember_wyrm", scale: 1.25, shaderPreset: "charcoal_ember_fissure", vfxPreset: "rising_cinders_smoke" },
    voice: { move: "wingbeat", close: "ember_hiss", audibleRangeWu: 3500 },
  }),
  dragon("Rimevane", "highland", {
    epithet: "Highland Needlewing", questId: "pine-line-crossing",
    territory: {
      areaLabel: "Southwest Pine Highlands", anchorOffset: { dx: -5400, dy: 13500 }, roamRadiusWu: 3800,
      minCoastDistWu: 2400, preferredBiomes: ["PINE_HIGHLAND", "DENSE_FOREST"],
      altitudeBandM: { min: 0, max: 18 }, waypointCount: 22,
    },
    behavior: {
      locomotion: "quadruped_flight", roamSpeedWuPerSec: 64, reachRadiusWu: 190, sensoryRangeWu: 880,
      approachRule: "flank_with_warmth",
      approachHint: "Rushed head-on, it breaks off to a distant ridge: flank its pine-line crossing patiently with a warm lantern.",
      threatMode: "startle_reposition", spoorKind: "rime_dusted_needles", spoorLabel: "Frost-dusted pine needles along a straight transect", spoorIntervalMs: 35000,
    },
    look: { bodyPlan: "antlered_highland_dragon", scale: 1.28, shaderPreset: "pewter_frost_rim", vfxPreset: "rime_crystal_drift" },
    voice: { move: "wingbeat", close: "chime_snort", audibleRangeWu: 3400 },
  }),
  dragon("Ironjaw", "timberline", {
    epithet: "Timberline Scavenger", questId: "broken-horns-boundary",
    territory: {
      areaLabel: "Far Southeast Timberline", anchorOffset: { dx: 7200, dy: 11800 }, roamRadiusWu: 3200,
      minCoastDistWu: 1600, preferredBiomes: ["DENSE_FOREST", "COASTAL_MEADOW"],
      altitudeBandM: { min: 0, max: 10 }, waypointCount: 20,
    },
    behavior: {
      locomotion: "quadruped_flight", roamSpeedWuPerSec: 58, reachRadiusWu: 190, sensoryRangeWu: 840,
      approachRule: "hold_ground_resolve",
      approachHint: "It stalks intruders in tightening circles and chases those who flee: hold your ground to earn its respect.",
      threatMode: "intimidation_circle", spoorKind: "timberline_claw_scrapes", spoorLabel: "Deep territorial claw-scrapes and scattered bone", spoorIntervalMs: 34000,
    },
    look: { bodyPlan: "scarred_alpha_quadruped", scale: 1.32, shaderPreset: "tarnished_bronze_scarred", vfxPreset: "kicked_loam_debris" },
    voice: { move: "heavy_stride", close: "threat_roar", audibleRangeWu: 3600 },
  }),
  dragon("Gloomveil", "interior", {
    epithet: "Pale Interior Elder", questId: "the-pale-witness",
    territory: {
      areaLabel: "Deep Western Interior", anchorOffset: { dx: -12800, dy: 2800 }, roamRadiusWu: 4200,
      minCoastDistWu: 4500, preferredBiomes: ["COASTAL_MEADOW", "DENSE_FOREST"],
      altitudeBandM: { min: 0, max: 22 }, waypointCount: 24,
    },
    behavior: {
      locomotion: "quadruped_flight", roamSpeedWuPerSec: 50, reachRadiusWu: 210, sensoryRangeWu: 980,
      approachRule: "open_frontal_approach",
      approachHint: "It dissolves into the interior when approached from behind, so come openly, face to face.",
      threatMode: "startle_reposition", spoorKind: "weathered_boundary_stone", spoorLabel: "Weathered boundary-stone rubs and pale scale dust", spoorIntervalMs: 40000,
    },
    look: { bodyPlan: "gaunt_bone_elder_dragon", scale: 1.48, shaderPreset: "bone_slate_elder", vfxPreset: "pale_interior_mist" },
    voice: { move: "sail_beat", close: "resonant_hum", audibleRangeWu: 4200 },
  }),
]);

/**
 * Needs the full id: "windvane-headland" finds a dragon, while the slug "windvane" gives
 * undefined, as does any unknown id. Callers have to handle that.
 */
export function dragonById(id: string): WorldNpcDefinition | undefined {
  // A linear scan is enough for ten entries. Inside the callback, dragon is the entry and hides
  // the builder of that name.
  return STARTER_ISLAND_DRAGONS.find((dragon) => dragon.id === id);
}
