import { detectInitialLocale } from "./provider";
import { type Dictionary, registerDictionary, setLocaleLoader } from "./store";

/** What a page can say: `import texts from "./Page?texts"`. */
export interface PageTexts {
  english: Dictionary;
  languages: Readonly<Record<string, () => Promise<{ default: Dictionary }>>>;
}

/**
 * The first step of every page: the English texts, and the way to the other languages. Done when the reader's own is there,
 * so that nothing shows in English first; English it stays where that can't be had.
 */
export async function initI18n({ english, languages }: PageTexts): Promise<void> {
  registerDictionary("en", english);
  const load = async (locale: string) => registerDictionary(locale, (await languages[locale]()).default);
  setLocaleLoader(load);
  const locale = detectInitialLocale();
  if (locale !== "en") await load(locale).catch(() => {});
}
