/** Does something again and again, but not for a page that nobody sees. Gives what ends it; the signal ends it too. */
export function everyWhileSeen(ms: number, run: () => void, signal?: AbortSignal): () => void {
  const timer = setInterval(() => {
    if (document.visibilityState === "visible") run();
  }, ms);
  const stop = () => clearInterval(timer);
  signal?.addEventListener("abort", stop);
  return stop;
}
