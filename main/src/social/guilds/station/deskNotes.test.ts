/*
 * Checks the notes of the desk in English against the real guild content, so a changed cost, rank
 * or boon shows up here as well as a changed wording.
 */
import { GUILD_ENDEAVOR_TEMPLATES, GUILD_HEARTH_BOONS } from "@brindova/content/guilds";
import { expect, test } from "vitest";
import { translate } from "../../../i18n";
import { noteOnBoon, noteOnEndeavor, noteOnHouse, noteOnRank } from "./deskNotes";

const t = translate.bind(null, "en");

test("the desk tells what is missing, and nothing once all is reached", () => {
  expect(noteOnRank(t, 1, 40)).toContain("Harbor Compact needs 1000 Renown (now 40) and 6 contributors.");
  expect(noteOnRank(t, 5, 40_000)).toBe("Your guild has the highest rank.");
  const depot = [{ itemId: "SHORESTONE", quantity: 500 } as const];
  // 500 Shorestone are stored but 120 needed, so the note stops at 120/120; what has no bin counts
  // as 0.
  expect(noteOnHouse(t, "en", 1, depot)).toContain("0/180 Vurozore, 120/120 Shorestone, 0/24");
  expect(noteOnHouse(t, "en", 3, depot)).toBe("The Chapterhouse has its last tier.");
  const links = "Waygate links need a Chapterhouse of tier 3 and charter rank 3.";
  // Both ways to the same hint: a house of tier 2, whose next tier is the one that Waygates need,
  // and a guild of rank 2 whose house tier is left at its default of 1.
  expect([noteOnHouse(t, "en", 2, depot), noteOnRank(t, 2, 0)]).toEqual([
    expect.stringContaining(links),
    expect.stringContaining(links),
  ]);
});

test("an endeavor tells what counts for it, and what it earns", () => {
  expect(noteOnEndeavor(t, "en", GUILD_ENDEAVOR_TEMPLATES[0])).toBe(
    "Bring together 400 (Wood and Stone in the Supply Depot) · +100 Renown · +1 Seal",
  );
});

test("a boon tells by how much it helps", () => {
  // Compares the numbers alone, in the order in which the sentence names them, so the wording may
  // change freely.
  expect(GUILD_HEARTH_BOONS.map((boon) => noteOnBoon(t, boon).match(/\d+/g))).toEqual([
    ["8", "10"],
    ["10", "1"],
    ["10", "5"],
    ["15", "10"],
  ]);
});
