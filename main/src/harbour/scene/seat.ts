import type { InteractionSpot } from "../interactionSpots";
import type { SceneState } from "./state";

/** The dining table of a house. */
export const TABLE_SEAT: Readonly<InteractionSpot> = Object.freeze({
  id: "cabin:table",
  kind: "sit",
  label: "Sit at table",
  status: "Sitting at the dining table · move or click again to stand up",
  anchor: { x: 210, y: 118 },
  facing: "north",
  reachCenter: { x: 210, y: 85 },
  reachRadius: 120,
});

const BUSY_MS = 600;

export function takeSpot(state: SceneState, spot: InteractionSpot): void {
  state.objectPose = spot;
  state.objectInteractUntil = performance.now() + BUSY_MS;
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
