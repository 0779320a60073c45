import { GROUP_MESSAGE_MAX_GRAPHEMES, MESSAGE_MAX_BYTES } from "@brindova/protocol/constants";
import { measureMessageText } from "@brindova/protocol/messageText";
import type { ChatSendIntent } from "@brindova/protocol/rest/social";
import { type ReactNode, useState } from "react";
import { useI18n } from "../../../i18n";
import { randomUuid } from "../../../network/random";
import { announce } from "../../../network/runtimeConfig";
import { request, sendOnce } from "../../../network/transport";
import { HudButton } from "../../../ui/HudButton";
import { StatusLine } from "../../../ui/StatusLine";
import { ChatOptionsButton } from "../ChatActionDialog";
import { ChatComposeInput } from "../ChatComposeInput";
import { ReplyBanner } from "../ReplyBanner";
import type { ChatAction, TimelineMessage } from "../records";
import { useSendWithReceipt } from "../useSendWithReceipt";
import { useGroupAudience } from "./useGroupAudience";

const PATH = "/v1/groups/chat";

interface GroupChatComposeProps {
  groupId: string;
  /** For the options menu. */
  actions: readonly ChatAction[];
  reply?: TimelineMessage;
  /** False when the message to answer is gone. */
  replyValid?: boolean;
  clearReply?(): void;
}

/** A line to write to the group in, once the player has accepted its rules. */
export function GroupChatCompose(props: GroupChatComposeProps) {
  const { groupId, reply, replyValid = true, clearReply } = props;
  const { t } = useI18n();
  const { audience, load, setConsented } = useGroupAudience(groupId);
  const [draft, setDraft] = useState("");
  const [isSaving, setSaving] = useState(false);
  const [error, setError] = useState("");
  const clearDraft = () => {
    setDraft("");
    clearReply?.();
  };
  const { pending, busy, feedback, sender } = useSendWithReceipt(
    (intent: ChatSendIntent) => sendOnce(PATH, intent),
    (intentId) => request(`${PATH}/receipts/${intentId}`),
    () => {
      clearDraft();
      announce("group_text_changed");
    },
    ({ code }) => {
      if (code === "STALE_VERSION" || code === "FORBIDDEN") void load();
    },
  );
  const isBusy = busy || isSaving;
  const { graphemes, bytes } = measureMessageText(draft);
  const isTooLong = graphemes > GROUP_MESSAGE_MAX_GRAPHEMES || bytes > MESSAGE_MAX_BYTES;

  const send = () => {
    if (!audience?.consented || isBusy || pending || isTooLong || !replyValid || !draft.trim()) return;
    setError("");
    const intent = { intent_id: randomUuid(), audience_revision: audience.revision, text: draft };
    void sender.submit(reply ? { ...intent, reply_to: reply.id } : intent);
  };
  const agree = async (accepted: boolean) => {
    if (isBusy) return;
    setSaving(true);
    try {
      await request(`${PATH}/consent`, "POST", { accepted });
      setConsented(accepted);
      setError("");
      if (!accepted) {
        clearDraft();
        sender.reset();
      }
      announce("group_text_access_changed");
    } catch {
      setError(t("settings.socialSaveError", {}, "Could not save social settings. Try again."));
    } finally {
      setSaving(false);
    }
  };

  const options = [...props.actions];
  if (pending && audience?.consented && audience.revision === pending.audience_revision) {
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
  if (audience?.consented) {
    const label = t("social.groupDisable", {}, "Turn off Group Chat");
    options.push({ label, icon: "lock", disabled: isBusy, run: () => void agree(false) });
  }
  const optionsTitle = t("social.groupOptions", {}, "Group chat options");
  const limit = GROUP_MESSAGE_MAX_GRAPHEMES;
  return (
    <>
      {!audience && (
        <div className="chat-compose">
          <ChatOptionsButton title={optionsTitle} actions={options} />
          <p>{t("social.checkingAccess", {}, "Checking chat access…")}</p>
        </div>
      )}
      {audience?.consented && (
        <>
          <p className="chat-audience">
            {audience.eligibleCount === 1
              ? t("social.onlyYou", {}, "Only you can read")
              : t("social.groupAudience", { count: audience.eligibleCount }, AUDIENCE)}
          </p>
          {clearReply && <ReplyBanner active={!!reply || !replyValid} reply={reply} clear={clearReply} />}
          <ChatComposeInput
            label={t("social.groupCompose", {}, "Group message")}
            placeholder={t("social.messageGroup", {}, "Message your Group…")}
            sendLabel={t("social.groupSend", {}, "Send Group message")}
            value={draft}
            limit={MESSAGE_MAX_BYTES}
            disabled={isBusy || pending !== null}
            invalid={isTooLong || !replyValid}
            onChange={setDraft}
            onSend={send}
            actions={options}
            optionsTitle={optionsTitle}
          />
          {isTooLong && (
            <p className="chat-hint">
              {t("social.tooLong", { limit }, "Use up to {{limit}} characters and 2 KiB.")}
            </p>
          )}
        </>
      )}
      {audience && !audience.consented && (
        <Rules busy={isBusy} accept={() => void agree(true)}>
          <ChatOptionsButton title={optionsTitle} actions={options} />
        </Rules>
      )}
      {audience && <StatusLine>{error || feedback}</StatusLine>}
      {pending && (
        <HudButton pending={isBusy} disabled={isBusy} onPress={() => void sender.check()}>
          {t("social.checkDelivery", {}, "Check delivery")}
        </HudButton>
      )}
    </>
  );
}

const AUDIENCE = "{{count}} eligible Group members";

function Rules({ busy, accept, children }: { busy: boolean; accept(): void; children: ReactNode }) {
  const { t } = useI18n();
  const [isAgreed, setAgreed] = useState(false);
  return (
    <section className="chat-consent" aria-label={t("social.groupRules", {}, "Group Chat rules")}>
      <p>{t("social.screening.language", {}, SCREENING)}</p>
      <label>
        <input type="checkbox" checked={isAgreed} onChange={(event) => setAgreed(event.target.checked)} />
        {t("social.groupConsent", {}, "Enable Group Chat and follow the Community Rules")}
      </label>
      <div className="item-actions">
        {children}
        <HudButton look="primary" disabled={!isAgreed || busy} onPress={accept}>
          {t("social.groupAccept", {}, "Accept & continue")}
        </HudButton>
      </div>
    </section>
  );
}

const SCREENING =
  "Chat text screening currently supports English. Preset signals are available in your language.";
