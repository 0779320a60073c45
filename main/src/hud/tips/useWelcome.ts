import type { GameState } from "@brindova/protocol/gameState";
import { useEffect } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { onboardingStage, STAGE } from "./onboarding";

/** Whoever has not finished the first steps reads on arrival what comes next. */
export function useWelcome(game: GameState): void {
  const { store } = useShellServices();
  const stage = onboardingStage(game);
  const isNew = stage >= STAGE.ashore && stage < STAGE.compass;
  // biome-ignore lint/correctness/useExhaustiveDependencies: only on arrival
  useEffect(() => {
    if (isNew) store.setOpen({ tip: true });
  }, []);
}
