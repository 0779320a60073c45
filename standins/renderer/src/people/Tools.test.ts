/*
 * Checks flightAt at both ends of the cycle and at each moment THROW names between them.
 */
import { expect, test } from "vitest";
import { THROW } from "./poses";
import { flightAt } from "./Tools";

test("a thrown tool is in the hand, at the work while it strikes, and caught before the next throw", () => {
  const { leaves, strikes, turns, caught } = THROW;
  expect([0, leaves, strikes, turns, caught, 1].map(flightAt)).toEqual([0, 0, 1, 1, 0, 0]);
});
