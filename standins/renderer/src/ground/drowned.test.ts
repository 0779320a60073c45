/*
 * Checks `isDrowned` against one round lake and one straight river, with places on both sides of
 * each limit.
 */
import { expect, test } from "vitest";
import { isDrowned } from "./drowned";

const WATER = {
  lakes: [{ id: "tarn", x: 0, z: 0, radiusM: 20, surfaceM: 10 }],
  waterfalls: [],
  reaches: [
    {
      id: "river",
      kind: "river",
      points: [
        { x: 100, z: 0, surfaceM: 10, halfWidthM: 5 },
        { x: 200, z: 0, surfaceM: 6, halfWidthM: 5 },
      ],
    },
  ],
};

test.each([
  ["on the bed of a lake", 15, 0, 9, true],
  ["on an island in it", 15, 0, 11, false],
  ["on its bank", 21, 0, 9, false],
  ["in a river between two of its points", 150, 4, 7, true],
  ["above its water there", 150, 4, 9, false],
  ["beside it", 150, 6, 7, false],
])("a place %s", (_, x, z, groundM, isUnder) => {
  // Half way along, the river's surface is 8 m, between 10 and 6, so ground at 7 is under and 9 is
  // not.
  expect(isDrowned(WATER, x, z, groundM)).toBe(isUnder);
});
