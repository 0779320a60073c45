import { type RefObject, useEffect } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { isEditableTarget } from "../../page/isEditableTarget";

/** Time to read a tip. */
const READ_MS = 10_000;

export interface Fold {
  isFolded: boolean;
  toggle(): void;
}

/**
 * A tip that was read folds when the player turns to the world, and never by itself: nothing moves under a finger that
 * is about to press it. From then on it says each next step in its two lines, until the player opens it.
 */
export function useFold(card: RefObject<HTMLElement | null>): Fold {
  const { store } = useShellServices();
  const isFolded = useShell(({ isTipFolded }) => isTipFolded);
  useEffect(() => {
    if (isFolded) return;
    let shownAt = performance.now();
    const turnAway = (event: Event) => {
      const { target, timeStamp, type } = event;
      // What stands below the tip stays under the finger until it is pressed. Only the world may go on at once.
      if (type === "pointerdown" && !(target instanceof HTMLCanvasElement)) return;
      // On the way from button to button one may be on the way to the tip, and while the mouse lies on it, it keeps its height.
      const isHeld = () => card.current?.matches(":hover");
      if (event instanceof KeyboardEvent && (/^(Tab|Shift)$/.test(event.key) || isHeld())) return;
      // Other news stand in its place on a phone.
      if (!card.current?.getClientRects().length) shownAt = timeStamp;
      const isElsewhere =
        target instanceof Node && !card.current?.contains(target) && !isEditableTarget(target);
      if (isElsewhere && timeStamp - shownAt >= READ_MS) store.set({ isTipFolded: true });
    };
    const listening = new AbortController();
    for (const kind of ["pointerdown", "click", "keydown"]) {
      window.addEventListener(kind, turnAway, { capture: true, signal: listening.signal });
    }
    return () => listening.abort();
  }, [card, store, isFolded]);
  return { isFolded, toggle: () => store.set({ isTipFolded: !isFolded }) };
}
