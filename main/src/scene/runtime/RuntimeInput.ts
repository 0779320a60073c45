/*
 * Turns the page's pointer events into records that live from press to release. A press on the
 * surface creates the record and stores it by pointer id; moves and releases are heard on the
 * window, look up that record, update it and emit it. Pointers that were not pressed on the
 * surface have no record and are passed over. Listeners get the same object throughout a gesture,
 * so its position changes under anyone who keeps it.
 */
import { EventEmitter } from "./EventEmitter";
import { RuntimeKeyboard } from "./RuntimeKeyboard";

/** A finger or a mouse from its press to its release, in pixels of the canvas. */
export class PointerRecord {
  readonly id: number;
  readonly downX: number;
  readonly downY: number;
  /** In milliseconds, on the clock of `performance.now`. */
  readonly downAt: number;
  x: number;
  y: number;
  isDown = true;
  event: PointerEvent;

  constructor(event: PointerEvent, x: number, y: number) {
    this.id = event.pointerId;
    this.event = event;
    this.downAt = event.timeStamp;
    this.x = this.downX = x;
    this.y = this.downY = y;
  }

  /**
   * The straight line from the press to the latest position, not the path: 30 pixels out and back
   * again gives 0.
   */
  getDistance(): number {
    return Math.hypot(this.x - this.downX, this.y - this.downY);
  }
}

/**
 * Presses on the surface, followed over the whole page. Emits "pointerdown", "pointermove", "pointerup" and
 * "pointerupoutside" with the pointer's record.
 */
export class RuntimeInput extends EventEmitter {
  readonly surface: HTMLElement;
  readonly canvas: HTMLElement;
  readonly keyboard = new RuntimeKeyboard();
  readonly pointers = new Map<number, PointerRecord>();
  /**
   * One signal for the four listeners, so that a single `abort` takes them all off the page.
   */
  #page = new AbortController();

  constructor(surface: HTMLElement, canvas: HTMLElement) {
    super();
    this.surface = surface;
    this.canvas = canvas;
    const { signal } = this.#page;
    surface.addEventListener("pointerdown", (event) => this.#press(event), { signal });
    // On the window and not on the surface, so that a drag which leaves the surface is still
    // followed and its release is not missed.
    window.addEventListener("pointermove", (event) => this.#move(event), { signal });
    window.addEventListener("pointerup", (event) => this.#release(event, this.#isOutside(event)), { signal });
    // A cancelled pointer ends as "pointerupoutside" wherever it is, so that nobody takes it for a
    // finished click.
    window.addEventListener("pointercancel", (event) => this.#release(event, true), { signal });
  }

  destroy(): void {
    this.#page.abort();
    this.keyboard.destroy();
    this.pointers.clear();
    this.removeAllListeners();
  }

  #press(event: PointerEvent): void {
    const box = this.canvas.getBoundingClientRect();
    // Measured from the canvas's corner on the page: `clientX` 150 with the canvas at 100 gives x
    // 50.
    const pointer = new PointerRecord(event, event.clientX - box.left, event.clientY - box.top);
    this.pointers.set(pointer.id, pointer);
    this.emit("pointerdown", pointer);
  }

  #move(event: PointerEvent): void {
    const pointer = this.#follow(event);
    if (pointer) this.emit("pointermove", pointer);
  }

  #release(event: PointerEvent, outside: boolean): void {
    const pointer = this.#follow(event);
    if (!pointer) return;
    pointer.isDown = false;
    // Removed before the event goes out, so that a listener which looks at `pointers` finds just
    // those still pressed.
    this.pointers.delete(pointer.id);
    this.emit(outside ? "pointerupoutside" : "pointerup", pointer);
  }

  /** Brings the record of a pressed pointer up to date; others have none. */
  #follow(event: PointerEvent): PointerRecord | undefined {
    const pointer = this.pointers.get(event.pointerId);
    if (!pointer) return undefined;
    const box = this.canvas.getBoundingClientRect();
    pointer.x = event.clientX - box.left;
    pointer.y = event.clientY - box.top;
    pointer.event = event;
    return pointer;
  }

  #isOutside({ clientX, clientY }: PointerEvent): boolean {
    const { left, right, top, bottom } = this.canvas.getBoundingClientRect();
    // The edges count as inside.
    return clientX < left || clientX > right || clientY < top || clientY > bottom;
  }
}
