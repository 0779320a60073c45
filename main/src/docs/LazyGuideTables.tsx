/*
 * Draws a chapter's tables in the order of their keys and puts off loading the game's content
 * until it is wanted. The first key that is not basic holds the single waiting line, and that line
 * is also the element watched for nearness. Once the module has come, its component replaces the
 * line and fills the keys that drew nothing before.
 */
import { type ComponentType, type RefObject, useEffect, useRef, useState } from "react";
import { GuideBasicsTables, isBasicGuideTable } from "./GuideBasicsTables";

/**
 * Widens the observed window on all sides, so loading begins before the line is in sight.
 */
const NEAR = "240px";

interface LazyGuideTablesProps {
  tableKeys: readonly string[];
  /** Loads the game's content at once, not only when the reader comes near. */
  eager: boolean;
}

/** The tables of a chapter: the basic ones at once, the others when their module has come. */
export function LazyGuideTables({ tableKeys, eager }: LazyGuideTablesProps) {
  // Undefined when all tables are basic; then nothing is watched or loaded.
  const firstLive = tableKeys.find((key) => !isBasicGuideTable(key));
  const place = useRef<HTMLParagraphElement>(null);
  const near = useNear(place, firstLive !== undefined && !eager);
  const { LiveTable, failed } = useLiveTables(firstLive !== undefined && (eager || near));
  return tableKeys.map((key) => {
    if (isBasicGuideTable(key)) return <GuideBasicsTables key={key} tableKey={key} />;
    if (LiveTable) return <LiveTable key={key} tableKey={key} />;
    if (key !== firstLive) return null;
    return (
      <p key={key} ref={place} className="content-wait">
        {failed ? "Reference tables could not load." : "Loading reference tables…"}
      </p>
    );
  });
}

/** Turns true, for good, when the place comes near the window. */
function useNear(place: RefObject<HTMLElement | null>, watching: boolean): boolean {
  const [near, setNear] = useState(false);
  useEffect(() => {
    if (!watching || near || !place.current) return;
    // Without the observer nearness cannot be told, so the tables load at once.
    if (!("IntersectionObserver" in window)) {
      setNear(true);
      return;
    }
    const observer = new IntersectionObserver(
      (entries) => entries.some(({ isIntersecting }) => isIntersecting) && setNear(true),
      { rootMargin: NEAR },
    );
    observer.observe(place.current);
    return () => observer.disconnect();
  }, [place, watching, near]);
  return near;
}

function useLiveTables(wanted: boolean) {
  const [LiveTable, setLiveTable] = useState<ComponentType<{ tableKey: string }> | null>(null);
  const [failed, setFailed] = useState(false);
  // A failure is final while the component stays mounted: failed keeps this false, so there is no
  // second try.
  const loads = wanted && !LiveTable && !failed;
  useEffect(() => {
    if (!loads) return;
    let current = true;
    // The component is itself a function, and React would call it as an updater if it were passed
    // bare. The outer arrow makes React store it.
    import("./LiveContentTable").then(
      (module) => current && setLiveTable(() => module.LiveContentTable),
      () => current && setFailed(true),
    );
    return () => {
      current = false;
    };
  }, [loads]);
  return { LiveTable, failed };
}
