import { useEffect } from "react";
import { isEditableTarget } from "../../page/isEditableTarget";
import { isSwatKey } from "../../quests/combat/swatKey";
import { keyAsked, keyAskedInMaze } from "../../scene/keyAsked";
import type { HubTab, PracticeAction, PracticeSnapshot } from "../types";
import { isAtMarket } from "./market-reach";

interface ShortcutPage {
  snapshot: PracticeSnapshot;
  /** The mark that C leaves in a labyrinth. */
  chalk: string;
  /** The build palette is open. */
  building: boolean;
  /** The settings are open. */
  suspended: boolean;
  /** The labyrinth's map is open: only its own key does something. */
  readingMap: boolean;
  /** The tab of the open hub. */
  hub: HubTab | null;
  act(action: PracticeAction): void;
  openHub(tab: HubTab | null): void;
  toggleMazeMap(): void;
}

/** The page's own keys. Those that move the player belong to the scene. */
export function usePracticeShortcuts(page: ShortcutPage): void {
  useEffect(() => {
    const press = (event: KeyboardEvent) => {
      if (page.suspended || isEditableTarget(event.target)) return;
      const { snapshot, hub, building, chalk, act, openHub } = page;
      const key = snapshot.tunnelMaze ? keyAskedInMaze(event) : keyAsked(event);
      if (key === "i") {
        event.preventDefault();
        if (!event.repeat) openHub(hub ? null : "inventory");
      } else if (key === "m") {
        event.preventDefault();
        if (event.repeat) return;
        if (snapshot.tunnelMaze) page.toggleMazeMap();
        else if (isAtMarket(snapshot)) openHub(hub === "market" ? null : "market");
      } else if (!hub && !snapshot.cabin && !page.readingMap) {
        const fight = fightAction(isSwatKey(event) && !building, key, chalk, snapshot);
        if (fight) event.preventDefault();
        const action = fight ?? shortcutAction(key, snapshot.bag);
        if (action) act(action);
      }
    };
    window.addEventListener("keydown", press);
    return () => window.removeEventListener("keydown", press);
  });
}

/** Against creatures that bite, and to find the way back from them. */
function fightAction(
  swats: boolean,
  key: string,
  chalk: string,
  { tunnelMaze, coastalEncounter }: PracticeSnapshot,
): PracticeAction | undefined {
  if (tunnelMaze) {
    if (swats) return { kind: "mazeSwat", critterId: "nearest" };
    if (key === "c") return { kind: "mazeChalk", symbol: chalk };
    return key === "q" ? { kind: "mazeDistract" } : undefined;
  }
  const creature = coastalEncounter?.visitId ? coastalEncounter.creature : null;
  return swats && creature ? { kind: "coastalSwat" } : undefined;
}

function shortcutAction(key: string, bag: PracticeSnapshot["bag"]): PracticeAction | undefined {
  if (/^[1-6]$/.test(key)) return { kind: "selectHotbar", index: Number(key) - 1 };
  const index = bag.selectedHotbar;
  if (key !== "q" || !bag.slots[index]) return undefined;
  return { kind: "drop", from: { area: "bag", index }, qty: 1 };
}
