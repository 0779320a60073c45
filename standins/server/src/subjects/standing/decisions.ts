import { forDevelopers } from "@brindova/content/result";
import type { ModerationKind } from "@brindova/protocol/constants";
import type { Appeal, ModerationAction, ModerationStanding } from "@brindova/protocol/rest/standing";
import { Refusal } from "../../refusal";
import type { World } from "../../world/World";

export interface Decision extends Omit<ModerationAction, "appealable"> {
  accountId: string;
  /** What the player wrote in the appeal. */
  statement?: string;
}

declare module "../../world/records" {
  interface WorldRecord {
    /** What was decided about accounts, the latest last. */
    decisions: Decision[];
  }
}

export function standingOf({ record }: World, accountId: string): ModerationStanding {
  const own = record.decisions.filter((decision) => decision.accountId === accountId);
  return {
    actions: own.map(({ id, kind, reason, until, reversedAt, appeal }) => {
      return { id, kind, reason, until, reversedAt, appeal, appealable: !appeal && !reversedAt };
    }),
  };
}

export function appealAgainst(
  world: World,
  accountId: string,
  { action_id, statement }: Appeal,
): { status: Decision["appeal"] } {
  const decision = world.record.decisions.find((one) => one.id === action_id && one.accountId === accountId);
  if (!decision)
    throw new Refusal("NOT_FOUND", forDevelopers("That decision is not about this account."), 404);
  // An answer that got lost on its way makes the page send the same appeal again.
  if (decision.appeal && decision.statement === statement) return { status: decision.appeal };
  if (decision.appeal || decision.reversedAt) {
    throw new Refusal("INVALID_STATE", "That decision cannot be appealed any more.", 409);
  }
  if (!statement.trim()) throw new Refusal("BAD_MESSAGE", "Say what the reviewer should reconsider.");
  decision.appeal = "pending";
  decision.statement = statement;
  world.changed();
  return { status: decision.appeal };
}

/** Whoever may decide it. A reversed decision holds no more from now on. */
export function decideAppeal(world: World, decision: Decision, outcome: "upheld" | "reversed"): void {
  decision.appeal = outcome;
  if (outcome === "reversed") decision.reversedAt = new Date().toISOString();
  world.changed();
  world.players.get(decision.accountId)?.send({ type: "moderation_changed" });
}

/** Refuses the sign-in of a suspended account, and says where its owner can read why. */
export function requireNoSuspension(world: World, accountId: string): void {
  if (!holds(world, accountId, "suspend")) return;
  throw new Refusal("SUSPENDED", "This account is suspended at the moment.", 403, "account_status");
}

/** Refuses the words of somebody who may not write or speak to others. Preset signals stay open to everybody. */
export function requireWords(world: World, accountId: string): void {
  if (!isRestricted(world, accountId)) return;
  throw new Refusal(
    "FORBIDDEN",
    "You may not write or speak to others at the moment. Account status says why.",
    403,
  );
}

export const isRestricted = (world: World, accountId: string) => holds(world, accountId, "restrict");

function holds({ record }: World, account: string, wanted: ModerationKind): boolean {
  return record.decisions.some(({ accountId, kind, reversedAt, until }) => {
    const isOver = reversedAt !== undefined || (until !== undefined && Date.parse(until) <= Date.now());
    return accountId === account && kind === wanted && !isOver;
  });
}
