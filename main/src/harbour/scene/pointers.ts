/*
 * Turns presses on the world into held levers, held walks, runs and taps. A press leaves its mark
 * in the shared state, as heldPointer with a timer or as holdWalk, and the release of the same
 * pointer settles what it was. The release asks in a fixed order whether it was a flick, a walk or
 * a held lever, and what remains is a tap. Beside an open panel the tap takes a way of its own,
 * which may close the panel first.
 */
import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import { CHART_ZOOM } from "../../engine3d/sceneView";
import type { PointerRecord, RuntimeInput } from "../../scene/runtime";
import {
  explainFlick,
  type HoldWalk,
  hasWalked,
  holdWalkAt,
  moveHold,
  stopAutoRun,
} from "../../scene/steering";
import { flickDirection, isSlowFlick, screenToWorldDirection } from "../../scene/touchGestures";
import { explainHelm } from "./atHand";
import { HOLD } from "./intent";
import { isOutdoors, isShownIn3D, targetOf } from "./place";
import type { SceneState } from "./state";
import { releasePointer, useTarget } from "./targetUse";
import { startPointerAutoRun, walkToUse } from "./walking";
import { resolveWorldTap } from "./worldTap";
import { shoo } from "./worldTap/creatures";

/** Presses on the world: holding to walk, flicks, levers and taps. */

const LEVER_HOLD_MS = 260;
/**
 * A lever starts below this distance, while a tap beside a panel may also reach it exactly: at 8
 * px the lever is refused and the tap still counts.
 */
const DRAG_PX = 8;

/** `isSurface` tells the world from the panels over it. */
export function listenToPointers(
  state: SceneState,
  input: RuntimeInput,
  isSurface: (target: EventTarget | null) => boolean,
): void {
  input.on("pointerdown", (pointer: PointerRecord) => {
    if (isSurface(pointer.event.target)) press(state, pointer);
  });
  // Unlike a press, a move is not asked whether it is over the world, so a walk goes on when the
  // finger slides across a panel.
  input.on("pointermove", (pointer: PointerRecord) => {
    const { holdWalk, gestures } = state;
    if (holdWalk?.id !== pointer.id || !gestures?.canWalkPointer(pointer.id)) return;
    state.holdWalk = moveHold(holdWalk, pointer);
  });
  // Let go out here, a press just ends: it is not read as a flick or a tap.
  input.on("pointerupoutside", ({ id }: PointerRecord) => {
    if (state.holdWalk?.id === id) state.holdWalk = null;
    releasePointer(state, id);
  });
  input.on("pointerup", (pointer: PointerRecord) => release(state, pointer, isSurface(pointer.event.target)));
}

function press(state: SceneState, pointer: PointerRecord): void {
  const { model, gestures, aim, holdWalk, heldPointer, ignoredHoldPointers, observatorySound } = state;
  const { id } = pointer;
  // One finger walks at a time; a second one changes nothing while the first is held.
  if (!gestures?.canWalkPointer(id) || (holdWalk && holdWalk.id !== id)) return;
  if (heldPointer) {
    // A second finger beside one on a lever stays in this set until it presses again with no lever
    // held.
    if (heldPointer.pointerId !== id) ignoredHoldPointers.add(id);
    return;
  }
  ignoredHoldPointers.delete(id);
  // Browsers let sound begin in answer to a user's gesture, so this stands before the returns for
  // a paused or suspended world.
  if (!model.muteEffects) observatorySound.unlock();
  const { snapshot } = model;
  if (!snapshot || model.paused || model.suspended) return;
  const { encounter, you } = snapshot.game;
  const { clientX, clientY } = pointer.event;
  // Under the open sky without an expedition nothing is picked, so a press there counts as one on
  // the ground.
  const pick = encounter || you.surface ? state.engine.pick(clientX, clientY, pointer.downAt) : undefined;
  // Whoever holds a finger on the floor under a name wants to walk there.
  const thing = pick?.isName ? undefined : pick;
  // A lever takes the whole press: going on would let the same finger walk as well.
  if (pressLever(state, targetOf(snapshot.game, thing?.observatoryTarget), pointer)) return;
  // Zoomed out this far, a tap is handed to the map, so holding must not walk. In the open world a
  // hold may walk at any zoom.
  const isOverMap =
    !snapshot.game.you.openWorld && isOutdoors(snapshot.game) && state.camera.zoom < CHART_ZOOM;
  const mayWalk = !model.preview && !aim.aiming() && !isOverMap && gestures.canHoldWalk(id);
  if (!mayWalk) return;
  // This also covers things that cannot be held, such as a ratchet that still waits: a finger
  // resting on it shall not steer as one on the floor does.
  const isOnThing = Boolean(thing?.observatoryTarget ?? thing?.observatoryPart ?? thing?.interiorTarget);
  state.holdWalk = { ...holdWalkAt(pointer, pointer.event.timeStamp), isOnThing };
}

/** A lever is held by holding the finger on it. */
function pressLever(state: SceneState, target: GameTarget | undefined, pointer: PointerRecord): boolean {
  if (target?.action !== "HOLD") return false;
  // Nothing is used before the 260 ms are over. Whether the finger is still there is asked then,
  // in startLever.
  const timer = window.setTimeout(() => startLever(state, pointer), LEVER_HOLD_MS);
  state.heldPointer = { pointerId: pointer.id, target: target.id, started: false, timer };
  return true;
}

function startLever(state: SceneState, pointer: PointerRecord): void {
  const { heldPointer, model } = state;
  if (heldPointer?.pointerId !== pointer.id || !pointer.isDown || pointer.getDistance() >= DRAG_PX) return;
  const { snapshot } = model;
  // Looked up again by its id, since a newer snapshot may have come during the wait and the lever
  // may be gone from it.
  const target = snapshot && targetOf(snapshot.game, heldPointer.target);
  if (!target) return;
  heldPointer.started = true;
  model.selectTarget?.(target.id);
  // A lever that could not be used from here is walked to instead.
  if (useTarget(state, target, "START")) return;
  walkToUse(state, target, snapshot);
}

function release(state: SceneState, pointer: PointerRecord, isOnSurface: boolean): void {
  const { id } = pointer;
  const held = state.holdWalk?.id === id ? state.holdWalk : null;
  // Cleared before any of the returns below, so that no walk goes on after its finger has left.
  if (held) state.holdWalk = null;
  if (held && flick(state, held, pointer)) return;
  const walked = held && hasWalked(held, pointer.event.timeStamp, HOLD);
  // releasePointer is asked before the surface is, so a lever is let go even when the finger ends
  // over a panel. A finger that has walked does not tap as well.
  if (walked || releasePointer(state, id) || !isOnSurface) return;
  const { x, y, downAt, event } = pointer;
  const { clientX, clientY } = event;
  const isTouch = event.pointerType === "touch";
  const screenTap = { x, y, clientX, clientY, downAt, isTouch };
  // Gestures tell a double tap from a single one. Beside a panel they are not asked, and each tap
  // counts as single.
  if (!state.model.suspended) state.gestures?.tap(pointer, (isDouble) => tap(state, screenTap, isDouble));
  else if (pointer.getDistance() <= DRAG_PX) tapBesidePanel(state, screenTap);
}

/**
 * Whoever taps the world beside a panel is done with the panel, and the tap means what it always does. Only what eats the
 * crops is shooed from there. Nobody walks to it meanwhile: of an animal that is too far off, the server says so.
 */
function tapBesidePanel(state: SceneState, screenTap: ScreenTap): void {
  const { snapshot, paused, leavePanel } = state.model;
  if (!snapshot || paused) return;
  const { downAt, isTouch } = screenTap;
  // False where the world is not shown in 3D: no animal can be hit there, and the tap goes on to
  // leave the panel.
  const critterId = isShownIn3D(snapshot.game) && pickAt(state, screenTap, downAt, isTouch)?.critterId;
  if (critterId) shoo(state, critterId);
  else if (leavePanel) {
    // The panel goes first, because tap returns at once while the model is suspended.
    leavePanel();
    tap(state, screenTap);
  }
}

/** A quick stroke of a finger sends the character running that way. Answers whether it was one. */
function flick(state: SceneState, held: HoldWalk, { id, x, y, event }: PointerRecord): boolean {
  const { model, gestures, engine } = state;
  const game = model.snapshot?.game;
  if (!game || model.paused || model.suspended || model.preview || model.viewAccountId) return false;
  if (!gestures?.isTouchPointer(id) || !gestures.canWalkPointer(id) || !canRun(game)) return false;
  if (gestures.hadTwoFingers) return false;
  const start = { x: held.startX, y: held.startY };
  // By the events' own times: a slow frame must not turn a flick into a long press.
  const durationMs = event.timeStamp - held.downAt;
  const direction = flickDirection(start, { x, y }, durationMs);
  if (!direction) {
    const word = isSlowFlick(start, { x, y }, durationMs) && explainFlick(state);
    if (word) model.hint?.(word);
    // A stroke too slow for a run is still no flick, hint or not: the release goes on and may take
    // it for a walk or a tap.
    return false;
  }
  const { yaw, active } = engine.followCamera;
  startPointerAutoRun(state, screenToWorldDirection(direction, yaw, active));
  return true;
}

function canRun({ you, encounter }: GameState): boolean {
  return !you.resting && !you.skiff && !you.interaction && !encounter;
}

/**
 * Both pairs are needed: the map and the resolving of a tap take pixels of the view, while picking
 * takes those of the page.
 */
interface ScreenTap {
  /** In pixels of the view, then of the page. */
  x: number;
  y: number;
  clientX: number;
  clientY: number;
  downAt: number;
  isTouch: boolean;
}

/**
 * Answers whether the tap fell on the ground. Refused taps, those that just stop a run and those
 * on the map answer false.
 */
function tap(
  state: SceneState,
  { x, y, clientX, clientY, downAt, isTouch }: ScreenTap,
  isDouble?: boolean,
): boolean {
  const { model, camera, aim } = state;
  const { snapshot } = model;
  if (!snapshot || model.suspended || model.paused || performance.now() < state.portalInputUntil)
    return false;
  // The tap that stops a run does nothing else, unless the player is aiming: then it is resolved
  // as well.
  if (state.autoRunActive || state.autoSprintActive) {
    stopAutoRun(state);
    state.lastTap = null;
    if (!aim.aiming()) return false;
  }
  const { game } = snapshot;
  if (isOutdoors(game) && camera.zoom < CHART_ZOOM) {
    state.lastTap = null;
    model.onWorldTap?.({ x, y });
    return false;
  }
  const pick = isShownIn3D(game) ? pickAt(state, { clientX, clientY }, downAt, isTouch) : undefined;
  // In 3D no pick means that nothing was hit. On the painted chart it is the usual case, and the
  // tap is resolved without one.
  if (isShownIn3D(game) && !pick) {
    // At sea the sky takes up half of the picture.
    explainHelm(state, game);
    return false;
  }
  const isGround = resolveWorldTap(state, { screen: { x, y }, pick, snapshot, isDouble });
  // Asked after the tap is resolved, since the path shows by then whether somebody at rest is
  // about to walk.
  if (game.you.resting && state.walkPath.length > 0) model.onSleepBed?.();
  return isGround;
}

function pickAt(
  { engine }: SceneState,
  { clientX, clientY }: Pick<PointerEvent, "clientX" | "clientY">,
  downAt: number,
  isTouch?: boolean,
) {
  return isTouch ? engine.pickByFinger(clientX, clientY, downAt) : engine.pick(clientX, clientY, downAt);
}
