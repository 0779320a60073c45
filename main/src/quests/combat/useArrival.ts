import { useState } from "react";

/**
 * When the player came into the labyrinth that they are in, by the page's clock. Whoever is in there when the page opens came
 * long ago.
 */
export function useArrival(runId: string | undefined): number {
  const [last, setLast] = useState({ runId, at: Number.NEGATIVE_INFINITY });
  if (last.runId === runId) return last.at;
  const arrival = { runId, at: performance.now() };
  setLast(arrival);
  return arrival.at;
}
