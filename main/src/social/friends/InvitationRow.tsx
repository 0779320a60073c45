import type { Invitation, InvitationAction } from "@brindova/protocol/rest/friends";
import { useId, useRef } from "react";
import { openReport } from "../../harbour/shell/reports";
import { useI18n } from "../../i18n";
import { HudButton, RowSubject } from "../../ui/HudButton";
import { KeptRoom } from "../../ui/KeptRoom";
import { PlayerText } from "../../ui/PlayerText";
import { isExpired, meetingSteps, type NextStep, stateOfInvitation } from "./invitationSteps";

interface InvitationRowProps {
  invite: Invitation;
  /** In milliseconds. */
  now: number;
  deadline: Intl.DateTimeFormat;
  busy: boolean;
  /** The player has finished the introduction. */
  introduced: boolean;
  /** Or one has asked the other. */
  alreadyFriends: boolean;
  /** What the player does next, if it is about this invitation. */
  next?: NextStep["action"];
  onAction(id: string, action: InvitationAction): void;
  onStayFriends(accountId: string): void;
}

export function InvitationRow(props: InvitationRowProps) {
  const { invite, now, deadline, busy, introduced, alreadyFriends, next, onAction, onStayFriends } = props;
  const { t } = useI18n();
  const { id, accountId, username, direction, state, expiresAt, obstacle } = invite;
  const nameId = useId();
  const isOver = isExpired(invite, now);
  const steps = meetingSteps(t, invite);
  // Each keeps its room: what stands after it must not come under the pointer that has just pressed it.
  const known = useRef(new Map(steps.map((step) => [step.action, step])));
  for (const step of steps) known.current.set(step.action, step);
  const canStay = !alreadyFriends && (state === "approved" || state === "met");
  return (
    <li>
      <span>
        <b id={nameId}>
          {username ? <PlayerText>{username}</PlayerText> : t("invite.unclaimed", {}, "Unclaimed invitation")}
        </b>
        <small role="status" aria-atomic>
          {stateOfInvitation(t, invite, now)}
        </small>
        {!isOver && obstacle && <small>{obstacle}</small>}
        {!isOver && (
          <small>
            {t("invite.expiresAt", { time: deadline.format(Date.parse(expiresAt)) }, "Expires {{time}}")}
          </small>
        )}
      </span>
      {!isOver && (
        <div className="friends-actions">
          <RowSubject value={nameId}>
            {[...known.current.values()].map(({ action, label }) => (
              <KeptRoom key={action} shown={steps.some((step) => step.action === action)}>
                <HudButton
                  look={action === "request" && next !== "request" ? "plain" : "primary"}
                  disabled={busy || !introduced || (action === "join" && obstacle !== undefined)}
                  onPress={() => onAction(id, action)}
                >
                  {label}
                </HudButton>
              </KeptRoom>
            ))}
            <KeptRoom shown={accountId !== undefined && canStay}>
              <HudButton
                look={next === "stay" ? "primary" : "plain"}
                disabled={busy}
                onPress={() => accountId && onStayFriends(accountId)}
              >
                {t("invite.stayFriends", {}, "Stay friends")}
              </HudButton>
            </KeptRoom>
            {accountId && (
              <HudButton
                onPress={() => openReport({ id: accountId, ref: id, name: username, kind: "invitation" })}
              >
                {t("guild.report", {}, "Report")}
              </HudButton>
            )}
            {direction === "outgoing" ? (
              <HudButton disabled={busy} onPress={() => onAction(id, "revoke")}>
                {t("invite.revoke", {}, "Revoke")}
              </HudButton>
            ) : (
              <HudButton disabled={busy} onPress={() => onAction(id, "decline")}>
                {t("invite.dismiss", {}, "Dismiss")}
              </HudButton>
            )}
          </RowSubject>
        </div>
      )}
    </li>
  );
}
