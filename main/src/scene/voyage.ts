import { MONUMENTS } from "@brindova/content/buildings/monuments";
import type { GameState } from "@brindova/protocol/gameState";

/** Whether the player has finished a voyage, to any of the isles: then they know how it is done. */
export const hasVoyaged = ({ you }: Pick<GameState, "you">): boolean =>
  Object.values(MONUMENTS).some((monument) => you[monument]);
