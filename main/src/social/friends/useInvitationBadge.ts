import { useEffect, useState } from "react";
import { fetchFriendsDirectory } from "../../network/social";
import { listen } from "../../page/events";
import { invitationBadgeCount, isInvitationPollingPaused, onInvitationCount } from "./invitationBadge";

const ASK_EVERY_MS = 10_000;

/** How many invitations and friends' requests wait for the player's answer. */
export function useInvitationBadge(accountId: string | null): number {
  const [count, setCount] = useState(0);
  useEffect(() => {
    setCount(0);
    if (!accountId) return;
    let isCurrent = true;
    const ask = async () => {
      if (document.visibilityState === "hidden" || isInvitationPollingPaused()) return;
      const directory = await fetchFriendsDirectory().catch(() => null);
      if (directory && isCurrent) setCount(invitationBadgeCount(directory));
    };
    const poll = () => void ask();
    const stopListening = onInvitationCount(setCount);
    const timer = setInterval(poll, ASK_EVERY_MS);
    const stopPolling = listen("invitation_changed", poll);
    poll();
    return () => {
      isCurrent = false;
      stopListening();
      clearInterval(timer);
      stopPolling();
    };
  }, [accountId]);
  return count;
}
