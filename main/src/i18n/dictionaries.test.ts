import { expect, test } from "vitest";
import { UNREAD_KEYS, UNTRANSLATED } from "./catalogue";
import { ENGLISH_DICTIONARY } from "./english";
import { buildGuildDictionary } from "./guild/keys";
import { inlineLocaleStrings } from "./inline";
import { initI18n, loadLocaleDictionary } from "./loader";
import { SUPPORTED_LOCALES } from "./locales";
import { type DictionaryEntry, translate } from "./store";

const placeholders = (entry: DictionaryEntry) =>
  [...(typeof entry === "string" ? entry : entry.other).matchAll(/\{\{[^}]*\}\}/g)]
    .map(([name]) => name)
    .sort();

test("English is there before anything is fetched, the texts beside the code on top", () => {
  initI18n();
  expect(Object.keys(ENGLISH_DICTIONARY)).toHaveLength(771);
  expect(translate("en", "friends.codes")).toBe("Friend codes");
  expect(translate("en", "social.addFriendsDm", {}, "Say hello")).toBe(
    "Add a friend. You can message each other when both of you turn on direct messages.",
  );
  expect(translate("en", "building.CABIN")).toBe("CABIN");
});

test.each(SUPPORTED_LOCALES)("%s has every text, whole and with its placeholders", async (locale) => {
  const english = { ...ENGLISH_DICTIONARY, ...inlineLocaleStrings("en") };
  const dictionary = await loadLocaleDictionary(locale);
  const unread: readonly string[] = UNREAD_KEYS;
  for (const [key, text] of Object.entries(english)) {
    const entry = dictionary[key];
    if (entry === undefined && unread.includes(key)) continue;
    expect(entry, key).toBeTruthy();
    expect(placeholders(entry), key).toEqual(placeholders(text));
  }
  const titles = ["title.tagline", "hud.openInventory", "quest.emptyLeadsText"];
  const isEnglish = titles.every((key) => dictionary[key] === english[key]);
  expect(isEnglish).toBe(locale === "en" || UNTRANSLATED.includes(locale));
});

test("a list of guild texts that lost one is refused", () => {
  const texts = Array.from({ length: 175 }, () => "x");
  expect(() => buildGuildDictionary(texts)).toThrow("Guild translation has 175 entries; expected 176");
});
