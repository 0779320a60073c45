import { useCallback, useEffect, useRef, useState } from "react";
import { useI18n } from "../../i18n";
import { wordsOf } from "./useGuildHub";

/** A section's own reading and changing: what went wrong stands in the section, and the last answer stays. */
export function useReadings(read: (signal: AbortSignal) => Promise<void>, key: string) {
  const { t } = useI18n();
  const [error, setError] = useState("");
  const [busy, setBusy] = useState(false);
  const isBusy = useRef(false);
  const page = useRef(new AbortController());
  const latest = useRef(read);
  latest.current = read;
  const fail = useCallback(
    (failure: unknown) => setError(wordsOf(failure, t("guild.error", {}, "Please try again."))),
    [t],
  );
  const readAgain = useCallback(async () => {
    const { signal } = page.current;
    try {
      await latest.current(signal);
    } catch (failure) {
      if (!signal.aborted) fail(failure);
    }
  }, [fail]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the key says whose readings these are
  useEffect(() => {
    page.current = new AbortController();
    void readAgain();
    return () => page.current.abort();
  }, [key]);
  const change = async (action: () => Promise<unknown>) => {
    if (isBusy.current) return;
    isBusy.current = true;
    setBusy(true);
    setError("");
    try {
      await action();
      await readAgain();
    } catch (failure) {
      fail(failure);
    } finally {
      isBusy.current = false;
      setBusy(false);
    }
  };
  return { error, busy, readAgain, change };
}
