/*
 * Pairs a key's place with what it writes, since panelKey weighs both: the place rules out walking
 * keys and finds digits, but a written minus stays a minus.
 */
import { expect, test } from "vitest";
import { panelKey } from "./panelKey";

// biome-ignore format: a press a line
test.each([
  ["Q drops on an English keyboard",                  "KeyQ",   "q", "q"],
  ["but not where a French one has it: to walk left", "KeyA",   "q", ""],
  ["a Cyrillic keyboard opens the bag by its place",  "KeyI",   "ш", "i"],
  ["and so does a Turkish I",                         "KeyI",   "ı", "i"],
  ["1 to 6 choose in a sprint too",                   "Digit1", "!", "1"],
  ["and on a French keyboard",                        "Digit2", "é", "2"],
  ["whose minus only zooms",                          "Digit6", "-", "-"],
])("%s", (_, code, key, asked) => {
  // With only these two fields the modifiers read as undefined, so no row counts as meant for the
  // browser.
  expect(panelKey({ code, key } as KeyboardEvent)).toBe(asked);
});
