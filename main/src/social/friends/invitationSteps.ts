import type { Invitation, InvitationAction } from "@brindova/protocol/rest/friends";
import type { Translate } from "../../i18n";
import { isPlayersTurn } from "./invitationBadge";

/** What a player reads of an invitation, and what they can do about it. */

export function isExpired({ expiresAt }: Pick<Invitation, "expiresAt">, now: number): boolean {
  // A date that nobody can read is no date to come.
  return !(Date.parse(expiresAt) > now);
}

export function stateOfInvitation(t: Translate, invitation: Invitation, now: number): string {
  if (isExpired(invitation, now)) return t("invite.expiredShort", {}, "Invitation expired");
  switch (invitation.state) {
    case "open":
      return t("invite.awaitingClaim", {}, "Waiting for your friend to open the link");
    case "claimed":
      return t("invite.claimedStatus", {}, "Invitation saved");
    case "requested":
      return invitation.direction === "outgoing"
        ? t("invite.requestedMeeting", {}, "Would like to meet up")
        : t("invite.awaitingApproval", {}, "Waiting for your friend’s approval");
    case "approved":
      return t("invite.meetingApproved", {}, "Meeting approved");
    default:
      return t("invite.met", {}, "Met");
  }
}

/** What it means that the player has approved a meeting. */
export function mayCome(t: Translate, name: string): string {
  return t("invite.mayCome", { name }, "{{name}} can come to you now.");
}

interface MeetingStep {
  action: InvitationAction;
  label: string;
}

export interface NextStep {
  /** Of the invitation. */
  id: string;
  action: InvitationAction | "stay";
}

/** What brings an invitation forward, first where the other waits for it. At its end the two may stay friends. */
export function nextStep(
  invitations: readonly Invitation[],
  now: number,
  friendIds: ReadonlySet<string>,
): NextStep | null {
  const standing = invitations.filter((invitation) => !isExpired(invitation, now));
  const awaited = standing.find(isPlayersTurn);
  if (awaited) return { id: awaited.id, action: awaited.direction === "outgoing" ? "approve" : "join" };
  const saved = standing.find(({ direction, state }) => direction === "incoming" && state === "claimed");
  if (saved) return { id: saved.id, action: "request" };
  const met = standing.find(
    ({ state, accountId }) => state === "met" && accountId && !friendIds.has(accountId),
  );
  return met ? { id: met.id, action: "stay" } : null;
}

/** The steps towards a meeting. They wait until the player has finished the introduction. */
export function meetingSteps(t: Translate, { direction, state }: Invitation): MeetingStep[] {
  if (direction === "outgoing") {
    if (state !== "requested") return [];
    return [{ action: "approve", label: t("invite.approveMeeting", {}, "Approve meeting") }];
  }
  if (state === "open") return [];
  const isFirst = state === "claimed";
  const label = isFirst ? t("friends.askMeet", {}, "Ask to meet") : t("invite.askAgain", {}, "Ask again");
  const steps: MeetingStep[] = [{ action: "request", label }];
  if (state === "approved") {
    steps.push({ action: "join", label: t("invite.meetFriend", {}, "Meet friend") });
  }
  return steps;
}
