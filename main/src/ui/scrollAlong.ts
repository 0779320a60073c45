import { type RefObject, useLayoutEffect, useRef } from "react";
import { isByTouch } from "../page/isByTouch";
import { NOTICED_MS } from "./noticed";

/** What scrolls in a dialog. */
export const BODIES = ".dialog-body, .inv-body";

/**
 * What one points at stays there as a list grows above it by itself. Its first rows are what one waits for, and stay in
 * sight, unless they come unasked.
 */
export function useStillBelow(list: RefObject<Element | null>, rows: number, isUnasked = false): void {
  const known = useRef(rows);
  const grows = rows > known.current && (known.current > 0 || isUnasked);
  const hold = list.current && grows ? holdPointed(list.current, known.current) : undefined;
  useLayoutEffect(() => {
    known.current = rows;
    hold?.();
    // Nobody knows where a finger comes down next.
    if (hold && isUnasked && isByTouch()) {
      list.current?.closest(BODIES)?.animate({ pointerEvents: ["none", "none"] }, NOTICED_MS);
    }
  });
}

/** Before something changes above it. Gives what sees to it afterwards. */
function holdPointed(list: Element, rows: number): () => void {
  const body = list.closest<HTMLElement>(BODIES);
  // A finger that has touched nothing yet can't mean an empty list.
  const next = rows === 0 ? list.nextElementSibling : null;
  // After a question a finger points at nothing, but what it touched before has the focus again.
  const last = (state: string) => [...document.querySelectorAll(`:is(${BODIES}) ${state}`)].at(-1);
  const pointed = last(":hover") ?? last(":focus") ?? next;
  const topNow = () => pointed?.getBoundingClientRect().top ?? 0;
  const top = topNow();
  return () => {
    const change = topNow() - top;
    if (body && pointed?.isConnected && change > 0) scrollAlong(body, change);
  };
}

/** No button moves away from under a finger because something comes or goes above it. */
export function scrollAlong(body: HTMLElement, change: number): void {
  const { style } = body;
  const wanted = body.scrollTop + change;
  style.paddingBlockEnd = "";
  body.scrollTop = wanted;
  if (change < 0 || body.scrollTop >= wanted) return;
  // What is too short for it gets room below: all that could be needed, less what is too much.
  const { clientHeight: height } = body;
  style.paddingBlockEnd = `${height}px`;
  style.paddingBlockEnd = `${2 * height + wanted - body.scrollHeight}px`;
  body.scrollTop = wanted;
  // A dialog as high as its content would only grow, and one that fills its height would lose of it.
  if (body.clientHeight !== height || body.scrollTop < wanted) style.paddingBlockEnd = "";
}
