import type { LocomotionState, Pose } from "@brindova/rules/locomotion/state";
import { type KeybindingAction, type KeybindingMap, matchesKeybinding } from "./keybindings/keybindings";
import type { LocomotionControls } from "./sceneModel";
import type { Steering } from "./steering";

/** The controls of a character, as keys and buttons reach them. */

/** What they show before the first step. */
export const AT_REST = Object.freeze({
  sprintActive: false,
  autoRunActive: false,
  walkActive: false,
  crouchActive: false,
  grounded: true,
  pose: "idle",
  emote: "none",
  swimMode: "dry",
  zM: 0,
} satisfies Partial<LocomotionControls>);

/** Shows on them what the last step made of the wishes. */
export function showLocomotion(
  controls: LocomotionControls,
  { autoRunActive, walkModeActive }: Steering,
  loco: LocomotionState,
  pose: Pose,
): void {
  controls.sprintActive = loco.gait === "sprint";
  controls.autoRunActive = autoRunActive;
  controls.walkActive = walkModeActive;
  controls.crouchActive = loco.stance === "crouch";
  controls.grounded = loco.grounded;
  controls.pose = pose;
  controls.emote = loco.emote;
  controls.swimMode = loco.swimMode;
  controls.zM = loco.zM;
}

const KEY_ACTIONS: readonly [KeybindingAction, (controls: LocomotionControls) => void][] = [
  ["jump", (controls) => controls.triggerJump()],
  ["autoRun", (controls) => controls.toggleAutoRun()],
  ["autoRunAlt", (controls) => controls.toggleAutoRun()],
  ["walkToggle", (controls) => controls.toggleWalk()],
  ["crouch", (controls) => controls.toggleCrouch()],
  ["emoteDance", (controls) => controls.setEmote("dance")],
  ["emoteYes", (controls) => controls.setEmote("yes")],
  ["emoteFoldArms", (controls) => controls.setEmote("foldarms")],
];

/** What a key does to the controls; the first action on it counts. */
export function locomotionKey(
  event: Pick<KeyboardEvent, "code">,
  keybindings: KeybindingMap,
  isOff: (action: KeybindingAction) => boolean = () => false,
): ((controls: LocomotionControls) => void) | undefined {
  return KEY_ACTIONS.find(([name]) => matchesKeybinding(event, keybindings, name) && !isOff(name))?.[1];
}
