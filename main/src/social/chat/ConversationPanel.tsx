import {
  DIRECT_MESSAGE_MAX_GRAPHEMES,
  MESSAGE_MAX_BYTES,
  NEARBY_CHAT_MAX_GRAPHEMES,
} from "@brindova/protocol/constants";
import { measureMessageText } from "@brindova/protocol/messageText";
import type { ConversationMessage } from "@brindova/protocol/rest/conversation";
import { useEffect, useRef, useState } from "react";
import { openReport } from "../../harbour/shell/reports";
import { useI18n } from "../../i18n";
import { randomUuid } from "../../network/random";
import { HudButton } from "../../ui/HudButton";
import { StatusLine } from "../../ui/StatusLine";
import { ChatOptionsButton } from "./ChatActionDialog";
import { ChatComposeInput } from "./ChatComposeInput";
import { ChatTimeline } from "./ChatTimeline";
import { ConsentStep } from "./ConsentStep";
import { type EmptyReason, emptyReason } from "./emptyReason";
import { ReplyBanner } from "./ReplyBanner";
import type { ChatAction, TimelineMessage } from "./records";
import { useConversation } from "./useConversation";
import { useMessageActions } from "./useMessageActions";
import { useSendWithReceipt } from "./useSendWithReceipt";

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
}

/** What is said nearby or between friends, and a line to answer in. */
export function ConversationPanel(props: ConversationPanelProps) {
  const { youId, textMuted, actions, onLocalMessage, peer, onRead } = props;
  const { t } = useI18n();
  const words = useWords(peer?.name);
  const conversation = useConversation(peer?.id);
  const { view, readError, refresh } = conversation;
  const [draft, setDraft] = useState("");
  const [isSaving, setSaving] = useState(false);
  const [error, setError] = useState("");
  const field = useRef<HTMLInputElement>(null);
  const messageActions = useMessageActions(peer ? "friend" : "nearby", peer?.id, () => void refresh());
  const { replyId, clearReply } = messageActions;

  const clearDraft = () => {
    setDraft("");
    clearReply();
  };
  const { pending, busy, feedback, sender } = useSendWithReceipt(
    conversation.send,
    conversation.receipt,
    () => {
      clearDraft();
      void refresh();
    },
    ({ code }) => {
      if (code === "STALE_VERSION" || code === "FORBIDDEN") void refresh(true);
    },
  );
  const isBusy = busy || isSaving;

  const audience = view?.audience;
  const canRead = !textMuted && !readError;
  const isOpen = canRead && audience?.enabled === true;
  const needsConsent = canRead && audience?.optedIn === false;
  const shown = canRead && view ? view.messages : [];
  const messages = shown.map((message): TimelineMessage => {
    const { id, from, removed } = message;
    const name = message.name || peer?.name || "";
    const own = from === youId;
    const lineActions = messageActions.actions(message, own);
    if (!own && !removed) {
      lineActions.push(...(props.messageActions?.(message) ?? []));
      const report = () => openReport({ id: from, ref: id, kind: "message", name });
      lineActions.push({
        label: t("social.report.message", {}, "Report message"),
        icon: "report",
        run: report,
      });
    }
    return {
      ...{ ...message, name },
      ...{ sender: from, own, actions: lineActions },
      text: removed ? t("social.messageRemoved", {}, "Message removed") : message.text,
    };
  });

  const reply = messages.find(({ id, removed }) => id === replyId && !removed);
  const { graphemes, bytes } = measureMessageText(draft);
  const limit = peer ? DIRECT_MESSAGE_MAX_GRAPHEMES : NEARBY_CHAT_MAX_GRAPHEMES;
  const isTooLong = graphemes > limit || bytes > MESSAGE_MAX_BYTES;
  const isInvalid = isTooLong || (replyId !== null && !reply);
  useEffect(() => {
    // On a touch screen the keyboard would rise over the messages.
    const hasKeys = window.matchMedia("(hover: hover)").matches;
    if (replyId || (isOpen && hasKeys)) field.current?.focus();
  }, [replyId, isOpen]);

  const send = () => {
    if (!isOpen || isBusy || pending || isInvalid || !draft.trim()) return;
    setError("");
    if (onLocalMessage?.(draft.trim())) {
      clearDraft();
      sender.reset();
      return;
    }
    const intent = { intent_id: randomUuid(), audience_revision: audience.revision, text: draft };
    void sender.submit(reply ? { ...intent, reply_to: reply.id } : intent);
  };

  const agree = async (enabled: boolean) => {
    if (isBusy) return;
    setSaving(true);
    try {
      await conversation.agree(enabled);
      setError("");
      if (!enabled) {
        clearDraft();
        sender.reset();
      }
      void refresh(true);
    } catch {
      setError(t("settings.socialSaveError", {}, "Could not save social settings. Try again."));
    } finally {
      setSaving(false);
    }
  };

  const unread = shown.filter(({ to, read, removed }) => to === youId && !read && !removed);
  const markRead = async () => {
    try {
      await conversation.read(unread.map(({ id }) => id));
      void refresh();
      onRead?.();
    } catch {
      setError(t("social.loadError", {}, "Could not load messages. Try again."));
    }
  };
  const options: ChatAction[] = [...actions];
  if (unread.length > 0) {
    const label = t("social.markRead", {}, "Mark read");
    options.unshift({ label, icon: "check", run: () => void markRead() });
  }
  if (audience?.optedIn) {
    options.push({ label: words.disable, icon: "close", disabled: isBusy, run: () => void agree(false) });
  }
  if (pending && isOpen && audience.revision === pending.audience_revision) {
    const label = t("social.retrySameMessage", {}, "Retry same message");
    options.push({ label, icon: "next", disabled: isBusy, run: () => void sender.retry(audience.revision) });
  }
  if (pending) {
    const discard = () => {
      clearDraft();
      sender.reset();
    };
    const label = t("social.discardDraft", {}, "Discard draft");
    options.push({ label, icon: "remove", disabled: isBusy, run: discard });
  }

  const { label } = words;
  const empty = useEmptyText(emptyReason(conversation, textMuted), peer !== undefined, audience?.optedIn);
  return (
    <div className="conversation">
      {needsConsent ? (
        <ConsentStep
          label={label}
          summary={empty}
          options={options}
          busy={isBusy}
          enable={words.enable}
          agree={() => void agree(true)}
        />
      ) : (
        <ChatTimeline
          messages={messages}
          empty={empty}
          label={label}
          channel={peer ? "messages" : "nearby"}
          ready={isOpen}
        />
      )}
      {isOpen && (
        <>
          <p className="chat-audience">
            {peer
              ? t("social.audienceFriend", { name: peer.name }, "Only you and {{name}}")
              : t(
                  "social.audienceNearby",
                  { count: audience.recipientCount },
                  "Nearby recipients · {{count}}",
                )}
          </p>
          <ReplyBanner active={replyId !== null} reply={reply} clear={clearReply} />
          <ChatComposeInput
            label={words.field}
            placeholder={words.placeholder}
            sendLabel={t("social.send", {}, "Send message")}
            value={draft}
            limit={MESSAGE_MAX_BYTES}
            disabled={isBusy || pending !== null}
            invalid={isInvalid}
            inputRef={field}
            onChange={setDraft}
            onSend={send}
            actions={options}
          />
          {isTooLong && (
            <p className="chat-hint">
              {t("social.tooLong", { limit }, "Use up to {{limit}} characters and 2 KiB.")}
            </p>
          )}
        </>
      )}
      {!isOpen && !needsConsent && (
        <div className="chat-compose">
          <ChatOptionsButton actions={options} />
          {readError && (
            <HudButton onPress={() => void refresh()}>{t("common.retry", {}, "Try again")}</HudButton>
          )}
        </div>
      )}
      <div className="chat-news">
        <StatusLine>{error || feedback}</StatusLine>
        <StatusLine>{messageActions.feedback}</StatusLine>
      </div>
      {pending && (
        <HudButton pending={isBusy} onPress={() => void sender.check()}>
          {t("social.checkDelivery", {}, "Check delivery")}
        </HudButton>
      )}
      {messageActions.dialog(shown)}
    </div>
  );
}

/** How the two kinds of conversation are called. */
function useWords(friend?: string) {
  const { t } = useI18n();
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
    ...{ field, placeholder: field },
  };
}

function useEmptyText(reason: EmptyReason, isDirect: boolean, optedIn?: boolean): string {
  const { t } = useI18n();
  if (isDirect && reason === "consent") return t("social.dmConsent", {}, DM_CONSENT);
  if (isDirect && reason === "unavailable" && optedIn) return t("social.dmWaiting", {}, DM_WAITING);
  switch (reason) {
    case "unavailable":
      return t("social.threadUnavailable", {}, "Conversation unavailable");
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
const DM_WAITING = "This conversation opens when both friends allow direct messages.";
const NEAR_CONSENT = "Nearby Chat reaches eligible players within 50 tiles on the same playable surface.";
