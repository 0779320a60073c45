/*
 * Pins down how a shared pool splits its price into lines, clips a gift to what is still open and
 * pays for it. One pool, partly paid, serves the tests on lines and on giving.
 */
import { expect, test } from "vitest";
import { bagOf, held } from "../inventory/fixtures";
import { did, player } from "./fixtures";
import { giveToPool, isPoolFull, offersOf, poolLines, poolRewards } from "./pooling";

/**
 * SHORESTONE is overpaid, 9 for a price of 4, and VUDADOROV costs 0, so the first must be clipped
 * and the second must get no line.
 */
const pool = { required: { VUROZORE: 20, SHORESTONE: 4, VUDADOROV: 0 }, paid: { SHORESTONE: 9 } };

test("each material says what is left, and nobody can give more than they own", () => {
  const lines = poolLines(pool, () => 6);
  expect(lines).toMatchObject([
    { itemId: "VUROZORE", paid: 0, left: 20, offer: 6 },
    { itemId: "SHORESTONE", paid: 4, left: 0, offer: 0 },
  ]);
  expect(offersOf(lines)).toEqual([{ itemId: "VUROZORE", qty: 6 }]);
});

test("refined goods earn more", () => {
  const given = [
    { itemId: "VUROZORE", qty: 10 },
    { itemId: "SEASONED_PLANK", qty: 5 },
  ];
  // 10 basic at 2 XP and 5 refined at 6 make 20 + 30 = 50; credit is 10 × 1 + 5 × 3 = 25.
  expect(poolRewards(given)).toEqual({ xp: 50, credit: 25 });
});

test("only what is still needed is taken, and nothing at all when something is missing", () => {
  const giver = player({ bag: bagOf({ 0: ["VUROZORE", 30] }) });
  const gift = (itemId: string, qty: number) => giveToPool(giver, pool, [{ itemId, qty }]);
  const given = did(gift("VUROZORE", 30));
  expect(held(given.changes?.bag?.slots ?? [])).toEqual({ 0: "10 VUROZORE" });
  expect(isPoolFull(given.pool)).toBe(true);
  // Giving walks the pool's own lines, so an id that is not among them, even __proto__, matches
  // nothing and is refused.
  expect([gift("SHORESTONE", 1), gift("__proto__", 1)].map(({ ok }) => ok)).toEqual([false, false]);
  expect(giveToPool(player(), pool, [{ itemId: "VUROZORE", qty: 1 }]).ok).toBe(false);
});
