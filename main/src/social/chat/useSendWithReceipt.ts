import { useRef, useState } from "react";
import { useI18n } from "../../i18n";
import { ApiError } from "../../network/api-error";
import { CHAT_SEND_ERRORS } from "./chat";
import { NOTHING_SENT, ReceiptedSend, type SendCalls, type SendNews } from "./ReceiptedSend";

/** Sending for a chat's compose field, with the words for what became of it. */
export function useSendWithReceipt(
  send: SendCalls["send"],
  receipt: SendCalls["receipt"],
  onSent: SendCalls["onSent"],
  onRefused: SendCalls["onRefused"],
  sent?: string,
) {
  const calls = useRef<SendCalls>(null!);
  calls.current = { send, receipt, onSent, onRefused };
  const [{ pending, busy, news }, setState] = useState(NOTHING_SENT);
  const [sender] = useState(() => new ReceiptedSend(() => calls.current, setState));
  const hasNewReaders = news instanceof ApiError && news.code === "STALE_VERSION";
  return { pending, busy, feedback: useNewsText(news, sent), hasNewReaders, sender };
}

function useNewsText(news: SendNews, sent?: string): string {
  const { t } = useI18n();
  switch (news) {
    case "":
      return "";
    case "sending":
      return t("social.sending", {}, "Sending…");
    case "sent":
      return sent ?? t("social.sent", {}, "Sent");
    case "unconfirmed":
      return t("social.checkSend", {}, "Delivery is unconfirmed. Check when reconnected.");
    default:
      return `${t("social.notSent", {}, "Not sent")} · ${reasonOf(news, t)}`;
  }
}

function reasonOf({ code, textScreeningFailure }: ApiError, t: ReturnType<typeof useI18n>["t"]): string {
  const known = Object.hasOwn(CHAT_SEND_ERRORS, code) ? code : "FORBIDDEN";
  const { key, english } = CHAT_SEND_ERRORS[known as keyof typeof CHAT_SEND_ERRORS];
  return t(textScreeningFailure ? `social.screening.${textScreeningFailure}` : key, {}, english);
}
