import { type RefObject, useEffect, useRef } from "react";

/** A long message need not fit on the screen to be read. */
const SEEN_SHARE = 0.25;

/** Tells which of the new lines have been on the screen. Those further up or behind something have not. */
export function useSeenLines(
  log: RefObject<HTMLElement | null>,
  unread: readonly { id: string }[],
  onSeen?: (ids: readonly string[]) => void,
): void {
  const latest = useRef(onSeen);
  latest.current = onSeen;
  const ids = unread.map(({ id }) => id).join();
  useEffect(() => {
    if (!ids) return;
    const isNew = new Set(ids.split(","));
    const idOf = (line: Element) => (line as HTMLElement).dataset.message ?? "";
    const observer = new IntersectionObserver(
      (changes) => {
        const seen = changes.filter(({ isIntersecting }) => isIntersecting).map(({ target }) => idOf(target));
        if (seen.length > 0) latest.current?.(seen);
      },
      { threshold: SEEN_SHARE },
    );
    for (const line of log.current?.querySelectorAll("[data-message]") ?? []) {
      if (isNew.has(idOf(line))) observer.observe(line);
    }
    return () => observer.disconnect();
  }, [log, ids]);
}
