import { GARDEN_CLUE_TEXTS } from "@brindova/content/expeditions/hanging-garden";
import type { Encounter } from "@brindova/protocol/encounter";
import { readStored, store } from "../../page/readStored";

/** Which beds of the garden take a seed stands on its relief. They are marked for whoever has read it. */

/** Whoever loads the page again on the isle has read it all the same. */
const READ_IN = "brindova.reliefReadIn";

/** The garden in which the player has read the relief. `known` is the last answer. */
export function reliefReadIn(
  known: string | null | undefined,
  { id, effect }: Pick<Encounter, "id" | "effect">,
): string | null {
  // Before what a friend has read stands their name.
  const isRead = GARDEN_CLUE_TEXTS.some((text) => effect.reason?.endsWith(text));
  if (!isRead || known === id) return known === undefined ? readStored(READ_IN) : known;
  store(READ_IN, id);
  return id;
}
