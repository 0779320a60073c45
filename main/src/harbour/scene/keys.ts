import { isWorldLoading } from "../../engine3d/overlays";
import { isEditableTarget } from "../../page/isEditableTarget";
import { locomotionKey, refreshKeybindings } from "../../scene/controls";
import {
  isBrowserShortcut,
  isHudButtonActivation,
  keepFromBrowser,
} from "../../scene/keybindings/keybindings";
import { takeKeysFromButton } from "../../scene/leaveKeysToWorld";
import type { RuntimeKey, RuntimeKeyboard } from "../../scene/runtime";
import { stopAutoRun, WALKING_CODES } from "../../scene/steering";
import { TOUCH_GESTURES } from "../../scene/touchGestures";
import { explainHelm, pressEnter, pressUse, selectNext } from "./atHand";
import { openBuildingMenu, ownBuildingBeside } from "./buildings";
import type { SceneState } from "./state";

/** Keys that work in the world: those that walk, those that the player chose, and E, F and Enter. */

/** How long the page has to hear of a key that came up. */
const RELEASE_MS = 60;

/** Whether a key belongs to what has the focus or to the browser, and not to a world that one sees. */
function belongsToPage(event: KeyboardEvent, { keybindings }: SceneState): boolean {
  const isTaken = isEditableTarget(event.target) || isHudButtonActivation(event);
  return isWorldLoading() || isTaken || isBrowserShortcut(event, keybindings);
}

/** In the capture phase, before the camera's keys, until the signal ends it. */
export function listenToKeys(state: SceneState, signal: AbortSignal): void {
  const capture = { signal, capture: true };
  window.addEventListener("keydown", (event) => pressKey(state, event), capture);
  window.addEventListener("keyup", ({ code }) => releaseKey(state, code), capture);
}

/** E and Enter go by the runtime's keyboard, after everybody who keeps them for themselves. */
export function listenToUseKeys(state: SceneState, keyboard: RuntimeKeyboard, use: RuntimeKey): void {
  let hold: UseHold | undefined;
  const openMenu = ({ buildingId }: UseHold) => {
    if (ownBuildingBeside(state)) openBuildingMenu(state, buildingId);
    hold = undefined;
  };
  use.on("down", (_key: RuntimeKey, event: KeyboardEvent) => {
    clearTimeout(hold?.timer);
    hold = undefined;
    if (belongsToPage(event, state)) return;
    const building = ownBuildingBeside(state);
    if (!building) {
      pressUse(state);
      return;
    }
    const started: UseHold = { buildingId: building.id, since: performance.now(), timer: undefined };
    const endHold = () => {
      // Whoever has left the page holds nothing.
      if (hold === started && use.isDown) openMenu(started);
    };
    // In two waits: on a slow page the first one ends before the page hears that the key came up.
    started.timer = setTimeout(() => {
      started.timer = setTimeout(endHold, RELEASE_MS);
    }, TOUCH_GESTURES.longPressMs - RELEASE_MS);
    hold = started;
  });
  use.on("up", (_key: RuntimeKey, { timeStamp }: KeyboardEvent) => {
    if (!hold) return;
    clearTimeout(hold.timer);
    // On a slow page the key comes up before the timer has its turn.
    if (timeStamp - hold.since >= TOUCH_GESTURES.longPressMs) openMenu(hold);
    else pressUse(state);
    hold = undefined;
  });
  keyboard.on("keydown-ENTER", (event: KeyboardEvent) => {
    if (!belongsToPage(event, state)) pressEnter(state);
  });
}

/** Beside a building of one's own the key acts when it is let go: held like a finger, it opens the building's menu. */
interface UseHold {
  buildingId: string;
  /** When the page noticed the key, on the clock of its events: a slow page does so late. */
  since: number;
  timer: ReturnType<typeof setTimeout> | undefined;
}

function releaseKey({ heldKeys, heldThroughPortal }: SceneState, code: string): void {
  heldKeys.delete(code);
  heldThroughPortal.delete(code);
}

export function pressKey(state: SceneState, event: KeyboardEvent): void {
  const { model, heldKeys, aim, keyboard } = state;
  // Here and not with every frame: on a slow page the next key comes before the next frame.
  keyboard.enabled = !model.suspended;
  const { code, repeat } = event;
  if (model.paused || model.suspended) return;
  refreshKeybindings(state, model.keybindingsVersion);
  if (belongsToPage(event, state)) return;
  keepFromBrowser(event, state.keybindings);
  const game = model.snapshot?.game;
  // Also while it is held: whoever does that at a labyrinth's stairs goes into no other one.
  if (code === "KeyE") state.stairsOut.pressOn(performance.now(), event.timeStamp);
  if (aim.key(event, game, state.keybindings)) return;
  if (!repeat) heldKeys.add(code);
  if (code === "KeyS" || code === "ArrowDown") stopAutoRun(state);
  // Nobody sneaks in a labyrinth: there the key is free.
  const isOff = (name: string) => name === "crouch" && Boolean(game?.tunnelMaze);
  const action = repeat ? undefined : locomotionKey(event, state.keybindings, isOff);
  if (action && model.locomotion) {
    event.preventDefault();
    action(model.locomotion);
    return;
  }
  if (code === "KeyF" && !repeat) {
    if (selectNext(state)) event.preventDefault();
    return;
  }
  if (!WALKING_CODES.has(code)) return;
  takeKeysFromButton();
  // Keys repeat: whoever still holds one after a pause walks on.
  heldKeys.add(code);
  if (!repeat && game) explainHelm(state, game);
}
