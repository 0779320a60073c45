/*
 * Pins down whom keepsWaiting should name, given who is ready, who is connected and how much time
 * is left.
 */
import type { Flotilla } from "@brindova/protocol/gameState";
import { expect, test } from "vitest";
import { keepsWaiting } from "./proposal";

/**
 * In milliseconds: at 1000 there are 119 seconds left, at 31_000 there are 89.
 */
const EXPIRES_AT = 120_000;

function missing(now: number, ready: string[], away: string[] = []): string | undefined {
  // The order counts: with mo and kim both away, mo is expected because he stands first.
  const members = ["lea", "mo", "kim"].map((accountId) => ({
    accountId,
    connected: !away.includes(accountId),
  }));
  const proposal = { ready, expiresAt: EXPIRES_AT } as NonNullable<Flotilla["proposal"]>;
  return keepsWaiting(proposal, { members } as Flotilla, now)?.accountId;
}

test("a crew can go without the last one missing: at once if they are away, else after half a minute", () => {
  expect(missing(1000, ["lea", "mo"], ["kim"])).toBe("kim");
  expect(missing(1000, ["lea", "mo"])).toBeUndefined();
  expect(missing(31_000, ["lea", "mo"])).toBe("kim");
  expect(missing(31_000, ["lea"])).toBeUndefined();
  expect(missing(31_000, ["lea"], ["kim"])).toBeUndefined();
  expect(missing(1000, ["lea"], ["mo", "kim"])).toBe("mo");
  expect(missing(31_000, ["lea", "mo", "kim"])).toBeUndefined();
});
