/*
 * Runs the shared world: create builds one scene state and ties keys, pointers, gestures and
 * timers to it, and update plays the model's snapshot in each frame. The order within a frame
 * carries the data. A new snapshot is accepted first, then the player's wish is read, simulated in
 * steps and sent, and from the result come the actors, the view, the picture, the sounds and the
 * hints. The functions called here share that state and change it in place, so a call that is
 * moved may see values of the frame before.
 */
import type { Point } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import type { Snapshot } from "@brindova/protocol/messages";
import { loadCharacterSheets } from "../../maps/pictures/characterSheets";
import { loadPaintedSheets } from "../../maps/pictures/sheetNames";
import { serverClock } from "../../page/serverClock";
import { showNewHouse } from "../../scene/buildings/newHouse";
import { showPlan } from "../../scene/buildings/outlook";
import { makeLocomotionControls, refreshKeybindings } from "../../scene/controls";
import { gazeOnce } from "../../scene/gaze";
import { LandTileLayer } from "../../scene/LandTileLayer";
import { Scene } from "../../scene/runtime";
import { swimsAway, TURN_BACK } from "../../scene/seaWarning";
import { NOWHERE, stopAtDeepWater, stopAutoRun } from "../../scene/steering";
import { cardBoxes, contextBox } from "../frame/boxes";
import { accept } from "./accept";
import type { OwnView } from "./actorRecords";
import { moveActors } from "./actors";
import { arriveAtTargets, arriveOutdoors } from "./arrivals";
import { pressNamed } from "./atHand";
import { compose, frameView } from "./camera";
import {
  playCalls,
  playFirstSteps,
  playInteraction,
  playObservatorySound,
  welcomeThroughPortal,
} from "./cues";
import { attachGestures, letGoOfEverything } from "./gestures";
import { reportGuide } from "./guide";
import { readIntent } from "./intent";
import { listenToKeys, listenToUseKeys } from "./keys";
import { publishLocomotion, publishStamina, readLocomotion } from "./locomotion";
import { keepWatching } from "./meeting";
import { followMouse, showUsable } from "./mouse";
import { isOutdoors, isShownIn3D, offsetBetween, surroundingsOf } from "./place";
import { listenToPointers } from "./pointers";
import { fadeCorrection, runSteps, shownPoint } from "./prediction";
import { buildRenderState } from "./renderState";
import { forgetLeftSpot } from "./seat";
import { createSceneState, type SceneState, type SceneSurroundings } from "./state";
import { stopForBuildingMenu } from "./walking";

/** How often the scene checks what lies over it. */
const COVERS_EVERY_MS = 300;

export interface WorldSceneSetup extends Pick<SceneSurroundings, "model" | "engine" | "aim"> {
  container: HTMLElement;
  isMounted(): boolean;
  /** For what must end before the scene does. */
  onUnmount(dispose: () => void): void;
}

/** The world that a player shares with others: everything that a frame brings, in order. */
export class WorldScene extends Scene {
  /**
   * Set in create, so neither the constructor nor preload may use it.
   */
  state!: SceneState;
  readonly #setup: WorldSceneSetup;
  /**
   * One signal for the listeners and the timer that get it in create; #shutDown ends them together
   * by aborting it.
   */
  readonly #listeners = new AbortController();
  readonly #landTiles = new LandTileLayer(this);

  constructor(setup: WorldSceneSetup) {
    super();
    this.#setup = setup;
  }

  override preload(): void {
    loadPaintedSheets(this, true);
    loadCharacterSheets(this);
  }

  override create(): void {
    const { model, engine, aim, container, isMounted, onUnmount } = this.#setup;
    const { keyboard } = this.input;
    const { signal } = this.#listeners;
    const state = createSceneState({
      model,
      engine,
      aim,
      camera: this.cameras.main,
      scale: this.scale,
      keyboard,
    });
    this.state = state;
    // A function, because the snapshot changes while the scene lives. Asked at the moment of use,
    // it also copes with there being no snapshot yet: nobody is resting then, so isFree depends on
    // the model's flags alone.
    const you = () => model.snapshot?.game.you;
    const isFree = () => !model.paused && !model.suspended && !you()?.resting;
    model.locomotion = makeLocomotionControls(state, isFree, () => isFree() && !you()?.skiff);
    model.pressNamed = (id) => pressNamed(state, id);
    onUnmount(
      aim.onAimStart(
        () => stopAutoRun(state),
        () => stopForBuildingMenu(state),
      ),
    );
    listenToKeys(state, signal);
    // Reads the boxes of the page on a timer and not in each frame. Until the next turn the engine
    // and the model work with boxes up to 300 ms old.
    const looking = setInterval(() => {
      engine.keepNamesOff(cardBoxes());
      model.contextBounds = contextBox();
    }, COVERS_EVERY_MS);
    signal.addEventListener("abort", () => clearInterval(looking));
    // A window without focus gets no keyup, so a key that was down would otherwise count as held
    // for as long as the player is away.
    window.addEventListener("blur", () => letGoOfEverything(state), { signal });
    this.events.once("shutdown", () => this.#shutDown());
    listenToUseKeys(state, keyboard, keyboard.addKeys("E").E);
    // After the keys above, which come before the camera's.
    const gestures = attachGestures(state, this, container.parentElement ?? container, isMounted);
    state.gestures = gestures;
    onUnmount(() => gestures.dispose());
    // Compared by identity: a press on a button or panel inside the container has that element as
    // its target and isn't taken for a press on the world.
    const surfaces: readonly (EventTarget | null)[] = [this.game.canvas, engine.canvas, container];
    listenToPointers(state, this.input, (target) => surfaces.includes(target));
    followMouse(state, container, signal);
    this.scale.on("resize", () => compose(state));
    // The resize event only tells of later changes, so the first layout is made by hand.
    compose(state);
  }

  override update(time: number, delta: number): void {
    const { state } = this;
    state.gestures?.sync();
    const { snapshot } = state.model;
    if (snapshot) this.#play(snapshot, time, delta);
  }

  #play(snapshot: Snapshot, time: number, delta: number): void {
    const { state } = this;
    const { model } = state;
    const { game } = snapshot;
    const now = performance.now();
    // Stands before followSession, which may replace or clear lastSnapshot: what counts here is
    // whether the frame before was in a maze.
    state.stairsOut.follow(state.lastSnapshot?.game.tunnelMaze !== undefined, now);
    followSession(state, snapshot, now);
    workLevers(state, snapshot, now);

    const wish = readIntent(state, snapshot, delta);
    // The wish is read even if an arrival then discards it. On arrival the player stands still in
    // this very frame, and that standstill is also what gets sent.
    const direction = arriveAtTargets(state, snapshot) ? NOWHERE : wish;
    refreshKeybindings(state, model.keybindingsVersion);
    const meta = readLocomotion(state, direction, game, now);
    // Kept from before the steps, to be compared with state.predicted afterwards. This needs
    // runSteps to put new objects there; if it changed these, moved would be zero and the swim
    // mode would never seem to differ.
    const { avatar: before, loco } = state.predicted;
    // The callback runs once a step, not once a frame. With steps of 50 ms and 60 frames a second,
    // that is about every third frame, and a slow frame may hold several steps, which then share
    // one direction and meta. countStep lets a key that was only tapped between frames last for
    // its one step.
    runSteps(state, delta, { direction, meta, game, guards: state.guards }, ({ x, y }) => {
      state.heldKeys.countStep();
      return model.sendInput(x, y, meta);
    });
    stopAtDeepWater(state, loco.swimMode, state.predicted.loco.swimMode);
    publishStamina(state, game);
    publishLocomotion(state);
    fadeCorrection(state, delta);

    const own: OwnView = { point: shownPoint(state, game), direction };
    // offsetBetween takes the short way across the world's seam, where plain subtraction would
    // give nearly the whole width of the world.
    const moved = offsetBetween(game, state.predicted.avatar, before);
    const isSteering = direction.x !== 0 || direction.y !== 0;
    moveActors(state, snapshot, { own: own.point, moved, isSteering }, now);
    forgetLeftSpot(state);
    frameView(state, snapshot, own.point);
    this.#landTiles.update(state.camera.worldView, false);
    this.#show(snapshot, own, delta);
    playInteraction(state, game, time);
    playObservatorySound(state, game);
    playFirstSteps(state, game);
    if (isOutdoors(game) && swimsAway(state, state.predicted.loco.swimMode, own.point))
      model.hint?.(TURN_BACK);
    reportGuide(state, snapshot, own.point, time);
    // Things that pass under a resting mouse are not meant.
    if (isSteering) state.mouse = null;
    // Comes after the mouse is forgotten, so that a steering player isn't shown things that merely
    // pass under it.
    showUsable(state, snapshot, this.#setup.container, time);
  }

  /** In the open world and in expeditions the 3D world is seen; the home islands are on the painted chart. */
  #show(snapshot: Snapshot, own: OwnView, delta: number): void {
    const { state } = this;
    const { engine, model } = state;
    const { game } = snapshot;
    const isShown = isShownIn3D(game);
    // On the chart a long press means a place of the sea, which must not move away under the finger.
    const isPointing = !isShown && state.holdWalk !== null;
    // Walking brings the view back behind the player, except inside a house, where a view chosen
    // by hand stays.
    if (isWalking(own.direction) && !game.you.surface && !isPointing) {
      model.cameraMode = "follow";
      model.freeView = undefined;
    }
    // Before the early return, since hiding the 3D canvas is part of its work.
    this.#swapLayers(isShown);
    if (!isShown) {
      engine.uncover();
      return;
    }
    // Read once, so that the arrival and the picture of one frame go by the same time.
    const wallMs = serverClock();
    playCalls(state, game, own.point);
    keepWatching(state, game, own.point, isWalking(own.direction));
    arriveOutdoors(state, game, own.point, wallMs);
    welcomeThroughPortal(state, game, own.point);
    gazeOnce(
      model,
      engine.followCamera,
      isOutdoors(game) ? surroundingsOf(state, game, own.point) : undefined,
    );
    if (isOutdoors(game)) showBuildings(state, game, own.point);
    // Seconds, at most a tenth: after a pause of 2000 ms the engine moves on by 0.1 and not by 2.
    // The steps in #play got the full delta.
    engine.render(buildRenderState(state, snapshot, own, wallMs), Math.min(0.1, delta / 1000));
  }

  /** Writes to the page only when something has changed. */
  #swapLayers(isIn3D: boolean): void {
    const { engine, camera } = this.state;
    const { canvas } = this.game;
    const display = isIn3D ? "block" : "none";
    if (engine.canvas.style.display !== display) {
      // The 3D canvas leaves the layout, but the other one only turns transparent. It keeps its
      // size and can still receive pointer events.
      engine.canvas.style.display = display;
      canvas.style.opacity = isIn3D ? "0" : "1";
    }
    const { left, top } = camera.worldView;
    // As text, because dataset holds strings: a number would differ from the stored value each
    // time and be written in every frame.
    const numbers = { cameraX: `${left}`, cameraY: `${top}`, cameraZoom: `${camera.zoom}` };
    for (const [name, value] of Object.entries(numbers)) {
      if (canvas.dataset[name] !== value) canvas.dataset[name] = value;
    }
  }

  #shutDown(): void {
    const { observatorySound, gameSfx, heldPointer } = this.state;
    observatorySound.close();
    gameSfx.dispose();
    this.#landTiles.destroy();
    // A press that is still held would otherwise have its timer go off after the scene has ended.
    if (heldPointer) clearTimeout(heldPointer.timer);
    this.#listeners.abort();
  }
}

function showBuildings(state: SceneState, game: GameState, own: Readonly<Point>): void {
  const { engine, model } = state;
  const around = surroundingsOf(state, game, own);
  showPlan(engine, state, model, around);
  // With reduced motion the plan is still shown, but the camera isn't led to a new house.
  // Otherwise only the player's own houses are offered for that.
  if (model.reducedMotion) return;
  const built = around.structures.filter(({ ownerId }) => ownerId === game.you.id);
  showNewHouse(engine.followCamera, state, { ...around, built });
}

/**
 * Leaves out a faint touch of a stick: (0.03, 0.03) has length 0.042 and counts as standing,
 * (0.04, 0.04) has 0.057 and counts as walking. isSteering in #play is stricter and takes anything
 * but zero.
 */
function isWalking({ x, y }: Readonly<Point>): boolean {
  return Math.hypot(x, y) > 0.05;
}

/** A new socket knows nothing of the inputs of the last. */
function followSession(state: SceneState, snapshot: Snapshot, now: number): void {
  // Inputs still pending went to the old connection, so they are dropped along with the time saved
  // up for the next step. Without a last snapshot, the next one accepted counts as a new place.
  if (state.model.connection !== state.connection) {
    state.connection = state.model.connection;
    state.lastSnapshot = null;
    state.pending = [];
    state.accumulator = 0;
  }
  // By identity, so each object is taken over once and a change inside it goes unnoticed. A
  // snapshot without the player's entity isn't remembered by accept and is tried again in the next
  // frame.
  if (snapshot !== state.lastSnapshot) accept(state, snapshot, now);
}

function workLevers({ leverIntent, model }: SceneState, { game }: Snapshot, now: number): void {
  const command = leverIntent.reconcile(game, now);
  // leverIntent has to hear whether the command went out. Without an interact function it is told
  // false.
  if (command) leverIntent.queued(command, model.interact?.("OBSERVATORY_CONTROL", command) ?? false);
}
