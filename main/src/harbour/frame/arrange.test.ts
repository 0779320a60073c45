/*
 * Checks the pure rules that decide what shows over the world: which covers hide a thing, which
 * form a window has, and which cards fold to a line. The tables hold one case a row, and the tests
 * after them add the cases of a question from the Group, of a player on the way to somebody, and
 * of a low window. Nothing here needs a page, since the rules take plain values.
 */
import { describe, expect, test } from "vitest";
import { type Card, type Cover, foldedCards, formOf, isHidden, type PlaceName, type Thing } from "./arrange";

describe("what shows over the world", () => {
  // biome-ignore format: a fact a line
  test.each<[thing: Thing, hidden: Cover[], shown: Cover[]]>([
    ["map",     ["panel", "journal", "worldMap", "house", "expedition"], ["plan", "portalTool", "story", "indoors"]],
    ["guide",   ["story", "worldMap", "plan", "interior", "floorBoard"], ["expedition", "portalTool"]],
    ["sailing", ["indoors", "expedition", "profile", "mazeMap"],         ["journal", "plan"]],
    ["tip",     ["panel", "worldMap", "plan", "portalTool", "building"], ["house", "expedition", "story"]],
    ["arrows",  ["panel", "plan", "indoors", "expedition"],              ["portalTool", "story"]],
    ["dock",    ["worldMap", "journal", "profile", "portalTool"],        ["panel", "plan", "house"]],
    ["journal", ["panel", "mazeMap", "floorBoard"],                      ["journal", "portalTool"]],
    ["corner",  ["building"],                                            ["house", "expedition"]],
  ])("%s", (thing, hidden, shown) => {
    // Stands for a screen where this one cover is there and nothing else, so a row cannot pass
    // because another cover hides the thing.
    const hides = (cover: Cover) => isHidden(thing, (other) => other === cover);
    // Comparing the covers that break the rule with an empty list makes a failure name them.
    expect(hidden.filter((cover) => !hides(cover))).toEqual([]);
    expect(shown.filter(hides)).toEqual([]);
  });
});

// The first four rows differ in which condition decides. 390 × 300 is wider than high, but under
// the 480 that a sideways form needs, so it falls through to upright.
test.each([
  [360, 640, "upright"],
  [390, 300, "upright"],
  [768, 1024, "upright"],
  [640, 360, "sideways"],
  [1024, 600, "window"],
  [1280, 720, "desk"],
])("a window of %i × %i is %s", (width, height, form) => {
  expect(formOf({ width, height })).toBe(form);
});

describe("on a phone one card is whole", () => {
  // biome-ignore format: a fact a line
  test.each<[taken: PlaceName[], opened: Card | null, lines: Card[]]>([
    [["tip", "dock"],                    null,   []],
    [["tip", "crew"],                    null,   ["tip"]],
    [["tip", "crew", "corner"],          null,   ["crew", "tip"]],
    [["tip", "crew", "corner"],          "tip",  ["corner", "crew"]],
    [["tip", "corner"],                  "crew", ["tip"]],
    [["tip", "crew", "fight"],           null,   ["crew", "tip"]],
    [["tip", "crew", "fight"],           "crew", ["tip"]],
  ])("%j, opened %s", (taken, opened, lines) => {
    // An opened card that is not among the taken places counts for nothing: with tip and corner
    // taken and crew opened, corner is still the whole one. In a fight without a corner card no
    // card is whole, so crew and tip both fold.
    const crowd = { taken: new Set(taken), opened };
    // The order matters in this comparison: folded cards come out as corner, crew, tip, whatever
    // the order in which the places were taken.
    expect([...foldedCards({ ...crowd, form: "upright" })]).toEqual(lines);
    expect([...foldedCards({ ...crowd, form: "desk" })]).toEqual([]);
  });

  test("what the Group asks is whole beside a button for the thumb, but folds nothing that one chose in the world", () => {
    const linesWith = (...taken: PlaceName[]) => [
      ...foldedCards({ form: "upright", taken: new Set(taken), opened: null, isAsked: true }),
    ];
    // The question lifts the rule that a fight leaves room for the corner alone, so crew, the
    // first card there, stays whole.
    expect(linesWith("tip", "crew", "fight")).toEqual(["tip"]);
    // With a corner card present the same turn order picks corner, and the question does not push
    // it aside.
    expect(linesWith("tip", "crew", "corner", "fight")).toEqual(["crew", "tip"]);
  });

  test("the card of somebody lies over no way to them, until it is opened", () => {
    const linesWith = (opened: Card | null, ...taken: PlaceName[]) => [
      ...foldedCards({ form: "upright", taken: new Set(taken), opened, isLed: true }),
    ];
    // The led card is passed over when the whole one is picked, and with no other card there
    // nothing stays whole.
    expect(linesWith(null, "corner")).toEqual(["corner"]);
    expect(linesWith(null, "corner", "tip")).toEqual(["corner"]);
    expect(linesWith("corner", "corner", "tip")).toEqual(["tip"]);
  });

  test("the Group waits beside a shelf where there is a little more room, unless one fights", () => {
    const taken: PlaceName[] = ["corner", "crew"];
    const linesWith = (...more: PlaceName[]) => [
      ...foldedCards({ form: "window", opened: null, taken: new Set([...taken, ...more]) }),
    ];
    // Without a fight crew does not compete in a window, which leaves corner alone and whole. A
    // fight brings crew back among the rivals, and it loses to corner.
    expect(linesWith()).toEqual([]);
    expect(linesWith("fight")).toEqual(["crew"]);
  });
});
