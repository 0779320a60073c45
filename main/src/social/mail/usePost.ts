import type { SendLetter, SendParcel } from "@brindova/protocol/rest/mail";
import { useShellServices } from "../../harbour/shell/shell";
import { EMPTY_LETTER, type UnsureLetter, useShell } from "../../harbour/shell/store";
import { useGame } from "../../harbour/shell/world";
import { type Translate, useI18n } from "../../i18n";
import { isAnswerLost } from "../../network/api-error";
import { listMail, sendMail, sendParcel } from "../../network/mailClient";

/** Sends letters and parcels once each: nothing goes out again before it is known what the server got. */
export function usePost(mailboxId: string, onSent: () => void) {
  const { t } = useI18n();
  const { now } = useGame();
  const { notices, store } = useShellServices();
  const unsure = useShell((state) => state.unsureLetter);

  /** Why it did not go out, if it didn't. Fails as long as nobody can tell. */
  const refusalOf = (sent: UnsureLetter): Promise<Error | undefined> =>
    sent.posted.then(
      () => undefined,
      async (failure) => {
        if (!isAnswerLost(failure)) return failure;
        const isThere = await wasSent(mailboxId, sent).catch(() => {
          throw new Error(
            t("mail.answerLost", {}, "The answer was lost. Check what was sent before you send it again."),
          );
        });
        return isThere ? undefined : new Error(t("mail.notSent", {}, "It was not sent. Try again."));
      },
    );
  const settle = async (sent: UnsureLetter) => {
    const refusal = await refusalOf(sent);
    store.set({ unsureLetter: null });
    if (refusal) throw refusal;
    const { subject, message } = store.get().letter;
    // Another one may have been begun meanwhile.
    if (subject.trim() === sent.subject && message.trim() === sent.body) store.set({ letter: EMPTY_LETTER });
    notices.notify(sent.notice);
    onSent();
  };
  return {
    /** Whether the last one may still be under way, or its answer was lost. */
    isUnsure: unsure !== null,
    /** Sends nothing while that is so, but learns what became of the last one. */
    async post(written: () => SendLetter | SendParcel) {
      if (unsure) return settle(unsure);
      const letter = written();
      const posted = "items" in letter ? sendParcel(letter) : sendMail(letter);
      const { subject, body } = letter;
      const sent = { subject, body, since: now - 1000, notice: noticeOf(t, letter), posted };
      // Whoever closes the mailbox now, and opens it again, doesn't send it twice.
      store.set({ unsureLetter: sent });
      return settle(sent);
    },
  };
}

async function wasSent(mailboxId: string, { subject, body, since }: UnsureLetter): Promise<boolean> {
  const { messages } = await listMail(mailboxId, "sent");
  return messages.some((one) => one.createdAt >= since && one.subject === subject && one.body === body);
}

function noticeOf(t: Translate, letter: SendLetter | SendParcel): string {
  const name = `@${letter.recipientUsername}`;
  if (!("items" in letter)) return t("mail.letterSent", { name }, "Mail sent to {{name}}.");
  const price = letter.codCoins;
  return price > 0
    ? t("mail.codSent", { name, price }, "COD parcel ({{price}} Crowns) sent to {{name}}.")
    : t("mail.giftSent", { name }, "Gift parcel sent to {{name}}.");
}
