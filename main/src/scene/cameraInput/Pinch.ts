import type { Point } from "@brindova/content/world-geography/units";
import { type PinchMeasure, pinchCentre } from "../sceneInput";

/** After a pinch nothing counts as a tap or a walk for so long. */
const QUIET_MS = 350;
const SMALLEST_PX = 2;

/** Two fingers on the world: where they go together and how far they spread. */
export class Pinch {
  readonly #fingers: ReadonlyMap<number, Point>;
  readonly #onChange: (dx: number, dy: number, spread: number) => void;
  #isOn = false;
  #before: PinchMeasure | undefined;
  #movedAt = Number.NEGATIVE_INFINITY;
  #frame = 0;

  /** `spread` is the ratio of the fingers' distance to the one before. */
  constructor(
    fingers: ReadonlyMap<number, Point>,
    onChange: (dx: number, dy: number, spread: number) => void,
  ) {
    this.#fingers = fingers;
    this.#onChange = onChange;
  }

  /** Until the last finger is lifted. */
  get isOn(): boolean {
    return this.#isOn && this.#fingers.size > 0;
  }

  get isRecent(): boolean {
    return performance.now() - this.#movedAt < QUIET_MS;
  }

  start(): void {
    this.#isOn = true;
    this.measure();
  }

  /** Begins anew from where the fingers are. */
  measure(): void {
    this.#before = pinchCentre(this.#fingers);
    this.#movedAt = performance.now();
  }

  /** Tells the change at most once per display frame. */
  move(): void {
    this.#movedAt = performance.now();
    this.#frame ||= requestAnimationFrame(() => this.#tell());
  }

  /** Tells at once what waits for the next frame. */
  flush(): void {
    if (this.#frame) this.#tell();
  }

  end(): void {
    cancelAnimationFrame(this.#frame);
    this.#frame = 0;
    this.#isOn = false;
    this.#before = undefined;
  }

  #tell(): void {
    cancelAnimationFrame(this.#frame);
    this.#frame = 0;
    const before = this.#before;
    const now = pinchCentre(this.#fingers);
    this.#before = now;
    if (!before || !now || Math.min(before.distance, now.distance) <= SMALLEST_PX) return;
    this.#onChange(now.x - before.x, now.y - before.y, now.distance / before.distance);
  }
}
