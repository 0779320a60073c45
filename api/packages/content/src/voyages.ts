import { deepFreeze } from "./table";

/** What a companion signal can say, in the order in which it is offered. */

export const VOYAGE_ACTIVITIES = deepFreeze({
  explore: "Explore",
  gather: "Gather",
  build: "Build Together",
  quiet: "Quiet Voyage",
} as const);

export const VOYAGE_PACES = deepFreeze({
  standard: "Steady",
  learning: "Learning",
  relaxed: "Relaxed",
} as const);

/** Lengths of play. */
export const VOYAGE_MINUTES = deepFreeze([15, 30, 60] as const);

/** Contributions that a signal may look for. */
export const VOYAGE_WANTS = deepFreeze(["Anchor", "Gust", "Reveal"] as const);
