/*
 * Keeps a signed-in player's friends, hidden accounts and social settings current and writes them
 * to the shell's store. A friend read carries the revision it was asked under, and its answer is
 * dropped once that number has moved on; settings are ordered by the revision that comes inside
 * them. start() makes the first reads, repeats the friend read on a timer, and reacts to page
 * events and to the link going up or down. The function it returns aborts the page controller, so
 * a settings answer that arrives after it is ignored.
 */
import { DEFAULT_SOCIAL_SETTINGS } from "@brindova/protocol/constants";
import type { FriendEntry } from "@brindova/protocol/rest/friends";
import type { SocialSettings, SocialSettingsChange } from "@brindova/protocol/rest/social";
import type { Shell, SocialServices } from "../../harbour/shell/shell";
import { markTalkRead } from "../../harbour/shell/talk";
import { fetchFriendsDirectory } from "../../network/social";
import { request } from "../../network/transport";
import { announce, listen, type PageEvents } from "../../page/events";
import { everyWhileSeen } from "../../page/everyWhileSeen";
import { personId } from "../../scene/personId";
import { withoutConversationState } from "../chat/chat";
import { readMuteSignals } from "../socialPresentation";
import { receiveSignal } from "./receiveSignal";

export interface SocialHub extends SocialServices {
  /** Keeps it fresh, and gives what ends that. */
  start(): () => void;
}

const READ_EVERY_MS = 15_000;
const PREFERENCES = "/v1/social/preferences";

/** Whom a player knows, and whom they want to hear. One for each sign-in: nothing passes to the next account. */
export function createSocialHub(shell: Pick<Shell, "account" | "model" | "store">): SocialHub {
  const { account, model, store } = shell;
  // The set is handed out as it is and changed in place, so whoever holds it sees an addition at
  // once.
  const hidden = new Set<string>();
  let friends: ReadonlySet<string> = new Set();
  let preferences: SocialSettings = DEFAULT_SOCIAL_SETTINGS;
  /** Rises with every change between players: what was asked before may name somebody who is blocked by now. */
  let revision = 0;
  /** Ends with the sign-in: later answers belong to nobody. */
  let page = new AbortController();
  // The friend read under way and the revision it was asked for. Callers at the same revision
  // share its promise.
  let reading: { revision: number; done: Promise<void> } | null = null;

  const show = (entries: readonly FriendEntry[]) => {
    const accepted = entries.filter(({ state }) => state === "accepted");
    friends = new Set(accepted.map(({ accountId }) => accountId));
    // While the link is not connected, the entries go into the store without their conversation
    // state.
    store.set({ friends: store.get().link === "connected" ? entries : withoutConversationState(entries) });
  };
  const readFriends = async (asked: number) => {
    try {
      const directory = await fetchFriendsDirectory();
      // An answer asked at revision 3 is worthless once a block has made it 4: it could bring the
      // blocked friend back.
      if (asked !== revision) return;
      show(directory.friends.filter(({ accountId }) => !hidden.has(accountId)));
    } catch {
      // Those known so far stay.
    } finally {
      // A late, older read must not clear the slot of the newer one that replaced it.
      if (reading?.revision === asked) reading = null;
    }
  };
  const refreshFriends = (hasChanged = false) => {
    if (hasChanged) revision++;
    // A timer tick during a read at the same revision joins that read. A raised revision starts
    // another, although the older request is still running.
    if (reading?.revision !== revision) reading = { revision, done: readFriends(revision) };
    return reading.done;
  };
  const readAnew = () => void refreshFriends(true);

  const accept = (next: SocialSettings) => {
    // Answers can overtake one another: with revision 7 held, a late 6 is dropped, while another 7
    // is taken.
    if (next.revision < preferences.revision) return;
    const { muteText, muteSignals } = preferences;
    preferences = next;
    store.set({ socialSettings: next });
    // Clearing happens when a mute switch has changed, so a repeated answer does not wipe the
    // bubbles again.
    if (muteText === next.muteText && muteSignals === next.muteSignals) return;
    if (next.muteText) markTalkRead(store, "nearby");
    if (next.muteSignals) model.signalGestures?.clear();
    if (next.muteText || next.muteSignals) store.set({ bubbles: [] });
  };
  const refreshSettings = async (initialize = false) => {
    // Taken before the first wait, because start() replaces the controller and a later look would
    // test the wrong one.
    const { signal } = page;
    let next = await request<SocialSettings>(PREFERENCES);
    // Settings still at revision 0 take over a mute that readMuteSignals() reports, by posting
    // both mutes. An ended page posts nothing.
    if (initialize && next.revision === 0 && readMuteSignals() && !signal.aborted) {
      next = await request(`${PREFERENCES}?initialize=true`, "POST", { muteText: true, muteSignals: true });
    }
    if (!signal.aborted) accept(next);
  };
  const changeSettings = async (change: SocialSettingsChange) => {
    const { signal } = page;
    const next = await request<SocialSettings>(PREFERENCES, "POST", change);
    if (!signal.aborted) accept(next);
  };
  /** Those accepted last hold on when it fails. */
  const tryRefreshSettings = (initialize: boolean) => void refreshSettings(initialize).catch(() => {});

  const hide = (accountId: string) => {
    // This comes first, so that a directory answer still under way is filtered by it too.
    hidden.add(accountId);
    model.signalGestures?.delete(accountId);
    const { groupMessages, bubbles, selected, guidedTo, friends: entries } = store.get();
    const { reportable, asked, asksNext, notice } = store.get();
    // The notice is cleared below if it is still the one that came with this person's reportable
    // entry; an unrelated notice stays.
    const isTheirs = reportable?.target.id === accountId;
    show(entries.filter((friend) => friend.accountId !== accountId));
    // The unread counts are plain numbers that do not tell whose messages they count, so they
    // start again from zero.
    store.set({
      groupMessages: groupMessages.filter(({ account_id }) => account_id !== accountId),
      bubbles: bubbles.filter((bubble) => bubble.accountId !== accountId),
      selected: selected === personId(accountId) ? null : selected,
      guidedTo: guidedTo === personId(accountId) ? null : guidedTo,
      reportable: isTheirs ? null : reportable,
      asked: asked?.accountId === accountId ? null : asked,
      asksNext: asksNext.filter((next) => next.accountId !== accountId),
      notice: isTheirs && notice === reportable.notice ? "" : notice,
      unreadChat: 0,
      unreadGroupChat: 0,
      unheard: {},
    });
  };

  return {
    hidden,
    // A getter, because show() puts a new set in place; a plain property would keep the first one.
    // The same holds for preferences.
    get friends() {
      return friends;
    },
    get preferences() {
      return preferences;
    },
    get quietHours() {
      return store.get().quietHours;
    },
    refreshFriends,
    refreshSettings,
    changeSettings,
    receiveSignal(signal) {
      const isOwn = signal.account_id === account.id;
      // Muted signals and "dnd" silence others, while the player's own signals still pass.
      const isUnwanted = preferences.muteSignals || preferences.presence === "dnd";
      if (hidden.has(signal.account_id ?? "") || (!isOwn && isUnwanted)) return undefined;
      return receiveSignal(model, signal, performance.now());
    },

    start() {
      page = new AbortController();
      const { signal } = page;
      const onRefresh = (detail: PageEvents["social-refresh"]) => {
        const id = detail?.hidden_account_id;
        // Somebody already hidden needs no second clean-up and no new read. A refresh that names
        // nobody still reads both lists again.
        if (id && hidden.has(id)) return;
        if (id) hide(id);
        readAnew();
        tryRefreshSettings(false);
      };
      const onAccess = () => {
        markTalkRead(store, "nearby");
        store.set({ bubbles: [], friends: withoutConversationState(store.get().friends) });
        readAnew();
      };
      listen("social-refresh", onRefresh, signal);
      listen("conversation_changed", readAnew, signal);
      listen("conversation_access_changed", onAccess, signal);
      listen("group_text_access_changed", () => store.set({ bubbles: [] }), signal);

      let isConnected = store.get().link === "connected";
      const unsubscribe = store.subscribe(() => {
        const isNow = store.get().link === "connected";
        if (isNow === isConnected) return;
        // Set before show(), which writes to this same store: a nested call must find nothing
        // changed.
        isConnected = isNow;
        // Reads asked under the former link state are dropped.
        revision++;
        show(withoutConversationState(store.get().friends));
        // What was said meanwhile was told to nobody here.
        if (isNow) announce("conversation_changed");
      });
      everyWhileSeen(READ_EVERY_MS, () => void refreshFriends(), signal);
      void refreshFriends();
      tryRefreshSettings(true);
      // Held apart from page, so that ending this start aborts its own controller even after
      // another start().
      const started = page;
      return () => {
        started.abort();
        unsubscribe();
        // Makes a friend read that is still under way drop its answer.
        revision++;
      };
    },
  };
}
