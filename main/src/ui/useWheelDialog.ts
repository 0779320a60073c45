import { useRef, useState } from "react";

/** A dialog for some context that gives the focus back to where it came from. */
export function useWheelDialog<Context>() {
  const [context, setContext] = useState<Context | null>(null);
  const opener = useRef<Element | null>(null);
  return {
    context,
    open(next: Context) {
      opener.current = document.activeElement;
      setContext(next);
    },
    close() {
      setContext(null);
      requestAnimationFrame(() => {
        if (opener.current instanceof HTMLElement && opener.current.isConnected) opener.current.focus();
      });
    },
  };
}
