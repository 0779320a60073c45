/*
 * Joins the notes on each language into one table by locale, and derives from the supported
 * locales which ones are translated and which still hold English.
 */
import { type Locale, SUPPORTED_LOCALES } from "../../../main/src/i18n/locales";
import { ar } from "./ar";
import { bn } from "./bn";
import { de } from "./de";
import { es } from "./es";
import { fr } from "./fr";
import { hi } from "./hi";
import { id } from "./id";
import { it } from "./it";
import { ja } from "./ja";
import type { Language } from "./language";
import { mr } from "./mr";
import { nl } from "./nl";
import { pcm } from "./pcm";
import { pl } from "./pl";
import { pt } from "./pt";
import { ro } from "./ro";
import { sr } from "./sr";
import { tr } from "./tr";
import { uk } from "./uk";
import { ur } from "./ur";
import { vi } from "./vi";
import { zhHans } from "./zh-Hans";

/** Every language but English, which the others are made from. */
export type TranslatedLocale = Exclude<Locale, "en">;

/**
 * The Record type demands an entry for each translated locale, so one newly added to Locale fails
 * type checking here until it has its notes.
 */
export const LANGUAGES: Readonly<Record<TranslatedLocale, Language>> = {
  ar,
  bn,
  de,
  es,
  fr,
  hi,
  id,
  it,
  ja,
  mr,
  nl,
  pcm,
  pl,
  pt,
  ro,
  sr,
  tr,
  uk,
  ur,
  vi,
  "zh-Hans": zhHans,
};

/**
 * The type predicate matters: a plain boolean filter could leave "en" in the element type, and
 * LANGUAGES has no such key to look up below.
 */
export const TRANSLATED_LOCALES = SUPPORTED_LOCALES.filter(
  (locale): locale is TranslatedLocale => locale !== "en",
);

/** Languages that still wait for their translator. */
export const UNTRANSLATED = TRANSLATED_LOCALES.filter((locale) => LANGUAGES[locale].isUntranslated);
