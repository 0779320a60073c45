import type { GameState } from "@brindova/protocol/gameState";
import { useEffect } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { onboardingStage } from "./onboarding";

/** Whoever has no House yet reads on arrival what comes first. */
export function useWelcome(game: GameState): void {
  const { store } = useShellServices();
  const isNew = [1, 2].includes(onboardingStage(game));
  // biome-ignore lint/correctness/useExhaustiveDependencies: only on arrival
  useEffect(() => {
    if (isNew) store.setOpen({ tip: true });
  }, []);
}
