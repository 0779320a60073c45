import type { PlayerRecord } from "./records";
import { unsaved } from "./unsaved";

declare module "./records" {
  interface PlayerRecord {
    /** The accounts whom the player blocked. Missing means nobody. */
    blocked?: readonly string[];
  }
}

type Someone = Pick<PlayerRecord, "accountId" | "blocked">;

/** A crowded market asks for each of its offers, ten times a second. */
const among = unsaved((blocked: readonly string[]) => new Set(blocked));

const hasBlocked = ({ blocked }: Someone, { accountId }: Someone) =>
  blocked !== undefined && among(blocked).has(accountId);

/** One of the two blocked the other: neither hears of the other any more. */
export function areApart(one: Someone, other: Someone): boolean {
  return hasBlocked(one, other) || hasBlocked(other, one);
}
