/*
 * Replays rows of effects through followBeds, handing each result to the next call, and asks
 * isBedShown at the end. A second test checks, with a replaced localStorage, that a relief once
 * read is remembered by the id of its garden.
 */
import { GARDEN_CLUE_TEXTS } from "@brindova/content/expeditions/hanging-garden";
import { expect, test, vi } from "vitest";
import { followBeds, isBedShown, type Patience } from "./patience";

/**
 * The same serial in two steps is one effect seen twice, so a miss repeated that way counts once.
 */
type Step = readonly [second: number, serial: number, kind: string, reason?: string];

// biome-ignore format: a row a line
test.each<[string, Step[], boolean]>([
  ["one wrong bed",                  [[0, 1, "reveal"], [1, 2, "miss"]],                                  false],
  ["the same wrong bed, seen twice", [[0, 1, "reveal"], [1, 2, "miss"], [2, 2, "miss"]],                  false],
  ["two wrong beds",                 [[0, 1, "reveal"], [1, 2, "miss"], [2, 3, "miss"]],                  true],
  ["a vine that grew after them",    [[0, 1, "reveal"], [1, 2, "miss"], [2, 3, "miss"], [3, 4, "crossing"]], false],
  ["a long time without a step",     [[0, 1, "crossing"], [30, 2, "reveal"], [41, 3, "reveal"]],          true],
  ["a long time at the landing",     [[0, 0, "none"], [41, 0, "none"]],                                   false],
  ["the relief, read by a friend",   [[0, 1, "reveal", `Ada · ${GARDEN_CLUE_TEXTS[0]}`], [1, 2, "crossing"]], true],
  ["the relief, whatever came next", [[0, 1, "reveal", GARDEN_CLUE_TEXTS[1]], [1, 2, "crossing"]],        true],
])("whether a crew is shown its beds after %s", (_, steps, isShown) => {
  let patience: Patience | null = null;
  for (const [second, serial, kind, reason = ""] of steps) {
    const effect = { serial, kind, bay: -1, at: 0, reason } as never;
    patience = followBeds(patience, { id: "garden", effect }, second * 1000);
  }
  const [now] = steps.at(-1)!;
  // Asked at the second of the last step. In the row that ends at 41, a reveal is no step forward,
  // so the time still counts from the crossing at 0: 41,000 ms are more than the 40,000 needed.
  expect(isBedShown(patience!, now * 1000)).toBe(isShown);
});

test("what the relief says is known there after a reload, and in no other garden", () => {
  const kept = new Map<string, string>();
  vi.stubGlobal("localStorage", {
    getItem: (key: string) => kept.get(key) ?? null,
    setItem: (key: string, text: string) => kept.set(key, text),
  });
  const shownIn = (id: string, reason: string) => {
    const effect = { serial: 1, kind: "reveal", bay: -1, at: 0, reason } as never;
    return isBedShown(followBeds(null, { id, effect }, 0), 0);
  };
  // The order matters: the first call stores the id, the second starts from null without a reason
  // and finds it, and the third asks with another id.
  const gardens = [shownIn("garden", GARDEN_CLUE_TEXTS[1]), shownIn("garden", ""), shownIn("other", "")];
  // Undone before the assertion, so that a failure leaves no replaced global behind.
  vi.unstubAllGlobals();
  expect(gardens).toEqual([true, true, false]);
});
