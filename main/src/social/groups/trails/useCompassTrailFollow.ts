/*
 * Remembers which lead the player follows and polls it for as long as it exists and the connection
 * holds. `follow` shows the given lead at once, and each answer then renews it, or ends the trail
 * and leaves a status that says why.
 */
import type { CompanionLead } from "@brindova/protocol/rest/groups";
import { useCallback, useEffect, useMemo, useState } from "react";
import { t } from "../../../i18n";
import { pollCompanions } from "./pollCompanions";

export interface FollowedTrail {
  lead: CompanionLead | undefined;
  /** Why there is no way to show just now. */
  status: string;
  follow(lead: CompanionLead): void;
  clear(): void;
}

/** The trail to somebody's meeting point, for as long as they look for company. */
export function useCompassTrailFollow(accountId: string | null, isConnected: boolean): FollowedTrail {
  // Stored with the account, so that a trail chosen under one account isn't followed under
  // another.
  const [followed, setFollowed] = useState<{ accountId: string; leadId: string } | null>(null);
  const [lead, setLead] = useState<CompanionLead>();
  const [status, setStatus] = useState("");
  const leadId = followed && followed.accountId === accountId ? followed.leadId : undefined;

  useEffect(() => {
    if (!leadId) return;
    if (!isConnected) {
      // Only the lead is dropped. `followed` stays, so polling takes the trail up again after a
      // reconnect.
      setLead(undefined);
      return;
    }
    return pollCompanions({
      follow: leadId,
      answered({ followed: current }) {
        setLead(current);
        setStatus(current ? "" : t("trail.gone", {}, "This compass trail is no longer available."));
        // Forgetting the trail ends the polling through the effect's cleanup; the status stays to
        // be read.
        if (!current) setFollowed(null);
      },
      failed() {
        // The trail is still followed, so the next good answer brings it back.
        setLead(undefined);
        setStatus(t("trail.refreshing", {}, "Refreshing this compass trail…"));
      },
      refreshed: () => setLead(undefined),
    });
  }, [leadId, isConnected]);

  const follow = useCallback(
    (next: CompanionLead) => {
      if (!accountId) return;
      setLead(next);
      setStatus("");
      setFollowed({ accountId, leadId: next.id });
    },
    [accountId],
  );
  const clear = useCallback(() => {
    setStatus("");
    setLead(undefined);
    setFollowed(null);
  }, []);
  // `lead` may still belong to an earlier trail or account, so it counts only if its id is the
  // followed one.
  const shown = isConnected && lead?.id === leadId ? lead : undefined;
  return useMemo(() => ({ lead: shown, status, follow, clear }), [shown, status, follow, clear]);
}
