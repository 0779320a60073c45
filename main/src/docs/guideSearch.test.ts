/*
 * Runs the guide's search, its grouping into chapters and its addresses against the real feature
 * registry instead of made-up features. A change to a feature's stage, slug, title or wording can
 * therefore change the expected results here. Searches in the game's tables are tried twice:
 * through visibleFeatures with the matcher handed in, and directly on matchesGuideTables with
 * small stand-alone inputs.
 */
import { describe, expect, test } from "vitest";
import type { CategoryId } from "./categories";
import { placeOfAddress } from "./guideAddress";
import { chaptersOf, chapterView, type GuideView, visibleFeatures } from "./guideSearch";
import { matchesGuideTables } from "./matchesGuideTables";
import { FEATURE_SNAPSHOT } from "./registry";

const { features } = FEATURE_SNAPSHOT;
/**
 * The chapter that is open in the searches below. It limits the result only while neither a word
 * nor a stage is chosen.
 */
const start = chapterView("arrival-onboarding");
/**
 * Lays the given choices over the opening view and returns ids only. Without the second argument
 * no table is searched, so a match must come from the feature's own text.
 */
const found = (view: Partial<GuideView>, tables?: typeof matchesGuideTables) =>
  visibleFeatures(features, { ...start, ...view }, tables).map(({ id }) => id);

describe("what the guide shows", () => {
  // The counts follow the registry: five features in the arrival chapter, and five marked "Coming"
  // across all chapters. "DRAGON" with "Coming" gives none, since a feature must pass both tests
  // and FEAT-0050 is "Complete". "feat-0001 castaway" matches because id and slug are joined by
  // one space before the search.
  test.each([
    ["the open chapter while nothing is sought", {}, 5],
    ["the open chapter for blanks", { search: "  " }, 5],
    ["every chapter for a stage", { stage: "Coming" }, 5],
    ["what fits both word and stage", { search: "DRAGON", stage: "Coming" }, 0],
    ["the words across two fields", { search: "feat-0001 castaway" }, 1],
    ["nothing for a word that only a test's title has", { search: "TEST-0001" }, 0],
  ] satisfies [string, Partial<GuideView>, number][])("is %s", (_, view, count) => {
    expect(found(view)).toHaveLength(count);
  });

  test.each([
    ["sapphire", "FEAT-0026"],
    ["skiff", "FEAT-0006"],
    ["Sawmill", "FEAT-0013"],
    ["timber workbench", "FEAT-0019"],
    ["town hall", "FEAT-0030"],
  ])("for %s has the feature whose table holds it", (search, id) => {
    // Asks for one id among the results, as other features may match as well: "skiff" also stands
    // in the summary of FEAT-0032.
    expect(found({ search }, matchesGuideTables)).toContain(id);
  });

  test("keeps the chapters' order, and leaves out those without a match", () => {
    const shown = visibleFeatures(features, { ...start, stage: "Coming" });
    // The order of CATEGORY_META, not that of the features found. The five planned features fall
    // into these three chapters, and chaptersOf drops the other nine.
    const ids: CategoryId[] = ["character-specializations", "crafting-machines", "expeditions-creator"];
    expect(chaptersOf(shown).map(({ id }) => id)).toEqual(ids);
  });
});

// The matcher compares ids as written and does not resolve aliases. CIVIC_PROJECTS has searched
// texts of its own although it is an alias of CITY_ERAS, which has none; BASE_PROPS_COSTS is not
// led back to BUILDING_HIERARCHY. The queries are in lower case because the matcher lowers only
// the texts of the tables.
test.each([
  ["a landmark by its own id", ["CIVIC_PROJECTS"], "town hall", true],
  ["no landmark by the id of the eras", ["CITY_ERAS"], "town hall", false],
  ["a scroll's family", ["SCROLL_CATALOG"], "skill", true],
  ["no blueprint", ["CRAFT_RECIPES"], "custom coastal hatchet", false],
  ["nothing by a further name of a table", ["BASE_PROPS_COSTS"], "sawmill", false],
])("the search in tables finds %s", (_, content_tables, query, expected) => {
  expect(matchesGuideTables({ content_tables }, query)).toBe(expected);
});

// The prefix "topic-" is cut off for chapters only. A feature is sought by the whole fragment and
// in exact case, so "#topic-tide-sluices" and "#feat-0042" lead nowhere. FEAT-0042 names
// RESOURCE_CHART, and so its title becomes the search.
test.each([
  ["a chapter", "#topic-social-crews", { category: "social-crews", search: "", slug: undefined }],
  ["a chapter by its bare id", "#social-crews", { category: "social-crews", search: "", slug: undefined }],
  ["a feature", "#tide-sluices", { category: "expeditions-creator", search: "", slug: "tide-sluices" }],
  [
    "the resource chart, alone on the page",
    "#FEAT-0042",
    {
      category: "items-equipment",
      search: "Resource chart and rare harvest discoveries",
      slug: "resource-chart-rare-harvests",
    },
  ],
  ["nothing for a feature named as a chapter", "#topic-tide-sluices", null],
  ["nothing for other letters", "#feat-0042", null],
  ["nothing for what every object has", "#constructor", null],
  ["nothing without a fragment", "", null],
])("the address leads to %s", (_, hash, expected) => {
  const place = placeOfAddress(hash, features);
  // The "&&" lets null through for comparison with the null cases. The stage is left out of the
  // comparison, and toEqual treats a chapter's missing slug like the undefined one expected.
  expect(place && { category: place.view.category, search: place.view.search, slug: place.slug }).toEqual(
    expected,
  );
});
