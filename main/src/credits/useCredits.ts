/*
 * Keeps the credits of one object up to date by polling, and takes in a newer result through
 * `save`. Answers for a former object, or asked for before a save, are dropped.
 */
import type { CraftCreditsResult } from "@brindova/protocol/rest/credits";
import { useEffect, useRef, useState } from "react";
import * as craftCreditsClient from "../network/craftCreditsClient";
import { messageOf } from "../network/messageOf";
import { everyWhileSeen } from "../page/everyWhileSeen";

const POLL_MS = 5000;

interface Credits {
  result: CraftCreditsResult | null;
  error: string;
}

const NOTHING: Credits = { result: null, error: "" };

/** Who made an object, asked again and again while it is shown. */
export function useCredits(objectId: string): Credits & { save(result: CraftCreditsResult): void } {
  const [credits, setCredits] = useState(NOTHING);
  /** Counts what the player saved: an answer that was asked for before knows nothing of it. */
  const generation = useRef(0);
  useEffect(() => {
    // The former object's names must not stand under the new one while it loads.
    setCredits(NOTHING);
    const leaving = new AbortController();
    let isLoading = false;
    const load = async () => {
      // A slow answer makes the next poll skip its turn, so requests of one object do not overlap.
      if (isLoading) return;
      isLoading = true;
      const begun = generation.current;
      // Asked at generation 0 and saved meanwhile, the counter is 1 and the answer is late.
      const isLate = () => leaving.signal.aborted || begun !== generation.current;
      try {
        const result = await craftCreditsClient.fetchCraftCredits(objectId, leaving.signal);
        if (!isLate()) setCredits({ result, error: "" });
      } catch (error) {
        if (!isLate()) setCredits({ result: null, error: messageOf(error, "Could not load credits.") });
      }
      isLoading = false;
    };
    void load();
    everyWhileSeen(POLL_MS, () => void load(), leaving.signal);
    return () => leaving.abort();
  }, [objectId]);
  const save = (result: CraftCreditsResult) => {
    generation.current++;
    setCredits({ result, error: "" });
  };
  return { ...credits, save };
}
