import type { GameState } from "@brindova/protocol/gameState";
import { useMemo } from "react";
import { useShell } from "../../harbour/shell/store";
import { useGame } from "../../harbour/shell/world";

/** The world with what only the page knows, as tips read it. */
export type TipGame = GameState & {
  /** A boat of the player's own is ready, and they have not been aboard. */
  isBoatNew?: boolean;
};

export function useTipGame(): TipGame {
  const game = useGame();
  const isBoatNew = useShell((state) => state.isBoatNew);
  return useMemo(() => ({ ...game, isBoatNew }), [game, isBoatNew]);
}
