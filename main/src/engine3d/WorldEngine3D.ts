import type { Cover } from "@brindova/content/name-size";
import type { Point } from "@brindova/content/world-geography/units";
import { listen } from "../page/events";
import { CameraState } from "./cameraState";
import { FollowCamera } from "./followCamera";
import { GodotLoader } from "./godotLoader";
import { LateViews } from "./LateViews";
import { createGodotBridge } from "./mailbox";
import { showContextLost } from "./overlays";
import {
  type ActorAnchor,
  actorAnchors,
  type ProjectedWorldPoint,
  type ViewContext,
  worldPointsOnScreen,
} from "./picking/anchors";
import type { PickContext, PickResult } from "./picking/context";
import { isAimed, pickAt } from "./picking/pick";
import type { CameraPose } from "./picking/projection";
import {
  type EyeGeometry,
  type HostileBodies,
  MailboxRecord,
  type SmallPlants,
  type WildlifeAgents,
} from "./picking/records";
import type { WorldRenderState } from "./renderState";
import { sceneSpaceOf } from "./sceneFrame/spaces";
import { WorldFrames } from "./WorldFrames";
import { type PredatorEvent, WorldObjects } from "./worldObjects";

const SMALL_SCREEN_PX = 768;

/**
 * The page's side of the 3D view: it owns the canvas, starts the renderer, publishes a frame for every state that a
 * scene hands over, and answers what lies where on the screen and in the way.
 */
export class WorldEngine3D {
  readonly canvas = makeCanvas();
  readonly followCamera = new FollowCamera();
  readonly cameraState = new CameraState();
  readonly #parent: HTMLElement;
  readonly #bridge = createGodotBridge();
  readonly #loader: GodotLoader;
  readonly #frames = new WorldFrames(this.#bridge, this.followCamera, this.cameraState);
  readonly #objects = new WorldObjects(this.#bridge, this.#frames.window);
  readonly #pose = new MailboxRecord<CameraPose>();
  readonly #lateViews = new LateViews();
  readonly #latePose = new MailboxRecord<CameraPose>();
  readonly #eyeGeometry = new MailboxRecord<EyeGeometry>();
  readonly #hostiles = new MailboxRecord<HostileBodies>();
  readonly #wildlife = new MailboxRecord<WildlifeAgents>();
  readonly #plants = new MailboxRecord<SmallPlants>();
  readonly #listeners = new AbortController();
  #sizeObserver: ResizeObserver | null = null;
  /** Of the canvas, in CSS pixels. Asking the page for it on every display frame would have it lay itself out. */
  #shown = { clientWidth: 0, clientHeight: 0 };
  #removeContextNotice: (() => void) | null = null;
  #disposed = false;

  constructor(parent: HTMLElement) {
    this.#parent = parent;
    parent.append(this.canvas);
    this.#listen();
    this.#loader = new GodotLoader(parent, this.canvas, this.#bridge);
    this.resize(
      Math.max(320, parent.clientWidth || window.innerWidth || 1280),
      Math.max(240, parent.clientHeight || window.innerHeight || 720),
    );
    this.#observeSize();
    void this.#loader.start(() => this.#frames.forgetWhatWasTold());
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
    return this.#frames.ground.heightAt(wx, wy);
  }

  /** One display frame. */
  render(state: WorldRenderState, dtSeconds: number): void {
    if (this.#disposed) return;
    this.#loader.revealPresentedWorld();
    const frame = this.#frames.next(state, dtSeconds, this.#shown);
    if (frame) this.#loader.publishFrame(frame);
    const { camJson } = this.#bridge;
    this.#lateViews.note(performance.now(), camJson, this.followCamera.turnsByItself, state.npcs);
  }

  /** Tells what lies over the world. */
  keepNamesOff(covers: readonly Cover[]): void {
    this.#bridge.covers = covers;
  }

  /** The view on the screen, unless the renderer has yet to draw what the page now believes. */
  currentCamera(): CameraPose | null {
    const pose = this.#pose.read(this.#bridge.camJson);
    return this.#isOfThisScene(pose) ? pose : null;
  }

  hasCurrentProjection(): boolean {
    return this.currentCamera() !== null;
  }

  /**
   * What can be aimed at in the picture on the screen. Anyone who walks comes to new things with every other step:
   * until they are drawn, a click still means what is.
   */
  currentPickGeometry(): EyeGeometry | null {
    const geometry = this.#eyeGeometry.read(this.#bridge.eyeGeometryJson);
    return geometry && this.#frames.isInScene(geometry) ? geometry : null;
  }

  /** What a press at that time means at a point of the page. */
  pick(clientX: number, clientY: number, pressedAt = performance.now()): PickResult | undefined {
    const context = this.#pickContext(pressedAt);
    return context ? pickAt(context, clientX, clientY, false) : undefined;
  }

  /** For the long press that opens a building's menu. */
  pickBuilding(clientX: number, clientY: number): PickResult | undefined {
    const context = this.#pickContext(performance.now());
    return context ? pickAt(context, clientX, clientY, true) : undefined;
  }

  /** What a finger means there. */
  pickByFinger(clientX: number, clientY: number, pressedAt = performance.now()): PickResult | undefined {
    const context = this.#pickContext(pressedAt);
    return context ? pickAt({ ...context, byFinger: true }, clientX, clientY) : undefined;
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

  /** Where people's names and words belong on the screen: over their heads, by so many metres. */
  projectActorAnchors(ids: Iterable<string>, headOffset = 3.15): Map<string, ActorAnchor> {
    const view = this.#viewContext();
    const { width, height } = this.#cssSize();
    return view && width > 0 && height > 0 ? actorAnchors(view, ids, width, height, headOffset) : new Map();
  }

  /** Outdoors only. Points are given in world units. */
  projectWorldPoints(points: readonly (Point & { id: string })[]): Map<string, ProjectedWorldPoint> {
    const view = this.#viewContext();
    const { width, height } = this.#cssSize();
    const isOutdoors = view && sceneSpaceOf(view.state) === "world";
    return isOutdoors && width > 0 && height > 0
      ? worldPointsOnScreen(view, points, width, height)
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

  /** Takes away the card that covers the world until there is a picture of it. */
  uncover(): void {
    this.#loader.uncover();
  }

  dispose(): void {
    if (this.#disposed) return;
    this.#disposed = true;
    this.#frames.shownState = null;
    this.#frames.window.dispose();
    this.#sizeObserver?.disconnect();
    this.#listeners.abort();
    this.#loader.dispose();
    this.#removeContextNotice?.();
    if (this.canvas.parentElement === this.#parent) this.canvas.remove();
  }

  #viewContext(): ViewContext | null {
    const pose = this.currentCamera();
    const { shownState: state, window, ground } = this.#frames;
    return pose && state ? { state, pose, origin: window.origin, heightAt: ground.heightAt } : null;
  }

  #isOfThisScene(pose: CameraPose | null): boolean {
    return (
      this.#frames.shownState !== null &&
      pose !== null &&
      this.#frames.isInScene(pose) &&
      Boolean(pose.firstPerson) === this.followCamera.firstPerson &&
      pose.viewportWidth === this.canvas.width &&
      pose.viewportHeight === this.canvas.height
    );
  }

  #pickContext(pressedAt: number): PickContext | null {
    const view = this.#viewContext();
    const latePose = this.#latePose.read(this.#lateViews.meantBy(pressedAt) ?? "");
    return (
      view && {
        ...view,
        pose: latePose && this.#isOfThisScene(latePose) ? latePose : view.pose,
        rectangle: this.canvas.getBoundingClientRect(),
        covers: this.#bridge.covers,
        halfSize: this.#frames.window.halfSize,
        groundY: this.#frames.groundY,
        geometry: this.currentPickGeometry(),
        hostiles: this.#hostiles.read(this.#bridge.hostileJson),
        wildlife: this.#wildlife.read(this.#bridge.wildlifeJson),
        lateNpcs: this.#lateViews.npcsBefore(pressedAt),
        plants: this.#plants.read(this.#bridge.plantsJson ?? ""),
        skiffBerth: this.#frames.cutterBerth(view.state),
      }
    );
  }

  /** A hidden canvas has none of its own. */
  #cssSize(): { width: number; height: number } {
    const { clientWidth, clientHeight } = this.#shown.clientWidth > 0 ? this.#shown : this.#parent;
    return { width: clientWidth, height: clientHeight };
  }

  #listen(): void {
    const { signal } = this.#listeners;
    listen("terrain-updated", (edit) => this.#frames.takeTerrainEdit(edit), signal);
    this.canvas.addEventListener("webglcontextlost", (event) => this.#pause(event), { signal });
    this.canvas.addEventListener("webglcontextrestored", () => this.#resume(), { signal });
  }

  #pause(event: Event): void {
    // Otherwise the browser never gives the graphics back.
    event.preventDefault();
    this.#removeContextNotice ??= showContextLost(this.#parent);
  }

  #resume(): void {
    this.#removeContextNotice?.();
    this.#removeContextNotice = null;
    this.#frames.forgetWhatWasTold();
  }

  #observeSize(): void {
    this.#measure();
    if (typeof ResizeObserver === "undefined") return;
    this.#sizeObserver = new ResizeObserver((entries) => {
      this.#measure();
      for (const { target, contentRect } of entries) {
        const isSeen = contentRect.width > 0 && contentRect.height > 0;
        if (target === this.#parent && isSeen) this.resize(contentRect.width, contentRect.height);
      }
    });
    this.#sizeObserver.observe(this.#parent);
    this.#sizeObserver.observe(this.canvas);
  }

  #measure(): void {
    const { clientWidth, clientHeight } = this.canvas;
    this.#shown = { clientWidth, clientHeight };
  }
}

function makeCanvas(): HTMLCanvasElement {
  const canvas = document.createElement("canvas");
  canvas.className = "brindova-3d-canvas";
  canvas.id = "brindova-godot-canvas";
  const filling = { position: "absolute", inset: "0", width: "100%", height: "100%", touchAction: "none" };
  Object.assign(canvas.style, filling);
  return canvas;
}
