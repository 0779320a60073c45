/*
 * Turns what the world session reports into changes of the page: each handler reads the store,
 * works out the next state with small pure helpers, writes it back and then tells the player
 * through notices or questions. Snapshots are compared with the one before, so news comes from a
 * change and not from a state that lasts. Quiet hours hold back bubbles and most notices, while
 * the store is still kept up to date. Command results can also play sounds, open screens and mark
 * handiwork in the scene.
 */
import type { PresetSignal } from "@brindova/protocol/constants";
import type { ChatEvent, Snapshot } from "@brindova/protocol/messages";
import type { GroupChatMessage } from "@brindova/protocol/rest/groups";
import { t } from "../../i18n/provider";
import { toldHere } from "../../i18n/told";
import { requestResourceFocus } from "../../maps/resource-search/focus";
import { INTERRUPTED } from "../../network/api-error";
import type { LinkHandlers } from "../../network/worldLink";
import { accountOf } from "../../scene/personId";
import { addChatBubble } from "./chatBubbles";
import { facesAfter } from "./faces";
import { finishedAfter } from "./finished";
import { type CarriedMaterials, carriedMaterials, materialChanges } from "./materials";
import { tellAnswer } from "./people";
import { handiworkOf, panelForResult, soundsOfResult } from "./results";
import { isQuiet, type Shell } from "./shell";
import { SIGNAL_GESTURES } from "./signals";
import type { Question, ShellState } from "./store";
import { markTalkRead, withUnread } from "./talk";
import { hasMovedOn, hasNewPlan } from "./view";
import { workFollower } from "./workFollower";

/** What the world session tells the page. */
export type SessionEvents = Required<LinkHandlers>;

const KEPT_GROUP_LINES = 60;
const HANDIWORK_MS = 2000;
/** Their answers are old news once the work itself shows. */
const TO_WORK: readonly string[] = ["INTERACT_START", "INTERACT_STOP", "BUILD_PLACE"];

/**
 * The counted materials and the words of the last pause live in this call. A second set of
 * handlers would start without them and compare anew.
 */
export function sessionEvents(shell: Shell): SessionEvents {
  const { store, notices, social, model } = shell;
  const isOwn = (accountId?: string) => accountId === shell.account.id;
  const followWork = workFollower(model);
  // Null until the first snapshot, then what the latest one held, so that each comparison covers a
  // single step.
  let carried: CarriedMaterials | null = null;
  // The words of the latest reconnecting message, kept so that exactly this notice can be
  // withdrawn once the line is back.
  let pause = "";
  const tellOfMail = (news: string) => {
    if (!isQuiet(shell)) notices.notify(t("mail.news", { news }, "Coastal Post: {{news}}"));
  };

  return {
    onStatus(status, message) {
      // Has to be read before the new status overwrites the link. Going from reconnecting to
      // connected is a return, a first connection is not.
      const isBack = status === "connected" && store.get().link === "reconnecting";
      store.set({ link: status });
      // Any other status means that no answer can be waited for now, so the screens are released.
      if (status !== "connected" && status !== "connecting") store.set({ pending: false });
      // What was on its way when the line broke is sent again.
      if (isBack) {
        store.set({ pending: shell.session?.busy ?? false });
        notices.forget(pause);
      }
      if (status === "reconnecting" && message) pause = message;
      if (status === "signed_out") shell.leave(message || "Sign in again.");
      // What was lost with the line has to be asked for again: that is the greater news.
      // Nor is each failed attempt to be back another piece of news.
      else if (message && ![INTERRUPTED, message].includes(store.get().notice)) notices.notify(message);
    },

    onSnapshot(snapshot) {
      // Taken before the store changes, since the selection, faces, work and autopilot news all
      // need the old snapshot beside the new one.
      const before = store.get();
      const now = carriedMaterials(snapshot, model.connection);
      const changes = materialChanges(carried, now);
      carried = now;
      // No way leads on from one room into another.
      const isElsewhere = before.snapshot !== null && before.snapshot.room_id !== snapshot.room_id;
      store.set({
        snapshot,
        guidedTo: isElsewhere ? null : before.guidedTo,
        selected: keptSelection(before.selected, snapshot),
        finished: finishedAfter(before, snapshot.game),
        faces: facesAfter(before.faces, before.snapshot, snapshot),
      });
      if (changes) notices.showMaterials(changes);
      // Gets the old snapshot from the local copy, because the store already holds the new one.
      followWork(before.snapshot, snapshot);
      const arrival = autopilotNews(before.snapshot, snapshot);
      if (arrival) notices.notify(arrival);
      // Told with the first snapshot alone. Later ones carry the count too, and would repeat the
      // news each time.
      const unread = snapshot.game.you.unreadMailCount;
      if (unread && !before.snapshot) tellOfMail(t("mail.unread", { unread }, "{{unread}} unread"));
    },

    onSignal(signal) {
      // Comes before the check for quiet, so the signal is handed on even when its notice is held
      // back.
      const notice = social.receiveSignal(signal);
      if (!notice || isQuiet(shell)) return;
      const { account_id: id, event_id: ref, character_name: name } = signal;
      const { icon } = SIGNAL_GESTURES[signal.signal as PresetSignal];
      // A signal without an account, or the player's own, leaves nobody to report.
      const isReportable = id !== undefined && !isOwn(id);
      // Written for every told signal, with null where nobody can be reported, so that an earlier
      // sender does not stay behind as the target. The notice's words are kept to tell later
      // whether it is still the one on show.
      store.set({
        reportable: isReportable ? { notice, icon, target: { id, ref, name, kind: "signal" } } : null,
      });
      notices.notify(notice);
    },

    onCommandResult(result, kind) {
      // Another command may still be under way, so the session is asked instead of simply clearing
      // the flag.
      store.set({ pending: shell.session?.busy ?? false });
      if (result.status === "error") {
        // A refused start takes back the mark of being at work, unless the last snapshot shows
        // that the player is working already. Then the mark belongs to that work and stays.
        const isAtWork = Boolean(store.get().snapshot?.game.you.interaction);
        if (kind === "INTERACT_START" && !isAtWork) model.atWork = undefined;
        notices.notify(result.message || "That action could not be completed.");
        return;
      }
      const data = result.data ?? {};
      for (const sound of soundsOfResult(kind, data)) shell.sounds.play(sound, model.muteEffects);
      const at = handiworkOf(kind, data);
      // Counted on the page's own clock: a result at 10,000 ms shows the handiwork until 12,000
      // ms.
      if (at) model.handiwork = { at, until: performance.now() + HANDIWORK_MS };
      if (typeof data.pavilion_note === "number") {
        shell.sounds.playPavilionNote(data.pavilion_note, model.muteEffects);
      }
      // Uses the state as it is now, after the pending flag was written, because the player may
      // have moved on while the answer was on its way.
      store.set(afterResult(store.get(), kind, data));
      if (kind === "REGIONAL_SURVEY" && typeof data.source_id === "string") {
        requestResourceFocus(`source:${data.source_id}`);
      }
      // An opened activity or panel takes the place of the notice, so a message in the same result
      // is not told.
      if ("activity_id" in data || "open_panel" in data) notices.dismiss();
      else if (typeof data.message === "string") {
        // Answers to these commands are also kept apart as the work's own notice, besides being
        // told like the others.
        if (TO_WORK.includes(kind)) store.set({ workNotice: data.message });
        tellAnswer(shell, data.message, data);
      }
    },

    onTravel(active, message, reached = false) {
      const { hubTabRequest } = store.get();
      // Arriving must not close the chat in which the player writes to the others.
      const isKept = !reached || hubTabRequest?.tab === "chat" || hubTabRequest?.tab === "guide";
      // A request survives setting out and breaking off, as reached is false then. On arrival one
      // for another tab than chat or guide is dropped.
      store.set({ pending: active, hubTabRequest: isKept ? hubTabRequest : null });
      if (message) notices.notify(message);
    },

    onChat(said) {
      // Signals come in the server's words.
      const line = said.ping ? { ...said, text: toldHere(said.text) } : said;
      const { muteSignals, muteText } = social.preferences;
      const isForeign = !isOwn(line.account_id);
      // Signals follow one mute and written words the other, while a hidden account loses both.
      // The player's own lines pass whatever is muted.
      const isUnwanted = social.hidden.has(line.account_id ?? "") || (line.ping ? muteSignals : muteText);
      if (isForeign && isUnwanted) return;
      const state = store.get();
      const quiet = isQuiet(shell);
      // Quiet takes away the bubble only. The line still counts as unread below, so it can be
      // found afterwards.
      if (!quiet) store.set({ bubbles: addChatBubble(state.bubbles, line, performance.now()) });
      if (line.channel !== "group") {
        // Lines outside the Group are counted but not kept here. Writing one oneself marks the
        // nearby talk as read.
        if (isForeign) store.set(withUnread(state, "nearby", line));
        else markTalkRead(store, "nearby");
        return;
      }
      store.set({ groupMessages: withGroupLine(state.groupMessages, groupMessageOf(line)) });
      // Whoever answers has read what the others wrote, if only in the bubbles.
      if (!isForeign) return markTalkRead(store, "group");
      store.set(withUnread(state, "group", { ...line, isTold: line.ping !== undefined }));
      // Ordinary Group lines end here as unread. Signals go on to a notice, unless it is quiet.
      if (!line.ping || quiet) return;
      const { account_id: accountId, ping, text } = line;
      const name = nameOf(line);
      // Eva's rally reads "Eva [RALLY]: ..." and becomes a question that can be answered. Without
      // an account there is nobody to answer, so it stays a plain notice.
      const news = `${name} [${ping}]: ${text}`;
      // Whoever is in the middle of something reads it afterwards, and can still come.
      if (ping === "RALLY" && accountId) notices.ask({ text: news, about: "rally", name, accountId });
      else notices.notify(news);
    },

    onFriendEvent(event) {
      if (social.hidden.has(event.account_id)) return;
      // Done before the check for quiet, so that the list of friends is current even when nothing
      // is told. Nobody waits for it.
      void social.refreshFriends(true);
      if (isQuiet(shell)) return;
      const name = nameOf(event);
      // The question's kind decides what the answer does, and the account says to whom, so both
      // travel with the text.
      const ask = (about: Question, text: string) => {
        notices.ask({ text, about, name, accountId: event.account_id });
      };
      switch (event.kind) {
        case "request":
          return ask("friendship", `${name} sent you a friend request.`);
        case "accepted":
          return notices.notify(`You and ${name} are now friends!`);
        case "meeting":
          return ask("approve", `${name} would like to meet up.`);
        case "approved":
          return ask("join", `${name} is waiting for you.`);
        case "met":
          return ask("befriend", `${name} has come to meet you.`);
        case "write":
          return ask("letters", `${name} wants to write to you.`);
        case "project":
          return ask("project", `${name} asks for your help with a building: see Projects in the chat.`);
        // Whoever has not agreed to the Group's chat yet can't read what was said.
        case "group":
          // The unread mark is set beside the question, so a trace remains in the chat when the
          // question goes unanswered.
          store.set(withUnread(store.get(), "group", { ...event, isTold: true }));
          return ask("group", `${name} wants to talk in your Group.`);
        case "talk":
          store.set(withUnread(store.get(), "nearby", { ...event, isTold: true }));
          ask("talk", `${name} is near you and wants to talk.`);
      }
    },

    onMail({ summary, isUnwritten }) {
      // Whoever wants no disturbance gets a letter. Of this device's quiet hours the server knows nothing: what it writes in
      // no letter is told in them, too.
      if (!summary || social.preferences.presence === "dnd" || (social.quietHours && !isUnwritten)) return;
      notices.notify(t("mail.news", { news: toldHere(summary) }, "Coastal Post: {{news}}"));
    },
  };
}

/**
 * An empty character name counts as missing, too, and gives way to the username. Without either
 * the name is empty.
 */
function nameOf({ character_name, username }: { character_name?: string; username?: string }): string {
  return character_name || username || "";
}

/** A selection lasts as long as what is selected. */
function keptSelection(selected: string | null, { entities, game }: Snapshot): string | null {
  if (selected === null) return null;
  // Things must still be among the targets. People may also be online elsewhere, so walking out of
  // sight does not end their selection.
  const peer = accountOf(selected);
  if (peer === undefined) return game.targets.some(({ id }) => id === selected) ? selected : null;
  const isHere = entities.some(({ id }) => id === peer);
  return isHere || game.onlineExplorers?.some(({ accountId }) => accountId === peer) ? selected : null;
}

/**
 * Speaks only on the step out of sailing: from sailing to arrived is news, from arrived to arrived
 * gives an empty text.
 */
function autopilotNews(before: Snapshot | null, now: Snapshot): string {
  if (before?.game.navigation.autopilot?.status !== "sailing") return "";
  const status = now.game.navigation.autopilot?.status;
  if (status === "arrived") return "Arrived at your destination.";
  return status === "blocked" ? "Autopilot stopped: cannot sail any further toward that spot." : "";
}

function groupMessageOf(line: ChatEvent): GroupChatMessage {
  // Fills what a line may lack, because a kept message needs each field. The page's time stands in
  // only where the line brings none.
  const { event_id, account_id = "", username = "", character_name = "", text, at = Date.now() } = line;
  return { event_id, account_id, username, character_name, text, at, ping: line.ping !== undefined };
}

function withGroupLine(
  lines: readonly GroupChatMessage[],
  line: GroupChatMessage,
): readonly GroupChatMessage[] {
  // A line that comes twice keeps the same list, so it is neither doubled nor seen as a change.
  if (lines.some(({ event_id }) => event_id === line.event_id)) return lines;
  // With 60 lines kept, the 61st pushes out the oldest.
  return [...lines, line].slice(-KEPT_GROUP_LINES);
}

/** The screens that a success opens. */
function openedBy(state: ShellState, data: Record<string, unknown>): Partial<ShellState> {
  const panel = panelForResult(data);
  const structureId = typeof data.structure_id === "string" ? data.structure_id : null;
  // The tick makes asking for the same panel twice two requests: 1 without an earlier one, then 2.
  if (panel) return { hubTabRequest: { ...panel, tick: (state.hubTabRequest?.tick ?? 0) + 1 } };
  // The open screens are one nested object, so the others are copied along to stay open.
  if (data.open_panel === "vertical_home") return { open: { ...state.open, floorBoard: true } };
  if (data.open_panel === "home_refit" && structureId) return { heldBuilding: structureId };
  if (data.open_panel !== "mail" || !structureId) return {};
  // The prepared letter moves into the mailbox and is cleared here, so the next mailbox opens
  // without it.
  return { mailbox: { mailboxId: structureId, prefill: state.mailPrefill }, mailPrefill: null };
}

/** What a success changes on the page. */
function afterResult(state: ShellState, kind: string, data: Record<string, unknown>): Partial<ShellState> {
  // A player who has moved on gets no screen opened over what they do now. The changes below apply
  // all the same.
  const change: Partial<ShellState> = hasMovedOn(state) ? {} : openedBy(state, data);
  change.askedBeside = undefined;
  if (kind === "HOME_VERTICAL_SURVEY") {
    // A cancelled survey wins over survey data in the same result. With neither, the survey stays
    // as it was.
    if (data.cancelled) change.homeSurvey = null;
    else if (data.survey) change.homeSurvey = data.survey;
  }
  // Counted up instead of switched on, so that each consent is a new request.
  if (data.navigation_consent === true) change.crewRequest = state.crewRequest + 1;
  // A result about a building ends the preview, unless the player has begun a new plan meanwhile.
  if ("structure_id" in data && !hasNewPlan(state)) change.preview = null;
  return change;
}
