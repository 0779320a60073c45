/*
 * Runs one conversation, either with a friend or with whoever is nearby, depending on whether a
 * peer is given. The loaded view and its readers decide what is drawn: the consent step, or the
 * timeline with a field below it once writing is possible. Messages are turned into timeline lines
 * with their actions, and the composer takes the draft through sending and agreeing. After
 * sending, reading or a change of consent the conversation is fetched again, so the screen follows
 * the loaded state and not a local copy.
 */
import { DIRECT_MESSAGE_MAX_GRAPHEMES, NEARBY_CHAT_MAX_GRAPHEMES } from "@brindova/protocol/constants";
import type { ConversationMessage } from "@brindova/protocol/rest/conversation";
import { useState } from "react";
import { openReport } from "../../harbour/shell/reports";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { SaidLine } from "../../ui/SaidLine";
import { StatusLine } from "../../ui/StatusLine";
import { ChatOptions, ChatOptionsButton } from "./ChatActionDialog";
import { ChatTimeline } from "./ChatTimeline";
import { CheckDelivery, ComposeLine } from "./ComposeLine";
import { ConsentStep } from "./ConsentStep";
import { type EmptyReason, emptyReason } from "./emptyReason";
import { ReplyBanner } from "./ReplyBanner";
import type { ChatAction, TimelineMessage } from "./records";
import { replyTo } from "./timeline";
import { useComposer } from "./useComposer";
import { useConversation } from "./useConversation";
import { useFieldFocus } from "./useFieldFocus";
import { useMessageActions } from "./useMessageActions";
import { useWhyUnheard } from "./useWhyUnheard";

interface ConversationPanelProps {
  /** The player's account. */
  youId: string;
  textMuted: boolean;
  /** More for the options menu. */
  actions: readonly ChatAction[];
  /** Answers whether it dealt with the words, which then are not sent. */
  onLocalMessage?(text: string): boolean;
  /** The friend with whom the player writes; without one it is what players nearby say. */
  peer?: { id: string; name: string };
  /** More for the messages of others. */
  messageActions?(message: ConversationMessage): readonly ChatAction[];
  /** Some messages are no longer new. */
  onRead?(): void;
  /** One can write as soon as it is open. */
  takesFocus?: boolean;
}

/** What is said nearby or between friends, and a line to answer in. */
export function ConversationPanel(props: ConversationPanelProps) {
  const { youId, textMuted, actions, onLocalMessage, peer, onRead, takesFocus = false } = props;
  const { t } = useI18n();
  const words = useWords(peer?.name);
  const conversation = useConversation(peer?.id);
  const { view, readers, unavailable, readError, refresh } = conversation;
  // Keeps the field open between agreeing and the next loaded view: while there is no view and the
  // conversation isn't unavailable, this alone is enough for isOpen.
  const [hasAgreed, setAgreed] = useState(false);
  // It outlives the box, which goes for a moment when the friend agrees.
  const [isTicked, tick] = useState(false);
  const messageActions = useMessageActions(peer ? "friend" : "nearby", peer?.id, () => void refresh());
  const { replyId, clearReply } = messageActions;

  const audience = view?.audience;
  // Zero stands for nobody there as well as for readers that are not loaded yet.
  const recipients = readers?.recipientCount ?? 0;
  const canRead = !textMuted && !readError;
  // Called for friends too, although only the nearby chat uses the answer, because hooks must run
  // in the same order on every render.
  const whyUnheard = useWhyUnheard();
  const unheard = peer || recipients > 0 ? undefined : whyUnheard;
  // Muting or a failed read empties the list even if an older view is still held. What is derived
  // from it, such as the unread messages, is then empty too.
  const shown = canRead && view ? view.messages : [];
  const messages = shown.map((message): TimelineMessage => {
    const { id, from, removed } = message;
    // An empty name falls through as well, since this is || and not ??.
    const name = message.name || peer?.name || "";
    const own = from === youId;
    // The pushes below change this array in place, so the hook has to hand out a new one on each
    // call. A shared one would gain another report entry with every render.
    const lineActions = messageActions.actions(message, own);
    if (!own && !removed) {
      lineActions.push(...(props.messageActions?.(message) ?? []));
      // The account is reported as id and the message as ref, so that the report points at the
      // very words.
      const report = () => openReport({ id: from, ref: id, kind: "message", name });
      lineActions.push({
        label: t("social.report.message", {}, "Report message"),
        icon: "report",
        run: report,
      });
    }
    return {
      ...message,
      name,
      sender: from,
      own,
      actions: lineActions,
      text: removed ? t("social.messageRemoved", {}, "Message removed") : message.text,
    };
  });

  // Only what is addressed to the player can be unread. The same list feeds the timeline, the
  // option to mark all as read, and the marking on sending.
  const unread = shown.filter(({ to, read, removed }) => to === youId && !read && !removed);
  const read = async (ids: readonly string[]) => {
    // If this fails, neither refresh nor onRead runs and the error goes to the caller. Only
    // markRead shows it; the other two callers drop it.
    await conversation.read(ids);
    void refresh();
    onRead?.();
  };

  const reply = replyTo(replyId, messages);
  // Each friend has a conversation key of their own, friend: and the account, apart from the
  // nearby one. The revision is passed on only while the readers are enabled.
  const composer = useComposer({
    conversation: peer ? `friend:${peer.id}` : "nearby",
    revision: readers?.enabled ? readers.revision : undefined,
    mostGraphemes: peer ? DIRECT_MESSAGE_MAX_GRAPHEMES : NEARBY_CHAT_MAX_GRAPHEMES,
    reply,
    clearReply,
    onLocalMessage,
    send(intent) {
      // Whoever answers has read, also where the chat is closed before the browser tells what was on the screen.
      if (unread.length > 0) void read(unread.map(({ id }) => id)).catch(() => {});
      // The marking above is not awaited, so a slow or failed one neither delays nor stops the
      // message.
      return conversation.send(intent);
    },
    receipt: conversation.receipt,
    agree: conversation.agree,
    // Runs for agreeing and for turning off. The box is cleared either way, so that agreeing again
    // takes a new tick.
    agreed: (enabled) => {
      setAgreed(enabled);
      tick(false);
      void refresh(true);
    },
    answers: peer ? { about: "letters", accountId: peer.id } : { about: "talk" },
    onSent: () => void refresh(),
    onAccessChanged: () => void refresh(true),
  });
  const { draft, isBusy, agree, setError } = composer;
  // Whoever has just agreed begins to write at once, unless the friend has yet to agree.
  const isJoining = composer.isJoining && (!peer || recipients > 0);
  // Compared with false on purpose: before the view is loaded optedIn is undefined, and the
  // consent step must not flash up then.
  const needsConsent = canRead && audience?.optedIn === false && !isJoining;
  // Somebody may be in the middle of a word while the readers are asked for anew, or can't be for a moment.
  const isOpen =
    !textMuted &&
    (!readError || draft !== "") &&
    (readers?.enabled === true || isJoining || (hasAgreed && !view && !unavailable));
  // The player has agreed but the field can't open yet. For example, with optedIn true,
  // readers.enabled false and nobody joining, isOpen and needsConsent are both false, and the text
  // about waiting appears. In the nearby chat it stays empty.
  const isAwaited = peer && canRead && audience?.optedIn && !isOpen && !needsConsent;
  const awaited = isAwaited ? t("social.dmYetToAgree", { name: peer.name }, YET_TO_AGREE) : "";
  const field = useFieldFocus({ isOpen, isWanted: takesFocus || hasAgreed || isJoining, replyId, draft });

  const markRead = () => {
    // Marking by hand was asked for by the player, so its failure is told through the composer's
    // news.
    const failed = () => setError(t("social.loadError", {}, "Could not load messages. Try again."));
    read(unread.map(({ id }) => id)).catch(failed);
  };
  // A copy, because unshift and push would otherwise change the caller's array. The order becomes
  // mark read, the caller's actions, turn off, then the composer's own.
  const options: ChatAction[] = [...actions];
  if (unread.length > 0) {
    const label = t("social.markRead", {}, "Mark read");
    options.unshift({ label, icon: "check", run: markRead });
  }
  if (readers?.optedIn) {
    options.push({ label: words.disable, icon: "close", disabled: isBusy, run: () => void agree(false) });
  }
  options.push(...composer.options);

  const { label } = words;
  const heard = t("social.audienceNearby", { count: recipients }, "Nearby recipients · {{count}}");
  // Without a peer this is undefined, which lets the consent step fall back to unheard and then to
  // heard. With one, a recipient count above zero means that the friend is already waiting for the
  // player.
  const answer =
    peer &&
    (recipients > 0
      ? t("social.dmAwaited", { name: peer.name }, DM_AWAITED)
      : t("social.dmUnasked", { name: peer.name }, DM_UNASKED));
  // Serves twice: as the summary in the consent step and as the text of an empty timeline.
  const empty = useEmptyText(emptyReason(conversation, textMuted), peer !== undefined, audience?.optedIn);
  return (
    <div className="conversation">
      <ChatOptions actions={options}>
        {needsConsent ? (
          <ConsentStep
            label={label}
            summary={empty}
            readers={answer ?? unheard ?? heard}
            busy={isBusy}
            isTicked={isTicked}
            tick={tick}
            enable={words.enable}
            agree={() => void agree(true)}
          />
        ) : (
          <ChatTimeline
            messages={messages}
            empty={empty}
            label={label}
            channel={peer ? "messages" : "nearby"}
            ready={canRead && audience?.enabled === true}
            unread={unread}
            // One that fails stays new, and can be marked by hand.
            onSeen={(ids) => void read(ids).catch(() => {})}
          />
        )}
        {isOpen && (
          <>
            <p className="chat-audience">
              {peer ? t("social.audienceFriend", { name: peer.name }, "Only you and {{name}}") : heard}
            </p>
            {unheard && <p className="chat-hint">{unheard}</p>}
            <ReplyBanner reply={reply} clear={clearReply} />
            <ComposeLine
              composer={composer}
              label={words.field}
              placeholder={words.placeholder}
              sendLabel={t("social.send", {}, "Send message")}
              inputRef={field}
            />
          </>
        )}
        {((!isOpen && !needsConsent) || readError) && (
          <div className="chat-compose">
            {!isOpen && <ChatOptionsButton />}
            {awaited && <p>{awaited}</p>}
            {readError && (
              <HudButton onPress={() => void refresh()}>{t("common.retry", {}, "Retry")}</HudButton>
            )}
          </div>
        )}
        <div className="chat-news">
          <SaidLine about={awaited}>{awaited}</SaidLine>
          <StatusLine>{composer.news}</StatusLine>
          <StatusLine>{messageActions.feedback}</StatusLine>
        </div>
        <CheckDelivery composer={composer} />
        {messageActions.dialog(shown)}
      </ChatOptions>
    </div>
  );
}

/** How the two kinds of conversation are called. */
function useWords(friend?: string) {
  const { t } = useI18n();
  // Compared with undefined, so a friend whose name is empty still gets the words for direct
  // messages.
  if (friend === undefined) {
    return {
      label: t("social.tabNearby", {}, "Nearby Chat"),
      enable: t("social.enableNearby", {}, "Enable Nearby Chat"),
      disable: t("social.disableNearby", {}, "Turn off Nearby Chat"),
      field: t("social.messageNearbyLabel", {}, "Message nearby players"),
      placeholder: t("social.messageNearby", {}, "Message nearby players…"),
    };
  }
  const field = t("social.messageFriendLabel", { name: friend }, "Message {{name}}");
  return {
    label: t("social.directMessages", {}, "Direct messages"),
    enable: t("social.enableDm", {}, "Allow direct messages"),
    disable: t("social.disableDm", {}, "Turn off direct messages"),
    field,
    placeholder: field,
  };
}

function useEmptyText(reason: EmptyReason, isDirect: boolean, optedIn?: boolean): string {
  const { t } = useI18n();
  // These two cases must come before the switch, which would give the general text for the same
  // reasons. An unavailable conversation counts as waiting only if the player has opted in;
  // otherwise it is plainly unavailable.
  if (isDirect && reason === "consent") return t("social.dmConsent", {}, DM_CONSENT);
  if (isDirect && reason === "unavailable" && optedIn) return t("social.dmWaiting", {}, DM_WAITING);
  // There is no default, so under strict null checks the compiler rejects a new reason that has no
  // text here.
  switch (reason) {
    case "unavailable":
      return t("social.threadUnavailable", {}, "This conversation is unavailable.");
    case "muted":
      return t("settings.textMuted", {}, "Chat text is muted");
    case "unread":
      return t("social.loadError", {}, "Could not load messages. Try again.");
    case "loading":
      return t("common.loading", {}, "Loading…");
    case "consent":
      return t("social.nearConsent", {}, NEAR_CONSENT);
    case "silent":
      return t("social.noMessages", {}, "No messages yet.");
  }
}

const DM_CONSENT = "Direct messages are available when both friends turn them on.";
/**
 * Exported because the inbox shows the same sentence as the preview of a friend who waits.
 */
export const DM_AWAITED = "{{name}} wants to write to you, and waits for your answer.";
const DM_UNASKED = "{{name}} has not allowed this yet, and is asked to as soon as you do.";
const YET_TO_AGREE = "You have agreed. {{name}} has yet to agree.";
const DM_WAITING = "This conversation opens when both friends allow direct messages.";
/**
 * The 50 is plain text and not taken from a constant, so it has to be changed by hand if the range
 * does.
 */
const NEAR_CONSENT = "Nearby Chat reaches eligible players within 50 tiles on the same playable surface.";
