import { useEffect } from "react";
import type { PracticeAction, PracticeSnapshot } from "../types";

/** The page's own keys. Those that move the player belong to the scene. */
export function usePracticeShortcuts(
  { cabin, bag }: PracticeSnapshot,
  suspended: boolean,
  act: (action: PracticeAction) => void,
): void {
  useEffect(() => {
    const press = (event: KeyboardEvent) => {
      if (suspended || cabin || isTyping(event.target)) return;
      const action = shortcutAction(event.key, bag);
      if (action) act(action);
    };
    window.addEventListener("keydown", press);
    return () => window.removeEventListener("keydown", press);
  }, [cabin, bag, suspended, act]);
}

export function shortcutAction(key: string, bag: PracticeSnapshot["bag"]): PracticeAction | undefined {
  if (/^[1-6]$/.test(key)) return { kind: "selectHotbar", index: Number(key) - 1 };
  const index = bag.selectedHotbar;
  if (key.toLowerCase() !== "q" || !bag.slots[index]) return undefined;
  return { kind: "drop", from: { area: "bag", index }, qty: 1 };
}

function isTyping(target: EventTarget | null): boolean {
  return target instanceof HTMLElement && ["INPUT", "TEXTAREA", "SELECT"].includes(target.tagName);
}
