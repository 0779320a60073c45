/*
 * Checks the dictionaries that the loader registers: English at once, Japanese after its load, and
 * the count of the guild texts. The tests share one store, so the second finds the English of the
 * first.
 */
import { expect, test } from "vitest";
import { buildGuildDictionary } from "./guild/keys";
import { loadLocaleDictionary, speakOfEverything } from "./loader";
import { translate } from "./store";

test("English is there before anything is fetched, the texts beside the code on top", () => {
  // Needs no await: the loader and the English texts are set before its first pause.
  void speakOfEverything();
  expect(translate("en", "friends.codes")).toBe("Friend codes");
  expect(translate("en", "social.addFriendsDm", {}, "Say hello")).toBe(
    "Add a friend. You can message each other when both of you turn on direct messages.",
  );
  expect(translate("en", "building.CABIN")).toBe("CABIN");
});

test("a language brings its texts beside the code along", async () => {
  // Until Japanese is loaded the English pattern answers, with its narrow colon.
  expect(translate("ja", "social.ownPreview", { sender: "A", text: "B" })).toBe("A: B");
  await loadLocaleDictionary("ja");
  expect(translate("ja", "social.ownPreview", { sender: "A", text: "B" })).toBe("A：B");
});

test("a list of guild texts that lost one is refused", () => {
  // One short of the 176 that the message names.
  const texts = Array.from({ length: 175 }, () => "x");
  expect(() => buildGuildDictionary(texts)).toThrow("Guild translation has 175 entries; expected 176");
});
