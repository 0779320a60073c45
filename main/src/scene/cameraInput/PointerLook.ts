import type { TapCallback } from "./types";

export interface PointerLookHooks {
  active(): boolean;
  /** Whether the mouse may be captured now. */
  canCapture(): boolean;
  orbit(dx: number, dy: number): void;
  fromHud(target: EventTarget | null): boolean;
  /** The click that is coming ends a gesture and means nothing. */
  suppressClick(): boolean;
  onCaptureLost(): void;
}

/** Looks around with a captured mouse, and tells clicks from the ends of drags. */
export class PointerLook {
  readonly #canvas: HTMLElement;
  readonly #hooks: PointerLookHooks;
  #looking = false;
  #captured = false;
  #queuedTap: TapCallback | null = null;
  /** The last click did something, so that a second one makes it a double click. */
  #acted = false;

  constructor(surface: HTMLElement, canvas: HTMLElement, hooks: PointerLookHooks, signal: AbortSignal) {
    this.#canvas = canvas;
    this.#hooks = hooks;
    document.addEventListener("pointerlockchange", () => this.#changeLock(), { signal });
    window.addEventListener("mousemove", (event) => this.#look(event), { signal });
    surface.addEventListener("click", (event) => this.#click(event), { signal, capture: true });
  }

  get looking(): boolean {
    return this.#looking;
  }

  get locked(): boolean {
    return document.pointerLockElement === this.#canvas;
  }

  /** Where the browser does not give the mouse, dragging looks around all the same. */
  startLook(): void {
    this.#looking = true;
    if (document.pointerLockElement || typeof this.#canvas.requestPointerLock !== "function") return;
    void this.#requestLock();
  }

  releaseLook(): void {
    const wasLooking = this.#looking;
    this.#looking = false;
    if (wasLooking && this.locked) document.exitPointerLock();
  }

  resetClicks(): void {
    this.#queuedTap = null;
    this.#acted = false;
  }

  /** `isPlain` for a press of the left button alone. */
  pointerDown(isPlain: boolean): void {
    if (!isPlain || this.#queuedTap) this.resetClicks();
  }

  pointerUp(): void {
    if (!this.#queuedTap) this.resetClicks();
  }

  /** For the click that follows a release. */
  queueTap(callback: TapCallback): void {
    this.#queuedTap = callback;
  }

  async #requestLock(): Promise<void> {
    try {
      await this.#canvas.requestPointerLock();
      if (this.locked && !this.#mayCapture()) document.exitPointerLock();
    } catch {
      // Browsers refuse for many reasons.
    }
  }

  #mayCapture(): boolean {
    return this.#looking && this.#hooks.canCapture();
  }

  #changeLock(): void {
    const wasCaptured = this.#captured;
    this.#captured = this.locked && this.#mayCapture();
    if (this.locked && !this.#captured) document.exitPointerLock();
    if (!this.locked && wasCaptured && this.#looking) this.#hooks.onCaptureLost();
  }

  #look({ movementX, movementY }: MouseEvent): void {
    if (this.locked && this.#mayCapture()) this.#hooks.orbit(movementX, -movementY);
  }

  #click(event: MouseEvent): void {
    if (event.button !== 0 || event.detail < 1) return;
    const tap = this.#queuedTap;
    const isDouble = this.#acted && event.detail === 2;
    this.resetClicks();
    if (this.#hooks.fromHud(event.target)) return;
    if (this.#hooks.suppressClick()) {
      event.stopImmediatePropagation();
      event.preventDefault();
      return;
    }
    if (tap && this.#hooks.active()) this.#acted = tap(isDouble) === true && event.detail === 1;
  }
}

export function attachPointerLook(
  surface: HTMLElement,
  canvas: HTMLElement,
  hooks: PointerLookHooks,
  signal: AbortSignal,
): PointerLook {
  return new PointerLook(surface, canvas, hooks, signal);
}
