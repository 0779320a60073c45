import { memo, useEffect } from "react";
import { useShellServices } from "../../../harbour/shell/shell";
import { useShell } from "../../../harbour/shell/store";
import { markTalkRead } from "../../../harbour/shell/talk";
import { useGroup, usePending, useSend } from "../../../harbour/shell/world";
import { useSocialSettings } from "../../settings/useSocialSettings";
import { GroupConversation } from "./GroupConversation";

interface GroupChatProps {
  onOpenSignals?(): void;
  /** The rallying ping names the place. */
  rallyHere?: boolean;
  /** One can write as soon as it is open. */
  takesFocus?: boolean;
}

/** The talk of the player's own group, for any screen over the world. What it shows counts as read. */
export default memo(function GroupChat({ onOpenSignals, rallyHere, takesFocus }: GroupChatProps) {
  const { account, store } = useShellServices();
  const { muteText, muteSignals } = useSocialSettings().preferences;
  const groupId = useGroup(({ id }) => id);
  const leaderId = useGroup(({ captainId }) => captainId);
  const messages = useShell((state) => state.groupMessages);
  const unread = useShell((state) => state.unreadGroupChat);
  const pending = usePending();
  const send = useSend();
  useEffect(() => {
    if (unread > 0) markTalkRead(store, "group");
  }, [store, unread]);
  return (
    <GroupConversation
      key={groupId}
      groupId={groupId}
      leaderId={leaderId}
      pending={pending}
      rallyHere={rallyHere}
      takesFocus={takesFocus}
      onOpenSignals={onOpenSignals}
      youId={account.id}
      messages={messages.filter(
        ({ account_id, ping }) => account_id === account.id || !(ping ? muteSignals : muteText),
      )}
      onPing={(ping) => send("GROUP_PING", { ping })}
      onLeave={() => send("FLOTILLA_LEAVE", {})}
    />
  );
});
