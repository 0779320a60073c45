import type { FollowCamera } from "../../engine3d/followCamera";
import { isEditableTarget } from "../../page/isEditableTarget";

const ZOOM_STEP = 1.3;
const TURN_KEYS: ReadonlySet<string> = new Set(["[", "]"]);
const TILT_KEYS: ReadonlySet<string> = new Set(["PageUp", "PageDown"]);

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
  /** By their places: a key that comes up while Shift is down has another text than when it went down. */
  readonly #held = new Map<string, string>();

  constructor(camera: FollowCamera | undefined, hooks: CameraKeyHooks, signal: AbortSignal) {
    this.#camera = camera;
    this.#hooks = hooks;
    window.addEventListener("keydown", (event) => this.#press(event), { signal, capture: true });
    window.addEventListener("keyup", ({ code }) => this.#held.delete(code) && this.#turn(), { signal });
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
    if (event.code === "KeyE" && hooks.onAimSelect && hooks.canLookInFirstPerson()) {
      takeKey(event);
      if (!event.repeat) hooks.onAimSelect();
    } else if (this.#turnsCamera(keyOf(event))) {
      event.preventDefault();
      if (event.repeat) return;
      this.#held.set(event.code, keyOf(event));
      this.#turn();
    } else if (this.#zooms(event.key)) {
      event.preventDefault();
    }
  }

  #turnsCamera(key: string): boolean {
    if (!this.#camera?.active) return false;
    return TURN_KEYS.has(key) || (TILT_KEYS.has(key) && this.#camera.firstPerson);
  }

  /** Answers whether the key was one of its own. */
  #zooms(key: string): boolean {
    if (key === "+" || key === "=") this.#hooks.zoom(ZOOM_STEP);
    else if (key === "-" || key === "_") this.#hooks.zoom(1 / ZOOM_STEP);
    else if (key === "0") this.#hooks.recentre();
    else return false;
    return true;
  }

  #turn(): void {
    const keys = [...this.#held.values()];
    const held = (key: string) => (keys.includes(key) ? 1 : 0);
    this.#camera?.turnWithKeys(held("[") - held("]"), held("PageDown") - held("PageUp"));
  }
}

/** One turns in a sprint too, with Shift held. */
function keyOf({ key }: KeyboardEvent): string {
  return key === "{" ? "[" : key === "}" ? "]" : key;
}

function takeKey(event: KeyboardEvent): void {
  event.preventDefault();
  event.stopImmediatePropagation();
}
