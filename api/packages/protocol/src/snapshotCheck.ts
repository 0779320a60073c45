import type { Snapshot } from "./messages";
import { CHECKS } from "./snapshotCheck.generated";

/** Whether a message is a snapshot through and through. One field too many anywhere, and it is none. */
export function isSnapshot(message: unknown): message is Snapshot {
  return CHECKS.snapshot(message);
}
