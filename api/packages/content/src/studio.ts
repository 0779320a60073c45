import { deepFreeze } from "./table";

/** What can be designed in the Studio, and within which limits. Designs change looks and nothing else. */

export const STUDIO_LIMITS = deepFreeze({
  /** Of a texture, in pixels and bytes. */
  maxWidth: 1024,
  maxHeight: 1024,
  maxDecodedPixels: 1_048_576,
  maxFileBytes: 2_097_152,
  maxTexturesPerDesign: 4,
  maxUndoOperations: 50,
  autosaveDebounceMs: 2000,
  /** Of the catalogue's first group and of its batches for discovery. */
  pilotCohortMaxSkus: 50,
  discoveryBatchSize: 20,
  discoveryNewMakerSlots: 5,
  discoveryMaxPerCreatorPerBatch: 2,
});

export const STUDIO_STYLE_TAGS = deepFreeze([
  "coastal",
  "garden",
  "glass",
  "metal",
  "painted",
  "textile",
  "woodland",
] as const);

/** What the studio service accepts; the other objects can be sketched and kept on the device. */
export const STUDIO_DESIGN_TARGETS = deepFreeze([
  "LANTERN",
  "BENCH",
  "FLOWERBOX",
  "CABIN",
  "PLOT_DRESS",
] as const);

export interface StudioTarget {
  id: string;
  category: "prop_skin" | "cabin_facade" | "plot_dress";
  label: string;
  /** The material slots that a texture can fill. */
  slotNames: readonly string[];
  defaultPrimary: string;
  defaultAccent: string;
  defaultTrim: string;
  cosmeticOnly: true;
}

function target(
  id: string,
  category: StudioTarget["category"],
  label: string,
  slotNames: string[],
  [defaultPrimary, defaultAccent, defaultTrim]: [string, string, string],
): StudioTarget {
  return { id, category, label, slotNames, defaultPrimary, defaultAccent, defaultTrim, cosmeticOnly: true };
}

// biome-ignore format: an object a line
export const STUDIO_PERMITTED_TARGETS: readonly StudioTarget[] = deepFreeze([
  target("LANTERN",    "prop_skin",    "Vavivid Lantern Skin", ["Frame", "Glass"],        ["#355c63", "#f2d388", "#b79458"]),
  target("BENCH",      "prop_skin",    "Vurozore Bench Skin",  ["Planks", "Fittings"],    ["#8c6642", "#d6bc84", "#3f5a57"]),
  target("FLOWERBOX",  "prop_skin",    "Flowerbox Skin",       ["Planter", "Blossoms"],   ["#7d5a3b", "#e28f7f", "#5c8c5a"]),
  target("PENNANT",    "prop_skin",    "Sailing Pennant Skin", ["Banner", "Mast"],        ["#2f6f78", "#f4d994", "#9e7d47"]),
  target("POND",       "prop_skin",    "Quiet Pond Skin",      ["Rim Stone", "Shallows"], ["#6d7b74", "#69c4be", "#b9c49d"]),
  target("TELESCOPE",  "prop_skin",    "Telescope Skin",       ["Tube", "Tripod"],        ["#c6a463", "#8ee0d8", "#4c3e2c"]),
  target("CABIN",      "cabin_facade", "House Facade",         ["Timber Walls", "Roof Shingles", "Trim", "Window Glow"], ["#8d6a49", "#3c5e63", "#d9c08a"]),
  target("PLOT_DRESS", "plot_dress",   "Homestead Plot Dress", ["Border Stone", "Ground Trim", "Pathway Accent"],        ["#6f8f5c", "#cbb68a", "#557d76"]),
]);

export function studioTarget(id: string | null | undefined): StudioTarget | undefined {
  return STUDIO_PERMITTED_TARGETS.find((candidate) => candidate.id === id);
}
