/*
 * Tests `between` with one sample deal, a payment of ten Crowns between two players who join an
 * empty world with equal purses. Each test makes a world of its own and reads the purses
 * afterwards, so that a refused or failed deal shows as unchanged sums.
 */
import { expect, test } from "vitest";
import { Refusal } from "../refusal";
import { emptyWorld, join } from "../testing/worlds";
import { between, type Deal } from "./between";

/** Ten Crowns from one to the other. */
function pay(...[one, other]: Parameters<Parameters<typeof between>[3]>): Deal {
  if (one.charStats.coins < 10) throw new Refusal("INVALID_STATE", "You need 10 Crowns.");
  return {
    one: { charStats: { ...one.charStats, coins: one.charStats.coins - 10 } },
    other: { charStats: { ...other.charStats, coins: other.charStats.coins + 10 } },
  };
}

/**
 * `purses` reads the records anew at each call, so it also shows what a deal changed or put back.
 */
function twoWith(crowns: number) {
  const world = emptyWorld();
  const [mara, kai] = [join(world, "mara"), join(world, "kai")];
  for (const { record } of [mara, kai]) record.charStats = { ...record.charStats, coins: crowns };
  return { world, mara, kai, purses: () => [mara, kai].map(({ record }) => record.charStats.coins) };
}

test("Crowns go from one to the other, also while one is away", () => {
  const { world, mara, kai, purses } = twoWith(15);
  world.leave(kai.account.id);
  between(world, mara, world.playerNamed("Kai")!, pay);
  expect(purses()).toEqual([5, 25]);
  // Mara has 5 Crowns left of her 15, fewer than the 10 that `pay` asks for.
  expect(() => between(world, mara, kai, pay)).toThrow("You need 10 Crowns.");
  expect(purses()).toEqual([5, 25]);
});

test("nobody deals with themselves", () => {
  const { world, mara, purses } = twoWith(15);
  expect(() => between(world, mara, world.playerWith(mara.account.id)!, pay)).toThrow("yourself");
  expect(purses()).toEqual([15, 15]);
});

test("what can't be saved has not happened", () => {
  const { world, mara, kai, purses } = twoWith(15);
  // The save comes after both records were changed, so 15 and 15 prove that the change was undone.
  world.saveNow = () => {
    throw new Error("The disk is full.");
  };
  expect(() => between(world, mara, kai, pay)).toThrow("full");
  expect(purses()).toEqual([15, 15]);
});
