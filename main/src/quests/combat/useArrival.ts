import { useState } from "react";

/** How long after going in or out a press may still have been meant for a button that was there before. */
const ARRIVAL_MS = 1000;

/**
 * When the player went into their labyrinth or came out of it, by the page's clock. If the page opened since, that was long
 * ago.
 */
export function useArrival(runId: string | undefined): number {
  const [last, setLast] = useState({ runId, at: Number.NEGATIVE_INFINITY });
  if (last.runId === runId) return last.at;
  const arrival = { runId, at: performance.now() };
  setLast(arrival);
  return arrival.at;
}

export function isTooSoon(pressedAt: number, cameAt: number): boolean {
  return pressedAt < cameAt + ARRIVAL_MS;
}
