/*
 * Keeps the story a player follows, stores it per account, and lets it wait while they look for
 * something else. The pure functions `giveWay`, `comeBack` and `leave` decide each change;
 * `useQuestFocus` applies them when a search starts or ends, or when an event on the window asks
 * for it. The waiting story lives in memory only, while the focus itself is written to storage.
 */
import { useCallback, useEffect, useState } from "react";
import { RESOURCE_SEARCH_EVENT, requestResourceFocus } from "../../maps/resource-search/focus";
import { readStoredRecord, store } from "../../page/readStored";

/** Which story the player follows on this device, and which search that replaced. */
export interface QuestFocus {
  questId: string | null;
  /**
   * The search that was on when the story was followed, kept so that `restore` can start it again.
   */
  previousResource: string | null;
}

const KEY = "brindova.quest-focus.v1.";
const CLEAR_EVENT = "brindova:quest-focus";
/**
 * At most 64 characters: a small letter, then up to 63 more small letters, digits or hyphens.
 */
const STORY_ID = /^[a-z][a-z0-9-]{0,63}$/;
const RESOURCE = /^(source|item):[A-Za-z0-9_-]{1,80}$/;
const NOTHING: QuestFocus = Object.freeze({ questId: null, previousResource: null });

function readQuestFocus(accountId: string): QuestFocus {
  const { questId, previousResource } = readStoredRecord(KEY + accountId);
  const matching = (value: unknown, form: RegExp) =>
    typeof value === "string" && form.test(value) ? value : null;
  // A malformed story id discards the whole record; a malformed resource only becomes null.
  const isBroken = questId && !matching(questId, STORY_ID);
  if (isBroken) return NOTHING;
  return { questId: matching(questId, STORY_ID), previousResource: matching(previousResource, RESOURCE) };
}

/** Only one guide is active: while the player is on the way to another target, their story waits. */
export function clearQuestFocus(): void {
  requestResourceFocus(null);
  window.dispatchEvent(new Event(CLEAR_EVENT));
}

interface Held {
  focus: QuestFocus;
  /** The story that made room for a search or another way, and comes back after it. */
  waitingId: string | null;
}

export function giveWay({ focus, waitingId }: Held): Held {
  // If no story is followed, the one already waiting is kept, so several searches in a row do not
  // lose it.
  return { focus: NOTHING, waitingId: focus.questId ?? waitingId };
}

export function comeBack(held: Held): Held {
  const { focus, waitingId } = held;
  // With nothing to bring back, the same object is returned, and React sees no change of state.
  return waitingId && !focus.questId ? hold({ ...focus, questId: waitingId }) : held;
}

/** For a story that is over or set aside. */
export function leave({ focus, waitingId }: Held, questId: string): Held {
  return {
    focus: focus.questId === questId ? { ...focus, questId: null } : focus,
    waitingId: waitingId === questId ? null : waitingId,
  };
}

/**
 * Forgets the waiting story, since a new decision about what to follow replaces it.
 */
function hold(focus: QuestFocus): Held {
  return { focus, waitingId: null };
}

/** `isLed`: the player is on the way to something else. */
export function useQuestFocus(
  accountId: string,
  resourceId: string | null,
  isLed: boolean,
  clearPlace: () => void,
) {
  const [held, setHeld] = useState(() => hold(readQuestFocus(accountId)));
  const { focus } = held;
  // While the player is led elsewhere without a search, neither branch runs and the story goes on
  // waiting.
  useEffect(() => {
    if (resourceId) setHeld(giveWay);
    else if (!isLed) setHeld(comeBack);
  }, [resourceId, isLed]);
  useEffect(() => {
    const isEmpty = !focus.questId && !focus.previousResource;
    store(KEY + accountId, isEmpty ? null : JSON.stringify(focus));
  }, [accountId, focus]);
  useEffect(() => {
    const clear = () => setHeld(giveWay);
    const search = (event: Event) => {
      // Only an event that carries a string counts as a search; others leave the story alone.
      if (typeof (event as CustomEvent<unknown>).detail === "string") clear();
    };
    window.addEventListener(RESOURCE_SEARCH_EVENT, search);
    window.addEventListener(CLEAR_EVENT, clear);
    return () => {
      window.removeEventListener(RESOURCE_SEARCH_EVENT, search);
      window.removeEventListener(CLEAR_EVENT, clear);
    };
  }, []);

  const track = (questId: string) => {
    if (!STORY_ID.test(questId)) return;
    clearPlace();
    requestResourceFocus(null);
    // A search still running is remembered; otherwise the one remembered before is kept.
    setHeld(hold({ questId, previousResource: resourceId ?? focus.previousResource }));
  };
  // Keeps `previousResource`, so the earlier search can still be restored after the story is
  // dropped.
  const stop = useCallback(() => setHeld(({ focus }) => hold({ ...focus, questId: null })), []);
  const leaveStory = (questId: string) => setHeld((held) => leave(held, questId));
  const restore = () => {
    setHeld(hold(NOTHING));
    // `focus` is the value of this render, so the resource is still known here although the state
    // was just emptied.
    if (focus.previousResource) requestResourceFocus(focus.previousResource);
  };
  return { ...focus, track, stop, leaveStory, restore };
}
