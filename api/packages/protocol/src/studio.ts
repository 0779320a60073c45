/** What the studio's screens and its service agree on. */

export const STUDIO_STYLE_TAGS = [
  "coastal",
  "garden",
  "glass",
  "metal",
  "painted",
  "textile",
  "woodland",
] as const;

export type StudioStyleTag = (typeof STUDIO_STYLE_TAGS)[number];

/** The design targets that the service takes. */
export const STUDIO_DESIGN_TARGETS = ["LANTERN", "BENCH", "FLOWERBOX", "CABIN", "PLOT_DRESS"] as const;

export type StudioDesignTarget = (typeof STUDIO_DESIGN_TARGETS)[number];

/** Of the terms that a submission accepts. */
export const STUDIO_TERMS_VERSION = 1;
