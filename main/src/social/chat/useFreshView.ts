import { useCallback, useEffect, useRef, useState } from "react";
import { request } from "../../network/transport";
import { listen, type PageEvents } from "../../page/events";
import { everyWhileSeen } from "../../page/everyWhileSeen";

/** What the server shows of a place where people talk, and what makes the page read it again. */
export interface ViewKind<View, State extends { view: View | null }> {
  first: State;
  /** `requestedAt` is by the page's own steady clock. */
  answered(view: View, requestedAt: number): State;
  failed(before: State, error: unknown): State;
  /** The window event that tells of something new. */
  change: keyof PageEvents;
  /** Those that tell of another access: what is shown may no longer be the player's to read. */
  access: readonly (keyof PageEvents)[];
}

const GATHER_MS = 120;

/** Kept fresh while its screen is open: only the answer to the latest question counts. Without a path nothing is asked. */
export function useFreshView<View, State extends { view: View | null }>(
  kind: ViewKind<View, State>,
  path: string | null,
  everyMs: number,
  resetOnAccess = true,
) {
  const [state, setState] = useState(kind.first);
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
        if (!signal.aborted) setState(kind.answered(view, requestedAt));
      } catch (error) {
        if (!signal.aborted) setState((before) => kind.failed(before, error));
      }
    },
    [kind, path],
  );

  useEffect(() => {
    void refresh(true);
    const stop = path === null ? undefined : keepFresh(kind, refresh, everyMs, resetOnAccess);
    return () => {
      stop?.();
      running.current?.abort();
    };
  }, [kind, path, everyMs, resetOnAccess, refresh]);

  return { state, setState, refresh };
}

/** Changes that come together are read once; those of the player's access at once. Gives what ends it. */
function keepFresh(
  { change, access }: Pick<ViewKind<never, never>, "change" | "access">,
  refresh: (reset?: boolean) => Promise<void>,
  everyMs: number,
  resetOnAccess: boolean,
): () => void {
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
  listen(change, soon, signal);
  for (const name of access) listen(name, atOnce, signal);
  everyWhileSeen(everyMs, soon, signal);
  return () => {
    page.abort();
    clearTimeout(waiting);
  };
}
