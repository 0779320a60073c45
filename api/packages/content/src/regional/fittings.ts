/*
 * Describes the fittings that go onto player structures and answers what a given one does.
 * `REGIONAL_FITTINGS` holds the name, place, level and wording of each, while the rules that act
 * live apart from it: `isWindbreakFitting` for critters, `coverEffect` for watering and growth,
 * and `FITTING_MATERIAL_SOURCES` for what an optic searches for. The effect text is prose that
 * none of these rules read, so a change in behaviour has to be made in both places.
 */
import type { BuildingTemplateId } from "../game/templates";
import { deepFreeze, table } from "../table";
import type { REGIONAL_FITTING_IDS } from "./ids";

/**
 * Derived from the id list, so a new fitting starts in `ids.ts` and the compiler then asks for its
 * row in `REGIONAL_FITTINGS`. The smaller tables for covers and surveys take only some of the ids
 * and will not ask.
 */
export type RegionalFittingId = (typeof REGIONAL_FITTING_IDS)[number];

/** Something that a player fits to a structure of their own, and can lift off again. */
export interface RegionalFitting {
  name: string;
  /** The kind of structure that takes it. */
  target: BuildingTemplateId;
  /**
   * The place on the target that the fitting takes. The rows for one target share one socket name,
   * such as "Cover" on every `FARM_PLOT` row, except for `LANTERN`, which has both "Hood" and
   * "Diffuser".
   */
  socket: string;
  /**
   * Runs from 10 to 45 in the rows. It does not follow the row order: `CLIFF_CANOPY` at 18 stands
   * before `GRANITE_WINDBREAK` at 16, so do not search the table as if it were sorted by level.
   */
  minLevel: number;
  /**
   * Shown to the player, and reused as the summary and flavor of the matching bag item.
   * Percentages in it are typed by hand and must agree with `COVERS`: "12% less time" goes with a
   * `growth` of 0.88.
   */
  effect: string;
}

/**
 * A full `Record`, so every fitting id needs a row. The compiler does not check the order of the
 * rows; the test that compares the keys with `REGIONAL_FITTING_IDS` does.
 */
const fittings = (rows: Record<RegionalFittingId, RegionalFitting>) => table(rows);

/** In the order of `REGIONAL_FITTING_IDS`, which is not the order of level. */
// biome-ignore format: a fitting a line
export const REGIONAL_FITTINGS = fittings({
  MARSH_CANOPY:           { name: "Marsh Rain Canopy", target: "FARM_PLOT", socket: "Cover", minLevel: 10, effect: "Waters crops when you plant them." },
  CLIFF_CANOPY:           { name: "Cliff Wind Canopy", target: "FARM_PLOT", socket: "Cover", minLevel: 18, effect: "Crops take 12% less time to grow." },
  GRANITE_WINDBREAK:      { name: "Granite Windbreak", target: "FARM_PLOT", socket: "Cover", minLevel: 16, effect: "Keeps crop critters out of this plot." },
  MARSH_WAYMARK:          { name: "Marsh Waymark", target: "PENNANT", socket: "Marker", minLevel: 12, effect: "Marks this spot on your world map." },
  GRANITE_LOOKOUT:        { name: "Granite Lookout", target: "TELESCOPE", socket: "Footing", minLevel: 20, effect: "Finds a bearing to the nearest available Cliff material from this lookout." },
  THERMAL_COLD_FRAME:     { name: "Thermal Cold Frame", target: "FARM_PLOT", socket: "Cover", minLevel: 28, effect: "Warms the plot: waters crops at planting and shortens growth by 15%." },
  THERMAL_HEARTH_BENCH:   { name: "Thermal Hearth Bench", target: "BENCH", socket: "Hearth", minLevel: 30, effect: "Radiates steady basalt warmth: resting here restores full Stamina and grants Well-Rested vigor." },
  OBSIDIAN_SURVEY_OPTIC:  { name: "Obsidian Survey Optic", target: "TELESCOPE", socket: "Footing", minLevel: 31, effect: "Finds a bearing to the nearest available Cinder Shore material from this lookout." },
  THERMAL_LANTERN_HOOD:   { name: "Thermal Lantern Hood", target: "LANTERN", socket: "Hood", minLevel: 33, effect: "Focuses a warm basalt beacon on your world map and steadies nearby stamina recovery." },
  REEF_DIFFUSER_LANTERN:  { name: "Reef Diffuser Lantern", target: "LANTERN", socket: "Diffuser", minLevel: 36, effect: "Casts fixed wide-angle reef light: marks a coastal map beacon and steadies nearby stamina recovery without granting home Reveal." },
  REEF_SURVEY_OPTIC:      { name: "Reef Survey Optic", target: "TELESCOPE", socket: "Footing", minLevel: 37, effect: "Finds a coastal bearing and distance to the nearest harvestable Luminous Reef material (navigation only, not home Reveal)." },
  CORAL_SHADE_TRELLIS:    { name: "Coral Shade Trellis", target: "FARM_PLOT", socket: "Cover", minLevel: 39, effect: "Porous coral mount with kelp rigging: waters crops at planting, shields from critters and trims growth by 12%." },
  STARLIGHT_SHOALS_OPTIC: { name: "Starlight Calibration Optic", target: "TELESCOPE", socket: "Footing", minLevel: 45, effect: "Fixed Starlight mount: surveys a coastal bearing to nearby harvestable Pale Shoals materials (navigation only, not home Reveal)." },
  STARLIGHT_WAYMARK:      { name: "Starlight Waymark", target: "PENNANT", socket: "Marker", minLevel: 45, effect: "Precision Starlight-mounted coastal waymark: pins a clear navigation bearing on your world map without altering home Reveal powers." },
});

/** Shelters a farm plot from the animals that eat crops. */
export function isWindbreakFitting(fittingId: string | undefined): boolean {
  // These two ids are the whole rule, and `undefined` gives false. It is separate from
  // `coverEffect`: `GRANITE_WINDBREAK` has no row in `COVERS` and changes neither water nor
  // growth, while `CORAL_SHADE_TRELLIS` does all three.
  return fittingId === "GRANITE_WINDBREAK" || fittingId === "CORAL_SHADE_TRELLIS";
}

/** What a cover does for the crop under it. */
export interface CoverEffect {
  /** Waters it when it is planted. */
  waters: boolean;
  /** The share of the growing time that is left. */
  growth: number;
}

/**
 * Checks that each key is a real fitting id while letting the table hold only some of them. The
 * check has to happen here, because the declared type of `COVERS` accepts any string as a key.
 */
const covers = <Ids extends RegionalFittingId>(rows: Record<Ids, CoverEffect>) => table(rows);

/**
 * Widened to string keys so that `coverEffect` can look up any id it is given, with `undefined` as
 * a possible result. `growth` is a factor on time, not a saving: a crop that takes 100 minutes
 * takes 85 under `THERMAL_COLD_FRAME`.
 */
const COVERS: Readonly<Partial<Record<string, CoverEffect>>> = covers({
  MARSH_CANOPY: { waters: true, growth: 1 },
  CLIFF_CANOPY: { waters: false, growth: 0.88 },
  THERMAL_COLD_FRAME: { waters: true, growth: 0.85 },
  CORAL_SHADE_TRELLIS: { waters: true, growth: 0.88 },
});

/**
 * One object is handed out for every plot without an effective cover, so it is frozen: a caller
 * that wrote to it would change the result for all the others. A `growth` of 1 leaves the growing
 * time as it was.
 */
const NO_COVER: CoverEffect = deepFreeze({ waters: false, growth: 1 });

export function coverEffect(fittingId: string | undefined): CoverEffect {
  // No fitting at all and a fitting without a cover row, such as `GRANITE_WINDBREAK`, both end at
  // `NO_COVER`. Callers can therefore read `waters` and `growth` without testing for a missing
  // result.
  return COVERS[fittingId ?? ""] ?? NO_COVER;
}

/** What a survey optic finds: harvest sources, the first of them offered first. */
export interface SurveyedMaterials {
  /**
   * Ids of harvest sources in the resource catalogue, not item ids from `ids.ts`. The type is a
   * plain string, so a misspelt one is caught by the test that looks each of them up, not by the
   * compiler.
   */
  sources: readonly string[];
  regionLabel: string;
  /** The text's key, and its English. */
  materialLabelKey: string;
  materialLabelFallback: string;
}

const surveys = <Ids extends RegionalFittingId>(rows: Record<Ids, SurveyedMaterials>) => table(rows);

/**
 * The four fittings with a row are the four whose target is `TELESCOPE`. A new optic needs a row
 * here as well as its effect text. `FITTING_SOURCE_IDS` flattens these lists, 11 sources at
 * present, without removing repeats, so a source named under two optics would appear there twice.
 */
export const FITTING_MATERIAL_SOURCES = surveys({
  GRANITE_LOOKOUT: {
    sources: ["granite-slab", "cliff-cedar", "gale-plume"],
    regionLabel: "the Wind-cut Cliffs",
    materialLabelKey: "fitting.cliffMaterial",
    materialLabelFallback: "Cliff material",
  },
  OBSIDIAN_SURVEY_OPTIC: {
    sources: ["basalt-core", "obsidian-glass", "ember-timber"],
    regionLabel: "Cinder Shore",
    materialLabelKey: "fitting.cinderMaterial",
    materialLabelFallback: "Cinder material",
  },
  REEF_SURVEY_OPTIC: {
    sources: ["prism-glass", "sun-coral", "silk-kelp"],
    regionLabel: "Luminous Reef",
    materialLabelKey: "fitting.reefMaterial",
    materialLabelFallback: "Reef material",
  },
  STARLIGHT_SHOALS_OPTIC: {
    sources: ["starlight-quartz", "aether-glass"],
    regionLabel: "Pale Shoals",
    materialLabelKey: "fitting.shoalsMaterial",
    materialLabelFallback: "Shoals material",
  },
});

/**
 * The same array as in the `GRANITE_LOOKOUT` row, not a second list, so an edit to that row
 * reaches both.
 */
export const CLIFF_FITTING_SOURCES = FITTING_MATERIAL_SOURCES.GRANITE_LOOKOUT.sources;

/** Every source that a survey can ask for. */
export const FITTING_SOURCE_IDS: readonly string[] = deepFreeze(
  Object.values(FITTING_MATERIAL_SOURCES).flatMap(({ sources }) => sources),
);
