import { useCallback, useEffect, useRef, useState } from "react";
import { ApiError } from "../../../network/api-error";
import { request } from "../../../network/transport";

interface HallRead<View> {
  view: View | null;
  /** When the view was asked for, by the page's own steady clock. */
  requestedAt: number;
  /** Empty when the last try succeeded. */
  error: string;
}

const GATHER_MS = 120;
const ACCESS_EVENTS = [
  "hall_access_changed",
  "conversation_access_changed",
  "moderation_changed",
  "social-refresh",
];

/** What a Community Hall shows, kept fresh. Without a path nothing is asked for. */
export function useHallView<View>(path: string | null, intervalMs: number, resetOnAccess = true) {
  const [state, setState] = useState<HallRead<View>>({ view: null, requestedAt: 0, error: "" });
  const running = useRef<AbortController | null>(null);

  const refresh = useCallback(
    async (reset = false) => {
      running.current?.abort();
      if (reset) setState((before) => ({ ...before, view: null }));
      if (path === null) return;
      const call = new AbortController();
      running.current = call;
      const { signal } = call;
      const requestedAt = performance.now();
      try {
        const view = await request<View>(path, "GET", undefined, true, signal);
        if (!signal.aborted) setState({ view, requestedAt, error: "" });
      } catch (failure) {
        const error = failure instanceof ApiError ? failure.message : "Could not reach the Community Hall.";
        if (!signal.aborted) setState({ view: null, requestedAt, error });
      }
    },
    [path],
  );

  useEffect(() => {
    void refresh(true);
    const stop = path === null ? undefined : keepFresh(refresh, intervalMs, resetOnAccess);
    return () => {
      stop?.();
      running.current?.abort();
    };
  }, [path, intervalMs, resetOnAccess, refresh]);

  return { ...state, refresh };
}

/** Changes that come together are read once; those of the player's access at once. Gives what ends it. */
function keepFresh(refresh: (reset?: boolean) => Promise<void>, intervalMs: number, resetOnAccess: boolean) {
  const page = new AbortController();
  const { signal } = page;
  let waiting: ReturnType<typeof setTimeout> | undefined;
  const soon = () => {
    waiting ??= setTimeout(() => {
      waiting = undefined;
      void refresh();
    }, GATHER_MS);
  };
  const atOnce = () => {
    clearTimeout(waiting);
    waiting = undefined;
    void refresh(resetOnAccess);
  };
  window.addEventListener("brindova:hall_changed", soon, { signal });
  for (const name of ACCESS_EVENTS) window.addEventListener(`brindova:${name}`, atOnce, { signal });
  const timer = setInterval(() => {
    if (document.visibilityState === "visible") soon();
  }, intervalMs);
  return () => {
    page.abort();
    clearInterval(timer);
    clearTimeout(waiting);
  };
}
