import {
  createContext,
  type ReactNode,
  useContext,
  useEffect,
  useInsertionEffect,
  useMemo,
  useState,
  useSyncExternalStore,
} from "react";
import {
  DEFAULT_LOCALE,
  type Direction,
  isRtlLocale,
  type Locale,
  type LocaleOption,
  localeDirection,
  localeOptions,
  normalizeLocale,
} from "./locales";
import {
  DICTIONARY_STORE,
  getLocaleLoader,
  hasDictionary,
  onNewTexts,
  type TextParameters,
  translate,
} from "./store";

export const LOCALE_STORAGE_KEY = "brindova_locale";

export type Translate = (key: string, parameters?: TextParameters, english?: string) => string;

export interface I18nContext {
  locale: Locale;
  dir: Direction;
  rtl: boolean;
  /** `persist` false switches without remembering the choice. */
  setLocale(tag: string, options?: { persist?: boolean }): void;
  t: Translate;
  options: LocaleOption[];
}

export const DEFAULT_I18N_CONTEXT: I18nContext = {
  locale: DEFAULT_LOCALE,
  dir: "ltr",
  rtl: false,
  setLocale: () => {},
  t: (key, parameters, english) => translate(DEFAULT_LOCALE, key, parameters, english),
  options: localeOptions(DEFAULT_LOCALE),
};

const Context = createContext<I18nContext>(DEFAULT_I18N_CONTEXT);

export function useI18n(): I18nContext {
  return useContext(Context);
}

export function readStoredLocale(): Locale | null {
  try {
    const stored = globalThis.localStorage?.getItem(LOCALE_STORAGE_KEY);
    return stored ? normalizeLocale(stored) : null;
  } catch {
    return null;
  }
}

export function storeLocale(code: string): void {
  try {
    globalThis.localStorage?.setItem(LOCALE_STORAGE_KEY, code);
  } catch {
    // A full or blocked storage costs only the memory of the choice.
  }
}

/** The stored choice, else the browser's first language, else English. */
export function detectInitialLocale(): Locale {
  const browser = globalThis.navigator;
  return readStoredLocale() ?? normalizeLocale(browser?.languages?.[0] ?? browser?.language);
}

export function applyDocumentLocale(code: string): void {
  const root = globalThis.document?.documentElement;
  if (!root) return;
  root.lang = code;
  root.dir = localeDirection(code);
}

/** The language that the page has now, for code outside components. */
export const localeHere = () => globalThis.document?.documentElement?.lang || DEFAULT_LOCALE;

/** Texts in it. */
export const t: Translate = (key, parameters, english) => translate(localeHere(), key, parameters, english);

export function I18nProvider({ initialLocale, children }: { initialLocale?: string; children: ReactNode }) {
  const [locale, setCurrent] = useState(() =>
    initialLocale ? normalizeLocale(initialLocale) : detectInitialLocale(),
  );
  const textsNow = () => DICTIONARY_STORE.get(locale);
  const texts = useSyncExternalStore(onNewTexts, textsNow, textsNow);

  // Before anything is laid out, so that the page never shows in the wrong direction.
  useInsertionEffect(() => applyDocumentLocale(locale), [locale]);

  useEffect(() => {
    // What can't be had stays English until the language is chosen again.
    if (!hasDictionary(locale)) getLocaleLoader()?.(locale).catch(() => {});
  }, [locale]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a dictionary that has arrived needs a new `t`
  const value = useMemo<I18nContext>(
    () => ({
      locale,
      dir: localeDirection(locale),
      rtl: isRtlLocale(locale),
      setLocale(tag, { persist = true } = {}) {
        const next = normalizeLocale(tag);
        if (persist) storeLocale(next);
        setCurrent(next);
      },
      t: (key, parameters, english) => translate(locale, key, parameters, english),
      options: localeOptions(locale),
    }),
    [locale, texts],
  );
  return <Context value={value}>{children}</Context>;
}
