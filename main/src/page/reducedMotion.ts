import { readStoredFlag } from "./readStored";

export const REDUCED_MOTION_KEY = "brindova.reducedMotion";

/** The player's own choice, else the platform's. */
export function prefersReducedMotion(): boolean {
  const platform = globalThis.matchMedia?.("(prefers-reduced-motion: reduce)").matches ?? false;
  return readStoredFlag(REDUCED_MOTION_KEY, platform);
}
