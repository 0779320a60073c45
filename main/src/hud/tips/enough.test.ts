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

test.each([
  ["the House that the tip asks for", undefined, null, "VUROZORE"],
  ["the Workshop that was asked for last, and takes less", "WORKSHOP", "item:VUROZORE", undefined],
  ["the materials of a lens that were asked for last", undefined, "item:VUDADOROV", undefined],
] as const)("wood is gathered for %s", (_, asked, focusId, enough) => {
  const [before, now] = [23, 24].map((wood) => wishOf(carrying(wood, 0), asked, focusId));
  expect(justEnough(before, now)).toBe(enough);
  expect(justEnough(now, now)).toBeUndefined();
});
