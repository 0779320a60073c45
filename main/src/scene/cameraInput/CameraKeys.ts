import type { FollowCamera } from "../../engine3d/followCamera";
import { isEditableTarget } from "../../page/isEditableTarget";
import { keyAsked } from "../keyAsked";

const ZOOM_STEP = 1.3;
const TURN_KEYS: ReadonlySet<string> = new Set(["[", "]"]);
const TILT_KEYS: ReadonlySet<string> = new Set(["pageup", "pagedown"]);

export interface CameraKeyHooks {
  enabled(): boolean;
  /** Escape ends it. */
  isLooking(): boolean;
  canLookInFirstPerson(): boolean;
  interrupt(): void;
  zoom(factor: number): void;
  recentre(): void;
  onAimSelect?: () => void;
}

/** The keys that turn and zoom the camera, use what the reticle points at, and end a look. */
export class CameraKeys {
  readonly #camera: FollowCamera | undefined;
  readonly #hooks: CameraKeyHooks;
  /** What they ask for, by their places: those are the same when they come up. */
  readonly #held = new Map<string, string>();

  constructor(camera: FollowCamera | undefined, hooks: CameraKeyHooks, signal: AbortSignal) {
    this.#camera = camera;
    this.#hooks = hooks;
    window.addEventListener("keydown", (event) => this.#press(event), { signal, capture: true });
    window.addEventListener("keyup", ({ code }) => this.#release(code), { signal });
  }

  get isTurning(): boolean {
    return this.#held.size > 0;
  }

  letGo(): void {
    this.#held.clear();
    this.#turn();
  }

  #press(event: KeyboardEvent): void {
    const hooks = this.#hooks;
    const isTurning = this.isTurning && this.#camera?.firstPerson;
    if (event.key === "Escape" && (hooks.isLooking() || isTurning)) {
      takeKey(event);
      hooks.interrupt();
      return;
    }
    if (!hooks.enabled() || event.ctrlKey || event.metaKey || event.altKey || isEditableTarget(event.target))
      return;
    const key = keyAsked(event);
    if (event.code === "KeyE" && hooks.onAimSelect && hooks.canLookInFirstPerson()) {
      takeKey(event);
      if (!event.repeat) hooks.onAimSelect();
    } else if (this.#turnsCamera(key)) {
      event.preventDefault();
      if (event.repeat) return;
      this.#held.set(event.code, key);
      this.#turn();
    } else if (this.#zooms(key)) {
      event.preventDefault();
    }
  }

  #release(code: string): void {
    // On a Mac no key is heard to come up while Cmd is down.
    if (/^Meta/.test(code)) this.letGo();
    else if (this.#held.delete(code)) this.#turn();
  }

  #turnsCamera(key: string): boolean {
    if (!this.#camera?.active) return false;
    return TURN_KEYS.has(key) || (TILT_KEYS.has(key) && this.#camera.firstPerson);
  }

  /** Answers whether the key was one of its own. */
  #zooms(key: string): boolean {
    if (key === "=") this.#hooks.zoom(ZOOM_STEP);
    else if (key === "-") this.#hooks.zoom(1 / ZOOM_STEP);
    else if (key === "0") this.#hooks.recentre();
    else return false;
    return true;
  }

  #turn(): void {
    const keys = [...this.#held.values()];
    const held = (key: string) => (keys.includes(key) ? 1 : 0);
    this.#camera?.turnWithKeys(held("[") - held("]"), held("pagedown") - held("pageup"));
  }
}

function takeKey(event: KeyboardEvent): void {
  event.preventDefault();
  event.stopImmediatePropagation();
}
