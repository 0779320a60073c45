import { canResetView, mapOfPlace } from "../../harbour/shell/availability";
import type { Shell } from "../../harbour/shell/shell";
import { resetView } from "../../harbour/shell/view";
import { isEditableTarget } from "../../page/isEditableTarget";
import { keyAsked } from "../../scene/keyAsked";

/** The keys of the shell itself: 0 looks at the player again, M opens the map. Gives what ends them. */
export function listenForShortcuts(shell: Shell): () => void {
  const { store } = shell;
  const press = (event: KeyboardEvent) => {
    if (isEditableTarget(event.target)) return;
    const key = keyAsked(event);
    const state = store.get();
    if (key === "escape" && state.autopilotPrompt) store.set({ autopilotPrompt: null });
    if (key === "0" && canResetView(state)) {
      event.preventDefault();
      resetView(shell);
    }
    if (event.repeat || key !== "m") return;
    const map = mapOfPlace(state);
    if (!map) return;
    event.preventDefault();
    // By key it opens at the player, not at the cave of a story.
    if (map === "worldMap") store.set({ shownStory: null });
    store.setOpen({ [map]: !state.open[map], portalTool: false });
  };
  window.addEventListener("keydown", press);
  return () => window.removeEventListener("keydown", press);
}
