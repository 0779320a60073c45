import type { Snapshot } from "@brindova/protocol/messages";
import { interactionRange } from "../../scene/reach";
import { meetNpc } from "./meeting";
import { isOutdoors, ownEntity } from "./place";
import { forgetIntents, type SceneState } from "./state";
import { startWalkTo } from "./walking";

/** So far into the reach of a tree or a rock one walks, as its own place is taken. */
const REACHED = 0.75;

/** Sets out where the page has asked to go. What one came for is done on arrival. */
export function runErrand(state: SceneState, snapshot: Snapshot): void {
  const { model } = state;
  const { errand } = model;
  const { game } = snapshot;
  const player = ownEntity(snapshot);
  model.errand = undefined;
  if (!errand || !player || !isOutdoors(game)) return;
  state.objectPose = null;
  const { id } = errand;
  const npc = id && game.npcs?.find((one) => one.id === id);
  if (npc) {
    meetNpc(state, game, player, npc);
    return;
  }
  forgetIntents(state);
  if (id) state.pendingActivateId = id;
  startWalkTo(state, errand, snapshot, id ? REACHED * interactionRange({ id }) : 0);
}
