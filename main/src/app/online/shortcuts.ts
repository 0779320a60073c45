import { canResetView, mapOfPlace } from "../../harbour/shell/availability";
import type { Shell } from "../../harbour/shell/shell";
import { resetView } from "../../harbour/shell/view";
import { isEditableTarget } from "../../page/isEditableTarget";
import { letterOf } from "../../page/letterOf";

/** The keys of the shell itself: 0 looks at the player again, M opens the map. Gives what ends them. */
export function listenForShortcuts(shell: Shell): () => void {
  const { store } = shell;
  const press = (event: KeyboardEvent) => {
    if (isEditableTarget(event.target) || event.ctrlKey || event.metaKey || event.altKey) return;
    const state = store.get();
    if (event.key === "Escape" && state.autopilotPrompt) store.set({ autopilotPrompt: null });
    if (event.key === "0" && canResetView(state)) {
      event.preventDefault();
      resetView(shell);
    }
    if (event.repeat || letterOf(event) !== "m") return;
    const map = mapOfPlace(state);
    if (!map) return;
    event.preventDefault();
    // By key it opens at the player, not at the cave of a story.
    if (map === "worldMap") store.set({ focusCave: null });
    store.setOpen({ [map]: !state.open[map], portalTool: false });
  };
  window.addEventListener("keydown", press);
  return () => window.removeEventListener("keydown", press);
}
