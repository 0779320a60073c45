/*
 * Connects the camera's gestures to the scene, with callbacks that read and change the shared
 * `SceneState`. Zooming keeps the camera on the player or, from the home islands, lifts it into a
 * free view over the chart. A gesture that takes over a finger drops the walk or tap begun with
 * it, so that one touch doesn't mean two things. An interrupted look goes further and lets go of
 * all held input.
 */
import type { GameState } from "@brindova/protocol/gameState";
import { clampViewSpan, clampZoom } from "../../engine3d/sceneView";
import { isByTouch } from "../../page/isByTouch";
import { attachCameraInput, type CameraGestures } from "../../scene/cameraInput";
import type { Scene } from "../../scene/runtime";
import { stopAutoRun } from "../../scene/steering";
import { WALKING_TOUCH_MS } from "../../scene/touchGestures";
import { buildingLongPress } from "./buildings";
import { isOutdoors, isShownIn3D, pointOnMap, sceneKind, worldPoint } from "./place";
import type { SceneState } from "./state";
import { releasePointer } from "./targetUse";
import { resolveWorldTap } from "./worldTap";

const FIXED_VIEW = "Here the view stays as it is. Spread two fingers to see nearer, close them to see more.";
const FIXED_BY_MOUSE = "Here the view stays as it is. Turn the wheel to see nearer, or more.";

/** The camera's own gestures, and what they mean for whoever walks meanwhile. */
export function attachGestures(
  state: SceneState,
  scene: Scene,
  surface: HTMLElement,
  isMounted: () => boolean,
): CameraGestures {
  const { model, engine } = state;
  const { cameraState, followCamera } = engine;
  // A function and not a value, because the model may be suspended or paused after the gestures
  // are attached.
  const isFree = () => isMounted() && !model.suspended && !model.paused;
  let hasHeardOfView = false;
  return attachCameraInput(
    scene,
    isFree,
    (factor) => zoomBy(state, factor),
    () => {
      Object.assign(model, { resetView: true, overview: false, cameraMode: "follow", freeView: undefined });
    },
    {
      surface,
      orbit: followCamera,
      canLookInFirstPerson: () => {
        const game = model.snapshot?.game;
        const isWorld = game && sceneKind(game) === "world";
        return Boolean(
          isWorld && cameraState.perspective === "first-person" && !model.preview && !model.viewAccountId,
        );
      },
      isWalkingTouch: (id) => {
        const { holdWalk } = state;
        // The touch must be the one that holds the walk, and must either walk already or have been
        // held for long enough.
        return holdWalk?.id === id && (holdWalk.active || holdWalk.holdMs >= WALKING_TOUCH_MS);
      },
      onRunJumpTap: () => model.locomotion?.triggerJump(),
      onTouchLookStart: (id) => {
        // Another finger's walk goes on; only the one that now looks around gives up its own.
        if (state.holdWalk?.id === id) state.holdWalk = null;
        state.lastTap = null;
      },
      onAimSelect: () => selectAtReticle(state),
      onLookInterrupted: () => interruptLook(state),
      onPinchStart: () => {
        state.holdWalk = null;
        state.lastTap = null;
        // With two fingers down, a path already set out on is dropped too, not just the held walk.
        state.walkPath = [];
      },
      onFixedView: () => {
        const game = model.snapshot?.game;
        // Whoever steers with the mouse held slides it too, and knows after the first time.
        if (!game || !isShownIn3D(game) || hasHeardOfView) return;
        // Set only once the hint is due, so a call before the game is there or outside the 3D view
        // doesn't use it up.
        hasHeardOfView = true;
        model.hint?.(isByTouch() ? FIXED_VIEW : FIXED_BY_MOUSE);
      },
      ...buildingLongPress(state),
    },
  );
}

function zoomBy(state: SceneState, factor: number): void {
  const { model, engine, camera } = state;
  const game = model.snapshot?.game;
  // Must come before the ordinary zoom, which would set the camera to follow again and clear the
  // free view.
  if (game && !game.you.openWorld && isOutdoors(game) && riseOverChart(state, game, factor)) return;
  const kind = game ? sceneKind(game) : "world";
  model.zoom = engine.cameraState.zoomBy(model.zoom ?? camera.zoom, factor, kind);
  Object.assign(model, { manualZoom: true, overview: false, cameraMode: "follow", freeView: undefined });
}

/** From the home islands one can rise until the chart shows the whole world. Nearer, the view follows the player again. */
function riseOverChart(state: SceneState, game: GameState, factor: number): boolean {
  const { model, camera, predicted } = state;
  const { width, height } = state.scale;
  const zoom = (model.zoom ?? camera.zoom) * factor;
  // Until the room's place in the world is known, one would rise over another sea.
  const isPlaced = model.origin?.roomId === model.snapshot?.room_id;
  // `clampZoom(0)` is the farthest that the ordinary zoom goes; only beyond it does the chart take
  // over.
  if (!isPlaced || zoom >= clampZoom(0)) return false;
  const span = clampViewSpan(width / zoom, width, height);
  // A free view keeps its centre while the zoom changes; otherwise it starts from above the
  // player.
  const { x, y } = model.freeView ?? pointOnMap(model, worldPoint(predicted, game));
  const freeView = { x, y, span };
  // The zoom is taken back from the clamped span, so that the two agree: a width of 1000 and a
  // span of 4000 give 0.25. Pinching on at the limit therefore doesn't pile up zoom that would
  // have to be undone first.
  Object.assign(model, {
    manualZoom: true,
    overview: false,
    cameraMode: "free",
    freeView,
    zoom: width / span,
  });
  return true;
}

function selectAtReticle(state: SceneState): void {
  const { snapshot } = state.model;
  // `portalInputUntil` is on the clock of `performance.now()`; until then a selection is ignored.
  if (!snapshot || performance.now() < state.portalInputUntil) return;
  const pick = state.engine.pickAtReticle();
  const { width, height } = state.scale;
  if (!pick) return;
  // The reticle stands in the middle of the screen, so aiming is handled as a single tap there.
  resolveWorldTap(state, { screen: { x: width / 2, y: height / 2 }, pick, snapshot, isDouble: false });
}

/** As if every key and finger had been lifted: the window is out of focus. */
export function letGoOfEverything(state: SceneState): void {
  releasePointer(state);
  state.holdWalk = null;
  state.heldKeys.clear();
  state.heldThroughPortal.clear();
  stopAutoRun(state);
}

function interruptLook(state: SceneState): void {
  letGoOfEverything(state);
  // Letting go ends what is held, but a path, a remembered tap or the last direction could still
  // act afterwards, so these are cleared as well.
  state.keyboard.resetKeys();
  state.walkPath = [];
  state.lastTap = null;
  state.model.direction = { x: 0, y: 0 };
  // Zeroing the model's direction sends nothing by itself, so the stop is sent here.
  state.model.sendInput(0, 0);
}
