import type { ChatReaction } from "@brindova/protocol/constants";
import type { IconName } from "../../ui/icons";

/** What the chats of friends, groups and halls have in common. */

export const CONVERSATION_PATH = "/v1/social/conversation";

/** In the order in which they are offered. */
// biome-ignore format: a reaction a line
export const MESSAGE_REACTIONS: Readonly<Record<ChatReaction, { label: string; icon: IconName }>> = {
  THANKS:    { label: "Thanks",    icon: "lantern" },
  HELPFUL:   { label: "Helpful",   icon: "tip" },
  AGREE:     { label: "Agree",     icon: "check" },
  GOOD_IDEA: { label: "Good idea", icon: "signals" },
  WELL_DONE: { label: "Well done", icon: "power" },
  GOT_IT:    { label: "Got it",    icon: "anchor" },
};

const UNAVAILABLE = { key: "social.threadUnavailable", english: "This conversation is unavailable." };

/** What a refused message says, by the server's code. */
export const CHAT_SEND_ERRORS = {
  BAD_MESSAGE: { key: "social.intentUnavailable", english: "This send attempt is no longer available." },
  FORBIDDEN: UNAVAILABLE,
  INVALID_STATE: UNAVAILABLE,
  RATE_LIMITED: { key: "social.sendRateLimited", english: "Wait a moment before sending again." },
  STALE_VERSION: {
    key: "social.audienceChanged",
    english: "The recipients changed. Review who can read it and send again.",
  },
};

/** Friends without a word of what was said. */
export function withoutConversationState<Friend extends { lastMessage?: unknown; unreadCount?: number }>(
  friends: readonly Friend[],
) {
  return friends.map(({ lastMessage: _, ...friend }) => ({ ...friend, unreadCount: 0 }));
}
