import type { SceneModel } from "../../scene/sceneModel";
import { isBesidePanel, isSuspended } from "./availability";
import type { ShellStore } from "./store";
import { closePanel } from "./view";

/** Tells the scene what the screens have chosen and covered. Gives what ends it. */
export function syncModel(model: SceneModel, store: ShellStore): () => void {
  // A new choice closes the shelf of an open building, which would hide the new one's.
  model.selectTarget = (selected) => store.set(selected ? { selected, heldBuilding: null } : { selected });
  model.placeAt = (x, y) => {
    const { preview } = store.get();
    if (preview) store.set({ preview: { ...preview, x, y } });
  };
  const follow = () => {
    const state = store.get();
    model.preview = state.preview;
    model.selectedTarget = state.selected;
    model.guidedTo = state.guidedTo;
    model.isLedByStory = state.questGuidance !== null;
    model.autopilotPreview = state.autopilotPrompt && {
      targetX: state.autopilotPrompt.targetX,
      targetY: state.autopilotPrompt.targetY,
    };
    const wasSuspended = model.suspended;
    model.suspended = isSuspended(state);
    model.leavePanel = isBesidePanel(state) ? () => closePanel({ store }) : undefined;
    if (model.suspended && !wasSuspended) stopPlayer(model);
  };
  follow();
  return store.subscribe(follow);
}

/** At once, without waiting for the scene's next step. */
function stopPlayer(model: SceneModel): void {
  model.direction = { x: 0, y: 0 };
  model.sendInput(0, 0);
}
