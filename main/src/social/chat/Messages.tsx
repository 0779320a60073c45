/*
 * Shows either the list of accepted friends or the conversation with one of them, as the given
 * friendId decides. Both draw on the friends in the shell store, so previews, unread counts and
 * names change when that list is refreshed. The inbox refreshes it on a timer, while an open
 * conversation does so after messages were read. Choosing a friend and going back are left to the
 * parent, which owns friendId.
 */
import type { FriendEntry } from "@brindova/protocol/rest/friends";
import { useEffect } from "react";
import { nameOf } from "../../harbour/scene/nameOf";
import { askToBlock, blockContact } from "../../harbour/shell/people";
import { openReport } from "../../harbour/shell/reports";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { useI18n } from "../../i18n";
import { everyWhileSeen } from "../../page/everyWhileSeen";
import { HudButton } from "../../ui/HudButton";
import { KeptList } from "../../ui/KeptList";
import { clockTime } from "../../ui/times";
import type { Contacts } from "../../ui/useActions";
import { presenceOf } from "../friends/presence";
import { PersonPortrait } from "../PersonPortrait";
import { ChatOptions, ChatOptionsButton } from "./ChatActionDialog";
import { ConversationPanel, DM_AWAITED } from "./ConversationPanel";
import type { ChatAction } from "./records";

/**
 * Two seconds between refreshes of the inbox.
 */
const READ_EVERY_MS = 2000;

interface MessagesProps {
  youId: string;
  textMuted: boolean;
  /** For the options menus. */
  actions: readonly ChatAction[];
  /** The signals lie over it. */
  isCovered: boolean;
  /** The friend whose conversation is open. */
  friendId: string | null;
  contacts: Contacts;
  open(friendId: string): void;
  back(): void;
}

/** Letters between friends: who wrote, or what one of them wrote. */
export function Messages(props: MessagesProps) {
  // Filtered outside the selector, which would otherwise return a new array on each call, never
  // equal to the last one.
  const friends = acceptedOf(useShell((state) => state.friends));
  const { friendId, actions, isCovered, open } = props;
  if (friendId === null)
    return <Inbox friends={friends} actions={actions} isCovered={isCovered} open={open} />;
  // Undefined if the account is not, or no longer, an accepted friend. The conversation then
  // shrinks to its header, from which one can still go back.
  const friend = friends.find(({ accountId }) => accountId === friendId);
  // The key gives each friend a fresh component. Without it, the ticked box and the consent of one
  // conversation would carry over to the next.
  return <Correspondence key={friendId} {...props} friendId={friendId} friend={friend} />;
}

const acceptedOf = (entries: readonly FriendEntry[]) => entries.filter(({ state }) => state === "accepted");

/** How many letters wait to be read. */
export function unreadOf(entries: readonly FriendEntry[]): number {
  // A missing count is taken as 0: accepted friends with 2, none and 3 make 5. Entries in another
  // state add nothing.
  return acceptedOf(entries).reduce((sum, { unreadCount = 0 }) => sum + unreadCount, 0);
}

interface InboxProps extends Pick<MessagesProps, "actions" | "isCovered" | "open"> {
  friends: readonly FriendEntry[];
}

function Inbox({ friends, actions, isCovered, open }: InboxProps) {
  const { t, locale } = useI18n();
  const { refreshFriends } = useShellServices().social;
  useEffect(() => {
    // While covered, the list is neither fetched nor polled. Once uncovered the effect runs again
    // and fetches at once, without waiting for the first interval.
    if (isCovered) return;
    void refreshFriends();
    // The returned function is the effect's cleanup; without it a new timer would be added each
    // time the cover goes.
    return everyWhileSeen(READ_EVERY_MS, () => void refreshFriends());
  }, [refreshFriends, isCovered]);
  const previewOf = (friend: FriendEntry) => {
    // With no last message, a count above zero stands for a request to write, and with no count
    // the preview stays empty.
    const { lastMessage, unreadCount } = friend;
    // Nothing is written yet: the friend waits for the player to agree.
    if (!lastMessage) return unreadCount ? t("social.dmAwaited", { name: nameOf(friend) }, DM_AWAITED) : "";
    const { text, fromSelf } = lastMessage;
    const sender = t("guild.you", {}, "You");
    // The player's own last message is marked as such, for example "You: hello"; a friend's stands
    // alone, as the name is right above it.
    return fromSelf ? t("social.ownPreview", { sender, text }, "{{sender}}: {{text}}") : text;
  };
  return (
    <>
      {friends.length === 0 && (
        <p className="chat-empty">
          {t(
            "social.addFriendsDm",
            {},
            "Add a friend. You can message each other when both of you turn on direct messages.",
          )}
        </p>
      )}
      <KeptList className="chat-inbox">
        {friends.map((friend) => (
          <li key={friend.accountId}>
            <button
              type="button"
              data-friend={friend.accountId}
              data-hud-activation=""
              onClick={() => open(friend.accountId)}
            >
              <PersonPortrait accountId={friend.accountId} isOnline={friend.online} />
              <span>
                <b>{nameOf(friend)}</b>
                <small dir="auto">{previewOf(friend)}</small>
              </span>
              <small>{friend.lastMessage && clockTime(friend.lastMessage.at, locale)}</small>
              {friend.unreadCount ? <span className="hud-badge">{friend.unreadCount}</span> : null}
            </button>
          </li>
        ))}
      </KeptList>
      <div className="chat-compose">
        <ChatOptions actions={actions}>
          <ChatOptionsButton />
        </ChatOptions>
      </div>
    </>
  );
}

interface CorrespondenceProps extends MessagesProps {
  friendId: string;
  friend: FriendEntry | undefined;
}

function Correspondence({ friendId, friend, contacts, back, ...props }: CorrespondenceProps) {
  const { t } = useI18n();
  const shell = useShellServices();
  const { refreshFriends } = shell.social;
  // Without a friend the heading itself says that the conversation is unavailable.
  const name = friend
    ? nameOf(friend)
    : t("social.threadUnavailable", {}, "This conversation is unavailable.");
  const backText = t("social.backToMessages", {}, "Back to messages");
  const { isBusy, run } = contacts;
  // The view goes back only after the block has succeeded. If it fails, the conversation stays
  // open and the error goes to run, which otherwise receives the text returned here.
  const block = async () => {
    await blockContact(shell, friendId);
    back();
    return t("social.contactBlocked", {}, "Contact blocked.");
  };
  const actions: ChatAction[] = [
    ...props.actions,
    {
      label: t("social.blockExplorer", {}, "Block explorer"),
      icon: "shield",
      disabled: isBusy,
      // Blocking starts only when askToBlock calls the function it is given.
      run: () => askToBlock(shell, friendId, () => run(block)),
    },
    {
      label: t("social.report.profile", {}, "Report profile"),
      icon: "report",
      disabled: isBusy,
      // Here id and ref are both the account, as the report is about the person and not about one
      // message.
      run: () => openReport({ id: friendId, ref: friendId, name, kind: "profile" }),
    },
  ];
  return (
    <>
      <header className="chat-peer">
        <HudButton icon="back" look="quiet" aria-label={backText} title={backText} onPress={back} />
        <b dir="auto">{name}</b>
        {friend && <small>{presenceOf(t, friend)}</small>}
      </header>
      {friend && (
        <ConversationPanel
          youId={props.youId}
          textMuted={props.textMuted}
          actions={actions}
          peer={{ id: friendId, name }}
          onRead={() => void refreshFriends()}
        />
      )}
    </>
  );
}
