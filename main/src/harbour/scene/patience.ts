import { GARDEN_CLUE_TEXTS } from "@brindova/content/expeditions/hanging-garden";
import type { Encounter } from "@brindova/protocol/encounter";
import { readStored, store } from "../../page/readStored";

/**
 * Which beds of the garden take a seed, a crew finds out by itself. They are shown to one that has read the relief, or
 * that is stuck.
 */

/** Whoever loads the page again on the isle has read it all the same. */
const READ_IN = "brindova.reliefReadIn";

const WRONG_TRIES = 2;
const PATIENCE_MS = 40_000;

export interface Patience {
  encounterId: string;
  effectSerial: number;
  hasRead: boolean;
  /** The effect that was the last step forward, since when that is, and what was tried in vain after it. */
  step: number;
  /** Server time. */
  since: number;
  wrong: number;
}

export function followBeds(
  last: Patience | null,
  { id, effect }: Pick<Encounter, "id" | "effect">,
  now: number,
): Patience {
  const known = last?.encounterId === id ? last : null;
  const { serial, kind, reason } = effect;
  const isMiss = kind === "miss";
  const hadRead = known ? known.hasRead : readStored(READ_IN) === id;
  // Before what a friend has read stands their name.
  const hasRead = hadRead || GARDEN_CLUE_TEXTS.some((text) => reason?.endsWith(text));
  if (hasRead && !hadRead) store(READ_IN, id);
  const seen = { encounterId: id, effectSerial: serial, hasRead };
  // Whoever reads the relief once more is no further.
  const step = isMiss || kind === "reveal" ? (known?.step ?? 0) : serial;
  if (!known || known.step !== step) return { ...seen, step, since: now, wrong: 0 };
  const wrong = known.wrong + Number(isMiss && serial !== known.effectSerial);
  return { ...seen, step, since: known.since, wrong };
}

/** Whoever still looks around at the landing has time to read the relief there. */
export function isBedShown({ step, wrong, since, hasRead }: Patience, now: number): boolean {
  return hasRead || wrong >= WRONG_TRIES || (step > 0 && now - since >= PATIENCE_MS);
}
