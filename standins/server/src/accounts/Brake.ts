import { Budget } from "../budget";
import { Refusal } from "../refusal";

const MOST_KEYS = 1000;

/** Slows down who tries again and again, each name for itself. */
export class Brake {
  readonly #most: number;
  readonly #perSecond: number;
  readonly #budgets = new Map<string, Budget>();

  constructor(most: number, perSecond: number) {
    this.#most = most;
    this.#perSecond = perSecond;
  }

  take(name = ""): void {
    const key = name.toLowerCase();
    if (this.#budgets.size > MOST_KEYS) this.#forgetRested();
    const budget = this.#budgets.get(key) ?? new Budget(this.#most, this.#perSecond);
    this.#budgets.set(key, budget);
    if (!budget.take()) {
      throw new Refusal("RATE_LIMITED", "Too many tries. Wait a minute, then try again.", 429);
    }
  }

  /** The try was none that counts. */
  giveBack(name = ""): void {
    this.#budgets.get(name.toLowerCase())?.giveBack();
  }

  #forgetRested(): void {
    for (const [key, budget] of this.#budgets) if (budget.isFull) this.#budgets.delete(key);
  }
}
