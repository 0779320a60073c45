import { useCallback, useEffect, useState } from "react";
import { readStored, store } from "../../page/readStored";

/** What the player is looking for: one short text that all screens share and that outlives the page. */

export const RESOURCE_FOCUS_KEY = "brindova.resource-search.focus.v1";
export const RESOURCE_SEARCH_EVENT = "brindova:resource-search";
const FOCUS_ID = /^(source|item|circuit):[A-Za-z0-9_-]{1,80}$/;

/** Null stops the search. */
export function requestResourceFocus(focusId: string | null): void {
  window.dispatchEvent(new CustomEvent(RESOURCE_SEARCH_EVENT, { detail: focusId }));
}

export function readStoredResourceFocus(): string | null {
  const stored = readStored(RESOURCE_FOCUS_KEY);
  return stored !== null && FOCUS_ID.test(stored) ? stored : null;
}

/** The focus of the moment, in step with every other screen that shows it. */
export function useResourceSearch(): { focusId: string | null; findResource(focusId: string | null): void } {
  const [focusId, setFocusId] = useState(readStoredResourceFocus);
  // One that is not valid is removed.
  useEffect(() => {
    store(RESOURCE_FOCUS_KEY, readStoredResourceFocus());
  }, []);
  useEffect(() => {
    const follow = (event: Event) => {
      const { detail } = event as CustomEvent<unknown>;
      if (detail !== null && !(typeof detail === "string" && FOCUS_ID.test(detail))) return;
      // Stored at once, as a screen that this search opens reads it from there.
      store(RESOURCE_FOCUS_KEY, detail);
      setFocusId(detail);
    };
    window.addEventListener(RESOURCE_SEARCH_EVENT, follow);
    return () => window.removeEventListener(RESOURCE_SEARCH_EVENT, follow);
  }, []);
  return { focusId, findResource: useCallback(requestResourceFocus, []) };
}
