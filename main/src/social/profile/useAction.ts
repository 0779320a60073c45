import { useLayoutEffect, useRef, useState } from "react";
import { useI18n } from "../../i18n";

/** One call to the server at a time, and what went wrong with the last one. */
export function useAction() {
  const { t } = useI18n();
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState("");
  const focused = useRef<Element | null>(null);

  // What is disabled meanwhile loses the focus. Where the call failed, the player goes on from the same field.
  useLayoutEffect(() => {
    if (!busy && focused.current instanceof HTMLElement) focused.current.focus();
  }, [busy]);

  const run = async (action: () => Promise<void>) => {
    focused.current = document.activeElement;
    setBusy(true);
    setError("");
    try {
      await action();
    } catch (failure) {
      setError(
        (failure instanceof Error && failure.message) || t("settings.tryAgain", {}, "Please try again."),
      );
    } finally {
      setBusy(false);
    }
  };
  return { busy, error, run, forgetError: () => setError("") };
}
