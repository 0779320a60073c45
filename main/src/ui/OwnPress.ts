import { CONTROLS } from "./controls";

/** What changes so soon after a press was asked for by it. */
const ANSWER_MS = 100;
/** How long a pressed button may take to go, from the press or from the server's answer to it. */
const OWN_MS = 1500;

/** The player's last press: what it did is no surprise to them. */
export class OwnPress {
  #control: Element | null = null;
  #at = Number.NEGATIVE_INFINITY;
  #answeredAt = Number.NEGATIVE_INFINITY;
  #isAwaited = false;
  /** No frame has shown yet what it did: on a slow page that takes its time. */
  #isFresh = false;

  /** What changes now was asked for by it. */
  get isAnswered(): boolean {
    return this.#isFresh || performance.now() - this.#at < ANSWER_MS;
  }

  /** The pressed button waits for the server's answer: it is disabled until then. */
  get isAwaited(): boolean {
    return this.#isAwaited;
  }

  /** The pressed control, for as long as it may go by that press. */
  get control(): Element | null {
    return performance.now() - Math.max(this.#at, this.#answeredAt) < OWN_MS ? this.#control : null;
  }

  take({ type, target }: Event): void {
    if (type !== "keydown") this.#control = target instanceof Element ? target.closest(CONTROLS) : null;
    this.#at = performance.now();
    this.#isFresh = true;
    // Sizes are reported after the frame's other work, so the press counts until the next one.
    requestAnimationFrame(() => requestAnimationFrame(() => (this.#isFresh = false)));
  }

  /** What changes next has the same cause. */
  prolong(): void {
    this.#at = performance.now();
  }

  /** Looks whether the answer has come. */
  look(): void {
    if (this.#isAwaited) this.#answeredAt = performance.now();
    // A button that has gone stays disabled for ever.
    this.#isAwaited = this.#control?.isConnected === true && this.#control.matches(":disabled");
  }
}
