/*
 * Compares a language's texts with the English sources and returns every departure as a fault with
 * its place. `faultsOf` first pairs the two by id, then sends each entry through the checks on
 * plural forms, sameness, placeholders, signs and punctuation, and last looks at rules that span
 * several texts. What counts as wrong depends on the `Language` record, which sets letters,
 * quotes, terms and exceptions. Nothing is changed or printed here, and the complaints are plain
 * sentences that the tests compare word for word.
 */
import type { LanguageTexts } from "../../main/src/i18n/loader";
import type { Locale } from "../../main/src/i18n/locales";
import { PLURAL_RULES } from "../../main/src/i18n/plural";
import type { DictionaryEntry } from "../../main/src/i18n/store";
import { LANGUAGES, type TranslatedLocale } from "./languages";
import { type Language, SAME_EVERYWHERE } from "./languages/language";
import { INLINE_SOURCES, idOf, roomFor, type Source, sourcesFor, textsOf, widthOf } from "./texts";

export interface Fault {
  section: string;
  key: string;
  what: string;
}

/** Everything that a machine can hold against a language's texts. */
export function faultsOf(locale: TranslatedLocale, texts: LanguageTexts): Fault[] {
  const language = LANGUAGES[locale];
  const own = textsOf(texts);
  const sources = sourcesFor(language.hasUnread);
  const faults = sources.flatMap((source) => {
    const entry = own.get(idOf(source));
    // An empty text counts as missing and is spared the other checks.
    const whats =
      entry === undefined || entry === "" ? ["is missing"] : entryFaults(source, entry, locale, language);
    return whats.map((what) => ({ section: source.section, key: source.key, what }));
  });
  // An id is the section and the key with a space between, which is why it can be split again
  // below.
  const expected = new Set(sources.map(idOf));
  const surplus = [...own.keys()].filter((id) => !expected.has(id));
  return [
    ...faults,
    ...surplus.map((id) => ({ section: id.split(" ")[0], key: id.split(" ")[1], what: "is one too many" })),
    ...labelFaults(own, language),
    ...termFaults(own, language),
  ];
}

/** Texts that may be cut off or wrap. That is no fault, but worth a look. */
export function longTextsOf(locale: TranslatedLocale, texts: LanguageTexts): Fault[] {
  const own = textsOf(texts);
  return sourcesFor(LANGUAGES[locale].hasUnread).flatMap((source) => {
    const width = widthOf(own.get(idOf(source)) ?? "");
    const room = roomFor(source.english);
    return width > room ? [{ ...source, what: `has ${width} letters, room for ${room}` }] : [];
  });
}

function entryFaults(source: Source, entry: DictionaryEntry, locale: Locale, language: Language): string[] {
  // Plural English is represented by its general form, against which every translated form is
  // measured.
  const english = typeof source.english === "string" ? source.english : source.english.other;
  if (typeof entry === "string") {
    return typeof source.english === "string"
      ? textFaults(source, english, entry, language)
      : ["needs plural forms"];
  }
  if (!english.includes("{{count}}")) return ["has plural forms, but nothing to count"];
  // Both lists are sorted, so they can be compared as strings: `one, other` falls short of `few,
  // many, one, other` in Polish.
  const needed = pluralForms(locale).join(", ");
  const found = Object.keys(entry).sort().join(", ");
  return [
    ...(needed === found ? [] : [`has the plural forms ${found}, but needs ${needed}`]),
    ...Object.values(entry).flatMap((form) => textFaults(source, english, form, language)),
  ];
}

/** The forms that a language's way of counting can ask for, and the general one. */
function pluralForms(locale: Locale): string[] {
  // The million is there because some languages have a plural form for whole millions that no
  // smaller number asks for.
  const counts = [...Array(200).keys(), 1_000_000];
  return [...new Set(["other", ...counts.map(PLURAL_RULES[locale])])].sort();
}

function textFaults(source: Source, english: string, text: string, language: Language): string[] {
  // Placeholders are compared sorted, so a translation may reorder them but not drop or repeat
  // one. A text equal to the English skips the mark checks, as `sameness` has already judged it.
  return [
    ...sameness(source, english, text, language),
    ...(sorted(text, PLACEHOLDER) === sorted(english, PLACEHOLDER)
      ? []
      : [`has the placeholders ${sorted(text, PLACEHOLDER) || "none"}, not ${sorted(english, PLACEHOLDER)}`]),
    ...(text === text.normalize("NFC") ? [] : ["is not in Unicode's composed form (NFC)"]),
    ...(/^\s|\s$| {2}|\t/.test(text) ? ["has a space too many"] : []),
    ...(count(text, "\n") === count(english, "\n") ? [] : ["has a wrong number of lines"]),
    ...shared(english, text),
    ...(text === english ? [] : markFaults(source, english, text, language)),
  ];
}

/** Names that have no other letters. */
const LATIN_EVERYWHERE = ["Brindova", "KiB", "MiB", "PNG"];
const PLACEHOLDER = /\{\{[^}]*\}\}/g;

function sameness(source: Source, english: string, text: string, language: Language): string[] {
  // Compares by identity, so the source must be the very object from the list and not a copy.
  const isInline = INLINE_SOURCES.includes(source);
  const kept = isInline
    ? (language.sameInline ?? [])
    : ([...SAME_EVERYWHERE, ...language.sameAsEnglish] as readonly string[]);
  // For texts outside the inline rows the list also obliges: `hud.chatShort` is on it in German,
  // so `Plausch` brings “stays “Chat””. Inline texts on their list may be the same but need not.
  const mayBeSame = kept.includes(source.key);
  // The bare id of a building in place of its name counts as untranslated, even where the English
  // name differs from it.
  const isId = source.key === `building.${text}`;
  if (text === english || isId) return mayBeSame ? [] : ["is still English"];
  return mayBeSame && !isInline ? [`stays “${english}”`] : [];
}

/** Signs that stand in every language where they stand in English. */
function shared(english: string, text: string): string[] {
  const signs = ["…", " · ", "✓", "Brindova"].filter((sign) => count(text, sign) !== count(english, sign));
  // A number may be written in the language's own digits, as these are converted before the
  // search.
  const numbers = (english.match(/\d+/g) ?? []).filter((number) => !asciiDigits(text).includes(number));
  return [
    ...signs.map(
      (sign) => `has “${sign.trim()}” ${count(text, sign)} times, English ${count(english, sign)}`,
    ),
    ...(text.includes("...") ? ["writes three full stops for “…”"] : []),
    ...(numbers.length > 0 && !english.includes("3D") ? [`lacks the number ${numbers.join(", ")}`] : []),
  ];
}

function markFaults({ section, key }: Source, english: string, text: string, language: Language): string[] {
  const isNamed = (names: readonly string[] = []) => names.includes(key) || names.includes(section);
  // The zero keeps the placeholder's letters out of the search for Latin words, yet leaves
  // something for the spacing checks to stand against.
  const words = text.replace(PLACEHOLDER, "0");
  const isLatin = isNamed(language.latinKeys);
  const isOtherScript = language.latinWords !== undefined && !isLatin;
  const letters = isLatin ? (language.latinLetters ?? "") : language.letters;
  const apostrophe = isNamed(language.straightApostrophe) ? "'" : (language.apostrophe ?? "");
  const quotes = language.quotes.join("").trim();
  // `letters` goes in as it is and may hold ranges; the other signs are escaped to stand for
  // themselves. A to Z pass in every language, so stray Latin words are caught separately below.
  const allowed = new RegExp(
    `[A-Za-z0-9\\s${letters}${escaped(`.,:;?!()/+–—·…✓½&@_[]×→←↔~-%${language.signs ?? ""}${apostrophe}${quotes}`)}]`,
  );
  // Takes back signs that the pattern lets through, except the apostrophe that applies to this
  // key.
  const never = isLatin ? "" : (language.without ?? "").replace(apostrophe || "\0", "");
  const strange = [...new Set([...words].filter((sign) => !allowed.test(sign) || never.includes(sign)))];
  // Single letters are keys to press.
  const latin = (words.match(/[A-Za-z]+/g) ?? []).filter(
    (word) => word.length > 1 && !LATIN_EVERYWHERE.includes(word) && !language.latinWords?.includes(word),
  );
  // Deleting 0 to 9 leaves other digits standing on the left, while on the right they were
  // converted first and vanish too. The sides differ only if the text has such digits.
  const hasOwnDigits = words.replace(/\d/g, "") !== asciiDigits(words).replace(/\d/g, "");
  // Quotes are not counted where one of them is ’, since that sign may also be an apostrophe.
  return [
    ...(strange.length > 0 ? [`has ${strange.map((sign) => `“${sign}”`).join(" ")}`] : []),
    ...(isOtherScript && latin.length > 0 ? [`has Latin letters: ${latin.join(" ")}`] : []),
    ...(hasOwnDigits && !isNamed(language.ownDigits) ? ["writes digits other than 0 to 9"] : []),
    ...endFaults(key, english, text, language),
    ...(count(text, language.quotes[0]) === count(text, language.quotes[1]) || quotes.includes("’")
      ? []
      : ["opens and closes a different number of quotes"]),
    ...(language.spacedMarks && /[^\s][:;?!]/.test(words) ? ["lacks the space before : ; ! or ?"] : []),
    ...(!language.spacedMarks && /\s[,.:;?!。，、：；？！،؟؛۔।]/.test(words.replace(/\[ |]/g, ""))
      ? ["has a space before a mark"]
      : []),
    ...(language.signs === "¿¡" &&
    (count(text, "¿") !== count(text, "?") || count(text, "¡") !== count(text, "!"))
      ? ["lacks ¿ or ¡"]
      : []),
  ];
}

const ENDS = [".", "?", "!", ":"] as const;

function endFaults(key: string, english: string, text: string, language: Language): string[] {
  if (key === "group.max" || language.endsOtherwise?.includes(key)) return [];
  const mark = ENDS.find((end) => english.endsWith(end));
  // The language may have its own sign: a full stop in English asks for “।” in Hindi.
  const wanted = mark && (language.ends?.[mark] ?? mark);
  if (wanted) return text.endsWith(wanted) ? [] : [`does not end with “${wanted}”`];
  // Without an end mark in English the translation may have none either, neither the usual one nor
  // the language's own.
  const unwanted = ENDS.map((end) => language.ends?.[end] ?? end).find((end) => text.endsWith(end));
  return unwanted ? [`ends with “${unwanted}”, English does not`] : [];
}

/** A sentence that names a checkbox must call it as the checkbox does. */
function labelFaults(own: ReadonlyMap<string, DictionaryEntry>, language: Language): Fault[] {
  const label = own.get("PANEL_TEXTS craft.craftableOnly");
  const sentence = own.get("PANEL_TEXTS craft.noMatchingRecipes");
  // With the label `Nur Machbares` the German sentence must contain `„Nur Machbares“`, quotes
  // included.
  const quoted = `${language.quotes[0]}${label}${language.quotes[1]}`;
  if (typeof sentence !== "string" || sentence.includes(quoted)) return [];
  return [{ section: "PANEL_TEXTS", key: "craft.noMatchingRecipes", what: `does not quote ${quoted}` }];
}

function termFaults(own: ReadonlyMap<string, DictionaryEntry>, language: Language): Fault[] {
  // A key that stands in two sections is looked up in the later one.
  const sections = new Map([...own.keys()].map((id) => [id.split(" ")[1], id.split(" ")[0]]));
  // Keys without an entry are skipped, as they are reported missing already. Plural forms are
  // searched as one string, so the term need appear in only one of them, and a longer word that
  // contains it will do.
  return language.terms.flatMap(([english, term, keys]) =>
    keys
      .split(" ")
      .filter((key) => sections.has(key))
      .map((key) => ({ section: sections.get(key) ?? "", key, what: `lacks “${term}” for ${english}` }))
      .filter((fault) => !plain(JSON.stringify(own.get(idOf(fault)))).includes(plain(term))),
  );
}

/** Without capitals and without the vowel marks that Arabic may add. */
function plain(text: string): string {
  return text
    .normalize("NFC")
    .toLocaleLowerCase()
    .replace(/[\u064B-\u0652]/g, "");
}

function count(text: string, part: string): number {
  return text.split(part).length - 1;
}

function sorted(text: string, pattern: RegExp): string {
  return (text.match(pattern) ?? []).sort().join(" ");
}

/**
 * Escapes just the signs that mean something inside square brackets, so the result fits there and
 * not in a pattern at large.
 */
function escaped(signs: string): string {
  return signs.replace(/[\]\\^[-]/g, "\\$&");
}

/** Bengali, Devanagari, Arabic, Persian and full-width digits as 0 to 9. */
function asciiDigits(text: string): string {
  // The Devanagari two is U+0968, its zero U+0966, and the difference is 2.
  return text.replace(/\p{Nd}/gu, (digit) => String(((digit.codePointAt(0) ?? 0) - zeroOf(digit)) % 10));
}

function zeroOf(digit: string): number {
  const code = digit.codePointAt(0) ?? 0;
  // Must stay in ascending order, since the last zero not above the digit is taken: U+06F5 passes
  // 0x660 and stops at 0x6f0, which makes it 5.
  const zeros = [0x30, 0x660, 0x6f0, 0x966, 0x9e6, 0xff10];
  return zeros.findLast((zero) => zero <= code) ?? 0x30;
}
