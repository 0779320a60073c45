import { findWaygate } from "@brindova/content/waygates/placed";
import type {
  CrewMember,
  Flotilla,
  FlotillaInvite,
  GameState,
  GameTarget,
} from "@brindova/protocol/gameState";
import { nameOf } from "../../harbour/scene/nameOf";
import type { Translate } from "../../i18n";
import { destinationName } from "../../i18n/content-names";
import { toldHere } from "../../i18n/told";

/** What the player is asked by their crew, or by another one, and how it reads. */

type Proposal = NonNullable<Flotilla["proposal"]>;

export function invitationsTo({ invites, you }: GameState, now: number): FlotillaInvite[] {
  return invites.filter(({ to, expiresAt }) => to === you.id && expiresAt > now);
}

/** Whose crew it would be. */
export function hostsOf(t: Translate, { flotillas }: GameState, invite: FlotillaInvite): string {
  const hosts = flotillas.find((crew) => crew.id === invite.flotillaId)?.members.map(nameOf);
  return hosts?.join(", ") || invite.fromName || t("group.anExplorer", {}, "An explorer");
}

export function openProposal(crew: Flotilla | undefined, now: number): Proposal | undefined {
  return crew?.proposal && crew.proposal.expiresAt > now ? crew.proposal : undefined;
}

export function proposalTitle(t: Translate, { waygateTarget, intent, destination }: Proposal): string {
  if (waygateTarget) {
    const { waygateId, x, y } = waygateTarget;
    const point = `${Math.round(x)}, ${Math.round(y)}`;
    const name = waygateId ? nameOfGateway(t, waygateId) : point;
    return t("group.toGateway", { name }, "Gateway · {{name}}");
  }
  return intent === "NAVIGATE_CURRENT_WATERS"
    ? t("group.sailTogether", {}, "Sail together")
    : t("action.travelTo", { place: destinationName(t, destination) }, "Travel to {{place}}");
}

function nameOfGateway(t: Translate, id: string): string {
  const gate = findWaygate(id);
  return gate ? toldHere(gate.name) : t("group.worldGateway", {}, "World Gateway");
}

/** Whether using the target asks for the same voyage, and so says that the player is ready. */
export function isSameTravel({ destination }: Proposal, target: GameTarget | undefined): boolean {
  return target?.destination === destination;
}

export function readiness({ ready }: Proposal, member: CrewMember): "Ready" | "Waiting" | "Away" {
  if (!member.connected) return "Away";
  return ready.includes(member.accountId) ? "Ready" : "Waiting";
}

export function isEverybodyReady(proposal: Proposal, { members }: Pick<Flotilla, "members">): boolean {
  return members.every((member) => readiness(proposal, member) === "Ready");
}

/** Whether it begins only when the leader sets off. */
export function isJourney({ waygateTarget, intent }: Proposal): boolean {
  return waygateTarget !== undefined || intent === "TRANSFER";
}

/** Everybody is ready, and only this player can set off with them. */
export function isLeadersTurn(crew: Flotilla, youId: string, now: number): boolean {
  const { captainId, proposal } = crew;
  if (captainId !== youId || !proposal || proposal.expiresAt <= now) return false;
  return isJourney(proposal) && isEverybodyReady(proposal, crew);
}

export function secondsLeft(expiresAt: number, now: number): number {
  return Math.max(0, Math.ceil((expiresAt - now) / 1000));
}
