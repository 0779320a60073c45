import type { ConversationView } from "@brindova/protocol/rest/conversation";
import type { ChatSendIntent } from "@brindova/protocol/rest/social";
import { useCallback, useEffect, useRef, useState } from "react";
import { ApiError } from "../../network/api-error";
import { request, sendOnce } from "../../network/transport";
import { CONVERSATION_PATH } from "./chat";

export interface ConversationState {
  view: ConversationView | null;
  /** The server does not let this player in. */
  unavailable: boolean;
  /** The last try to read failed. */
  readError: boolean;
}

const NOTHING_READ: ConversationState = { view: null, unavailable: false, readError: false };
const CLOSED_CODES = ["FORBIDDEN", "UNAUTHENTICATED", "INVALID_STATE"];
const READ_EVERY_MS = 8000;
const GATHER_MS = 120;
const EXPIRE_EVERY_MS = 1000;

/** What players nearby write, or a friend, kept fresh while the chat is open. */
export function useConversation(peerId?: string) {
  const [calls] = useState(() => callsOf(peerId));
  const [state, setState] = useState(NOTHING_READ);
  const running = useRef<AbortController | null>(null);

  const refresh = useCallback(
    async (reset = false) => {
      running.current?.abort();
      running.current = new AbortController();
      const { signal } = running.current;
      if (reset) setState((before) => ({ ...before, view: null }));
      try {
        const view = await calls.look(signal);
        if (!signal.aborted) setState({ view, unavailable: false, readError: false });
      } catch (error) {
        if (!signal.aborted) setState((before) => afterFailure(before, error));
      }
    },
    [calls],
  );

  useEffect(() => {
    void refresh();
    return () => running.current?.abort();
  }, [refresh]);
  useEffect(() => keepFresh(refresh), [refresh]);
  useEffect(() => {
    const timer = setInterval(
      () => setState((before) => withoutExpired(before, Date.now())),
      EXPIRE_EVERY_MS,
    );
    return () => clearInterval(timer);
  }, []);

  return { ...state, refresh, ...calls };
}

/** A screen stays with the friend for whom it was opened. */
function callsOf(peerId?: string) {
  const to = peerId ? `?peer=${encodeURIComponent(peerId)}` : "";
  return {
    look: (signal: AbortSignal) =>
      request<ConversationView>(`${CONVERSATION_PATH}${to}`, "GET", undefined, true, signal),
    agree: (enabled: boolean) => request(`${CONVERSATION_PATH}/consent${to}`, "POST", { enabled }),
    send: (intent: ChatSendIntent) => sendOnce(`${CONVERSATION_PATH}${to}`, intent),
    receipt: (intentId: string) =>
      request<{ receipt?: unknown }>(`${CONVERSATION_PATH}/receipts/${intentId}`),
    read: (ids: readonly string[]) => request(`${CONVERSATION_PATH}/read`, "POST", { peer: peerId, ids }),
  };
}

/** Reads again when something changed, and now and then; at once when the access did. Gives what ends it. */
function keepFresh(refresh: (reset?: boolean) => Promise<void>): () => void {
  const page = new AbortController();
  let waiting: ReturnType<typeof setTimeout> | undefined;
  const soon = () => {
    waiting ??= setTimeout(() => {
      waiting = undefined;
      void refresh();
    }, GATHER_MS);
  };
  const anew = () => {
    clearTimeout(waiting);
    waiting = undefined;
    void refresh(true);
  };
  const { signal } = page;
  window.addEventListener("brindova:conversation_changed", soon, { signal });
  window.addEventListener("brindova:conversation_access_changed", anew, { signal });
  window.addEventListener("brindova:social-refresh", anew, { signal });
  const timer = setInterval(() => {
    if (document.visibilityState === "visible") soon();
  }, READ_EVERY_MS);
  return () => {
    page.abort();
    clearInterval(timer);
    clearTimeout(waiting);
  };
}

export function afterFailure(state: ConversationState, error: unknown): ConversationState {
  const isClosed = error instanceof ApiError && CLOSED_CODES.includes(error.code);
  return isClosed ? { ...state, view: null, unavailable: true } : { ...state, readError: true };
}

export function withoutExpired(state: ConversationState, now: number): ConversationState {
  const { view } = state;
  if (!view?.messages.some(({ expiresAt }) => expiresAt <= now)) return state;
  return { ...state, view: { ...view, messages: view.messages.filter(({ expiresAt }) => expiresAt > now) } };
}
