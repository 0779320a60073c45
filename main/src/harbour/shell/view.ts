import type { QuestStepGuidance } from "../../maps/questStep";
import { clearQuestFocus } from "../../quests/journal/focus";
import type { GuideReport } from "../../scene/sceneModel";
import { interact } from "./commands";
import type { PanelRequest } from "./results";
import type { Shell } from "./shell";
import type { Opened, ShellState } from "./store";

/** Back to the player, at the first zoom. */
export function resetView({ model, store }: Shell): void {
  model.resetView = true;
  model.overview = false;
  model.cameraMode = "follow";
  model.freeView = undefined;
  store.setOpen({ portalTool: false });
}

/** Turns the view to where a way leads. */
export function showWay(shell: Shell, { way }: Pick<GuideReport, "way">): void {
  resetView(shell);
  shell.model.lookTowards = way;
}

/** Leads the player to a place or a person, instead of to the next step of a story. */
export function guideTo({ store }: Pick<Shell, "store">, selected: string | null): void {
  if (selected) clearQuestFocus();
  store.set({ selected, guidedTo: selected });
}

/** Opens one of the panels of the gameplay screens, again if it is open already. */
export function openPanel({ store }: Pick<Shell, "store">, request: PanelRequest): void {
  const tick = (store.get().hubTabRequest?.tick ?? 0) + 1;
  store.set({ hubTabRequest: { ...request, tick } });
}

/** The player has opened something since they sent the command on its way: its answer must not put a panel over it. */
export function hasMovedOn(state: ShellState): boolean {
  if (!state.askedBeside) return false;
  const before = openedIn(state.askedBeside);
  return openedIn(state).some((thing, index) => thing && thing !== before[index]);
}

function openedIn({ hubTabRequest, mailbox, styledHouse, preview, open }: Opened): readonly unknown[] {
  const { profile, journal, worldMap, mazeMap, floorBoard } = open;
  const screens = [profile, journal, worldMap, mazeMap, floorBoard];
  return [hubTabRequest, mailbox, styledHouse, preview?.templateId, ...screens];
}

/** The player has chosen another building since then. */
export function hasNewPlan({ askedBeside, preview }: ShellState): boolean {
  return askedBeside !== undefined && preview?.templateId !== askedBeside.preview?.templateId;
}

export function closePanel({ store }: Pick<Shell, "store">): void {
  store.set({ hubTabRequest: null });
}

const BEYOND_MAP =
  "This map ends at the shore. The isles are in the Nearby list, and you can sail there from it.";

export function openWorldMap({ store, model, notices }: Shell, story: QuestStepGuidance | null = null): void {
  store.set({ shownStory: story });
  store.setOpen({ worldMap: true, portalTool: false });
  if (model.snapshot?.game.you.skiff) notices.notify(BEYOND_MAP);
}

/** Opening the Journal ends what the player was doing. */
export function openJournal(shell: Shell): void {
  interact(shell, "INTERACT_STOP", {});
  shell.store.set({ hasSeenJournal: true });
  shell.store.setOpen({ journal: true });
}

export function openMazeMap({ store }: Shell): void {
  store.setOpen({ mazeMap: true, portalTool: false });
}
