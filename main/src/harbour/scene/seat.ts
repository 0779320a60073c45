import { type InteractionSpot, TABLE_SEAT } from "../../scene/interactionSpots";
import type { SceneState } from "./state";

/** Sits down, or whatever else one does there. */
export function takeSpot(state: SceneState, spot: InteractionSpot): void {
  state.objectPose = spot;
  state.toldPose = spot;
  state.model.hint?.(spot.status);
}

/** Whoever has got up or gone out reads no longer that they sit there. */
export function forgetLeftSpot(state: SceneState): void {
  const { toldPose, objectPose, model } = state;
  if (!toldPose || toldPose === objectPose) return;
  state.toldPose = null;
  model.forgetHint?.(toldPose.status);
}

/** Sits down, or gets up again. */
export function toggleTableSeat(state: SceneState): void {
  if (state.objectPose?.id !== TABLE_SEAT.id) {
    takeSpot(state, TABLE_SEAT);
    return;
  }
  state.objectPose = null;
  state.model.hint?.("You stand up from the dining table.");
}
