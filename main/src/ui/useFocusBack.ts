import { useLayoutEffect, useRef } from "react";

/**
 * What is disabled while something is sent loses the focus. Call the result before sending: the player then goes on
 * from the same field, or from its list (with `tabIndex={-1}`) if the row went away with the answer.
 */
export function useFocusBack(isBusy: boolean): () => void {
  const places = useRef<(HTMLElement | null | undefined)[]>([]);
  useLayoutEffect(() => {
    if (isBusy) return;
    for (const place of places.current) {
      if (document.activeElement !== document.body) return;
      place?.focus({ preventScroll: true });
    }
  }, [isBusy]);
  return () => {
    const focused = document.activeElement as HTMLElement | null;
    places.current = [focused, focused?.closest<HTMLElement>("ul[tabindex]")];
  };
}
