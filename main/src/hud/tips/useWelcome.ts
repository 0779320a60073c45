import type { GameState } from "@brindova/protocol/gameState";
import { useEffect } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { useI18n } from "../../i18n";
import { onboardingStage } from "./onboarding";

/** Tells whoever has no House yet what comes first, and newcomers how one walks, once for each visit. */
export function useWelcome(game: GameState): void {
  const { t } = useI18n();
  const { notices, store } = useShellServices();
  const stage = onboardingStage(game);
  const isNew = stage === 1 && !game.you.surface;
  // biome-ignore lint/correctness/useExhaustiveDependencies: only on arrival
  useEffect(() => {
    if (stage === 1 || stage === 2) store.setOpen({ tip: true });
    if (!isNew) return;
    notices.notify(t("hud.welcome", {}, "Walk with W A S D or double-tap land; on a touch screen, hold."));
  }, []);
}
