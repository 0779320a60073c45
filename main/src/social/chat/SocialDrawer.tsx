import { memo, type ReactNode, useCallback, useMemo, useRef, useState } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { useGroup } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { updateFriendship } from "../../network/social";
import { useModalFocusTrap } from "../../ui/focus-trap";
import { HudButton } from "../../ui/HudButton";
import { StatusLine } from "../../ui/StatusLine";
import { type TabItem, TabPanel, Tabs } from "../../ui/Tabs";
import { useHallMembership } from "../hall";
import { PeopleAround } from "../safety/PeopleAround";
import { ConversationPanel } from "./ConversationPanel";
import GroupChat from "./group/GroupChat";
import { NeighbourhoodChat } from "./hall/NeighbourhoodChat";
import { Messages } from "./Messages";
import type { ChatAction } from "./records";
import { useChatKeyboardInset } from "./useChatKeyboardInset";
import "./chat.css";

interface SocialDrawerProps {
  youId: string;
  textMuted?: boolean;
  /** The friend to whom the player wants to write. */
  friendId?: string | null;
  /** The signal wheel while it is open. */
  signals?: ReactNode;
  onOpenSignals(): void;
  onCloseSignals(): void;
  onLocalMessage?(text: string): boolean;
  onClose(): void;
  /** Another page of the drawer, for those who have projects. */
  projects?: ReactNode;
}

type Page = "nearby" | "group" | "messages" | "neighbourhood" | "projects";

/** The world around the chat is drawn anew many times a second; what was said is not. */
const Conversation = memo(ConversationPanel);

/** The chat beside the world. */
export default function SocialDrawer(props: SocialDrawerProps) {
  const { youId, textMuted = false, signals, projects, onCloseSignals, onClose } = props;
  const { t } = useI18n();
  const drawer = useRef<HTMLElement>(null);
  const inset = useChatKeyboardInset();
  useModalFocusTrap(drawer, true, signals ? onCloseSignals : onClose);
  const [page, setPage] = useState<Page>(props.friendId ? "messages" : "nearby");
  const [friendId, setFriend] = useState(props.friendId ?? null);
  const [notice, setNotice] = useState("");
  const [isLookingAround, setLookingAround] = useState(false);
  const [isTravelling, setTravelling] = useState(false);
  const latest = useRef(props);
  latest.current = props;
  const [takeLocally] = useState(() => (text: string) => latest.current.onLocalMessage?.(text) ?? false);
  const [openSignals] = useState(() => () => latest.current.onOpenSignals());
  const options = useMemo((): ChatAction[] => {
    return [
      {
        label: t("social.peopleNearby", {}, "People nearby"),
        icon: "crew",
        run: () => setLookingAround(true),
      },
      {
        label: t("social.presetSignals", {}, "Preset signals"),
        icon: "signals",
        run: openSignals,
      },
    ];
  }, [t, openSignals]);
  const friends = useShell((state) => state.friends);
  const unread = friends.reduce((sum, friend) => sum + (friend.unreadCount ?? 0), 0);
  const tabs: TabItem<Page>[] = [
    { id: "nearby", label: t("social.nearby", {}, "Nearby"), icon: "surroundings" },
    { id: "messages", label: t("social.messages", {}, "Messages"), icon: "mail", unread },
  ];
  const isGrouped = useGroup(() => true);
  const unreadGroupChat = useShell((state) => state.unreadGroupChat);
  if (isGrouped) {
    tabs.splice(1, 0, {
      ...{ id: "group", icon: "crew", label: t("hud.group", {}, "Group") },
      unread: unreadGroupChat,
    });
  }
  const hallId = useHallMembership();
  if (hallId) {
    tabs.push({ id: "neighbourhood", label: t("hall.chatTab", {}, "Neighbourhood"), icon: "harbour" });
  }
  if (projects) tabs.push({ id: "projects", label: t("project.tab", {}, "Projects"), icon: "build" });
  const active = tabs.some(({ id }) => id === page) ? page : "nearby";
  const show = (next: Page) => {
    setPage(next);
    setNotice("");
  };
  const write = useCallback((id: string | null) => {
    setFriend(id);
    setPage("messages");
    setNotice("");
  }, []);
  const actionsFor = useAuthorActions(write, setNotice);
  const place = { prefix: "chat", active };
  return (
    <section
      ref={drawer}
      role="dialog"
      aria-label={signals ? t("signals.wheel", {}, "Communication wheel") : t("hud.chatShort", {}, "Chat")}
      className="dialog chat-drawer"
      style={inset ? { bottom: inset } : undefined}
    >
      {signals}
      {isLookingAround && (
        <PeopleAround
          busy={isTravelling}
          setBusy={setTravelling}
          close={() => setLookingAround(false)}
          leaveChat={onClose}
          say={setNotice}
        />
      )}
      <div className="chat-page" hidden={Boolean(signals)}>
        <header className="dialog-head">
          <Tabs {...place} tabs={tabs} label={t("social.channels", {}, "Chat channels")} select={show} />
          <HudButton
            icon="close"
            look="quiet"
            aria-label={t("social.closeChat", {}, "Close chat")}
            onPress={onClose}
          />
        </header>
        {notice && <StatusLine>{notice}</StatusLine>}
        <TabPanel {...place} id="nearby">
          <Conversation
            {...{ youId, textMuted }}
            actions={options}
            onLocalMessage={takeLocally}
            messageActions={actionsFor}
          />
        </TabPanel>
        {isGrouped && (
          <TabPanel {...place} id="group">
            <GroupChat onOpenSignals={openSignals} />
          </TabPanel>
        )}
        <TabPanel {...place} id="messages">
          <Messages {...{ youId, textMuted, friendId }} actions={options} open={write} say={setNotice} />
        </TabPanel>
        {hallId && (
          <TabPanel {...place} id="neighbourhood">
            <NeighbourhoodChat key={hallId} {...{ hallId, youId }} muted={textMuted} />
          </TabPanel>
        )}
        {projects && (
          <TabPanel {...place} id="projects">
            {projects}
          </TabPanel>
        )}
      </div>
    </section>
  );
}

/** What can be done with whoever said something nearby. */
function useAuthorActions(write: (accountId: string) => void, say: (notice: string) => void) {
  const { t } = useI18n();
  const { refreshFriends } = useShellServices().social;
  const friends = useShell((state) => state.friends);
  return useCallback(
    ({ from, name }: { from: string; name: string }): ChatAction[] => {
      const friend = friends.find(({ accountId }) => accountId === from);
      if (friend?.state === "accepted") {
        const label = t("social.startDirect", {}, "Send a direct message");
        return [{ label, icon: "mail", run: () => write(from) }];
      }
      const ask = async () => {
        try {
          await updateFriendship(from, "request");
          await refreshFriends();
          say(t("social.friendRequestSent", { name }, "Friend request sent to {{name}}."));
        } catch {
          say(t("social.contactActionError", {}, "Could not update this contact. Try again."));
        }
      };
      return friend
        ? []
        : [{ label: t("friends.add", {}, "Add friend"), icon: "add", run: () => void ask() }];
    },
    [friends, refreshFriends, write, say, t],
  );
}
