/*
 * Ties one ReceiptedSend to a conversation's compose field. What the sender reports becomes hook
 * state, and its pending message is also put in the shell store under the conversation, from where
 * the next mount takes it up. While something is pending and no call runs, a timer asks for its
 * fate, and the latest news goes out as translated words.
 */
import { useEffect, useRef, useState } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { useI18n } from "../../i18n";
import type { ApiError } from "../../network/api-error";
import { CHAT_SEND_ERRORS } from "./chat";
import { ReceiptedSend, type SendCalls, type SendNews, type SendState } from "./ReceiptedSend";

const CHECK_EVERY_MS = 3000;

/**
 * Sending for a conversation's compose field, with the words for what became of it. A message of unknown fate is asked
 * about until it is known, also after the chat was closed and opened again.
 */
export function useSendWithReceipt(
  conversation: string,
  send: SendCalls["send"],
  receipt: SendCalls["receipt"],
  onSent: SendCalls["onSent"],
  onRefused: SendCalls["onRefused"],
) {
  const calls = useRef<SendCalls>(null!);
  // Set anew on each render, so that the sender, which is made once, calls the functions of the
  // latest render and not those of the first.
  calls.current = { send, receipt, onSent, onRefused };
  const { store } = useShellServices();
  const [sender] = useState(() => {
    let kept = store.get().unconfirmed[conversation] ?? null;
    const changed = (state: SendState) => {
      setState(state);
      // Only another pending message is written to the store. News or busy alone leave it
      // untouched.
      if (state.pending === kept) return;
      kept = state.pending;
      store.set({ unconfirmed: { ...store.get().unconfirmed, [conversation]: kept } });
    };
    return new ReceiptedSend(() => calls.current, changed, kept);
  });
  const [{ pending, busy, news }, setState] = useState(sender.state);
  // Each timer fires once. When busy turns true and then false again, a new one starts, so the
  // wait counts from the end of a call.
  useEffect(() => {
    if (!pending || busy) return;
    const timer = setTimeout(() => void sender.check(), CHECK_EVERY_MS);
    return () => clearTimeout(timer);
  }, [sender, pending, busy]);
  return { pending, busy, feedback: useNewsText(news), sender };
}

function useNewsText(news: SendNews): string {
  const { t } = useI18n();
  switch (news) {
    case "":
      return "";
    case "sending":
      return t("social.sending", {}, "Sending…");
    case "sent":
      return t("social.sent", {}, "Sent");
    case "unconfirmed":
      return t("social.checkSend", {}, "Delivery is unconfirmed. Check when reconnected.");
    default:
      return `${t("social.notSent", {}, "Not sent")} · ${reasonOf(news, t)}`;
  }
}

function reasonOf({ code, textScreeningFailure }: ApiError, t: ReturnType<typeof useI18n>["t"]): string {
  // A code outside the table, even an inherited name such as "toString", gets the words for
  // FORBIDDEN.
  const known = Object.hasOwn(CHAT_SEND_ERRORS, code) ? code : "FORBIDDEN";
  const { key, english } = CHAT_SEND_ERRORS[known as keyof typeof CHAT_SEND_ERRORS];
  return t(textScreeningFailure ? `social.screening.${textScreeningFailure}` : key, {}, english);
}
