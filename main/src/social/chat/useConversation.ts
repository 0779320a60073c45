import type { ConversationView } from "@brindova/protocol/rest/conversation";
import type { ChatSendIntent } from "@brindova/protocol/rest/social";
import { useEffect, useState } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { ApiError } from "../../network/api-error";
import { pathSegment } from "../../network/pathSegment";
import { request, submit } from "../../network/transport";
import { serverClock } from "../../page/serverClock";
import { CONVERSATION_PATH } from "./chat";
import { useFreshView, type ViewKind } from "./useFreshView";

export interface ConversationState {
  view: ConversationView | null;
  /** Who reads it, also while that is asked for anew: the options must not change under a finger. */
  readers?: ConversationView["audience"];
  /** The server does not let this player in. */
  unavailable: boolean;
  /** The last try to read failed. */
  readError: boolean;
}

const CLOSED_CODES = ["FORBIDDEN", "UNAUTHENTICATED", "INVALID_STATE"];
const READ_EVERY_MS = 8000;
const EXPIRE_EVERY_MS = 1000;

const conversationOf = (isConnected: () => boolean): ViewKind<ConversationView, ConversationState> => ({
  first: { view: null, unavailable: false, readError: false },
  answered: (view) => ({ view, readers: view.audience, unavailable: false, readError: false }),
  failed: (before, error) => afterFailure(before, error, isConnected()),
  change: "conversation_changed",
  access: ["conversation_access_changed", "social-refresh"],
});

/** What players nearby write, or a friend, kept fresh while the chat is open. */
export function useConversation(peerId?: string) {
  const [{ path, ...calls }] = useState(() => callsOf(peerId));
  const { store } = useShellServices();
  const [kind] = useState(() => conversationOf(() => store.get().link === "connected"));
  const { state, setState, refresh } = useFreshView(kind, path, READ_EVERY_MS);
  useEffect(() => {
    const forget = () => setState((before) => withoutExpired(before, serverClock()));
    const timer = setInterval(forget, EXPIRE_EVERY_MS);
    return () => clearInterval(timer);
  }, [setState]);
  return { ...state, refresh, ...calls };
}

/** A screen stays with the friend for whom it was opened. */
function callsOf(peerId?: string) {
  const query = peerId ? `?peer=${encodeURIComponent(peerId)}` : "";
  const path = `${CONVERSATION_PATH}${query}`;
  return {
    path,
    agree: (enabled: boolean) => request(`${CONVERSATION_PATH}/consent${query}`, "POST", { enabled }),
    send: (intent: ChatSendIntent) => submit(path, intent),
    receipt: (intentId: string) =>
      request<{ receipt?: unknown }>(`${CONVERSATION_PATH}/receipts/${pathSegment(intentId)}`),
    read: (ids: readonly string[]) => request(`${CONVERSATION_PATH}/read`, "POST", { peer: peerId, ids }),
  };
}

/** Whoever has no connection is nowhere in the world, and gets no talk from there: that closes nothing. */
export function afterFailure(
  state: ConversationState,
  error: unknown,
  isConnected: boolean,
): ConversationState {
  const isClosed = isConnected && error instanceof ApiError && CLOSED_CODES.includes(error.code);
  return isClosed
    ? { ...state, view: null, readers: undefined, unavailable: true }
    : { ...state, readError: true };
}

export function withoutExpired(state: ConversationState, now: number): ConversationState {
  const { view } = state;
  if (!view?.messages.some(({ expiresAt }) => expiresAt <= now)) return state;
  return { ...state, view: { ...view, messages: view.messages.filter(({ expiresAt }) => expiresAt > now) } };
}
