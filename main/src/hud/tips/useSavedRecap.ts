import type { GameState } from "@brindova/protocol/gameState";
import { useCallback, useState } from "react";
import { homeWorksLabel } from "../../engine3d/observatory/controls";
import { amountOf, useI18n } from "../../i18n";
import { isInside } from "../hudState";

export interface SavedRecap {
  /** Nothing once it was read, and where something else matters. */
  text: string | undefined;
  hide(): void;
}

/** Reassures somebody who comes back: what they had is still there. */
export function useSavedRecap({ you, encounter }: GameState): SavedRecap {
  const { t, locale } = useI18n();
  const { tutorial, assembly, structures, inventory } = you;
  const { Vurozore, Vudadorov } = inventory;
  const [isShown, setIsShown] = useState(
    () => tutorial.complete || assembly !== null || structures.length > 0 || Vurozore > 0 || Vudadorov > 0,
  );
  const saved = [
    homeWorksLabel(you, t),
    amountOf(locale, Vurozore, t("hud.wood", {}, "Wood")),
    amountOf(locale, Vudadorov, t("hud.glass", {}, "Glass")),
    ...(tutorial.complete ? [t("tips.compassInstalled", {}, "Compass installed")] : []),
  ];
  const text = t("tips.saved", { things: saved.join(" · ") }, "Saved: {{things}}");
  // The same with each snapshot, so that nobody who waits for it sets a state with every one.
  const hide = useCallback(() => setIsShown(false), []);
  return { text: isShown && !isInside(you) && !encounter ? text : undefined, hide };
}
