import { MESSAGE_MAX_BYTES } from "@brindova/protocol/constants";
import { measureMessageText } from "@brindova/protocol/messageText";
import { useContext, useEffect, useState } from "react";
import type { Answer } from "../../harbour/shell/notices";
import { useShellServices } from "../../harbour/shell/shell";
import { useI18n } from "../../i18n";
import { randomUuid } from "../../network/random";
import { ChatWaysContext } from "./OtherReaders";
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
  /** What to say of a message when nobody else can read it; nothing while somebody can. */
  unheard?: string;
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
  /** The readers have changed, or the player is none of them any more. */
  onAccessChanged(): void;
}

export type Composer = ReturnType<typeof useComposer>;

/** What the player writes to a channel, on its way there, and their consent to take part. */
export function useComposer(inputs: ComposerInputs) {
  const { conversation, revision, mostGraphemes, unheard, reply, clearReply, onLocalMessage } = inputs;
  const { t } = useI18n();
  const { store, notices } = useShellServices();
  const [isSaving, setSaving] = useState(false);
  const [isJoining, setJoining] = useState(false);
  const [isEager, setEager] = useState(false);
  const [error, setError] = useState("");
  /** What stands in place of "Sent" when the last message had no readers: nothing once it has found some. */
  const [fate, setFate] = useState<string>();
  if (fate && unheard === undefined) setFate("");
  const { pending, busy, feedback, hasNewReaders, sender } = useSendWithReceipt(
    conversation,
    inputs.send,
    inputs.receipt,
    () => {
      clearReply?.();
      inputs.onSent();
    },
    ({ code }, intent) => {
      giveBack(intent);
      // The next line was meant for the same readers.
      setEager(false);
      if (code === "STALE_VERSION" || code === "FORBIDDEN") inputs.onAccessChanged();
    },
    fate,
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
  if (pending && revision === pending.audience_revision) {
    const label = t("social.retrySameMessage", {}, "Retry same message");
    options.push({ label, icon: "next", disabled: isBusy, run: () => void sender.retry(revision) });
  }
  if (pending) {
    const label = t("social.discardDraft", {}, "Discard draft");
    options.push({ label, icon: "remove", disabled: isBusy, run: discard });
  }
  const submit = () => {
    if (pending || isInvalid || !draft.trim()) return;
    if (revision === undefined || isBusy) {
      // It goes as soon as it can, with what is written until then.
      setEager(true);
      write(`${draft.trimEnd()} `);
      return;
    }
    setEager(false);
    setError("");
    if (onLocalMessage?.(draft.trim())) {
      write("");
      discard();
      return;
    }
    setFate(unheard);
    const intent = { intent_id: randomUuid(), audience_revision: revision, text: draft };
    write("");
    store.set({ wroteIn: conversation });
    void sender.submit(reply ? { ...intent, reply_to: reply.id } : intent);
  };
  const ways = useContext(ChatWaysContext);
  const isHandedOver = ways?.handedOver === conversation;
  const isDue = (isEager || isHandedOver) && revision !== undefined && !isBusy;
  useEffect(() => {
    if (!isDue) return;
    setEager(false);
    if (isHandedOver) ways.taken();
    submit();
  });
  return {
    draft,
    write,
    mostGraphemes,
    isTooLong,
    isInvalid,
    isBusy,
    /** The player has just agreed to take part, and the server is about to know. */
    isJoining,
    options,
    setError,
    news: error || feedback,
    /** The fate of the last message is unknown. */
    isUnconfirmed: pending !== null,
    check: () => void sender.check(),

    submit,
    /** The message was refused because others read it now. It waits for the player's word. */
    hasNewReaders: hasNewReaders && revision !== undefined && unheard === undefined && draft.trim() !== "",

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
