/** The languages of the game, in the order of the language picker. */
// biome-ignore format: one glance
export const SUPPORTED_LOCALES = [
  "ar", "bn", "de", "en", "es", "fr", "hi", "id", "it", "ja", "mr",
  "nl", "pcm", "pl", "pt", "ro", "sr", "tr", "uk", "ur", "vi", "zh-Hans",
] as const;

export type Locale = (typeof SUPPORTED_LOCALES)[number];
export type Direction = "ltr" | "rtl";

export const DEFAULT_LOCALE: Locale = "en";

/** Each language's name for itself. */
export const LOCALE_LABELS: Readonly<Record<Locale, string>> = {
  ar: "العربية",
  bn: "বাংলা",
  de: "Deutsch",
  en: "English",
  es: "Español",
  fr: "Français",
  hi: "हिन्दी",
  id: "Bahasa Indonesia",
  it: "Italiano",
  ja: "日本語",
  mr: "मराठी",
  nl: "Nederlands",
  pcm: "Naijá",
  pl: "Polski",
  pt: "Português",
  ro: "Română",
  sr: "Srpski",
  tr: "Türkçe",
  uk: "Українська",
  ur: "اردو",
  vi: "Tiếng Việt",
  "zh-Hans": "简体中文",
};

/** Lower-case tags that stand for a language under another name. Traditional Chinese lands on Simplified. */
export const LOCALE_ALIASES: ReadonlyMap<string, Locale> = new Map<string, Locale>([
  ["zh", "zh-Hans"],
  ["zh-cn", "zh-Hans"],
  ["zh-sg", "zh-Hans"],
  ["zh-my", "zh-Hans"],
  ["zh-hant", "zh-Hans"],
  ["zh-tw", "zh-Hans"],
  ["zh-hk", "zh-Hans"],
  ["zh-mo", "zh-Hans"],
  ["in", "id"],
  ["ind", "id"],
]);

export const RTL_LOCALES: ReadonlySet<Locale> = new Set<Locale>(["ar", "ur"]);

/**
 * For dates and numbers, which are written with the digits 0 to 9 in every language, as all texts are. Without a language
 * they follow the device.
 */
export function withPlainDigits(locale?: string): Intl.Locale {
  const language = locale ?? new Intl.NumberFormat().resolvedOptions().locale;
  return new Intl.Locale(language, { numberingSystem: "latn" });
}

/** "9.6" as the language writes it, and anything else as it is. */
export function withDecimalSign(text: string, locale: string): string {
  if (!/^\d+\.\d+$/.test(text)) return text;
  const number = new Intl.NumberFormat(withPlainDigits(locale), {
    minimumFractionDigits: 1,
    useGrouping: false,
  });
  return number.format(Number(text));
}

export interface LocaleOption {
  code: Locale;
  label: string;
  dir: Direction;
  selected: boolean;
}

const BY_LOWER_CASE = new Map<string, Locale>(SUPPORTED_LOCALES.map((code) => [code.toLowerCase(), code]));

/** Maps any language tag onto a supported language; English when nothing matches. */
export function normalizeLocale(tag?: string | null): Locale {
  const cleaned = (tag ?? "").trim().replaceAll("_", "-").toLowerCase();
  const exact = namedLocale(cleaned);
  if (exact) return exact;
  const pieces = cleaned.split("-").filter(Boolean);
  for (let count = pieces.length - 1; count >= 1; count--) {
    const found = namedLocale(pieces.slice(0, count).join("-"));
    if (found) return found;
  }
  return DEFAULT_LOCALE;
}

function namedLocale(tag: string): Locale | undefined {
  return BY_LOWER_CASE.get(tag) ?? LOCALE_ALIASES.get(tag);
}

export function isRtlLocale(tag?: string | null): boolean {
  return RTL_LOCALES.has(normalizeLocale(tag));
}

export function localeDirection(tag?: string | null): Direction {
  return isRtlLocale(tag) ? "rtl" : "ltr";
}

export function localeOptions(current: string = DEFAULT_LOCALE): LocaleOption[] {
  const selected = normalizeLocale(current);
  return SUPPORTED_LOCALES.map((code) => ({
    code,
    label: LOCALE_LABELS[code],
    dir: localeDirection(code),
    selected: code === selected,
  }));
}
