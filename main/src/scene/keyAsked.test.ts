/*
 * Checks what a key press asks for when the layout of the keyboard, a held Shift or the player's
 * own bindings come into play. Each case gives the physical place and the sign that it writes,
 * since the two differ between keyboards. An empty string means that the press asks for nothing.
 */
import { expect, test, vi } from "vitest";
import { keyAsked, keyAskedInMaze } from "./keyAsked";
import { DEFAULT_KEYBINDINGS, KEYBINDINGS_STORAGE_KEY } from "./keybindings/keybindings";

/**
 * The modifiers are off unless a case turns one on through the last argument.
 */
const press = (code: string, key: string, more = {}) =>
  keyAsked({ code, key, ctrlKey: false, altKey: false, metaKey: false, ...more });

// biome-ignore format: a press a line
test.each([
  ["Q drops on an English keyboard",                  "KeyQ",        "q", "q"],
  ["but not where a French one has it: to walk left", "KeyA",        "q", ""],
  ["a French M is elsewhere",                         "Semicolon",   "m", "m"],
  ["and something else where M would be",             "KeyM",        ",", ","],
  ["a Cyrillic keyboard opens the bag by its place",  "KeyI",        "ш", "i"],
  ["and so does a Turkish I",                         "KeyI",        "ı", "i"],
  ["and one that writes Japanese",                    "KeyI",        "Process", "i"],
  ["1 to 6 choose in a sprint too",                   "Digit1",      "!", "1"],
  ["and on a French keyboard",                        "Digit6",      "-", "6"],
  ["which has brackets on digits",                    "Digit5",      "[", "["],
  ["one turns in a sprint too",                       "BracketLeft", "{", "["],
  ["and by place on a Cyrillic keyboard",             "BracketLeft", "х", "["],
  ["but not with a German letter",                    "BracketLeft", "ü", "ü"],
  ["a German minus changes one's gait and no zoom",   "Slash",       "-", ""],
])("%s", (_, code, key, asked) => {
  expect(press(code, key)).toBe(asked);
});

test("neither the browser's shortcuts nor keys that somebody sprints with ask for anything", () => {
  expect(press("KeyQ", "q", { metaKey: true })).toBe("");
  const stored = { ...DEFAULT_KEYBINDINGS, sprint: "KeyQ", swat: "KeyI", crouch: "KeyC" };
  // The bindings are read from storage at every press, so this stub must stay in place until the
  // last expectation.
  vi.stubGlobal("localStorage", {
    getItem: (key: string) => key === KEYBINDINGS_STORAGE_KEY && JSON.stringify(stored),
  });
  expect([press("KeyQ", "q"), press("KeyI", "i"), press("KeyC", "c")]).toEqual(["", "i", ""]);
  const still = { ctrlKey: false, altKey: false, metaKey: false };
  // C is bound to crouch and is let through in the maze, while Q is silent there too because it
  // sprints.
  const inMaze = ["C", "Q"].map((key) => keyAskedInMaze({ ...still, code: `Key${key}`, key }));
  expect(inMaze, "nobody sneaks there").toEqual(["c", ""]);
  vi.unstubAllGlobals();
});
