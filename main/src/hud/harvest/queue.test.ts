/*
 * Checks how `withNewHarvests` merges candidates into a queue. One fixed `NOW` serves as the
 * clock, so ages are exact to the millisecond. The result of one call is handed to the next, as
 * the hook does with its state.
 */
import type { Harvest } from "@brindova/protocol/gameState";
import { expect, test } from "vitest";
import { type HarvestQueue, withNewHarvests } from "./queue";

const NOW = 1_000_000;
const EMPTY: HarvestQueue = { seen: [], waiting: [] };

function harvest(id: string, at = NOW, isRare = false): Harvest {
  const bonus = isRare ? ({ itemId: "RUBY", qty: 1, destination: "bag" } as const) : null;
  const source = { sourceId: "cedar", sourceLevel: 1, itemId: "VUROZORE", qty: 2 } as const;
  return { id, at, ...source, destination: "bag", bonus };
}

const told = (queue: HarvestQueue) => queue.waiting.map(({ id }) => id);

test("of plain harvests only the newest is told, and none twice", () => {
  // The second `b` is dropped although it is newer, as the first entry with an id counts. That
  // leaves `b` at `NOW - 5` and `a` at `NOW - 9`, so `b` wins.
  const first = withNewHarvests(EMPTY, [harvest("b", NOW - 5), harvest("a", NOW - 9), harvest("b")], NOW);
  expect(told(first)).toEqual(["b"]);
  expect(withNewHarvests(first, [harvest("b"), harvest("a")], NOW + 9)).toEqual(first);
  expect(told(withNewHarvests(first, [harvest("c")], NOW))).toEqual(["c"]);
});

test("a rare find takes the place of plain ones, and waits for other rare ones", () => {
  const plain = withNewHarvests(EMPTY, [harvest("a")], NOW);
  const rare = withNewHarvests(plain, [harvest("r1", NOW, true), harvest("b")], NOW);
  expect(told(rare)).toEqual(["r1"]);
  expect(told(withNewHarvests(rare, [harvest("c")], NOW))).toEqual(["r1"]);
  const many = Array.from({ length: 9 }, (_, index) => harvest(`m${index}`, NOW, true));
  // `r1` and nine more make ten rare finds, cut to the eight that may wait.
  expect(told(withNewHarvests(rare, many, NOW))).toHaveLength(8);
});

test.each([
  ["more than a minute old", NOW - 60_001],
  ["from the future", NOW + 1001],
])("a harvest %s is not told", (_, at) => {
  // Both times lie one millisecond beyond their limit. The id is not put into `seen` either.
  expect(withNewHarvests(EMPTY, [harvest("a", at)], NOW)).toEqual(EMPTY);
});
