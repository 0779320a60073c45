import { DEFAULT_LOCALE, isRtlLocale, normalizeLocale } from "./locales";
import { type PluralEntry, selectPluralForm } from "./plural";

export type DictionaryEntry = string | PluralEntry;
export type Dictionary = Readonly<Record<string, DictionaryEntry>>;
export type TextParameters = Readonly<Record<string, unknown>>;
export type LocaleLoader = (locale: string) => Promise<unknown>;

/** The texts that have arrived, by the locale code under which they were registered. */
export const DICTIONARY_STORE = new Map<string, ReadonlyMap<string, DictionaryEntry>>();

let localeLoader: LocaleLoader | null = null;
/** The languages that have arrived since the loader was set. Those from before may lack most texts. */
const arrived = new Set<string>();
const readers = new Set<() => void>();

/** Lays entries over what the locale already has. */
export function registerDictionary(locale: string, entries: Dictionary): void {
  DICTIONARY_STORE.set(
    locale,
    new Map([...(DICTIONARY_STORE.get(locale) ?? []), ...Object.entries(entries)]),
  );
  arrived.add(locale);
  for (const read of readers) read();
}

/** Calls `read` whenever texts arrive. Gives what ends it. */
export function onNewTexts(read: () => void): () => void {
  readers.add(read);
  return () => readers.delete(read);
}

export function hasDictionary(locale: string): boolean {
  return arrived.has(locale);
}

export function setLocaleLoader(loader: LocaleLoader): void {
  localeLoader = loader;
  arrived.clear();
}

export function getLocaleLoader(): LocaleLoader | null {
  return localeLoader;
}

/** Fills `{{name}}` in one pass; a placeholder without a value stays as it is written. */
export function interpolate(text: string, parameters?: TextParameters): string {
  if (!parameters) return text;
  return text.replace(/\{\{\s*([\w.-]+)\s*\}\}/g, (placeholder, name: string) => {
    const value = Object.hasOwn(parameters, name) ? parameters[name] : null;
    return value === null || value === undefined ? placeholder : String(value);
  });
}

/** The text of a key in a language, else in English, else the call site's own English, else the key. */
export function translate(
  locale: string,
  key: string,
  parameters?: TextParameters,
  english?: string,
): string {
  const code = normalizeLocale(locale);
  const own = DICTIONARY_STORE.get(code)?.get(key);
  const entry = own ?? DICTIONARY_STORE.get(DEFAULT_LOCALE)?.get(key);
  if (!entry) return interpolate(english ?? key, parameters);
  const text = typeof entry === "string" ? entry : selectPluralForm(entry, code, countOf(parameters));
  if (!own || !isRtlLocale(code)) return interpolate(text, parameters);
  const filled = interpolate(text, withLatinApart(parameters));
  return LATIN_FIRST.test(filled) ? `\u200f${filled}` : filled;
}

/** "E للاستخدام" would run from the left. */
const LATIN_FIRST = /^[^\p{L}\u2068]*[a-z].*\p{Script=Arabic}/isu;

/** In a line that runs from the right, what is written in Latin letters must neither turn it nor be torn apart. */
function withLatinApart(parameters: TextParameters = {}): TextParameters {
  const apart = (value: unknown) =>
    typeof value === "string" && /[a-z]/i.test(value) ? `\u2068${value}\u2069` : value;
  return Object.fromEntries(Object.entries(parameters).map(([name, value]) => [name, apart(value)]));
}

function countOf(parameters?: TextParameters): number {
  const count = parameters && Object.hasOwn(parameters, "count") ? parameters.count : undefined;
  return typeof count === "symbol" ? Number.NaN : Number(count);
}
