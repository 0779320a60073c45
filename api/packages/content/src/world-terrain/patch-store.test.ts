/*
 * Exercises the store of live edits: full updates, additions, a failing edit, and lookups by point
 * and by box. Each test of the store fills its own one with small batches from the helpers, so no
 * state passes between tests. The last test checks the wrapped box comparison alone.
 */
import { expect, test } from "vitest";
import { boxesOverlapWrapped, type IncomingTerrainPatchBatch, TerrainPatchStore } from "./patch-store";

/**
 * It has no id, so the store names it after its batch and position, such as "a:0".
 */
const dig = (x = 50_000, radiusM = 10) => ({ kind: "basin", x, y: 50_000, radiusM });
function batch(batchId: string, revision: number, ops: unknown[] = [dig()]): IncomingTerrainPatchBatch {
  return { batchId, revision, status: "active", ops };
}
const idsOf = (store: TerrainPatchStore) => store.getBatches().map(({ batchId }) => batchId);

test("a full update keeps the active batches in the order of their revisions", () => {
  const store = new TerrainPatchStore();
  // "a" and "b" share revision 3 and keep the order in which they came. The reverted batch is
  // dropped before revisions are compared, so the result is 7, not 9.
  store.setBatches([
    batch("c", 7),
    batch("a", 3),
    { ...batch("gone", 9), status: "reverted" },
    batch("b", 3),
  ]);
  expect(idsOf(store)).toEqual(["a", "b", "c"]);
  expect(store.getRevision()).toBe(7);
  // Of the 60 edits 48 are kept, and the given revision is rounded down.
  store.setBatches([batch("long", 1, Array(60).fill(dig()))], 12.7);
  expect([store.getRevision(), store.activeOps.length]).toEqual([12, 48]);
  store.setBatches([], -3);
  expect([store.getRevision(), store.hasAny()]).toEqual([0, false]);
});

test("an edit beyond repair leaves everything as it was", () => {
  const store = new TerrainPatchStore();
  store.setBatches([batch("a", 3)]);
  const before = store.getBatches();
  // The spline has no points, so normalising throws before the store assigns any field.
  expect(() => store.appendBatches([batch("b", 4, [{ kind: "spline" }])])).toThrow();
  expect([store.getBatches(), store.getRevision()]).toEqual([before, 3]);
  expect(store.opsAt(50_000, 50_000)).toHaveLength(1);
});

test("an addition replaces, takes back and never goes backwards", () => {
  const store = new TerrainPatchStore();
  store.setBatches([batch("a", 3), batch("b", 4)]);
  const before = store.getBatches();
  store.appendBatches([], 2);
  // `===` matters here: a new list object would signal a change to the workers.
  expect([store.getBatches() === before, store.getRevision()]).toEqual([true, 4]);
  store.appendBatches([], 6);
  expect([store.getBatches() === before, store.getRevision()]).toEqual([true, 6]);
  // With revision 5, "a" now sorts after "b", while the store stays at its higher 6.
  store.appendBatches([batch("a", 5)], 5);
  expect([idsOf(store), store.getRevision()]).toEqual([["b", "a"], 6]);
  // A batch taken back still raises the revision to 8.
  store.appendBatches([{ ...batch("b", 8), status: "reverted" }]);
  expect([idsOf(store), store.getRevision()]).toEqual([["a"], 8]);
});

test("small and huge edits are found at a point and in a box, in the order in which they act", () => {
  const store = new TerrainPatchStore();
  // Its box covers too many chunks for the index, so it is kept among the macro edits.
  const coast = { kind: "brush", brush: "carve_sea", x: 0, y: 0, radiusM: 25_000 };
  store.setBatches([batch("a", 1, [dig(), coast, dig(60_000), dig(2_000_000)])]);
  expect(store.macroOps).toHaveLength(1);
  const ids = (ops: readonly { id: string }[]) => ops.map(({ id }) => id);
  expect(ids(store.opsAt(50_000, 50_000))).toEqual(["a:0", "a:1"]);
  // Near the opposite corner of the world, the brush at the origin reaches across both seams.
  expect(ids(store.opsAt(6_684_000, 5_013_000))).toEqual(["a:1"]);
  expect(ids(store.opsAt(3_000_000, 50_000))).toEqual([]);
  expect(ids(store.opsInBounds(49_000, 49_000, 12_000))).toEqual(["a:0", "a:1", "a:2"]);
  // A box as wide as the world returns the shared list itself, without searching.
  expect(store.opsInBounds(0, 0, 6_684_672)).toBe(store.activeOps);
  // The second point has an edit, but a basin does not move the coast.
  expect([store.hasCoastOpsAt(100, 100), store.hasCoastOpsAt(2_000_000, 50_000)]).toEqual([true, false]);
});

test("boxes meet across the seam of the world", () => {
  const box = (minX: number, maxX: number) => ({ minX, maxX, minY: 0, maxY: 1 });
  // Shifted by the world's width, the first box starts at 6,684,572 and meets the second. In the
  // next case it starts at 6,684,662, two units past the other's end.
  expect(boxesOverlapWrapped(box(-100, 100), box(6_684_622, 6_684_682))).toBe(true);
  expect(boxesOverlapWrapped(box(-10, 100), box(6_684_602, 6_684_660))).toBe(false);
});
