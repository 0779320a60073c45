import type { GameState } from "@brindova/protocol/gameState";
import { useState } from "react";
import { homeWorksLabel } from "../../engine3d/observatory/controls";
import { isInside } from "../hudState";

export interface SavedRecap {
  /** Nothing once it was read, and where something else matters. */
  text: string | undefined;
  hide(): void;
}

/** Reassures somebody who comes back: what they had is still there. */
export function useSavedRecap({ you, encounter }: GameState): SavedRecap {
  const { tutorial, assembly, structures, inventory } = you;
  const { Vurozore, Vudadorov } = inventory;
  const [isShown, setIsShown] = useState(
    () => tutorial.complete || assembly !== null || structures.length > 0 || Vurozore > 0 || Vudadorov > 0,
  );
  const compass = tutorial.complete ? " · Compass installed" : "";
  const text = `Saved: ${homeWorksLabel(you)} · ${Vurozore} Wood · ${Vudadorov} Glass${compass}`;
  return {
    text: isShown && !isInside(you) && !encounter ? text : undefined,
    hide: () => setIsShown(false),
  };
}
