/*
 * Checks how stored bindings are read, how codes are compared and how keys are named. Most cases
 * lay one or two changes over the defaults and pass the map in directly. The last one needs a
 * keyboard layout, which is learnt when the modules load, so it imports them anew.
 */
import { expect, test, vi } from "vitest";
import {
  actionsSharingKey,
  DEFAULT_KEYBINDINGS,
  isBindingHeld,
  isBrowserShortcut,
  keyCodeLabel,
  matchesKeybinding,
  normalizeKeybindings,
} from "./keybindings";

test("stored keys are taken where they can be used, one by one", () => {
  const stored = {
    jump: " KeyK ",
    sprint: 7,
    crouch: " ",
    swat: "x".repeat(24),
    ranged: "x".repeat(25),
    other: "KeyA",
  };
  // Only two entries survive: jump once it is trimmed, and swat at exactly 24 characters. The
  // number, the blank, the code of 25 characters and the unknown action leave the defaults alone.
  expect(normalizeKeybindings(stored)).toEqual({
    ...DEFAULT_KEYBINDINGS,
    jump: "KeyK",
    swat: "x".repeat(24),
  });
  expect([null, 3, "x", []].map(normalizeKeybindings)).toEqual(Array(4).fill({ ...DEFAULT_KEYBINDINGS }));
});

test("either Shift and either Control serves, but not either Alt", () => {
  const map = { ...DEFAULT_KEYBINDINGS, crouch: "ControlLeft", swat: "AltLeft" };
  expect(isBindingHeld(new Set(["ShiftRight"]), map, "sprint")).toBe(true);
  expect(isBindingHeld(new Set(["AltRight"]), map, "swat")).toBe(false);
  expect(matchesKeybinding({ code: "ControlRight" }, map, "crouch")).toBe(true);
});

test("Ctrl+R reloads the page, unless one sprints with Ctrl", () => {
  const pressed = { ctrlKey: true, altKey: false, metaKey: false };
  expect(isBrowserShortcut(pressed, DEFAULT_KEYBINDINGS)).toBe(true);
  expect(isBrowserShortcut(pressed, { ...DEFAULT_KEYBINDINGS, sprint: "ControlLeft" })).toBe(false);
});

test("a key that does two things is known, whichever Shift it is", () => {
  // V is the default of swat, so jump now shares it. The right Shift counts as the left one that
  // sprints.
  const map = { ...DEFAULT_KEYBINDINGS, jump: "KeyV", crouch: "ShiftRight" };
  expect(actionsSharingKey(map, "jump")).toEqual(["swat"]);
  expect(actionsSharingKey(map, "sprint")).toEqual(["crouch"]);
  expect(actionsSharingKey(DEFAULT_KEYBINDINGS, "jump")).toEqual([]);
});

test("a key is called what is printed on it", () => {
  const codes = ["", "KeyR", "Digit7", "ShiftRight", "ArrowUp", "Backquote", "Keyboard"];
  // "Keyboard" stays whole, because the pattern for letters and digits allows just one character
  // after "Key".
  expect(codes.map(keyCodeLabel)).toEqual(["Unbound", "R", "7", "Shift", "ArrowUp", "`", "Keyboard"]);
});

test("on a French keyboard it is another key, and none where one walks with it", async () => {
  const layout = new Map([
    ["KeyZ", "w"],
    ["KeyA", "q"],
  ]);
  vi.stubGlobal("navigator", { keyboard: { getLayoutMap: async () => layout } });
  // Without this the import could return the module already loaded at the top, which never saw the
  // stubbed navigator.
  vi.resetModules();
  const french = await import("./keybindings");
  expect(french.keyCodeLabel("KeyZ")).toBe("W");
  // Q is printed on the place KeyA, with which one walks, so its hint is dropped. C is on no
  // walking key and keeps its hint.
  expect(["Crumb Bait (Q)", "Mark Chalk (C)"].map(french.withWorkingKey)).toEqual([
    "Crumb Bait",
    "Mark Chalk (C)",
  ]);
  vi.unstubAllGlobals();
});
