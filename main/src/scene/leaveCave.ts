import { t } from "../i18n";

/**
 * Whoever climbs out of a labyrinth without its strongbox gives up its seals and its chart. So the first press at the
 * stairs only asks, and the next one leaves.
 */

/** Presses that follow sooner were still meant for a creature, or come from somebody who has not read the question. */
const READING_MS = 2000;
/** By then it is no longer to be seen. */
const FORGOTTEN_MS = 8000;

/** `askedAt` is when the stairs were pressed last, by the same clock as `now`. */
export function isLeavingMeant(askedAt: number, now: number): boolean {
  const since = now - askedAt;
  return since >= READING_MS && since <= FORGOTTEN_MS;
}

export const leaveQuestion = (): string =>
  t(
    "maze.askAtStairs",
    {},
    "Leave without the strongbox? Seals and chart are lost. Use the stairs again to go.",
  );
