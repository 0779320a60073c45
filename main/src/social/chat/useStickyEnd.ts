import { useEffect, useLayoutEffect, useRef, useState } from "react";
import { isAtEnd } from "./timeline";

/** Keeps the end of a growing list in view, unless the player reads further up. */
export function useStickyEnd(lastId: string | undefined) {
  const log = useRef<HTMLDivElement>(null);
  const isStuck = useRef(true);
  const lastTop = useRef(0);
  const [isBehind, setBehind] = useState(false);
  const scrollToEnd = () => log.current?.scrollTo({ top: log.current.scrollHeight });
  // biome-ignore lint/correctness/useExhaustiveDependencies: only another last line moves the list
  useLayoutEffect(() => {
    setBehind(!isStuck.current);
    if (isStuck.current) scrollToEnd();
  }, [lastId]);
  useEffect(() => {
    // A phone's keyboard leaves the list half its height, and a reaction makes a line higher.
    const observer = new ResizeObserver(() => {
      if (isStuck.current) log.current?.scrollTo({ top: log.current.scrollHeight });
    });
    if (log.current) for (const box of [log.current, ...log.current.children]) observer.observe(box);
    return () => observer.disconnect();
  }, []);
  return {
    log,
    isBehind,
    follow() {
      if (!log.current) return;
      const { scrollTop } = log.current;
      // The page tells late of its own scrolling: by then the list may have grown, and nobody has left its end.
      const hasGoneUp = scrollTop < lastTop.current;
      lastTop.current = scrollTop;
      if (isAtEnd(log.current)) {
        isStuck.current = true;
        setBehind(false);
      } else if (hasGoneUp) isStuck.current = false;
    },
    catchUp() {
      isStuck.current = true;
      setBehind(false);
      scrollToEnd();
    },
  };
}
