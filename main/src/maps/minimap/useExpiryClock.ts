import { useEffect, useRef, useState } from "react";

const LONGEST_TIMER_MS = 2 ** 31 - 1;

/**
 * The time, going on from the last one that was told. It renders anew when the earlier of the two ends has passed, so
 * that what ends with it disappears on time.
 */
export function useExpiryClock(now: number | undefined, expiryA = 0, expiryB = 0): number {
  const [wakes, setWakes] = useState(0);
  const told = useRef({ now, at: Date.now() });
  if (told.current.now !== now) told.current = { now, at: Date.now() };
  const time = () => (now ?? told.current.at) + Date.now() - told.current.at;
  const readTime = useRef(time);
  readTime.current = time;
  // biome-ignore lint/correctness/useExhaustiveDependencies: another wake and another time set another timer
  useEffect(() => {
    const current = readTime.current();
    const next = Math.min(...[expiryA, expiryB].filter((expiry) => expiry > current));
    if (next === Number.POSITIVE_INFINITY) return;
    const delayMs = Math.min(LONGEST_TIMER_MS, next - current + 1);
    const timer = setTimeout(() => setWakes((count) => count + 1), delayMs);
    return () => clearTimeout(timer);
  }, [now, expiryA, expiryB, wakes]);
  return time();
}
