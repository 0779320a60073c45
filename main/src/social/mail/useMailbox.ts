import type { MailMessage } from "@brindova/protocol/rest/mail";
import { useEffect, useRef, useState } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { useI18n } from "../../i18n";
import { toldHere } from "../../i18n/told";
import { INTERRUPTED, isAnswerLost } from "../../network/api-error";
import * as mailClient from "../../network/mailClient";
import { messageOf } from "../../network/messageOf";
import { listen, type PageEvents } from "../../page/events";

export type MailFolder = "inbox" | "sent" | "compose";

interface Answer {
  unreadCount: number;
  message?: MailMessage;
}

/** What one mailbox holds, and what is done with it, one thing at a time. */
export function useMailbox(mailboxId: string, folder: MailFolder, known: number | undefined) {
  const { t } = useI18n();
  const [messages, setMessages] = useState<readonly MailMessage[]>([]);
  const [selectedId, select] = useState<string | null>(null);
  const [unread, setUnread] = useState(known ?? 0);
  const [isLoading, setLoading] = useState(false);
  const [isBusy, setBusy] = useState(false);
  const [status, setStatus] = useState("");
  // Rises with every load and with leaving: an answer to an older one is dropped.
  const generation = useRef(0);
  const isRunning = useRef(false);
  const isClosed = useRef(false);
  const { notices } = useShellServices();

  useEffect(() => {
    if (known !== undefined) setUnread(known);
  }, [known]);

  /** Opens the first letter, unless one is open or `opensOne` is false. */
  const load = async (opensOne = true) => {
    if (folder === "compose") return;
    const asked = ++generation.current;
    setLoading(true);
    setStatus("");
    try {
      const { messages: listed, unreadCount } = await mailClient.listMail(mailboxId, folder);
      if (asked !== generation.current) return;
      setMessages(listed);
      setUnread(unreadCount);
      const first = opensOne ? listed[0] : undefined;
      select((id) => (listed.some((message) => message.id === id) ? id : (first?.id ?? null)));
    } catch (failure) {
      if (asked === generation.current)
        setStatus(messageOf(failure, t("mail.notLoaded", {}, "Could not load mail.")));
    } finally {
      if (asked === generation.current) setLoading(false);
    }
  };
  const reload = useRef(load);
  reload.current = load;

  // biome-ignore lint/correctness/useExhaustiveDependencies: another folder or mailbox is read anew
  useEffect(() => {
    setMessages([]);
    setStatus("");
    void reload.current();
    return () => {
      generation.current++;
      setLoading(false);
    };
  }, [folder, mailboxId]);

  useEffect(() => {
    const page = new AbortController();
    const { signal } = page;
    isClosed.current = false;
    const onMail = ({ unreadCount }: PageEvents["mail"]) => {
      setUnread(unreadCount);
      // The news can be of a parcel that somebody took or sent back.
      void reload.current();
    };
    const onRefresh = (detail: PageEvents["social-refresh"]) => {
      const hidden = detail?.hidden_account_id;
      if (!hidden) return;
      setMessages((listed) =>
        listed.filter(({ senderId, recipientId }) => senderId !== hidden && recipientId !== hidden),
      );
      void reload.current();
    };
    listen("mail", onMail, signal);
    listen("social-refresh", onRefresh, signal);
    return () => {
      isClosed.current = true;
      page.abort();
    };
  }, []);

  const take = ({ message, unreadCount }: Answer) => {
    setUnread(unreadCount);
    if (message) setMessages((listed) => listed.map((one) => (one.id === message.id ? message : one)));
  };

  /** Takes what the server made of a letter. If its answer is lost, the letter itself tells whether it is done. */
  const settle = async (
    id: string,
    asked: Promise<Answer>,
    isDone: (now: MailMessage | undefined) => boolean,
  ) => {
    const answer = asked.catch(async (failure: unknown) => {
      if (!isAnswerLost(failure)) throw failure;
      const { messages: listed, unreadCount } = await mailClient.listMail(mailboxId, folder).catch(() => {
        throw new Error(toldHere(INTERRUPTED));
      });
      const message = listed.find((one) => one.id === id);
      if (!isDone(message)) throw failure;
      return { message, unreadCount };
    });
    take(await answer);
  };

  const open = (message: MailMessage) => {
    select(message.id);
    if (folder !== "inbox" || message.readAt !== undefined) return;
    // A message that stays unread does no harm.
    mailClient.markMailRead(message.id, mailboxId).then(take, () => {});
  };

  /** Ignored while another one is on its way. Answers whether it worked. */
  const run = async (action: () => Promise<void>, otherwise: string): Promise<boolean> => {
    if (isRunning.current) return false;
    isRunning.current = true;
    setBusy(true);
    setStatus("");
    try {
      await action();
      return true;
    } catch (failure) {
      // The answer may be lost although the server did it, or a letter is over: look at what is true.
      await reload.current();
      const words = messageOf(failure, otherwise);
      // Whoever has closed the mailbox meanwhile believes that it went well.
      if (isClosed.current) notices.notify(words);
      else setStatus(words);
      return false;
    } finally {
      isRunning.current = false;
      setBusy(false);
    }
  };

  const remove = (id: string) =>
    run(
      async () => {
        await settle(id, mailClient.deleteMail(id, mailboxId), (now) => now === undefined);
        setMessages((listed) => listed.filter((message) => message.id !== id));
        select((selected) => (selected === id ? null : selected));
        notices.notify(t("common.done", {}, "Done"));
        // Older ones may come up behind a full list. None opens: its "Delete" would lie under a second press.
        if (messages.length >= mailClient.MOST_LISTED) void reload.current(false);
      },
      t("mail.notDeleted", {}, "Could not delete mail."),
    );

  return {
    messages,
    unread,
    isLoading,
    isBusy,
    status,
    setStatus,
    settle,
    open,
    run,
    remove,
    selected: messages.find(({ id }) => id === selectedId),
    refresh: () => void load(),
  };
}

export type Mailbox = ReturnType<typeof useMailbox>;
