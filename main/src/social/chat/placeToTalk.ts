import type { ShellState, Talk } from "../../harbour/shell/store";

/** A page of the chat, and the friend whose letters are open there. */
export interface TalkPlace {
  page: Talk | "messages" | "projects";
  friendId?: string;
}

export const NEARBY = "nearby";
export const groupDraft = (groupId: string) => `group:${groupId}`;
export const friendDraft = (friendId: string) => `friend:${friendId}`;

/** Where the chat opens: at the newest line that the player has not read, else where they wrote last, else with their Group. */
export function placeToTalk(
  { friends, unheard, wroteIn }: Pick<ShellState, "friends" | "unheard" | "wroteIn">,
  groupId: string | undefined,
): TalkPlace {
  const letters = friends.filter(({ state }) => state === "accepted");
  const unread: (TalkPlace & { at: number })[] = letters
    .filter(({ unreadCount = 0 }) => unreadCount > 0)
    .map(({ accountId, lastMessage }) => {
      return { page: "messages", friendId: accountId, at: new Date(lastMessage?.at ?? 0).getTime() };
    });
  if (unheard.nearby) unread.push({ page: "nearby", at: unheard.nearby.at });
  if (unheard.group && groupId) unread.push({ page: "group", at: unheard.group.at });
  const newest = unread.sort((a, b) => b.at - a.at)[0];
  if (newest) return newest;
  const friend = letters.find(({ accountId }) => friendDraft(accountId) === wroteIn);
  if (friend) return { page: "messages", friendId: friend.accountId };
  return { page: groupId && wroteIn !== NEARBY ? "group" : "nearby" };
}
