import { CHAT_REACTIONS } from "@brindova/protocol/constants";
import type { ConversationMessage } from "@brindova/protocol/rest/conversation";
import type { MessageAction } from "@brindova/protocol/rest/social";
import { useEffect, useState } from "react";
import { useI18n } from "../../i18n";
import { randomUuid } from "../../network/random";
import { request } from "../../network/transport";
import { ChatActionDialog } from "./ChatActionDialog";
import { CONVERSATION_PATH, MESSAGE_REACTIONS } from "./chat";
import type { ChatAction } from "./records";

interface OpenDialog {
  id: string;
  kind: "react" | "remove";
}

const ACCESS_EVENTS = ["brindova:conversation_access_changed", "brindova:social-refresh"];

/** What can be done with a single message: answer it, react to it, and take back one's own. */
export function useMessageActions(onChanged: () => void, peerId?: string) {
  const channel = peerId ? `friend&peer=${encodeURIComponent(peerId)}` : "nearby";
  const { t } = useI18n();
  const [replyId, setReplyId] = useState<string | null>(null);
  const [open, setOpen] = useState<OpenDialog | null>(null);
  const [isBusy, setBusy] = useState(false);
  const [feedback, setFeedback] = useState("");
  useEffect(() => {
    const close = () => setOpen(null);
    for (const name of ACCESS_EVENTS) window.addEventListener(name, close);
    return () => {
      for (const name of ACCESS_EVENTS) window.removeEventListener(name, close);
    };
  }, []);

  const update = async (id: string, change: MessageAction) => {
    if (isBusy) return;
    setBusy(true);
    try {
      await request(`${CONVERSATION_PATH}/messages/${id}?channel=${channel}`, "POST", change, false);
      setFeedback(
        change.action === "remove"
          ? t("social.messageRemoved", {}, "Message removed")
          : t("social.reactionSaved", {}, "Reaction updated"),
      );
      onChanged();
    } catch {
      setFeedback(t("social.messageActionError", {}, "Could not update this message. Try again."));
    } finally {
      setBusy(false);
    }
  };

  const reactionsTo = ({ id, reactions = [] }: ConversationMessage): ChatAction[] =>
    CHAT_REACTIONS.map((reaction) => {
      const { icon, label: english } = MESSAGE_REACTIONS[reaction];
      const label = t(`social.reaction.${reaction}`, {}, english);
      const isMine = reactions.some(({ kind, mine }) => kind === reaction && mine);
      return {
        icon,
        label: isMine ? t("social.removeReaction", { label }, "Remove {{label}}") : label,
        run: () => void update(id, { action: "react", intent_id: randomUuid(), reaction, enabled: !isMine }),
      };
    });

  return {
    replyId,
    clearReply: () => setReplyId(null),
    feedback,

    actions({ id, removed }: ConversationMessage, own: boolean): ChatAction[] {
      if (removed) return [];
      const actions: ChatAction[] = [
        { label: t("social.reply", {}, "Reply"), icon: "back", run: () => setReplyId(id) },
        { label: t("social.react", {}, "React"), icon: "power", run: () => setOpen({ id, kind: "react" }) },
      ];
      const remove = () => setOpen({ id, kind: "remove" });
      if (own) {
        actions.push({ label: t("social.removeMessage", {}, "Remove message"), icon: "remove", run: remove });
      }
      return actions.map((action) => ({ ...action, disabled: isBusy }));
    },

    dialog(messages: readonly ConversationMessage[]) {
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
