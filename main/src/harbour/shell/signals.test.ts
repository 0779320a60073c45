/*
 * Pins both fallbacks of `signalWord`: the unknown locale `xx` reads English, the unknown signal
 * `DANCE` returns itself.
 */
import { expect, test } from "vitest";
import { signalWord } from "./signals";

test("a signal is said in the player's language, or in English", () => {
  expect(["pcm", "xx"].map((locale) => signalWord(locale, "THANKS"))).toEqual(["Thank you", "Thanks"]);
  expect(signalWord("en", "DANCE")).toBe("DANCE");
});
