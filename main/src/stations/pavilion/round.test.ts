/*
 * Checks the lines that the board shows, for each phase and for owner, visitor and participant.
 * Each case builds a round from one default and changes only the fields that matter to it.
 */
import type { PavilionRound } from "@brindova/protocol/families/civic";
import { uuid } from "@brindova/protocol/testing/snapshots";
import { expect, test } from "vitest";
import { DEFAULT_I18N_CONTEXT } from "../../i18n";
import { roundNews } from "./round";

const { t } = DEFAULT_I18N_CONTEXT;

/**
 * The default is a solo bell round, active and joined, with nothing rung. Joined matters most
 * here: without it the news stops at the line for onlookers and never gets to bells or mirrors.
 */
const round = (changes: Partial<PavilionRound>): PavilionRound => ({
  id: uuid(1),
  activity: "bells",
  phase: "active",
  step: 0,
  deadline: 0,
  cooperative: false,
  joined: true,
  canJoin: false,
  participants: 1,
  bells: [],
  angles: [0, 0, 0],
  ...changes,
});

// biome-ignore format: a round a line
test.each([
  ["none, for its owner",    undefined,                                                  true,  undefined],
  ["none, for a visitor",    undefined,                                                  false, "The owner can open a cooperative round here."],
  ["somebody else's",        round({ joined: false }),                                   false, "A solo round is underway."],
  ["one to join",            round({ joined: false, cooperative: true }),                false, "Cooperative round · 1 joined"],
  ["a pair that is begun",   round({ step: 1, bells: [3] }),                             true,  "Bell cue 2 of 4. Finish the pair before it resets."],
  ["a lamp that shines",     round({ phase: "complete", activity: "mirrors", variant: "relay" }), true, "North Relay complete."],
  ["one that took too long", round({ phase: "expired" }),                                true,  "The round timed out. A fresh round is available."],
])("the board tells of %s", (_, seen, isOwner, text) => {
  // The optional chain lets the owner's case without a round pass as undefined. In the case of the
  // begun pair, step 1 reads as cue 2, and the one bell already rung changes the task to finishing
  // the pair.
  expect(roundNews(t, seen, isOwner)?.text).toBe(text);
});

test("the mirrors tell where they point", () => {
  // One angle per mirror, in order. Step 1 means that one of the variant's two lamps is lit, and
  // angle 0 reads as parked for the third mirror.
  const seen = round({ activity: "mirrors", variant: "two-lamps", step: 1, angles: [2, 1, 0] });
  expect(roundNews(t, seen, true)?.detail).toBe(
    "Lamps lit 1 of 2. Mirror 1 · middle mirror / Mirror 2 · north lamp / Mirror 3 · Parked",
  );
});
