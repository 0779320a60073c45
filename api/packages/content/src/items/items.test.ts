/*
 * Checks that the item lists, the catalogue built from them, the texts and the machine table agree
 * with one another. Most of the tests loop over the catalogue's rows, so a new item is covered
 * without a new test, and they pass the item's id as the message so that a failure names the row.
 * The others pin exact lines or ids for a few items, and must be edited when those numbers change.
 */
import { expect, test } from "vitest";
import { INTERIOR_MACHINES } from "../machines";
import { CRAFT_RECIPES } from "../recipes/lookup";
import { ITEM_CATALOG, itemDefinition } from "./catalog";
import { CARRIED_ITEM_IDS, ITEM_IDS } from "./ids";
import { LEGACY_RESOURCE_NAMES } from "./resources";
import { ITEM_TEXTS } from "./texts";

const items = Object.values(ITEM_CATALOG);

test("the catalogue holds every item once, each under its own id and name", () => {
  // Compares position by position, so a row whose `id` differs from its own key fails here.
  expect(items.map(({ id }) => id)).toEqual(Object.keys(ITEM_CATALOG));
  // Both sides are sorted because only membership counts here. `ITEM_IDS` is frozen and `sort`
  // works in place, so it is copied first. An id listed twice fails too, as the lengths then
  // differ.
  expect([...ITEM_IDS].sort()).toEqual(Object.keys(ITEM_CATALOG).sort());
  expect(new Set(items.map(({ name }) => name)).size).toBe(items.length);
});

test("what is worn does not stack, nothing stacks beyond 100, and numbers are whole where they must be", () => {
  for (const item of items) {
    expect(item.kind, item.id).toBe(item.category);
    // An item without `equipSlot` compares 1 with 1 and passes; one with a slot must have a
    // `maxStack` of exactly 1.
    expect(item.equipSlot ? item.maxStack : 1, item.id).toBe(1);
    expect(item.maxStack, item.id).toBeLessThanOrEqual(100);
    // Weight is left out on purpose: a Coast Arrow weighs 0.2.
    const whole = [
      item.buyPrice,
      item.sellPrice,
      item.hpRestore ?? 0,
      ...Object.values(item.statBonuses ?? {}),
    ];
    // Filtering down to the bad values makes a failure print them, instead of a bare false.
    expect(
      whole.filter((value) => !Number.isInteger(value) || value < 0),
      item.id,
    ).toEqual([]);
    expect(item.summary && item.flavor, item.id).toBeTruthy();
    expect(item.stats.length, item.id).toBeLessThanOrEqual(3);
  }
});

test("an id from outside finds nothing that is not an item", () => {
  // The first two are names that a plain object inherits, so a bare lookup there would return
  // something other than undefined.
  expect(["constructor", "__proto__", "", "TIMBERS"].map(itemDefinition)).toEqual(Array(4).fill(undefined));
});

test("the summary of carried goods leaves out the basic resources and ranged gear", () => {
  const left = ITEM_IDS.filter((id) => !(CARRIED_ITEM_IDS as readonly string[]).includes(id));
  const ranged = ["VUROZORE_BOW", "COAST_ARROW", "THROWING_KNIFE"];
  // Order counts: `left` keeps the order of `ITEM_IDS`, so the rows of `LEGACY_RESOURCE_NAMES`
  // must follow it. Coastal Fiber is a resource too, but it is listed among carried goods.
  expect(left).toEqual([...Object.keys(LEGACY_RESOURCE_NAMES), ...ranged]);
});

test("the lines under a name tell the item's own numbers", () => {
  // 30 is the 24 slots usable without a pack plus the pouch's 6.
  expect(ITEM_CATALOG.DRIFTWOOD_POUCH.summary).toBe(
    "Adds +6 inventory slots (30 total) and +12 carry capacity when equipped in the Pack slot.",
  );
  expect(ITEM_CATALOG.STONE_HATCHET.stats).toEqual([
    "Main Hand · +1 STR · +35% Wood chop speed",
    "Equipped focus: +55% speed",
    "Weight: 1",
  ]);
  expect(ITEM_CATALOG.VUROZORE.stats).toEqual([
    "Weight: 1 per 10 stacked",
    "Stack: up to 100",
    "Value: 3 Crowns · Used in coastal construction",
  ]);
  expect(ITEM_CATALOG.SCROLL_SKILL_CLEAN_FELLING.stats).toEqual([
    "Scroll · Skill Seal · Lv 1+",
    "Source: First Workshop Milestone, Free Play starter, Harbor Exchange, or Scribe · Stack: up to 5 · Weight: 0",
  ]);
});

test("a material names the station that makes it, and the level that this takes", () => {
  for (const [id, { madeAt }] of Object.entries(ITEM_TEXTS)) {
    const recipe = CRAFT_RECIPES.find(({ outputItemId }) => outputItemId === id);
    // Items without a `madeAt`, or without a recipe, have no station to compare.
    if (!madeAt || !recipe) continue;
    const station = INTERIOR_MACHINES[recipe.requiredMachine];
    // The stricter of the two levels holds: at the Timber Saw, which asks for 5, a recipe of level
    // 3 would still read Lv 5.
    const level = Math.max(recipe.minLevel, station.minLevel);
    expect(madeAt, id).toBe(`${station.name} · Lv ${level}`);
  }
});
