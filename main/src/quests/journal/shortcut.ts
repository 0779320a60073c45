/*
 * Keeps the letter that opens the journal and listens for it on the window. The same check runs on
 * what storage returns and on what the player picks, so state and storage take on a free
 * lower-case letter or stay as they were. The hotkey hook stores nothing: its caller hands it the
 * letter.
 */
import { useEffect, useRef, useState } from "react";
import { readStored, store } from "../../page/readStored";
import { keyAsked } from "../../scene/keyAsked";

/** The letter that opens the journal, chosen on each device. */

const KEY = "brindova.quest-journal.shortcut.v1";
const USUAL = "j";
const TAKEN = "wasdefimcq";

/** Nothing for what is no letter, or already does something in the game. */
export function normaliseShortcutLetter(key: string | null): string | null {
  // "J" gives "j", while "w", "Enter" and null all give null.
  const letter = key?.toLowerCase() ?? "";
  return /^[a-z]$/.test(letter) && !TAKEN.includes(letter) ? letter : null;
}

export function useQuestJournalShortcut() {
  const [shortcut, setShortcut] = useState(() => normaliseShortcutLetter(readStored(KEY)) ?? USUAL);
  const changeShortcut = (key: string) => {
    const letter = normaliseShortcutLetter(key);
    if (!letter) return;
    setShortcut(letter);
    store(KEY, letter);
  };
  return { shortcut, changeShortcut };
}

const BUSY =
  "input, textarea, select, [contenteditable]:not([contenteditable=false]), [role=textbox], dialog, [role=dialog]";

export function useQuestJournalHotkey(letter: string, enabled: boolean, open: () => void): void {
  const latest = useRef(open);
  // Renewed with each render, so the listener calls the newest callback without being registered
  // again.
  latest.current = open;
  useEffect(() => {
    if (!enabled) return;
    const press = (event: KeyboardEvent) => {
      const { shiftKey, repeat, isComposing, defaultPrevented } = event;
      if (defaultPrevented || repeat || isComposing || shiftKey) return;
      const isElsewhere = event.target instanceof Element && event.target.closest(BUSY);
      if (isElsewhere || keyAsked(event) !== letter) return;
      if (document.querySelector("[aria-modal=true], dialog[open]")) return;
      event.preventDefault();
      event.stopPropagation();
      latest.current();
    };
    // Listens in the capture phase, so that stopPropagation keeps the key from handlers further
    // down the page.
    window.addEventListener("keydown", press, true);
    return () => window.removeEventListener("keydown", press, true);
  }, [letter, enabled]);
}
