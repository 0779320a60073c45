/** What a rule answers: the new records, or the sentence that the player will read. */
export type Result<Change extends object = object> = ({ ok: true } & Change) | Refusal;

export interface Refusal {
  ok: false;
  error: string;
  /** How long the sentence stands, where that was settled. */
  forMs?: number;
}

export function ok<Change extends object>(change: Change): { ok: true } & Change {
  return { ok: true, ...change };
}

export function refuse(error: string, forMs?: number): Refusal {
  return { ok: false, error, forMs };
}

/** What only a broken page can bring about. No player reads it, so it needs no translation. */
export function forDevelopers(sentence: string): string {
  return sentence;
}
