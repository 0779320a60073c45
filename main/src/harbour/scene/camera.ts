/*
 * Works out, once a frame, the zoom and centre of the 2D camera and tells the model's listeners
 * about them. `frameView` recomputes the zoom through `compose` only when the key of its inputs
 * changes or the overview is open, then centres the camera and reports the view. That order
 * matters: offsets given in pixels are divided by the zoom just set, and the report reads the
 * camera's middle. `state` holds the last keys, so that unchanged values are not reported again.
 */
import { type Point, WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import type { Snapshot } from "@brindova/protocol/messages";
import { headingFromRotation, quantizeHeading } from "../../engine3d/heading";
import {
  clampViewSpan,
  clampZoom,
  fitSceneZoom,
  type SceneView,
  unwrapNear,
  viewportZoomScale,
  wrapView,
} from "../../engine3d/sceneView";
import type { WorldViewReport } from "../../scene/sceneModel";
import { COURT_EDGE, framingOf } from "./framing";
import { isWrapping, roomOrigin, sceneKind, worldPoint } from "./place";
import type { SceneState } from "./state";
import { gateFocus } from "./targetUse";

/**
 * What part of the world is in view, and how near. The 2D camera draws nothing: its numbers serve the maps, the panels
 * and the zoom of the 3D world.
 */

const LOW = 500;
const NARROW = 600;
/** A free view further from the player than this shows a place of which nothing is known. */
const KNOWN_AROUND = 3500;
const MARGIN_PX = 12;
/** Of the player, in pixels at a zoom of 1. */
const AVATAR_SIZE = 44;

/** Once per frame. `own` is where the player is seen. */
export function frameView(state: SceneState, snapshot: Snapshot, own: Readonly<Point>): void {
  const { game } = snapshot;
  if (state.model.overview || viewKeyOf(state, snapshot, own) !== state.viewKey) {
    compose(state, game);
    // The key is built again because `compose` itself writes the zoom, the camera mode, the free
    // view and the reset flag. With the key from before, the next frame would look changed once
    // more.
    state.viewKey = viewKeyOf(state, snapshot, own);
  }
  centre(state, game, own);
  reportWorldView(state, snapshot);
}

/**
 * Lists what should lead to a new zoom. Positions enter only as coarse facts, such as being past
 * the edge or having a gate in focus, so ordinary steps do not recompute the zoom.
 */
function viewKeyOf(state: SceneState, { game, room_id }: Snapshot, own: Readonly<Point>): string {
  const { model, scale } = state;
  const { cameraMode, freeView, zoom, overview, resetView, selectedTarget } = model;
  return [
    cameraMode,
    freeView && [freeView.x, freeView.y, freeView.span],
    zoom,
    overview,
    resetView,
    Boolean(game.you.surface),
    game.encounter?.stage,
    own.x >= COURT_EDGE,
    selectedTarget,
    gateFocus(state, game) !== undefined,
    scale.width,
    scale.height,
    originKey(model, room_id),
  ].join(":");
}

function originKey({ origin }: SceneState["model"], roomId: string): string {
  // An origin left over from another room counts as none.
  return origin?.roomId === roomId ? `${origin.x},${origin.y}` : "";
}

/** Chooses the zoom. */
export function compose(state: SceneState, game = state.model.snapshot?.game): void {
  const { model, camera, engine, scale } = state;
  // A reset comes before the check for a game, so it takes effect even while no snapshot is there.
  if (model.resetView) {
    engine.followCamera.reset();
    const { zoom, manualZoom } = engine.cameraState.reset();
    Object.assign(model, { zoom, manualZoom, resetView: false, cameraMode: "follow", freeView: undefined });
  }
  if (!game) return;
  const isIndoors = Boolean(game.you.surface);
  // Indoors and in an encounter there is no free view. Dropping it here also keeps it from
  // returning when the player comes out.
  if ((isIndoors || game.encounter) && model.cameraMode === "free") {
    model.cameraMode = "follow";
    model.freeView = undefined;
  }
  const { freeView } = model;
  if (model.cameraMode === "free" && freeView) {
    // A free view is asked for by its width in world units, and the zoom follows from it: a screen
    // 1000 pixels wide with a span of 2000 gives 0.5. A clamped span is written back, so that the
    // model agrees with what is shown.
    const span = clampViewSpan(freeView.span, scale.width, scale.height);
    if (span !== freeView.span) model.freeView = wrapView({ ...freeView, span });
    takeZoom(state, scale.width / span, false, false);
    return;
  }
  const zoom = followZoom(state, game);
  camera.setZoom(zoom);
  takeZoom(state, zoom, model.overview ?? false, isIndoors);
}

function followZoom(state: SceneState, game: GameState): number {
  const { model, scale } = state;
  const { width, height } = scale;
  const isIndoors = Boolean(game.you.surface);
  // Outdoors a frame is wanted only for the overview; indoors the room is fitted in any case.
  const frame = model.overview || isIndoors ? framingOf(state, game) : undefined;
  // The overview goes before a zoom chosen by hand, and its fit is not passed through `clampZoom`.
  if (model.overview && frame) return fitSceneZoom(width, height, frame, isIndoors);
  // A function, so that nothing is fitted when a zoom chosen by hand is used.
  const fitting = () => (frame ? fitSceneZoom(width, height, frame, true) : usualZoom(state, game));
  return clampZoom(model.manualZoom && model.zoom ? model.zoom : fitting(), sceneKind(game));
}

function usualZoom(state: SceneState, game: GameState): number {
  const { width, height } = state.scale;
  const { encounter } = game;
  const isWide = width >= NARROW;
  if (encounter?.stage === 3 && isWide && height < LOW) return 0.7;
  if (encounter && isWide && height >= LOW) return 1;
  const usual = viewportZoomScale(width, height);
  const gate = gateFocus(state, game);
  if (!gate) return usual;
  const own = worldPoint(state.predicted, game);
  // Zooms out just enough for player and gate to fit together, with room at the edges. On a screen
  // 800 pixels high with the gate 512 units away vertically, this gives (800 - 160) / (512 + 128)
  // = 1. The smallest of the three values wins, so a gate can only lower the usual zoom.
  const down = (height - 160) / (Math.abs(gate.y - own.y) + 128);
  const across = (width - 96) / (Math.abs(gate.x - own.x) + 128);
  return Math.min(usual, down, across);
}

function takeZoom(state: SceneState, zoom: number, overview: boolean, interior: boolean): void {
  state.model.zoom = zoom;
  state.camera.setZoom(zoom);
  const key = [zoom, overview, interior].join(":");
  // `onView` hears of a change in zoom, overview or interior, and not of every call.
  if (key === state.reportedView) return;
  state.reportedView = key;
  state.model.onView?.({ zoom, overview, interior });
}

function centre(state: SceneState, game: GameState, own: Readonly<Point>): void {
  const { model, camera, scale } = state;
  const { width, height } = scale;
  const { freeView } = model;
  if (model.cameraMode === "free" && freeView && !game.you.surface && !game.encounter) {
    centreFreely(state, game, freeView);
    return;
  }
  // `centreFreely` may have hidden the camera in an earlier frame.
  camera.setVisible(true);
  const isIndoors = Boolean(game.you.surface);
  const frame = model.overview || isIndoors ? framingOf(state, game) : undefined;
  if (frame) {
    // Pixels, hence the division by the zoom below. At a zoom of 2, a lift of 60 moves the middle
    // up by 30 world units.
    const lift = isIndoors ? (height < LOW ? 15 : width < NARROW ? 40 : 60) : 0;
    const drop = model.overview ? 24 : 0;
    camera.centerOn(frame.x + frame.width / 2, frame.y + frame.height / 2 + (drop - lift) / camera.zoom);
    return;
  }
  const gate = gateFocus(state, game);
  const middle = gate ? { x: (own.x + gate.x) / 2, y: (own.y + gate.y) / 2 } : own;
  // Turns the wanted place on the screen into a shift of the camera. On a screen 1000 pixels wide
  // without a panel the anchor is 420, so the middle lies 80 pixels to the right of the player.
  const aside = (width / 2 - screenAnchor(state)) / camera.zoom;
  camera.centerOn(middle.x + aside, middle.y + (gate ? 0 : dropBelow(state, game, own)));
}

function centreFreely(state: SceneState, game: GameState, { x, y, span }: SceneView): void {
  const { camera, scale, model, predicted } = state;
  const { width, height } = WORLD_DIMENSIONS;
  const { avatar, crew } = predicted;
  const isInWorld = Boolean(game.you.openWorld);
  // In the open world the avatar's position is already a world position. Elsewhere it is relative
  // to the crew, and the room's origin has to be added before wrapping and taken off again for the
  // camera.
  const origin = isInWorld ? { x: 0, y: 0 } : roomOrigin(model);
  const from = isInWorld ? avatar : { x: crew.x + avatar.x, y: crew.y + avatar.y };
  const point = {
    x: unwrapNear(x, origin.x + from.x, width) - origin.x,
    y: unwrapNear(y, origin.y + from.y, height) - origin.y,
  };
  // The height of the view follows from its span and the screen's proportions. With a span of 2000
  // on a screen of 1000 by 500, the limits are 5500 across and 4500 down.
  const isNear =
    Math.abs(point.x - from.x) <= KNOWN_AROUND + span &&
    Math.abs(point.y - from.y) <= KNOWN_AROUND + (span * scale.height) / Math.max(1, scale.width);
  const isPlaced = isInWorld || model.origin?.roomId === model.snapshot?.room_id;
  const isKnown = isNear && isPlaced && camera.zoom >= 0.05;
  // When the place is not known the camera is hidden and keeps its old centre.
  camera.setVisible(isKnown);
  if (isKnown) camera.centerOn(point.x, point.y);
}

/** Where across the screen the player stands: beside the middle, and clear of an open panel. */
function screenAnchor({ model, scale, camera }: SceneState): number {
  const { width } = scale;
  const panel = model.contextBounds;
  // A panel counts as left when its middle lies left of the screen's middle.
  const isLeft = panel !== undefined && panel.left + panel.right < width;
  const aside = width <= 700 ? 22 : 80;
  const clear = (AVATAR_SIZE / 2) * camera.zoom + MARGIN_PX;
  const lowest = (isLeft ? panel.right : 0) + clear;
  const highest = (panel && !isLeft ? panel.left : width) - clear;
  // The outer `max` decides when both limits cannot be kept. With a left panel from 0 to 600 on a
  // screen of 1000, at a zoom of 1, the wish is 580 but the anchor becomes 634.
  return Math.max(lowest, Math.min(highest, width / 2 + (isLeft ? aside : -aside)));
}

/** How far below the player the view's middle lies. */
function dropBelow({ scale, camera }: SceneState, { encounter }: GameState, own: Readonly<Point>): number {
  const { width, height } = scale;
  if (!encounter) return height < LOW || width < NARROW ? 0 : 55 / camera.zoom;
  const isLow = height < LOW;
  if (encounter.stage === 3 && isLow) return (height / 2 - (height - 95)) / camera.zoom;
  const distance = Math.hypot(own.x - 1040, own.y - 720);
  // Grows from 0 at 224 units from the point above to 1 at 96 units; at 160 it is 0.5. Before
  // stage 2 it stays 0.
  const share = encounter.stage >= 2 ? Math.max(0, Math.min(1, (224 - distance) / 128)) : 0;
  const usual = 0.58 * height;
  const lower = Math.min(0.62 * height, height - (isLow ? 144 : 180));
  // Negative when the player stands below the screen's middle. At a height of 1000 and a share of
  // 0.5 the player is at 600, which gives -100 divided by the zoom.
  return (height / 2 - (usual + (lower - usual) * share)) / camera.zoom;
}

export function currentWorldView({ model, camera, scale }: SceneState, game: GameState): SceneView {
  if (model.cameraMode === "free" && model.freeView) return model.freeView;
  const { x, y } = camera.midPoint;
  // A zoom of 0 would make the span infinite.
  const span = scale.width / (camera.zoom || 1);
  if (isWrapping(game) || game.you.openWorld) return wrapView({ x, y, span });
  const origin = roomOrigin(model);
  return wrapView({ x: origin.x + x, y: origin.y + y, span });
}

function reportWorldView(state: SceneState, { game, room_id, you_id }: Snapshot): void {
  const { model, camera, scale, engine, actors } = state;
  const { width, height } = scale;
  const interior = Boolean(game.you.surface || game.encounter);
  // Interior goes first, so a free view or an overview is still reported as "follow" there.
  const mode = interior
    ? "follow"
    : model.cameraMode === "free"
      ? "free"
      : model.overview
        ? "overview"
        : "follow";
  const view = currentWorldView(state, game);
  const { active, yaw } = engine.followCamera;
  const cameraYaw = active ? quantizeHeading(yaw) : undefined;
  const self = actors.get(you_id);
  const playerHeading = quantizeHeading(headingFromRotation(self?.yaw, self?.facing));
  // Rounded for the key only: moves of less than a unit mostly cause no report, while the report
  // itself carries the exact view.
  const place = [Math.round(view.x), Math.round(view.y), Math.round(view.span), originKey(model, room_id)];
  const key = [mode, ...place, camera.zoom, interior, width, height, cameraYaw, playerHeading].join(":");
  if (key === state.reportedWorld) return;
  state.reportedWorld = key;
  const report: WorldViewReport = {
    mode,
    view,
    zoom: camera.zoom,
    interior,
    size: { width, height },
    playerHeading,
  };
  model.onWorldView?.(cameraYaw === undefined ? report : { ...report, cameraYaw });
}
