/*
 * Checks the finished snapshot of all features as one body of data, rather than the functions that
 * build it. The tests cover numbering and stage totals, unique slugs, text lengths, the order of
 * tables in one chapter, and whether the files that features point to exist on disk. Most of them
 * collect the offenders and compare that list with the expected one, so a failure names what is
 * wrong. Several expectations are fixed lists or numbers that have to change together with the
 * content.
 */
import { existsSync } from "node:fs";
import { resolve } from "node:path";
import { expect, test } from "vitest";
import { canonicalTableId } from "../categories";
import { tablesOf } from "../guideSearch";
import { FEATURE_SNAPSHOT } from ".";

const { features, totals } = FEATURE_SNAPSHOT;
/**
 * Four steps up from main/src/docs/registry lead to the folder that holds main, which paths such
 * as "main/..." start from.
 */
const ROOT = resolve(import.meta.dirname, "../../../..");

test("the registry has no gap, and counts its stages rightly", () => {
  // The ids must run from FEAT-0001 to FEAT-0070 in this very order, so a missing, doubled or
  // misplaced one fails. Adding a feature means taking the next number and raising the length.
  expect(features.map(({ id }) => id)).toEqual(
    Array.from({ length: 70 }, (_, index) => `FEAT-${String(index + 1).padStart(4, "0")}`),
  );
  const countOf = (stage: string) => features.filter(({ delivery_stage }) => delivery_stage === stage).length;
  expect(totals).toEqual({
    complete: countOf("Complete"),
    partial: countOf("Partial"),
    coming: countOf("Coming"),
  });
});

test("every address leads to one feature", () => {
  const slugs = features.map(({ slug }) => slug);
  // A set drops repeated slugs, so its size falls below the length of the list as soon as two
  // features share one.
  expect(new Set(slugs).size).toBe(slugs.length);
  const linkedFromTheSite = [
    "house-exterior-and-vertical-rooms",
    "tide-sluices",
    "driftline-breaker",
    "stone-supports",
  ];
  // The four slugs may stand anywhere among the others, but renaming or removing one of them fails
  // here.
  expect(slugs).toEqual(expect.arrayContaining(linkedFromTheSite));
});

// Both bounds are allowed lengths: a title of 11 or of 103 characters passes, one of 10 or 104
// does not.
test.each([
  ["title", 11, 103],
  ["summary", 65, 319],
  ["player_guide", 205, 1147],
  ["technical_contract", 123, 1895],
  ["review_verification", 104, 842],
] as const)("each %s is neither a stub nor a novel", (field, least, most) => {
  const misfits = features.filter(({ [field]: text }) => text.length < least || text.length > most);
  // Comparing id and length with an empty list, instead of counting misfits, makes a failure show
  // which feature to shorten or extend.
  expect(misfits.map(({ id, [field]: text }) => `${id}: ${text.length}`)).toEqual([]);
});

test("the first chapter shows its tables in the order of its features", () => {
  const start = features.filter(({ category }) => category === "arrival-onboarding");
  expect(start.map(({ id }) => id)).toEqual([
    "FEAT-0001",
    "FEAT-0002",
    "FEAT-0003",
    "FEAT-0037",
    "FEAT-0040",
  ]);
  // This order follows from the features above and from the order of content_tables within each,
  // so moving either changes the list.
  expect(tablesOf(start)).toEqual([
    "ONBOARDING_STEPS",
    "SHORE_ENTRY_POINTS",
    "PROXIMITY_SHELVES",
    "CONTROLS_REFERENCE",
    "SUPPORTED_LOCALES",
    "TUNNEL_MAZE_CATALOG",
    "QUEST_DEFINITIONS",
  ]);
});

test("only two tables are named that the guide does not draw", () => {
  // A table counts as undrawn when canonicalTableId returns nothing truthy for its id.
  const undrawn = features.flatMap(({ content_tables }) =>
    content_tables.filter((id) => !canonicalTableId(id)),
  );
  // Repeats are kept, so a second feature that names one of these two tables would also fail the
  // test.
  expect(undrawn).toEqual(["HOUSE_STYLES", "VERTICAL_MODULE_COSTS"]);
});

test("features point to files that exist; `npm run guide:review` finds those that moved", () => {
  // The test file is read back from the last word of the command, where proofOf puts it. Anything
  // appended after the path there would be checked as if it were the file.
  const paths = features.flatMap(({ documents, proofs, source_paths }) => [
    ...documents.map(({ path }) => path),
    ...proofs.map(({ command }) => command.split(" ").at(-1) ?? ""),
    ...source_paths,
  ]);
  // The set makes a missing file appear once, however many features point to it.
  expect([...new Set(paths)].filter((path) => !existsSync(resolve(ROOT, path)))).toEqual([]);
  // Planned features are not exempt: each one needs at least one proof in the evidence.
  expect(features.filter(({ proofs }) => proofs.length === 0).map(({ id }) => id)).toEqual([]);
});
