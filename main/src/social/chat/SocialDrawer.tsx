/*
 * Lays out the chat as a dialog with tabs, and holds what its pages share: the page shown, the
 * friend written to, the height kept and one notice. The tabs follow from the player's group, hall
 * and projects, and a page whose tab disappears gives way to the nearby one. A friend's
 * conversation is opened through write, whether the wish comes from the props, the list of
 * messages or the actions on a nearby author. The signal wheel is handed in as a node, and while
 * it is there the pages are hidden but stay mounted, so their state survives.
 */
import {
  type CSSProperties,
  memo,
  type ReactNode,
  useCallback,
  useEffect,
  useMemo,
  useRef,
  useState,
} from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { type Talk, useShell } from "../../harbour/shell/store";
import { markTalkRead } from "../../harbour/shell/talk";
import { useGroup } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { updateFriendship } from "../../network/social";
import { useModalFocusTrap } from "../../ui/focus-trap";
import { HudButton } from "../../ui/HudButton";
import { StatusLine } from "../../ui/StatusLine";
import { type TabItem, TabPanel, Tabs } from "../../ui/Tabs";
import { type Contacts, useActions } from "../../ui/useActions";
import { useHallMembership } from "../hall";
import { PeopleAround } from "../safety/PeopleAround";
import { ConversationPanel } from "./ConversationPanel";
import GroupChat from "./group/GroupChat";
import { NeighbourhoodChat } from "./hall/NeighbourhoodChat";
import { Messages, unreadOf } from "./Messages";
import type { ChatAction } from "./records";
import { useChatKeyboardInset } from "./useChatKeyboardInset";
import "./chat.css";

interface SocialDrawerProps {
  youId: string;
  textMuted?: boolean;
  /** The friend to whom the player wants to write. */
  friendId?: string | null;
  /** The page to open at, if it is not what players nearby say. */
  talk?: Talk | "projects";
  /** The signal wheel while it is open. */
  signals?: ReactNode;
  onOpenSignals(): void;
  onCloseSignals(): void;
  onLocalMessage?(text: string): boolean;
  onClose(): void;
  /** Another page of the drawer, where people build together. */
  projects?: ReactNode;
}

type Page = Talk | "messages" | "neighbourhood" | "projects";

/** The world around the chat is drawn anew many times a second; what was said is not. */
const Conversation = memo(ConversationPanel);

/** The chat beside the world. */
export default function SocialDrawer(props: SocialDrawerProps) {
  const { youId, textMuted = false, signals, projects, onCloseSignals, onClose } = props;
  const { t } = useI18n();
  const { store, social } = useShellServices();
  const { refreshFriends } = social;
  const drawer = useRef<HTMLElement>(null);
  const inset = useChatKeyboardInset();
  // While the wheel is open, the trap's way out closes only the wheel and leaves the chat
  // standing.
  useModalFocusTrap(drawer, true, signals ? onCloseSignals : onClose);
  // A friend to write to goes before the page asked for, and nearby is the last resort.
  const [page, setPage] = useState<Page>(props.friendId ? "messages" : (props.talk ?? "nearby"));
  // Turns true with the first change of tab, chosen or forced, and never back. From then on the
  // nearby and group pages are told not to take the focus, which would pull it off the tabs.
  const [hasTurned, setTurned] = useState(false);
  /** How much of the screen it keeps on a phone; else what is written there says it. */
  const [share, setShare] = useState<number>();
  const [friendId, setFriend] = useState(props.friendId ?? null);
  const [isLookingAround, setLookingAround] = useState(false);
  const failed = t("social.contactActionError", {}, "Could not update this contact. Try again.");
  const contacts = useActions(() => failed, refreshFriends);
  const { status: notice, setStatus: setNotice } = contacts;
  // Holds the props of the newest render, so that the two callbacks below can keep one identity
  // for the drawer's whole life and still call the current handlers. With a new function at each
  // render, the memo around Conversation would be of no use.
  const latest = useRef(props);
  latest.current = props;
  // The outer arrow is the initialiser, which useState calls for the first value; the inner one is
  // the value kept. Without a handler the answer is false, meaning the text was not taken locally.
  const [takeLocally] = useState(() => (text: string) => latest.current.onLocalMessage?.(text) ?? false);
  const [openSignals] = useState(() => () => latest.current.onOpenSignals());
  const options = useMemo((): ChatAction[] => {
    return [{ label: t("social.presetSignals", {}, "Preset signals"), icon: "signals", run: openSignals }];
  }, [t, openSignals]);
  const nearbyOptions = useMemo((): ChatAction[] => {
    const label = t("social.peopleNearby", {}, "People nearby");
    return [{ label, icon: "crew", run: () => setLookingAround(true) }, ...options];
  }, [t, options]);

  const tabs = useChannels(projects !== undefined);
  // Asked of the tabs themselves, so it turns false by itself when the player leaves the group or
  // the hall while that page is open.
  const isOffered = tabs.some(({ id }) => id === page);
  useEffect(() => {
    // Whoever has left a group is not taken to the next one's talk.
    if (isOffered) return;
    setPage("nearby");
    // What one goes on typing was meant for the group: the field there does not take the focus.
    setTurned(true);
    // When the focused element is removed with its page, the browser lets the focus fall back to
    // the body. Only then is it put on the nearby tab; focus that is still somewhere else is left
    // alone.
    if (document.activeElement === document.body) {
      drawer.current?.querySelector<HTMLElement>("#chat-tab-nearby")?.focus();
    }
  }, [isOffered]);
  // The effect above runs only after a render, so the fallback is needed here as well, or one
  // render would show no active page.
  const place = { prefix: "chat", active: isOffered ? page : "nearby" };
  // Keeps the present height as a share of the window: a drawer of 480 pixels in a window of 800
  // gives 0.6, which the style turns into 60dvh. With the keyboard up it is not measured, since
  // the drawer is then squeezed and would stay too small afterwards.
  const show = (next: Page) => {
    // The tabs stay under the finger that goes through them.
    if (drawer.current && !inset) setShare(drawer.current.offsetHeight / window.innerHeight);
    setPage(next);
    setTurned(true);
    setNotice("");
  };
  const unreadNearby = useShell(({ unreadChat }) => unreadChat);
  // Runs again when the count changes, so a message that comes in while the nearby page is active
  // is marked as read as well.
  useEffect(() => {
    if (place.active === "nearby" && unreadNearby > 0) markTalkRead(store, "nearby");
  }, [store, place.active, unreadNearby]);
  const write = useCallback(
    (id: string | null) => {
      // An opened conversation gives up the kept height and lets its content decide again. Going
      // back to the list, with null, leaves the height as it is.
      if (id) setShare(undefined);
      setFriend(id);
      setPage("messages");
      setNotice("");
    },
    [setNotice],
  );
  // The state took only the first friendId, so a later one from outside has to come in here while
  // the drawer stays open.
  useEffect(() => {
    if (props.friendId) write(props.friendId);
  }, [props.friendId, write]);
  // Only when it opens: on a way through the tabs the focus stays with them.
  useEffect(() => {
    if (friendId)
      drawer.current?.querySelector<HTMLElement>(".chat-peer button")?.focus({ preventScroll: true });
  }, [friendId]);
  // The friendId read in the frame is still that of the conversation just left, because this
  // closure belongs to the render before write(null). The wait for a frame gives the list time to
  // be drawn. If the friend has no row there, the Messages tab takes the focus.
  const back = () => {
    write(null);
    requestAnimationFrame(() => {
      const rows = [...(drawer.current?.querySelectorAll<HTMLElement>("[data-friend]") ?? [])];
      const row = rows.find(({ dataset }) => dataset.friend === friendId);
      (row ?? drawer.current?.querySelector<HTMLElement>("#chat-tab-messages"))?.focus();
    });
  };
  const actionsFor = useAuthorActions(contacts, write);
  return (
    <section
      ref={drawer}
      role="dialog"
      aria-label={signals ? t("signals.wheel", {}, "Communication wheel") : t("hud.chatShort", {}, "Chat")}
      className="dialog chat-drawer"
      data-lifted={inset > 0 || undefined}
      style={
        {
          "--drawer-height": share && `${share * 100}dvh`,
          ...(inset && { bottom: inset, maxBlockSize: `calc(100dvh - ${inset}px)` }),
        } as CSSProperties
      }
    >
      {signals}
      {isLookingAround && (
        <PeopleAround {...contacts} close={() => setLookingAround(false)} leaveChat={onClose} />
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
        <div className="chat-notice">
          <StatusLine>{notice}</StatusLine>
          {notice && (
            <HudButton
              icon="close"
              look="quiet"
              aria-label={t("social.dismissNotice", {}, "Dismiss notice")}
              onPress={() => setNotice("")}
            />
          )}
        </div>
        <TabPanel {...place} id="nearby">
          <Conversation
            youId={youId}
            textMuted={textMuted}
            actions={nearbyOptions}
            onLocalMessage={takeLocally}
            messageActions={actionsFor}
            takesFocus={!hasTurned}
          />
        </TabPanel>
        {tabs.some(({ id }) => id === "group") && (
          <TabPanel {...place} id="group">
            <GroupChat onOpenSignals={openSignals} takesFocus={!hasTurned} />
          </TabPanel>
        )}
        <TabPanel {...place} id="messages">
          <Messages
            youId={youId}
            textMuted={textMuted}
            friendId={friendId}
            contacts={contacts}
            back={back}
            actions={options}
            isCovered={Boolean(signals)}
            open={write}
          />
        </TabPanel>
        <NeighbourhoodPanel place={place} youId={youId} textMuted={textMuted} />
        {projects && (
          <TabPanel {...place} id="projects">
            {projects}
          </TabPanel>
        )}
      </div>
    </section>
  );
}

interface NeighbourhoodPanelProps {
  place: { prefix: string; active: string };
  youId: string;
  textMuted: boolean;
}

/**
 * The key makes a change of hall build the chat anew, so nothing held in its state is carried from
 * one hall to another.
 */
function NeighbourhoodPanel({ place, youId, textMuted }: NeighbourhoodPanelProps) {
  const hallId = useHallMembership();
  return (
    hallId && (
      <TabPanel {...place} id="neighbourhood">
        <NeighbourhoodChat key={hallId} hallId={hallId} youId={youId} muted={textMuted} />
      </TabPanel>
    )
  );
}

/** The channels in which the player takes part, with what is new there. */
function useChannels(hasProjects: boolean): TabItem<Page>[] {
  const { t } = useI18n();
  const isGrouped = useGroup(() => true);
  const unreadChat = useShell((state) => state.unreadChat);
  const unreadGroupChat = useShell((state) => state.unreadGroupChat);
  const unreadLetters = useShell(({ friends }) => unreadOf(friends));
  const isNeighbour = useHallMembership() !== null;
  // The order here is the order on screen. Entries that don't apply are false or undefined and are
  // filtered out below, and the drawer then falls back to nearby if one of them was open.
  const tabs: (TabItem<Page> | false | undefined)[] = [
    { id: "nearby", label: t("social.nearby", {}, "Nearby"), icon: "surroundings", unread: unreadChat },
    isGrouped && { id: "group", label: t("hud.group", {}, "Group"), icon: "crew", unread: unreadGroupChat },
    { id: "messages", label: t("social.messages", {}, "Messages"), icon: "mail", unread: unreadLetters },
    isNeighbour && { id: "neighbourhood", label: t("hall.chatTab", {}, "Neighbourhood"), icon: "harbour" },
    hasProjects && { id: "projects", label: t("project.tab", {}, "Projects"), icon: "build" },
  ];
  return tabs.filter((tab) => tab !== false && tab !== undefined);
}

/** What can be done with whoever said something nearby. */
function useAuthorActions({ isBusy, run }: Contacts, write: (accountId: string) => void) {
  const { t } = useI18n();
  const friends = useShell((state) => state.friends);
  // The function changes with the list of friends and with isBusy, which makes the memoised
  // conversation draw its actions anew. That is how Add gives way to a direct message once a
  // friendship is accepted.
  return useCallback(
    ({ from, name }: { from: string; name: string }): ChatAction[] => {
      const friend = friends.find(({ accountId }) => accountId === from);
      if (friend?.state === "accepted") {
        const label = t("social.startDirect", {}, "Send a direct message");
        return [{ label, icon: "mail", run: () => write(from) }];
      }
      // A friendship in any state but accepted, such as a request still open, offers nothing, so
      // it cannot be asked for a second time from here.
      if (friend) return [];
      const ask = async () => {
        await updateFriendship(from, "request");
        return t("social.friendRequestSent", { name }, "Friend request sent to {{name}}.");
      };
      const label = t("friends.add", {}, "Add");
      return [{ label, icon: "add", disabled: isBusy, run: () => run(ask) }];
    },
    [friends, isBusy, run, write, t],
  );
}
