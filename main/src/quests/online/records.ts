/*
 * Reads an account's stories from the server page by page and keeps them fresh as React state. The
 * hook allows one current reading, whose AbortController lies in a ref, and `readPages` builds a
 * complete new state that replaces the old one only if that reading was not aborted. Polling reads
 * all open pages again, so the list does not shrink to its first page. A failed reading keeps the
 * old records and adds a message.
 */
import type { QuestFacts } from "@brindova/content/quests/types";
import type { QuestJournalReply } from "@brindova/protocol/rest/quests";
import type { QuestProgress } from "@brindova/rules/quests/progress";
import { useCallback, useEffect, useRef, useState } from "react";
import { messageOf } from "../../network/messageOf";
import { request } from "../../network/transport";
import { everyWhileSeen } from "../../page/everyWhileSeen";

/** The account's stories as the server last told them. */
export interface QuestJournalState {
  records: readonly QuestProgress[];
  facts: QuestFacts;
  /** All that was asked for has come at least once. */
  loaded: boolean;
  loading: boolean;
  /** How many pages the player has opened. */
  pages: number;
  /**
   * Where the next page begins; without it there is nothing more to ask for.
   */
  nextCursor?: string;
  /**
   * Left by a failed reading and gone after the next good one, since `readPages` returns a state
   * without it.
   */
  error?: string;
}

const NOTHING_YET: QuestJournalState = { records: [], facts: {}, loaded: false, loading: false, pages: 1 };
const POLL_MS = 2000;

interface Refresh {
  /** Reads one more page instead of all that are open. */
  more?: boolean;
  /** Drops a reading on its way. */
  force?: boolean;
}

/** Keeps the stories fresh while somebody watches them. `refresh` tells whether it brought news. */
export function useQuestRecords(accountId: string, connected: boolean, watched: boolean) {
  const [state, setState] = useState(NOTHING_YET);
  // Written anew on each render so that `refresh` can read current values while depending on
  // `accountId` alone. With the state as a dependency, each answer would restart the polling.
  const latest = useRef({ state, connected });
  latest.current = { state, connected };
  const reading = useRef<AbortController>(undefined);

  const refresh = useCallback(
    async ({ more = false, force = false }: Refresh = {}): Promise<boolean> => {
      const { state: held, connected: isOnline } = latest.current;
      // An ordinary poll gives way to a reading already on its way; only `force` replaces it.
      if (!isOnline || (reading.current && !force) || (more && !held.nextCursor)) return false;
      reading.current?.abort();
      const own = new AbortController();
      reading.current = own;
      setState((old) => ({ ...old, loading: true }));
      try {
        const next = await readPages(accountId, held, more, own.signal);
        // An aborted request may still have finished, and must not overwrite what a newer one
        // brings.
        if (own.signal.aborted) return false;
        setState(next);
        return true;
      } catch (error) {
        if (own.signal.aborted) return false;
        const message = messageOf(error, "Your Journal could not be reached. Try again shortly.");
        setState((old) => ({ ...old, loading: false, error: message }));
        return false;
      } finally {
        // Only the current reading may clear the ref. One replaced by `force` ends later and would
        // otherwise release its successor's place.
        if (reading.current === own) reading.current = undefined;
      }
    },
    [accountId],
  );

  useEffect(() => {
    if (!connected || !watched) return;
    void refresh();
    return everyWhileSeen(POLL_MS, () => void refresh());
  }, [connected, watched, refresh]);
  // Cleans up on disconnecting and on unmounting. `loading` has to be reset here because an
  // aborted reading returns without touching the state.
  useEffect(() => {
    if (!connected) return;
    return () => {
      reading.current?.abort();
      reading.current = undefined;
      setState((old) => ({ ...old, loading: false }));
    };
  }, [connected]);
  return { state, refresh };
}

async function readPages(
  accountId: string,
  held: QuestJournalState,
  more: boolean,
  cancel: AbortSignal,
): Promise<QuestJournalState> {
  // Keyed by quest, so a story that turns up on two pages appears once, with its later content in
  // its earlier position.
  const records = new Map(more ? held.records.map((record) => [record.questId, record]) : []);
  const planned = more ? 1 : held.pages;
  let cursor = more ? held.nextCursor : undefined;
  let facts: QuestFacts = {};
  let pages = 0;
  do {
    const query = cursor ? `?after=${encodeURIComponent(cursor)}` : "";
    const page = await request<QuestJournalReply>(`/v1/quests${query}`, "GET", undefined, true, cancel);
    if (page.accountId !== accountId) {
      throw new Error("Your signed-in account changed. Reconnect before opening its Journal.");
    }
    if (!Array.isArray(page.records) || typeof page.facts !== "object" || !page.facts) {
      throw new Error("Your Journal could not be read. Close it and try again.");
    }
    for (const record of page.records) records.set(record.questId, record as QuestProgress);
    // The facts of the last page read replace those before; they are not merged.
    ({ facts, nextCursor: cursor } = page);
    pages++;
  } while (cursor && pages < planned);
  // A full reading counts the pages it really got: with three open and the list now ending after
  // two, `pages` becomes 2.
  return {
    records: [...records.values()],
    facts,
    loaded: true,
    loading: false,
    pages: more ? held.pages + 1 : pages,
    nextCursor: cursor,
  };
}
