import { Budget } from "../budget";
import { Refusal } from "../refusal";

/** Invented names and addresses must not fill the memory: the oldest is forgotten. */
const MOST_NAMES = 10_000;

/** Slows down who tries again and again, each address for itself: nobody takes the tries of somebody elsewhere. */
export class Brake {
  readonly #most: number;
  readonly #perSecond: number;
  readonly #refusal: string;
  readonly #budgets = new Map<string, Budget>();

  constructor(most: number, perSecond: number, refusal = "Too many tries. Wait a minute, then try again.") {
    this.#most = most;
    this.#perSecond = perSecond;
    this.#refusal = refusal;
  }

  /** Where it is about somebody, `name` tells whom. */
  take(address: string, name = ""): void {
    const key = keyFor(address, name);
    const budget = this.#budgets.get(key) ?? new Budget(this.#most, this.#perSecond);
    this.#budgets.set(key, budget);
    const [oldest] = this.#budgets.keys();
    if (this.#budgets.size > MOST_NAMES) this.#budgets.delete(oldest);
    if (!budget.take()) throw new Refusal("RATE_LIMITED", this.#refusal, 429);
  }

  /** The try was none that counts. */
  giveBack(address: string, name = ""): void {
    this.#budgets.get(keyFor(address, name))?.giveBack();
  }
}

const keyFor = (address: string, name: string) => `${address} ${name.toLowerCase()}`;
