import { useCallback, useEffect, useRef, useState } from "react";
import { useI18n } from "../../i18n";
import { messageOf } from "../../network/messageOf";
import { useActions } from "../../ui/useActions";

/** A section's own reading and changing: what went wrong stands in the section, and the last answer stays. */
export function useReadings(read: (signal: AbortSignal) => Promise<void>, key: string) {
  const { t } = useI18n();
  const [unread, setUnread] = useState("");
  const page = useRef(new AbortController());
  const latest = useRef(read);
  latest.current = read;
  const words = useCallback(
    (failure: unknown) => messageOf(failure, t("guild.error", {}, "Please try again.")),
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
  const { isBusy: busy, status: refused, run: change } = useActions(words, readAgain);
  return { error: refused || unread, busy, readAgain, change };
}
