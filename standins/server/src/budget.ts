/** Gives out so many at once, and later as many as time has brought back. */
export class Budget {
  readonly #most: number;
  readonly #perSecond: number;
  #left: number;
  #countedAt = Date.now();

  constructor(most: number, perSecond: number) {
    this.#most = this.#left = most;
    this.#perSecond = perSecond;
  }

  take(): boolean {
    if (this.#refilled() < 1) return false;
    this.#left--;
    return true;
  }

  giveBack(): void {
    this.#left++;
  }

  #refilled(): number {
    const now = Date.now();
    // A clock that is set back takes away nothing.
    const passedMs = Math.max(0, now - this.#countedAt);
    this.#left = Math.min(this.#most, this.#left + (passedMs / 1000) * this.#perSecond);
    this.#countedAt = now;
    return this.#left;
  }
}
