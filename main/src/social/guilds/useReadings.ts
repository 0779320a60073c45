import { useCallback, useEffect, useRef, useState } from "react";
import { useI18n } from "../../i18n";
import { wordsOf } from "./useGuildHub";

/** A section's own reading and changing: what went wrong stands in the section, and the last answer stays. */
export function useReadings(read: (signal: AbortSignal) => Promise<void>, key: string) {
  const { t } = useI18n();
  const [unread, setUnread] = useState("");
  const [refused, setRefused] = useState("");
  const [busy, setBusy] = useState(false);
  const isBusy = useRef(false);
  const page = useRef(new AbortController());
  const latest = useRef(read);
  latest.current = read;
  const words = useCallback(
    (failure: unknown) => wordsOf(failure, t("guild.error", {}, "Please try again.")),
    [t],
  );
  const readAgain = useCallback(async () => {
    const { signal } = page.current;
    try {
      await latest.current(signal);
      setUnread("");
    } catch (failure) {
      if (!signal.aborted) setUnread(words(failure));
    }
  }, [words]);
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
    setRefused("");
    try {
      await action();
      await readAgain();
    } catch (failure) {
      setRefused(words(failure));
    } finally {
      isBusy.current = false;
      setBusy(false);
    }
  };
  return { error: refused || unread, busy, readAgain, change };
}
