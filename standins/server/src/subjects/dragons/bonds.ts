import type { WorldNpcDefinition } from "@brindova/content/dragons/roster";
import type { PlayerRecord } from "../../world/records";

declare module "../../world/records" {
  interface PlayerRecord {
    /** How well the player and each dragon know each other, by the dragon's id. */
    bonds: Record<string, Bond>;
  }
}

/** From 1: they have met. */
interface Bond {
  stage: number;
  /** When it rose last. */
  since: number;
}

export function bondWith({ bonds }: PlayerRecord, dragonId: string): Bond {
  return bonds[dragonId] ?? { stage: 0, since: 0 };
}

export function withBond(record: PlayerRecord, dragonId: string, stage: number): PlayerRecord["bonds"] {
  return { ...record.bonds, [dragonId]: { stage, since: Date.now() } };
}

/** Dragons mind running steps for a while, and need time between two visits. */
const STARTLED_MS = 5000;
const SETTLING_MS = 8000;

/** Why the bond does not rise at this visit. */
export function reserveOf(
  { name, behavior }: WorldNpcDefinition,
  { since }: Bond,
  lastSprintAt: number,
): string | undefined {
  const now = Date.now();
  if (isStartled(lastSprintAt)) return `${name} shies from your running steps. ${behavior.approachHint}`;
  if (now - since < SETTLING_MS) return `${name} is still taking your measure. Stay a moment longer.`;
  return undefined;
}

export function isStartled(lastSprintAt: number): boolean {
  return Date.now() - lastSprintAt < STARTLED_MS;
}
