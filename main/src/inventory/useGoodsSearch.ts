import { useEffect } from "react";
import { useResourceSearch } from "../maps/resource-search/focus";

const BUILT_WITH = ["VUROZORE", "SHORESTONE", "VUDADOROV"];

/** What to look for after there is enough of what was sought: null when nothing is missing, undefined to go on as before. */
export function nextToFind(
  focusId: string | null,
  missing: readonly string[] | undefined,
): string | null | undefined {
  const sought = BUILT_WITH.find((itemId) => focusId === `item:${itemId}`);
  if (!sought || !missing || missing.includes(sought)) return undefined;
  return missing[0] ?? null;
}

/** Leads from one thing that a building takes to the next. `missing` is what it lacks; nothing if nobody builds. */
export function useGoodsSearch(
  missing: readonly string[] | undefined,
  find: (itemId: string | null) => void,
): void {
  const { focusId } = useResourceSearch();
  const next = nextToFind(focusId, missing);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each thing that was found
  useEffect(() => {
    if (next !== undefined) find(next);
  }, [next]);
}
