/*
 * Checks that a building pays only for progress beyond what was paid before. Each returned record
 * feeds the next call, and undefined means no pay and leaves the record as it was.
 */
import { expect, test } from "vitest";
import { type PaidBuilding, payForBuilding } from "./buildingPay";

test("who takes a building down and builds it again is paid only for what goes further", () => {
  let known: PaidBuilding = {};
  const isPaid = (standing: number, percent: number) => {
    const paid = payForBuilding(known, { templateId: "BENCH", standing, percent });
    known = paid ?? known;
    return paid !== undefined;
  };
  expect([isPaid(0, 40), isPaid(0, 40), isPaid(0, 100), isPaid(0, 100)]).toEqual([true, false, true, false]);
  expect([isPaid(1, 100), isPaid(1, 100)]).toEqual([true, false]);
});
