import { randomUUID } from "node:crypto";
import type { CrewMember, Flotilla } from "@brindova/protocol/gameState";
import { Refusal } from "../../refusal";
import { crewOf } from "../../world/crew";
import type { LivePlayer } from "../../world/players";
import type { PlayerRecord } from "../../world/records";
import type { Command } from "../../world/subject";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { companionsOf, guideOf } from "./crews";

/** Where somebody wants to take the crew. Everybody says when they are ready, and the leader sets off. */

export type Proposal = NonNullable<Flotilla["proposal"]>;

const VALID_MS = 120_000;

const proposalsIn = unsaved((_world: World) => new Map<string, Proposal>());

export function proposalOf(world: World, crewId: string): Proposal | undefined {
  const proposal = proposalsIn(world).get(crewId);
  if (!proposal || proposal.expiresAt <= Date.now()) return undefined;
  // Whoever has left the crew has no say any more.
  const ready = proposal.ready.filter((id) => world.record.players[id]?.crewId === crewId);
  return { ...proposal, ready };
}

/**
 * The player's crew with its plan. Those who live apart are not asked, and nobody waits for them: the page lets a crew set off
 * when all are here and ready, so they count as both for as long as there is a plan.
 */
export function withProposal(world: World, { record }: LivePlayer, crew: Flotilla): Flotilla {
  const proposal = record.island ? undefined : proposalOf(world, record.crewId);
  if (!proposal) return crew;
  const companions = new Set(companionsOf(world, record).map(({ accountId }) => accountId));
  const isApart = ({ accountId }: CrewMember) => !companions.has(accountId);
  const apart = crew.members.filter(isApart).map(({ accountId }) => accountId);
  const members = crew.members.map((one) => (isApart(one) ? { ...one, connected: true } : one));
  const ready = [...new Set([...proposal.ready, ...apart])];
  return { ...crew, members, proposal: { ...proposal, ready } };
}

type Plan = Pick<Proposal, "destination" | "intent" | "waygateTarget">;

/**
 * Takes the place of an older one. A yes to the same plan counts as long as that holds, and nobody has
 * to agree to their own.
 */
export function propose(world: World, { account, record }: LivePlayer, plan: Plan): void {
  const last = proposalOf(world, record.crewId);
  const known = last && isSamePlan(last, plan) ? last : undefined;
  // Whoever is alone waits for a new one.
  const isAlone = crewOf(world, record).members.length === 1;
  const id = known && !isAlone ? known.id : randomUUID();
  const ready = [...new Set([...(known?.ready ?? []), account.id])];
  proposalsIn(world).set(record.crewId, { ...plan, id, expiresAt: Date.now() + VALID_MS, ready });
}

function isSamePlan(one: Plan, other: Plan): boolean {
  return (
    one.destination === other.destination &&
    one.intent === other.intent &&
    one.waygateTarget?.waygateId === other.waygateTarget?.waygateId
  );
}

/** Gives those who hear of the plan only now the whole time to answer. */
export function prolong(world: World, crewId: string): void {
  const proposal = proposalsIn(world).get(crewId);
  if (proposal) proposalsIn(world).set(crewId, { ...proposal, expiresAt: Date.now() + VALID_MS });
}

export function endProposal(world: World, crewId: string): void {
  proposalsIn(world).delete(crewId);
}

/** When a journey has run out of time, those who waited for it learn why it has not begun. */
export function endLateJourneys(world: World): void {
  for (const [crewId, { expiresAt, ready, intent, waygateTarget }] of proposalsIn(world)) {
    if (expiresAt > Date.now()) continue;
    endProposal(world, crewId);
    if (!waygateTarget && intent !== "TRANSFER") continue;
    const isReady = ({ accountId }: PlayerRecord) =>
      world.players.has(accountId) && ready.includes(accountId);
    for (const player of world.players.values()) {
      const { record } = player;
      if (record.crewId !== crewId || record.island || !isReady(record)) continue;
      // If all were ready, only the leader's word was missing.
      const isLeft = companionsOf(world, record).every(isReady);
      const reason = isLeft ? "" : " Not everybody in your Group is ready.";
      world.tell(player, `That travel proposal is over.${reason}`, 8000);
    }
  }
}

export function requireProposal(world: World, { record }: LivePlayer, id: string): Proposal {
  const proposal = proposalOf(world, record.crewId);
  if (proposal?.id !== id) throw new Refusal("NOT_FOUND", "That travel proposal is over.");
  return proposal;
}

export function markReady(world: World, { account, record }: LivePlayer): void {
  const proposal = proposalOf(world, record.crewId);
  if (!proposal) return;
  const ready = [...new Set([...proposal.ready, account.id])];
  proposalsIn(world).set(record.crewId, { ...proposal, ready });
}

/** Whoever has gone somewhere else is asked again. */
export function takeBackReady(world: World, { account, record }: LivePlayer): void {
  const proposal = proposalOf(world, record.crewId);
  if (!proposal) return;
  const ready = proposal.ready.filter((id) => id !== account.id);
  proposalsIn(world).set(record.crewId, { ...proposal, ready });
}

export const cancelProposal: Command<"DESTINATION_CANCEL"> = (world, { record }) => {
  endProposal(world, record.crewId);
  return {};
};

/** Everybody of the crew who can come along, if all of them are here and have said that they are ready. */
export function readyCrew(world: World, captain: LivePlayer, { ready }: Proposal): LivePlayer[] {
  if (guideOf(world, captain.record) !== captain.record) {
    throw new Refusal("FORBIDDEN", "Only the Group leader can set off.");
  }
  return companionsOf(world, captain.record).map(({ accountId }) => {
    const mate = world.players.get(accountId);
    if (!mate || !ready.includes(accountId)) {
      throw new Refusal("INVALID_STATE", "Not everybody in your Group is ready.");
    }
    return mate;
  });
}
