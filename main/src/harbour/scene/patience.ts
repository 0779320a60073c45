import { GARDEN_CLUE_TEXTS } from "@brindova/content/expeditions/hanging-garden";
import type { Encounter } from "@brindova/protocol/encounter";

/**
 * Whoever solves a puzzle of an expedition is left to it. What comes next is shown to a crew that is stuck, and the beds
 * of the garden also to one that has read which they are.
 */

const WRONG_TRIES = 2;
const PATIENCE_MS = 40_000;

/** What was tried since the last step forward. */
interface Puzzle {
  step: number;
  /** Server time. */
  since: number;
  wrong: number;
}

export interface Patience {
  encounterId: string;
  effectSerial: number;
  /** The relief of the garden. */
  hasRead: boolean;
  /** One for each bay, or one for all that stands under the open sky. */
  puzzles: readonly Puzzle[];
}

type Tried = Pick<Encounter, "id" | "effect"> & { bays: readonly { revision: number }[] };

export function followPuzzles(last: Patience | null, { id, bays, effect }: Tried, now: number): Patience {
  const known = last?.encounterId === id ? last : undefined;
  const isMiss = effect.kind === "miss";
  const isNew = effect.serial !== known?.effectSerial;
  // Whoever reads the relief once more is no further.
  const outside = isMiss || effect.kind === "reveal" ? (known?.puzzles[0]?.step ?? 0) : effect.serial;
  const steps = bays.length > 0 ? bays.map(({ revision }) => revision) : [outside];
  const puzzles = steps.map((step, place): Puzzle => {
    const before = known?.puzzles[place];
    if (!before || before.step !== step) return { step, since: now, wrong: 0 };
    const isWrong = isMiss && isNew && (bays.length === 0 || effect.bay === place);
    return isWrong ? { ...before, wrong: before.wrong + 1 } : before;
  });
  const hasRead = known?.hasRead || GARDEN_CLUE_TEXTS.some((text) => text === effect.reason);
  return { encounterId: id, effectSerial: effect.serial, hasRead, puzzles };
}

export function stuckAt({ puzzles, hasRead }: Patience, now: number): boolean[] {
  return puzzles.map(({ wrong, since }) => hasRead || wrong >= WRONG_TRIES || now - since >= PATIENCE_MS);
}
