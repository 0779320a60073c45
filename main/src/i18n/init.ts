import { detectInitialLocale } from "./provider";
import { type Dictionary, getLocaleLoader, registerDictionary, setLocaleLoader } from "./store";

/** What a page can say: `import texts from "./Page?texts"`. */
export interface PageTexts {
  english: Dictionary;
  languages: Readonly<Record<string, () => Promise<{ default: Dictionary }>>>;
}

/** How long a page may stay empty. */
const PATIENCE_MS = 4000;

/** Waits for the reader's language, but not for one that takes too long or can't be had: its texts show when they arrive. */
export async function withPatience(loading: Promise<unknown>): Promise<void> {
  const patience = new Promise((resolve) => setTimeout(resolve, PATIENCE_MS));
  await Promise.race([loading.catch(() => {}), patience]);
}

/** Chromium never asks a second time for a module that didn't come, except under another address. */
export async function fetchTexts<Texts>(load: () => Promise<Texts>): Promise<Texts> {
  try {
    return await load();
  } catch (failure) {
    const [address] = /https?:\S+\.js/.exec(String(failure)) ?? [];
    if (!address) throw failure;
    return import(/* @vite-ignore */ `${address}?${Date.now()}`);
  }
}

/**
 * The first step of every page: the English texts, and the way to the other languages. Done when the reader's own is there,
 * so that nothing shows in English first. Where that takes too long or can't be had, the page begins in English.
 */
export async function initI18n({ english, languages }: PageTexts): Promise<void> {
  const load = async (locale: string) => {
    const texts = (await fetchTexts(languages[locale])).default;
    // By now the page may ask for more than these.
    if (getLocaleLoader() === load) registerDictionary(locale, texts);
  };
  setLocaleLoader(load);
  registerDictionary("en", english);
  const locale = detectInitialLocale();
  if (locale !== "en") await withPatience(load(locale));
}
