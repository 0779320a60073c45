import { useEffect, useState } from "react";
import type { TableMatcher } from "./guideSearch";

type Matcher = TableMatcher | "unavailable" | null;

/** Fetches the search in the game's tables when the reader first searches, and does without it if it does not come. */
export function useTableMatcher(searching: boolean) {
  const [matcher, setMatcher] = useState<Matcher>(null);
  const pending = searching && matcher === null;
  useEffect(() => {
    if (!pending) return;
    let current = true;
    import("./matchesGuideTables").then(
      (module) => current && setMatcher(() => module.matchesGuideTables),
      () => current && setMatcher("unavailable"),
    );
    return () => {
      current = false;
    };
  }, [pending]);
  return {
    pending,
    unavailable: searching && matcher === "unavailable",
    matches: typeof matcher === "function" ? matcher : undefined,
  };
}
