/** What the link needs of the page around it. Each call that starts something answers with what ends it. */
export interface LinkPlatform {
  /** Never goes back. */
  now(): number;
  after(ms: number, run: () => void): () => void;
  every(ms: number, run: () => void): () => void;
  openSocket(url: string): WebSocket;
  isHidden(): boolean;
  onVisibility(changed: () => void): () => void;
  onBlur(left: () => void): () => void;
}

export function browserPlatform(): LinkPlatform {
  return {
    now: () => performance.now(),
    after(ms, run) {
      const timer = setTimeout(run, ms);
      return () => clearTimeout(timer);
    },
    every(ms, run) {
      const timer = setInterval(run, ms);
      return () => clearInterval(timer);
    },
    openSocket: (url) => new WebSocket(url),
    isHidden: () => document.hidden,
    onVisibility(changed) {
      document.addEventListener("visibilitychange", changed);
      return () => document.removeEventListener("visibilitychange", changed);
    },
    onBlur(left) {
      window.addEventListener("blur", left);
      return () => window.removeEventListener("blur", left);
    },
  };
}
