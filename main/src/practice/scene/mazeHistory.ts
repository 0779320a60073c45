import { MAZE_FINGERPRINT_HISTORY } from "@brindova/content/tunnel-maze/tables";
import { readStoredRecord, store } from "../../page/readStored";

/** What this device remembers of the sample's labyrinths, so that the next one is new and a won reward is not lost. */
export interface MazeHistory {
  /** Of the labyrinths laid out lately, the oldest first. */
  recentFingerprints: string[];
  /** Rewards collected so far. */
  clearCount: number;
  /** A strongbox was brought out, and its reward waits. */
  claimable: boolean;
  lastEntranceId: string | null;
}

export const MAZE_HISTORY_KEY = "brindova.practice.mazeHistory.v1";

export function loadMazeHistory(): MazeHistory {
  const stored = readStoredRecord(MAZE_HISTORY_KEY);
  const { recentFingerprints, clearCount, claimable, lastEntranceId } = stored;
  const fingerprints = Array.isArray(recentFingerprints) ? recentFingerprints : [];
  return {
    recentFingerprints: fingerprints
      .filter((entry): entry is string => typeof entry === "string")
      .slice(-MAZE_FINGERPRINT_HISTORY),
    clearCount: Math.max(0, Math.floor(Number(clearCount)) || 0),
    claimable: Boolean(claimable),
    lastEntranceId: typeof lastEntranceId === "string" ? lastEntranceId : null,
  };
}

export function saveMazeHistory(history: MazeHistory): void {
  const recentFingerprints = history.recentFingerprints.slice(-MAZE_FINGERPRINT_HISTORY);
  store(MAZE_HISTORY_KEY, JSON.stringify({ ...history, recentFingerprints }));
}
