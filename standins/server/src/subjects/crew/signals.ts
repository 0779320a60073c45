import type { CompanionSignal } from "@brindova/protocol/rest/social";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";

/** What players say that they feel like doing, and for how long. */

export interface Signal {
  id: string;
  signal: CompanionSignal;
  until: number;
}

/** By who gave them. */
export const signalsIn = unsaved((_: World) => new Map<string, Signal>());

export function signalOf(world: World, accountId: string): Signal | undefined {
  const signal = signalsIn(world).get(accountId);
  return signal && signal.until > Date.now() && world.players.has(accountId) ? signal : undefined;
}

/** Whether a signal that still stands was given by somebody of that crew. */
export function isLeadTo(world: World, signalId: string, crewId: string): boolean {
  const members = world.record.crews[crewId]?.members ?? [];
  return members.some(({ accountId }) => signalOf(world, accountId)?.id === signalId);
}
