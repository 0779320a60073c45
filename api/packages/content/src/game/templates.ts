/*
 * Lists what can be placed in the world, with size, price and work time, and sorts out which of it
 * may decorate a home. The table is the source for the id type, the id list and the check on
 * unknown values, so a new row reaches all three by itself. The path and decoration lists are kept
 * by hand: a new template counts as a decoration once its id is added to one of them.
 */
import { table } from "../table";

export interface BuildingTemplate {
  readonly version: 1;
  /** In tiles at rotation 0; a quarter turn swaps the two. */
  readonly footprint: { readonly width: number; readonly height: number };
  /**
   * Stone is not part of this: a full price needs stoneCost as well.
   */
  readonly cost: { readonly Vurozore: number; readonly Vudadorov: number };
  readonly stoneCost: number;
  /** Of active work. At 1 ms a structure stands as soon as it is placed. */
  readonly buildTimeMs: number;
}

/**
 * The arguments go by position and are all plain numbers, so the compiler does not notice two that
 * are swapped. The third becomes cost.Vurozore, the fourth cost.Vudadorov and the fifth stoneCost:
 * MARKET_STORE with 2, 2, 16, 0, 10, 6000 covers 2 × 2 tiles and costs 16 Vurozore, no Vudadorov
 * and 10 stone for six seconds of work. The table's rows give all six values, so the defaults do
 * not affect them.
 */
export function makeBuildingTemplate(
  width: number,
  height: number,
  tidewood: number,
  lensglass = 0,
  stone = 0,
  buildTimeMs = 3000,
): BuildingTemplate {
  return {
    version: 1,
    footprint: { width, height },
    cost: { Vurozore: tidewood, Vudadorov: lensglass },
    stoneCost: stone,
    buildTimeMs,
  };
}

/** Everything that can be placed in the world: tiles, wood, glass, stone and milliseconds of work. */
// biome-ignore format: a template a line
export const BUILDING_TEMPLATES = table({
  GUILD_CHAPTERHOUSE: makeBuildingTemplate(5, 4, 120, 12, 80, 45000),
  CABIN:              makeBuildingTemplate(3, 3, 24,  0,  16, 12000),
  WORKSHOP:           makeBuildingTemplate(4, 4, 22,  0,  14, 10000),
  SAWMILL:            makeBuildingTemplate(4, 4, 26,  0,  18, 12000),
  BLACKSMITH:         makeBuildingTemplate(4, 4, 18,  0,  28, 12000),
  FOUNDRY:            makeBuildingTemplate(4, 4, 20,  3,  34, 14500),
  BOATHOUSE:          makeBuildingTemplate(4, 4, 32,  1,  16, 13500),
  STUDIO_HALL:        makeBuildingTemplate(4, 4, 22,  4,  16, 11000),
  MARKET_STORE:       makeBuildingTemplate(2, 2, 16,  0,  10, 6000),
  MAILBOX:            makeBuildingTemplate(1, 1, 6,   0,  2,  3000),
  LANTERN:            makeBuildingTemplate(1, 1, 2,   0,  2,  2500),
  BENCH:              makeBuildingTemplate(2, 1, 4,   0,  2,  3500),
  FLOWERBOX:          makeBuildingTemplate(1, 1, 3,   1,  2,  3000),
  PENNANT:            makeBuildingTemplate(1, 1, 3,   0,  1,  2000),
  POND:               makeBuildingTemplate(2, 2, 6,   2,  10, 7000),
  TELESCOPE:          makeBuildingTemplate(1, 1, 8,   4,  6,  8000),
  OBSERVATORY_LENS:   makeBuildingTemplate(1, 1, 0,   0,  4,  4500),
  LANTERN_NEST:       makeBuildingTemplate(1, 1, 0,   0,  0,  3000),
  SKYFLOWER:          makeBuildingTemplate(1, 1, 0,   0,  0,  3000),
  WAYGATE_PORTAL:     makeBuildingTemplate(2, 2, 16,  6,  16, 16000),
  GREENHOUSE:         makeBuildingTemplate(3, 3, 0,   0,  0,  3000),
  CHART_HOUSE:        makeBuildingTemplate(3, 3, 0,   0,  0,  3000),
  COMMUNITY_HALL:     makeBuildingTemplate(4, 4, 0,   0,  0,  1),
  LOOKOUT_WALK:       makeBuildingTemplate(4, 2, 0,   0,  0,  1),
  HOME_LOOKOUT:       makeBuildingTemplate(4, 2, 0,   0,  0,  1),
  HEART_WORK:         makeBuildingTemplate(2, 2, 0,   0,  0,  1),
  WAYBOARD:           makeBuildingTemplate(1, 1, 0,   0,  0,  1),
  PAVILION:           makeBuildingTemplate(3, 3, 0,   0,  0,  1),
  GARDEN_BED:         makeBuildingTemplate(2, 1, 0,   0,  0,  3000),
  CULTIVATED_FLOWER:  makeBuildingTemplate(1, 1, 0,   0,  0,  3000),
  FARM_PLOT:          makeBuildingTemplate(2, 2, 4,   0,  2,  3500),
  FARM_SILO:          makeBuildingTemplate(2, 2, 14,  0,  12, 8500),
  FARM_BARN:          makeBuildingTemplate(3, 3, 20,  2,  14, 11000),
  SCARECROW:          makeBuildingTemplate(1, 1, 3,   0,  1,  2500),
  FENCE_WOOD:         makeBuildingTemplate(1, 1, 2,   0,  0,  1500),
  FENCE_STONE:        makeBuildingTemplate(1, 1, 0,   0,  3,  2000),
  STONE_PATH:         makeBuildingTemplate(1, 1, 0,   0,  2,  1),
  TIMBER_PATH:        makeBuildingTemplate(1, 1, 2,   0,  0,  1),
});

/**
 * The farming code compares templateId with plain strings such as "SCARECROW", "POND" and
 * "FARM_SILO". Renaming a key changes this type but raises no compile error there, and the
 * structure would quietly lose its effect on plots or storage.
 */
export type BuildingTemplateId = keyof typeof BUILDING_TEMPLATES;

/**
 * Object.keys is typed as string[], so the cast brings the id type back.
 */
export const BUILDING_TEMPLATE_IDS = Object.keys(BUILDING_TEMPLATES) as BuildingTemplateId[];

export function isBuildingTemplateId(value: unknown): value is BuildingTemplateId {
  // The typeof test comes first because the in operator turns its left side into a property key:
  // an array holding just "CABIN" would otherwise pass as an id.
  return typeof value === "string" && value in BUILDING_TEMPLATES;
}

/**
 * Kept apart from the decorations below so that isPathTemplate can tell paths from the rest;
 * isHomeDecoration joins the two lists again.
 */
export const PATH_TEMPLATES: readonly BuildingTemplateId[] = ["STONE_PATH", "TIMBER_PATH"];

// biome-ignore format: one glance
export const HOME_DECORATION_TEMPLATES: readonly BuildingTemplateId[] = [
  "GARDEN_BED", "CULTIVATED_FLOWER", "LANTERN", "BENCH", "FLOWERBOX", "PENNANT", "POND", "TELESCOPE",
  "OBSERVATORY_LENS", "LANTERN_NEST", "SKYFLOWER", "SCARECROW", "FENCE_WOOD", "FENCE_STONE", "WAYBOARD",
];

export function isPathTemplate(templateId: string): boolean {
  // The cast widens the list's element type, since includes would otherwise refuse a plain string.
  // An unknown id simply gives false.
  return (PATH_TEMPLATES as readonly string[]).includes(templateId);
}

/** Paths count as decorations of a home too. */
export function isHomeDecoration(templateId: string): boolean {
  return (HOME_DECORATION_TEMPLATES as readonly string[]).includes(templateId) || isPathTemplate(templateId);
}
