import type { LocomotionState, Pose } from "@brindova/rules/locomotion/state";
import {
  type KeybindingAction,
  type KeybindingMap,
  loadKeybindings,
  matchesKeybinding,
} from "./keybindings/keybindings";
import type { LocomotionControls } from "./sceneModel";
import { requestJump, type Steering, stopAutoRun } from "./steering";

/** The controls of a character, as keys and buttons reach them. */

/** What they show before the first step. */
const AT_REST = Object.freeze({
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

/** What buttons and keys do alike. `isFree` tells whether the character can act just now, `canRun` whether they can run. */
export function makeLocomotionControls(
  steering: Steering & { objectPose: unknown },
  isFree: () => boolean,
  canRun = isFree,
): LocomotionControls {
  return {
    ...AT_REST,
    triggerJump() {
      if (!isFree()) return;
      requestJump(steering, performance.now());
      steering.objectPose = null;
    },
    toggleSprint() {
      steering.autoSprintActive = !steering.autoSprintActive;
      if (!steering.autoSprintActive) return;
      steering.walkModeActive = false;
      steering.crouchActive = false;
      steering.activeEmote = "none";
    },
    toggleAutoRun() {
      if (!canRun()) return;
      if (steering.autoRunActive) {
        stopAutoRun(steering);
        return;
      }
      steering.autoRunActive = true;
      steering.autoRunWorldDir = null;
      steering.walkStuckMs = 0;
      steering.walkPath = [];
      steering.activeEmote = "none";
      steering.objectPose = null;
    },
    toggleWalk() {
      steering.walkModeActive = !steering.walkModeActive;
      if (steering.walkModeActive) steering.autoSprintActive = false;
    },
    toggleCrouch() {
      if (!isFree()) return;
      steering.crouchActive = !steering.crouchActive;
      if (steering.crouchActive) steering.activeEmote = "none";
    },
    setEmote(emote) {
      if (!isFree()) return;
      steering.activeEmote = steering.activeEmote === emote ? "none" : emote;
      if (emote === "sit") steering.crouchActive = false;
    },
  };
}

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

/** Reads the player's keys again once they have changed: `version` counts the changes. */
export function refreshKeybindings(
  held: { keybindings: KeybindingMap; keybindingsVersionSeen: number },
  version = 0,
): void {
  if (version === held.keybindingsVersionSeen) return;
  held.keybindingsVersionSeen = version;
  held.keybindings = loadKeybindings();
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
