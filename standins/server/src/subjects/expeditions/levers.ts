import { BRACE_MS, OBSERVATORY_LEVER_TIMING } from "@brindova/content/expeditions/observatory";
import { ok, type Result, refuse } from "@brindova/content/result";
import type { Encounter } from "@brindova/protocol/encounter";

/**
 * A lever builds up pressure while somebody holds it, or while its ratchet does. Then the bypass opens, the mechanism
 * synchronises, and the brake must be released while it is stable.
 */

export type Lever = Encounter["finale"];

const { chargeMs, overlapMs, releaseMs } = OBSERVATORY_LEVER_TIMING;
const RATCHET_MS = 15_000;
/** No hand holds a lever longer. */
const LEASE_MS = 60_000;
/** Letting the brake go while it reads STABLE is in time: the news of it, and the answer, are on their way so long. */
const ON_THE_WAY_MS = 600;

export const IDLE_LEVER: Lever = {
  operated: false,
  revision: 0,
  operator: null,
  leaseUntil: 0,
  holdAt: 0,
  latchUntil: 0,
  bypassAt: 0,
};

export type LeverStep = Result<{ lever: Lever; slipped?: string }>;

export function hold(lever: Lever, playerId: string, now: number): LeverStep {
  const refusal = refusalOf(lever, now);
  return refusal ? refuse(refusal) : ok({ lever: charging(lever, playerId, now) });
}

/** It also takes a lever out of the hand that holds it, with all its pressure. */
export function latch(lever: Lever, playerId: string, now: number): LeverStep {
  const isInHand = lever.holdAt > 0 && !lever.latchUntil && !lever.bypassAt;
  const refusal = isInHand ? undefined : refusalOf(lever, now);
  if (refusal) return refuse(refusal);
  const held = isInHand ? lever : charging(lever, playerId, now);
  return ok({ lever: { ...held, latchUntil: now + RATCHET_MS } });
}

function charging(lever: Lever, operator: string, now: number): Lever {
  return { ...lever, operator, holdAt: now, leaseUntil: now + LEASE_MS };
}

function refusalOf({ operated, holdAt, bypassAt }: Lever, now: number): string | undefined {
  if (operated) return "This mechanism is locked.";
  if (!holdAt) return undefined;
  if (bypassAt) return "The bypass is open. Release the brake when it reads STABLE.";
  return now < holdAt + chargeMs ? "The pressure is building already." : "Open the bypass first.";
}

/** Once the mechanism has synchronised, the hand may leave the lever. */
export function letGo(lever: Lever, playerId: string, now: number): LeverStep {
  if (lever.operator !== playerId || !lever.holdAt || lever.latchUntil) {
    return refuse("You do not hold this lever.");
  }
  if (lever.bypassAt && now >= lever.bypassAt + overlapMs) return ok({ lever });
  return ok({ lever: slack(lever), slipped: "The lever went back before the mechanism was stable." });
}

export function openBypass(lever: Lever, now: number): LeverStep {
  if (!lever.holdAt) return refuse("Hold the lever or set the ratchet first.");
  if (lever.bypassAt) return refuse("The bypass is open.");
  if (now < lever.holdAt + chargeMs) return refuse("Wait until the lever is charged.");
  return ok({ lever: { ...lever, bypassAt: now } });
}

export function releaseBrake(lever: Lever, braces: number, now: number): LeverStep {
  if (!lever.bypassAt) return refuse("Open the bypass first.");
  if (now < lever.bypassAt + overlapMs) {
    return ok({
      lever: slack(lever),
      slipped: "Too early: charge it again, and release the brake when it reads STABLE.",
    });
  }
  if (now > stableUntil(lever, braces)) return ok({ lever: slack(lever), slipped: TOO_LATE });
  return ok({ lever: { ...slack(lever), operated: true } });
}

const TOO_LATE =
  "Too late: the pressure has fallen. Charge it again, and release the brake while it reads STABLE.";

/** What time alone does to it. */
export function settled(lever: Lever, braces: number, now: number): { lever: Lever; slipped?: string } {
  if (lever.bypassAt) {
    return now > stableUntil(lever, braces) ? { lever: slack(lever), slipped: TOO_LATE } : { lever };
  }
  const until = lever.latchUntil || lever.leaseUntil;
  const hasSlipped = lever.holdAt > 0 && now > until;
  return hasSlipped ? { lever: slack(lever), slipped: "The lever slipped back." } : { lever };
}

export function slack(lever: Lever): Lever {
  return { ...lever, operator: null, leaseUntil: 0, holdAt: 0, latchUntil: 0, bypassAt: 0 };
}

function stableUntil({ bypassAt }: Lever, braces: number): number {
  return bypassAt + overlapMs + releaseMs + BRACE_MS * braces + ON_THE_WAY_MS;
}
