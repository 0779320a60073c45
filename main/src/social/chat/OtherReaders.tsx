import { createContext, useContext } from "react";
import type { Talk } from "../../harbour/shell/store";
import { useGroup } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { useGroupAudience } from "./group/useGroupAudience";
import { useConversation } from "./useConversation";

/** From one conversation of the chat to another. */
export interface ChatWays {
  /** Takes along what the player has written, and sends it there. */
  lead(from: string, to: Talk): void;
  /** The conversation that is to send its draft as soon as it can. */
  handedOver: string | null;
  taken(): void;
}

export const ChatWaysContext = createContext<ChatWays | null>(null);

interface OtherReadersProps {
  /** Nobody reads what is written there. */
  conversation: string;
  to: Talk;
  draft: string;
}

/** The way to those who would read what nobody reads here; nothing if there are none. */
export function OtherReaders(props: OtherReadersProps) {
  const groupId = useGroup(({ id }) => id);
  const isInChat = useContext(ChatWaysContext) !== null;
  if (!isInChat) return null;
  if (props.to === "nearby") return <WayToNearby {...props} />;
  return groupId !== undefined && <WayToGroup {...props} groupId={groupId} />;
}

function WayToGroup({ groupId, ...props }: OtherReadersProps & { groupId: string }) {
  const { t } = useI18n();
  const { audience } = useGroupAudience(groupId);
  const others = audience ? audience.eligibleCount - (audience.consented ? 1 : 0) : 0;
  const write = t("social.writeToGroup", {}, "Write to your Group");
  return (
    others > 0 && <Way {...props} write={write} send={t("social.sendToGroup", {}, "Send to your Group")} />
  );
}

function WayToNearby(props: OtherReadersProps) {
  const { t } = useI18n();
  const { readers } = useConversation();
  if (!readers?.recipientCount) return null;
  const write = t("social.writeToNearby", {}, "Write to players nearby");
  return <Way {...props} write={write} send={t("social.sendToNearby", {}, "Send to players nearby")} />;
}

function Way({ conversation, to, draft, write, send }: OtherReadersProps & { write: string; send: string }) {
  const ways = useContext(ChatWaysContext);
  return (
    ways && (
      <HudButton className="chat-way" onPress={() => ways.lead(conversation, to)}>
        {draft.trim() ? send : write}
      </HudButton>
    )
  );
}
