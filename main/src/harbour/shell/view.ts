import { clearQuestFocus } from "../../quests/journal/focus";
import type { Shell } from "./shell";

/** Back to the player, as near as at first. */
export function resetView({ model, store }: Shell): void {
  model.resetView = true;
  model.overview = false;
  model.cameraMode = "follow";
  model.freeView = undefined;
  store.setOpen({ portalTool: false });
}

/** Leads the player to a place or a person, and no longer to the next step of a story. */
export function guideTo({ store }: Pick<Shell, "store">, selected: string | null): void {
  if (selected) clearQuestFocus();
  store.set({ selected });
}

export function openWorldMap({ store }: Shell, focusCave: string | null = null): void {
  store.set({ focusCave });
  store.setOpen({ worldMap: true, tip: false, portalTool: false });
}

export function openMazeMap({ store }: Shell): void {
  store.setOpen({ mazeMap: true, tip: false, portalTool: false });
}
