/*
 * Offers the actions of a chat message and carries them out on the server. Choosing reply only
 * records an id for the caller, while react and remove record which dialog is open; the caller
 * renders that dialog by passing its current messages to `dialog`. A choice made there goes
 * through one shared update, which posts the change and then tells the caller. Reply and dialog
 * state hold ids, not messages, so what is shown follows the caller's latest list.
 */
import { CHAT_REACTIONS } from "@brindova/protocol/constants";
import type { MessageAction } from "@brindova/protocol/rest/social";
import { useEffect, useState } from "react";
import { useI18n } from "../../i18n";
import { pathSegment } from "../../network/pathSegment";
import { randomUuid } from "../../network/random";
import { request } from "../../network/transport";
import { listen } from "../../page/events";
import { useActions } from "../../ui/useActions";
import { ChatActionDialog } from "./ChatActionDialog";
import { CONVERSATION_PATH, MESSAGE_REACTIONS } from "./chat";
import type { ChatAction, TimelineMessage } from "./records";

interface OpenDialog {
  id: string;
  kind: "react" | "remove";
}

type Message = Pick<TimelineMessage, "id" | "removed" | "reactions">;

/** What can be done with a single message: answer it, react to it, and take back one's own. */
export function useMessageActions(
  channel: "group" | "nearby" | "friend",
  peerId: string | undefined,
  onChanged: () => void,
) {
  // Goes right after `channel=` in the path, so a peer adds a second parameter: `friend&peer=tom`.
  const query = peerId ? `${channel}&peer=${encodeURIComponent(peerId)}` : channel;
  const { t } = useI18n();
  const [replyId, setReplyId] = useState<string | null>(null);
  const [open, setOpen] = useState<OpenDialog | null>(null);
  const {
    isBusy,
    status: feedback,
    run,
  } = useActions(() => t("social.messageActionError", {}, "Could not update this message. Try again."));
  // An open dialog closes when access may have changed, since its message may no longer be the
  // player's to act on. A chosen reply is kept.
  useEffect(() => {
    const close = () => setOpen(null);
    const page = new AbortController();
    listen(
      channel === "group" ? "group_text_access_changed" : "conversation_access_changed",
      close,
      page.signal,
    );
    listen("social-refresh", close, page.signal);
    return () => page.abort();
  }, [channel]);

  // `onChanged` runs only once the request has succeeded; a failed one rejects before it and
  // before the success text.
  const update = (id: string, change: MessageAction) =>
    run(async () => {
      const path = `${CONVERSATION_PATH}/messages/${pathSegment(id)}?channel=${query}`;
      await request(path, "POST", change, false);
      onChanged();
      return change.action === "remove"
        ? t("social.messageRemoved", {}, "Message removed")
        : t("social.reactionSaved", {}, "Reaction updated");
    });

  const reactionsTo = ({ id, reactions = [] }: Message): ChatAction[] =>
    CHAT_REACTIONS.map((reaction) => {
      const { icon, label: english } = MESSAGE_REACTIONS[reaction];
      const label = t(`social.reaction.${reaction}`, {}, english);
      // The player's own reaction turns the entry into its opposite: with `mine` set, the label
      // offers removal and `enabled` is sent as false.
      const isMine = reactions.some(({ kind, mine }) => kind === reaction && mine);
      return {
        icon,
        label: isMine ? t("social.removeReaction", { label }, "Remove {{label}}") : label,
        // The id is drawn when the entry is chosen, so each choice is an intent of its own.
        run: () => void update(id, { action: "react", intent_id: randomUuid(), reaction, enabled: !isMine }),
      };
    });

  return {
    replyId,
    clearReply: () => setReplyId(null),
    feedback,

    actions({ id, removed }: Message, own: boolean): ChatAction[] {
      if (removed) return [];
      const actions: ChatAction[] = [
        { label: t("social.reply", {}, "Reply"), icon: "back", run: () => setReplyId(id) },
        { label: t("social.react", {}, "React"), icon: "power", run: () => setOpen({ id, kind: "react" }) },
      ];
      const remove = () => setOpen({ id, kind: "remove" });
      if (own) {
        actions.push({ label: t("social.removeMessage", {}, "Remove message"), icon: "remove", run: remove });
      }
      // Entries stay listed but cannot be chosen while an update is running.
      return actions.map((action) => ({ ...action, disabled: isBusy }));
    },

    dialog(messages: readonly Message[]) {
      // Looked up anew on each call, so the dialog vanishes once its message is removed or has
      // left the list, even though `open` is still set.
      const message = messages.find(({ id, removed }) => id === open?.id && !removed);
      if (!open || !message) return null;
      const close = () => setOpen(null);
      if (open.kind === "react") {
        const title = t("social.react", {}, "React");
        return <ChatActionDialog key="react" title={title} actions={reactionsTo(message)} close={close} />;
      }
      const confirm: ChatAction = {
        label: t("social.removeConfirm", {}, "Remove for everyone"),
        icon: "remove",
        run: () => void update(message.id, { action: "remove" }),
      };
      const title = t("social.removeMessage", {}, "Remove message");
      return <ChatActionDialog key="remove" title={title} actions={[confirm]} close={close} />;
    },
  };
}
