/*
 * Settles how the player moves in a frame and passes on what the prediction made of it.
 * readLocomotion turns held keys and switches into gait, stance, jump and emote, and changes the
 * state as it does so. publishStamina writes the predicted stamina into the game state, and
 * publishLocomotion hands pace and pose to the model's locomotion, if it has one.
 */
import type { Point } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import { poseOf } from "@brindova/rules/locomotion/step";
import { showLocomotion } from "../../scene/controls";
import { isBindingHeld } from "../../scene/keybindings/keybindings";
import type { InputMeta } from "../../scene/sceneModel";
import { takeJump } from "../../scene/steering";
import { canSprint } from "./prediction";
import type { SceneState } from "./state";

/** How the player moves in this frame: pace, stance, jumps and gestures. */
export function readLocomotion(
  state: SceneState,
  direction: Readonly<Point>,
  game: GameState,
  now: number,
): InputMeta {
  const wantsSprint = isBindingHeld(state.heldKeys, state.keybindings, "sprint") || state.autoSprintActive;
  const slower = state.walkModeActive ? "walk" : "jog";
  const gait = wantsSprint && canSprint(state) ? "sprint" : slower;
  takeJump(state, canJump(state, game), now);
  // A direction of 0.02, 0.02 has length 0.028 and counts as standing. Real movement clears the
  // emote in the state, so it does not resume when the player stops.
  const isMoving = Math.hypot(direction.x, direction.y) > 0.05;
  if (isMoving) state.activeEmote = "none";
  const sits = !isMoving && state.objectPose?.kind === "sit";
  return {
    gait,
    stance: state.crouchActive && gait !== "sprint" ? "crouch" : "stand",
    jumpSeq: state.jumpSeq,
    // Without it, others would see somebody on a chair stand.
    emote: sits ? "sit" : state.activeEmote,
  };
}

function canJump({ predicted }: SceneState, { you }: GameState): boolean {
  if (you.interaction || you.resting || you.skiff) return false;
  // Off the ground a jump is still allowed while coyoteMs lasts, and in water.
  const { grounded, coyoteMs, swimMode } = predicted.loco;
  return grounded || coyoteMs > 0 || swimMode !== "dry";
}

/** Shows everybody who reads the snapshot what the steps have cost so far. */
export function publishStamina(state: SceneState, { you }: GameState): void {
  const { predictedStamina, predicted } = state;
  // Compared with undefined, since a stamina of 0 is a real value: it must be written too, and it
  // ends the automatic sprint below.
  if (predictedStamina === undefined || !you.openWorld) return;
  if (you.characterStats) you.characterStats.stamina = predictedStamina;
  if (predictedStamina <= 0 || predicted.loco.sprintExhausted) state.autoSprintActive = false;
}

export function publishLocomotion(state: SceneState): void {
  const { locomotion } = state.model;
  if (!locomotion) return;
  const { loco } = state.predicted;
  showLocomotion(locomotion, state, loco, poseOf(loco, state.simClockMs));
}
