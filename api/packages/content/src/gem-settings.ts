/*
 * Lists what a player can choose when setting a gem into an item, and builds the name shown for
 * the result. The id lists come first and their types follow from them; the tables of finishes,
 * cuts and motifs must then have a row for each id, or the code does not compile.
 * `gemSettingDisplayName` joins the item catalog with two of these tables.
 */
import { GEM_IDS, type GemId } from "./gems";
import { itemDefinition } from "./items/catalog";
import type { ItemId } from "./items/ids";
import { table } from "./table";

/** What a lapidary can set a gem into. A setting changes its look, never its numbers. */
export const GEM_SETTABLE_ITEM_IDS = Object.freeze([
  "CAMP_LANTERN",
  "WAYFARER_LANTERN",
  "SPYGLASS",
  "PRISM_SPYGLASS",
  "REEF_SURVEY_LANTERN",
  "AETHER_SPYGLASS",
] as const satisfies ItemId[]);

export type GemSettableItemId = (typeof GEM_SETTABLE_ITEM_IDS)[number];

/**
 * A gem added to `GEMS` joins this list by itself, and `GEM_FINISHES` then fails to compile until
 * it has a row for it.
 */
export const GEM_FINISH_IDS = Object.freeze(["SEA_GLASS", ...GEM_IDS] as const);
export const GEM_CUT_IDS = Object.freeze(["cabochon", "bezel", "marquise", "compass"] as const);
export const GEM_MOTIF_IDS = Object.freeze(["tide", "reef", "starlight"] as const);

export type GemFinishId = (typeof GEM_FINISH_IDS)[number];
export type GemCutId = (typeof GEM_CUT_IDS)[number];
export type GemMotifId = (typeof GEM_MOTIF_IDS)[number];

/** Of one player. */
export const MAX_GEM_SETTINGS = 64;
export const GEM_SETTING_MIN_LEVEL = 5;

export interface GemFinish {
  /**
   * Repeats the key of the row. The type accepts any finish id here, so a row copied without
   * changing it would still compile.
   */
  id: GemFinishId;
  label: string;
  /** What it uses up until it is taken out again. */
  gemId: GemId | null;
  /**
   * 0 goes with a `gemId` of null and 1 with a real gem. The type does not tie the two together,
   * so each row has to keep them in step.
   */
  gemQty: 0 | 1;
  /**
   * The four gem rows repeat the colour from `GEMS` by hand, so a change there has to be made here
   * too.
   */
  color: string;
  accent: string;
  badgeText: string;
  summary: string;
}

/**
 * Adds only a type check before `table`: a missing finish or an unknown key is a compile error.
 */
const finishes = (rows: Record<GemFinishId, GemFinish>) => table(rows);

// biome-ignore format: a finish a line
export const GEM_FINISHES = finishes({
  SEA_GLASS: { id: "SEA_GLASS", label: "Sea-Glass Finish", gemId: null, gemQty: 0, color: "#79cfc1", accent: "#d6f5ef", badgeText: "Free Sea-Glass · 0 gems", summary: "Free gemless sea-glass setting. Full finish compatibility and identical stats to any gem setting." },
  EMERALD:   { id: "EMERALD", label: "Emerald Setting", gemId: "EMERALD", gemQty: 1, color: "#48ba8b", accent: "#baf2d9", badgeText: "Emerald · Tier 1", summary: "Sea-green emerald mounted in the finish bezel. Identical stats to base item; 100% recoverable." },
  SAPPHIRE:  { id: "SAPPHIRE", label: "Sapphire Setting", gemId: "SAPPHIRE", gemQty: 1, color: "#649bea", accent: "#c8defa", badgeText: "Sapphire · Tier 2", summary: "Deep-blue sapphire mounted in the finish bezel. Identical stats to base item; 100% recoverable." },
  RUBY:      { id: "RUBY", label: "Ruby Setting", gemId: "RUBY", gemQty: 1, color: "#e96883", accent: "#fbc9d4", badgeText: "Ruby · Tier 3", summary: "Warm crimson ruby mounted in the finish bezel. Identical stats to base item; 100% recoverable." },
  DIAMOND:   { id: "DIAMOND", label: "Diamond Setting", gemId: "DIAMOND", gemQty: 1, color: "#d5f4f4", accent: "#ffffff", badgeText: "Diamond · Tier 4", summary: "Clear starlit diamond mounted in the finish bezel. Identical stats to base item; 100% recoverable." },
});

const cuts = (rows: Record<GemCutId, { id: GemCutId; label: string; silhouette: string }>) => table(rows);

export const GEM_CUTS = cuts({
  cabochon: { id: "cabochon", label: "Smooth Cabochon", silhouette: "Domed oval lens" },
  bezel: { id: "bezel", label: "Step Bezel", silhouette: "Octagonal chamfered frame" },
  marquise: { id: "marquise", label: "Tide Marquise", silhouette: "Pointed boat-hull facet" },
  compass: { id: "compass", label: "Compass Rose", silhouette: "Eight-point star facet" },
});

const motifs = (rows: Record<GemMotifId, { id: GemMotifId; label: string; detail: string }>) => table(rows);

export const GEM_MOTIFS = motifs({
  tide: { id: "tide", label: "Tide-Scroll", detail: "Swept wave engraving" },
  reef: { id: "reef", label: "Reef-Filigree", detail: "Branching coral bezel" },
  starlight: { id: "starlight", label: "Starlight-Compass", detail: "Cardinal degree marks" },
});

/** "Brass Spyglass · Ruby (Compass Rose)" */
export function gemSettingDisplayName(setting: {
  /**
   * Any string is allowed, not just a settable item, which is why the lookup below needs a
   * fallback.
   */
  baseItemId: string;
  finish: GemFinishId;
  /**
   * The motif is not asked for, so two settings that differ only in motif get the same name.
   */
  cut: GemCutId;
}): string {
  const { baseItemId, finish, cut } = setting;
  // An id without a definition in the catalog is shown as it is instead of failing.
  const name = itemDefinition(baseItemId)?.name ?? baseItemId;
  // "Ruby Setting" becomes "Ruby". The sea-glass label ends in "Finish", which the pattern would
  // leave in place, so it gets its own text. A new gem label should end in " Setting" to be
  // shortened as well.
  const gem = finish === "SEA_GLASS" ? "Sea-Glass" : GEM_FINISHES[finish].label.replace(/ Setting$/, "");
  return `${name} · ${gem} (${GEM_CUTS[cut].label})`;
}
