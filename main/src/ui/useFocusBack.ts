import { useLayoutEffect, useRef } from "react";

/**
 * What is disabled while something is sent loses the focus. Call the result before sending: the player then goes on
 * from the same field.
 */
export function useFocusBack(isBusy: boolean): () => void {
  const focused = useRef<Element | null>(null);
  useLayoutEffect(() => {
    if (!isBusy && focused.current instanceof HTMLElement) focused.current.focus();
  }, [isBusy]);
  return () => {
    focused.current = document.activeElement;
  };
}
