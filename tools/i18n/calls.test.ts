/*
 * Holds the calls found in the real page code against the dictionaries and the table of computed
 * keys, then tries the finders on small made-up sources. The calls are read once, when `called.ts`
 * loads, and shared by the tests.
 */
import { join } from "node:path";
import { expect, test } from "vitest";
import { UNREAD_KEYS } from "../../main/src/i18n/catalogue";
import { CALLED_TEXTS, CALLS, ENGLISH_TEXTS } from "./called";
import { bareTextsIn, bareTextsUnder, callsIn } from "./calls";
import { COMPUTED } from "./computed";
import { isTranslated } from "./texts";

const literal = CALLS.filter(({ isComputed }) => !isComputed);

test("a text that no dictionary holds has its English at the call", () => {
  // A default that is no literal, such as a variable, still counts as one here.
  const bare = literal.filter(({ key, hasDefault }) => !hasDefault && !Object.hasOwn(ENGLISH_TEXTS, key));
  expect(bare).toEqual([]);
});

/** The dictionary's is shown. */
test("a dictionary and the code say the same in English", () => {
  const differing = literal.filter(({ key, english }) => {
    const shown = ENGLISH_TEXTS[key];
    // Plural entries and defaults that cannot be read from the source are passed over.
    return english !== undefined && typeof shown === "string" && shown !== english;
  });
  expect(differing).toEqual([]);
});

test("a text that the code asks for counts as read", () => {
  const computed = Object.entries(COMPUTED).flatMap(([beginning, names]) =>
    (Array.isArray(names) ? names : Object.keys(names)).map((name: string) => beginning + name),
  );
  const asked = new Set([...literal.map(({ key }) => key), ...computed]);
  expect(UNREAD_KEYS.filter((key) => asked.has(key))).toEqual([]);
});

test("it is known what can follow the beginning of a computed key", () => {
  const beginnings = new Set(CALLS.filter(({ isComputed }) => isComputed).map(({ key }) => key));
  // The beginning must match to the letter, final dot included: `"c." + d` asks for an entry `c.`.
  expect([...beginnings].filter((key) => !COMPUTED[key])).toEqual([]);
});

/** A misspelt key would turn up in this file. When a new text belongs there: `npx vitest run tools/i18n -u`. */
test("the texts that are English in every language are those on the list", async () => {
  const untranslated = [...CALLED_TEXTS].filter(([key]) => !isTranslated(key));
  // Sorted, so that moving a call in the code does not change the snapshot.
  const lines = untranslated.map(([key, { english }]) => `${key}: ${english}\n`).sort();
  await expect(lines.join("")).toMatchFileSnapshot("english-everywhere.txt");
});

test("calls are found wherever they hide", () => {
  // Covers both sides of a choice, a key with a computed end, and a default that stands in a
  // constant.
  const source =
    'const G = "G"; const a = <p title={open ? t("a.b", {}, "B") : t("c." + d)}>{translate(locale, "e.f", {}, G)}</p>;';
  expect(callsIn("Screen.tsx", source).map(({ key, english }) => [key, english])).toEqual([
    ["a.b", "B"],
    ["c.", undefined],
    ["e.f", "G"],
  ]);
});

test("over the world and at one's home only refusals go without a translation", () => {
  const rooms = ["hud", "home"].map((room) => join(import.meta.dirname, "../../main/src", room));
  // The order counts: `hud` comes before `home`.
  expect(rooms.flatMap(bareTextsUnder)).toEqual([
    "Prepare a Planter Bed at the public Cultivation bench.",
    "Grow or breed a flower before placing it.",
    "Only the Group leader can set off.",
    "Reconnecting to server. Try again in a moment.",
  ]);
});

test("words that nobody looks up are found", () => {
  // `a b` has no capital, and `Look here` lies inside a call that is not searched.
  const source = 'const a = <p title="Far away" className="a b">{t("c.d", {}, "Look here")} Take care</p>;';
  expect(bareTextsIn("Screen.tsx", source)).toEqual(["Far away", "Take care"]);
});
