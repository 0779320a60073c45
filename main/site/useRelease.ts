/*
 * Keeps a component supplied with the current release, starting from one that may be known
 * already. An effect fetches the record under a time limit, reads it and stores the outcome as a
 * release and a state. Calling retry raises a counter, which runs the effect again after its
 * cleanup has ended the earlier request.
 */
import { useCallback, useEffect, useState } from "react";
import { isRecord, readSiteRelease, type SiteRelease } from "./releaseRecord";

/**
 * "absent" stands for a 404; "error" covers the time limit, other failed answers and an incomplete
 * record. A release can still be held during "loading" and "error".
 */
export type ReleaseState = "loading" | "ready" | "absent" | "error";

export interface ReleaseCheck {
  release: SiteRelease | null;
  state: ReleaseState;
  retry(): void;
}

const RECORD_PATH = "/downloads/latest.json";
const TIME_LIMIT_MS = 10_000;
/**
 * These names must match the keys of PROOF_SCOPES in release.ts. They are repeated as plain
 * strings because importing that module here would load the stories for every release.
 */
const JOURNAL_PROOFS = ["questJournalProof", "questJournalReturningProof", "questJournalFirstUseProof"];

/** Asks for the current release once, and again whenever `retry` is called. What is known already stays on show. */
export function useRelease(initial: SiteRelease | null): ReleaseCheck {
  const [release, setRelease] = useState(initial);
  const [state, setState] = useState<ReleaseState>(initial ? "ready" : "loading");
  const [attempt, setAttempt] = useState(0);

  useEffect(() => {
    const request = new AbortController();
    const timer = setTimeout(() => request.abort(), TIME_LIMIT_MS);
    let isCurrent = true;
    // With a release in hand the first request runs quietly and the state stays "ready".
    if (attempt > 0 || !initial) setState("loading");
    fetchRelease(request.signal)
      .then(
        (found) => {
          if (!isCurrent) return;
          setRelease(found);
          setState(found ? "ready" : "absent");
        },
        () => isCurrent && setState("error"),
      )
      .finally(() => clearTimeout(timer));
    // isCurrent goes first, so that the rejection caused by this abort isn't shown as an error. An
    // abort by the timer leaves it true and does end in "error". A new object for initial also
    // restarts the effect, so callers should pass the same one on each render.
    return () => {
      isCurrent = false;
      clearTimeout(timer);
      request.abort();
    };
  }, [attempt, initial]);

  const retry = useCallback(() => setAttempt((count) => count + 1), []);
  return { release, state, retry };
}

/** Nothing when there is no release; fails when that can't be found out. */
async function fetchRelease(signal: AbortSignal): Promise<SiteRelease | null> {
  const response = await fetch(RECORD_PATH, { cache: "no-store", signal });
  if (response.status === 404) return null;
  if (!response.ok) throw new Error(`The release record answered ${response.status}.`);
  const record: unknown = await response.json();
  const release = await readRelease(record);
  if (!release) throw new Error("The release record is not complete.");
  return release;
}

/** The stories come along only for a release that proves something about them. */
async function readRelease(record: unknown): Promise<SiteRelease | null> {
  const release = readSiteRelease(record);
  const hasProof = isRecord(record) && JOURNAL_PROOFS.some((name) => record[name]);
  // Without a journal proof the three flags are rightly false already, so the first reading is
  // final.
  if (!release || !hasProof) return release;
  const { parseSiteRelease } = await import("./release");
  return parseSiteRelease(record);
}
