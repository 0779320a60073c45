import { useCallback, useEffect, useState } from "react";
import { RESOURCE_SEARCH_EVENT, requestResourceFocus } from "../../maps/resource-search/focus";

/** Which story the player follows on this device, and which search that replaced. */
export interface QuestFocus {
  questId: string | null;
  previousResource: string | null;
}

const KEY = "brindova.quest-focus.v1.";
const CLEAR_EVENT = "brindova:quest-focus";
const STORY_ID = /^[a-z][a-z0-9-]{0,63}$/;
const RESOURCE = /^(source|item):[A-Za-z0-9_-]{1,80}$/;
const NOTHING: QuestFocus = Object.freeze({ questId: null, previousResource: null });

function readQuestFocus(accountId: string): QuestFocus {
  try {
    const stored = JSON.parse(localStorage.getItem(KEY + accountId) ?? "null") as Partial<QuestFocus> | null;
    const questId = stored?.questId ?? null;
    if (!stored || (questId !== null && !STORY_ID.test(questId))) return NOTHING;
    const previous = stored.previousResource;
    return { questId, previousResource: previous && RESOURCE.test(previous) ? previous : null };
  } catch {
    return NOTHING;
  }
}

/** Only one guide is active: whoever picks another target no longer follows a story. */
export function clearQuestFocus(): void {
  requestResourceFocus(null);
  window.dispatchEvent(new Event(CLEAR_EVENT));
}

export function useQuestFocus(accountId: string, resourceId: string | null, clearPlace: () => void) {
  const [focus, setFocus] = useState(() => readQuestFocus(accountId));
  useEffect(() => {
    if (resourceId) setFocus(NOTHING);
  }, [resourceId]);
  useEffect(() => {
    try {
      const isEmpty = !focus.questId && !focus.previousResource;
      if (isEmpty) localStorage.removeItem(KEY + accountId);
      else localStorage.setItem(KEY + accountId, JSON.stringify(focus));
    } catch {
      // Without storage a story is followed as long as the page lives.
    }
  }, [accountId, focus]);
  useEffect(() => {
    const clear = () => setFocus(NOTHING);
    const search = (event: Event) => {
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
    setFocus({ questId, previousResource: resourceId ?? focus.previousResource });
  };
  const stop = useCallback(() => setFocus((held) => ({ ...held, questId: null })), []);
  const restore = () => {
    setFocus(NOTHING);
    if (focus.previousResource) requestResourceFocus(focus.previousResource);
  };
  return { ...focus, track, stop, restore };
}
