/*
 * Turns the harvests in the game's state into one notice at a time. New candidates go through
 * `withNewHarvests` into a queue held in state, and the head of that queue is what is shown. A
 * timer for the head writes its id to storage and removes it, which brings up the next. Storage
 * therefore knows only what was shown to its end, while `seen` also holds what was skipped or
 * still waits.
 */
import type { Harvest } from "@brindova/protocol/gameState";
import { useEffect, useRef, useState } from "react";
import { type Translate, useI18n } from "../../i18n";
import { nameOfItem } from "../../i18n/item-names";
import { readStored, store } from "../../page/readStored";
import { type HarvestQueue, MOST_REMEMBERED, shownForMs, withNewHarvests } from "./queue";

export interface HarvestNotice {
  /** The rare find. */
  gemId?: string;
  /** What was gathered, where there is none. */
  itemId?: string;
  text: string;
}

const KEY = "brindova.harvestNotices:";
const NONE: readonly Harvest[] = [];

/** What was just gathered. A notice that a reload cut short comes again; one that was shown to its end does not. */
export function useHarvestNotice(
  accountId: string,
  newest: Harvest | undefined,
  now: number,
  discoveries = NONE,
): HarvestNotice | undefined {
  const { t } = useI18n();
  const [queue, setQueue] = useState<HarvestQueue>({ seen: [], waiting: [] });
  const loaded = useRef<string>(undefined);
  const candidates = newest ? [...discoveries, newest] : discoveries;
  // The arrays may be new at each render, so the effect compares the joined ids instead, such as
  // `r1,c`.
  const ids = candidates.map(({ id }) => id).join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: only another account or another harvest brings news
  useEffect(() => {
    // Read before the ref is overwritten and outside the updater: React may run that later, when
    // the ref already names this account.
    const isKnown = loaded.current === accountId;
    loaded.current = accountId;
    setQueue((held) => {
      // Another account starts from its own stored ids, and nothing that waited for the former one
      // is carried over.
      const before = isKnown ? held : { seen: shownBefore(accountId), waiting: [] };
      return withNewHarvests(before, candidates, now);
    });
  }, [accountId, ids]);

  const [head] = queue.waiting;
  useEffect(() => {
    if (!head) return;
    const timer = setTimeout(() => {
      // Storage is read again instead of saving `seen`, which would also mark finds that still
      // wait as shown.
      const shown = [...shownBefore(accountId), head.id].slice(-MOST_REMEMBERED);
      store(KEY + accountId, JSON.stringify(shown));
      setQueue(({ seen, waiting }) => ({ seen, waiting: waiting.filter(({ id }) => id !== head.id) }));
    }, shownForMs(head));
    // A newer plain harvest replaces the head and stops its timer, so the replaced id is not
    // stored. A rare head stays the same object when others join, and its time runs on.
    return () => clearTimeout(timer);
  }, [accountId, head]);
  return head && noticeOf(t, head);
}

function noticeOf(t: Translate, { bonus, itemId, qty }: Harvest): HarvestNotice {
  if (!bonus) {
    const item = nameOfItem(t, itemId);
    return { itemId, text: t("harvest.collected", { count: qty, item }, "+{{count}} {{item}}") };
  }
  const gem = t(`harvest.gem.${bonus.itemId}`);
  const place = t(`harvest.delivery.${bonus.destination}`);
  return {
    gemId: bonus.itemId,
    text: `${t("harvest.rareFound", { item: gem }, "Rare find: {{item}}!")} ${place}`,
  };
}

/**
 * Unreadable JSON or a value that is no array counts as nothing shown, and entries that are not
 * strings are dropped.
 */
function shownBefore(accountId: string): string[] {
  try {
    const stored: unknown = JSON.parse(readStored(KEY + accountId) ?? "[]");
    const ids = Array.isArray(stored) ? stored : [];
    return ids.filter((id): id is string => typeof id === "string").slice(-MOST_REMEMBERED);
  } catch {
    return [];
  }
}
