/*
 * Pins down the rules that texts on screen depend on: which language a tag means, which plural
 * form a count takes, how placeholders are filled, and in what order translate looks for a text.
 * The dictionaries are registered once for the whole file, and the Arabic one is added by the test
 * that needs it.
 */
import { beforeAll, expect, test } from "vitest";
import {
  amountOf,
  interpolate,
  normalizeLocale,
  pluralCategory,
  registerDictionary,
  translate,
} from "./index";

// Pieces are dropped from the end until a name fits: "zh-hant-tw" loses "tw", and "zh-hant" is an
// alias of "zh-Hans". "-fr" has a single piece, so nothing is left to drop and English answers.
test.each([
  [undefined, "en"],
  ["pt_BR", "pt"],
  ["zh-Hant-TW", "zh-Hans"],
  ["sr-Latn", "sr"],
  ["  DE-de ", "de"],
  ["nb-NO", "en"],
  ["---", "en"],
  ["-fr", "en"],
  ["fr--CA", "fr"],
  ["constructor", "en"],
])("the tag %j means %s", (tag, locale) => {
  expect(normalizeLocale(tag)).toBe(locale);
});

test("each language counts in its own way", () => {
  // Joins the categories of several counts, so that one line shows a language's whole pattern.
  const categories = (locale: string, ...counts: number[]) =>
    counts.map((n) => pluralCategory(locale, n)).join(" ");
  // 103 is "few" as 3 is, since Arabic looks at the last two digits.
  expect(categories("ar", 0, 1, 2, 3, 11, 100, 103)).toBe("zero one two few many other few");
  // Polish goes by the last digit, except for the teens: 22 is "few", but 12 is "many".
  expect(categories("pl", 0, 1, 22, 12)).toBe("many one few many");
  expect(categories("uk", 21, 11, 3, 13)).toBe("one many few many");
  expect(categories("sr", 1, 5)).toBe("one other");
  expect(categories("ro", 0, 19, 20, 101)).toBe("few few other few");
  expect(categories("es", 1_000_000, 0, 1)).toBe("many other one");
  expect(categories("fr", 0, 1, 2)).toBe("one one other");
  // -1.7 counts as one here, and what is not a finite number takes the general form.
  expect(categories("en", -1.7, Number.NaN, Number.POSITIVE_INFINITY)).toBe("one other other");
});

test("placeholders are filled in one pass and values are shown as they are", () => {
  // The "{{b}}" that comes in as a value is not filled again, "$&" is not read as a replacement
  // pattern, and an unknown placeholder keeps even its spaces.
  expect(interpolate("{{ a }} {{b}} {{ none }}", { a: "{{b}}", b: "$&" })).toBe("{{b}} $& {{ none }}");
  // A name that every object inherits is no parameter, and 0 is a value, not a gap.
  expect(interpolate("{{toString}} {{n}}", { n: 0 })).toBe("{{toString}} 0");
});

beforeAll(() => {
  registerDictionary("en", { tide: "Tide", shells: { one: "{{count}} shell", other: "{{count}} shells" } });
  // The key "0" stands for exactly that count. French would otherwise put 0 under "one" and say "0
  // coquille".
  registerDictionary("fr", { tide: "", shells: { "0": "Rien", one: "{{count}} coquille", other: "" } });
});

test.each([
  ["a key that German lacks falls to English", "de", "tide", undefined, "Tide"],
  ["an empty text falls to the call site, not to English", "fr", "tide", undefined, "Ebb"],
  ["an unknown key shows the call site's English", "fr", "constructor", undefined, "Ebb"],
  ["an exact count wins over its category", "fr", "shells", { count: 0 }, "Rien"],
  ["a count may be a text", "de", "shells", { count: "1" }, "1 shell"],
  ["no count means the general form", "en", "shells", undefined, "{{count}} shells"],
])("%s", (_, locale, key, parameters, text) => {
  // "Ebb" is the call site's text. It shows only where the dictionaries give nothing, or where the
  // language's own text is empty.
  expect(translate(locale, key, parameters, "Ebb")).toBe(text);
});

test("Latin words stand by themselves in a line that runs from the right", () => {
  registerDictionary("ar", { gift: "{{name}}: {{item}} ×{{count}}", use: "E للاستخدام" });
  const gift = translate("ar", "gift", { name: "Mira", item: "خشب", count: 2 });
  // The invisible marks U+2068 and U+2069 fence off the Latin name, while the Arabic item and the
  // number go in without them.
  expect(gift).toBe("\u2068Mira\u2069: خشب ×2");
  // A line takes its direction from its first strong letter, so the mark U+200F has to come before
  // the "E".
  expect(translate("ar", "use")).toBe("\u200fE للاستخدام");
});

test.each([
  ["en", "3 Crowns"],
  ["uk", "Crowns:\u00A03"],
])("in %s an amount reads %s", (locale, text) => {
  // Ukrainian puts the name first, and the no-break space keeps the number from wrapping to a line
  // of its own.
  expect(amountOf(locale, 3, "Crowns")).toBe(text);
});
