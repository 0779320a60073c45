import type { CompanionDiscovery } from "@brindova/protocol/rest/groups";
import { fetchCompanions } from "../../../network/social";
import { listen } from "../../../page/events";
import { everyWhileSeen } from "../../../page/everyWhileSeen";

const READ_EVERY_MS = 5000;

interface Readers {
  /** The signal whose trail is followed. */
  follow?: string;
  answered(record: CompanionDiscovery): void;
  failed(): void;
  /** Something changed between players: what was known may name somebody who is blocked by now. */
  refreshed?(): void;
}

/** Reads who looks for company, now and every few seconds while the page is seen. Gives what ends it. */
export function pollCompanions({ follow, answered, failed, refreshed }: Readers): () => void {
  const page = new AbortController();
  let running: AbortController | undefined;
  const read = async () => {
    if (document.visibilityState === "hidden") return;
    running?.abort();
    running = new AbortController();
    const { signal } = running;
    try {
      const record = await fetchCompanions(follow, signal);
      if (!signal.aborted) answered(record);
    } catch {
      if (!signal.aborted) failed();
    }
  };
  const readNow = () => void read();
  const onRefresh = () => {
    refreshed?.();
    readNow();
  };
  everyWhileSeen(READ_EVERY_MS, readNow, page.signal);
  document.addEventListener("visibilitychange", readNow, { signal: page.signal });
  listen("social-refresh", onRefresh, page.signal);
  readNow();
  return () => {
    page.abort();
    running?.abort();
  };
}
