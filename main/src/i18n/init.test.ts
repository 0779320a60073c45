/*
 * Checks that a page still starts, in English, when the reader's language hangs or fails to load.
 */
import { expect, test, vi } from "vitest";
import { initI18n } from "./init";
import { translate } from "./store";

test.each([
  ["never comes", () => new Promise<never>(() => {})],
  ["can't be had", () => Promise.reject(new Error("offline"))],
])("a page whose language %s begins in English", async (_, german) => {
  // Set before initI18n runs, so that its wait of 4000 ms is over at once.
  vi.useFakeTimers();
  vi.stubGlobal("navigator", { language: "de" });
  const begun = initI18n({ english: { greeting: "Welcome" }, languages: { de: german } });
  await vi.runAllTimersAsync();
  await begun;
  expect(translate("de", "greeting")).toBe("Welcome");
});
