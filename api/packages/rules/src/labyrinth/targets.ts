import type { UsableId } from "@brindova/content/usables";

/** What one can use in a labyrinth, by the ids that page and server share. */
export const MAZE_TARGETS = {
  vault: "maze-vault",
  exit: "maze-exit",
  decoy: "maze-decoy",
  seam: "maze-seam",
  seal: (sealId: string): UsableId => `maze-seal:${sealId}`,
  sluice: (id: string): UsableId => `maze-sluice:${id}`,
  critter: (id: string): UsableId => `maze-critter:${id}`,
} as const;
