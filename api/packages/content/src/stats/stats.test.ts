/*
 * Pins the numbers of the character rules: growth by level, repair of incomplete records,
 * experience, stamina, recovery and trade. The expected values are written out rather than
 * computed, so a change to a constant, a base attribute or a rounding step shows up here. Most
 * cases pass a partial record and rely on normalizeStats to fill in the rest.
 */
import { expect, test } from "vitest";
import { ITEM_CATALOG } from "../items/catalog";
import type { ItemId } from "../items/ids";
import type { Inventory } from "../items/types";
import { SPECIALIZATION_IDS } from "../specializations";
import { attributeCarryBonus, computeAttributeBlock } from "./attributes";
import {
  computeCharacterStatsView,
  createStarterStats,
  gainXp,
  normalizeStats,
  vitalMaxima,
  xpForLevel,
} from "./record";
import { NPC_MARKET_ITEM_IDS, npcSellPrice } from "./trader";
import { regenerateVitals, sleepToFull, spendStamina, staminaCostFor } from "./vitals";

/**
 * Quantity 0 makes a stack that is present but must not count.
 */
const wearing = (mainhand: ItemId, qty = 1): Pick<Inventory, "equipment"> => ({
  equipment: { mainhand: { itemId: mainhand, qty }, offhand: null, pack: null },
});

test.each([
  [0, 100],
  [2.9, 187],
  [10, 1747],
  [49, 31348],
  [51, 32587],
])("level %d takes %d experience", (level, xp) => {
  // Level 2.9 counts as 2: 100 + 75 + 12 = 187. Level 51 is held at 50, which gives 100 + 75 * 49
  // + 12 * 49 * 49 = 32587.
  expect(xpForLevel(level)).toBe(xp);
});

test("what level and specialization make of a character", () => {
  const maxima = [1, 50].map((level) =>
    SPECIALIZATION_IDS.map((id) => {
      const { maxHp, maxStamina } = vitalMaxima(level, computeAttributeBlock(level, id, null).attributes);
      return `${maxHp}/${maxStamina}`;
    }),
  );
  // Columns follow SPECIALIZATION_IDS. A Wayfinder at level 1 has 6 endurance and 6 strength: 100
  // + 8 = 108 health and 100 + 8 + 3 = 111 stamina.
  expect(maxima).toEqual([
    ["108/111", "116/128", "140/146"],
    ["745/895", "753/912", "777/930"],
  ]);
  expect(createStarterStats("Wayfinder")).toEqual({
    level: 1,
    xp: 0,
    hp: 108,
    stamina: 111,
    coins: 25,
    wellRestedUntil: 0,
  });
});

test("gear counts while it is worn", () => {
  const { attributes, baseAttributes } = computeAttributeBlock(10, "Shipwright", wearing("IRON_AXE"));
  expect(Object.values(baseAttributes)).toEqual([18, 16, 15, 19, 14]);
  // Compared with the base values, the worn axe adds 2 strength and 1 agility.
  expect(Object.values(attributes)).toEqual([20, 16, 16, 19, 14]);
  // Level 99 counts as 50, so strength is 9 + 49 = 58, and the empty stack adds nothing.
  expect(computeAttributeBlock(99, "Shipwright", wearing("IRON_AXE", 0)).attributes.str).toBe(58);
  expect([5, 9].map((str) => attributeCarryBonus({ ...attributes, str }))).toEqual([0, 8]);
});

test("a record from anywhere is put right", () => {
  // NaN is not absent: coins become 0 here, while a missing value would give the starting 25.
  const raw = { level: 0, xp: -3, hp: 130.5, stamina: 900, coins: Number.NaN };
  expect(normalizeStats(raw, "Tideseeker", null)).toEqual({
    level: 1,
    xp: 0,
    hp: 131,
    stamina: 146,
    coins: 0,
    wellRestedUntil: 0,
  });
});

test("one gain can raise several levels, and the last level keeps its experience", () => {
  // 99 + 189 = 288 experience. Level 1 takes 100 and level 2 takes 187, which leaves 1 at level 3.
  const { stats, leveledUp } = gainXp({ level: 1, xp: 99, hp: 3, coins: 7 }, "Wayfinder", null, 189);
  expect([stats.level, stats.xp, stats.coins, leveledUp]).toEqual([3, 1, 7, true]);
  // The expected record names no health or stamina, so both are filled to the new maxima. The old
  // 3 health must not survive the rise.
  expect(stats).toEqual(normalizeStats({ level: 3, xp: 1, coins: 7 }, "Wayfinder", null));
  expect(gainXp({ level: 50, xp: 5 }, "Wayfinder", null, 99_999)).toMatchObject({
    stats: { level: 50, xp: 100_004 },
    leveledUp: false,
  });
  // A negative gain counts as 0 and takes nothing away.
  expect(gainXp({ xp: 5 }, "Wayfinder", null, -4).stats.xp).toBe(5);
});

/** A Shipwright starts with 7 endurance and gains 1 with each level. */
test.each([
  [1, 0, 8],
  [4, 0, 7],
  [9, 0, 6],
  [14, 0, 4],
  [1, 1, 6],
  [4, 1, 5],
  [14, 1, 3],
])("gathering at level %d, well rested until %d, costs %d stamina", (level, wellRestedUntil, cost) => {
  // The time is 0, so only the rows with 1 are well rested. At level 4 endurance is 10: 8 * 0.85 =
  // 6.8 rounds to 7, and 8 * 0.85 * 0.75 = 5.1 rounds to 5. At level 14 the endurance factor has
  // reached its floor of 0.55.
  expect(staminaCostFor({ level, wellRestedUntil }, "Shipwright", null, 8, 0)).toBe(cost);
});

test.each([
  [
    { stamina: 3, hp: 50 },
    { stamina: 0, hp: 50 },
  ],
  [
    { stamina: 0, hp: 30 },
    { stamina: 0, hp: 24 },
  ],
  [
    { stamina: 0, hp: 7 },
    { stamina: 0, hp: 10 },
  ],
])("an effort with %j leaves %j", (before, after) => {
  // The cost is 8. Any stamina left, even 3, pays for the whole effort, and health suffers only
  // when it starts at 0. The floor of 10 then applies even to a character that had 7.
  expect(spendStamina(before, "Wayfinder", null, 8, 0)).toMatchObject(after);
});

/**
 * Far enough below a Tideseeker's 140 and 146 that the maxima cut off no gain in the recovery
 * cases.
 */
const tired = { hp: 50, stamina: 50 };
const outdoors = { ticks: 1, now: 1000, inSanctuary: false };

test.each([
  ["outdoors", tired, outdoors, { hp: 50, stamina: 52 }],
  ["well rested outdoors", { ...tired, wellRestedUntil: 1001 }, outdoors, { hp: 50, stamina: 53 }],
  ["with sea legs", tired, { ...outdoors, knowledge: ["SCROLL_SKILL_SEA_LEGS"] }, { hp: 50, stamina: 53 }],
  ["in the house", tired, { ...outdoors, inSanctuary: true, ticks: 2.9 }, { hp: 54, stamina: 60 }],
  ["in bed", tired, { ...outdoors, inSanctuary: true, resting: true }, { hp: 58, stamina: 62 }],
])("%s, a character recovers", (_, before, recovery, after) => {
  // Endurance 10 scales stamina recovery by 1.2 in house and bed. In the house 2.9 ticks count as
  // 2, each giving 4 * 1.2 = 4.8, rounded to 5, so stamina rises by 10. The rounding comes before
  // the multiplication.
  expect(regenerateVitals(before, "Tideseeker", null, recovery)).toMatchObject({
    stats: after,
    changed: true,
  });
});

test("a full night's rest lasts, and half a second is none", () => {
  const inBed = { ...outdoors, resting: true, restMs: 600_000 };
  // An empty record is already at its maxima, so only the well rested time changes: 1000 + 600000.
  const rested = regenerateVitals({}, "Wayfinder", null, inBed);
  expect(rested).toMatchObject({ changed: true, stats: { wellRestedUntil: 601_000 } });
  const later = { wellRestedUntil: 999_000 };
  // Resting with regenerateVitals never shortens a later end: 999000 stays, as 601000 is earlier.
  expect(regenerateVitals(later, "Wayfinder", null, inBed).changed).toBe(false);
  expect(regenerateVitals(tired, "Wayfinder", null, { ...inBed, ticks: 0.9 }).changed).toBe(false);
  // Unlike above, the end is set anew. Without a rest time the minimum of 180000 applies, counted
  // from 1000.
  expect(sleepToFull(later, "Wayfinder", null, 1000)).toMatchObject({ hp: 108, wellRestedUntil: 181_000 });
});

test.each([
  ["IRON_AXE", 9, [], 59],
  ["IRON_AXE", 40, [], 66],
  ["IRON_AXE", 15, ["SCROLL_SKILL_FAIR_STEWARDSHIP"], 68],
  ["SHORESTONE", 10, [], 4],
] as const)("the trader pays for %s at perception %d, knowing %j: %d", (itemId, perception, known, price) => {
  // The bonus from perception stops at 20%, which 15 already reaches. The higher price in the
  // third row therefore comes from the scroll, which is added outside that limit.
  expect(npcSellPrice(itemId, perception, known)).toBe(price);
});

test("whatever the trader sells has a price, and the view names the bonus", () => {
  expect(NPC_MARKET_ITEM_IDS.filter((id) => ITEM_CATALOG[id].buyPrice === 0)).toEqual([]);
  const knowledge = ["SCROLL_SKILL_FAIR_STEWARDSHIP"];
  // A Wayfinder's perception of 9 gives 8 points and the scroll the other 4. Stamina 14 lies just
  // below the limit of 15 for being tired.
  expect(computeCharacterStatsView({ stamina: 14 }, "Wayfinder", null, { knowledge })).toMatchObject({
    barterBonusPct: 12,
    fatigued: true,
    inSanctuary: false,
    xpToNext: 100,
  });
});
