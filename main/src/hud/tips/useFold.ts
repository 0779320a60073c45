import { type RefObject, useEffect } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { type ShellStore, useShell } from "../../harbour/shell/store";
import { isEditableTarget } from "../../page/isEditableTarget";

/** Time to read a tip. */
const READ_MS = 10_000;

export interface Fold {
  isFolded: boolean;
  toggle(): void;
}

/**
 * A tip that was read folds when the player turns to the world, and never by itself: nothing moves under a finger that
 * is about to press it. What it says of something else opens it again.
 */
export function useFold(card: RefObject<HTMLElement | null>, topic: string): Fold {
  const { store } = useShellServices();
  const isFolded = useShell(({ readTips }) => readTips.includes(topic));
  useEffect(() => {
    if (isFolded) return;
    let shownAt = performance.now();
    const turnAway = ({ target, timeStamp }: Event) => {
      // Other news stand in its place on a phone.
      if (!card.current?.getClientRects().length) shownAt = timeStamp;
      const isElsewhere =
        target instanceof Node && !card.current?.contains(target) && !isEditableTarget(target);
      if (isElsewhere && timeStamp - shownAt >= READ_MS) setRead(store, topic, true);
    };
    const listening = new AbortController();
    for (const kind of ["pointerdown", "keydown"]) {
      window.addEventListener(kind, turnAway, { capture: true, signal: listening.signal });
    }
    return () => listening.abort();
  }, [card, store, topic, isFolded]);
  return { isFolded, toggle: () => setRead(store, topic, !isFolded) };
}

function setRead(store: ShellStore, topic: string, isRead: boolean): void {
  const others = store.get().readTips.filter((read) => read !== topic);
  store.set({ readTips: isRead ? [...others, topic] : others });
}
