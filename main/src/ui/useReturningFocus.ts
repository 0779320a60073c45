import { useEffect, useRef } from "react";

/**
 * Whoever opened a panel by keyboard finds the button again that was away meanwhile. A click leaves the keys to the world.
 * Gives what the press has to call.
 */
export function useReturningFocus(isAway: boolean, buttons: string): () => void {
  const opener = useRef<HTMLElement | null>(null);
  useEffect(() => {
    if (isAway || !opener.current) return;
    const { current } = opener;
    (current.isConnected ? current : document.querySelector<HTMLElement>(buttons))?.focus();
    opener.current = null;
  }, [isAway, buttons]);
  return () => {
    opener.current = document.querySelector<HTMLElement>(`${buttons}:focus-visible`);
  };
}
