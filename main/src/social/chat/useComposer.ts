import { MESSAGE_MAX_BYTES } from "@brindova/protocol/constants";
import { measureMessageText } from "@brindova/protocol/messageText";
import { useState } from "react";
import type { Answer } from "../../harbour/shell/notices";
import { useShellServices } from "../../harbour/shell/shell";
import { useI18n } from "../../i18n";
import { toldHere } from "../../i18n/told";
import { INTERRUPTED } from "../../network/api-error";
import { randomUuid } from "../../network/random";
import type { SendCalls } from "./ReceiptedSend";
import type { ChatAction, TimelineMessage } from "./records";
import { useDraft } from "./useDraft";
import { useSendWithReceipt } from "./useSendWithReceipt";

interface ComposerInputs extends Pick<SendCalls, "send" | "receipt"> {
  /** Its draft is kept under this name. */
  conversation: string;
  /** Of those who would read it now; nothing while the channel is closed. */
  revision: string | undefined;
  mostGraphemes: number;
  /** The message that is answered; null when it is gone. */
  reply: TimelineMessage | null | undefined;
  clearReply?(): void;
  /** Answers whether it dealt with the words, which then are not sent. */
  onLocalMessage?(text: string): boolean;
  /** Turns the channel on or off for the player. */
  agree(enabled: boolean): Promise<unknown>;
  agreed(enabled: boolean): void;
  /** What others ask for, and the player does by turning the channel on. */
  answers: Answer;
  onSent(): void;
  /** The readers have changed, or the player is no longer one of them. */
  onAccessChanged(): void;
}

export type Composer = ReturnType<typeof useComposer>;

/** What the player writes to a channel, on its way there, and their consent to take part. */
export function useComposer(inputs: ComposerInputs) {
  const { conversation, revision, mostGraphemes, reply, clearReply, onLocalMessage } = inputs;
  const { t } = useI18n();
  const { notices, store } = useShellServices();
  const [isSaving, setSaving] = useState(false);
  const [isJoining, setJoining] = useState(false);
  const [error, setError] = useState("");
  const { pending, busy, feedback, sender } = useSendWithReceipt(
    conversation,
    inputs.send,
    inputs.receipt,
    () => {
      clearReply?.();
      inputs.onSent();
    },
    ({ code }, intent) => {
      giveBack(intent);
      // The server lets only those talk whom it sees in the world.
      if (code === "INVALID_STATE" && store.get().link !== "connected") setError(toldHere(INTERRUPTED));
      if (code === "STALE_VERSION" || code === "FORBIDDEN") inputs.onAccessChanged();
    },
  );
  const { draft, write, giveBack } = useDraft(conversation, pending);
  const isBusy = busy || isSaving;
  const { graphemes, bytes } = measureMessageText(draft);
  const isTooLong = graphemes > mostGraphemes || bytes > MESSAGE_MAX_BYTES;
  const isInvalid = isTooLong || reply === null;
  const discard = () => {
    clearReply?.();
    sender.reset();
  };

  const options: ChatAction[] = [];
  let retry: ChatAction | undefined;
  if (pending && revision === pending.audience_revision) {
    const label = t("social.retrySameMessage", {}, "Retry same message");
    retry = { label, icon: "next", disabled: isBusy, run: () => void sender.retry(revision) };
    options.push(retry);
  }
  if (pending) {
    const label = t("social.discardDraft", {}, "Discard draft");
    options.push({ label, icon: "remove", disabled: isBusy, run: discard });
  }
  return {
    draft,
    write,
    mostGraphemes,
    isTooLong,
    isInvalid,
    isBusy,
    /** The player has just agreed to take part, and the server is about to know. */
    isJoining,
    /** Also among the options. */
    retry,
    options,
    setError,
    news: error || feedback,
    /** The fate of the last message is unknown. */
    isUnconfirmed: pending !== null,
    check: () => void sender.check(),

    /** The last message is on its way, or it is not known yet who would read the next one. */
    mustWait: isBusy || revision === undefined,

    submit() {
      if (revision === undefined || isBusy || pending || isInvalid || !draft.trim()) return;
      setError("");
      if (onLocalMessage?.(draft.trim())) {
        write("");
        discard();
        return;
      }
      const intent = { intent_id: randomUuid(), audience_revision: revision, text: draft };
      write("");
      void sender.submit(reply ? { ...intent, reply_to: reply.id } : intent);
    },

    async agree(enabled: boolean) {
      if (isBusy) return;
      setSaving(true);
      setJoining(enabled);
      try {
        await inputs.agree(enabled);
        setError("");
        if (!enabled) {
          write("");
          discard();
        }
        if (enabled) notices.answered(inputs.answers);
        inputs.agreed(enabled);
      } catch {
        setError(t("settings.socialSaveError", {}, "Could not save social settings. Try again."));
      } finally {
        setSaving(false);
        setJoining(false);
      }
    },
  };
}
