/**
 * How many snapshots a page gets. Each one that it has taken over it answers; while it owes some answers the next ones
 * are left out. So a slow page sees fewer pictures of the world, and none that is old.
 */
const MOST_UNANSWERED = 2;
/** After a long pause a page should find something fresh waiting. */
const FRESH_MS = 4000;

export class SnapshotFlow {
  #unanswered: number[] = [];
  #sentAt = 0;

  isDue(now: number): boolean {
    return this.#unanswered.length < MOST_UNANSWERED || now - this.#sentAt >= FRESH_MS;
  }

  sent(seq: number, now: number): void {
    this.#unanswered = [...this.#unanswered.slice(1 - MOST_UNANSWERED), seq];
    this.#sentAt = now;
  }

  /** Whoever answers a later one has skipped those before it. */
  answered(seq: number): void {
    this.#unanswered = this.#unanswered.filter((sent) => sent > seq);
  }
}
