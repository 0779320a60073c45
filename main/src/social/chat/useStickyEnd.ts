import { useEffect, useLayoutEffect, useRef, useState } from "react";
import { isAtEnd } from "./timeline";

/** Keeps the end of a growing list in view, unless the player reads further up. */
export function useStickyEnd(lastId: string | undefined) {
  const log = useRef<HTMLDivElement>(null);
  const isStuck = useRef(true);
  const [isBehind, setBehind] = useState(false);
  const scrollToEnd = () => log.current?.scrollTo({ top: log.current.scrollHeight });
  // biome-ignore lint/correctness/useExhaustiveDependencies: only another last line moves the list
  useLayoutEffect(() => {
    if (isStuck.current) scrollToEnd();
    else setBehind(true);
  }, [lastId]);
  useEffect(() => {
    // A phone's keyboard leaves the list half its height.
    const observer = new ResizeObserver(() => {
      if (isStuck.current) log.current?.scrollTo({ top: log.current.scrollHeight });
    });
    if (log.current) observer.observe(log.current);
    return () => observer.disconnect();
  }, []);
  return {
    log,
    isBehind,
    follow() {
      isStuck.current = log.current === null || isAtEnd(log.current);
      if (isStuck.current) setBehind(false);
    },
    catchUp() {
      isStuck.current = true;
      setBehind(false);
      scrollToEnd();
    },
  };
}
