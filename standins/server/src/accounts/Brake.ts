import { Budget } from "../budget";
import { Refusal } from "../refusal";

/** Invented names must not fill the memory: the oldest is forgotten. */
const MOST_NAMES = 10_000;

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
    const budget = this.#budgets.get(key) ?? new Budget(this.#most, this.#perSecond);
    this.#budgets.set(key, budget);
    const [oldest] = this.#budgets.keys();
    if (this.#budgets.size > MOST_NAMES) this.#budgets.delete(oldest);
    if (!budget.take()) {
      throw new Refusal("RATE_LIMITED", "Too many tries. Wait a minute, then try again.", 429);
    }
  }

  /** The try was none that counts. */
  giveBack(name = ""): void {
    this.#budgets.get(name.toLowerCase())?.giveBack();
  }
}
