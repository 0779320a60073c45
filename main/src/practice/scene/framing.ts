/*
 * Sets zoom and camera centre for the place the player is in, and reports the view to the page
 * when it has changed. Each call of frameView first takes in scene changes and reset requests,
 * then lets the plan and new-house views act, then sets the main camera, and last reports the
 * world view read back from that camera. The steps share `control.zoom`, so their order matters.
 * Text keys kept in the framing record remember what was last set and told, which spares repeated
 * work and repeated callbacks.
 */
import { CABIN_INTERIOR_LAYOUT } from "@brindova/content/interiors";
import { structureDoor } from "@brindova/rules/game/collision";
import type { SceneKind } from "../../engine3d/cameraState";
import { headingFromRotation, quantizeHeading } from "../../engine3d/heading";
import {
  clampZoom,
  fitSceneZoom,
  viewportZoomScale,
  wrapView,
  type ZoomKind,
} from "../../engine3d/sceneView";
import { type HouseShow, showNewHouse } from "../../scene/buildings/newHouse";
import { lookAtDoor, showPlan } from "../../scene/buildings/outlook";
import type { Surroundings } from "../../scene/buildings/sight";
import { isAtDoor, nearestHouse } from "./nearby";
import type { PracticeScene } from "./PracticeScene";
import { isOutdoors, PLAYER_ID, type PracticeState, playerPoint } from "./state";

/** What was framed and told last. */
export interface Framing extends HouseShow {
  /**
   * Each key joins the values its step depends on; an equal key means that step has nothing new to
   * do.
   */
  framingKey: string;
  reportKey: string;
  worldReportKey: string;
  /** The plan that the view was turned to. */
  framedPlan?: string;
}

/**
 * The maze is tested first, so it wins even when `inside` is set. sceneKind uses the same order,
 * and the two must agree or the zoom limits would belong to another scene than the camera's.
 */
export const zoomKind = ({ inside, mazeState }: PracticeState): ZoomKind =>
  mazeState ? "local" : inside ? "interior" : "world";

const sceneKind = ({ inside, mazeState }: PracticeState): SceneKind =>
  mazeState ? "maze" : inside ? "interior" : "world";

/** Keeps the camera on the player, near enough for the place, and tells the page what is in view. */
export function frameView(scene: PracticeScene): void {
  const { state, engine, framing } = scene;
  takeTransition(scene);
  const around = surroundingsOf(scene);
  showPlan(engine, framing, state.control, around);
  // Players who ask for reduced motion are not shown a new house by the camera.
  if (!state.control.reducedMotion)
    showNewHouse(engine.followCamera, framing, {
      ...around,
      built: state.structures,
    });
  frame(scene);
  reportWorldView(scene);
}

/** For a look between the buildings. */
export function surroundingsOf({ state, scale, engine }: PracticeScene): Surroundings {
  const { position: own, structures, control } = state;
  const { width, height } = scale;
  return { own, structures, screen: { width, height, zoom: control.zoom, tilt: engine.followCamera.tilt } };
}

/**
 * Handles a change of scene first and an explicit reset second, so when both fall in one frame the
 * reset has the last word on zoom.
 */
function takeTransition(scene: PracticeScene): void {
  const { state, engine } = scene;
  const { control } = state;
  const { cameraState, followCamera } = engine;
  const current = { zoom: control.zoom, manualZoom: control.manualZoom ?? false };
  const entered = cameraState.transition(sceneKind(state), "player", current);
  if (entered) {
    // Written into the existing control object, so later steps of the same frame already see the
    // new zoom, including the surroundings passed to lookAtDoor.
    Object.assign(control, { zoom: entered.zoom, manualZoom: entered.manualZoom });
    followCamera.reset();
    // Outside the house the view shows its door, with the player before it.
    const house = isOutdoors(state) && isAtDoor(state) && nearestHouse(state);
    if (house) {
      lookAtDoor(engine, PLAYER_ID, structureDoor(house).outward, surroundingsOf(scene));
    }
  }
  // The request counts once: `resetView` is cleared together with the new zoom, otherwise every
  // following frame would reset the camera again.
  if (!control.resetView) return;
  followCamera.reset();
  const { zoom, manualZoom } = cameraState.reset();
  Object.assign(control, { zoom, manualZoom, resetView: false });
}

function frame({ state, cameras, scale, framing }: PracticeScene): void {
  const { control, inside } = state;
  const { width, height } = scale;
  const position = playerPoint(state);
  // Positions are rounded, so movement within one unit does not recentre the camera. The key holds
  // the zoom from before fitting and clamping; if that changes `control.zoom`, the next frame has
  // another key and passes through once more.
  const key = [width, height, control.zoom, inside, Math.round(position.x), Math.round(position.y)].join();
  if (key === framing.framingKey) return;
  const fitted = inside
    ? fitSceneZoom(width, height, CABIN_INTERIOR_LAYOUT, true)
    : viewportZoomScale(width, height);
  // A zoom chosen by hand is kept if it is set and not 0, otherwise the fitted one applies. Both
  // are clamped to the limits of the place.
  const zoom = clampZoom(control.manualZoom && control.zoom ? control.zoom : fitted, zoomKind(state));
  control.zoom = zoom;
  const middle = cameraPoint(state);
  cameras.main.setZoom(zoom).centerOn(middle.x, middle.y);
  // Leaves out the position, so walking moves the camera without calling `onView` at each step.
  const reportKey = `${zoom},${inside}`;
  if (reportKey !== framing.reportKey) {
    framing.reportKey = reportKey;
    control.onView?.({ zoom, overview: false, interior: inside });
  }
  framing.framingKey = key;
}

/** The middle of the room, or the player. */
export function cameraPoint(state: PracticeState) {
  const { width, height } = CABIN_INTERIOR_LAYOUT;
  return state.inside ? { x: width / 2, y: height / 2 } : playerPoint(state);
}

/**
 * Reads zoom and midpoint from the main camera rather than from control, so it reports what frame
 * has set.
 */
function reportWorldView({ state, engine, cameras, scale, framing }: PracticeScene): void {
  const { width, height } = scale;
  const { midPoint } = cameras.main;
  // A zoom of 0 would make the span infinite, so 1 stands in for it. A width of 1200 at zoom 0.5
  // spans 2400 world units.
  const zoom = cameras.main.zoom || 1;
  const view = wrapView({ x: midPoint.x, y: midPoint.y, span: width / zoom });
  const { active, yaw } = engine.followCamera;
  // Headings are quantized so that slight turns do not change the key. An inactive follow camera
  // gives undefined, which joins as an empty part and so differs from any number.
  const cameraYaw = active ? quantizeHeading(yaw) : undefined;
  const playerHeading = quantizeHeading(headingFromRotation(state.yaw, state.facing));
  const rounded = [view.x, view.y, view.span].map(Math.round);
  const key = [...rounded, zoom, state.inside, width, height, cameraYaw, playerHeading].join();
  if (key === framing.worldReportKey) return;
  framing.worldReportKey = key;
  const size = { width, height };
  const told = { mode: "follow", view, zoom, interior: state.inside, size, playerHeading } as const;
  // Without a follow camera the `cameraYaw` property is left out altogether, not passed as
  // undefined.
  state.control.onWorldView?.(cameraYaw === undefined ? told : { ...told, cameraYaw });
}
