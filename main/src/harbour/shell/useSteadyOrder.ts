import { useState } from "react";
import type { ExplorerRosterEntry } from "./roster";

/** The nearest first, as they were when the list opened: else rows would change places under the pointer. */
export function useSteadyOrder(explorers: readonly ExplorerRosterEntry[]): ExplorerRosterEntry[] {
  const [places] = useState(() => new Map<string, number>());
  for (const { accountId } of explorers) {
    if (!places.has(accountId)) places.set(accountId, places.size);
  }
  const placeOf = ({ accountId }: ExplorerRosterEntry) => places.get(accountId) ?? 0;
  return explorers.toSorted((a, b) => placeOf(a) - placeOf(b));
}
