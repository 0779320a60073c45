/*
 * Joins the group's message sync to the shell store and draws nothing. Reads replace the store's
 * groupMessages, while lines heard live also become bubbles and raise the unread count. A change
 * of group marks the group's talk as read.
 */
import { addChatBubble } from "../../../harbour/shell/chatBubbles";
import { isQuiet, useShellServices } from "../../../harbour/shell/shell";
import { useShell } from "../../../harbour/shell/store";
import { markTalkRead, withUnread } from "../../../harbour/shell/talk";
import { useGroup } from "../../../harbour/shell/world";
import { useSocialSettings } from "../../settings/useSocialSettings";
import { useGroupChatSync } from "./useGroupChatSync";

/** Shows nothing by itself: it fills the group's messages, bubbles and count while the world is open. */
export function GroupChatSync() {
  const shell = useShellServices();
  const { store, social, account } = shell;
  const { muteText } = useSocialSettings().preferences;
  useGroupChatSync({
    groupId: useGroup(({ id }) => id),
    connected: useShell(({ link }) => link === "connected"),
    muted: muteText,
    hidden: social.hidden,
    setMessages: (groupMessages) => store.set({ groupMessages }),
    // Read from the store at the moment of the call, so pings that arrived since the last render
    // are included.
    pings: () => store.get().groupMessages.filter(({ ping }) => ping),
    onLive(messages) {
      // A quiet shell gets neither bubbles nor unread counts; the messages themselves still come
      // in through setMessages.
      if (isQuiet(shell)) return;
      const isForeign = ({ account_id }: { account_id: string }) => account_id !== account.id;
      // Muting text drops the lines of others, but the player's own still get a bubble.
      const wanted = messages.filter((message) => !muteText || !isForeign(message));
      const { bubbles } = store.get();
      const now = performance.now();
      store.set({
        bubbles: wanted.reduce((shown, message) => addChatBubble(shown, message, now), [...bubbles]),
      });
      // The store is read anew for each message, so three foreign lines count on top of one
      // another. One's own lines are not unread.
      for (const message of wanted.filter(isForeign)) store.set(withUnread(store.get(), "group", message));
    },
    forget: () => markTalkRead(store, "group"),
  });
  return null;
}
