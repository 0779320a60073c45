import {
  Children,
  type ComponentProps,
  type ReactElement,
  useEffect,
  useLayoutEffect,
  useReducer,
  useRef,
} from "react";
import { flushSync } from "react-dom";
import { BODIES, useStillBelow } from "./scrollAlong";

/** So long somebody may still press where a row has gone. Later, what comes can have its place. */
const FREE_MS = 5000;

export interface Place<Row> {
  row: Row;
  /** Only the place is left of it. */
  goneAtMs?: number;
}

interface KeptListProps extends ComponentProps<"ul"> {
  /** Shown once there has been a row: for what comes unasked. */
  heading?: string;
  /** How many people the player has blocked. Another one leaves no grey row behind. */
  blocked?: number;
}

/**
 * For rows that others, or time, change while one presses them: each keeps its place as long as the list is open. What has
 * gone stays as a grey row that takes no press, until one has scrolled past it, and what comes stands at the end, or where
 * one has been grey for long. So nothing else comes under a finger. Rows are `<li>`, with a `key` that names their thing; a
 * new search, or the list of something else, gives the list a new `key`.
 */
export function KeptList({ heading, blocked = 0, children, className = "", ...rest }: KeptListProps) {
  const list = useRef<HTMLUListElement>(null);
  const shown = useRef<readonly Place<ReactElement>[]>([]);
  const blockedBefore = useRef(blocked);
  const rows = Children.toArray(children) as ReactElement[];
  const known = blocked === blockedBefore.current ? shown.current : [];
  const places = keptPlaces(known, rows, performance.now());
  const [, drawAnew] = useReducer((times: number) => times + 1, 0);
  useEffect(() => {
    const body = list.current?.closest(BODIES);
    const forgetPassed = () => {
      const { top } = body!.getBoundingClientRect();
      const left = shown.current.filter(
        (place, index) =>
          !isFree(place, performance.now()) ||
          list.current!.children[index].getBoundingClientRect().bottom > top,
      );
      if (left.length === shown.current.length) return;
      const { scrollTop, scrollHeight } = body!;
      shown.current = left;
      flushSync(drawAnew);
      // What is in sight stays where it is.
      body!.scrollTop = scrollTop + body!.scrollHeight - scrollHeight;
    };
    body?.addEventListener("scrollend", forgetPassed);
    return () => body?.removeEventListener("scrollend", forgetPassed);
  }, []);
  useStillBelow(list, places.length, heading !== undefined);
  useLayoutEffect(() => {
    shown.current = places;
    blockedBefore.current = blocked;
    for (const [index, { goneAtMs }] of places.entries()) {
      list.current?.children[index].toggleAttribute("inert", goneAtMs !== undefined);
    }
  });
  return (
    <>
      {heading && places.length > 0 && <h3>{heading}</h3>}
      <ul ref={list} tabIndex={-1} className={`kept-list ${className}`.trimEnd()} {...rest}>
        {places.map(({ row }) => row)}
      </ul>
    </>
  );
}

export function keptPlaces<Row extends Pick<ReactElement, "key">>(
  places: readonly Place<Row>[],
  rows: readonly Row[],
  nowMs: number,
): Place<Row>[] {
  const there = new Map(rows.map((row) => [row.key, row]));
  const kept = places.map(({ row: old, goneAtMs = nowMs }): Place<Row> => {
    const row = there.get(old.key);
    there.delete(old.key);
    return row ? { row } : { row: old, goneAtMs };
  });
  for (const row of there.values()) {
    const free = kept.findIndex((place) => isFree(place, nowMs));
    kept.splice(free < 0 ? kept.length : free, 1, { row });
  }
  return kept;
}

function isFree({ goneAtMs }: Place<unknown>, nowMs: number): boolean {
  return goneAtMs !== undefined && nowMs - goneAtMs > FREE_MS;
}
