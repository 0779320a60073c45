import { CONTROLS, wordOf } from "./controls";

/** Nobody means to press what appeared less than this ago. */
const UNSEEN_MS = 100;

/** The browser gives the click of a finger to what lies under it at the end: this knows what it was meant for. */
export class ClickAim {
  readonly #isNew: (control: Element) => boolean;
  #met: { pointerId: number; target: Element; control: Element | null; word: string } | undefined;
  #changedAt = Number.NEGATIVE_INFINITY;

  /** `isNew`: whether a control came by itself and has not been drawn yet. */
  constructor(isNew: (control: Element) => boolean) {
    this.#isNew = isNew;
  }

  /** The page has changed. */
  change(): void {
    this.#changedAt = performance.now();
  }

  /** A finger or the mouse came down. */
  meet({ pointerId, timeStamp }: PointerEvent, target: Element): void {
    const found = target.closest(CONTROLS);
    // A busy page hears of a press late and draws late, and may have put something there meanwhile.
    const isSooner = timeStamp < this.#changedAt + UNSEEN_MS;
    const control = found && isSooner && this.#isNew(found) ? null : found;
    this.#met = { pointerId, target, control, word: control ? wordOf(control) : "" };
  }

  /** Whether a click is given to a control that it was not meant for. */
  isAstray({ pointerId, detail }: PointerEvent, target: Element): boolean {
    const control = target.closest(CONTROLS);
    const met = this.#met;
    // Keys and labels click too.
    if (!control || !met || detail === 0 || pointerId !== met.pointerId) return false;
    if (control === met.control || met.target.closest("label")?.control === control) return false;
    return !met.control || wordOf(control) !== met.word;
  }
}
