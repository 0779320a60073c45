/** What one can use in a labyrinth, by the ids that page and server share. */
export const MAZE_TARGETS = {
  vault: "maze-vault",
  exit: "maze-exit",
  decoy: "maze-decoy",
  seam: "maze-seam",
  seal: (sealId: string) => `maze-seal:${sealId}`,
  sluice: (id: string) => `maze-sluice:${id}`,
  critter: (id: string) => `maze-critter:${id}`,
} as const;
