import { useRef, useState } from "react";

/** What it answers is shown to the player. */
export type Action = () => Promise<string>;

/** One action at a time: what came of it, or why it failed. `done` runs after each that went well. */
export function useActions(failed: string, done?: () => Promise<void>) {
  const [isBusy, setBusy] = useState(false);
  const [status, setStatus] = useState("");
  // Two presses can come before the buttons are drawn as disabled.
  const isRunning = useRef(false);
  const run = async (action: Action) => {
    if (isRunning.current) return;
    isRunning.current = true;
    setBusy(true);
    setStatus("");
    try {
      const text = await action();
      await done?.();
      setStatus(text);
    } catch (failure) {
      setStatus((failure instanceof Error && failure.message) || failed);
    } finally {
      isRunning.current = false;
      setBusy(false);
    }
  };
  return { isBusy, status, setStatus, run: (action: Action) => void run(action) };
}
