import { type Locale, normalizeLocale } from "./locales";

export type PluralCategory = "zero" | "one" | "two" | "few" | "many" | "other";

/** Forms by plural category or by exact count ("0", "1", "12"). */
export type PluralEntry = { readonly other: string } & Readonly<Record<string, string>>;

/** Takes a whole number that is not negative. */
type PluralRule = (n: number) => PluralCategory;

const within = (value: number, low: number, high: number) => value >= low && value <= high;
const isSlavicFew = (n: number) => within(n % 10, 2, 4) && !within(n % 100, 12, 14);
const isMillions = (n: number) => n !== 0 && n % 1_000_000 === 0;

const arabic: PluralRule = (n) => {
  if (n === 0) return "zero";
  if (n === 1) return "one";
  if (n === 2) return "two";
  if (within(n % 100, 3, 10)) return "few";
  return within(n % 100, 11, 99) ? "many" : "other";
};
const polish: PluralRule = (n) => {
  if (n === 1) return "one";
  return isSlavicFew(n) ? "few" : "many";
};
const eastSlavic =
  (rest: PluralCategory): PluralRule =>
  (n) => {
    if (n % 10 === 1 && n % 100 !== 11) return "one";
    return isSlavicFew(n) ? "few" : rest;
  };
const romanian: PluralRule = (n) => {
  if (n === 1) return "one";
  return n === 0 || within(n % 100, 1, 19) ? "few" : "other";
};
const spanish: PluralRule = (n) => {
  if (n === 1) return "one";
  return isMillions(n) ? "many" : "other";
};
const french: PluralRule = (n) => {
  if (n <= 1) return "one";
  return isMillions(n) ? "many" : "other";
};
const zeroOrOne: PluralRule = (n) => (n <= 1 ? "one" : "other");
const oneOnly: PluralRule = (n) => (n === 1 ? "one" : "other");
const none: PluralRule = () => "other";

export const PLURAL_RULES: Readonly<Record<Locale, PluralRule>> = {
  ar: arabic,
  bn: zeroOrOne,
  de: oneOnly,
  en: oneOnly,
  es: spanish,
  fr: french,
  hi: zeroOrOne,
  id: none,
  it: spanish,
  ja: none,
  mr: zeroOrOne,
  nl: oneOnly,
  pcm: none,
  pl: polish,
  pt: french,
  ro: romanian,
  sr: eastSlavic("other"),
  tr: oneOnly,
  uk: eastSlavic("many"),
  ur: oneOnly,
  vi: none,
  "zh-Hans": none,
};

export function pluralCategory(locale: string, count: number): PluralCategory {
  if (!Number.isFinite(count)) return "other";
  return PLURAL_RULES[normalizeLocale(locale)](wholeCount(count));
}

/** The form for a count. A form for exactly this count wins over its category. */
export function selectPluralForm(entry: PluralEntry, locale: Locale, count: number): string {
  if (!Number.isFinite(count)) return entry.other;
  const exact = ownText(entry, String(wholeCount(count)));
  return exact ?? ownText(entry, pluralCategory(locale, count)) ?? entry.other;
}

/**
 * "3 Crowns", for a noun of which there is one form only. Where a noun changes with its number, as in Polish, the number
 * stands behind it: "Korony: 3".
 */
export function amountOf(locale: string, amount: number | string, noun: string): string {
  const isDeclined = pluralCategory(locale, 3) === "few";
  // No line breaks between them.
  return isDeclined ? `${noun}:\u00A0${amount}` : `${amount} ${noun}`;
}

function ownText(entry: PluralEntry, field: string): string | undefined {
  return Object.hasOwn(entry, field) ? entry[field] : undefined;
}

function wholeCount(count: number): number {
  return Math.trunc(Math.abs(count));
}
