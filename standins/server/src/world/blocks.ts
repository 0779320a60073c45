import type { PlayerRecord } from "./records";

declare module "./records" {
  interface PlayerRecord {
    /** The accounts whom the player blocked. Missing means nobody. */
    blocked?: string[];
  }
}

type Someone = Pick<PlayerRecord, "accountId" | "blocked">;

/** One of the two blocked the other: neither hears of the other any more. */
export function areApart(one: Someone, other: Someone): boolean {
  return Boolean(one.blocked?.includes(other.accountId) || other.blocked?.includes(one.accountId));
}
