/*
 * Keeps an account's quiet hours in local storage and works out whether it is quiet now. State is
 * filled from storage, from other tabs through storage events, and from other users of the hook in
 * this tab through a custom event. A timer renews the clock, so quiet changes even when the hours
 * do not.
 */
import { useCallback, useEffect, useMemo, useState } from "react";
import { store } from "../../page/readStored";
import {
  isWithinQuietHours,
  NO_QUIET_HOURS,
  QUIET_HOURS_CHANGED_EVENT,
  type QuietHours,
  readQuietHours,
} from "../quietHours";
import type { QuietSchedule } from "../socialPresentation";

const LOOK_EVERY_MS = 30_000;

/** The quiet hours of an account on this device. All who use them stay in step, also those in other tabs. */
export function useQuietHours(accountId = ""): QuietSchedule {
  const key = accountId && `brindova.projectQuietHours.${accountId}`;
  const [held, hold] = useState<{ key: string; hours: QuietHours }>({ key: "", hours: NO_QUIET_HOURS });
  const [now, setNow] = useState(() => new Date());
  // Hours held for another key are ignored, so after a change of account the old hours are not
  // shown while the new ones are being read.
  const hours = key && held.key === key ? held.hours : NO_QUIET_HOURS;

  useEffect(() => {
    const look = () => setNow(new Date());
    const timer = setInterval(look, LOOK_EVERY_MS);
    document.addEventListener("visibilitychange", look);
    return () => {
      clearInterval(timer);
      document.removeEventListener("visibilitychange", look);
    };
  }, []);

  useEffect(() => {
    if (!key) return;
    const read = () => hold({ key, hours: readQuietHours(key) });
    const onStorage = (event: StorageEvent) => {
      // A null key means that the whole storage was cleared.
      if (event.key === key || event.key === null) read();
    };
    const onChange = (event: Event) => {
      const { detail } = event as CustomEvent<{ key: string; value: QuietHours }>;
      if (detail.key === key) hold({ key, hours: detail.value });
    };
    read();
    window.addEventListener("storage", onStorage);
    window.addEventListener(QUIET_HOURS_CHANGED_EVENT, onChange);
    return () => {
      window.removeEventListener("storage", onStorage);
      window.removeEventListener(QUIET_HOURS_CHANGED_EVENT, onChange);
    };
  }, [key]);

  const save = useCallback(
    (value: QuietHours) => {
      if (!key) return;
      hold({ key, hours: value });
      // Without a fresh time the new hours would be judged by a clock up to 30 seconds old.
      setNow(new Date());
      store(key, JSON.stringify(value));
      // The browser sends no storage event to the tab that wrote, so other users of this hook here
      // need this one.
      window.dispatchEvent(new CustomEvent(QUIET_HOURS_CHANGED_EVENT, { detail: { key, value } }));
    },
    [key],
  );
  const quiet = isWithinQuietHours(hours, now);
  return useMemo(() => ({ hours, save, quiet }), [hours, save, quiet]);
}
