import { useState } from "react";

/**
 * When the player came into their labyrinth, by the page's clock. If they were in there when the page opened, that was long
 * ago.
 */
export function useArrival(runId: string | undefined): number {
  const [last, setLast] = useState({ runId, at: Number.NEGATIVE_INFINITY });
  if (last.runId === runId) return last.at;
  const arrival = { runId, at: performance.now() };
  setLast(arrival);
  return arrival.at;
}
