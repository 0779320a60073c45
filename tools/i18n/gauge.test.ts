/*
 * Holds every language's real texts to the gauge, checks that the rules and the translator's guide
 * refer to texts that exist, and then spoils one entry at a time to see that the gauge notices.
 * The languages are loaded through the page's own loaders, so a broken file fails here too.
 */
import { expect, test } from "vitest";
import { LOCALE_LOADERS } from "../../main/src/i18n/loader";
import type { DictionaryEntry } from "../../main/src/i18n/store";
import { faultsOf } from "./gauge";
import { LANGUAGES, TRANSLATED_LOCALES, type TranslatedLocale, UNTRANSLATED } from "./languages";
import { SAME_EVERYWHERE } from "./languages/language";
import { familyOf, placeOf } from "./places";
import { fileSources, INLINE_SOURCES, sourcesFor } from "./texts";

test.each(TRANSLATED_LOCALES)("%s loads, and nothing is left to do once it is finished", async (locale) => {
  const texts = await LOCALE_LOADERS[locale]();
  // An unfinished language must still load, but its faults are not held against it.
  if (!UNTRANSLATED.includes(locale)) expect(faultsOf(locale, texts)).toEqual([]);
});

test.each(TRANSLATED_LOCALES)("the rules of %s speak of texts that exist", (locale) => {
  const {
    hasUnread,
    terms,
    sameAsEnglish,
    sameInline = [],
    ownDigits = [],
    latinKeys = [],
  } = LANGUAGES[locale];
  const sources = sourcesFor(hasUnread);
  // Rules may name a whole section instead of a key, so both count as known.
  const known = new Set(sources.flatMap(({ section, key }) => [section, key]));
  // The keys of a term stand in one string with spaces between; an empty string would split into
  // one empty key.
  const spokenOf = terms.flatMap(([, , keys]) => keys.split(" ")).filter(Boolean);
  const all = [...spokenOf, ...sameAsEnglish, ...sameInline, ...ownDigits, ...latinKeys];
  // A misspelt key would otherwise go unnoticed, as its rule would simply never apply.
  expect(all.filter((key) => !known.has(key))).toEqual([]);
});

test("a translator learns where each text stands", () => {
  const isKnown = (key: string) =>
    placeOf(key) ?? familyOf(key) ?? SAME_EVERYWHERE.find((same) => same === key);
  const unknown = [...fileSources(true), ...INLINE_SOURCES].filter(({ key }) => !isKnown(key));
  expect(unknown.map(({ key }) => key)).toEqual([]);
});

// Each row gives a language, a key, the entry put in its place and the complaint expected;
// `undefined` takes the entry out.
test.each<[string, TranslatedLocale, string, DictionaryEntry | undefined, string]>([
  ["a text left out", "de", "char.turn", undefined, "is missing"],
  ["a text left in English", "de", "char.turn", "Turn", "is still English"],
  ["a loanword translated away", "de", "hud.chatShort", "Plausch", "stays “Chat”"],
  ["a lost placeholder", "de", "fitting.lift", "Abnehmen", "has the placeholders none, not {{name}}"],
  ["another number", "de", "guild.donate25", "20 Kronen beitragen", "lacks the number 25"],
  ["a key that no screen reads", "de", "world.claimPlot", "Parzelle nehmen", "is one too many"],
  ["foreign quotes", "de", "char.turn", "“Drehen”", "has “””"],
  ["a lost full stop", "hi", "guild.error", "फिर से कोशिश करें", "does not end with “।”"],
  ["a forgotten inverted mark", "es", "combat.windup", "Cuidado! Golpea o retrocede.", "lacks ¿ or ¡"],
  [
    "a missing space before a mark",
    "fr",
    "combat.windup",
    "Attention! Frappez.",
    "lacks the space before : ; ! or ?",
  ],
  ["a cedilla for a comma", "ro", "common.close", "\u015eterge", "has “\u015e”"],
  ["letters that fall apart", "vi", "common.close", "Đo\u0301ng", "is not in Unicode's composed form (NFC)"],
  ["Arabic letters in Urdu", "ur", "common.close", "بند \u0643ریں", "has “\u0643”"],
  ["Latin letters in Ukrainian", "uk", "common.close", "Close up", "has Latin letters: Close up"],
  ["Cyrillic where Serbian is Latin", "sr", "common.close", "Затвори", "has “З” “а” “т” “в” “о” “р” “и”"],
  [
    "too few plural forms",
    "pl",
    "hud.itemsCount",
    { one: "{{count}} przedmiot", other: "{{count}} przedmiotu" },
    "has the plural forms one, other, but needs few, many, one, other",
  ],
  ["another word for a term", "de", "hud.storage", "Hausregal", "lacks “Hausschrank” for House Cabinet"],
  [
    "another name for a checkbox",
    "de",
    "craft.craftableOnly",
    "Nur Machbares",
    "does not quote „Nur Machbares“",
  ],
])("the gauge notices %s", async (_, locale, key, entry, what) => {
  const { default: file, ...others } = await LOCALE_LOADERS[locale]();
  // Works on a copy, since the loaded module is shared with the other rows of the same language.
  const { [key]: _old, ...rest } = file;
  const texts = { default: entry === undefined ? rest : { ...rest, [key]: entry }, ...others };
  // One change may bring several faults, and an unfinished language has others besides. The fault
  // may also lie elsewhere: renaming the checkbox is reported at the sentence that quotes it.
  expect(faultsOf(locale, texts).map((fault) => fault.what)).toContain(what);
});
