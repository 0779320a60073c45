/*
 * Holds an account's presentation settings, kept in local storage, and adds the quiet schedule of
 * the same account. The held value carries its key, so one account's settings are not shown for
 * another.
 */
import { useCallback, useEffect, useMemo, useState } from "react";
import { store } from "../../page/readStored";
import {
  DEFAULT_SOCIAL_PRESENTATION,
  readSocialPresentation,
  type SocialPresentation,
  type SocialPresentationServices,
} from "../socialPresentation";
import { useQuietHours } from "./useQuietHours";

/** How this device shows and reads out the words of others, for one account. */
export function useStoredSocialPresentation(accountId = ""): SocialPresentationServices {
  const key = accountId && `brindova.socialPresentation.${accountId}`;
  const [held, hold] = useState({ key: "", value: DEFAULT_SOCIAL_PRESENTATION });
  const value = key && held.key === key ? held.value : DEFAULT_SOCIAL_PRESENTATION;
  const schedule = useQuietHours(accountId);

  useEffect(() => {
    if (!key) return;
    const read = () => hold({ key, value: readSocialPresentation(key) });
    read();
    // Any storage event leads to a new read, whichever key it names.
    window.addEventListener("storage", read);
    return () => window.removeEventListener("storage", read);
  }, [key]);

  const update = useCallback(
    (next: SocialPresentation) => {
      // State is set directly, since the writing tab gets no storage event. Without an account
      // nothing is stored and the defaults stay in use.
      hold({ key, value: next });
      if (key) store(key, JSON.stringify(next));
    },
    [key],
  );
  return useMemo(() => ({ value, update, schedule, quiet: schedule.quiet }), [value, update, schedule]);
}
