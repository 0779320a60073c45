import type { Snapshot } from "@brindova/protocol/messages";
import { isOutdoors, isShownIn3D } from "./place";
import type { SceneState } from "./state";
import { usedAt } from "./worldTap/usedAt";

/** The mouse shows what can be used: over it, the pointer is a hand and has a name beside it. */

const EVERY_MS = 120;

/** Remembers where a mouse without a pressed button is over the world. */
export function followMouse(state: SceneState, surface: HTMLElement, signal: AbortSignal): void {
  const follow = ({ pointerType, buttons, clientX: x, clientY: y }: PointerEvent) => {
    state.mouse = pointerType === "mouse" && buttons === 0 ? { x, y } : null;
  };
  for (const kind of ["pointermove", "pointerdown", "pointerup"] as const) {
    surface.addEventListener(kind, follow, { signal });
  }
  surface.addEventListener(
    "pointerleave",
    () => {
      state.mouse = null;
    },
    { signal },
  );
  signal.addEventListener("abort", () => {
    surface.style.cursor = "";
  });
}

/** `time` is the frame's. */
export function showUsable(state: SceneState, snapshot: Snapshot, surface: HTMLElement, time: number): void {
  if (time - state.lastMouseLook < EVERY_MS) return;
  state.lastMouseLook = time;
  const name = nameAtMouse(state, snapshot);
  if (name === state.usable) return;
  state.usable = name;
  surface.style.cursor = name === undefined ? "" : "pointer";
  // At sea and in rooms, names hang over the things themselves.
  const { game } = snapshot;
  state.model.onUsable?.(isOutdoors(game) ? name : undefined);
}

function nameAtMouse(state: SceneState, snapshot: Snapshot): string | undefined {
  const { mouse, model, engine } = state;
  const isBusy = model.paused || model.preview;
  if (!mouse || isBusy || !isShownIn3D(snapshot.game)) return undefined;
  const pick = engine.pick(mouse.x, mouse.y);
  const isCovered = model.suspended && !model.leavePanel;
  if (!pick || (isCovered && !pick.critterId)) return undefined;
  return usedAt(state, snapshot, pick);
}
