import { readStoredFlag } from "../../page/readStored";

export const MUTE_EFFECTS_KEY = "brindova.muteEffects";
const LOUDEST = 0.72;

export function readMuteEffects(): boolean {
  return readStoredFlag(MUTE_EFFECTS_KEY, false);
}

/** How loud a sound is at a distance, from 0.72 down to nothing at its range. */
export function spatialVolume(distance: number, range: number): number {
  if (!Number.isFinite(distance) || !Number.isFinite(range) || range <= 0 || distance >= range) return 0;
  const nearness = 1 - Math.max(0, distance) / range;
  return Math.round(nearness * nearness * LOUDEST * 1000) / 1000;
}
