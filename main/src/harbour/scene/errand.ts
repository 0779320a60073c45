import type { Snapshot } from "@brindova/protocol/messages";
import { isOutdoors } from "./place";
import type { SceneState } from "./state";
import { startWalkTo, walkToUse } from "./walking";

/** Sets out where the page has asked to go. What one came for is done on arrival. */
export function runErrand(state: SceneState, snapshot: Snapshot): void {
  const { errand } = state.model;
  state.model.errand = undefined;
  if (!errand) return;
  const { id } = errand;
  if (errand.isOnChart) startWalkTo(state, errand, snapshot);
  else if (id && isOutdoors(snapshot.game)) walkToUse(state, { ...errand, id }, snapshot);
}
