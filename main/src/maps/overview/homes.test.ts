/*
 * Holds the rules for what covers what on the chart: when the cabin fades for a player behind it,
 * and how a sailor's depth compares with a cairn's and a tree's.
 */
import { expect, test } from "vitest";
import type { ChartDeck } from "./chart";
import { decorOf, obstacleSprites } from "./homes";
import { thingSprite } from "./things";

const island = { x: 1000, y: 2000 };
/** Its foot is at (80, 128), and it is 112 wide and 130 high. */
const cabinSeenBy = (x: number, y: number) => decorOf(island, { x: 1000 + x, y: 2000 + y })[0];

// The limits themselves count as outside. Half the fading width is 0.46 * 112 = 51.52, so standing
// 132 - 80 = 52 to the side is just past it, and 128 - 130 = -2 is exactly the upper end.
test.each([
  ["before it", 80, 128, 1],
  ["behind it", 80, 127, 0.48],
  ["far behind it", 80, -2, 1],
  ["beside it", 132, 100, 1],
])("whoever stands %s sees the cabin at %d, %d with an alpha of %d", (_, x, y, alpha) => {
  expect(cabinSeenBy(x, y)).toMatchObject({ picture: "fixture-cabin", alpha });
});

test("somebody at a cairn stands before it, and one walks behind the trees ashore", () => {
  const cairn = { id: "c", picture: "mechanism-shore-node-meadow-cairn", x: 0, y: 1000 };
  const sailor = 20 + 1000 / 10_000;
  expect(thingSprite(cairn).depth).toBeLessThan(sailor);
  const clearing: ChartDeck = {
    kind: "clearing",
    x: 0,
    y: 936,
    width: 512,
    height: 384,
    landingId: "shore-meadow-cove",
  };
  const [tree] = obstacleSprites([clearing]);
  expect(tree.picture).toBe("fixture-tree");
  expect(tree.depth).toBeGreaterThan(sailor);
});
