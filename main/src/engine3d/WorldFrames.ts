import type { TerrainUpdate } from "../page/events";
import type { CameraState } from "./cameraState";
import type { FollowCamera } from "./followCamera";
import { type CutterBerth, cutterBerthCache } from "./frameRecords/cutter";
import type { FrameMazeLayout, SceneFrame } from "./frameTypes";
import { Ground } from "./ground";
import type { GodotBridge } from "./mailbox";
import { OutdoorWindow } from "./OutdoorWindow";
import type { ActorRenderRecord, StructureRenderRecord, WorldRenderState } from "./renderState";
import { buildSceneFrame, COASTAL_SKIFF } from "./sceneFrame/build";
import { FrameLists, structuresInSight } from "./sceneFrame/FrameLists";
import { frameMazeLayout, mazeSignature } from "./sceneFrame/maze";
import { sceneSpaceOf } from "./sceneFrame/spaces";
import { buildNearbyWaterFeatures, SceneryWatch } from "./scenery";
import { facingToYaw } from "./windowCoords";

/** Of the canvas, in CSS pixels; 0 while it is hidden. */
interface ViewSize {
  clientWidth: number;
  clientHeight: number;
}

/**
 * Turns the states of a scene into frames for the renderer, and knows what it was told. The order of the steps is what
 * page and renderer agree on: after new ground was taken exactly one frame goes out, then none until it is shown.
 */
export class WorldFrames {
  readonly window: OutdoorWindow;
  readonly ground = new Ground();
  readonly #bridge: GodotBridge;
  readonly #camera: FollowCamera;
  readonly #cameraState: Pick<CameraState, "perspective">;
  readonly #scenery = new SceneryWatch();
  readonly #lists = new FrameLists();
  readonly #berthOf = cutterBerthCache();
  /** The state that the renderer shows; nothing while frames are held back. */
  shownState: WorldRenderState | null = null;
  sceneSeq = 0;
  #eyeGeometryRevision = 0;
  /** Under the camera, in metres. */
  groundY = 1;
  #sceneKey = "";
  /** The house and labyrinth flags of the last frame. */
  #indoors = "";
  #mazeLayout: FrameMazeLayout | null = null;
  #eyeGeometryKey = "";

  constructor(
    bridge: GodotBridge,
    camera: FollowCamera,
    cameraState: Pick<CameraState, "perspective">,
    window = new OutdoorWindow(),
  ) {
    this.#bridge = bridge;
    this.#camera = camera;
    this.#cameraState = cameraState;
    this.window = window;
  }

  /** The next frame, or nothing while the renderer is not ready for one. */
  next(state: WorldRenderState, dtSeconds: number, view: ViewSize): SceneFrame | undefined {
    this.shownState = null;
    if (this.#bridge.terrainSeq !== this.#bridge.terrainApplied) return undefined;
    this.#enterScene(state);
    const structures = structuresInSight(state);
    const followed = this.#followActor(state, dtSeconds);
    this.#noteDoorway(state);
    if (sceneSpaceOf(state) === "world" && !this.#standOnGround(state, structures, view)) return undefined;
    this.shownState = state;
    return this.#build(state, structures, followed, view);
  }

  /** The renderer begins anew, with nothing. */
  forgetWhatWasTold(): void {
    this.#scenery.isNews = true;
    this.#mazeLayout = null;
    this.#lists.forget();
  }

  takeTerrainEdit(edit: Partial<TerrainUpdate>): void {
    this.ground.clear();
    if (this.window.takeEdit(edit)) this.#forgetPositions();
  }

  /** Where the expedition's cutter lies, if one boards it here. */
  cutterBerth(state: WorldRenderState): CutterBerth | undefined {
    const skiff = skiffTarget(state);
    return skiff && this.#berthOf(skiff.x, skiff.y);
  }

  #enterScene(state: WorldRenderState): void {
    const key = sceneKeyOf(state);
    if (key === this.#sceneKey) return;
    this.window.withdraw(this.#bridge);
    this.#sceneKey = key;
    this.sceneSeq++;
  }

  /** Only outdoors there is somebody to follow. */
  #followActor(state: WorldRenderState, dtSeconds: number): ActorRenderRecord | undefined {
    const isOutdoors = sceneSpaceOf(state) === "world";
    const actor = isOutdoors
      ? state.actors.find(({ isSelf, id }) => isSelf || id === state.selfId)
      : undefined;
    this.#camera.track(
      actor?.id ?? "",
      actor ? (actor.yaw ?? facingToYaw(actor.facing)) : 0,
      actor?.moving ?? false,
      Boolean(state.reducedMotion),
      dtSeconds,
      actor ? this.#cameraState.perspective : "third-person",
    );
    return actor;
  }

  /** Somebody who went in or out sees other things, which the renderer may have thrown away. */
  #noteDoorway({ inCabin, tunnelMaze }: WorldRenderState): void {
    const indoors = `${inCabin}:${Boolean(tunnelMaze)}`;
    if (indoors === this.#indoors) return;
    this.#indoors = indoors;
    this.#scenery.isNews = true;
    this.#mazeLayout = null;
    this.#bridge.mazeLayoutAck = "";
    this.#lists.forgetStructures();
  }

  /** Whether what the renderer wrote is about the scene and the ground that the page now has. */
  isInScene({ sceneSeq, originSeq }: { sceneSeq: number; originSeq: number }): boolean {
    return sceneSeq === this.sceneSeq && originSeq === this.window.originSeq;
  }

  /** Whether there is ground to show. */
  #standOnGround(
    state: WorldRenderState,
    structures: readonly StructureRenderRecord[],
    { clientWidth: cssWidth }: ViewSize,
  ): boolean {
    const { cameraWX, cameraWY, zoom } = state;
    const ground = this.window.update(this.#bridge, { cameraWX, cameraWY, zoom, cssWidth, structures });
    if (ground === "waiting") return false;
    if (ground === "adopted") this.#forgetPositions();
    this.#scenery.sync(cameraWX, cameraWY, this.window, this.ground.heightAt);
    this.groundY = Math.max(0.2, this.ground.heightAt(cameraWX, cameraWY));
    return true;
  }

  #build(
    state: WorldRenderState,
    structures: readonly StructureRenderRecord[],
    followed: ActorRenderRecord | undefined,
    { clientHeight: cssHeight }: ViewSize,
  ): SceneFrame {
    const { origin, originSeq } = this.window;
    this.#lists.look(state, structures, `${this.#sceneKey}|${originSeq}`);
    const eyeGeometryRevision = this.#reviseEyeGeometry(state);
    const isUnseen = eyeGeometryRevision !== 0 && eyeGeometryRevision !== this.#bridge.eyeGeometryAck;
    const frame = buildSceneFrame(state, {
      cssHeight,
      origin,
      originSeq,
      sceneSeq: this.sceneSeq,
      eyeGeometryRevision,
      ground: this.ground,
      followActor: followed?.id ?? "",
      perspective: this.#camera.firstPerson ? "first-person" : "third-person",
      cameraYaw: this.#camera.yaw,
      cameraTilt: this.#camera.tilt,
      cutterBerth: this.cutterBerth(state),
    });
    this.#attachMaze(frame, state);
    const place = { origin, heightAt: this.ground.heightAt, reducedMotion: Boolean(state.reducedMotion) };
    this.#lists.attach(frame, place, this.#bridge.structuresAck, isUnseen);
    this.#attachScenery(frame, state, isUnseen);
    return frame;
  }

  /** The revision of what one can aim at; 0 where the renderer need not say where it stands. */
  #reviseEyeGeometry(state: WorldRenderState): number {
    const isOutdoors = sceneSpaceOf(state) === "world";
    const skiff = skiffTarget(state);
    const aims = `${this.#lists.aimKey}|${this.#scenery.key}|${skiff?.x}:${skiff?.y}`;
    const key = isOutdoors ? `${this.sceneSeq}|${this.window.originSeq}|${aims}` : "";
    if (key !== this.#eyeGeometryKey) {
      this.#eyeGeometryKey = key;
      this.#eyeGeometryRevision++;
    }
    return isOutdoors ? this.#eyeGeometryRevision : 0;
  }

  #attachMaze(frame: SceneFrame, { tunnelMaze }: WorldRenderState): void {
    if (!tunnelMaze) return;
    const signature = mazeSignature(tunnelMaze);
    if (this.#mazeLayout?.signature !== signature) this.#mazeLayout = frameMazeLayout(tunnelMaze, signature);
    if (this.#bridge.mazeLayoutAck !== signature) frame.maze = this.#mazeLayout;
  }

  #attachScenery(frame: SceneFrame, { inCabin, cameraWX, cameraWY }: WorldRenderState, all: boolean): void {
    if (!this.#scenery.isNews && !all) return;
    this.#scenery.isNews = false;
    frame.features = inCabin ? [] : this.#scenery.features;
    if (!inCabin) frame.waterFeatures = buildNearbyWaterFeatures(cameraWX, cameraWY, this.window);
  }

  /** The ground or its origin is another, and with it where everything stands. */
  #forgetPositions(): void {
    this.#scenery.forget();
    this.#lists.forget();
  }
}

/** Where the cutter is boarded; outdoors only. */
function skiffTarget(state: WorldRenderState) {
  if (sceneSpaceOf(state) !== "world") return undefined;
  return state.worldTargets?.find(({ id }) => id === COASTAL_SKIFF);
}

function sceneKeyOf(state: WorldRenderState): string {
  const { sceneContext = "", tunnelMaze, observatory, passage, inCabin, interiorKind = "CABIN" } = state;
  const prefix = `${sceneContext}/`;
  if (tunnelMaze) return `${prefix}maze:${tunnelMaze.runId}`;
  if (observatory) return `${prefix}observatory:${observatory.encounter.id}:${observatory.encounter.stage}`;
  if (passage) return `${prefix}passage`;
  return inCabin ? `${prefix}interior:${interiorKind}` : `${prefix}world`;
}
