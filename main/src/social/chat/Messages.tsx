import type { FriendEntry } from "@brindova/protocol/rest/friends";
import { useEffect, useLayoutEffect, useRef } from "react";
import { CharacterPortrait } from "../../characters/CharacterPortrait";
import { openReport } from "../../harbour/shell/reports";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { useI18n } from "../../i18n";
import { blockAccount } from "../../network/social";
import { HudButton } from "../../ui/HudButton";
import { ConversationPanel } from "./ConversationPanel";
import type { ChatAction } from "./records";
import { clockTime } from "./timeline";

const READ_EVERY_MS = 2000;

interface MessagesProps {
  youId: string;
  textMuted: boolean;
  /** For the options menus. */
  actions: readonly ChatAction[];
  /** The friend whose conversation is open. */
  friendId: string | null;
  open(friendId: string | null): void;
  /** Says what became of an action. */
  say(notice: string): void;
}

/** Letters between friends: who wrote, or what one of them wrote. */
export function Messages(props: MessagesProps) {
  const friends = useShell((state) => state.friends).filter(({ state }) => state === "accepted");
  const lastOpen = useRef<string | null>(null);
  const { friendId, open } = props;
  useEffect(() => {
    if (friendId) lastOpen.current = friendId;
  }, [friendId]);
  return friendId ? (
    <Correspondence
      key={friendId}
      {...props}
      friendId={friendId}
      friend={friends.find(({ accountId }) => accountId === friendId)}
    />
  ) : (
    <Inbox friends={friends} open={open} lastOpen={lastOpen.current} />
  );
}

interface InboxProps {
  friends: readonly FriendEntry[];
  /** It gets the focus back. */
  lastOpen: string | null;
  open(friendId: string): void;
}

function Inbox({ friends, lastOpen, open }: InboxProps) {
  const { t, locale } = useI18n();
  const { refreshFriends } = useShellServices().social;
  const last = useRef<HTMLButtonElement>(null);
  useEffect(() => {
    last.current?.focus({ preventScroll: true });
    void refreshFriends();
    const timer = setInterval(() => {
      if (document.visibilityState === "visible") void refreshFriends();
    }, READ_EVERY_MS);
    return () => clearInterval(timer);
  }, [refreshFriends]);
  if (friends.length === 0) {
    return (
      <p className="chat-empty">
        {t("social.addFriendsDm", {}, "Add a friend to start a private conversation.")}
      </p>
    );
  }
  const previewOf = ({ lastMessage }: FriendEntry) => {
    if (!lastMessage) return "";
    const { text, fromSelf } = lastMessage;
    const sender = t("guild.you", {}, "You");
    return fromSelf ? t("social.ownPreview", { sender, text }, "{{sender}}: {{text}}") : text;
  };
  return (
    <ul className="chat-inbox">
      {friends.map((friend) => (
        <li key={friend.accountId}>
          <button
            ref={friend.accountId === lastOpen ? last : undefined}
            type="button"
            data-hud-activation=""
            onClick={() => open(friend.accountId)}
          >
            <CharacterPortrait
              id={friend.characterId ?? "sailor"}
              className={friend.online ? "is-online" : ""}
            />
            <span>
              <b>{nameOf(friend)}</b>
              <small>{previewOf(friend)}</small>
            </span>
            <small>{friend.lastMessage && clockTime(friend.lastMessage.at, locale)}</small>
            {friend.unreadCount ? <span className="hud-badge">{friend.unreadCount}</span> : null}
          </button>
        </li>
      ))}
    </ul>
  );
}

interface CorrespondenceProps extends MessagesProps {
  friendId: string;
  friend: FriendEntry | undefined;
}

function Correspondence({ friendId, friend, open, say, ...props }: CorrespondenceProps) {
  const { t } = useI18n();
  const { refreshFriends } = useShellServices().social;
  const head = useRef<HTMLElement>(null);
  useLayoutEffect(() => head.current?.querySelector("button")?.focus({ preventScroll: true }), []);
  const back = () => open(null);
  const name = friend ? nameOf(friend) : t("social.threadUnavailable", {}, "Conversation unavailable");
  const backText = t("social.backToMessages", {}, "Back to messages");
  const block = async () => {
    try {
      await blockAccount(friendId);
      back();
      say(t("social.contactBlocked", {}, "Contact blocked."));
    } catch {
      say(t("social.contactActionError", {}, "Could not update this contact. Try again."));
    }
  };
  const actions: ChatAction[] = [
    ...props.actions,
    { label: t("social.blockExplorer", {}, "Block explorer"), icon: "shield", run: () => void block() },
    {
      label: t("social.report.profile", {}, "Report profile"),
      icon: "report",
      run: () => openReport({ id: friendId, ref: friendId, name, kind: "profile" }),
    },
  ];
  return (
    <>
      <header ref={head} className="chat-peer">
        <HudButton icon="back" look="quiet" aria-label={backText} title={backText} onPress={back} />
        <b>{name}</b>
        {friend && <small>{presenceOf(friend, t)}</small>}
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

function presenceOf({ presence, online }: FriendEntry, t: ReturnType<typeof useI18n>["t"]): string {
  if (presence === "dnd") return t("settings.presenceQuiet", {}, "Do not disturb");
  return online ? t("social.online", {}, "Online") : t("social.unavailable", {}, "Unavailable");
}

const nameOf = ({ characterName, username }: FriendEntry) => characterName || username;
