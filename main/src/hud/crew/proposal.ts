import { findWaygate } from "@brindova/content/waygates/placed";
import type { CrewMember, Flotilla, GameTarget } from "@brindova/protocol/gameState";
import type { Translate } from "../../i18n";
import { destinationName } from "../../i18n/content-names";

/** How a destination that is put to the crew reads. */

type Proposal = NonNullable<Flotilla["proposal"]>;

export function proposalTitle(t: Translate, { waygateTarget, intent, destination }: Proposal): string {
  if (waygateTarget) {
    const { waygateId, x, y } = waygateTarget;
    const point = `${Math.round(x)}, ${Math.round(y)}`;
    const name = waygateId
      ? (findWaygate(waygateId)?.name ?? t("group.worldGateway", {}, "World Gateway"))
      : point;
    return t("group.toGateway", { name }, "Gateway · {{name}}");
  }
  return intent === "NAVIGATE_CURRENT_WATERS"
    ? t("group.sailTogether", {}, "Sail together")
    : t("action.travelTo", { place: destinationName(t, destination) }, "Travel to {{place}}");
}

/** Whether using the target asks for the same voyage: who does is ready for it too. */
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

/** So much of its time is left when somebody who is there has let the others wait for half a minute. */
const LONG_WAITED_MS = 90_000;

/** Whom the crew can go without: the last one missing, once they are away or have not answered for long. */
export function keepsWaiting(proposal: Proposal, { members }: Flotilla, now: number): CrewMember | undefined {
  const isLate = proposal.expiresAt - now < LONG_WAITED_MS;
  const missing = members.filter((member) => readiness(proposal, member) !== "Ready");
  // Once the others are ready, nobody can set off before they are back, or out of the Group.
  return missing.some(({ connected }) => connected) && (!isLate || missing.length > 1)
    ? undefined
    : missing[0];
}

export function secondsLeft(expiresAt: number, now: number): number {
  return Math.max(0, Math.ceil((expiresAt - now) / 1000));
}
