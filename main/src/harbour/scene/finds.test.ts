/*
 * Checks that a pickup on the ground is drawn as the goods the game lists for it, or by its label
 * where none are listed.
 */
import type { GameState } from "@brindova/protocol/gameState";
import { expect, test } from "vitest";
import { lootRecords } from "./finds";

// biome-ignore format: a thing a line
test.each([
  ["Vudadorov",     { kind: "resource", resource: "Vudadorov" },  { kind: "resource", key: "Vudadorov" }],
  ["Stone",         undefined,                                    { kind: "resource", key: "Shorestone" }],
  ["Sea Biscuit",   { kind: "item", itemId: "SEASALT_RATION" },   { kind: "item", key: "SEASALT_RATION" }],
])("%s on the ground looks like what it is", (label, goods, look) => {
  const at = { x: 1, y: 2 };
  // The target's id is the ground item's with `pickup:` before it; without `goods` there are no
  // ground items to match.
  const game = {
    targets: [{ id: "pickup:a", label, ...at }],
    groundItems: goods && [{ id: "a", qty: 14, ...goods, ...at }],
  } as unknown as GameState;
  expect(lootRecords(game)).toEqual([{ id: "pickup:a", ...at, ...look }]);
});
