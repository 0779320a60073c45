import type { Perspective } from "./frameTypes";
import { clampZoom, MAX_WORLD_ZOOM, THIRD_PERSON_ZOOM_CAP, type ZoomKind } from "./sceneView";

/** Zooming out to here leaves the first person. */
export const FIRST_PERSON_EXIT_ZOOM = 5.65;

const VIEW_KEY = "brindova.camera.view";
/** Of earlier versions; only read. */
const PERSPECTIVE_KEY = "brindova.camera.perspective";

export type SceneKind = "world" | "interior" | "maze" | "observatory" | "passage";

export interface Framing {
  zoom?: number;
  /** Chosen by the player; otherwise the scene frames itself. */
  manualZoom: boolean;
}

/** The player's choice between the two perspectives, which is made by zooming, and each kind of scene's own zoom. */
export class CameraState {
  readonly #storage: Storage | null;
  readonly #framings = new Map<SceneKind, Framing>();
  #scene: SceneKind | null = null;
  #actor: string | null = null;
  #preference: Perspective = "third-person";
  #worldZoom: number | undefined;

  constructor(storage: Storage | null = localStorageIfAny()) {
    this.#storage = storage;
    this.#load();
  }

  get perspective(): Perspective {
    return this.#scene === "maze" ? "first-person" : this.#preference;
  }

  rememberWorldView(perspective: Perspective, zoom: number | undefined): void {
    if (perspective === this.#preference && zoom === this.#worldZoom) return;
    this.#preference = perspective;
    this.#worldZoom = zoom;
    try {
      this.#storage?.setItem(VIEW_KEY, JSON.stringify({ perspective, zoom }));
    } catch {
      // Without storage the choice lasts as long as the page.
    }
  }

  /** The zoom after a step by a factor. In the world it may change the perspective. */
  zoomBy(zoom: number, factor: number, kind: ZoomKind): number {
    const wanted = clampZoom(zoom * factor, kind);
    if (kind !== "world") return wanted;
    const view = this.#preference === "first-person" ? zoomOut(wanted) : zoomIn(wanted, zoom);
    this.rememberWorldView(view.perspective, view.zoom);
    return view.zoom;
  }

  /** Call it with the framing in use. It answers the one to use from now on, or nothing while the scene stays. */
  transition(scene: SceneKind, actor: string, current: Framing): Framing | undefined {
    if (this.#actor !== null && this.#actor !== actor) {
      this.#framings.clear();
      this.#scene = null;
    }
    this.#actor = actor;
    if (scene === this.#scene) return undefined;
    if (this.#scene) this.#framings.set(this.#scene, { zoom: current.zoom, manualZoom: current.manualZoom });
    this.#scene = scene;
    return this.#framings.get(scene) ?? this.#firstFraming(scene);
  }

  reset(): Framing {
    if (this.#scene) this.#framings.delete(this.#scene);
    if (this.#scene !== "world") return { manualZoom: false };
    if (this.#preference === "first-person") {
      this.rememberWorldView("first-person", MAX_WORLD_ZOOM);
      return { zoom: MAX_WORLD_ZOOM, manualZoom: true };
    }
    this.rememberWorldView("third-person", undefined);
    return { manualZoom: false };
  }

  #firstFraming(scene: SceneKind): Framing {
    const ownEyes = this.#preference === "first-person" ? MAX_WORLD_ZOOM : undefined;
    const zoom = scene === "world" ? (this.#worldZoom ?? ownEyes) : undefined;
    return zoom === undefined ? { manualZoom: false } : { zoom, manualZoom: true };
  }

  #load(): void {
    try {
      if (this.#storage?.getItem(PERSPECTIVE_KEY) === "first-person") this.#preference = "first-person";
      const view: unknown = JSON.parse(this.#storage?.getItem(VIEW_KEY) ?? "null");
      if (typeof view !== "object" || view === null) return;
      const { perspective, zoom } = view as { perspective?: unknown; zoom?: unknown };
      if (perspective === "first-person" || perspective === "third-person") this.#preference = perspective;
      if (typeof zoom === "number" && Number.isFinite(zoom)) this.#worldZoom = this.#fitting(zoom);
    } catch {
      // A view that cannot be read is the same as none.
    }
  }

  #fitting(zoom: number): number {
    const world = clampZoom(zoom, "world");
    return this.#preference === "first-person"
      ? Math.max(FIRST_PERSON_EXIT_ZOOM, world)
      : Math.min(THIRD_PERSON_ZOOM_CAP, world);
  }
}

interface WorldView {
  perspective: Perspective;
  zoom: number;
}

function zoomOut(wanted: number): WorldView {
  return wanted <= FIRST_PERSON_EXIT_ZOOM
    ? { perspective: "third-person", zoom: THIRD_PERSON_ZOOM_CAP }
    : { perspective: "first-person", zoom: wanted };
}

/** A step that begins further out rests at the cap, so that nobody lands in the first person by accident. */
function zoomIn(wanted: number, before: number): WorldView {
  const zoom = before < THIRD_PERSON_ZOOM_CAP ? Math.min(THIRD_PERSON_ZOOM_CAP, wanted) : wanted;
  return { perspective: zoom >= MAX_WORLD_ZOOM ? "first-person" : "third-person", zoom };
}

function localStorageIfAny(): Storage | null {
  try {
    return typeof window === "undefined" ? null : window.localStorage;
  } catch {
    return null;
  }
}
