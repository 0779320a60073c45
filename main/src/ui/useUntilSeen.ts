import { useEffect, useState } from "react";

/** Nobody reads sooner what a form has become, and decides on it. */
const SEEN_MS = 500;

/**
 * For a form that goes on to the next thing by itself, such as the next building to take down: what is `pending` lasts
 * until one can have seen what came of it. Else a double click would do the next thing too, or give twice.
 */
export function useUntilSeen(pending = false): boolean {
  const [isSeen, setSeen] = useState(true);
  if (pending && isSeen) setSeen(false);
  useEffect(() => {
    if (pending) return;
    const timer = setTimeout(() => setSeen(true), SEEN_MS);
    return () => clearTimeout(timer);
  }, [pending]);
  return pending || !isSeen;
}
