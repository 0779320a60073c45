import { useLayoutEffect, useRef } from "react";

/**
 * For a list that grows by itself: what stands below it in its dialog stays under the pointer. Once the dialog is scrolled
 * the browser sees to that, but never at its very top.
 */
export function useStillBelow() {
  const list = useRef<HTMLUListElement>(null);
  useLayoutEffect(() => {
    const { current } = list;
    const body = current?.closest(".dialog-body");
    const below = current?.nextElementSibling;
    if (!current || !body || !below) return;
    let top = topIn(body, below);
    const observer = new ResizeObserver(() => {
      const change = topIn(body, below) - top;
      top += change;
      if (body.scrollTop === 0 && change > 0 && body.matches(":hover")) body.scrollTop = change;
    });
    observer.observe(current);
    return () => observer.disconnect();
  }, []);
  return list;
}

/** From the beginning of what scrolls. */
function topIn(body: Element, thing: Element): number {
  return thing.getBoundingClientRect().top - body.getBoundingClientRect().top + body.scrollTop;
}
