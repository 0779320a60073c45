/*
 * Turns pointers, touches and keys into changes of the scene and its state. A press on the world
 * may begin a holdWalk, moves update it, and the release is judged in a fixed order: flick,
 * finished walk, then tap, which picks something in the 3D view and hands it to resolveTap. Keys
 * are gathered in heldKeys, from which holdsSprint reads. The gestures from attachGestures must be
 * on the scene before listenToPointers is called, because it takes them from there at once.
 */
import { isWorldLoading } from "../../engine3d/overlays";
import { isEditableTarget } from "../../page/isEditableTarget";
import { attachCameraInput, type CameraGestures } from "../../scene/cameraInput";
import { locomotionKey, refreshKeybindings } from "../../scene/controls";
import {
  isBindingHeld,
  isBrowserShortcut,
  isHudButtonActivation,
  keepFromBrowser,
} from "../../scene/keybindings/keybindings";
import { takeKeysFromButton } from "../../scene/leaveKeysToWorld";
import type { PointerRecord } from "../../scene/runtime";
import {
  explainFlick,
  type HoldWalk,
  hasWalked,
  holdWalkAt,
  moveHold,
  stopAutoRun,
  WALKING_CODES,
} from "../../scene/steering";
import {
  flickDirection,
  isSlowFlick,
  screenToWorldDirection,
  WALKING_TOUCH_MS,
} from "../../scene/touchGestures";
import { zoomKind } from "./framing";
import type { PracticeScene } from "./PracticeScene";
import { say } from "./pack";
import { isOutdoors } from "./state";
import { HOLD, startPointerAutoRun } from "./steering";
import { resolveTap } from "./taps";

export function attachGestures(scene: PracticeScene): CameraGestures {
  const { state, engine } = scene;
  const { control } = state;
  const { cameraState, followCamera } = engine;
  const zoom = (factor: number) => {
    if (!scene.cameras?.main) return;
    // A zoom already chosen is the starting point, so several turns of the wheel add up. The
    // camera's own zoom serves only until there is one.
    const from = control.zoom ?? scene.cameras.main.zoom;
    control.zoom = cameraState.zoomBy(from, factor, zoomKind(state));
    control.manualZoom = true;
  };
  const recentre = () => {
    control.resetView = true;
  };
  return attachCameraInput(scene, () => !scene.disposed && !control.paused, zoom, recentre, {
    surface: scene.container.parentElement ?? scene.container,
    orbit: followCamera,
    canLookInFirstPerson: () =>
      cameraState.perspective === "first-person" && isOutdoors(state) && !control.preview,
    // Only the touch that owns the hold can be walking: at once if the hold is active, otherwise
    // when it has been down for WALKING_TOUCH_MS.
    isWalkingTouch: (id) => {
      const { holdWalk } = scene;
      if (holdWalk?.id !== id) return false;
      return holdWalk.active || performance.now() - holdWalk.downAt >= WALKING_TOUCH_MS;
    },
    onRunJumpTap: () => control.locomotion?.triggerJump(),
    // A finger that turns to looking around gives up its hold, so its release can no longer be
    // taken for a flick.
    onTouchLookStart: (id) => {
      if (scene.holdWalk?.id === id) scene.holdWalk = null;
      scene.lastTap = null;
    },
    // The reticle stands in the middle: in a scene of 800 by 600 the tap is resolved at 400, 300.
    // With nothing under it, nothing happens.
    onAimSelect: () => {
      const pick = engine.pickAtReticle();
      const { width, height } = scene.scale;
      if (pick) resolveTap(scene, { x: width / 2, y: height / 2, isTouch: false }, pick, false);
    },
    onLookInterrupted: () => letGo(scene),
    onPinchStart: () => {
      scene.holdWalk = null;
      scene.lastTap = null;
      state.walkPath = [];
    },
  });
}

/** As if every key and finger had been lifted. */
export function letGo(scene: PracticeScene): void {
  const { state } = scene;
  scene.heldKeys.clear();
  scene.holdWalk = null;
  scene.lastTap = null;
  state.walkPath = [];
  state.control.direction = { x: 0, y: 0 };
  state.control.interact = false;
}

export function listenToPointers(scene: PracticeScene): void {
  const { input, gestures, state } = scene;
  input.on("pointerdown", (pointer: PointerRecord) => pressPointer(scene, pointer));
  input.on("pointermove", (pointer: PointerRecord) => {
    const { holdWalk } = scene;
    if (holdWalk?.id !== pointer.id || !gestures.canWalkPointer(pointer.id)) return;
    scene.holdWalk = moveHold(holdWalk, pointer);
  });
  // Lifted outside, a pointer ends its hold without a flick or a tap.
  input.on("pointerupoutside", ({ id }: PointerRecord) => {
    if (scene.holdWalk?.id === id) scene.holdWalk = null;
  });
  input.on("pointerup", (pointer: PointerRecord) => {
    // The hold is taken off the scene before the pause is looked at, so a release during a pause
    // leaves none behind.
    const held = scene.holdWalk?.id === pointer.id ? scene.holdWalk : null;
    if (held) scene.holdWalk = null;
    if (state.control.paused || (held && flick(scene, held, pointer))) return;
    // Letting go after a walk must not also tap whatever lies under the pointer. A press that
    // began no hold can still be a tap.
    const walked = held && hasWalked(held, pointer.event.timeStamp, HOLD);
    if (!walked && isOnWorld(scene, pointer)) tap(scene, pointer);
  });
}

function pressPointer(scene: PracticeScene, pointer: PointerRecord): void {
  const { gestures, state } = scene;
  const { id, x, y, event } = pointer;
  // The first pointer keeps the hold; a second one pressed meanwhile does not take it over.
  if (state.control.paused || state.control.preview || scene.holdWalk) return;
  if ((event.pointerType === "mouse" && event.button !== 0) || !isOnWorld(scene, pointer)) return;
  if (!gestures.canWalkPointer(id) || !gestures.canHoldWalk(id)) return;
  scene.holdWalk = holdWalkAt({ id, x, y }, event.timeStamp);
}

/**
 * Judged by the element the event was aimed at, so a button lying over the world does not count as
 * the world.
 */
function isOnWorld({ game, engine, container }: PracticeScene, { event }: PointerRecord): boolean {
  const { target } = event;
  return target === game.canvas || target === engine.canvas || target === container;
}

/** A quick stroke of a finger sends the character running that way. Answers whether it was one. */
function flick(scene: PracticeScene, held: HoldWalk, { id, x, y, event }: PointerRecord): boolean {
  const { gestures, state, engine } = scene;
  if (
    state.mazeState ||
    state.control.preview ||
    !gestures.isTouchPointer(id) ||
    !gestures.canWalkPointer(id) ||
    gestures.hadTwoFingers
  )
    return false;
  const start = { x: held.startX, y: held.startY };
  // By the events' own times: a slow frame must not turn a flick into a long press.
  const durationMs = event.timeStamp - held.downAt;
  const direction = flickDirection(start, { x, y }, durationMs);
  if (!direction) {
    // A stroke that was only too slow may earn a hint. The answer is still false, and the release
    // goes on to be judged as walk or tap.
    const word = isSlowFlick(start, { x, y }, durationMs) && explainFlick(state);
    if (word) say(state, word, performance.now(), 3500);
    return false;
  }
  // Up on the screen is not a fixed direction in the world, so the stroke is turned by the
  // camera's yaw.
  const { yaw, active } = engine.followCamera;
  startPointerAutoRun(scene, screenToWorldDirection(direction, yaw, active));
  return true;
}

function tap(scene: PracticeScene, pointer: PointerRecord): void {
  const { gestures, state, engine } = scene;
  const { x, y, downAt, event } = pointer;
  const { clientX, clientY } = event;
  const isTouch = gestures.isTouchPointer(pointer.id);
  gestures.tap(pointer, (isDouble = false) => {
    // While the character runs by itself, a tap only stops it and picks nothing.
    if (state.autoRunActive || state.autoSprintActive) {
      stopAutoRun(state);
      scene.lastTap = null;
      return false;
    }
    if (!engine.hasCurrentProjection()) {
      scene.lastTap = null;
      return false;
    }
    const pick = isTouch
      ? engine.pickByFinger(clientX, clientY, downAt)
      : engine.pick(clientX, clientY, downAt);
    if (!pick) return false;
    return resolveTap(scene, { x, y, isTouch }, pick, isDouble);
  });
}

export function listenToKeys(scene: PracticeScene, signal: AbortSignal): void {
  const { heldKeys } = scene;
  // In the capture phase, so that a panel which keeps a key to itself cannot leave it stuck.
  const capture = { signal, capture: true };
  window.addEventListener("keydown", (event) => pressKey(scene, event), capture);
  // Unlike a press, a release is heeded during a pause and in text fields too, or a key held when
  // the pause began would stay held after it.
  window.addEventListener("keyup", ({ code }) => heldKeys.delete(code), capture);
}

function pressKey(scene: PracticeScene, event: KeyboardEvent): void {
  const { state, heldKeys } = scene;
  const { control } = state;
  if (control.paused || isWorldLoading()) return;
  if (isEditableTarget(event.target) || isHudButtonActivation(event)) return;
  // Must come before the lines below, which all judge the key by scene.keybindings.
  refreshKeybindings(scene, control.keybindingsVersion);
  if (isBrowserShortcut(event, scene.keybindings)) return;
  keepFromBrowser(event, scene.keybindings);
  // Stands before the check for repeats, so a key that is already down stops the run as well.
  if (event.code === "KeyS" || event.code === "ArrowDown") stopAutoRun(state);
  // Also while it is held: whoever does that at a labyrinth's stairs goes into no other one.
  if (event.code === "KeyE") state.stairsOut.pressOn(performance.now(), event.timeStamp);
  // From here on only the first press counts: a key kept down does not set off its action again
  // and again.
  if (event.repeat) return;
  heldKeys.add(event.code);
  if (WALKING_CODES.has(event.code)) takeKeysFromButton();
  // Nobody sneaks in a labyrinth.
  const isOff = (name: string) => name === "crouch" && state.mazeState !== null;
  // A locomotion action bound to the key comes first. KeyE asks for an interaction only if no such
  // action was carried out.
  const action = locomotionKey(event, scene.keybindings, isOff);
  if (action && control.locomotion) {
    action(control.locomotion);
    event.preventDefault();
  } else if (event.code === "KeyE") control.interact = true;
}

export function holdsSprint({ heldKeys, keybindings }: PracticeScene): boolean {
  return isBindingHeld(heldKeys, keybindings, "sprint");
}
