import {
  MESSAGE_MAX_BYTES,
  NEARBY_CHAT_MAX_GRAPHEMES as MOST_CHARACTERS,
} from "@brindova/protocol/constants";
import { measureMessageText } from "@brindova/protocol/messageText";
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
}

/** What is said nearby, and a line to answer in. */
export function ConversationPanel({ youId, textMuted, actions, onLocalMessage }: ConversationPanelProps) {
  const { t } = useI18n();
  const conversation = useConversation();
  const { view, readError, refresh } = conversation;
  const [draft, setDraft] = useState("");
  const [isSaving, setSaving] = useState(false);
  const [error, setError] = useState("");
  const field = useRef<HTMLInputElement>(null);
  const messageActions = useMessageActions(() => void refresh());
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
    const { id, from, name, removed } = message;
    const own = from === youId;
    const lineActions = messageActions.actions(message, own);
    if (!own && !removed) {
      const report = () => openReport({ id: from, ref: id, kind: "message", name });
      lineActions.push({
        label: t("social.report.message", {}, "Report message"),
        icon: "report",
        run: report,
      });
    }
    return {
      ...message,
      ...{ sender: from, own, actions: lineActions },
      text: removed ? t("social.messageRemoved", {}, "Message removed") : message.text,
    };
  });

  const reply = messages.find(({ id, removed }) => id === replyId && !removed);
  const { graphemes, bytes } = measureMessageText(draft);
  const isTooLong = graphemes > MOST_CHARACTERS || bytes > MESSAGE_MAX_BYTES;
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

  const options: ChatAction[] = [...actions];
  if (audience?.optedIn) {
    const label = t("social.disableNearby", {}, "Turn off Nearby Chat");
    options.push({ label, icon: "close", disabled: isBusy, run: () => void agree(false) });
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

  const label = t("social.tabNearby", {}, "Nearby Chat");
  const empty = useEmptyText(emptyReason(conversation, textMuted));
  return (
    <div className="conversation">
      {needsConsent ? (
        <ConsentStep
          label={label}
          summary={empty}
          options={options}
          busy={isBusy}
          agree={() => void agree(true)}
        />
      ) : (
        <ChatTimeline messages={messages} empty={empty} label={label} channel="nearby" ready={isOpen} />
      )}
      {isOpen && (
        <>
          <p className="chat-audience">
            {t("social.audienceNearby", { count: audience.recipientCount }, "Nearby recipients · {{count}}")}
          </p>
          <ReplyBanner active={replyId !== null} reply={reply} clear={clearReply} />
          <ChatComposeInput
            label={t("social.messageNearbyLabel", {}, "Message nearby players")}
            placeholder={t("social.messageNearby", {}, "Message nearby players…")}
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
              {t("social.tooLong", { limit: MOST_CHARACTERS }, "Use up to {{limit}} characters and 2 KiB.")}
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

function useEmptyText(reason: EmptyReason): string {
  const { t } = useI18n();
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

const NEAR_CONSENT = "Nearby Chat reaches eligible players within 50 tiles on the same playable surface.";
