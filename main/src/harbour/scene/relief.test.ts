/*
 * Checks which garden `reliefReadIn` names as the effect's text and the last answer change, with a
 * map in place of the browser's storage.
 */
import { GARDEN_CLUE_TEXTS } from "@brindova/content/expeditions/hanging-garden";
import { expect, test, vi } from "vitest";
import { reliefReadIn } from "./relief";

test("what the relief of a garden says is known there from then on, also after a reload", () => {
  const kept = new Map<string, string>();
  vi.stubGlobal("localStorage", {
    getItem: (key: string) => kept.get(key) ?? null,
    setItem: (key: string, text: string) => kept.set(key, text),
  });
  const after = (known: string | null | undefined, reason: string) =>
    reliefReadIn(known, { id: "garden", effect: { reason } as never });
  expect(after(undefined, "Nothing grows here.")).toBeNull();
  expect(after(null, `Ada · ${GARDEN_CLUE_TEXTS[0]}`)).toBe("garden");
  expect(after("garden", "The vines have grown.")).toBe("garden");
  // Here `undefined` stands for a fresh page, so the answer comes from what the second call
  // stored.
  expect(after(undefined, "")).toBe("garden");
  vi.unstubAllGlobals();
});
