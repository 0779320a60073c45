/*
 * Checks two geometric rules for proposing a building plan: which tiles count as lying before a
 * cabin's door, and in what order tiles around the player are tried. Both work on bare tile
 * coordinates.
 */
import { TILE_SIZE } from "@brindova/content/world-geography/units";
import type { WorldStructure } from "@brindova/rules/game/structures";
import { expect, test } from "vitest";
import { liesBeforeDoor } from "./doorways";
import { findOpenSpotNear } from "./openSpot";

const at = (templateId: string, x: number, y: number, rotation: WorldStructure["rotation"] = 0) =>
  ({ id: templateId, templateId, version: 1, x, y, rotation }) as WorldStructure;

test.each([
  ["before the door", at("CABIN", 100, 104), true],
  ["beside the house", at("CABIN", 104, 101), false],
  ["behind the house", at("CABIN", 100, 96), false],
  ["a good way off", at("CABIN", 100, 109), false],
])("a plan %s", (_, plan, isBefore) => {
  expect(liesBeforeDoor(plan, [at("CABIN", 100, 100)])).toBe(isBefore);
});

test("a plan is proposed as the first wish has it, or else the next, and only else where it is allowed", () => {
  const player = { x: 100 * TILE_SIZE, y: 100 * TILE_SIZE };
  const allowed = ({ y }: { y: number }) => y > 100;
  expect(findOpenSpotNear(player, "LANTERN", allowed)).toEqual({ x: 100, y: 101 });
  // In ring 1 the east tile (101, 100) fits the wish but is not allowed, so the south-east corner
  // is taken.
  expect(findOpenSpotNear(player, "LANTERN", allowed, [({ x }) => x > 100])).toEqual({ x: 101, y: 101 });
  // No tile meets the first wish. Ring 1 reaches west only to x 99, so the second is met in ring
  // 2, at its south-west corner.
  expect(findOpenSpotNear(player, "LANTERN", allowed, [() => false, ({ x }) => x < 99])).toEqual({
    x: 98,
    y: 102,
  });
  expect(findOpenSpotNear(player, "LANTERN", allowed, [() => false])).toEqual({ x: 100, y: 101 });
});
