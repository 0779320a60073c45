/*
 * Runs the practice world frame by frame. The page leaves its wishes in the shared `control`
 * object; a frame applies them first, then steers and moves the player, lets hazards and work act
 * on the new position, draws the result and reports a snapshot when one is due. While paused, a
 * frame ends after the wishes and a short rest routine. `create` must come before the first
 * `update`, which uses the gestures attached there.
 */
import { createStarterStats } from "@brindova/content/stats/record";
import type { Point } from "@brindova/content/world-geography/units";
import type { WorldEngine3D } from "../../engine3d/WorldEngine3D";
import { loadCharacterSheets } from "../../maps/pictures/characterSheets";
import { loadPaintedSheets } from "../../maps/pictures/sheetNames";
import { SoundEffects } from "../../scene/audio/SoundEffects";
import type { CameraGestures } from "../../scene/cameraInput";
import { makeLocomotionControls, refreshKeybindings, showLocomotion } from "../../scene/controls";
import { gazeOnce } from "../../scene/gaze";
import { HeldKeys } from "../../scene/heldKeys";
import { type KeybindingMap, loadKeybindings } from "../../scene/keybindings/keybindings";
import { LandTileLayer } from "../../scene/LandTileLayer";
import { Scene } from "../../scene/runtime";
import { swimsAway, TURN_BACK } from "../../scene/seaWarning";
import { type HoldWalk, type LastTap, stopAutoRun } from "../../scene/steering";
import type { PracticeControl, PracticeSnapshot } from "../types";
import { executeControlAction } from "./actions";
import { type Framing, frameView, surroundingsOf } from "./framing";
import { furnishStart } from "./furnishStart";
import { refreshSalvageNodes } from "./gathering";
import { arrive } from "./goals";
import { raidFarm, tickHollow } from "./hazards";
import { attachGestures, holdsSprint, letGo, listenToKeys, listenToPointers } from "./input";
import { handleLocalMazeAction, tickLabyrinth } from "./labyrinth";
import { movePlayer, type PlayerStep, recover } from "./movement";
import { report, say } from "./pack";
import { buildRenderState } from "./renderState";
import { passDoor } from "./room";
import { buildSnapshot } from "./snapshot";
import { createPracticeState, isOutdoors, type PracticeState } from "./state";
import { steer, stopWalking } from "./steering";
import { goOnBuilding, goOnGathering, interactOutdoors } from "./work";

/**
 * Measured in frame time and strictly: after a report at 1000, a frame at 1100 is not yet due and
 * one at 1101 is.
 */
const REPORT_EVERY_MS = 100;
/** Crops ripen by the clock, also while one waits for them on the farm's screen. */
const RESTING_REPORT_EVERY_MS = 1000;

export interface PracticeSceneSetup {
  container: HTMLElement;
  control: PracticeControl;
  engine: WorldEngine3D;
  spawn: Point;
  onSnapshot(snapshot: PracticeSnapshot): void;
}

/** Holds the sample's world and its input, and does everything that a frame brings, in order. */
export class PracticeScene extends Scene {
  readonly state: PracticeState;
  readonly container: HTMLElement;
  readonly engine: WorldEngine3D;
  readonly sfx = new SoundEffects();
  readonly heldKeys = new HeldKeys();
  readonly framing: Framing = { framingKey: "", reportKey: "", worldReportKey: "" };
  keybindings: KeybindingMap = loadKeybindings();
  keybindingsVersionSeen = -1;
  holdWalk: HoldWalk | null = null;
  lastTap: LastTap | null = null;
  /**
   * Assigned in `create`, not in the constructor, so nothing may use it earlier.
   */
  gestures!: CameraGestures;
  disposed = false;
  readonly #onSnapshot: (snapshot: PracticeSnapshot) => void;
  /**
   * Its signal goes to the blur listener and to `listenToKeys`. An aborted controller cannot be
   * used again, so `dispose` is final.
   */
  readonly #listeners = new AbortController();

  constructor({ container, control, engine, spawn, onSnapshot }: PracticeSceneSetup) {
    super();
    this.container = container;
    this.engine = engine;
    this.#onSnapshot = onSnapshot;
    this.state = createPracticeState(control, spawn, this.sfx);
  }

  override preload(): void {
    loadPaintedSheets(this);
    loadCharacterSheets(this);
  }

  override create(): void {
    const { signal } = this.#listeners;
    this.scale.on("resize", ({ width, height }: { width: number; height: number }) => {
      this.framing.framingKey = "";
      this.engine.resize(width, height);
    });
    this.gestures = attachGestures(this);
    listenToPointers(this);
    const { control } = this.state;
    // Passed as a function, so that a later change of `control.paused` is seen without making the
    // controls anew.
    control.locomotion = makeLocomotionControls(this.state, () => !control.paused);
    listenToKeys(this, signal);
    window.addEventListener("blur", () => this.release(), { signal });
    const landTiles = new LandTileLayer(this);
    this.events.once("shutdown", () => landTiles.destroy());
    // Both reports in `create` carry time 0 and leave `lastReport` at 0, which counts as due. The
    // first frame therefore reports whatever its time is.
    this.emitSnapshot(0);
    furnishStart(this.state);
    refreshSalvageNodes(this.state);
    this.emitSnapshot(0);
  }

  override update(time: number, delta: number): void {
    const { state } = this;
    this.gestures.sync();
    state.stairsOut.follow(state.mazeState !== null, time);
    this.#takeSpecialization();
    // Comes before the pause check, so an action chosen in an open panel still takes effect.
    this.handleControlActions(time);
    if (state.control.paused) {
      this.#rest(time);
      return;
    }
    // Read once, so recovery, raids, movement and hazards of this frame agree on the system clock.
    // `time` is the separate frame clock used for notices and reports.
    const wallMs = Date.now();
    const direction = steer(this, delta);
    recover(state, wallMs);
    raidFarm(state, wallMs);
    refreshKeybindings(this, state.control.keybindingsVersion);
    const step = movePlayer(state, direction, holdsSprint(this), delta, { nowMs: performance.now(), wallMs });
    this.heldKeys.countStep();
    // Remembered after the player's own step. If the labyrinth or the hollow puts another object
    // in either place, the player was carried off. The comparison is by reference, so such a move
    // must assign a new object and not change x and y in place.
    const { position, mazeState } = state;
    tickLabyrinth(state, delta, time, wallMs);
    tickHollow(state, time, wallMs);
    // Whoever was beaten and carried away must not walk on at once.
    if (state.position !== position || state.mazeState !== mazeState) {
      this.holdWalk = null;
      stopAutoRun(state);
    }
    this.#publishLocomotion(step);
    if (isOutdoors(state) && swimsAway(state, state.loco.swimMode, state.position)) {
      say(state, TURN_BACK, time, 7000);
    }
    arrive(state, time);
    goOnGathering(state, step.moved, time);
    goOnBuilding(state, delta, time, wallMs);
    if (isOutdoors(state)) refreshSalvageNodes(state);
    // Follows movement and work, so it acts where the player now stands, and precedes drawing, so
    // this frame already shows the result.
    const interacts = this.#interact(time);
    frameView(this);
    gazeOnce(state.control, this.engine.followCamera, isOutdoors(state) ? surroundingsOf(this) : undefined);
    // A long gap between frames is cut to a tenth of a second: a delta of 16 gives 0.016, one of
    // 2500 gives 0.1.
    const seconds = Math.min(0.1, delta / 1000);
    const seen = buildRenderState(state, this.cameras.main.zoom, step, time, wallMs);
    this.engine.render({ ...seen, newHouseId: this.framing.houseShown?.id }, seconds);

    const isDue = time - state.lastReport > REPORT_EVERY_MS || state.lastReport === 0;
    // Using something, being off the ground or showing an emote reports at once, without waiting
    // for the interval.
    if (isDue || interacts || !state.loco.grounded || state.loco.emote !== "none") this.emitSnapshot(time);
  }

  /**
   * Restarts the interval for the normal and the resting rate alike, whoever calls it.
   */
  emitSnapshot(time: number): void {
    this.state.lastReport = time;
    this.#onSnapshot(buildSnapshot(this.state, time, Date.now()));
  }

  /** Applies what the page asked for since the last frame. */
  handleControlActions(time: number): void {
    const { control } = this.state;
    // Taken out before it runs; clearing it afterwards would wipe out an action set during the
    // call.
    const { onAction } = control;
    control.onAction = null;
    if (onAction) executeControlAction(this.state, onAction, time);
    // What comes in meanwhile waits for the next frame.
    for (const action of control.actionQueue?.splice(0) ?? []) executeControlAction(this.state, action, time);
  }

  /** Nobody holds anything any more: the window is out of sight or out of focus. */
  release(): void {
    letGo(this);
    stopAutoRun(this.state);
  }

  dispose(): void {
    this.disposed = true;
    this.gestures.dispose();
    this.#listeners.abort();
    this.sfx.dispose();
  }

  /** Answers whether the player asked to use something. */
  #interact(time: number): boolean {
    const { state } = this;
    const { control } = state;
    // Both wishes are cleared whatever follows, so a press that finds nothing to use does not
    // linger into a later frame.
    const { interact, cabin } = control;
    control.interact = false;
    control.cabin = false;
    if (state.mazeState) {
      if (interact) handleLocalMazeAction(state, { kind: "mazeInteract" }, time, Date.now());
    } else if ((interact || cabin) && passDoor(state)) {
      // Ends the walk at the door, or a direction still held would carry the player on in the new
      // place.
      control.direction = { x: 0, y: 0 };
      this.heldKeys.clear();
    } else if (interact && !state.inside) interactOutdoors(state, time);
    return interact;
  }

  /** Under a panel nothing happens but what the panel asks for. */
  #rest(time: number): void {
    const { state } = this;
    // Held input is dropped in every paused frame, so that nobody walks off when the panel closes.
    this.heldKeys.clear();
    this.gestures.clear();
    this.engine.followCamera.movement({ x: 0, y: 0 }, false);
    this.holdWalk = null;
    stopAutoRun(state);
    // A press made under the panel would otherwise be carried out in the first frame after it.
    state.control.interact = false;
    stopWalking(state);
    if (state.lastReport === 0 || time - state.lastReport > RESTING_REPORT_EVERY_MS) this.emitSnapshot(time);
  }

  #takeSpecialization(): void {
    const { state } = this;
    const { specialization } = state.control;
    if (specialization === state.lastSpecialization) return;
    state.lastSpecialization = specialization;
    // Only a character at level 1 without experience gets the starter stats of the new choice.
    // Later the choice is still remembered above, but earned stats stay.
    const { level, xp } = state.charStats;
    if (level === 1 && xp === 0) state.charStats = createStarterStats(specialization);
    report(state);
  }

  #publishLocomotion({ pose }: PlayerStep): void {
    const { control, loco } = this.state;
    if (!control.locomotion) return;
    showLocomotion(control.locomotion, this.state, loco, pose);
  }
}
