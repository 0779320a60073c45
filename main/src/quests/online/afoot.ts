import type { GameState } from "@brindova/protocol/gameState";

/** Under the open sky and on one's own feet. */
export function isAfoot({ you, tunnelMaze, encounter }: GameState): boolean {
  return !you.surface && !you.skiff && !tunnelMaze && !encounter;
}
