/*
 * Compares two snapshots of what lies over the world, and checks which old and new places stop
 * taking presses. Each case of the table starts from the same button at 10 and panel at 0, and
 * differs in what is there now and what was pressed. The last test covers how the word of a
 * control is found, since another word counts as a change.
 */
import { expect, test } from "vitest";
import { pressesToTake, type Seen, wordIn } from "./pressesToTake";

const at = (left: number, word: string, isPanel = false): Seen<{ left: number; top: number }> => ({
  box: { left, top: 0 },
  word,
  isPanel,
  isUnasked: false,
});
const panel = at(0, "", true);
/**
 * These keys tell what is the same thing in both snapshots: "next" at 10 is new although "commit"
 * stood there, so 10 is both gone and changed. A shift from 10 to 12 stays within the 4 px that
 * count as still.
 */
const PLACES = { commit: at(10, "Commit"), panel };

// biome-ignore format: a change a line
test.each<[string, now: Record<string, ReturnType<typeof at>>, pressed: string, gone: number[], changed: number[]]>([
  ["nothing",                                    PLACES,                               "",       [],      []],
  ["a panel that closes by itself",              {},                                   "",       [10, 0], []],
  ["one that the player's own press closes",     {},                                   "commit", [],      []],
  ["a button that something else replaces",      { panel, next: at(10, "Anchor") },    "",       [10],    [10]],
  ["a button that moves away",                   { panel, commit: at(90, "Commit") },  "",       [10],    [90]],
  ["a button that shifts a little",              { panel, commit: at(12, "Commit") },  "",       [],      []],
  ["another word under the pointer",             { panel, commit: at(10, "Leave") },   "",       [],      [10]],
  ["the answer to the press on the same button", { panel, commit: at(10, "Release") }, "commit", [],      []],
])("presses are taken after %s", (_, now, pressed, gone, changed) => {
  const taken = pressesToTake(new Map(Object.entries(PLACES)), new Map(Object.entries(now)), pressed);
  const places = (things: typeof taken.gone) => things.map(({ box }) => box.left);
  expect([places(taken.gone), places(taken.changed)]).toEqual([gone, changed]);
});

test("a badge with a number is no other word on a button with a picture", () => {
  // "1" has no letters, so the name counts, and "Chat (1)" loses its number too.
  const [before, unread] = [wordIn(null, "Chat"), wordIn("1", "Chat (1)")];
  expect(unread).toBe(before);
  expect(wordIn("Build 2", "Build something")).toBe("Build");
});
