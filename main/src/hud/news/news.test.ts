/*
 * Pins down which source `latestNews` prefers when several speak at once. Each row lays a few
 * changes over `QUIET`, where no source has a text, so the outcome depends on those changes alone.
 * The rows matter as pairs: the same notice wins or yields depending on `heard`, `workNotice` or
 * `isBuilding`.
 */
import { expect, test } from "vitest";
import { latestNews, type NewsSources } from "./news";

/**
 * Holds only what the sources read, hence the cast. The player's id is needed in every row, since
 * the search for the last strike comes first.
 */
const game = (change: object) => ({ you: { id: "you" }, ...change }) as NewsSources["game"];
const harvest = { itemId: "VUROZORE", text: "+2 Wood" };
const QUIET: NewsSources = {
  game: game({}),
  notice: "",
  heard: "",
  workNotice: "",
  materialNotice: "",
  harvest: undefined,
  isBuilding: false,
  now: 10_000,
};
/**
 * Measured against `now` at 10,000 and a limit of 5000: an effect at 6000 is 4000 old and told,
 * one at 3000 is 7000 old and not.
 */
const effect = (at: number) => game({ encounter: { effect: { at, reason: "The dome moves" } } });

// biome-ignore format: a fact a line
test.each<[what: string, sources: Partial<NewsSources>, text: string | undefined]>([
  ["nothing",                        {},                                                                 undefined],
  ["the world after an answer",      { game: game({ notice: "Storm" }), notice: "Done" },                "Storm"],
  ["an answer after the world",      { game: game({ notice: "Storm" }), notice: "Done", heard: "Storm" }, "Done"],
  ["an answer before the cave",      { game: game({ tunnelMaze: { notice: "Bite", critters: [] } }), notice: "Done" }, "Done"],
  ["an answer before a harvest",     { notice: "Pack full", harvest },                                   "Pack full"],
  ["a harvest after its beginning",  { notice: "Gathering Wood", workNotice: "Gathering Wood", harvest }, "+2 Wood"],
  ["work that has only begun",       { notice: "Gathering Wood", workNotice: "Gathering Wood" },         "Gathering Wood"],
  ["no word beside the progress",    { notice: "Building", workNotice: "Building", isBuilding: true },   undefined],
  ["a harvest before the materials", { materialNotice: "+2", harvest },                                  "+2 Wood"],
  ["an effect of a moment ago",      { game: effect(6000) },                                             "The dome moves"],
  ["no effect of long ago",          { game: effect(3000) },                                             undefined],
])("%s", (_, sources, text) => {
  expect(latestNews({ ...QUIET, ...sources })?.text).toBe(text);
});
