import { useCallback, useRef, useState } from "react";

/** A text that it answers is shown to the player. */
export type Action = () => Promise<unknown>;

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
      const news = await action();
      await latest.current.done?.();
      if (typeof news === "string") setStatus(news);
    } catch (failure) {
      setStatus(latest.current.wordsFor(failure));
    } finally {
      isRunning.current = false;
      setBusy(false);
    }
  }, []);
  return { isBusy, status, setStatus, run };
}

export type Actions = ReturnType<typeof useActions>;

/** What screens need to act on other players through one such runner. */
export type Contacts = Pick<Actions, "isBusy" | "run">;
