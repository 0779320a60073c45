/**
 * The keys that are down, by the codes of the page's events. One that is pressed and let go between two steps counts for
 * the next: on a slow page that is every short press.
 */
export class HeldKeys extends Set<string> {
  readonly #unseen = new Set<string>();

  override add(code: string): this {
    if (!super.has(code)) this.#unseen.add(code);
    return super.add(code);
  }

  override has(code: string): boolean {
    return super.has(code) || this.#unseen.has(code);
  }

  /** On a Mac no key is heard to come up while Cmd is down: with Cmd, all count as let go. */
  override delete(code: string): boolean {
    if (/^Meta/.test(code)) this.clear();
    return super.delete(code);
  }

  override clear(): void {
    super.clear();
    this.#unseen.clear();
  }

  /** A step was made with them. */
  countStep(): void {
    this.#unseen.clear();
  }
}
