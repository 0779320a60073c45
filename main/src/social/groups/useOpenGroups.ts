/*
 * Polls the open groups while the page is seen and merges each answer into the list already shown.
 */
import type { OpenGroupEntry } from "@brindova/protocol/rest/groups";
import { useEffect, useState } from "react";
import { fetchOpenGroups } from "../../network/social";
import { everyWhileSeen } from "../../page/everyWhileSeen";
import { mergedGroups } from "./groups";

const READ_EVERY_MS = 5000;

/** The groups that one can join, kept fresh; nothing before the first answer. */
export function useOpenGroups(): readonly OpenGroupEntry[] | null {
  const [groups, setGroups] = useState<readonly OpenGroupEntry[] | null>(null);
  useEffect(() => {
    let isCurrent = true;
    const read = async () => {
      const answer = await fetchOpenGroups().catch(() => null);
      // An answer that arrives after unmounting is ignored.
      if (!isCurrent) return;
      // A failed read leaves the shown groups as they are. If the very first read fails, null
      // becomes an empty list, so null means that no read has finished yet.
      setGroups((shown) => (answer ? mergedGroups(shown ?? [], answer.groups ?? []) : (shown ?? [])));
    };
    const stop = everyWhileSeen(READ_EVERY_MS, () => void read());
    void read();
    return () => {
      isCurrent = false;
      stop();
    };
  }, []);
  return groups;
}
