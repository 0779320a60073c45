/*
 * Turns a lever's timestamps and the current time into a line of text, a progress value and a
 * stable flag. holdControlStatus tests the stages from last to first, so a finished or bypassed
 * lever never shows as charging. Nothing is kept between calls: the caller passes the time anew.
 */
import { BRACE_MS, OBSERVATORY_LEVER_TIMING } from "@brindova/content/expeditions/observatory";
import { toldHere } from "../../i18n/told";
import type { ControlStatus } from "../frameTypes";
import type { LeverState } from "../renderState";

const { chargeMs, overlapMs, releaseMs } = OBSERVATORY_LEVER_TIMING;

const seconds = (ms: number) => (ms / 1000).toFixed(1);

/** What a lever is doing, in the words that stand beside it. */
export function holdControlStatus(lever: LeverState, now: number): ControlStatus {
  const { operated, holdAt, latchUntil, bypassAt, braces = [] } = lever;
  if (operated) return { text: toldHere("Mechanism locked · completed"), progress: 1, stable: false };
  // Unset brace slots are dropped, as each one counted lengthens the release window by BRACE_MS.
  if (bypassAt) return releaseStatus(bypassAt, braces.filter(Boolean).length, now);
  if (!holdAt)
    return { text: toldHere("Charge the lever or use the solo ratchet"), progress: 0, stable: false };
  // A hold that starts later than now counts as zero, not as negative time.
  const heldMs = Math.max(0, now - holdAt);
  return {
    text: toldHere(chargeText(heldMs, latchUntil - now)),
    progress: Math.min(1, heldMs / chargeMs),
    stable: false,
  };
}

function releaseStatus(bypassAt: number, braces: number, now: number): ControlStatus {
  // Two phases follow the bypass: overlapMs of synchronising, then the window in which stable is
  // true.
  const syncedAt = bypassAt + overlapMs;
  if (now < syncedAt) {
    const text = `Synchronising · ${seconds(syncedAt - now)}s`;
    return { text: toldHere(text), progress: Math.min(1, (now - bypassAt) / overlapMs), stable: false };
  }
  const leftMs = syncedAt + releaseMs + BRACE_MS * braces - now;
  const stable = leftMs > 0;
  const text = stable ? `STABLE · release now · ${seconds(leftMs)}s` : "Checking release…";
  return { text: toldHere(text), progress: Math.max(0, leftMs / releaseMs), stable };
}

function chargeText(heldMs: number, latchMs: number): string {
  if (heldMs < chargeMs) return `Charging · ${seconds(chargeMs - heldMs)}s`;
  // Rounded up, so 1200 ms left reads 2s and 0s is never shown.
  return latchMs > 0
    ? `Ratchet holding · ${Math.ceil(latchMs / 1000)}s · open bypass`
    : "Charged · keep holding; open bypass";
}
