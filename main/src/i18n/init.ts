import { detectInitialLocale } from "./provider";
import { type Dictionary, registerDictionary, setLocaleLoader } from "./store";

/** What a page can say: `import texts from "./Page?texts"`. */
export interface PageTexts {
  english: Dictionary;
  languages: Readonly<Record<string, () => Promise<{ default: Dictionary }>>>;
}

/** Longer nobody looks at an empty page. */
const PATIENCE_MS = 4000;

/**
 * The first step of every page: the English texts, and the way to the other languages. Done when the reader's own is there,
 * so that nothing shows in English first. Where that takes too long or can't be had, the page begins in English.
 */
export async function initI18n({ english, languages }: PageTexts): Promise<void> {
  registerDictionary("en", english);
  const load = async (locale: string) => registerDictionary(locale, (await languages[locale]()).default);
  setLocaleLoader(load);
  const locale = detectInitialLocale();
  if (locale === "en") return;
  const patience = new Promise((resolve) => setTimeout(resolve, PATIENCE_MS));
  await Promise.race([load(locale).catch(() => {}), patience]);
}
