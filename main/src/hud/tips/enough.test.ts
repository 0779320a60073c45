/*
 * Checks that gathering past what the House needs is announced one time, by comparing the wishes
 * of snapshots that differ in wood alone.
 */
import type { GameState } from "@brindova/protocol/gameState";
import { plainSnapshot } from "@brindova/protocol/testing/snapshots";
import { expect, test } from "vitest";
import { justEnough, wishOf } from "./enough";

/** A newcomer without a house, who carries so much. */
function carrying(wood: number, stone: number): GameState {
  const { game } = plainSnapshot();
  const inventory = { ...game.you.inventory, Vurozore: wood };
  const you = { ...game.you, openWorld: true, homeBuilt: false, surface: undefined, inventory, stone };
  return { ...game, worldStructures: [], you } as GameState;
}

test("whoever gathers wood for the House that the tip asks for hears once that it is enough", () => {
  // Wood is still missing at 23 and no longer at 24, so that step reports it. From 24 to 25 it is
  // on neither list, and nothing is reported.
  const [before, now, more] = [23, 24, 25].map((wood) => wishOf(carrying(wood, 0)));
  expect(justEnough(before, now)).toBe("VUROZORE");
  expect(justEnough(now, more)).toBeUndefined();
});
