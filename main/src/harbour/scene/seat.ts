import { type InteractionSpot, TABLE_SEAT } from "../../scene/interactionSpots";
import type { SceneState } from "./state";

/** Sits down, or whatever else one does there. */
export function takeSpot(state: SceneState, spot: InteractionSpot): void {
  state.objectPose = spot;
  state.model.hint?.(spot.status);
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
