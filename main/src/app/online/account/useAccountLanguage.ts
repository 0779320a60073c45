import { useEffect, useRef } from "react";
import { detectInitialLocale, readStoredLocale, useI18n } from "../../../i18n";
import { keepAccountLocale } from "../../../network/account";
import { request } from "../../../network/transport";

/**
 * A language chosen on this device goes to the account; otherwise the account's language comes here, unstored, and goes
 * with its player.
 */
export function useAccountLanguage(accountId: string | undefined): void {
  const { setLocale } = useI18n();
  const latest = useRef(setLocale);
  latest.current = setLocale;
  useEffect(() => {
    if (!accountId) return;
    let isCurrent = true;
    let isBorrowed = false;
    const sync = async () => {
      const chosen = readStoredLocale();
      if (chosen) {
        await keepAccountLocale(chosen);
        return;
      }
      const { locale } = await request<{ locale?: string | null }>("/v1/account/locale");
      if (!isCurrent || !locale) return;
      isBorrowed = true;
      latest.current(locale, { persist: false });
    };
    // The game is as good in the language that is shown already.
    sync().catch(() => {});
    return () => {
      isCurrent = false;
      if (isBorrowed) latest.current(detectInitialLocale(), { persist: false });
    };
  }, [accountId]);
}
