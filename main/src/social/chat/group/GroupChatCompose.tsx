/*
 * Draws the foot of the group chat: a notice until the audience is known, then either the rules to
 * accept or the line to write in. useGroupAudience reads the audience again and again, and its
 * consent and revision go into useComposer, which runs the sending. Consent travels back the other
 * way: agree posts the answer, then agreed changes the local audience and announces it, so that
 * the listeners for group text access read afresh. Actions from the parent, the composer and this
 * component end up in one options menu.
 */
import { GROUP_MESSAGE_MAX_GRAPHEMES } from "@brindova/protocol/constants";
import { type ReactNode, useState } from "react";
import { useI18n } from "../../../i18n";
import { pathSegment } from "../../../network/pathSegment";
import { request, submit } from "../../../network/transport";
import { announce } from "../../../page/events";
import { HudButton } from "../../../ui/HudButton";
import { StatusLine } from "../../../ui/StatusLine";
import { ChatOptions, ChatOptionsButton } from "../ChatActionDialog";
import { CheckDelivery, ComposeLine } from "../ComposeLine";
import { ReplyBanner } from "../ReplyBanner";
import type { ChatAction, TimelineMessage } from "../records";
import { useComposer } from "../useComposer";
import { useFieldFocus } from "../useFieldFocus";
import { useGroupAudience } from "./useGroupAudience";

const PATH = "/v1/groups/chat";

interface GroupChatComposeProps {
  groupId: string;
  /** For the options menu. */
  actions: readonly ChatAction[];
  /** The message that is answered; null when it is gone. */
  reply: TimelineMessage | null | undefined;
  clearReply(): void;
  /** One can write as soon as it is open. */
  takesFocus?: boolean;
}

/** A line to write to the group in, once the player has accepted its rules. */
export function GroupChatCompose(props: GroupChatComposeProps) {
  const { groupId, actions, reply, clearReply, takesFocus = false } = props;
  const { t } = useI18n();
  // The audience is null before the first answer and also when an answer names another group, so
  // both cases show the checking notice.
  const { audience, load, setConsented } = useGroupAudience(groupId);
  const [hasAgreed, setAgreed] = useState(false);
  // The draft and its sending belong to one group through the conversation key. The composer gets
  // a revision only while the player has consented and one is known; otherwise it gets undefined
  // rather than a false or blank value.
  const composer = useComposer({
    conversation: `group:${groupId}`,
    revision: (audience?.consented && audience.revision) || undefined,
    mostGraphemes: GROUP_MESSAGE_MAX_GRAPHEMES,
    reply,
    clearReply,
    send: (intent) => submit(PATH, intent),
    receipt: (intentId) => request(`${PATH}/receipts/${pathSegment(intentId)}`),
    agree: (accepted) => request(`${PATH}/consent`, "POST", { accepted }),
    // The order matters: setConsented makes answers still on their way count for nothing, and the
    // announcement then starts a new read. Announcing first could throw away the answer to that
    // very read.
    agreed(accepted) {
      setAgreed(accepted);
      setConsented(accepted);
      announce("group_text_access_changed");
    },
    answers: { about: "group" },
    onSent: () => announce("group_text_changed"),
    // Only this audience is read again here; nothing is announced to the other listeners.
    onAccessChanged: () => void load(),
  });
  const { draft, isBusy, isJoining, agree } = composer;
  // Joining opens the line too, so it need not wait until the audience says that the player has
  // consented.
  const isOpen = audience?.consented === true || isJoining;
  // Somebody who has just accepted the rules here gets the field at once, even without takesFocus.
  // Turning the chat off sets hasAgreed back to false.
  const isWanted = takesFocus || hasAgreed || isJoining;
  const field = useFieldFocus({ isOpen, isWanted, replyId: reply?.id, draft });
  // A new array, so that the push below changes neither the parent's actions nor the composer's.
  const options = [...actions, ...composer.options];
  // Turning off needs a known consent; while the player is only joining it is not offered.
  if (audience?.consented) {
    const label = t("social.groupDisable", {}, "Turn off Group Chat");
    options.push({ label, icon: "lock", disabled: isBusy, run: () => void agree(false) });
  }
  return (
    <ChatOptions title={t("social.groupOptions", {}, "Group chat options")} actions={options}>
      {!audience && (
        <div className="chat-compose">
          <ChatOptionsButton />
          <p>{t("social.checkingAccess", {}, "Checking chat access…")}</p>
        </div>
      )}
      {audience && isOpen && (
        <>
          <p className="chat-audience">
            {audience.eligibleCount <= 1
              ? t("social.onlyYou", {}, "Only you can read")
              : t("social.groupAudience", { count: audience.eligibleCount }, AUDIENCE)}
          </p>
          <ReplyBanner reply={reply} clear={clearReply} />
          <ComposeLine
            composer={composer}
            label={t("social.groupCompose", {}, "Group message")}
            placeholder={t("social.messageGroup", {}, "Message your Group…")}
            sendLabel={t("social.groupSend", {}, "Send Group message")}
            inputRef={field}
          />
        </>
      )}
      {audience && !isOpen && (
        <Rules busy={isBusy} accept={() => void agree(true)}>
          <ChatOptionsButton />
        </Rules>
      )}
      {audience && (
        <div className="chat-news">
          <StatusLine>{composer.news}</StatusLine>
        </div>
      )}
      <CheckDelivery composer={composer} />
    </ChatOptions>
  );
}

/**
 * Used for two readers or more: a count of 3 reads "3 eligible Group members", while 1 or 0 gives
 * "Only you can read".
 */
const AUDIENCE = "{{count}} eligible Group members";

/**
 * Consent takes two steps, the tick and then the button, which also stays off while the composer
 * is busy.
 */
function Rules({ busy, accept, children }: { busy: boolean; accept(): void; children: ReactNode }) {
  const { t } = useI18n();
  // Lives only as long as the rules are shown, so after the chat is turned off the box starts
  // unticked again.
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
