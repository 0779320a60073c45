import { ENGLISH_DICTIONARY } from "./english";
import { fetchTexts, withPatience } from "./init";
import { inlineLocaleStrings, projectStrings } from "./inline";
import ENGLISH_INLINE_TEXTS from "./inline/rows/en";
import type { InlineTexts } from "./inline/types";
import { type Locale, normalizeLocale } from "./locales";
import { localeHere } from "./provider";
import { type Dictionary, registerDictionary, setLocaleLoader } from "./store";

/** All that a language says. */
export interface LanguageTexts {
  default: Dictionary;
  /** The texts that live beside the code. */
  inlineTexts: InlineTexts;
  /** Those whose English stands only where the code asks for them. */
  calledTexts: Dictionary;
}

const ENGLISH: LanguageTexts = {
  default: ENGLISH_DICTIONARY,
  inlineTexts: ENGLISH_INLINE_TEXTS,
  calledTexts: {},
};

/** One literal import each, so that every language becomes a file of its own. */
export const LOCALE_LOADERS: Readonly<Record<Locale, () => Promise<LanguageTexts>>> = {
  ar: () => import("./locales/ar"),
  bn: () => import("./locales/bn"),
  de: () => import("./locales/de"),
  en: async () => ENGLISH,
  es: () => import("./locales/es"),
  fr: () => import("./locales/fr"),
  hi: () => import("./locales/hi"),
  id: () => import("./locales/id"),
  it: () => import("./locales/it"),
  ja: () => import("./locales/ja"),
  mr: () => import("./locales/mr"),
  nl: () => import("./locales/nl"),
  pcm: () => import("./locales/pcm"),
  pl: () => import("./locales/pl"),
  pt: () => import("./locales/pt"),
  ro: () => import("./locales/ro"),
  sr: () => import("./locales/sr"),
  tr: () => import("./locales/tr"),
  uk: () => import("./locales/uk"),
  ur: () => import("./locales/ur"),
  vi: () => import("./locales/vi"),
  "zh-Hans": () => import("./locales/zh-Hans"),
};

/** For screens that can say anything: every text, in English and in the language that the page has now. */
export async function speakOfEverything(): Promise<void> {
  setLocaleLoader(loadLocaleDictionary);
  registerDictionary("en", dictionaryOf("en", ENGLISH));
  const locale = normalizeLocale(localeHere());
  if (locale !== "en") await withPatience(loadLocaleDictionary(locale));
}

/** Fetches a language and registers it. When its file cannot be had, nothing is registered. */
export async function loadLocaleDictionary(code: string): Promise<Dictionary> {
  const locale = normalizeLocale(code);
  const dictionary = dictionaryOf(locale, await fetchTexts(LOCALE_LOADERS[locale]));
  registerDictionary(locale, dictionary);
  return dictionary;
}

function dictionaryOf(locale: Locale, texts: LanguageTexts): Dictionary {
  return {
    ...texts.default,
    ...texts.calledTexts,
    ...projectStrings(texts.inlineTexts),
    ...inlineLocaleStrings(locale, texts.inlineTexts),
  };
}
