import type { Point } from "@brindova/content/world-geography/units";
import { CameraState } from "./cameraState";
import { FollowCamera } from "./followCamera";
import { cutterBerthCache } from "./frameRecords/cutter";
import type { FrameMazeLayout, SceneFrame } from "./frameTypes";
import { GodotLoader } from "./godotLoader";
import { Ground } from "./ground";
import { createGodotBridge, type GodotBridge } from "./mailbox";
import { OutdoorWindow } from "./OutdoorWindow";
import { showContextLost } from "./overlays";
import {
  type ActorAnchor,
  actorAnchors,
  type ProjectedWorldPoint,
  worldPointsOnScreen,
} from "./picking/anchors";
import type { PickContext, PickResult } from "./picking/context";
import { isAimed, pickAt } from "./picking/pick";
import type { CameraPose } from "./picking/projection";
import { type EyeGeometry, type HostileBodies, MailboxRecord, type WildlifeAgents } from "./picking/records";
import type {
  ActorRenderRecord,
  StructureRenderRecord,
  WorldRenderState,
  WorldTargetRecord,
} from "./renderState";
import { buildSceneFrame, COASTAL_SKIFF } from "./sceneFrame/build";
import { FrameLists, structuresInSight } from "./sceneFrame/FrameLists";
import { frameMazeLayout, mazeSignature } from "./sceneFrame/maze";
import { sceneSpaceOf } from "./sceneFrame/spaces";
import { buildNearbyWaterFeatures, SceneryWatch } from "./scenery";
import type { TerrainUpdate } from "./terrainWindow";
import { facingToYaw } from "./windowCoords";
import { type PredatorEvent, WorldObjects } from "./worldObjects";

const TERRAIN_UPDATED = "brindova:terrain-updated";
const SMALL_SCREEN_PX = 768;

/**
 * The page's side of the 3D view: it owns the canvas, starts the renderer, keeps ground under the camera and publishes
 * one frame for every state that a scene hands over.
 */
export class WorldEngine3D {
  readonly canvas: HTMLCanvasElement;
  readonly followCamera = new FollowCamera();
  readonly cameraState = new CameraState();
  readonly #parent: HTMLElement;
  readonly #bridge: GodotBridge = createGodotBridge();
  readonly #loader: GodotLoader;
  readonly #window = new OutdoorWindow();
  readonly #ground = new Ground();
  readonly #scenery = new SceneryWatch();
  readonly #lists = new FrameLists();
  readonly #berthOf = cutterBerthCache();
  readonly #objects = new WorldObjects(this.#bridge, this.#window);
  readonly #poseRecord = new MailboxRecord<CameraPose>();
  readonly #eyeGeometryRecord = new MailboxRecord<EyeGeometry>();
  readonly #hostileRecord = new MailboxRecord<HostileBodies>();
  readonly #wildlifeRecord = new MailboxRecord<WildlifeAgents>();
  readonly #listeners = new AbortController();
  #sizeObserver: ResizeObserver | null = null;
  #removeContextNotice: (() => void) | null = null;
  #disposed = false;

  #sceneKey = "";
  #sceneSeq = 0;
  /** The house and labyrinth flags of the last frame. */
  #indoors = "";
  #mazeLayout: FrameMazeLayout | null = null;
  #eyeGeometryKey = "";
  #eyeGeometryRevision = 0;
  /** The state that the renderer shows; nothing while frames are held back. */
  #lastState: WorldRenderState | null = null;
  /** Under the camera, in metres. */
  #groundY = 1;

  constructor(parent: HTMLElement) {
    this.#parent = parent;
    this.canvas = makeCanvas();
    parent.append(this.canvas);
    this.#listen();
    this.#loader = new GodotLoader(parent, this.canvas, this.#bridge);
    this.resize(
      Math.max(320, parent.clientWidth || window.innerWidth || 1280),
      Math.max(240, parent.clientHeight || window.innerHeight || 720),
    );
    this.#observeSize();
    void this.#loader.start(() => this.#forgetWhatWasTold());
  }

  /** Fits the picture to the canvas's size, which is given in CSS pixels. */
  resize(cssWidth: number, cssHeight: number): void {
    if (this.#disposed) return;
    const isSmall = window.innerWidth <= SMALL_SCREEN_PX || /Mobi|Android/i.test(navigator.userAgent);
    const ratio = Math.min(window.devicePixelRatio || 1, isSmall ? 1.5 : 2);
    const width = Math.max(1, Math.round(cssWidth * ratio));
    const height = Math.max(1, Math.round(cssHeight * ratio));
    // Setting a size clears the canvas.
    if (this.canvas.width !== width) this.canvas.width = width;
    if (this.canvas.height !== height) this.canvas.height = height;
  }

  /** The height of the ground at a point of the open world, in metres. */
  sampleHeight(wx: number, wy: number): number {
    return this.#ground.heightAt(wx, wy);
  }

  /** One display frame. */
  render(state: WorldRenderState, dtSeconds: number): void {
    if (this.#disposed) return;
    this.#loader.revealPresentedWorld();
    if (this.#bridge.terrainSeq !== this.#bridge.terrainApplied) {
      this.#lastState = null;
      return;
    }
    this.#enterScene(state);
    this.#lastState = state;
    const structures = structuresInSight(state);
    const followed = this.#followActor(state, dtSeconds);
    this.#noteDoorway(state);
    if (sceneSpaceOf(state) === "world" && !this.#standOnGround(state, structures)) {
      this.#lastState = null;
      return;
    }
    this.#loader.publishFrame(this.#buildFrame(state, structures, followed));
  }

  /** The view on the screen, unless the renderer has yet to draw what the page now believes. */
  currentCamera(): CameraPose | null {
    if (!this.#lastState) return null;
    const pose = this.#poseRecord.read(this.#bridge.camJson);
    const isCurrent =
      pose?.sceneSeq === this.#sceneSeq &&
      pose.originSeq === this.#window.originSeq &&
      Boolean(pose.firstPerson) === this.followCamera.firstPerson &&
      pose.viewportWidth === this.canvas.width &&
      pose.viewportHeight === this.canvas.height;
    return isCurrent ? pose : null;
  }

  hasCurrentProjection(): boolean {
    return this.currentCamera() !== null;
  }

  currentPickGeometry(): EyeGeometry | null {
    const geometry = this.#eyeGeometryRecord.read(this.#bridge.eyeGeometryJson);
    return geometry?.revision === this.#eyeGeometryRevision ? geometry : null;
  }

  /** What lies under a point of the page; `manageBuilding` for the long press that opens a building's menu. */
  pick(clientX: number, clientY: number, manageBuilding = false): PickResult | undefined {
    const context = this.#pickContext();
    return context ? pickAt(context, clientX, clientY, manageBuilding) : undefined;
  }

  pickSceneCenter(): PickResult | undefined {
    const { left, top, width, height } = this.canvas.getBoundingClientRect();
    return this.pick(left + width / 2, top + height / 2);
  }

  /** What somebody in the first person could use by looking at it. */
  pickAtReticle(): PickResult | undefined {
    const pick = this.pickSceneCenter();
    return pick && isAimed(pick) ? pick : undefined;
  }

  /** Where people's names and words belong on the screen. */
  projectActorAnchors(ids: Iterable<string>, headOffset = 3.15): Map<string, ActorAnchor> {
    const context = this.#pickContext();
    const { width, height } = this.#cssSize();
    return context && width > 0 && height > 0
      ? actorAnchors(context, ids, width, height, headOffset)
      : new Map();
  }

  /** Outdoors only. Points are given in world units. */
  projectWorldPoints(points: readonly (Point & { id: string })[]): Map<string, ProjectedWorldPoint> {
    const context = this.#pickContext();
    const { width, height } = this.#cssSize();
    const isOutdoors = context && sceneSpaceOf(context.state) === "world";
    return isOutdoors && width > 0 && height > 0
      ? worldPointsOnScreen(context, points, width, height)
      : new Map();
  }

  /** Whether something of the renderer's stands there. The radius is in metres. */
  isBlockedByWorldObject(wx: number, wy: number, radius = 0.42): boolean {
    return this.#objects.isBlocked(wx, wy, radius);
  }

  resolveWorldObjectCollision(wx: number, wy: number, radius = 0.48): Point & { collided: boolean } {
    return this.#objects.resolve(wx, wy, radius);
  }

  constrainCanopyRampMovement(wx: number, wy: number): Point & { constrained: boolean } {
    return this.#objects.constrain(wx, wy);
  }

  pollPredatorEvent(): PredatorEvent | null {
    return this.#objects.pollPredatorEvent();
  }

  /** Tells the renderer that the player turned to one of its creatures. */
  interactWildlife(agentId: string): void {
    if (!agentId) return;
    this.#bridge.wildlifeInteractId = agentId;
    this.#bridge.wildlifeInteractSeq++;
  }

  dispose(): void {
    if (this.#disposed) return;
    this.#disposed = true;
    this.#lastState = null;
    this.#window.dispose();
    this.#sizeObserver?.disconnect();
    this.#listeners.abort();
    this.#loader.dispose();
    this.#removeContextNotice?.();
    if (this.canvas.parentElement === this.#parent) this.canvas.remove();
  }

  #pickContext(): PickContext | null {
    const pose = this.currentCamera();
    const state = this.#lastState;
    if (!pose || !state) return null;
    const skiff = skiffTarget(state);
    return {
      state,
      pose,
      rectangle: this.canvas.getBoundingClientRect(),
      origin: this.#window.origin,
      halfSize: this.#window.halfSize,
      groundY: this.#groundY,
      heightAt: this.#ground.heightAt,
      geometry: this.currentPickGeometry(),
      hostiles: this.#hostileRecord.read(this.#bridge.hostileJson),
      wildlife: this.#wildlifeRecord.read(this.#bridge.wildlifeJson),
      skiffBerth: skiff && this.#berthOf(skiff.x, skiff.y),
    };
  }

  /** A hidden canvas has none of its own. */
  #cssSize(): { width: number; height: number } {
    const { clientWidth, clientHeight } = this.canvas.clientWidth > 0 ? this.canvas : this.#parent;
    return { width: clientWidth, height: clientHeight };
  }

  #enterScene(state: WorldRenderState): void {
    const key = sceneKeyOf(state);
    if (key === this.#sceneKey) return;
    this.#window.withdraw(this.#bridge);
    this.#sceneKey = key;
    this.#sceneSeq++;
  }

  /** Only outdoors there is somebody to follow. */
  #followActor(state: WorldRenderState, dtSeconds: number): ActorRenderRecord | undefined {
    const isOutdoors = sceneSpaceOf(state) === "world";
    const actor = isOutdoors
      ? state.actors.find(({ isSelf, id }) => isSelf || id === state.selfId)
      : undefined;
    const perspective = actor ? this.cameraState.perspective : "third-person";
    this.followCamera.track(
      actor?.id ?? "",
      actor ? (actor.yaw ?? facingToYaw(actor.facing)) : 0,
      actor?.moving ?? false,
      Boolean(state.reducedMotion),
      dtSeconds,
      perspective,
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

  /** Whether there is ground to show. */
  #standOnGround(state: WorldRenderState, structures: readonly StructureRenderRecord[]): boolean {
    const { cameraWX, cameraWY, zoom } = state;
    const view = { cameraWX, cameraWY, zoom, cssWidth: this.canvas.clientWidth, structures };
    const ground = this.#window.update(this.#bridge, view);
    if (ground === "waiting") return false;
    if (ground === "adopted") this.#forgetPositions();
    this.#scenery.sync(cameraWX, cameraWY, this.#window, this.#ground.heightAt);
    this.#groundY = Math.max(0.2, this.sampleHeight(cameraWX, cameraWY));
    return true;
  }

  #buildFrame(
    state: WorldRenderState,
    structures: readonly StructureRenderRecord[],
    followed: ActorRenderRecord | undefined,
  ): SceneFrame {
    const { origin, originSeq } = this.#window;
    const isOutdoors = sceneSpaceOf(state) === "world";
    this.#lists.look(state, structures, `${this.#sceneKey}|${originSeq}`);
    const skiff = skiffTarget(state);
    const aimKey = `${this.#lists.aimKey}|${this.#scenery.key}|${skiff?.x}:${skiff?.y}`;
    const eyeGeometryRevision = this.#reviseEyeGeometry(isOutdoors ? `${this.#sceneSeq}|${aimKey}` : "");
    const isUnseen = eyeGeometryRevision !== 0 && eyeGeometryRevision !== this.#bridge.eyeGeometryAck;

    const frame = buildSceneFrame(state, {
      cssHeight: this.canvas.clientHeight,
      origin,
      originSeq,
      sceneSeq: this.#sceneSeq,
      eyeGeometryRevision,
      ground: this.#ground,
      followActor: followed?.id ?? "",
      perspective: this.followCamera.firstPerson ? "first-person" : "third-person",
      cameraYaw: this.followCamera.yaw,
      cameraTilt: this.followCamera.tilt,
      cutterBerth: skiff && this.#berthOf(skiff.x, skiff.y),
    });
    this.#attachMaze(frame, state);
    const place = { origin, heightAt: this.#ground.heightAt, reducedMotion: Boolean(state.reducedMotion) };
    this.#lists.attach(frame, place, this.#bridge.structuresAck, isUnseen);
    this.#attachScenery(frame, state, isUnseen);
    return frame;
  }

  /** The revision of what one can aim at; 0 where the renderer need not say where it stands. */
  #reviseEyeGeometry(key: string): number {
    if (key !== this.#eyeGeometryKey) {
      this.#eyeGeometryKey = key;
      this.#eyeGeometryRevision++;
    }
    return key ? this.#eyeGeometryRevision : 0;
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
    if (!inCabin) frame.waterFeatures = buildNearbyWaterFeatures(cameraWX, cameraWY, this.#window);
  }

  #forgetWhatWasTold(): void {
    this.#scenery.isNews = true;
    this.#mazeLayout = null;
    this.#lists.forget();
  }

  /** The ground or its origin is another, and with it where everything stands. */
  #forgetPositions(): void {
    this.#scenery.forget();
    this.#lists.forget();
  }

  #listen(): void {
    const { signal } = this.#listeners;
    window.addEventListener(TERRAIN_UPDATED, (event) => this.#takeTerrainEdit(event), { signal });
    this.canvas.addEventListener("webglcontextlost", (event) => this.#pause(event), { signal });
    this.canvas.addEventListener("webglcontextrestored", () => this.#resume(), { signal });
  }

  #takeTerrainEdit(event: Event): void {
    const edit = (event as CustomEvent<Partial<TerrainUpdate> | null>).detail ?? {};
    this.#ground.clear();
    if (this.#window.takeEdit(edit)) this.#forgetPositions();
  }

  #pause(event: Event): void {
    // Otherwise the browser never gives the graphics back.
    event.preventDefault();
    this.#removeContextNotice ??= showContextLost(this.#parent);
  }

  #resume(): void {
    this.#removeContextNotice?.();
    this.#removeContextNotice = null;
    this.#forgetWhatWasTold();
  }

  #observeSize(): void {
    if (typeof ResizeObserver === "undefined") return;
    this.#sizeObserver = new ResizeObserver((entries) => {
      for (const { contentRect } of entries) {
        if (contentRect.width > 0 && contentRect.height > 0)
          this.resize(contentRect.width, contentRect.height);
      }
    });
    this.#sizeObserver.observe(this.#parent);
  }
}

/** Where the cutter is boarded; outdoors only. */
function skiffTarget(state: WorldRenderState): WorldTargetRecord | undefined {
  if (sceneSpaceOf(state) !== "world") return undefined;
  return state.worldTargets?.find(({ id }) => id === COASTAL_SKIFF);
}

function makeCanvas(): HTMLCanvasElement {
  const canvas = document.createElement("canvas");
  canvas.className = "brindova-3d-canvas";
  canvas.id = "brindova-godot-canvas";
  const filling = { position: "absolute", inset: "0", width: "100%", height: "100%", touchAction: "none" };
  Object.assign(canvas.style, filling);
  return canvas;
}

function sceneKeyOf(state: WorldRenderState): string {
  const { sceneContext = "", tunnelMaze, observatory, passage, inCabin, interiorKind = "CABIN" } = state;
  const prefix = `${sceneContext}/`;
  if (tunnelMaze) return `${prefix}maze:${tunnelMaze.runId}`;
  if (observatory) return `${prefix}observatory:${observatory.encounter.id}:${observatory.encounter.stage}`;
  if (passage) return `${prefix}passage`;
  return inCabin ? `${prefix}interior:${interiorKind}` : `${prefix}world`;
}
