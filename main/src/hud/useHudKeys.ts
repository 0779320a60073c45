/*
 * Listens for key presses on the window while the player is in the open world and not in an
 * encounter, and turns them into panel changes, store changes or commands to the server. One press
 * does at most one thing: the checks run from the bag through Escape, swatting and the maze to the
 * hotbar, and the first that applies ends the handling.
 */
import { useEffect } from "react";
import { isCovered as isThingCovered } from "../harbour/shell/availability";
import { useShellServices } from "../harbour/shell/shell";
import { useGame, useSend } from "../harbour/shell/world";
import { isEditableTarget } from "../page/isEditableTarget";
import { isSwatKey } from "../quests/combat/swatKey";
import type { Chalk } from "../quests/combat/useChalk";
import { keyAsked, keyAskedInMaze } from "../scene/keyAsked";
import { swat } from "./fight/swat";
import { bagOf, isInside } from "./hudState";
import type { HudPanels } from "./useHudPanels";

/** The keys of the gameplay screens. Those that move the player belong to the scene. */
export function useHudKeys(panels: HudPanels, { symbol }: Chalk): void {
  const { store } = useShellServices();
  const game = useGame();
  const send = useSend();
  // There is no dependency list, so the listener is replaced after every render and sees the
  // current game, panels and symbol.
  useEffect(() => {
    const { you } = game;
    if (!you.openWorld || game.encounter) return;
    const press = (event: KeyboardEvent) => {
      if (isEditableTarget(event.target)) return;
      // Read at the moment of the press, since the store may have changed after the last render.
      const { pending, preview, heldBuilding } = store.get();
      const isCovered = isThingCovered("dock", store.get());
      const key = game.tunnelMaze ? keyAskedInMaze(event) : keyAsked(event);
      const { panel, openBag, close } = panels;
      // This stands before the check for an open panel, or the key that opened the bag could not
      // close it. A held key is ignored, as it would open and close the bag in turn.
      if (key === "i" && !event.repeat && !isCovered && (panel === null || panel === "materials")) {
        event.preventDefault();
        if (panel) close();
        else openBag();
        return;
      }
      if (panel || isCovered || pending) return;
      if ((preview || heldBuilding) && event.key === "Escape") {
        event.preventDefault();
        store.set({ preview: null, heldBuilding: null });
        return;
      }
      if (!preview && isSwatKey(event) && swat(game, send)) {
        event.preventDefault();
        return;
      }
      if (game.tunnelMaze && (key === "c" || key === "q")) {
        event.preventDefault();
        if (key === "c") send("MAZE_PLACE_CHALK", { symbol });
        else send("MAZE_DISTRACT_CRITTERS", {});
        return;
      }
      if (isInside(you)) return;
      const bag = bagOf(you);
      const index = bag.selectedHotbar;
      // The keys count from 1 and the slots from 0: "3" selects index 2.
      if (/^[1-6]$/.test(key)) send("INVENTORY_SELECT_HOTBAR", { index: Number(key) - 1 });
      else if (key === "q" && bag.slots[index]) send("DROP_ITEM", { from: { area: "bag", index }, qty: 1 });
    };
    window.addEventListener("keydown", press);
    return () => window.removeEventListener("keydown", press);
  });
}
