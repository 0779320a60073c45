import type { GameState } from "@brindova/protocol/gameState";
import { useEffect } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { useI18n } from "../../i18n";
import { onboardingStage } from "./onboarding";

/** Tells whoever has nothing in the world yet how one walks in it, once for each visit. */
export function useWelcome(game: GameState): void {
  const { t } = useI18n();
  const { notices } = useShellServices();
  const isNew = onboardingStage(game) === 1 && !game.you.surface;
  // biome-ignore lint/correctness/useExhaustiveDependencies: only on arrival
  useEffect(() => {
    if (!isNew) return;
    notices.notify(
      t(
        "hud.welcome",
        {},
        "Walk with W A S D or double-tap land; on a touch screen, hold. Tip says what comes first.",
      ),
    );
  }, []);
}
