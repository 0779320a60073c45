import { deepFreeze } from "../table";

/** An object that a creator can give an appearance. Appearances change nothing in play. */
export interface StudioTarget {
  id: string;
  category: "prop_skin" | "cabin_facade" | "plot_dress";
  label: string;
  /** The material slots, each of which takes one texture. */
  slotNames: readonly string[];
  defaultPrimary: string;
  defaultAccent: string;
  defaultTrim: string;
  cosmeticOnly: true;
}

const targets = <Id extends string>(rows: readonly (StudioTarget & { id: Id })[]) => deepFreeze(rows);

/** In the order in which the editor offers them; a new design is for the first. */
// biome-ignore format: a target a line
export const STUDIO_PERMITTED_TARGETS = targets([
  { id: "LANTERN",    category: "prop_skin",    label: "Vavivid Lantern Skin",   slotNames: ["Frame", "Glass"],                                          defaultPrimary: "#355c63", defaultAccent: "#f2d388", defaultTrim: "#b79458", cosmeticOnly: true },
  { id: "BENCH",      category: "prop_skin",    label: "Vurozore Bench Skin",    slotNames: ["Planks", "Fittings"],                                      defaultPrimary: "#8c6642", defaultAccent: "#d6bc84", defaultTrim: "#3f5a57", cosmeticOnly: true },
  { id: "FLOWERBOX",  category: "prop_skin",    label: "Flowerbox Skin",         slotNames: ["Planter", "Blossoms"],                                     defaultPrimary: "#7d5a3b", defaultAccent: "#e28f7f", defaultTrim: "#5c8c5a", cosmeticOnly: true },
  { id: "PENNANT",    category: "prop_skin",    label: "Sailing Pennant Skin",   slotNames: ["Banner", "Mast"],                                          defaultPrimary: "#2f6f78", defaultAccent: "#f4d994", defaultTrim: "#9e7d47", cosmeticOnly: true },
  { id: "POND",       category: "prop_skin",    label: "Quiet Pond Skin",        slotNames: ["Rim Stone", "Shallows"],                                   defaultPrimary: "#6d7b74", defaultAccent: "#69c4be", defaultTrim: "#b9c49d", cosmeticOnly: true },
  { id: "TELESCOPE",  category: "prop_skin",    label: "Telescope Skin",         slotNames: ["Tube", "Tripod"],                                          defaultPrimary: "#c6a463", defaultAccent: "#8ee0d8", defaultTrim: "#4c3e2c", cosmeticOnly: true },
  { id: "CABIN",      category: "cabin_facade", label: "House Facade",           slotNames: ["Timber Walls", "Roof Shingles", "Trim", "Window Glow"],    defaultPrimary: "#8d6a49", defaultAccent: "#3c5e63", defaultTrim: "#d9c08a", cosmeticOnly: true },
  { id: "PLOT_DRESS", category: "plot_dress",   label: "Homestead Plot Dress",   slotNames: ["Border Stone", "Ground Trim", "Pathway Accent"],           defaultPrimary: "#6f8f5c", defaultAccent: "#cbb68a", defaultTrim: "#557d76", cosmeticOnly: true },
]);

export type StudioTargetId = (typeof STUDIO_PERMITTED_TARGETS)[number]["id"];

/** What the studio service accepts; the other objects can be sketched and kept on the device. */
export const STUDIO_DESIGN_TARGETS = deepFreeze([
  "LANTERN",
  "BENCH",
  "FLOWERBOX",
  "CABIN",
  "PLOT_DRESS",
] as const);

export type StudioDesignTarget = (typeof STUDIO_DESIGN_TARGETS)[number];

export function studioTarget(id: string | null | undefined): StudioTarget | undefined {
  return STUDIO_PERMITTED_TARGETS.find((candidate) => candidate.id === id);
}

/** Whether the studio service takes designs for this object. */
export function isStudioDesignTarget(id: string): id is StudioDesignTarget {
  return (STUDIO_DESIGN_TARGETS as readonly string[]).includes(id);
}
