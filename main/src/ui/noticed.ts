/**
 * Nobody notices sooner that something else stands there now, and decides about it. Until then a press means what stood
 * there before.
 */
export const NOTICED_MS = 400;

/** Runs once one can have noticed what changes now, unless that was ended before. Gives what ends it. */
export function onceNoticed(run: () => void): () => void {
  let hasEnded = false;
  // A slow page shows the change late.
  requestAnimationFrame(() => setTimeout(() => hasEnded || run(), NOTICED_MS));
  return () => {
    hasEnded = true;
  };
}
