import { plainSnapshot } from "@brindova/protocol/testing/snapshots";
import { expect, test } from "vitest";
import { errandNote } from "./wayToFarm";

const assembly = {};
const found = { salvage: [0, 1, 2], relay: false, compass: false, complete: false };
const indoors = (homeId: string) => ({ surface: { homeId } });

/** The words are those of the page in English. */
function note(you: object, built: string[] = []) {
  const { game } = plainSnapshot();
  const worldStructures = built.map((templateId) => ({ templateId, ownerId: game.you.id }));
  const own = { openWorld: true, homeBuilt: true, assembly: null, tutorial: found, homeId: "mine", ...you };
  const state = { ...game, worldStructures, you: { ...game.you, surface: undefined, ...own } };
  return errandNote(
    (_, values, english = "") => english.replace(/{{(\w+)}}/g, (_, name) => `${values?.[name]}`),
    state as never,
  );
}

test.each<[string, object, string[], string, string]>([
  ["mounts a heart", {}, [], "5 things", "Stand beside the doorway"],
  ["builds a Lantern", { assembly }, [], "4 things", "You find the Harbor Lantern"],
  [
    "reads indoors why there is no relay",
    { assembly, ...indoors("mine") },
    [],
    "4 things",
    "Next: build a Harbor Lantern",
  ],
  ["attunes the relay", { assembly }, ["LANTERN"], "3 things", "First the relay"],
  [
    "fetches the Compass",
    { assembly, tutorial: { ...found, relay: true } },
    ["LANTERN"],
    "2 things",
    "The relay is attuned",
  ],
  [
    "sails",
    { assembly, tutorial: { ...found, complete: true } },
    ["LANTERN"],
    "One more",
    "The skiff lies at the shore",
  ],
])("after the House a newcomer %s", (_, you, built, left, words) => {
  expect(note(you, built)).toEqual({
    progress: expect.stringContaining(left),
    words: expect.stringContaining(words),
  });
});

const lens = { assembly, tutorial: { ...found, complete: true }, observatoryLens: true };

test.each<[string, object, string[], string]>([
  [
    "is told that plots come later",
    { characterStats: { level: 1 } },
    [],
    "The Farm Plot first. It opens at level 2",
  ],
  ["looks for the plot", { characterStats: { level: 3 } }, [], "The Farm Plot first. You find it in Build."],
  [
    "is not sent for a plot that stands",
    { characterStats: { level: 3 } },
    ["FARM_PLOT"],
    "You find it in Build.",
  ],
  ["hears what the Workbench takes", {}, ["FARM_PLOT", "WORKSHOP"], "The Workbench takes 6 Wood and 4 Stone"],
])("after the voyage a newcomer %s", (_, you, built, words) => {
  expect(note({ ...lens, ...you }, built)?.words).toMatch(new RegExp(`^${words}`));
});

test("nothing of it is told before the House stands, or in somebody else's", () => {
  expect(note({ homeBuilt: false })).toBeUndefined();
  expect(note(indoors("theirs"))).toBeUndefined();
});
