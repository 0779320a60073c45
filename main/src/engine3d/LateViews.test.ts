/*
 * Checks which remembered view, and which dragons, LateViews returns for a press at a given time.
 * Frames are noted in rising order of time, as in a running game, and the press is asked about
 * afterwards. Poses carry the time of their frame in their text, so an expected value shows
 * directly how far back the answer reaches.
 */
import { expect, test } from "vitest";
import { LateViews } from "./LateViews";
import type { NpcRenderRecord } from "./renderState";

/** Each display frame of 50 ms shows its own view. From 1000 ms to 1500 ms the view turns. */
function seenUntil(ms: number, turnsByItself = true): LateViews {
  const views = new LateViews();
  for (let now = 0; now <= ms; now += 50) {
    // The last frame marked as turning is the one at 1450, since 1500 itself is excluded.
    views.note(now, `view of ${now}`, turnsByItself && now >= 1000 && now < 1500);
  }
  return views;
}

// During a turn the answer lies 275 ms before the press: 1400 − 275 = 1125, and the latest view by
// then began at 1100. At 1600 the decision falls at 1325, and frames after that still turned, so
// "view of 1300" is meant. At 1900 it falls at 1625, after the last turning frame, so the press
// time itself counts.
test.each([
  ["before the view turns", 950, 950, "view of 950"],
  ["as it begins", 1000, 1010, "view of 700"],
  ["as it turns", 1400, 1400, "view of 1100"],
  ["before it turned on", 1600, 1400, "view of 1100"],
  ["just after it has turned", 1600, 1600, "view of 1300"],
  ["once it has come to rest", 1900, 1900, "view of 1900"],
])("a press %s means what stood there when one decided to press", (_, now, pressedAt, meant) => {
  expect(seenUntil(now).meantBy(pressedAt)).toBe(meant);
});

test("whoever turns the view themselves means what stands there now", () => {
  // The same press during a turn by itself would reach back to 1025 and give "view of 1000".
  expect(seenUntil(1300, false).meantBy(1300)).toBe("view of 1300");
});

test("a dragon is remembered where it stood up to half a second before a press", () => {
  const views = new LateViews();
  const dragonAt = (x: number) => ({ id: "tideglow", x }) as NpcRenderRecord;
  // The pose stays the same, but each frame brings a new array of dragons, and that alone makes
  // note keep a new entry.
  for (const now of [0, 300, 600, 900, 1200]) views.note(now, "still", false, [dragonAt(now)]);
  // The window runs from 500 to 1000: 300 is too old and 1200 came after the press. The latest
  // position stands first.
  expect(views.npcsBefore(1000).map(({ x }) => x)).toEqual([900, 600]);
});

test("a press that is answered some slow pictures later means the one that was on the screen", () => {
  const views = new LateViews();
  for (const now of [0, 500, 1000, 1500, 2000]) views.note(now, `view of ${now}`, false);
  // The picture of 1000 came 10 ms after the press, so the one from 500 was still showing,
  // although three newer ones have been noted since.
  expect(views.meantBy(990)).toBe("view of 500");
});
