/*
 * Checks the scroll catalogue against the recipes and prices it refers to, and the knowledge
 * functions against raw, missing and complete input. The first test walks the real catalogue, so a
 * new scroll is covered without a new case. The bonus totals are written out by hand and have to
 * follow when a scroll's bonus changes.
 */
import { expect, test } from "vitest";
import { craftRecipe } from "../recipes/lookup";
import { isThrowAbilityUnlocked } from "../throw-abilities";
import { joinWithOr, MILESTONE_SCROLLS, SCROLL_CATALOG, SCROLLS_BY_ID } from "./catalog";
import { checkScrollLearn, knowledgeBonuses, normalizeKnowledge } from "./knowledge";
import { SCROLL_MILESTONES } from "./types";

test("every scroll teaches something that exists, and what is sold has its price", () => {
  expect(Object.keys(MILESTONE_SCROLLS).sort()).toEqual([...SCROLL_MILESTONES].sort());
  for (const scroll of SCROLL_CATALOG) {
    const { id, unlocksCraftRecipeId, buyPrice, sellPrice, referencePrice, exchangeSold } = scroll;
    // The link must hold from both ends: the recipe a scroll names has to name that scroll back. A
    // recipe that isn't found gives undefined here and fails too.
    if (unlocksCraftRecipeId) expect(craftRecipe(unlocksCraftRecipeId)?.requiredScrollId).toBe(id);
    // A scroll that is not sold and sells back for 50 must have a reference price of 100.
    expect(referencePrice, id).toBe(exchangeSold ? buyPrice : 2 * sellPrice);
    expect(buyPrice > 0, id).toBe(exchangeSold);
  }
});

test("knowledge from outside keeps what exists, once and in order", () => {
  // Each list holds a duplicate and an id that doesn't belong. "constructor" is there because
  // plain objects inherit that key, so a careless lookup by id would find it.
  const raw = {
    learnedScrollIds: [
      "SCROLL_SKILL_SEA_LEGS",
      "constructor",
      "SCROLL_SKILL_SEA_LEGS",
      "SCROLL_SKILL_CLEAN_FELLING",
    ],
    milestoneScrollIds: ["FIRST_HOUSE_COMPLETE", "FIRST_HOUSE_COMPLETE", "SCROLL_SKILL_SEA_LEGS"],
    lastLearnedAt: null,
  };
  expect(normalizeKnowledge(raw)).toEqual({
    learnedScrollIds: ["SCROLL_SKILL_SEA_LEGS", "SCROLL_SKILL_CLEAN_FELLING"],
    milestoneScrollIds: ["FIRST_HOUSE_COMPLETE"],
    lastLearnedAt: null,
  });
  // `toEqual` ignores keys that are undefined, so this leaves open whether `lastLearnedAt` is
  // absent or undefined.
  expect(normalizeKnowledge(undefined)).toEqual({ learnedScrollIds: [], milestoneScrollIds: [] });
});

// In the last row level 14 is too low as well, so it fixes which answer wins: a known scroll is
// reported as learned whatever the level.
test.each([
  [14, [], "level_too_low"],
  [15, [], undefined],
  [14, ["SCROLL_CHART_DEEP_COAST"], "already_learned"],
])("studying the Deep Coast chart at level %d, knowing %j: %s", (level, known, code) => {
  const check = checkScrollLearn("SCROLL_CHART_DEEP_COAST", level, known);
  expect(check).toMatchObject(code ? { ok: false, code, requiredLevel: 15 } : { ok: true });
});

test("the bonuses of all scrolls together", () => {
  // Numbers are compared exactly, so a total with a floating-point remainder, such as
  // 1.1500000000000001, would fail.
  expect(knowledgeBonuses(Object.keys(SCROLLS_BY_ID))).toEqual({
    woodChopSpeedMultiplier: 1.12,
    woodStaminaReduction: 1,
    stoneChipSpeedMultiplier: 1.12,
    stoneStaminaReduction: 1,
    seaGlassSpeedMultiplier: 1.15,
    seaGlassBonusYield: 1,
    cropGrowthSpeedMultiplier: 1.15,
    moveSpeedMultiplier: 1.08,
    outdoorStaminaRegenBonus: 1,
    tradeBonus: 0.04,
    makerCreditMultiplier: 1.15,
    buildSpeedMultiplier: 1.12,
    craftXpMultiplier: 1.1,
    maxCarryBonus: 10,
    buildStaminaMultiplier: 0.85,
  });
  expect(knowledgeBonuses(null)).toMatchObject({ moveSpeedMultiplier: 1, buildStaminaMultiplier: 1 });
});

test("a list of places reads like a sentence", () => {
  expect(SCROLLS_BY_ID.SCROLL_CHART_WAKEGLASS.sourceHint).toBe(
    "Drowned Observatory First Completion, Lv 12 Wakeglass Optical Demonstration (Optics Bench), City Craft Academy, or Artisan Scribe",
  );
  expect(joinWithOr([{ label: "a" }, { label: "b" }])).toBe("a or b");
  expect(joinWithOr([])).toBe("");
});

test("only the pearl asks for a level", () => {
  expect(isThrowAbilityUnlocked("bow", 0, null)).toBe(true);
  expect(isThrowAbilityUnlocked("rime-pearl", 0, null)).toBe(false);
  expect(isThrowAbilityUnlocked("rime-pearl", 1, null)).toBe(true);
});
