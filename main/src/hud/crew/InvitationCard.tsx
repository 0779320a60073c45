/*
 * Shows one invitation to another crew, with its hosts, its remaining seconds and the buttons that
 * answer it. The game gives the hosts' names, the clock passed in gives the countdown, and each
 * answer goes out as a command with the invitation's id.
 */
import type { FlotillaInvite } from "@brindova/protocol/gameState";
import { canReport, openReport } from "../../harbour/shell/reports";
import { useGame, usePending, useSend } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { useUntilSeen } from "../../ui/useUntilSeen";
import { hostsOf, secondsLeft } from "./proposal";

interface InvitationCardProps {
  invite: FlotillaInvite;
  /**
   * In milliseconds, like expiresAt. The countdown rounds up and stops at zero: 1500 ms left reads
   * 2s.
   */
  now: number;
  /** The ids of all cards there: when one comes or goes, the others move. */
  among: string;
}

/** Somebody would like the player in their crew. */
export function InvitationCard({ invite, now, among }: InvitationCardProps) {
  const { t } = useI18n();
  const game = useGame();
  const isUnread = useUntilSeen(false, among);
  // Accept and Decline wait for a command under way as well as for the card to be seen. Report
  // takes isUnread alone, so a pending command does not hold it back.
  const pending = usePending() || isUnread;
  const send = useSend();
  const { id, from, expiresAt } = invite;
  return (
    <article className="crew-card unasked">
      <h3>{t("hud.groupInvite", {}, "Group invitation")}</h3>
      <p dir="auto">
        {hostsOf(t, game, invite)} · {secondsLeft(expiresAt, now)}s
      </p>
      <div className="crew-actions">
        <HudButton look="primary" pending={pending} onPress={() => send("DOCK_ACCEPT", { invite_id: id })}>
          {t("hud.acceptInvite", {}, "Accept invitation")}
        </HudButton>
        <HudButton pending={pending} onPress={() => send("DOCK_DECLINE", { invite_id: id })}>
          {t("hud.decline", {}, "Decline")}
        </HudButton>
        {canReport() && (
          <HudButton
            look="quiet"
            pending={isUnread}
            onPress={() => openReport({ id: from, kind: "invitation", ref: id })}
          >
            {t("guild.report", {}, "Report")}
          </HudButton>
        )}
      </div>
    </article>
  );
}
