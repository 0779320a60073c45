import type { Flotilla } from "@brindova/protocol/gameState";
import { useLayoutEffect, useRef } from "react";
import { useIsFolded } from "../../harbour/frame/Place";
import { nameOf } from "../../harbour/scene/nameOf";
import { useGame, usePending, useSend } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { toldHere } from "../../i18n/told";
import { HudButton } from "../../ui/HudButton";
import { secondsLabel } from "../../ui/times";
import { useUntilSeen } from "../../ui/useUntilSeen";
import {
  isEverybodyReady,
  isJourney,
  isLeadersTurn,
  proposalTitle,
  readiness,
  secondsLeft,
} from "./proposal";

interface ProposalCardProps {
  crew: Flotilla;
  proposal: NonNullable<Flotilla["proposal"]>;
  now: number;
  /** The ids of all cards there: when one comes or goes, the others move. */
  among: string;
}

/** Where somebody wants to take the crew, and who is ready. The leader sets off. */
export function ProposalCard({ crew, proposal, now, among }: ProposalCardProps) {
  const { t } = useI18n();
  const { you } = useGame();
  const send = useSend();
  const { id, intent, ready, waygateTarget, expiresAt } = proposal;
  // Somebody may just have proposed another journey.
  const isUnread = useUntilSeen(false, among);
  const pending = usePending() || isUnread;
  const isLeader = crew.captainId === you.id;
  const isReady = ready.includes(you.id);
  const mustWait = !isEverybodyReady(proposal, crew);
  const leaderLook = mustWait ? "plain" : "primary";
  const togetherText = t("group.travelTogether", {}, "Travel together");
  const saysTurn = useIsFolded("crew") && isLeadersTurn(crew, you.id, now);
  const words = {
    Ready: t("group.memberReady", {}, "Ready"),
    Waiting: t("group.memberWaiting", {}, "Waiting"),
    Away: t("group.memberAwayNow", {}, "Away"),
  };
  // A Latin name must not turn its line where one reads from the right.
  const members = crew.members.map(
    (member) => `\u2068${nameOf(member)}\u2069: ${words[readiness(proposal, member)]}`,
  );
  // The line keeps its greatest height: shorter words in it must not pull up the buttons below.
  const line = useRef<HTMLParagraphElement>(null);
  useLayoutEffect(() => {
    if (line.current) line.current.style.minBlockSize = `${line.current.getBoundingClientRect().height}px`;
  });
  const setOff = () => {
    if (!waygateTarget) return send("ROOM_TRANSFER", {});
    const { waygateId, x, y } = waygateTarget;
    send("WAYGATE_TRAVEL", waygateId ? { target_waygate_id: waygateId } : { target_x: x, target_y: y });
  };
  return (
    <article className="crew-card unasked">
      <h3>{saysTurn ? togetherText : proposalTitle(t, proposal)}</h3>
      <p ref={line}>{[secondsLabel(t, secondsLeft(expiresAt, now)), ...members].join(" · ")}</p>
      {/* It comes with one's own answer. With that of others, it would push the buttons away from under a finger. */}
      {!isLeader && isReady && isJourney(proposal) && <p>{toldHere("Only the Group leader can set off.")}</p>}
      <div className="crew-actions">
        <HudButton
          look={isReady ? "plain" : "primary"}
          pending={pending}
          disabled={isReady}
          onPress={() => send("DESTINATION_READY", { proposal_id: id })}
        >
          {t("group.ready", {}, "I’m Ready")}
        </HudButton>
        {isLeader && waygateTarget && (
          <HudButton look={leaderLook} pending={pending} disabled={mustWait} onPress={setOff}>
            {t("guild.travel", {}, "Travel")}
          </HudButton>
        )}
        {isLeader && intent === "TRANSFER" && (
          <HudButton look={leaderLook} pending={pending} disabled={mustWait} onPress={setOff}>
            {togetherText}
          </HudButton>
        )}
        <HudButton pending={pending} onPress={() => send("DESTINATION_CANCEL", {})}>
          {t("group.cancelProposal", {}, "Cancel proposal")}
        </HudButton>
      </div>
    </article>
  );
}
