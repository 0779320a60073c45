/** A snapshot that is less late comes through a slow network, or to a busy page. */
const WRONG_CLOCK_MS = 3000;

let aheadMs = 0;

/** Called with what the server says the time is. */
export function followServer(now: number): void {
  const next = Date.now() - now;
  // After a standstill of the line, the first ones are later than those that follow.
  if (next < aheadMs || next - aheadMs > WRONG_CLOCK_MS) aheadMs = next;
}

/**
 * What the server's times are measured against, and by which creatures roam, the same for everybody: this device's own
 * clock may be hours off. It runs more evenly than the times of the snapshots.
 */
export const serverClock = () => Date.now() - aheadMs;
