/*
 * Keeps a count of waiting invitations current for one account by asking the directory at once, on
 * a timer and on every `invitation_changed` event. A count that arrives through
 * `onInvitationCount` lands in the same state, so the latest of either kind is shown.
 */
import { useEffect, useState } from "react";
import { fetchFriendsDirectory } from "../../network/social";
import { listen } from "../../page/events";
import { everyWhileSeen } from "../../page/everyWhileSeen";
import { invitationBadgeCount, isInvitationPollingPaused, onInvitationCount } from "./invitationBadge";

const ASK_EVERY_MS = 10_000;

/** How many invitations and friends' requests wait for the player's answer. */
export function useInvitationBadge(accountId: string | null): number {
  const [count, setCount] = useState(0);
  useEffect(() => {
    setCount(0);
    if (!accountId) return;
    const page = new AbortController();
    const ask = async () => {
      if (document.visibilityState === "hidden" || isInvitationPollingPaused()) return;
      const directory = await fetchFriendsDirectory().catch(() => null);
      // A failed request leaves the last count standing, and an answer that comes after the
      // account changed is dropped.
      if (directory && !page.signal.aborted) setCount(invitationBadgeCount(directory));
    };
    const poll = () => void ask();
    const stopListening = onInvitationCount(setCount);
    everyWhileSeen(ASK_EVERY_MS, poll, page.signal);
    listen("invitation_changed", poll, page.signal);
    poll();
    return () => {
      page.abort();
      stopListening();
    };
  }, [accountId]);
  return count;
}
