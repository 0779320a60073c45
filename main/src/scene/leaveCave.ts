import { t } from "../i18n";

/** Presses that follow sooner were still meant for a creature, or come from somebody who has not read the question. */
const READING_MS = 2000;
/** Whoever has gone on pressing for so long means it. */
const INSISTING_MS = 5000;
/** By then the question is no longer to be seen. */
const FORGOTTEN_MS = 8000;
/** A press that follows sooner was still meant for the place that the player has left. */
const GOES_ON_MS = 1000;

/**
 * Whoever climbs out of a labyrinth without its strongbox gives up its seals and its chart. So the first press at the
 * stairs only asks, and a later one leaves. Times are those of one clock.
 */
export class StairsOut {
  #askedAt = 0;
  #pressedAt = Number.NEGATIVE_INFINITY;
  #isInside = false;
  #insideAt = Number.NEGATIVE_INFINITY;

  /** Answers whether the press leaves. */
  press(now: number, hasStrongbox: boolean): boolean {
    const pauseMs = now - this.#pressedAt;
    if (pauseMs > FORGOTTEN_MS) this.#askedAt = now;
    this.#pressedAt = now;
    const isMeant = pauseMs <= FORGOTTEN_MS && (pauseMs >= READING_MS || now - this.#askedAt >= INSISTING_MS);
    if (!isMeant && !hasStrongbox) return false;
    this.forget();
    return true;
  }

  /** Whoever fights beside them has forgotten what they asked, and the next labyrinth asks anew. */
  forget(): void {
    this.#pressedAt = Number.NEGATIVE_INFINITY;
  }

  /** For each frame, before anything happens in it. The first one outside can take seconds: nobody has seen it before the next. */
  follow(isInside: boolean, now: number): void {
    if (this.#isInside) this.#insideAt = now;
    this.#isInside = isInside;
  }

  /**
   * For each press, wherever the player is. Answers whether it still belongs to those that led out: then neither it nor one
   * soon after it leads into another labyrinth. A busy page hears of it late.
   */
  pressOn(now: number, pressedAt = now): boolean {
    const goesOn = this.#isInside || pressedAt - this.#insideAt < GOES_ON_MS;
    if (goesOn) this.#insideAt = now;
    return goesOn;
  }
}

export const leaveQuestion = (): string =>
  t(
    "maze.askAtStairs",
    {},
    "Leave without the strongbox? Seals and chart are lost. Use the stairs again to go.",
  );
