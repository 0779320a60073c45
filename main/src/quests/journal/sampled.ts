import { useEffect, useMemo, useRef, useState } from "react";

const SAMPLE_MS = 500;

/**
 * Stories need no news of every frame: while somebody reads or follows one, they get them twice a second, and at once
 * from another place.
 */
export function useSampled<T>(value: T, isNeeded: boolean, place: string): T {
  const [sample, setSample] = useState(value);
  const latest = useRef(value);
  latest.current = value;
  // biome-ignore lint/correctness/useExhaustiveDependencies: another place is another view
  useEffect(() => setSample(() => latest.current), [place]);
  useEffect(() => {
    if (!isNeeded) return;
    const refresh = () => setSample(() => latest.current);
    refresh();
    const timer = setInterval(refresh, SAMPLE_MS);
    return () => clearInterval(timer);
  }, [isNeeded]);
  return sample;
}

/** The same object as long as it says the same. */
export function useSameContent<T>(value: T): T {
  const content = JSON.stringify(value);
  return useMemo(() => JSON.parse(content) as T, [content]);
}
