import { useEffect, useRef } from "react";
import { readStoredLocale, useI18n } from "../../i18n";
import { keepAccountLocale } from "../../network/account";
import { request } from "../../network/transport";

/** A language chosen on this device goes to the account; otherwise the account's language comes here, unstored. */
export function useAccountLanguage(accountId: string | undefined): void {
  const { setLocale } = useI18n();
  const latest = useRef(setLocale);
  latest.current = setLocale;
  useEffect(() => {
    if (!accountId) return;
    let isCurrent = true;
    const sync = async () => {
      const chosen = readStoredLocale();
      if (chosen) {
        await keepAccountLocale(chosen);
        return;
      }
      const { locale } = await request<{ locale?: string | null }>("/v1/account/locale");
      if (isCurrent && locale) latest.current(locale, { persist: false });
    };
    // The game is as good in the language that is shown already.
    sync().catch(() => {});
    return () => {
      isCurrent = false;
    };
  }, [accountId]);
}
