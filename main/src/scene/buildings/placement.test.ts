/*
 * Asks about one plan twice, before and after its tile is taken.
 */
import { plainGame, uuid } from "@brindova/protocol/testing/snapshots";
import { expect, test } from "vitest";
import { previewRefusal } from "./placement";

test("a tile of one's island is free no longer once something stands there", () => {
  const game = plainGame();
  const you = { ...game.you, openWorld: false, structures: [] };
  const plan = { templateId: "LANTERN", x: 7, y: 7, rotation: 0 } as const;
  expect(previewRefusal({ ...game, you }, plan)).toBeUndefined();
  const lantern = { ...plan, id: uuid(9), version: 1, paid: { Vurozore: 2, Vudadorov: 0 } };
  // The last answer is kept under a key that includes the structures' ids, so the new lantern
  // forces a fresh judgement.
  expect(previewRefusal({ ...game, you: { ...you, structures: [lantern] } }, plan)).toBeDefined();
});
