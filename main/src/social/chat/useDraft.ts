import { useCallback, useEffect, useRef } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";

/**
 * What the player writes in a conversation. It waits there while they look elsewhere, unless it is on its way by then:
 * nobody sends the same words twice by mistake.
 */
export function useDraft(conversation: string, isOnItsWay: boolean): [string, (text: string) => void] {
  const { store } = useShellServices();
  const draft = useShell(({ drafts }) => drafts[conversation] ?? "");
  const latest = useRef({ isOnItsWay, isOpen: true });
  latest.current.isOnItsWay = isOnItsWay;
  const write = useCallback(
    (text: string) => {
      // The answer to a message may come when the player has left, and has begun the next one.
      if (latest.current.isOpen) store.set({ drafts: { ...store.get().drafts, [conversation]: text } });
    },
    [store, conversation],
  );
  useEffect(() => {
    const held = latest.current;
    held.isOpen = true;
    return () => {
      if (held.isOnItsWay) write("");
      held.isOpen = false;
    };
  }, [write]);
  return [draft, write];
}
