import { useCallback, useRef, useState } from "react";

/** What it answers is shown to the player. */
export type Action = () => Promise<string>;

/** One action at a time: what came of it, or why it failed. `done` runs after each that went well. */
export function useActions(wordsFor: (failure: unknown) => string, done?: () => Promise<void>) {
  const [isBusy, setBusy] = useState(false);
  const [status, setStatus] = useState("");
  const latest = useRef({ wordsFor, done });
  latest.current = { wordsFor, done };
  // Two presses can come before the buttons are drawn as disabled.
  const isRunning = useRef(false);
  const run = useCallback(async (action: Action) => {
    if (isRunning.current) return;
    isRunning.current = true;
    setBusy(true);
    setStatus("");
    try {
      const text = await action();
      await latest.current.done?.();
      if (text) setStatus(text);
    } catch (failure) {
      setStatus(latest.current.wordsFor(failure));
    } finally {
      isRunning.current = false;
      setBusy(false);
    }
  }, []);
  return { isBusy, status, setStatus, run: run as (action: Action) => void };
}

/** What screens need to act on other players through one such runner. */
export type Contacts = Pick<ReturnType<typeof useActions>, "isBusy" | "run">;

/** The server's own words for what went wrong, or else these. */
export const messageOr = (words: string) => (failure: unknown) =>
  (failure instanceof Error && failure.message) || words;
