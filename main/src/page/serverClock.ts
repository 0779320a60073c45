/** A smaller difference comes from the way through the network, or from a busy page. */
const WRONG_CLOCK_MS = 3000;

let aheadMs = 0;

/** Called with what the server says the time is. */
export function followServer(now: number): void {
  const next = Date.now() - now;
  if (Math.abs(next - aheadMs) > WRONG_CLOCK_MS) aheadMs = next;
}

/** What the server's times are measured against: this device's own clock may be hours off. */
export const serverClock = () => Date.now() - aheadMs;
