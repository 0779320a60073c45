import { useCallback, useEffect, useState } from "react";
import type { QuestStepGuidance } from "../../maps/questStep";
import type { HubTab, PlacementPreview, PracticeSnapshot } from "../types";
import type { WayOut } from "./Leaving";

/** What lies over the sample's world, and what the player is about to build. */
export interface Screens {
  tip: boolean;
  settings: boolean;
  journal: boolean;
  palette: boolean;
  preview: PlacementPreview | null;
  hub: HubTab | null;
  map: "world" | "maze" | null;
  /** The story whose place the player looks at on the world map. They need not follow it. */
  shownStory?: QuestStepGuidance | null;
  /** Where the player is about to go, and is asked first. */
  leaving: WayOut | null;
}

export type Show = (changes: Partial<Screens>) => void;

const AT_START: Screens = {
  tip: false,
  settings: false,
  journal: false,
  palette: false,
  preview: null,
  hub: null,
  map: null,
  leaving: null,
};

export function isCovered({ settings, hub, map, journal, leaving }: Screens): boolean {
  return settings || hub !== null || map !== null || journal || leaving !== null;
}

export function useScreens() {
  const [screens, setScreens] = useState(AT_START);
  const show: Show = useCallback((changes) => setScreens((old) => ({ ...old, ...changes })), []);
  /** Moves what is about to be built, if anything is. */
  const movePreview = useCallback((x: number, y: number) => {
    setScreens((old) => (old.preview ? { ...old, preview: { ...old.preview, x, y } } : old));
  }, []);
  return { screens, show, movePreview };
}

/** Closes what is of no use where the player is now. */
export function useCloseOnLeaving(
  { cabin, tunnelMaze }: PracticeSnapshot,
  { map }: Screens,
  show: Show,
): void {
  const isInMaze = tunnelMaze !== undefined;
  const isIndoors = cabin || isInMaze;
  useEffect(() => {
    if (isIndoors) show({ palette: false, preview: null });
  }, [isIndoors, show]);
  const readsLostMap = map === "maze" && !isInMaze;
  useEffect(() => {
    if (readsLostMap) show({ map: null });
  }, [readsLostMap, show]);
}
