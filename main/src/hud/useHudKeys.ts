import { useEffect } from "react";
import type { GameplayHudProps } from "../harbour/shell/hudProps";
import { isSwatKey } from "../quests/combat/swatKey";
import { swat } from "./fight/swat";
import type { Chalk } from "./fight/useChalk";
import type { GatedSend } from "./GameplayHUD";
import { bagOf, isInside } from "./hudState";
import type { HudPanels } from "./useHudPanels";

/** The keys of the gameplay screens. Those that move the player belong to the scene. */
export function useHudKeys(
  props: GameplayHudProps,
  panels: HudPanels,
  { symbol }: Chalk,
  send: GatedSend,
): void {
  useEffect(() => {
    const { game, externalModalOpen, pending } = props;
    const { you } = game;
    if (!you.openWorld || game.encounter) return;
    const press = (event: KeyboardEvent) => {
      if (isTyping(event.target)) return;
      const key = event.key.toLowerCase();
      const { panel, openBag, close } = panels;
      if (key === "i" && !externalModalOpen && (panel === null || panel === "materials")) {
        event.preventDefault();
        if (panel) close();
        else openBag();
        return;
      }
      if (panel || externalModalOpen || pending) return;
      if (!props.preview && isSwatKey(event) && swat(game, send)) {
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
      if (/^[1-6]$/.test(key)) send("INVENTORY_SELECT_HOTBAR", { index: Number(key) - 1 });
      else if (key === "q" && bag.slots[index]) send("DROP_ITEM", { from: { area: "bag", index }, qty: 1 });
    };
    window.addEventListener("keydown", press);
    return () => window.removeEventListener("keydown", press);
  });
}

function isTyping(target: EventTarget | null): boolean {
  return target instanceof HTMLElement && ["INPUT", "TEXTAREA", "SELECT"].includes(target.tagName);
}
