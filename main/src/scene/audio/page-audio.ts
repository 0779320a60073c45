/** What the sound players ask of the page. Outside a page each of them does nothing. */

export function createAudio(source?: string): HTMLAudioElement | null {
  return typeof Audio === "undefined" ? null : new Audio(source);
}

export function onVisibilityChange(callback: () => void): () => void {
  if (typeof document === "undefined") return () => {};
  document.addEventListener("visibilitychange", callback);
  return () => document.removeEventListener("visibilitychange", callback);
}

/** Browsers allow sound only after the player has touched something. */
export function onUserGesture(callback: () => void): () => void {
  if (typeof window === "undefined") return () => {};
  const events = ["pointerdown", "keydown"] as const;
  for (const event of events) window.addEventListener(event, callback, { capture: true, passive: true });
  return () => {
    for (const event of events) window.removeEventListener(event, callback, { capture: true });
  };
}
