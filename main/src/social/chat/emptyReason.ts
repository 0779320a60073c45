import type { ConversationState } from "./useConversation";

export type EmptyReason = "unavailable" | "muted" | "unread" | "loading" | "consent" | "silent";

/** Why there is nothing to read: what keeps all of it away comes first. */
export function emptyReason(
  { view, unavailable, readError }: ConversationState,
  textMuted: boolean,
): EmptyReason {
  if (unavailable) return "unavailable";
  if (textMuted) return "muted";
  if (readError) return "unread";
  if (!view) return "loading";
  if (!view.audience.optedIn) return "consent";
  return view.audience.enabled ? "silent" : "unavailable";
}
